/*
 * Lists the ranked players in a scrolling list, with the player's own row fixed below it. Setup
 * fills both from the same rankers and finds the player among them by nickname, as the entries
 * carry no other identity. The same Line type draws both, so the own row looks alike in the list
 * and beneath it.
 */
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Who has won how many arena games. The player's own place stays in sight.</summary>
[View("Prefabs/Main/Set/LeaderboardUI")]
public sealed class LeaderboardUI : Dialog
{
    private readonly Label rank = new Label(Texts.InkHint).At(40, 48, 120, 32);
    private readonly Label nickname = new Label(Texts.InkHint).At(168, 48, 200, 32);
    private readonly Label wins = new Label(Texts.InkHint.Right).At(400, 48, 176, 32);
    private readonly ScrollList<Line> list = new ScrollList<Line> { Gap = 6, FadesInto = Colours.Cream }.At(24, 84, 568, 368);
    /// <summary>
    /// Lies below the list, which ends at 84 + 368 = 452, and outside it, so it doesn't scroll
    /// away.
    /// </summary>
    private readonly Line own = new Line().At(24, 468);

    public LeaderboardUI() : base(640, 560) => Sheet.Add([rank, nickname, wins, list, Pieces.ScrollBar(list, 604, 84, 368), own]);

    public void Setup(List<(string Nickname, int Rank, int Wins)> rankers)
    {
        Begin(StringsHelper.GetMessage(Message.SetupLeaderboard));
        rank.Text = StringsHelper.GetMessage(Message.Rank);
        nickname.Text = StringsHelper.GetMessage(Message.Nickname);
        wins.Text = StringsHelper.GetMessage(Message.ArenaWins);
        // Back to the top, in case an earlier showing was left scrolled down.
        list.Offset = 0;
        list.Fill(rankers, static (line, ranker) => line.Setup(ranker));
        var name = UserInfo.Instance.LocalUserData.NickName;
        // Find gives a default tuple with rank 0 when the player isn't listed. The pattern turns
        // that down, and a row with the player's name, no rank and no wins takes its place.
        own.Setup(rankers.Find(ranker => ranker.Nickname == name) is { Rank: > 0 } place ? place : (name, 0, 0));
    }

    private sealed class Line : Node
    {
        private readonly Picture ground = new Picture().Sized(568, 64);
        private readonly Picture medal = new Picture().At(10, 4, 54, 54);
        private readonly Label rank = new Label(Texts.Ink.Sized(24)).At(72, 10, 64, 40);
        /// <summary>
        /// Overlaps the medal and the rank. Setup hides those two or empties this text, so they
        /// never show together.
        /// </summary>
        private readonly Label none = new Label(Texts.InkHint).At(16, 10, 120, 40);
        private readonly Label name = new Label(Texts.Ink.Plain.Sized(22)).At(144, 10, 300, 40);
        private readonly Label wins = new Label(Texts.Ink.Right.Sized(24)).At(452, 10, 100, 40);

        public Line()
        {
            Size = ground.Size;
            Add([ground, medal, rank, none, name, wins]);
        }

        /// <param name="ranker">Without a win there is no rank.</param>
        public void Setup((string Nickname, int Rank, int Wins) ranker)
        {
            // The player's own row gets another ground, in the list as well as below it.
            ground.Sprite = Pieces.Ui(ranker.Nickname == UserInfo.Instance.LocalUserData.NickName ? "row-light-own" : "row-light");
            medal.Active = rank.Active = ranker.Rank > 0;
            // The first three ranks have a medal each, and from the fourth on all share one: rank
            // 2 takes the icon ending in 2, rank 7 the one ending in ETC.
            medal.Sprite = AtlasControl.GetCommonIcon(AtlasControl.RANK_ICON + (ranker.Rank <= 3 ? ranker.Rank.ToString() : AtlasControl.ETC));
            rank.Text = MainControl.ParseProperty(ranker.Rank);
            none.Text = ranker.Rank > 0 ? "" : StringsHelper.GetMessage(Message.RankOut);
            name.Text = ranker.Nickname;
            wins.Text = MainControl.ParseProperty(ranker.Wins);
        }
    }
}
