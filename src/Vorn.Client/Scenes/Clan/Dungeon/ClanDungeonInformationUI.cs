/*
 * Shows the clan dungeon's weekly rewards and its rules on two tabs. Build lays out both sides,
 * and Setup fills them, asks RankControl for the ranks if the player has a clan, and starts on the
 * rewards. Each Page holds one reward table with the player's own row above it. Ranks come in
 * later through SetClanReward and SetPersonalReward, which look up the matching reward in the
 * table that Setup stored.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What a week in the clan dungeon brings, and by which rules.</summary>
[View("Prefabs/Main/Clan/ClanDungeon/ClanDungeonInformationUI")]
public sealed class ClanDungeonInformationUI : UIItem
{
    /// <summary>
    /// Numbers are the values put into the text, and stay empty where it takes none. The index of
    /// an entry also picks its label in rules and its place in the grid.
    /// </summary>
    private static readonly (string Icon, Message Text, object[] Numbers)[] Rules =
    [
        ("friends", Message.ClanDungeonInformationRule1, []),
        ("energy", Message.ClanDungeonInformationRule2, [Consts.MaxClanDungeonChance, ClanControl.HoursToNextDungeonEntry]),
        ("battle", Message.ClanDungeonInformationRule3, []),
        ("clock", Message.ClanDungeonInformationRule4, []),
        ("crown", Message.ClanDungeonInformationRule5, []),
        ("gift", Message.ClanDungeonInformationRule6, []),
    ];

    private readonly MenuFrame frame = new("clan");
    private readonly Tab rewardToggle;
    private readonly Tab ruleToggle;
    private readonly Node rewardGO = new Node().Stretched();
    private readonly Node ruleGO = new Node().Stretched();
    private readonly Page clanReward = new(32);
    private readonly Page personalReward = new(648);
    private readonly Label[] rules = [.. Rules.Select(static _ => new Label(Texts.Value.Wrapped).At(116, 20, 456, 112))];

    public ClanDungeonInformationUI()
    {
        FadesOut();
        // Both tabs join one group, which is why Setup needs to listen to only one of them.
        var group = new ToggleGroup();
        rewardToggle = new Tab(group, 40, 88, 232).Named("Rewards");
        ruleToggle = new Tab(group, 272, 88, 232).Named("Rules");
    }

    /// <summary>
    /// Looked up anew at each use, so it follows the player's clan data as it is at the time of
    /// Setup.
    /// </summary>
    private static bool HasClan => UserInfo.Instance.ClanData is not null;

    protected override Node Build()
    {
        rewardGO.Add([clanReward, personalReward]);
        for (var i = 0; i < Rules.Length; i++)
        {
            // Two columns, filled row by row: the even entries stand on the left, the odd ones on
            // the right. Entry 3 goes to 648 across and 176 + 168 = 344 down.
            var row = new Picture(Pieces.Ui("row")).At(i % 2 == 0 ? 40 : 648, 176 + i / 2 * 168, 592, 152);
            row.Add([new ColourBox(Colours.Night, 18).At(24, 38, 72, 72), Pieces.Icon(Rules[i].Icon, 52).At(34, 48), rules[i]]);
            ruleGO.Add(row);
        }

        return new Node { frame, Pieces.Window(16, 144, 1248, 560), rewardToggle, ruleToggle, rewardGO, ruleGO }.Stretched();
    }

    public void Setup()
    {
        frame.Title = StringsHelper.GetMessage(Message.ClanDungeonInformationTitle);
        rewardToggle.Text = StringsHelper.GetMessage(Message.ClanDungeonInformationWeeklyReward);
        ruleToggle.Text = StringsHelper.GetMessage(Message.ClanDungeonInformationRule);
        for (var i = 0; i < Rules.Length; i++)
            rules[i].Text = StringsHelper.GetMessage(Rules[i].Text, Rules[i].Numbers);
        // The tables are filled before the ranks are requested, since SetRank searches them and
        // would find no reward in an empty one.
        clanReward.Setup(Message.ClanDungeonInformationClanReward, TemplateContainer<ClanDungoenClanRewardTemplate>.Values, HasClan);
        personalReward.Setup(Message.ClanDungeonInformationPersonalReward, TemplateContainer<ClanDungoenPersonalRewardTemplate>.Values, HasClan);
        // Without a clan no rank is asked for, and the pages already say that there is none.
        if (HasClan)
        {
            RankControl.ClanDungeonRankClanAsync(isReward: true);
            RankControl.ClanDungeonRankPersonalAsync(isReward: true);
        }

        On(frame.Back, OnClickClose);
        // The handler gets the state of the rewards tab, so false means that the rules were chosen
        // and one subscription covers both directions.
        On(rewardToggle, OnClickTab);
        // Set silently so that opening the view does not count as a click; the matching side
        // therefore has to be shown by hand below.
        rewardToggle.SetSilently(true);
        ShowRewards(true);
    }

    private void OnClickTab(bool areRewardsShown)
    {
        SoundManager.PlayClickLevel2();
        ShowRewards(areRewardsShown);
    }

    /// <summary>
    /// Both sides fill the same area, so one is hidden whenever the other is shown.
    /// </summary>
    private void ShowRewards(bool areShown)
    {
        rewardGO.Active = areShown;
        ruleGO.Active = !areShown;
    }

    /// <param name="rank">Null for a clan without one.</param>
    public void SetClanReward(int? rank) => clanReward.SetRank(rank);

    /// <param name="rank">Null for a player without one.</param>
    public void SetPersonalReward(int? rank) => personalReward.SetRank(rank);

    /// <summary>The rewards of one kind, under what the player would get now.</summary>
    private sealed class Page : Node
    {
        private readonly Label heading = new Label(Texts.Outlined.Sized(24)).At(20, 160, 580, 38);
        /// <summary>
        /// Stands between the heading and the list and does not scroll with the table.
        /// </summary>
        private readonly ClanDungeonReward own = new ClanDungeonReward(isOwn: true).At(0, 200);
        private readonly ScrollList<ClanDungeonReward> rows = new ScrollList<ClanDungeonReward> { Gap = 8, FadesInto = Colours.Plum }.At(0, 320, 600, 368);
        /// <summary>
        /// Kept besides the filled rows because the rank arrives later and SetRank must still find
        /// its reward. Empty until Setup.
        /// </summary>
        private IReadOnlyList<ClanDungeonRankRewardTemplate> rewards = [];

        public Page(float x)
        {
            this.At(x, 0, 600, 700);
            Add([heading, own, rows]);
        }

        /// <param name="isRankAsked">It comes later.</param>
        public void Setup(Message title, IEnumerable<ClanDungeonRankRewardTemplate> table, bool isRankAsked)
        {
            // Copied into a list of its own, as SetRank needs a count and access to the last row.
            // The table's order is kept, and SetRank relies on its running from the best rank
            // down.
            rewards = [.. table];
            heading.Text = StringsHelper.GetMessage(title);
            rows.Offset = 0;
            rows.Fill(rewards, static (row, reward) => row.Setup(reward));
            // While a rank is on its way the own row stays blank instead of claiming that there is
            // none.
            own.SetNoRank(isKnown: !isRankAsked);
        }

        /// <summary>The last row serves all who come after it.</summary>
        public void SetRank(int? rank)
        {
            // Takes the first row whose end reaches the rank: with ends at 1, 3 and 10, rank 2
            // gets the second row and rank 50 the last. An open row with an end of 0 is not
            // matched by a rank from 1 up, so it has to be the last one. The count guards the
            // access to the last row.
            if (rank is { } reached && rewards.Count > 0)
                own.SetRank(reached, rewards.FirstOrDefault(reward => reward.RankEnd >= reached) ?? rewards[^1]);
            else
                own.SetNoRank(isKnown: true);
        }
    }
}
