using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Residents;

namespace Runner.Year;

/// <summary>
/// What people have to get while time passes, by the rules as players know them. A copy of the town stops a moment before each end of a week for
/// everybody's points; the town itself passes all ends at once.
/// </summary>
internal sealed class Forecast(List<Person> people)
{
    private const int HourOfChance = 21;
    private const int DaysOfAbsence = 8; // at its beginning and at its end

    private readonly Ends days = new(static moment => moment.Date);
    private readonly Ends wars = new(static moment => moment.Date);
    private readonly Ends rankingWar = new(static moment => moment.Date);
    private readonly Ends dungeon = new(MondayOf);
    private readonly Ends tournament = new(MondayOf);
    private readonly Ends matches = new(static moment => moment.AddHours(-HourOfChance).Date.AddHours(HourOfChance));
    private readonly Ends weeklyGoods = new(MondayOf);
    private readonly Ends monthlyGoods = new(FirstOf);

    /// <summary>Who waits for the end of the ranking war's last season to be told, and when that was.</summary>
    private (List<Person> Fighters, DateTime End) season = ([], default);

    /// <summary>Of the ranking war, once it is known.</summary>
    private int? round;

    /// <summary>Of the ranking war. -1 between its seasons. Until the first one begins, people find one under way as on any other such day.</summary>
    public int RoundOn(DateTime now) => round ?? (((int)now.DayOfWeek + 3) % 7 is var days and < 4 ? days : -1);

    /// <summary>Somebody looks at the ranking war: from now on it goes on from there.</summary>
    public void SeeRankingWar(DateTime now) => round = RoundOn(now);

    /// <summary>How many floors of the dungeon each clan has behind it in this week.</summary>
    public Dictionary<string, int> Floors { get; } = [];

    /// <summary>When the last day began. After the clock was turned one can be longer.</summary>
    public DateTime LastDay { get; private set; }

    /// <summary>Somebody is here.</summary>
    public void Reach(DateTime now)
    {
        foreach (var ends in (Ends[])[days, wars, rankingWar, dungeon, tournament, matches, weeklyGoods, monthlyGoods])
            ends.Reach(now);
    }

    /// <summary>When chance will decide the day's matches that nobody plays. Null when the clock has been there before: then it is another day's turn.</summary>
    public DateTime? FindChance(DateTime day) => day.AddHours(HourOfChance) is var end && matches.Counts(end, end) ? end : null;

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
            if (end == FirstOf(time) && monthlyGoods.IsAhead(end, time))
            {
                EndSeason(town, Contest.Arena, "ArenaSeasonMail", end);
                EndSeason(town, Contest.Labyrinth, "LabyrinthSeasonMail", end);
            }

            if (wars.Counts(end, time) && people.FindAll(static person => person is { WarPoints: > 0, IsWarOver: false }) is { Count: > 0 } fighters)
            {
                fighters.ForEach(static person => person.IsWarOver = true);
                wars.Give(end);
            }

            if (rankingWar.Counts(end, time))
                PassRound(end);

            var (isDungeon, isTournament) = (dungeon.Counts(end, time), tournament.Counts(end, time));
            if ((isDungeon || isTournament) && people.Exists(static person => person.DungeonPoints.Count > 0 || person.TournamentPoints > 0))
            {
                copy ??= await town.CopyAsync();
                copy.Clock.TurnTo(EveOf(end, town.Clock.Local.Date, time));
                var (dungeonPoints, tournamentPoints) = (Contest.ClanDungeon.Read(copy), Contest.Tournament.Read(copy));
                copy.Clock.TurnTo(end);
                if (isDungeon)
                    EndDungeon(copy, dungeonPoints, end);
                if (isTournament)
                    EndTournament(copy, tournamentPoints, end);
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

    /// <summary>
    /// The last moment before the end at which anything changes: in the middle of a long absence residents don't play. Unless the copy would
    /// see an end by stopping there that the way past it leaves out.
    /// </summary>
    private DateTime EveOf(DateTime end, DateTime begin, DateTime time)
    {
        var rest = begin.AddDays(DaysOfAbsence);
        var isResting = rest < end && end <= time.Date.AddDays(-DaysOfAbsence);
        return isResting && !IsEndOnlyAt(MondayOf(rest)) && !IsEndOnlyAt(MondayOf(rest).AddDays(-7)) ? rest : end.AddSeconds(-1);

        bool IsEndOnlyAt(DateTime monday) =>
            monday > begin && new[] { dungeon, tournament }.Any(ends => ends.Counts(monday, rest) && !ends.Counts(monday, time));
    }

    private static DateTime MondayOf(DateTime moment) => moment.Date.AddDays(-(((int)moment.DayOfWeek + 6) % 7));

    private static DateTime FirstOf(DateTime moment) => moment.Date.AddDays(1 - moment.Day);

    /// <summary>A round a day from Thursday on. On Monday it is over.</summary>
    private void PassRound(DateTime end)
    {
        switch (round, end.DayOfWeek)
        {
            case (null or -1, DayOfWeek.Thursday):
                round = 0;
                break;
            case (0, DayOfWeek.Friday or DayOfWeek.Saturday or DayOfWeek.Sunday):
            case (1, DayOfWeek.Saturday or DayOfWeek.Sunday):
            case (2, DayOfWeek.Sunday):
                round++;
                break;
            case (3, DayOfWeek.Monday):
                round = -1;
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

    /// <summary>Each season has one chest for everybody. Trophies and records stay. Those of residents don't touch the places of people while time passes.</summary>
    private void EndSeason(Town town, Contest contest, string title, DateTime end)
    {
        var all = contest.Read(town);
        foreach (var (person, rank) in contest.Rank(all, people).Where(entry => entry.Person.Seasons.Add((title, end))))
            person.Due.Add(Prizes.OfSeason(title, rank, all.Count));
    }

    /// <param name="next">In which it has ended.</param>
    /// <param name="all">Who had points a moment before.</param>
    private void EndTournament(Town next, List<Player> all, DateTime end)
    {
        CheckBeginning(Contest.Tournament, next);
        foreach (var (person, rank) in Contest.Tournament.Rank(all, people))
        {
            person.Due.Add(Prizes.OfTournament(rank, all.Count));
            person.TournamentPoints = 0;
            tournament.Give(end);
        }
    }

    /// <inheritdoc cref="EndTournament"/>
    private void EndDungeon(Town next, List<Player> all, DateTime end)
    {
        CheckBeginning(Contest.ClanDungeon, next);
        var open = next.Servers.Players.Transact(next.Servers.Get<ClanStore>().All).Select(static clan => clan.Name).ToHashSet();
        var clans = all.Where(static player => player.IsComputer).SelectMany(static player => player.ClanDungeonPoints)
            .Concat(people.SelectMany(static person => person.DungeonPoints))
            .Where(clan => open.Contains(clan.Key)) // one that has closed leaves nothing
            .GroupBy(static clan => clan.Key, static clan => clan.Value)
            .ToDictionary(static clan => clan.Key, static clan => clan.Sum());
        foreach (var (person, rank) in Contest.ClanDungeon.Rank(all, people))
        {
            person.Due.AddRange(Prizes.OfDungeon(TemplateContainer<ClanDungoenPersonalRewardTemplate>.Values, rank));
            var mostDoneFor = person.DungeonPoints.OrderByDescending(static clan => clan.Value).Select(static clan => clan.Key).FirstOrDefault(clans.ContainsKey);
            if (mostDoneFor is not null)
                person.Due.AddRange(Prizes.OfDungeon(TemplateContainer<ClanDungoenClanRewardTemplate>.Values, 1 + clans.Values.Count(points => points > clans[mostDoneFor])));
            dungeon.Give(end);
        }

        people.ForEach(static person => person.DungeonPoints.Clear());
        Floors.Clear();
    }

    /// <summary>Everybody begins the week with nothing, and in the first night only some residents play. They get no prizes.</summary>
    private static void CheckBeginning(Contest contest, Town next)
    {
        var players = contest.Read(next).FindAll(static player => player.IsComputer);
        Difference.Unless(players.TrueForAll(static player => player.LastMailId == 0), "no resident gets mail", "some do");
        var all = next.Servers.Get<Population>().Count;
        Difference.Unless(players.Count > 0 && players.Count <= all / 2, $"some of the {all} residents have points for {contest.Board} after the first night of the week", players.Count);
    }

    /// <summary>The result of a war is told once to whoever was in it, the first time that they are in a clan's lobby again.</summary>
    private static async Task RewardWarAsync(Town town, Person person)
    {
        var answer = await person.TryAsync(town, new LoadClanWarMatchClan(""));
        if (answer.Ok)
        {
            var count = town.Servers.Players.Transact(() => town.Servers.Players.CountByClan(person.ClanName));
            Difference.Unless(count < Consts.LeastMembersForWar || answer.OpponentClanInfoData is { ClanName.Length: > 0 }, $"{person.ClanName} has a new war on the next day", "none");
        }
        else // without a clan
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
        person.Due.AddRange(Prizes.OfWar("ClanWarResultTitle", result.MyClanPoint > result.OpponentClanPoint ? ClanWarRewards.Won : ClanWarRewards.Lost, rank));
        (person.WarPoints, person.IsWarOver) = (0, false);
    }

    /// <summary>Only the last four clans get something, for their last battle.</summary>
    private async Task RewardRankingWarAsync(Town town)
    {
        if (season.Fighters.Count == 0)
            return;

        var result = await people[0].AskAsync(town, new LoadClanRankingWarResultRanking());
        var clans = new[] { result.Rank1, result.Rank2, result.Rank3, result.Rank4 }.OfType<ClanRankingWarResultRankingData>().ToList();
        if (clans.Count > 1 && clans[0].Point > 0) // else it was alone in the final
            Difference.Unless(clans[0].Point >= clans[1].Point, $"{clans[1].ClanName} wins the ranking war with {clans[1].Point} points against {clans[0].Point}", clans[0].ClanName);
        foreach (var (place, clan) in clans.Index())
        {
            var members = clan.RankingUserDatas.OrderByDescending(static member => member.Point).ToList();
            foreach (var (rank, member) in members.Index().Where(static entry => entry.Item.Point > 0))
            {
                if (season.Fighters.Find(fighter => fighter.Nickname == member.Nickname) is not { } fighter)
                    continue;

                fighter.Due.AddRange(Prizes.OfWar("ClanMainRankWar", ClanWarRewards.Season[place], rank));
                rankingWar.Give(season.End);
            }
        }

        season.Fighters.Clear();
    }
}
