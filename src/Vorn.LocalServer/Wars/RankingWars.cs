using System.Globalization;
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
/// final on Sunday. Rounds are played when somebody looks, and only what people can see is fought blow by blow.
/// </summary>
internal sealed class RankingWars(
    WarField battlefield, WarRewards rewards, DocumentStore documents, ClanStore clans, PlayerStore players, IRandomGenerator random,
    TimeProvider clock, LocalServerSettings settings)
{
    public const int Rounds = 4;

    private const string ResultSuffix = "/result";
    private const int Clans = 16;
    private const int DaysBeforeFirstRound = 3;
    private const int FirstRoundFoughtForAll = 2; // the last four are remembered with their points

    /// <summary>From 0 to 3; -1 while the clans gather.</summary>
    public int RoundToday => settings.RankingWarRound ?? Math.Max(-1, DayOfWeek - DaysBeforeFirstRound);

    public int DaysToFirstRound => Math.Max(0, DaysBeforeFirstRound - DayOfWeek);

    private int DayOfWeek => ((int)clock.GetLocalNow().DayOfWeek + 6) % 7; // from Monday

    private DateOnly LastMonday => Monday.AddDays(-7);

    private DateOnly Monday => battlefield.Today.AddDays(-DayOfWeek);

    /// <summary>The season that is under way, as far as it has come.</summary>
    public Season LoadSeason() => GoOn(Monday, RoundToday);

    /// <summary>The war of a clan in a round, if it is still in. One that nobody has looked at begins now.</summary>
    public (string Name, War War)? FindWar(Season season, int round, string clanName)
    {
        var place = season.Rounds.ElementAtOrDefault(round)?.IndexOf(clanName) ?? -1;
        return place < 0 ? null : LoadWar(season, round, place / 2);
    }

    /// <summary>The first who comes after a season ends it, and the rewards go out.</summary>
    /// <param name="current">The player whose request this is: their record is saved later.</param>
    public void EndLastSeason(Player current)
    {
        if (!documents.Exists(NameOf(LastMonday)) || documents.Exists(NameOf(LastMonday) + ResultSuffix))
            return;

        var result = new Result([.. PlacesOf(GoOn(LastMonday, Rounds))]);
        documents.Save(NameOf(LastMonday) + ResultSuffix, result);
        foreach (var (place, side) in result.Places.Index())
            rewards.Send(current, side, ClanWarRewards.Season[place], "ClanRankWarResultTitle");
    }

    /// <summary>The best four clans of the last season. Null when there was none.</summary>
    public Result? LoadResult()
    {
        var result = documents.Find<Result>(NameOf(LastMonday) + ResultSuffix);
        result?.Places.ForEach(battlefield.UpdateNames);
        return result;
    }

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
            CharacterCombatPower = StoredDeckMatch.PowersOf(fighter.Attack),
            Point = fighter.Point,
        })],
    };

    /// <summary>The winner, the other one of the final, and the losers of the round before, the stronger first.</summary>
    private IEnumerable<War.Side> PlacesOf(Season season)
    {
        var final = LoadWar(season, Rounds - 1, 0)?.War;
        if (final is null)
            return [];

        var champion = season.Rounds[Rounds][0];
        var (first, second) = final.SeenBy(champion);
        var others = Enumerable.Range(0, 2)
            .Select(pair => LoadWar(season, Rounds - 2, pair)?.War)
            .OfType<War>()
            .Select(war => war.Sides.Find(side => side.ClanName != first.ClanName && side.ClanName != second.ClanName))
            .OfType<War.Side>()
            .OrderByDescending(side => side.Point);
        return [first, second, .. others];
    }

    private Season GoOn(DateOnly monday, int round)
    {
        var season = documents.Find<Season>(NameOf(monday));
        if (season is null)
        {
            documents.Forget("ranking/", NameOf(monday.AddDays(-14)));
            season = new Season(monday, [ChooseClans()]);
            documents.Save(NameOf(monday), season);
        }

        if (season.Rounds.Count > Math.Max(0, round))
            return season;

        while (season.Rounds.Count <= round)
            season.Rounds.Add([.. Enumerable.Range(0, season.Rounds[^1].Count / 2).Select(pair => WinnerOf(season, season.Rounds.Count - 1, pair))]);
        documents.Save(NameOf(monday), season);
        return season;
    }

    private string WinnerOf(Season season, int round, int pair)
    {
        var (first, second) = (season.Rounds[round][2 * pair], season.Rounds[round][(2 * pair) + 1]);
        if (first.Length == 0 || second.Length == 0)
            return first + second;

        if (round < FirstRoundFoughtForAll && battlefield.Find(NameOf(season, round, pair)) is null)
            return StrengthOf(first) >= StrengthOf(second) ? first : second;

        var (name, war) = LoadWar(season, round, pair)!.Value;
        battlefield.GoOn(war, DateTimeOffset.MaxValue);
        battlefield.Save(name, war);
        return war.ResultFor(first) == BattleResult.Lose ? second : first;
    }

    private double StrengthOf(string clanName) => (clans.Find(clanName)?.Exp ?? 0) * (0.7 + (random.GetRandom(60) / 100.0));

    private (string Name, War War)? LoadWar(Season season, int round, int pair)
    {
        var name = NameOf(season, round, pair);
        if (battlefield.Find(name) is { } known)
        {
            if (battlefield.GoOn(known, clock.GetUtcNow()))
                battlefield.Save(name, known);
            return (name, known);
        }

        if (clans.Find(season.Rounds[round][2 * pair]) is not { } first || clans.Find(season.Rounds[round][(2 * pair) + 1]) is not { } second)
            return null;

        var isFirstOfPeople = players.FindByClan(first.Name).Exists(member => !member.IsComputer);
        var war = isFirstOfPeople ? battlefield.Begin(battlefield.Today, first, second) : battlefield.Begin(battlefield.Today, second, first);
        battlefield.Save(name, war);
        return (name, war);
    }

    /// <summary>Clans of people are always among them, if they have enough members.</summary>
    private List<string> ChooseClans()
    {
        var chosen = clans.Pick(100)
            .Select(clan => (clan.Name, clan.Exp, Members: players.FindByClan(clan.Name)))
            .Where(clan => clan.Members.Count >= WarField.LeastMembers)
            .OrderBy(clan => clan.Members.TrueForAll(member => member.IsComputer))
            .ThenByDescending(clan => clan.Exp)
            .Take(Clans)
            .Select(clan => clan.Name)
            .ToList();
        for (var i = chosen.Count - 1; i > 0; i--) // who meets whom is a matter of luck
        {
            var other = random.GetRandom(i + 1);
            (chosen[i], chosen[other]) = (chosen[other], chosen[i]);
        }

        return [.. chosen, .. Enumerable.Repeat("", Clans - chosen.Count)];
    }

    private static string NameOf(DateOnly monday) => "ranking/" + monday.ToString("yyyyMMdd", CultureInfo.InvariantCulture);

    private static string NameOf(Season season, int round, int pair) => string.Create(CultureInfo.InvariantCulture, $"{NameOf(season.Monday)}/{round}/{pair}");

    /// <param name="Rounds">The names of the clans in the order of the bracket: sixteen, then eight and so on. Empty places have empty names.</param>
    public sealed record Season(DateOnly Monday, List<List<string>> Rounds);

    public sealed record Result(List<War.Side> Places);
}
