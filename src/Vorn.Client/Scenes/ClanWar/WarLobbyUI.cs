/*
 * Builds the lobby of a clan war and fills it in stages. Setup writes the texts, hides the clan
 * banners and the player's two decks, empties the opponents' list and attaches the buttons.
 * SetDeckData then reveals the decks, and Show brings in the banners, the points and the
 * opponents. Show can be called again to refresh the data, because it tells a first call from a
 * later one by whether the banners are visible. The two sealed classes at the end supply the
 * timer's text, the rewards and the call that starts a challenge.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Both clans of a war: on the left the player's decks, on the right those that can be attacked.</summary>
public abstract class WarLobbyUI : UIItem
{
    /// <summary>
    /// Together with the width this gives the row from x 32 to 616, which leaves 16 on either side
    /// within the left window (16 to 632).
    /// </summary>
    private const float ButtonsLeft = 32;
    private const float ButtonsWidth = 584;

    private readonly MenuFrame frame = new("clan");
    private readonly Label remainTimer = new Label(Texts.Body.Right).At(1068, 16, 176, 40);
    private readonly ClanWarLobbyClanData inClan = new ClanWarLobbyClanData(isEnemy: false).At(16, 88);
    private readonly ClanWarLobbyClanData outClan = new ClanWarLobbyClanData(isEnemy: true).At(648, 88);
    private readonly Picture versus = new Picture("ui", "clan-versus").At(596, 100, 88, 88);
    private readonly ClanWarLobbyDeckItem atkDeck = new ClanWarLobbyDeckItem("stat-physical-attack").At(32, 232);
    private readonly ClanWarLobbyDeckItem defDeck = new ClanWarLobbyDeckItem("stat-physical-defence").At(32, 392);
    private readonly Label contributionPointLabel = new Label(Texts.Body.Coloured(Colours.Lilac)).At(52, 556, 390, 40);
    private readonly NumberLabel contributionPoint = new NumberLabel(Texts.Outlined.Sized(26).Coloured(Colours.Gold).Right).At(490, 554, 106, 44);
    private readonly Button deckSetting = MakeButton("deck").Named("DeckSetting");
    private readonly Button contribution = MakeButton("ranking").Named("Contribution");
    private readonly Button reward = MakeButton("gift").Named("Reward");
    private readonly ScrollList<ClanWarLobbyOpponentDeckItem> opponents =
        new ScrollList<ClanWarLobbyOpponentDeckItem> { Gap = 8, FadesInto = Colours.Plum }.At(664, 232, 584, 452);

    protected WarLobbyUI() => FadesOut();

    private static Button MakeButton(string icon) => new(Looks.Blue) { Icon = Pieces.Icon(icon, 40) };

    protected abstract Message EndTimer { get; }

    /// <summary>Null where the rewards are told elsewhere.</summary>
    protected abstract Action? ShowRewards { get; }

    protected override Node Build()
    {
        // Without rewards the third button is never added to the tree, and the other two share the
        // row.
        Button[] buttons = ShowRewards is null ? [deckSetting, contribution] : [deckSetting, contribution, reward];
        // The gaps come off before the division: three buttons get (584 - 16) / 3 = 189.3 each,
        // two get (584 - 8) / 2 = 288.
        var width = (ButtonsWidth - 8 * (buttons.Length - 1)) / buttons.Length;
        foreach (var (i, button) in buttons.Index())
        {
            button.At(ButtonsLeft + i * (width + 8), 608, width, 72);
            button.Label.Style = Texts.Button.Sized(20);
        }

        var view = new Node
        {
            frame, new Picture("ui", "pill").At(1000, 12, 264, 52), Pieces.Icon("clock", 38).At(1012, 17), remainTimer, inClan, outClan, versus,
            Pieces.Window(16, 216, 616, 488), atkDeck, defDeck, contributionPointLabel, Pieces.Icon("clan-point", 40).At(448, 555), contributionPoint,
            Pieces.Window(648, 216, 616, 488), opponents,
        }.Stretched();
        view.Add([.. buttons]);
        return view;
    }

    public void Setup(WarLobbyControl control)
    {
        frame.Title = StringsHelper.GetMessage(control.Title);
        deckSetting.Text = StringsHelper.GetMessage(Message.EditDeck);
        contribution.Text = StringsHelper.GetMessage(Message.ClanWarContributionLabel);
        contributionPointLabel.Text = StringsHelper.GetMessage(Message.ClanWarMyContribution);
        reward.Text = StringsHelper.GetMessage(Message.Reward);
        contributionPoint.Text = "";
        // Hiding inClan also tells Show that its next call is the first one and has to play the
        // entrance.
        inClan.Active = outClan.Active = versus.Active = atkDeck.Active = defDeck.Active = false;
        opponents.Clear();
        opponents.Offset = 0;

        remainTimer.Text = "";
        // The countdown writes into remainTimer until it is disposed of, so its disposal is
        // registered together with its start.
        var countdown = JinterCoroutiner.StartCoroutine(TimeControl.CountDownDayStart(remainTimer, StringsHelper.GetMessage(EndTimer) + " ", null));
        Undo(countdown.Dispose);
        OnClick(frame.Back, static () => JinterSceneManager.LoadSceneAsync(SceneType.MainScene));
        OnClick(deckSetting, static () => JinterSceneManager.LoadSceneAsync(SceneType.DeckSettingScene));
        OnClick(contribution, control.OpenContributions);
        // Follows the same test as Build, so the button has a handler exactly when it is in the
        // tree.
        if (ShowRewards is { } show)
            OnClick(reward, show);
        OnClick(atkDeck.Set, static () => SetUpItems(isOffense: true));
        OnClick(defDeck.Set, static () => SetUpItems(isOffense: false));

        // Gives each of these buttons the click sound, so the actions passed in needn't play it.
        void OnClick(Button button, Action action) => On(button, SoundManager.WithClickLevel2(action));
    }

    private static void SetUpItems(bool isOffense)
    {
        // Read before the processor starts, because the scene may be another one by the time the
        // callback runs. It also lets both kinds of lobby share this method.
        var lobby = JinterSceneManager.CurrentSceneType;
        AutoSettingArenaProcessor.Start(isOffense, () => JinterSceneManager.LoadSceneAsync(lobby));
    }

    public void SetDeckData()
    {
        atkDeck.Setup(isOffense: true);
        defDeck.Setup(isOffense: false);
        // Shown only once both are filled, since Setup had hidden them.
        atkDeck.Active = defDeck.Active = true;
    }

    public void Show(WarSight sight)
    {
        // True only for the first call after Setup; SlideIn makes the banners visible, so later
        // calls change the data without playing the entrance again.
        if (!inClan.Active)
            SlideIn();
        inClan.Setup(sight.Own);
        outClan.Setup(sight.Other);
        contributionPoint.RunTo(sight.Point);
        // The first opponent, in the order of the list, with no result or a walkover. If the first
        // has another result and the second has none, the second is next. When nobody is left this
        // is null, and no row is marked.
        var next = sight.Opponents.Find(static opponent => opponent.State is BattleResult.None or BattleResult.Walkover);
        opponents.Fill(sight.Opponents, (row, opponent) => row.Setup(opponent, opponent == next, ChallengeAsync));
    }

    /// <summary>
    /// Handed to each row as its callback, so a challenge goes to the control of the war in
    /// question.
    /// </summary>
    protected abstract void ChallengeAsync(ClanWarUserData opponent);

    /// <summary>The banners come from both sides and meet.</summary>
    private void SlideIn()
    {
        const float Way = 640;
        const float Seconds = 0.22f;
        inClan.Active = outClan.Active = versus.Active = true;
        // The banners start 640 outside their places, at x -624 and 1288, and end where the field
        // initialisers put them. A change to those positions has to be made here too.
        inClan.X = 16 - Way;
        outClan.X = 648 + Way;
        versus.Scale = new(0.2f);
        // The sign between the clans starts to grow only when both banners have arrived, so the
        // whole takes 0.22 + 0.2 = 0.42 seconds.
        this.Play(
            Clip.Sequence(Clip.Together(inClan.MoveTo(16, 88, Seconds), outClan.MoveTo(648, 88, Seconds)), versus.ScaleTo(1, 0.2f, Ease.OutBack)), unscaled: true);
    }
}

[View("Prefabs/Main/Clan/ClanWar/ClanWarLobbyUI")]
public sealed class ClanWarLobbyUI : WarLobbyUI
{
    protected override Message EndTimer => Message.ClanWarEndTimer;

    /// <summary>
    /// The control's instance is looked up on the click, not when the lobby is built or set up.
    /// </summary>
    protected override Action? ShowRewards => static () => ClanWarLobbyControl.Instance.OpenRewards();

    protected override void ChallengeAsync(ClanWarUserData opponent) => ClanWarLobbyControl.Instance.ChallengeAsync(opponent);
}

[View("Prefabs/Main/Clan/ClanRankWar/ClanRankWarLobbyUI")]
public sealed class ClanRankWarLobbyUI : WarLobbyUI
{
    protected override Message EndTimer => Message.ClanRankWarEndTimer;

    /// <summary>
    /// Leaves deckSetting and contribution as the only buttons, each 288 wide.
    /// </summary>
    protected override Action? ShowRewards => null;

    protected override void ChallengeAsync(ClanWarUserData opponent) => ClanRankWarLobbyControl.Instance.ChallengeAsync(opponent);
}
