using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Clans;

/// <summary>
/// The clan's way down, a floor after each victory. Points count for a week; then clans and members get their rewards, and
/// everybody stands at the top again.
/// </summary>
internal sealed class ClanDungeon(
    ClanStore clans, ClanRegister register, PlayerStore players, RankingBoards ranking, Mailbox mailbox, DocumentStore documents, TimeProvider clock)
{
    private const string WeekName = "dungeon/week";
    private const int FirstFloor = 1001;
    private const int LastFloor = 1012;
    private const int MostClans = 100;

    /// <summary>A player's score is the week and the points in one number, so that one index orders both.</summary>
    private const int WeekInScore = 1_000_000;

    private static readonly DateTime FirstWeek = new(2024, 1, 1);

    private int Week => (int)((ResetTimes.WeekOf(clock.GetLocalNow().DateTime) - FirstWeek).TotalDays / 7);

    /// <summary>Where the player's clan stands now: any member may have led it on. 0 without a clan.</summary>
    public int FloorOf(Player player) => register.Of(player) is { } clan ? FloorOf(clan) : 0;

    /// <summary>Brings the player's entries up to date.</summary>
    public void Enter(Player player)
    {
        EndWeeks(player);
        var (records, now, step) = (player.Resources, clock.GetUtcNow(), TimeSpan.FromSeconds(Consts.ClanDungeonChargeCooltime));
        if (records.ClanDungeonChance >= Consts.MaxClanDungeonChance || player.ClanDungeonCharged > now)
            player.ClanDungeonCharged = now; // a clock that was ahead makes nobody wait longer than for one entry
        while (records.ClanDungeonChance < Consts.MaxClanDungeonChance && player.ClanDungeonCharged + step <= now)
        {
            records.ClanDungeonChance++;
            player.ClanDungeonCharged += step;
        }

        records.RemainChargeClanDungeonChanceSecond = records.ClanDungeonChance < Consts.MaxClanDungeonChance ? (int)(player.ClanDungeonCharged + step - now).TotalSeconds : 0;
    }

    /// <summary>Counts a game on a floor, as the client shows it in the result.</summary>
    public void Count(Player player, int floor, bool isWinner, bool isLeader, int seconds)
    {
        var stage = TemplateContainer<ClanDungeonStageTemplate>.Find(floor);
        if (stage.IsInvalid() || register.Of(player) is not { } clan)
            return;

        var secondsLeft = Math.Max(0, (stage.StageClearTime * 60) - seconds);
        var points = !isWinner || secondsLeft == 0 ? stage.StagePointFail : isLeader ? stage.StagePointClear : 0;
        if (isWinner)
            points += stage.StagePointBonus * (int)Math.Round(secondsLeft / 60.0);
        Add(player, points);
        if (player.Resources.ClanDungeonChance == Consts.MaxClanDungeonChance - 1)
            player.ClanDungeonCharged = clock.GetUtcNow(); // until now there was nothing to wait for
        if (isWinner && floor == FloorOf(clan) && floor < LastFloor)
        {
            (clan.DungeonWeek, clan.DungeonFloor) = (Week, floor + 1);
            clans.Save(clan);
        }
    }

    public void Add(Player player, int points) => player.ClanDungeonScore = Math.Max(player.ClanDungeonScore, Week * WeekInScore) + points;

    public int PointsOf(Player player) => PointsOf(player, Week);

    /// <summary>The clans that have points this week, the best first, with their ranks.</summary>
    public List<ClanDungeonClanRecord> RankClans() => RankClans(Week);

    /// <inheritdoc cref="RankClans()"/>
    public List<ClanDungeonUserRecord> RankPlayers(int most) =>
    [
        .. ranking.Top(Board.ClanDungeon, most)
            .Where(player => PointsOf(player) > 0)
            .Select(Show),
    ];

    public ClanDungeonUserRecord Show(Player player) => new()
    {
        Rank = PointsOf(player) > 0 ? ranking.RankOf(Board.ClanDungeon, player.ClanDungeonScore) : -1,
        TemplateId = FloorOf(player),
        Nickname = player.Nickname,
        ClanName = player.ClanName,
        ClanMarkIndex = register.Of(player)?.MarkIndex ?? 0,
        Point = PointsOf(player),
    };

    private static int PointsOf(Player player, int week) =>
        player.ClanDungeonScore / WeekInScore == week ? player.ClanDungeonScore % WeekInScore : 0;

    private int FloorOf(Clan clan) => clan.DungeonWeek == Week ? clan.DungeonFloor : FirstFloor;

    private List<ClanDungeonClanRecord> RankClans(int week)
    {
        var records = clans.Pick(MostClans)
            .Select(clan => (Clan: clan, Members: register.MembersOf(clan)))
            .Select(entry => new ClanDungeonClanRecord
            {
                ClanName = entry.Clan.Name,
                ClanMarkIndex = entry.Clan.MarkIndex,
                ClanMaster = entry.Members.FirstOrDefault()?.Nickname ?? "",
                Point = entry.Members.Sum(member => PointsOf(member, week)),
            })
            .Where(record => record.Point > 0)
            .OrderByDescending(record => record.Point)
            .ToList();
        foreach (var (i, record) in records.Index())
            record.Rank = i > 0 && record.Point == records[i - 1].Point ? records[i - 1].Rank : i + 1;
        return records;
    }

    /// <param name="current">The player whose request this is: their record is saved later.</param>
    private void EndWeeks(Player current)
    {
        var last = documents.Find<Ended>(WeekName);
        if (last?.Week == Week - 1)
            return;

        documents.Save(WeekName, new Ended(Week - 1));
        if (last is null)
            return;

        var week = last.Week + 1;
        var clanRanks = RankClans(week).ToDictionary(record => record.ClanName, record => record.Rank);
        var rank = 0;
        foreach (var stored in ranking.Top(Board.ClanDungeon, int.MaxValue).Where(player => PointsOf(player, week) > 0))
        {
            rank++;
            if (stored.IsComputer)
                continue;

            var player = stored.AccountName == current.AccountName ? current : stored;
            Send(player, TemplateContainer<ClanDungoenPersonalRewardTemplate>.Values, rank);
            if (clanRanks.TryGetValue(player.ClanName, out var clanRank))
                Send(player, TemplateContainer<ClanDungoenClanRewardTemplate>.Values, clanRank);
            if (player != current)
                players.Save(player);
        }
    }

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

    private sealed record Ended(int Week);
}
