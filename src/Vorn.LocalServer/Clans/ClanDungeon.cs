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
    /// <param name="clanName">For which the player has begun it.</param>
    public void Count(Player player, string clanName, int floor, bool isWinner, bool isLeader, int seconds)
    {
        var stage = TemplateContainer<ClanDungeonStageTemplate>.Find(floor);
        if (stage.IsInvalid() || clans.Find(clanName) is not { } clan)
            return;

        var (battle, time) = stage.GetPoints(isWinner, isLeader, seconds);
        Add(player, clanName, battle + time);
        if (isWinner && floor == FloorOf(clan) && floor < LastFloor)
        {
            clan.DungeonFloor = floor + 1;
            clans.Save(clan);
        }
    }

    public static void Add(Player player, string clanName, int points)
    {
        if (points == 0)
            return;

        player.ClanDungeonScore += points;
        player.ClanDungeonPoints[clanName] = player.ClanDungeonPoints.GetValueOrDefault(clanName) + points;
    }

    /// <summary>A clan takes its points with it: the next one of that name begins with nothing. Its last member is not saved.</summary>
    public void Forget(Clan clan, Player lastMember)
    {
        lastMember.ClanDungeonPoints.Remove(clan.Name);
        foreach (var player in ranking.Top(Board.ClanDungeon, int.MaxValue))
        {
            if (player.AccountName != lastMember.AccountName && player.ClanDungeonPoints.Remove(clan.Name))
                players.Save(player);
        }
    }

    /// <summary>The clans that have points, the best first.</summary>
    public List<ClanDungeonClanRecord> RankClans() =>
    [
        .. RankByPoints().Take(MostClans)
            .Select(entry => (Clan: clans.Find(entry.ClanName), entry.Points, entry.Rank))
            .Where(static entry => entry.Clan is not null) // one may have been lost with a damaged file
            .Select(entry => new ClanDungeonClanRecord
            {
                Rank = entry.Rank,
                ClanName = entry.Clan!.Name,
                ClanMarkIndex = entry.Clan.MarkIndex,
                ClanMaster = register.MembersOf(entry.Clan).FirstOrDefault()?.Nickname ?? "",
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
            if (!player.IsComputer)
            {
                isRewarded = true;
                Send(player, TemplateContainer<ClanDungoenPersonalRewardTemplate>.Values, rank);
                if (player.ClanDungeonPoints.Count > 0) // of several clans, the one for which the player has done most
                    Send(player, TemplateContainer<ClanDungoenClanRewardTemplate>.Values, clanRanks[player.ClanDungeonPoints.MaxBy(static clan => clan.Value).Key]);
            }

            player.ClanDungeonScore = 0;
            player.ClanDungeonPoints.Clear();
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
                .SelectMany(static player => player.ClanDungeonPoints)
                .GroupBy(static clan => clan.Key, static clan => clan.Value, static (name, points) => (Name: name, Points: points.Sum()))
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
