using ClientDataContainer;
using GameContents.StoredDecks;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Wars;

/// <summary>
/// From Monday to Wednesday the clans gather strength; then the best sixteen knock each other out, a round a day, with the
/// final on Sunday. Only what people have looked at is fought blow by blow.
/// </summary>
internal sealed class RankingWars(
    WarField battlefield, WarRewards rewards, DocumentStore documents, ClanStore clans, PlayerStore players, IRandomGenerator random,
    TimeProvider clock, LocalServerSettings settings)
{
    private const int Rounds = 4;
    private const int Clans = 16;
    private const int FirstRoundFoughtForAll = 2; // the last four are remembered with their points
    private const DayOfWeek FirstDay = DayOfWeek.Thursday;

    private const string Current = "ranking/season";
    private const string Last = "ranking/result";

    /// <summary>From 0 to 3; -1 while the clans gather.</summary>
    public int Round => settings.RankingWarRound ?? (FindSeason() is { } season ? season.Rounds.Count - 1 : RoundOf(Today));

    public int DaysToFirstRound => Round >= 0 ? 0 : DaysFrom(Today, FirstDay) is var days and > 0 ? days : 7;

    private DayOfWeek Today => clock.GetLocalNow().DayOfWeek;

    /// <summary>The season that is under way.</summary>
    public Season LoadSeason()
    {
        var (season, round) = (FindSeason() ?? new Season([], []), Round);
        if (season.Rounds.Count > round)
            return season;

        // The first who looks finds a season under way, as everywhere on this day of the week.
        if (season.Rounds.Count == 0)
            season = Begin();
        while (season.Rounds.Count <= round)
            EndRound(season);
        documents.Save(Current, season);
        return season;
    }

    /// <summary>The war of a clan in a round, if it is still in. One that nobody has looked at begins now.</summary>
    public (string Name, War War)? FindWar(Season season, int round, string clanName)
    {
        var place = clanName.Length > 0 ? season.Rounds.ElementAtOrDefault(round)?.IndexOf(clanName) ?? -1 : -1;
        if (place < 0)
            return null;

        var name = NameOf(round, place / 2);
        if (battlefield.Load(name) is not { } war)
            battlefield.Save(name, war = MakeWar(season, round, place / 2));
        return (name, war);
    }

    /// <summary>Each step has its weekday. A season that is ahead of it, by a clock that was turned back, waits there.</summary>
    /// <param name="midnight">After an absence it can be long ago.</param>
    /// <returns>Whether any person got something.</returns>
    public bool EndDay(DateTime midnight)
    {
        var (season, day, hasGiven) = (FindSeason() ?? new Season([], []), DaysFrom(FirstDay, midnight.DayOfWeek), false);
        switch (season.Rounds.Count)
        {
            case 0 when day == 0:
                season = Begin();
                break;
            case Rounds when day == Rounds:
                hasGiven = End(season);
                season = new Season([], []);
                break;
            case > 0 and var round when round <= day && day < Rounds:
                EndRound(season);
                break;
            default:
                return false;
        }

        documents.Save(Current, season);
        return hasGiven;
    }

    /// <summary>The best four clans of the last season. Null when there was none.</summary>
    public Result? LoadResult()
    {
        var result = documents.Find<Result>(Last);
        result?.Places.ForEach(battlefield.UpdateNames);
        return result;
    }

    /// <summary>As it is now, or was when it began the season. Null for an empty place.</summary>
    public Clan? FindClan(Season season, string name) => name.Length == 0 ? null : clans.Find(name) ?? season.Clans.Find(clan => clan.Name == name);

    public static ClanRankingWarResultRankingData Show(War.Side side, int place) => new()
    {
        Rank = place + 1,
        ClanName = side.ClanName,
        Point = side.Point,
        RankingUserDatas = [.. side.ByContribution.Select((fighter, rank) => new ClanRankingWarResultRankingUserData
        {
            Nickname = fighter.Nickname,
            Rank = rank + 1,
            Decks = fighter.Attack.ConvertAll(hero => hero.TemplateId),
            CharacterCombatPower = fighter.Attack.ConvertAll(hero => StoredDeck.GetCombatPower(fighter.AccountLevel, hero)),
            Point = fighter.Point,
        })],
    };

    private static int RoundOf(DayOfWeek day) => DaysFrom(FirstDay, day) is var round and < Rounds ? round : -1;

    private static int DaysFrom(DayOfWeek one, DayOfWeek other) => (other - one + 7) % 7;

    private Season? FindSeason() => documents.Find<Season>(Current);

    /// <summary>Clans of people are always among them, if they have enough members.</summary>
    private Season Begin()
    {
        documents.Forget(Current, Current + "0");
        var chosen = clans.Pick(100)
            .Select(clan => (Clan: clan, Members: players.FindByClan(clan.Name)))
            .Where(clan => clan.Members.Count >= Consts.LeastMembersForWar)
            .OrderBy(clan => clan.Members.TrueForAll(member => member.IsComputer))
            .ThenByDescending(clan => clan.Clan.Exp)
            .ThenBy(clan => clan.Clan.Name, StringComparer.Ordinal) // the same luck brings the same season
            .Take(Clans)
            .Select(clan => clan.Clan)
            .ToList();
        List<string> places = [.. chosen.Select(clan => clan.Name), .. Enumerable.Repeat("", Clans - chosen.Count)];
        for (var i = places.Count - 1; i > 0; i--) // who meets whom is a matter of luck, and who has nobody to meet
        {
            var other = random.GetRandom(i + 1);
            (places[i], places[other]) = (places[other], places[i]);
        }

        return new Season(chosen, [places]);
    }

    private void EndRound(Season season)
    {
        var round = season.Rounds.Count - 1;
        season.Rounds.Add([.. Enumerable.Range(0, season.Rounds[round].Count / 2).Select(pair => EndWar(season, round, pair))]);
    }

    /// <returns>The name of the winner.</returns>
    private string EndWar(Season season, int round, int pair)
    {
        var (first, second) = (season.Rounds[round][2 * pair], season.Rounds[round][(2 * pair) + 1]);
        if (first.Length == 0 && second.Length == 0)
            return "";

        var name = NameOf(round, pair);
        var known = battlefield.Find(name);
        if (known is null && round < FirstRoundFoughtForAll)
            return StrengthOf(season, first) >= StrengthOf(season, second) ? first : second;

        var war = known ?? MakeWar(season, round, pair);
        battlefield.End(war, isWatched: known is not null);
        battlefield.Save(name, war);
        return war.Sides.Where(side => side.ClanName.Length > 0)
            .OrderByDescending(side => side.Point).ThenByDescending(side => side.Fighters.Count).ThenByDescending(side => side.ClanName == first)
            .First().ClanName;
    }

    private double StrengthOf(Season season, string clanName) => FindClan(season, clanName) is { } clan ? clan.Exp * (0.7 + (random.GetRandom(60) / 100.0)) : -1;

    private War MakeWar(Season season, int round, int pair)
    {
        var (first, second) = (FindClan(season, season.Rounds[round][2 * pair]), FindClan(season, season.Rounds[round][(2 * pair) + 1]));
        var isFirstOfPeople = first is not null && players.FindByClan(first.Name).Exists(member => !member.IsComputer);
        return second is null || isFirstOfPeople ? battlefield.Begin(first!, second) : battlefield.Begin(second, first);
    }

    private bool End(Season season)
    {
        var champion = EndWar(season, Rounds - 1, 0);
        var places = PlacesOf(champion).ToList();
        documents.Save(Last, new Result(places));
        return rewards.Send(places.Select((side, place) => (side, ClanWarRewards.Season[place])), "ClanMainRankWar");
    }

    /// <summary>The winner, the other one of the final, and the losers of the round before, the stronger first.</summary>
    private IEnumerable<War.Side> PlacesOf(string champion)
    {
        if (battlefield.Find(NameOf(Rounds - 1, 0)) is not { } final)
            return [];

        var (first, second) = final.SeenBy(champion);
        var others = Enumerable.Range(0, 2)
            .Select(pair => battlefield.Find(NameOf(Rounds - 2, pair)))
            .OfType<War>()
            .Select(war => war.Sides.Find(side => side.ClanName != first.ClanName && side.ClanName != second.ClanName))
            .OfType<War.Side>()
            .OrderByDescending(side => side.Point);
        return new[] { first, second }.Concat(others).Where(side => side.ClanName.Length > 0);
    }

    private static string NameOf(int round, int pair) => $"{Current}/{round}/{pair}";

    /// <param name="Clans">As they were when it began: one that is gone keeps its place.</param>
    /// <param name="Rounds">The names of the clans in the order of the bracket: sixteen, then eight and so on. Empty places have empty names. None between the seasons.</param>
    public sealed record Season(List<Clan> Clans, List<List<string>> Rounds);

    public sealed record Result(List<War.Side> Places);
}
