using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Clans;

/// <summary>
/// The clan's way down, a floor after each victory. At the end of a week clans and members are rewarded for their points, and
/// everybody stands at the top again.
/// </summary>
internal sealed class ClanDungeon(
    ClanStore clans, ClanRegister register, PlayerStore players, RankingBoards ranking, Mailbox mailbox, TimeProvider clock)
{
    internal const int FirstFloor = 1001;
    internal const int LastFloor = 1012;

    private const int MostClans = 100;

    private static readonly TimeSpan WaitForEntry = TimeSpan.FromSeconds(Consts.ClanDungeonChargeCooltime);

    /// <summary>Where the player's clan stands now: any member may have led it on. 0 without a clan.</summary>
    public int FloorOf(Player player) => register.Of(player) is { } clan ? FloorOf(clan) : 0;

    /// <summary>Adds the entries for which the player has waited long enough.</summary>
    public void AddEntries(Player player)
    {
        var (records, wait, now) = (player.Resources, player.ClanDungeonWait, clock.GetUtcNow());
        while (records.ClanDungeonChance < Consts.MaxClanDungeonChance && wait.Until <= now)
        {
            records.ClanDungeonChance++;
            wait.Begin(wait.Until, WaitForEntry);
        }

        if (records.ClanDungeonChance >= Consts.MaxClanDungeonChance)
            wait.Begin(now, WaitForEntry); // with all of them it begins only when one is used
        records.RemainChargeClanDungeonChanceSecond = records.ClanDungeonChance < Consts.MaxClanDungeonChance ? (int)wait.LeftAt(now).TotalSeconds : 0;
    }

    public bool HasEntry(Player player)
    {
        AddEntries(player);
        return player.Resources.ClanDungeonChance > 0;
    }

    /// <summary>Counts a game on a floor.</summary>
    public void Count(Player player, int floor, bool isWinner, bool isLeader, int seconds)
    {
        var stage = TemplateContainer<ClanDungeonStageTemplate>.Find(floor);
        if (stage.IsInvalid() || register.Of(player) is not { } clan)
            return;

        var (battle, time) = stage.GetPoints(isWinner, isLeader, seconds);
        Add(player, battle + time);
        if (isWinner && floor == FloorOf(clan) && floor < LastFloor)
        {
            clan.DungeonFloor = floor + 1;
            clans.Save(clan);
        }
    }

    public static void Add(Player player, int points) => player.ClanDungeonScore += points;

    /// <summary>The clans that have points, the best first.</summary>
    public List<ClanDungeonClanRecord> RankClans() =>
    [
        .. RankByPoints().Take(MostClans).Select(entry => (Clan: clans.Find(entry.ClanName)!, entry.Points, entry.Rank)).Select(entry => new ClanDungeonClanRecord
        {
            Rank = entry.Rank,
            ClanName = entry.Clan.Name,
            ClanMarkIndex = entry.Clan.MarkIndex,
            ClanMaster = register.MembersOf(entry.Clan)[0].Nickname,
            Point = entry.Points,
        }),
    ];

    /// <inheritdoc cref="RankClans()"/>
    public List<ClanDungeonUserRecord> RankPlayers(int most) => ranking.Top(Board.ClanDungeon, most).ConvertAll(Show);

    public ClanDungeonUserRecord Show(Player player) => new()
    {
        Rank = player.ClanDungeonScore > 0 ? ranking.RankOf(Board.ClanDungeon, player.ClanDungeonScore) : -1,
        TemplateId = FloorOf(player),
        Nickname = player.Nickname,
        ClanName = player.ClanName,
        ClanMarkIndex = register.Of(player)?.MarkIndex ?? 0,
        Point = player.ClanDungeonScore,
    };

    /// <returns>Whether any person was rewarded.</returns>
    public bool EndWeek()
    {
        var isRewarded = false;
        var clanRanks = RankByPoints().ToDictionary(static entry => entry.ClanName, static entry => entry.Rank);
        foreach (var (player, rank) in RankingBoards.Rank(ranking.Top(Board.ClanDungeon, int.MaxValue), static player => player.ClanDungeonScore))
        {
            player.ClanDungeonScore = 0;
            if (!player.IsComputer)
            {
                isRewarded = true;
                Send(player, TemplateContainer<ClanDungoenPersonalRewardTemplate>.Values, rank);
                if (clanRanks.TryGetValue(player.ClanName, out var clanRank))
                    Send(player, TemplateContainer<ClanDungoenClanRewardTemplate>.Values, clanRank);
            }

            players.Save(player);
        }

        ClearFloors();
        return isRewarded;
    }

    private static int FloorOf(Clan clan) => Math.Max(FirstFloor, clan.DungeonFloor);

    private void ClearFloors()
    {
        foreach (var clan in clans.All())
        {
            if (clan.DungeonFloor == 0)
                continue;

            clan.DungeonFloor = 0;
            clans.Save(clan);
        }
    }

    private IEnumerable<(string ClanName, int Points, int Rank)> RankByPoints() => RankingBoards
        .Rank(
            ranking.Top(Board.ClanDungeon, int.MaxValue)
                .Where(static player => player.ClanName.Length > 0)
                .GroupBy(static player => player.ClanName, static player => player.ClanDungeonScore, static (name, points) => (Name: name, Points: points.Sum()))
                .OrderByDescending(static clan => clan.Points),
            static clan => clan.Points)
        .Select(static entry => (entry.Entry.Name, entry.Entry.Points, entry.Rank));

    private void Send(Player player, IEnumerable<ClanDungeonRankRewardTemplate> rows, int rank)
    {
        if (rows.FirstOrDefault(row => rank >= row.RankStart && (row.RankEnd == 0 || rank <= row.RankEnd)) is not { } row)
            return;

        var title = TemplateContainer<StringsTemplate>.Find("ClanDungeonInformationTitle");
        mailbox.Send(player, title, SystemEnums.ItemType.Gold, row.RewardGold);
        mailbox.Send(player, title, SystemEnums.ItemType.Cash, row.RewardGem);
        mailbox.Send(player, title, SystemEnums.ItemType.ClanPoint, row.RewardClanPoint);
        foreach (var box in row.RewardBox.BoxConditionalRef)
            mailbox.Send(player, title, TemplateContainer<RewardsTemplate>.InvalidData, box);
    }
}
