/*
 * Shows the end of the campaign: the winning heroes beside a sleeping dragon, the closing text and
 * buttons to three other modes. Instantiate opens it and Setup fills in heroes, texts and
 * listeners. The mode buttons go through Leave, which closes the view and then uses the same
 * guidance as closed stages do. The letters over the dragon move by themselves, from the clock
 * alone.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Pictures;
using Vorn.Engine.Text;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The last stage was won: how the tale ends, and where heroes can go who have no stage left.</summary>
[View("Prefabs/Main/Story/EpilogueUI")]
public sealed class EpilogueUI : UIItem
{
    /// <summary>
    /// Heroes, dragon, glow and the last page take their height from this line and move with it.
    /// The letters have a fixed height and would have to be moved separately.
    /// </summary>
    private const float Ground = 420;
    /// <summary>
    /// Enlarges the backdrop in both directions, which makes it 2400 wide. The negative position in
    /// Build chooses the part that is seen.
    /// </summary>
    private const float Painted = 1.5f;

    /// <summary>They look up when they are clicked. The dragon doesn't.</summary>
    private readonly LobbyHero[] readers = [.. Enumerable.Range(0, 3).Select(static i => new LobbyHero("Fighter", 220 + i * 150, Ground, 0.56f))];
    /// <summary>
    /// The negative x scale mirrors the puppet, and its size stays 0.78 both ways.
    /// </summary>
    private readonly PuppetNode dragon = new PuppetNode("Dragon") { Scale = new(-0.78f, 0.78f), IsUnscaled = true }.At(930, Ground - 4);
    private readonly Ribbon title = new(640, 28, isGold: true);
    private readonly Label text = new Label(Texts.Ink.Wrapped.Sized(24) with { VerticalAlign = VerticalAlign.Top }).At(160, 468, 960, 136);
    private readonly Label whereNext = new Label(Texts.InkHint.Sized(22)).At(160, 616, 240, 60);
    private readonly Button arena = new Button(Looks.Blue) { Icon = Pieces.Icon("arena", 40) }.At(404, 612, 204, 72).Named("Arena");
    private readonly Button labyrinth = new Button(Looks.Blue) { Icon = Pieces.Icon("labyrinth", 40) }.At(616, 612, 204, 72).Named("Labyrinth");
    private readonly Button clan = new Button(Looks.Blue) { Icon = Pieces.Icon("clan", 40) }.At(828, 612, 204, 72).Named("Clan");
    private readonly Button close = new Button(Looks.Gold) { Icon = Pieces.Icon("check-mark", 44) }.At(1040, 612, 88, 72).Named("CloseEpilogue");

    public EpilogueUI() => FadesOut(0.3f);

    protected override Node Build()
    {
        dragon.Puppet.Play("Sleep", loops: true);
        var view = new Node
        {
            new Picture(Sprites.Get("backgrounds", "campaign-map-5")).At(-230, -40, 1600 * Painted, Game.SurfaceHeight * Painted),
            new ColourBox(Colours.Night.WithAlpha(0x38)) { BlocksPointer = true }.Stretched(), new Glow(690, Ground - 40, 330), dragon,
            new Snores().At(706, 250), new Picture("ui", "last-page").At(616, Ground - 84, 150, 98),
        }.Stretched();
        view.Add(readers);
        view.Add([Pieces.Popup(128, 440, 1024, 264), title, text, whereNext, arena, labyrinth, clan, close]);
        return view;
    }

    public static EpilogueUI Instantiate() => JinterUIManager.ShowPopup<EpilogueUI>();

    /// <param name="heroes">Who won.</param>
    public void Setup(List<int> heroes)
    {
        // Pairs end with the shorter list: with two winners the third reader is never given a
        // hero, and a fourth winner isn't shown.
        foreach (var (reader, hero) in readers.Zip(heroes))
            reader.Show(hero);
        title.Title.Text = StringsHelper.GetMessage(Message.EpilogueTitle);
        text.Text = StringsHelper.GetMessage(Message.EpilogueText);
        whereNext.Text = StringsHelper.GetMessage(Message.EpilogueWhereNext);
        arena.Text = StringsHelper.GetMessage(Message.Arena);
        labyrinth.Text = StringsHelper.GetMessage(Message.Labyrinth);
        clan.Text = StringsHelper.GetMessage(Message.ChatClan);
        // These ways share their flags with the closed stages. A player who was led to the arena
        // from there gets the shorter guidance here too.
        On(arena, () => Leave(EnterConditionFailureControl.IndicateToArenaPlay));
        On(labyrinth, () => Leave(EnterConditionFailureControl.IndicateToLabyrinthPlay));
        On(clan, () => Leave(EnterConditionFailureControl.IndicateToClanJoin));
        On(close, OnClickClose);
    }

    public override void DisposeUI() => ClearListeners();

    public override void OnDimClick() => OnClickClose();

    /// <summary>
    /// Whichever key it is, the view closes and the answer is true.
    /// </summary>
    public override bool OnKey(Key key)
    {
        OnClickClose();
        return true;
    }

    /// <summary>
    /// The view is closed before the guidance runs, as that reserves finger points and loads the
    /// main scene.
    /// </summary>
    private void Leave(Action go)
    {
        OnClickClose();
        go();
    }

    /// <summary>Three letters that rise from a sleeper.</summary>
    private sealed class Snores : Node
    {
        /// <summary>
        /// The time one letter takes from start to end. With three letters, one starts every 1.2
        /// seconds.
        /// </summary>
        private const double Seconds = 3.6;
        private const float Rise = 90;

        private readonly Label[] letters = [.. Enumerable.Range(0, 3).Select(static _ => new Label(Texts.Outlined.Sized(34), "z"))];

        public Snores()
        {
            IgnoresPointer = true;
            Add(letters);
        }

        protected override void OnEveryFrame()
        {
            for (var i = 0; i < letters.Length; i++)
            {
                // The share of its way that a letter has covered, from 0 up to 1. Each is a third
                // ahead of the one before: after 1.8 seconds they stand at 0.5, 0.83 and 0.17. The
                // remainder starts a letter again without any stored state.
                var share = (float)((Game.Clocks.UnscaledTime / Seconds + (double)i / letters.Length) % 1);
                // Drifts to the left and up while the sine adds a sway of at most 8 to either
                // side. Halfway the letter is about 33 to the left and 45 up.
                letters[i].At(-50 * share + 8 * MathF.Sin(share * 9), -Rise * share);
                letters[i].Scale = new(0.5f + 0.7f * share);
                // Zero at both ends and full halfway, so the jump back to the start isn't seen.
                letters[i].Alpha = MathF.Sin(share * MathF.PI);
            }
        }
    }
}
