using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace Runner.Year;

/// <summary>
/// What people have to get while time passes. A copy of the town stops a moment before each end and reads the boards, from which the
/// ranks are counted again here; the town itself passes all ends at once.
/// </summary>
internal sealed class Forecast(List<Person> people)
{
    private readonly Ends days = new(static moment => moment.Date);
    private readonly Ends wars = new(static moment => moment.Date);
    private readonly Ends rankingWar = new(static moment => moment.Date);
    private readonly Ends dungeon = new(MondayOf);
    private readonly Ends tournament = new(MondayOf);
    private readonly Ends weeklyGoods = new(MondayOf);
    private readonly Ends monthlyGoods = new(static moment => moment.Date.AddDays(1 - moment.Day));

    /// <summary>Who waits for the end of the ranking war's last season to be told, and when that was.</summary>
    private (List<Person> Fighters, DateTime End) season = ([], default);

    /// <summary>Of the ranking war. -1 between its seasons.</summary>
    public int Round { get; private set; } = -1;

    /// <summary>When the last day began. After the clock was turned one can be longer.</summary>
    public DateTime LastDay { get; private set; }

    /// <summary>Somebody is here.</summary>
    public void Reach(DateTime now)
    {
        foreach (var ends in (Ends[])[days, wars, rankingWar, dungeon, tournament, weeklyGoods, monthlyGoods])
            ends.Reach(now);
    }

    /// <summary>Before the clock is turned to that time.</summary>
    public async Task PassAsync(Town town, DateTime time)
    {
        Town? copy = null;
        for (var end = town.Clock.Local.Date.AddDays(1); end <= time; end = end.AddDays(1))
        {
            if (days.Counts(end, time))
                LastDay = end;
            if (weeklyGoods.Counts(end, time))
                Restock(ClanGoodsCategoryType.Weekly);
            if (monthlyGoods.Counts(end, time))
                Restock(ClanGoodsCategoryType.Monthly);

            var isDungeon = dungeon.Counts(end, time) && people.Exists(static person => person.DungeonPoints > 0);
            var isTournament = tournament.Counts(end, time) && people.Exists(static person => person.TournamentPoints > 0);
            if (wars.Counts(end, time) && people.FindAll(static person => person is { WarPoints: > 0, IsWarOver: false }) is { Count: > 0 } fighters)
            {
                fighters.ForEach(static person => person.IsWarOver = true);
                wars.Give(end);
            }

            if (rankingWar.Counts(end, time))
                PassRound(end);

            if (isDungeon || isTournament)
            {
                copy ??= await town.CopyAsync();
                copy.Clock.TurnTo(end.AddSeconds(-1));
                if (isDungeon)
                    await RewardDungeonAsync(copy, end);
                if (isTournament)
                    await RewardTournamentAsync(copy, end);
            }

            if (end.AddDays(7) <= time && season.End == end && season.Fighters.Count > 0)
            {
                copy ??= await town.CopyAsync();
                copy.Clock.TurnTo(end.AddSeconds(1));
                await RewardRankingWarAsync(copy); // by the time that somebody comes, the next season has another result
            }
        }

        if (copy is not null)
            await copy.DisposeAsync();
        Reach(time);
    }

    /// <summary>What wars have brought that ended on the way to this moment. They are told afterwards only.</summary>
    public async Task HearOfWarsAsync(Town town)
    {
        foreach (var person in people.Where(static person => person.IsWarOver))
            await RewardWarAsync(town, person);
        await RewardRankingWarAsync(town);
    }

    private static DateTime MondayOf(DateTime moment) => moment.Date.AddDays(-(((int)moment.DayOfWeek + 6) % 7));

    /// <summary>A round a day from Thursday on. On Monday it is over.</summary>
    private void PassRound(DateTime end)
    {
        switch (Round, end.DayOfWeek)
        {
            case (-1, DayOfWeek.Thursday):
            case (0, DayOfWeek.Friday or DayOfWeek.Saturday or DayOfWeek.Sunday):
            case (1, DayOfWeek.Saturday or DayOfWeek.Sunday):
            case (2, DayOfWeek.Sunday):
                Round++;
                break;
            case (3, DayOfWeek.Monday):
                Round = -1;
                season = (people.FindAll(static person => person.IsInRankingWar), end);
                people.ForEach(static person => person.IsInRankingWar = false);
                break;
        }
    }

    private void Restock(ClanGoodsCategoryType category)
    {
        foreach (var goods in TemplateContainer<ClanGoodsTemplate>.Values.Where(goods => goods.Category == category))
            people.ForEach(person => person.Purchases.Remove(goods.Id));
    }

    private async Task RewardDungeonAsync(Town copy, DateTime end)
    {
        var players = (await people[0].AskAsync(copy, new LoadHighestClanDungeonRankers())).ClanDungeonUserRecords;
        var clans = players.Where(static player => player.ClanName.Length > 0).GroupBy(static player => player.ClanName).ToDictionary(static clan => clan.Key, static clan => clan.Sum(static player => player.Point));
        foreach (var person in people.Where(static person => person.DungeonPoints > 0))
        {
            var own = players.Find(player => player.Nickname == person.Nickname) ?? new();
            Difference.Unless(own.Point == person.DungeonPoints, $"{person.Nickname} has {person.DungeonPoints} points of the dungeon at the end of the week", own.Point);
            Reward(person, TemplateContainer<ClanDungoenPersonalRewardTemplate>.Values, 1 + players.Count(player => player.Point > own.Point));
            if (clans.TryGetValue(own.ClanName, out var points))
                Reward(person, TemplateContainer<ClanDungoenClanRewardTemplate>.Values, 1 + clans.Values.Count(other => other > points));
            person.DungeonPoints = 0;
        }

        dungeon.Give(end);

        static void Reward(Person person, IEnumerable<ClanDungeonRankRewardTemplate> rows, int rank)
        {
            const string Title = "ClanDungeonInformationTitle";
            var row = rows.Last(row => row.RankStart <= rank);
            person.Due.AddRange(
            [
                Gift.Of(Title, SystemEnums.ItemType.Gold, row.RewardGold),
                Gift.Of(Title, SystemEnums.ItemType.Cash, row.RewardGem),
                Gift.Of(Title, SystemEnums.ItemType.ClanPoint, row.RewardClanPoint),
                .. row.RewardBox.BoxConditionalRef.Select(static box => Gift.Box(Title, box)),
            ]);
        }
    }

    private async Task RewardTournamentAsync(Town copy, DateTime end)
    {
        foreach (var person in people.Where(static person => person.TournamentPoints > 0).ToList())
        {
            var board = (await person.AskAsync(copy, new LoadTournamentRankers())).Rankers.ConvertAll(static entry => entry.Record);
            var own = board.Find(record => record.UserData.Nickname == person.Nickname);
            Difference.Unless(own?.UserData.Point == person.TournamentPoints, $"{person.Nickname} has {person.TournamentPoints} points of the tournament at the end of the season", own?.UserData.Point);

            // The board ends before the last ones, and they may be people.
            var better = board.Select(static record => (record.UserData.Nickname, record.UserData.Point))
                .Union(people.Select(static other => (other.Nickname, Point: other.TournamentPoints)))
                .Count(other => other.Point > person.TournamentPoints);
            var (rank, count) = (1 + better, own!.RankersCount);
            var (category, value) = rank <= 3 ? (TournamentRewardType.FinalRank, rank) : (TournamentRewardType.FinalPercentage, rank * 100 / count);
            var row = TemplateContainer<TournamentRewardsTemplate>.Values.Where(row => row.Category == category && row.CutLine >= value).MinBy(static row => row.CutLine)!;
            person.Due.Add(Gift.Box("TournamentTitle", row.RewardBoxRef));
        }

        people.ForEach(static person => person.TournamentPoints = 0);
        tournament.Give(end);
    }

    /// <summary>The result of a war is told once to whoever was in it, the first time that they are in a clan's lobby again.</summary>
    private static async Task RewardWarAsync(Town town, Person person)
    {
        var answer = await person.TryAsync(town, new LoadClanWarMatchClan(""));
        if (!answer.Ok) // without a clan
        {
            await using var copy = await town.CopyAsync();
            await Clans.JoinAsync(copy, person, new Random(0));
            answer = await person.AskAsync(copy, new LoadClanWarMatchClan(""));
            await person.LogInAsync(town);
            person.Day.Check(person, town.Clock.Local);
        }

        var result = answer.ClanWarResultData ?? new();
        var members = result.MyClanMemberUserData.OrderByDescending(static member => member.Point).ToList();
        var rank = members.FindIndex(member => member.Nickname == person.Nickname);
        Difference.Unless(rank >= 0 && members[rank].Point == person.WarPoints, $"{person.Nickname} hears that the war has brought {person.WarPoints} points", string.Join(", ", members.Select(static member => $"{member.Nickname} {member.Point}")));
        Reward(person, "ClanWarResultTitle", result.MyClanPoint > result.OpponentClanPoint ? ClanWarRewards.Won : ClanWarRewards.Lost, rank);
        (person.WarPoints, person.IsWarOver) = (0, false);
    }

    /// <summary>Only the last four clans get something, for their last battle.</summary>
    private async Task RewardRankingWarAsync(Town town)
    {
        if (season.Fighters.Count == 0)
            return;

        var result = await people[0].AskAsync(town, new LoadClanRankingWarResultRanking());
        foreach (var (place, clan) in new[] { result.Rank1, result.Rank2, result.Rank3, result.Rank4 }.Index())
        {
            var members = clan?.RankingUserDatas.OrderByDescending(static member => member.Point).ToList() ?? [];
            foreach (var (rank, member) in members.Index().Where(static entry => entry.Item.Point > 0))
            {
                if (season.Fighters.Find(fighter => fighter.Nickname == member.Nickname) is not { } fighter)
                    continue;

                Reward(fighter, "ClanMainRankWar", ClanWarRewards.Season[place], rank);
                rankingWar.Give(season.End);
            }
        }

        season.Fighters.Clear();
    }

    private static void Reward(Person person, string title, IReadOnlyList<ClanWarRewards.Row> rows, int rank)
    {
        var row = rows[Math.Min(rank, rows.Count - 1)];
        person.Due.Add(Gift.Of(title, SystemEnums.ItemType.ClanPoint, row.ClanPoints));
        person.Due.Add(Gift.Box(title, TemplateContainer<BoxesTemplate>.Find(row.Chest)));
    }
}
