/*
 * Sets out the player's standing in the running season beside the rewards: the one the standing
 * brings now, and below it a list of all that the season offers. Setup reads the standing from
 * UserInfo and the rewards from TournamentControl, and can be called again on the same dialog. The
 * current reward and the list use the same kind of row, told apart by isOwn.
 */
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Where the player stands in the season, what that brings, and what others get.</summary>
[View("Prefabs/Main/Tournament/TournamentSeasonRewardUI")]
public sealed class TournamentSeasonRewardInfoUI : Dialog
{
    private readonly Label currentRankLabel = new Label(Texts.InkHint.Centred.Sized(20)).At(40, 72, 296, 36);
    private readonly Label currentRank = new Label(Texts.Ink.Centred.Sized(34)).At(40, 106, 296, 52);
    private readonly Label currentPercentage = new Label(Texts.Ink.Centred.Sized(22).Coloured(Colours.InkGood)).At(40, 158, 296, 36);
    private readonly Label nickname = new Label(Texts.Ink.Centred.Plain.Sized(24)).At(40, 232, 296, 40);
    private readonly Label clanName = new Label(Texts.InkHint.Centred.Plain).At(40, 270, 296, 32);
    private readonly Label currentPoint = new Label(Texts.Outlined.Right.Sized(26)).At(120, 326, 176, 44);
    private readonly Button gotoRanking = new Button(Looks.Blue with { Label = Texts.Button.Sized(22) }) { Icon = Pieces.Icon("ranking", 44) }.At(44, 490, 288, 76).Named("GoToRanking");
    private readonly Label currentReward = new Label(Texts.Ink.Sized(22)).At(368, 62, 600, 40);
    private readonly Label seasonReward = new Label(Texts.Ink.Sized(22)).At(368, 208, 600, 40);
    private readonly TournamentSeasonRewardUIItem nowReward = new TournamentSeasonRewardUIItem().At(368, 108);
    private readonly ScrollList<TournamentSeasonRewardUIItem> contents = new ScrollList<TournamentSeasonRewardUIItem> { Gap = 8, FadesInto = Colours.Cream }.At(368, 254, 744, 330);

    public TournamentSeasonRewardInfoUI() : base(1152, 608)
    {
        // The row's nodes come from its Build method, so it is built before it goes into the sheet
        // by hand.
        nowReward.BuildOnce();
        Sheet.Add(
        [
            Pieces.LightWell(24, 56, 328, 528), currentRankLabel, currentRank, currentPercentage, Pieces.Line(60, 212, 256), nickname, clanName,
            new Picture("ui", "pill").At(60, 322, 256, 52), new Picture(AtlasControl.GetCommonIcon("Rank_Contents_Tournament")).At(68, 326, 44, 44), currentPoint, gotoRanking,
            currentReward, nowReward, seasonReward, contents,
        ]);
    }

    public void Setup()
    {
        var user = UserInfo.Instance;
        Begin(StringsHelper.GetMessage(Message.TournamentSeasonRewardInfo));
        currentRankLabel.Text = StringsHelper.GetMessage(Message.TournamentCurrentRank);
        // A rank counts only when the record has rankers: a record with Rank 5 and RankersCount 0
        // passes 0 to GetRank, just as a missing record does.
        currentRank.Text = TournamentControl.GetRank(user.TournamentUserRecord is { RankersCount: > 0 } standing ? standing.Rank : 0);
        // An empty percentage turns into a dash, so that the line under the rank is not blank.
        currentPercentage.Text = TournamentControl.GetPercentageString(user.TournamentUserRecord) is { Length: > 0 } percentage ? percentage : "-";
        currentPoint.Text = MainControl.ParseProperty(user.TournamentCurrentPoint);
        nickname.Text = user.LocalUserData.NickName;
        clanName.Text = user.ClanData?.Name ?? "";
        gotoRanking.Text = StringsHelper.GetMessage(Message.TournamentShowAllRanks);
        currentReward.Text = StringsHelper.GetMessage(Message.TournamentCurrentReward);
        seasonReward.Text = StringsHelper.GetMessage(Message.TournamentSeasonReward);
        // This row stays for the life of the dialog, and its Setup adds a click handler each time.
        // The one from the last call has to go first, or it would still hold the earlier reward.
        nowReward.ClearListeners();
        nowReward.Setup(TournamentControl.GetCurrentReward(), isOwn: true);
        // Takes the list back to its start, wherever it was scrolled to before.
        contents.Offset = 0;
        contents.Fill(TournamentControl.SeasonReward.All, static (row, reward) => row.Setup(reward, isOwn: false));
        // Closes the dialog through its holder before the ranking opens.
        OnClick(gotoRanking, static () =>
        {
            TournamentControl.SeasonRewardInfoUI.Close();
            RankControl.Open();
        });
    }
}
