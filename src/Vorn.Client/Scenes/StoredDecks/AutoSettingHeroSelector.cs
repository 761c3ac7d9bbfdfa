/*
 * Lists three heroes beside four buttons that act for all of them. Setup hands each row its hero
 * and the select callback, and keeps a function that tells whether the computer buys at the
 * moment. That function is asked again each frame to word the first button. The buttons are public
 * and closing is an event, because what they lead to is decided by whoever opens the window.
 */
using GameContents.Battle.Units;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Whose items are being chosen, and what can be done for all three. Stands where the enemies would.</summary>
public sealed class AutoSettingHeroSelector : PopupBase
{
    private const int Heroes = 3;
    private const float WindowWidth = 624;

    private readonly Ribbon title = new(WindowWidth / 2, -34);
    /// <summary>
    /// Rows start at y 44, 160 and 276. Each is 108 high, so 8 stay free between them and the last
    /// ends at 384 of the window's 412.
    /// </summary>
    private readonly AutoSettingHero[] rows = [.. Enumerable.Range(0, Heroes).Select(static i => new AutoSettingHero().At(20, 44 + 116 * i).Named("Hero" + i))];
    /// <summary>
    /// Answers false until Setup replaces it, so that Refresh can run in frames before that.
    /// </summary>
    private Func<bool> isManagedByAi = static () => false;

    public AutoSettingHeroSelector() => this.At(640, 44, WindowWidth, 412);

    public Button ManageToAi { get; } = MakeButton(Looks.Blue with { Label = Texts.Button.Sized(22) }, "robot", 44, 76).Named("ManageToAi");

    public Button Reset { get; } = MakeButton(Looks.Blue, "refresh", 128, 76).Named("Reset");

    public Button Cancel { get; } = MakeButton(Looks.Blue, "close", 212, 76).Named("Cancel");

    /// <summary>By key, which is pressed too easily to lose everything by it.</summary>
    public event Action? ClosingAsked;

    public Button Save { get; } = MakeButton(Looks.Gold, "check-mark", 300, 84).Named("Save");

    private static Button MakeButton(ButtonLook look, string icon, float y, float height) =>
        new Button(look) { Icon = Pieces.Icon(icon, 40) }.At(392, y, 212, height);

    protected override Node Build()
    {
        var window = new Node { Pieces.Window(0, 0, WindowWidth, 412), title, ManageToAi, Reset, Cancel, Save }.Stretched();
        window.Add([.. rows]);
        return window;
    }

    /// <param name="round">Which team it is, from 0.</param>
    /// <param name="isManagedByAi">Whether the computer buys at the moment.</param>
    public void Setup(List<Unit> heroes, int round, Action<Unit> select, Func<bool> isManagedByAi)
    {
        this.isManagedByAi = isManagedByAi;
        title.Title.Text = StringsHelper.GetMessage(round == 0 ? Message.SoloArenaSetupFirstDeck : Message.SoloArenaSetupSecondDeck);
        Save.Text = StringsHelper.GetMessage(Message.SoloArenaSave);
        Cancel.Text = StringsHelper.GetMessage(Message.SoloArenaCancel);
        Reset.Text = StringsHelper.GetMessage(Message.SoloArenaReset);
        // Zip stops at the shorter side: with two heroes the third row is never set up and stays
        // without one, and a fourth hero would be left out.
        foreach (var (row, hero) in rows.Zip(heroes))
            row.Setup(hero, select);
        // Only the sound is attached here. Switching between player and computer has to be
        // subscribed to on the public button.
        ManageToAi.Clicked += SoundManager.PlayClickLevel2;
        Refresh();
    }

    /// <summary>
    /// The text names what a click would do, not the present state: while the computer buys, it
    /// offers to take over.
    /// </summary>
    private void Refresh() => ManageToAi.Text = StringsHelper.GetMessage(isManagedByAi() ? Message.SoloArenaDoItMyself : Message.SoloArenaDelegateToAI);

    protected override void OnEveryFrame() => Refresh();

    /// <summary>
    /// Nothing is closed here. Without a subscriber the request has no effect.
    /// </summary>
    public override void AskToClose() => ClosingAsked?.Invoke();

    /// <summary>It lives as long as its scene.</summary>
    public override void ReleaseResources()
    {
    }
}
