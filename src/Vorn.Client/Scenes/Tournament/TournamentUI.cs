/*
 * Keeps the lobby's tournament board up to date and opens the screens behind it. Setup fills the
 * board through Refresh, starts the countdown to the next match and ties the buttons to
 * TournamentControl by way of Click. Refresh can also be called alone to redraw the board from
 * UserInfo: it touches neither the countdown nor the handlers. What is shown depends on two
 * things, whether there is a season and whether there is a match.
 */
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The lobby's board of the daily team match.</summary>
public sealed class TournamentUI : View
{
    private readonly Label title = new Label(Texts.Outlined.Sized(24)).At(88, 12, 190, 34);
    private readonly Label rank = new Label(Texts.Outlined.Coloured(Colours.Gold)).At(88, 44, 190, 28);
    private readonly Label seasonInfo = new Label(Texts.Body.Centred).At(16, 98, 256, 28);
    private readonly Label seasonEndInfo = new Label(Texts.Caption.Centred).At(16, 125, 256, 26);
    private readonly Label nextMatchTimeInfo = new Label(Texts.Body.Centred.Sized(18)).At(58, 160, 208, 50);
    private readonly Button participateButton = new Button(Looks.Green).At(16, 224, 184, 72).Named("Participate");
    private readonly Button participateRewardInfoButton = new Button(Looks.Blue) { Icon = Pieces.Icon("gift", 42) }.At(208, 224, 64, 72).Named("DailyRewards");
    private readonly RowButton rewardInfoButton = new RowButton("trophy").At(16, 304, 256, 58).Named("SeasonRewards");
    private readonly RowButton showTodaysMatch = new RowButton("friends").At(16, 366, 256, 58).Named("TodaysMatch");
    /// <summary>
    /// Null until the first Setup; from then on it holds the coroutine that writes the time into
    /// nextMatchTimeInfo.
    /// </summary>
    private JinterCoroutiner? countdown;

    public TournamentUI() => BuildOnce();

    protected override Node Build() => new Node
    {
        Pieces.Strip(0, 0, 288, 440), new Picture("ui", "card-mode-azure").At(0, 0, 288, 88), Pieces.Icon("tournament", 68).At(10, 6), title, rank,
        seasonInfo, seasonEndInfo, new Picture("ui", "pill").At(16, 160, 256, 52), Pieces.Icon("clock", 36).At(24, 166), nextMatchTimeInfo,
        participateButton, participateRewardInfoButton, rewardInfoButton, showTodaysMatch,
    }.Sized(288, 440);

    public void Setup()
    {
        Refresh();
        // The earlier countdown has to stop first, or two coroutines would write to the same
        // label.
        countdown?.Dispose();
        countdown = JinterCoroutiner.StartCoroutine(TournamentControl.DoRefreshTournamentText(nextMatchTimeInfo));
        // Reads the field when it runs, and so stops the countdown that is held at that moment.
        Undo(() => countdown?.Dispose());
        On(participateButton, static () => Click(TournamentControl.Participate));
        On(participateRewardInfoButton, static () => Click(TournamentControl.OpenDailyRewards));
        On(rewardInfoButton, static () => Click(TournamentControl.OpenSeasonRewards));
        On(showTodaysMatch, static () => Click(TournamentControl.OpenMatchPreview));
    }

    public void Refresh()
    {
        var user = UserInfo.Instance;
        var season = user.TournamentInfo;
        title.Text = StringsHelper.GetMessage(Message.TournamentTitle);
        var canParticipate = season is not null && user.TournamentMatch is not null;
        participateButton.Active = canParticipate;
        // Without the button for taking part, the one for rewards fills the row from 16 on: 184 +
        // 8 + 64 = 256 wide. At 64 wide it has room for its icon only, so its text is left empty.
        participateRewardInfoButton.At(canParticipate ? 208 : 16, 224, canParticipate ? 64 : 256, 72);
        participateRewardInfoButton.Text = canParticipate ? "" : StringsHelper.GetMessage(Message.TournamentRewards);
        // Separate from Active: the button can be visible and yet disabled, and then reads as
        // waiting.
        participateButton.Enabled = TournamentControl.HasMatch;
        showTodaysMatch.Alpha = TournamentControl.HasMatch ? 1 : 0.5f;
        participateButton.Text = StringsHelper.GetMessage(TournamentControl.HasMatch ? Message.TournamentPlay : Message.TournamentWaiting);
        rewardInfoButton.Text = StringsHelper.GetMessage(Message.TournamentSeasonReward);
        showTodaysMatch.Text = StringsHelper.GetMessage(Message.TournamentCheckTodaysOpponent);
        rank.Text = TournamentControl.GetRank(user.TournamentUserRecord?.Rank ?? 0);
        // Writes the time at once; the coroutine from Setup carries it on.
        TournamentControl.RefreshTournamentText(nextMatchTimeInfo);
        // These three need a season, and the return below keeps the rest from reading one that is
        // null.
        seasonInfo.Active = seasonEndInfo.Active = rewardInfoButton.Active = season is not null;
        if (season is null)
            return;

        // Days count from 0, and a negative index means that the season has yet to begin: -1 gives
        // the waiting text, 0 gives day 1.
        seasonInfo.Text = season.DayIndex < 0
            ? StringsHelper.GetMessage(Message.TournamentWaitingSeason)
            : StringsHelper.GetMessage(Message.TournamentSeason, season.Season, season.DayIndex + 1);
        // With EndDayIndex 28 and DayIndex 3 the text gets 25.
        seasonEndInfo.Text = StringsHelper.GetMessage(Message.TournamentEndInfo, season.EndDayIndex - season.DayIndex);
    }

    private static void Click(Action open)
    {
        SoundManager.PlayClickLevel2();
        open();
    }

    private sealed class RowButton : Button
    {
        public RowButton(string icon) : base(new ButtonLook("ui", "row", "row", "row", Texts.Outlined.Sized(18), 3, 2))
        {
            Add(Pieces.Icon(icon, 36).At(10, 9));
            // Keeps the text clear of the icon, which ends at 46, and of the arrow: on a row 256
            // wide the text stops at 220 and the arrow starts at 226.
            Label.Stretched(56, 0, 36, 0);
            Add(new Picture("ui", "icon-arrow-right") { Alpha = 0.75f }.At(226, 17, 20, 20));
        }
    }
}
