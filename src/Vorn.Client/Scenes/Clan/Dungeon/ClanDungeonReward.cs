/*
 * Draws the reward for a rank as clan points, gems, coins and a chest, either as a row of the
 * table or as the taller row for the player's own rank. Setup serves the table and SetRank the own
 * row, and both go through Show for the amounts. SetNoRank hides the reward and shows a notice in
 * its place, until Show brings it back.
 */
using ClientDataContainer;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What a rank brings.</summary>
public sealed class ClanDungeonReward : Node
{
    private readonly Label title = new Label(Texts.Caption.Coloured(Colours.Gold)).At(20, 8, 400, 28);
    private readonly Label rankText;
    private readonly Label clanPointText;
    private readonly Label cashText;
    private readonly Label goldText;
    private readonly Picture box;
    private readonly Node reward = new Node().Stretched();
    private readonly Label rewardDimNotice = new Label(Texts.Value.Centred.Coloured(Colours.Lilac)).Stretched(12, 0, 12, 4);
    private readonly Picture ground;
    private readonly bool isOwn;

    public ClanDungeonReward() : this(isOwn: false)
    {
    }

    public ClanDungeonReward(bool isOwn)
    {
        this.isOwn = isOwn;
        this.Sized(600, isOwn ? 104 : 76);
        // The own row is 104 high instead of 76 and moves its contents down to 40, which leaves
        // room for the title at 8. Table rows never get a title text.
        var y = isOwn ? 40 : 16;
        rankText = new Label(Texts.Value).At(20, y, 146, 40);
        clanPointText = Amount(224, y);
        cashText = Amount(332, y);
        goldText = Amount(432, y);
        box = new Picture().At(518, isOwn ? 22 : 8, 60, 60);
        ground = new Picture(Pieces.Ui(isOwn ? "row-selected" : "row")).Stretched();
        // These share one node so that SetNoRank can hide them together, while ground and notice
        // stay visible outside it.
        reward.Add([title, rankText, Pieces.Icon("clan-point", 36).At(184, y + 2), clanPointText, Pieces.Icon("gem", 36).At(292, y + 2), cashText, Pieces.Icon("coin", 36).At(392, y + 2), goldText, box]);
        Add([ground, reward, rewardDimNotice]);
    }

    private static Label Amount(float x, float y) => new Label(Texts.Body).At(x, y, 64, 40);

    public void Setup(ClanDungeonRankRewardTemplate row)
    {
        Show(row);
        // Equal ends are tested first: 1 to 1 shows a single rank. An end of 0 means open, so 101
        // to 0 reads as from 101 on, and 4 to 10 reads as a range.
        rankText.Text = row.RankStart == row.RankEnd
            ? StringsHelper.GetMessage(Message.ClanDungeonInformationRank, row.RankStart)
            : row.RankEnd == 0
                ? StringsHelper.GetMessage(Message.ClanDungeonInformationRankEnd, row.RankStart)
                : StringsHelper.GetMessage(Message.ClanDungeonInformationRankRange, row.RankStart, row.RankEnd);
    }

    /// <summary>
    /// The rank shown is the one reached, not the range of the row: rank 7 in the row for 4 to 10
    /// reads as 7, with that row's reward.
    /// </summary>
    public void SetRank(int rank, ClanDungeonRankRewardTemplate row)
    {
        Show(row);
        title.Text = StringsHelper.GetMessage(Message.ClanDungeonInformationMyReward);
        rankText.Text = StringsHelper.GetMessage(Message.ClanDungeonInformationRank, rank);
    }

    /// <param name="isKnown">There is none yet. Otherwise nobody has said so far.</param>
    public void SetNoRank(bool isKnown)
    {
        // The old amounts remain in the hidden labels; Show writes them anew when a rank is known.
        reward.Active = false;
        ground.Sprite = Pieces.Ui("panel-inner");
        rewardDimNotice.Text = isKnown ? StringsHelper.GetMessage(Message.ClanDungeonNoRankRecord) : "";
    }

    private void Show(ClanDungeonRankRewardTemplate row)
    {
        reward.Active = true;
        // SetNoRank has put another background here, so it must be set back according to the kind
        // of row.
        ground.Sprite = Pieces.Ui(isOwn ? "row-selected" : "row");
        rewardDimNotice.Text = "";
        clanPointText.Text = MainControl.ParseProperty(row.RewardClanPoint);
        cashText.Text = MainControl.ParseProperty(row.RewardGem);
        goldText.Text = MainControl.ParseProperty(row.RewardGold);
        // The pattern matches a list of exactly one chest. With none or several the picture is
        // emptied, which also removes the chest of a row shown earlier.
        box.Sprite = row.RewardBox.Box is [var chest] ? AtlasControl.GetCommonIcon(chest) : null;
    }
}
