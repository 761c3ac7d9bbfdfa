/*
 * Works out the mails that a rank should bring, straight from the reward tables, to be compared
 * with what the servers send. Seasons and the tournament share the choice of a chest by rank or
 * percentage; the dungeon and the wars pick one row and make several gifts of it.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace Runner.Year;

/// <summary>What a place is worth, by the tables from which players know it.</summary>
internal static class Prizes
{
    public static Gift OfSeason(string title, int rank, int count) =>
        Gift.Box(title, ChestFor(rank, count, TemplateContainer<SoloArenaRewardsTemplate>.Values.Select(static row => (row.Category == SoloArenaRewardType.FinalPercentage, row.CutLine, row.RewardBoxRef))), rank);

    /// <summary>
    /// Rows with a plain rank are tried first, then those with a percentage, each by rising cut
    /// line. Rank 30 of 400 that no plain row reaches counts as 30 * 100 / 400 = 7, rounded down,
    /// and gets the first percentage row with a cut line of 7 or more.
    /// </summary>
    public static Gift OfTournament(int rank, int count) =>
        Gift.Box("TournamentTitle", ChestFor(rank, count, TemplateContainer<TournamentRewardsTemplate>.Values
            .Where(static row => row.Category is TournamentRewardType.FinalRank or TournamentRewardType.FinalPercentage)
            .Select(static row => (row.Category == TournamentRewardType.FinalPercentage, row.CutLine, row.RewardBoxRef))));

    public static IEnumerable<Gift> OfDungeon(IEnumerable<ClanDungeonRankRewardTemplate> rows, int rank)
    {
        const string Title = "ClanDungeonInformationTitle";
        // Counts on rows that rise by RankStart: with starts 1, 2 and 5, rank 4 gets the row of 2.
        // Throws when no row starts early enough.
        var row = rows.Last(row => row.RankStart <= rank);
        return
        [
            Gift.Of(Title, SystemEnums.ItemType.Gold, row.RewardGold),
            Gift.Of(Title, SystemEnums.ItemType.Cash, row.RewardGem),
            Gift.Of(Title, SystemEnums.ItemType.ClanPoint, row.RewardClanPoint),
            .. row.RewardBox.BoxConditionalRef.Select(static box => Gift.Box(Title, box)),
        ];
    }

    /// <param name="rank">In the own clan, from 0.</param>
    public static IEnumerable<Gift> OfWar(string title, IReadOnlyList<ClanWarRewards.Row> rows, int rank)
    {
        // Ranks past the end share the last row: with three rows, rank 5 gets row 2.
        var row = rows[Math.Min(rank, rows.Count - 1)];
        return [Gift.Of(title, SystemEnums.ItemType.ClanPoint, row.ClanPoints), Gift.Box(title, TemplateContainer<BoxesTemplate>.Find(row.Chest))];
    }

    /// <summary>The first places have chests of their own. For the others counts among how many hundredths of all they are.</summary>
    private static BoxesTemplate ChestFor(int rank, int count, IEnumerable<(bool IsPercentage, int CutLine, BoxesTemplate Chest)> rows) =>
        rows.OrderBy(static row => row.IsPercentage).ThenBy(static row => row.CutLine).First(row => row.CutLine >= (row.IsPercentage ? rank * 100 / count : rank)).Chest;
}
