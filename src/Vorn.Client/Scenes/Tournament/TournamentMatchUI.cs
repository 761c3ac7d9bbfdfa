/*
 * Shows the two teams of a match in one popup that has two forms: a preview, and a result with
 * outcome, points and a way to the mail. SetupPreview and SetupResult both start with Begin, which
 * sizes the sheet for the form and shows or hides the parts that belong to the result alone. Both
 * then hand the player lists to Fill, where a null result means that the match is still to come.
 * The player's own side is found by nickname, and the outcome is told from that side.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The two teams of the day's match, before it or after it.</summary>
[View("Prefabs/Main/Tournament/TournamentMatchUI")]
public sealed class TournamentMatchUI : UIItem
{
    private const int TeamSize = 3;
    private const float ResultHeight = 600;
    private const float PreviewHeight = 472;

    private readonly Ribbon title = new(480, -42);
    private readonly Button close = new Button(Looks.Close).At(922, -24).Named("Close");
    private readonly Radiance light = new(480, 124, 150);
    private readonly Node winOrLose = new Node().At(0, 84, 960, 80);
    private readonly Label outcome = new Label(Texts.Outlined.Sized(52).Right).At(140, 0, 350, 80);
    private readonly Label clanPointDiff = new Label(Texts.Ink.Sized(32)).At(566, 10, 160, 60);
    private readonly Node teams = new();
    private readonly Label blueTeamText = new Label(Texts.Button).Stretched(12, 0, 12, 11);
    private readonly Label redTeamText = new Label(Texts.Button).Stretched(12, 0, 12, 11);
    /// <summary>
    /// Rows are 84 apart, at 72, 156 and 240; each is 76 high, which leaves a gap of 8.
    /// </summary>
    private readonly TournamentMatcherUIItem[] blues = [.. Enumerable.Range(0, TeamSize).Select(static i => new TournamentMatcherUIItem().At(32, 72 + i * 84))];
    private readonly TournamentMatcherUIItem[] reds = [.. Enumerable.Range(0, TeamSize).Select(static i => new TournamentMatcherUIItem().At(528, 72 + i * 84))];
    private readonly Button gotoPost = new Button(Looks.Gold with { Label = Texts.Button }) { Icon = Pieces.Icon("mail", 44) }.At(344, 500, 272, 76).Named("GoToMail");
    private readonly Picture ground = Pieces.Popup(0, 0, 960, ResultHeight);
    private readonly Node sheet = new Node().At(160, 88, 960, ResultHeight);

    public TournamentMatchUI() => PopsUp();

    protected override Node Build()
    {
        var blue = new Picture("ui", "button-blue").At(32, 0, 400, 60);
        blue.Add(blueTeamText);
        var red = new Picture("ui", "button-red").At(528, 0, 400, 60);
        red.Add(redTeamText);
        winOrLose.Add([outcome, Pieces.Icon("clan-point", 56).At(504, 12), clanPointDiff]);
        teams.Add([blue, red, Pieces.Icon("battle", 64).At(448, 162)]);
        teams.Add(blues);
        teams.Add(reds);
        sheet.Add([ground, light, title, close, winOrLose, teams, gotoPost]);
        return new Node { sheet }.Stretched();
    }

    public void SetupPreview(List<TournamentMatcherInfo> blueMatchers, List<TournamentMatcherInfo> redMatchers)
    {
        Begin(Message.TournamentTodaysOpponent, isResult: false);
        Fill(blues, blueMatchers, null);
        Fill(reds, redMatchers, null);
    }

    /// <summary>
    /// Begin has to come first, as it switches the light off and this method may switch it on
    /// again.
    /// </summary>
    public void SetupResult(List<TournamentMatcherInfo> blueMatchers, List<TournamentMatcherInfo> redMatchers, bool blueWin)
    {
        Begin(Message.TournamentTodayMatchResult, isResult: true);
        Fill(blues, blueMatchers, blueWin);
        // One flag serves both teams: there is no draw, so red has won whenever blue has not.
        Fill(reds, redMatchers, !blueWin);
        var isBlue = blueMatchers.Exists(TournamentMatcherUIItem.IsOwn);
        var own = blueMatchers.Find(TournamentMatcherUIItem.IsOwn) ?? redMatchers.Find(TournamentMatcherUIItem.IsOwn);
        // A red player has isBlue false, so blueWin false makes the two equal and counts as a win.
        // The null check matters: a player found in neither list has isBlue false too, and would
        // otherwise win with red.
        var hasWon = own is not null && isBlue == blueWin;
        outcome.Text = StringsHelper.GetMessage(hasWon ? Message.TournamentResultWin : Message.TournamentResultLose);
        light.Active = hasWon;
        outcome.Style = outcome.Style with { Colour = hasWon ? Colours.Gold : Colours.Lilac };
        // Shows the change as 0 when the player is in neither team.
        clanPointDiff.Text = MainControl.ParseProperty(own?.EarnedClanPoint ?? 0);
        gotoPost.Text = StringsHelper.GetMessage(Message.GotoPost);
        // The strip starts at 1.4 times its size and shrinks to 1 in 0.2 seconds.
        winOrLose.Scale = new(1.4f);
        winOrLose.Play(winOrLose.ScaleTo(1, 0.2f, Ease.OutBack), unscaled: true);
        On(gotoPost, () =>
        {
            SoundManager.PlayClickLevel1();
            Close();
            MailControl.Open();
        });
    }

    private void Begin(Message titleText, bool isResult)
    {
        var height = isResult ? ResultHeight : PreviewHeight;
        // Centres the sheet and then lowers it by 20. On a surface 720 high, the result would
        // start at (720 - 600) / 2 + 20 = 80 and the preview, 472 high, at 144.
        sheet.At(160, (Game.SurfaceHeight - height) / 2 + 20, 960, height);
        ground.At(0, 0, 960, height);
        // In a preview the teams move up to 84, the place of the hidden outcome strip.
        teams.At(0, isResult ? 168 : 84);
        winOrLose.Active = gotoPost.Active = isResult;
        light.Active = false;
        title.Title.Text = StringsHelper.GetMessage(titleText);
        blueTeamText.Text = StringsHelper.GetMessage(Message.BlueTeam);
        redTeamText.Text = StringsHelper.GetMessage(Message.RedTeam);
        On(close, OnClickClose);
    }

    /// <summary>
    /// Rows beyond the number of players are hidden, and players beyond the three rows are left
    /// out. Two players, for example, fill rows 0 and 1 and hide row 2.
    /// </summary>
    private static void Fill(TournamentMatcherUIItem[] rows, List<TournamentMatcherInfo> players, bool? hasWon)
    {
        for (var i = 0; i < rows.Length; i++)
        {
            rows[i].Active = i < players.Count;
            if (rows[i].Active)
                rows[i].SetUp(players[i], hasWon);
        }
    }

    /// <summary>A player of the match.</summary>
    private sealed class TournamentMatcherUIItem : Node
    {
        private readonly Picture ground = new Picture().Stretched();
        private readonly Label userName = new Label(Texts.Ink.Plain.Sized(22)).At(20, 6, 180, 36);
        private readonly Label rank = new Label(Texts.InkHint).At(20, 40, 180, 28);
        private readonly Tag winningStreakGO = new("violet", y: 39);
        private readonly Label point = new Label(Texts.Ink.Right.Sized(22));
        private readonly Picture up = new Picture("ui", "icon-arrow-up") { Tint = Colours.InkGood }.Sized(22, 22);
        private readonly Label pointDiff = new Label(Texts.Ink.Right.Sized(18).Coloured(Colours.InkGood)).At(300, 40, 80, 28);

        public TournamentMatcherUIItem()
        {
            this.Sized(400, 76);
            Add([ground, userName, rank, winningStreakGO, new Picture(AtlasControl.GetCommonIcon("Rank_Contents_Tournament")).At(262, 16, 44, 44), point, up, pointDiff]);
        }

        /// <summary>
        /// Compares nicknames, and serves both as the search condition in SetupResult and as the
        /// choice of background for a row.
        /// </summary>
        public static bool IsOwn(TournamentMatcherInfo player) => player.Nickname == UserInfo.Instance.LocalUserData.NickName;

        /// <param name="hasWon">Null before the match.</param>
        public void SetUp(TournamentMatcherInfo player, bool? hasWon)
        {
            ground.Sprite = Pieces.Ui(IsOwn(player) ? "row-light-own" : "row-light");
            userName.Text = player.Nickname;
            rank.Text = TournamentControl.GetRank(player.Rank);
            point.Text = MainControl.ParseProperty(player.Point);
            // Before the match the points stand alone in the middle of the row; afterwards they
            // move up from 18 to 8, to leave room for the gain below.
            point.At(300, hasWon is null ? 18 : 8, 80, 36);
            pointDiff.Text = hasWon is null ? "" : MainControl.ParseProperty(player.PointDiff);
            up.Active = hasWon is not null;
            // Puts the arrow just left of the right-aligned gain, so the text has to be set first.
            // A text 30 wide gives 300 + 80 - 30 - 26 = 324, and the arrow, 22 wide, ends 4 before
            // the text.
            up.At(pointDiff.X + pointDiff.Width - pointDiff.FullWidth - 26, 43);

            // What is left above the base points for a win counts as the streak bonus.
            var above = player.PointDiff - Consts.TournamentBaseWinPoint;
            winningStreakGO.Active = hasWon == true && above >= Consts.TournamentStreakPoint;
            if (!winningStreakGO.Active)
                return;

            // One full step of bonus already means two wins in a row, hence the 1 added: were a
            // step 10 points, a bonus of 20 would give 20 / 10 + 1 = 3.
            winningStreakGO.Text = StringsHelper.GetMessage(Message.TournamentWinningStreak, above / Consts.TournamentStreakPoint + 1);
            // Follows the width of the rank text, which was set above.
            winningStreakGO.X = rank.X + rank.FullWidth + 8;
        }
    }
}
