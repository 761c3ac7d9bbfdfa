/*
 * Closes a season with a dialog: the leading players on the left, the player's own standing and
 * reward on the right. The constructor lays out the fixed parts once, and Setup fills them from
 * UserInfo and from the list of top rankers it is given. Each ranker's row shows itself through
 * its own Show, with a delay that makes the places appear one after another. The buttons lead on
 * to the contents of the reward box or to the mail.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A season is over: the best three, and what the player has come to.</summary>
[View("Prefabs/Main/Tournament/TournamentSeasonEndInfoUI")]
public sealed class TournamentSeasonEndInfoUI : Dialog
{
    /// <summary>
    /// Sets both the number of rows and the delays in Setup, which count down from it.
    /// </summary>
    private const int Best = 3;

    private readonly Label finalRankLabel = new Label(Texts.Ink.Sized(24)).At(40, 52, 480, 44);
    /// <summary>
    /// Rows start 152 apart, at 104, 256 and 408; at a height of 144 that leaves 8 between them.
    /// </summary>
    private readonly TournamentSeasonEndInfoUIItem[] rankers = [.. Enumerable.Range(0, Best).Select(static i => new TournamentSeasonEndInfoUIItem().At(36, 104 + i * 152))];
    private readonly Label myRankLabel = new Label(Texts.Ink.Sized(24)).At(592, 52, 480, 44);
    private readonly Portrait portrait = new Portrait(104).At(612, 132);
    private readonly Label myName = new Label(Texts.Ink.Plain.Sized(28)).At(736, 124, 190, 44);
    private readonly Label myClanName = new Label(Texts.InkHint.Plain.Sized(20)).At(736, 164, 190, 32);
    private readonly Label point = new Label(Texts.Ink.Sized(26)).At(784, 200, 120, 44);
    private readonly Label rank = new Label(Texts.Ink.Right.Sized(32)).At(912, 134, 180, 52);
    private readonly Label percentage = new Label(Texts.Ink.Right.Sized(22).Coloured(Colours.InkGood)).At(912, 182, 180, 40);
    private readonly Label finalRewardLabel = new Label(Texts.Ink.Sized(24)).At(592, 284, 480, 44);
    private readonly Picture box = new Picture().At(612, 342, 100, 100);
    private readonly SeasonRewardSlots rewards = new SeasonRewardSlots(80, 92).At(736, 350);
    private readonly Button seeMore = new Button(Looks.Blue).At(592, 492, 252, 80).Named("Details");
    private readonly Button gotoPost = new Button(Looks.Gold) { Icon = Pieces.Icon("mail", 52) }.At(860, 492, 252, 80).Named("GoToMail");

    public TournamentSeasonEndInfoUI() : base(1152, 608, isFeast: true)
    {
        Sheet.Add([Pieces.LightWell(20, 48, 540, 536), Pieces.LightWell(572, 48, 560, 536), finalRankLabel, myRankLabel]);
        Sheet.Add(rankers);
        Sheet.Add(
        [
            new Picture(Pieces.Ui("row-light-own")).At(592, 104, 520, 168), portrait, myName, myClanName,
            new Picture(AtlasControl.GetCommonIcon("Rank_Contents_Tournament")).At(730, 200, 48, 48), point, rank, percentage, finalRewardLabel,
            Pieces.LightRow(592, 328, 520, 128), box, rewards, seeMore, gotoPost,
        ]);
    }

    public void Setup(List<TournamentMatcherInfo> topRankers)
    {
        var user = UserInfo.Instance;
        // The record kept from the previous season goes first; the current one steps in where
        // there is none. Both can be missing, so final may be null, and the lines below then show
        // 0 points and a dash for the rank.
        var final = user.PreviousTournamentInfo?.Own ?? user.TournamentUserRecord;
        var reward = TournamentControl.GetReward(final);
        Begin(StringsHelper.GetMessage(Message.TournamentSeasonResult));
        finalRankLabel.Text = StringsHelper.GetMessage(Message.TournamentFinalRank);
        finalRewardLabel.Text = StringsHelper.GetMessage(Message.TournamentFinalReward);
        myRankLabel.Text = StringsHelper.GetMessage(Message.TournamentMyRank);
        portrait.Show(TemplateContainer<CharactersTemplate>.Find(user.FirstHeroId), user.GetCharacterEquipSkinId(user.FirstHeroId));
        myName.Text = user.LocalUserData.NickName;
        // A player without a clan gets an empty line.
        myClanName.Text = user.ClanData?.Name ?? "";
        point.Text = MainControl.ParseProperty(final?.UserData.Point ?? 0);
        rank.Text = final is null ? "-" : TournamentControl.GetRank(final.Rank);
        percentage.Text = TournamentControl.GetPercentageString(final);
        rewards.Show(reward.Box);
        // A reward without a box leaves the picture empty.
        box.Sprite = reward.Box is null ? null : AtlasControl.GetCommonIcon(reward.Box.StringId);
        seeMore.Text = StringsHelper.GetMessage(Message.TournamentSeeMore);
        // The delays are 0.6, 0.4 and 0.2 seconds for rows 0, 1 and 2, so the last row appears
        // first and the top one last. A list shorter than three gives null for the missing places,
        // and Show hides those rows.
        for (var i = 0; i < Best; i++)
            rankers[i].Show(topRankers.ElementAtOrDefault(i), delay: 0.2f * (Best - i));
        OnClick(seeMore, () => RewardControl.ShowContents(reward.Box!.DescriptionRef.Get(), reward.Box.StringId));
        // Closes this dialog through the holder in TournamentControl before the mail opens; the
        // static lambda captures no instance.
        OnClick(gotoPost, static () =>
        {
            TournamentControl.SeasonEndInfoUI.Close();
            MailControl.Open();
        });
    }

    private sealed class TournamentSeasonEndInfoUIItem : Node
    {
        private readonly Picture medal = new Picture().At(20, 20, 104, 104);
        private readonly Label rank = new Label(Texts.InkHint.Sized(20)).At(140, 16, 200, 32);
        private readonly Label userName = new Label(Texts.Ink.Plain.Sized(26)).At(140, 46, 220, 44);
        private readonly Label clanName = new Label(Texts.InkHint.Plain).At(140, 90, 220, 32);
        private readonly Label point = new Label(Texts.Ink.Right.Sized(26)).At(410, 50, 76, 44);

        public TournamentSeasonEndInfoUIItem()
        {
            this.Sized(504, 144);
            Add(
            [
                Pieces.LightRow(0, 0, 504, 144), medal, rank, userName, clanName,
                new Picture(AtlasControl.GetCommonIcon("Rank_Contents_Tournament")).At(354, 48, 48, 48), point,
            ]);
        }

        public void Show(TournamentMatcherInfo? player, float delay)
        {
            // Set on each call, so a row that was hidden for want of a player comes back when
            // there is one.
            Active = player is not null;
            if (player is null)
                return;

            // The medal goes by the player's rank and not by the row: two players of rank 1 in
            // rows 0 and 1 both get the medal for 1.
            medal.Sprite = AtlasControl.GetCommonIcon(AtlasControl.RANK_ICON + player.Rank); // who has as much shares it
            rank.Text = TournamentControl.GetRank(player.Rank);
            userName.Text = player.Nickname;
            clanName.Text = player.ClanName ?? "";
            point.Text = MainControl.ParseProperty(player.Point);
            // Has to be 0 before the clip starts; otherwise the row would stand fully visible
            // during the wait.
            Alpha = 0;
            // Waits for the row's delay and then fades in within 0.2 seconds, so row 0 is complete
            // after about 0.8 seconds.
            this.Play(Clip.Sequence(Clip.Wait(delay), this.FadeTo(1, 0.2f)), unscaled: true);
        }
    }
}
