/*
 * Computes the rewards each person is due when a week of the clan dungeon ends. For each week's
 * end up to the target time, PassAsync copies the town, reads the ranking there and lets Reward
 * add the expected gifts to Person.Due. It has to run before the real clock is turned, while the
 * board still holds the points.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace Runner.Year;

/// <summary>What the ends of weeks have to bring, from the boards as they stand a moment before.</summary>
internal sealed class Weeks(List<Person> people, DateTime begin)
{
    /// <summary>
    /// Gives the next Monday at midnight, strictly later than the moment: Sunday adds 1 day, Monday
    /// a full 7.
    /// </summary>
    private readonly Ends dungeon = new(begin, static moment => moment.Date.AddDays(7 - (((int)moment.DayOfWeek + 6) % 7)));

    /// <summary>Before the clock is turned to that time.</summary>
    public async Task PassAsync(Town town, DateTime time)
    {
        var given = new List<DateTime>();
        foreach (var end in dungeon.Until(time))
        {
            // Points drop to zero once rewarded, so further ends within one long jump are skipped
            // here and stay out of the given list.
            if (people.TrueForAll(static person => person.DungeonPoints == 0))
                continue;

            await using var copy = await town.CopyAsync();
            copy.Clock.TurnTo(end.AddSeconds(-1));
            await RewardDungeonAsync(copy);
            given.Add(end);
        }

        dungeon.Reach(time, given);
    }

    private async Task RewardDungeonAsync(Town copy)
    {
        var board = await people[0].AskAsync(copy, new LoadHighestClanDungeonRankers());
        var players = board.ClanDungeonUserRecords;
        // Players without a clan are left out, so they get the personal reward only.
        var clans = players.Where(static player => player.ClanName.Length > 0).GroupBy(static player => player.ClanName).ToDictionary(static clan => clan.Key, static clan => clan.Sum(static player => player.Point));
        foreach (var person in people.Where(static person => person.DungeonPoints > 0))
        {
            var own = players.Find(player => player.Nickname == person.Nickname);
            Difference.Unless(own?.Point == person.DungeonPoints, $"{person.Nickname} has {person.DungeonPoints} points at the end of the week", own?.Point);
            // Equal points share a rank: 300, 200, 200, 100 give ranks 1, 2, 2, 4.
            Reward(person, TemplateContainer<ClanDungoenPersonalRewardTemplate>.Values, 1 + players.Count(player => player.Point > own!.Point));
            if (clans.TryGetValue(own!.ClanName, out var points))
                Reward(person, TemplateContainer<ClanDungoenClanRewardTemplate>.Values, 1 + clans.Values.Count(other => other > points));
            person.DungeonPoints = 0;
        }
    }

    private static void Reward(Person person, IEnumerable<ClanDungeonRankRewardTemplate> rows, int rank)
    {
        const string Title = "ClanDungeonInformationTitle";
        // Needs rows in ascending RankStart: with starts 1, 2, 4, rank 3 takes the row of 2.
        // Throws when no row starts at or below the rank.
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
