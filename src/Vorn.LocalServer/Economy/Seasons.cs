using System.Globalization;
using ClientDataContainer;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Economy;

/// <summary>
/// The seasons of the arena and the labyrinth. At their ends everybody on the board gets a chest for their place. Trophies and records stay.
/// </summary>
internal sealed class Seasons(RankingBoards ranking, PlayerStore players, Mailbox mailbox, TimeProvider clock)
{
    /// <returns>Whether any person got something.</returns>
    public bool EndArena(DateTime moment) => End(moment, Board.Trophies, static player => player.Resources.TrophyPoint, "ArenaSeasonMail");

    /// <inheritdoc cref="EndArena"/>
    public bool EndLabyrinth(DateTime moment) => End(moment, Board.Labyrinth, static player => player.Resources.HighestPveRecord, "LabyrinthSeasonMail");

    private bool End(DateTime moment, Board board, Func<Player, int> scoreOf, string title)
    {
        if (ResetTimes.MonthAfter(moment) <= clock.GetLocalNow().DateTime)
            return false; // of those that end during an absence, the last one has the chest

        var season = string.Create(CultureInfo.InvariantCulture, $"{title}/{moment:yyyy-MM}");
        var all = ranking.Top(board, int.MaxValue);
        var people = RankingBoards.Rank(all, scoreOf).Where(entry => !entry.Entry.IsComputer && !entry.Entry.PastEvents.Contains(season)).ToList();
        foreach (var (player, rank) in people)
        {
            mailbox.Send(player, TemplateContainer<StringsTemplate>.Find(title), TemplateContainer<RewardsTemplate>.InvalidData, ChestFor(rank, all.Count), rank);
            player.PastEvents.Add(season);
            players.Save(player);
        }

        return people.Count > 0;
    }

    /// <summary>The first places have chests of their own.</summary>
    private static BoxesTemplate ChestFor(int rank, int rankersCount)
    {
        var rewards = SoloArenaRewardHolder.Instance;
        return rewards.GetReward(SoloArenaRewardType.FinalRank, rank) ?? rewards.GetReward(SoloArenaRewardType.FinalPercentage, rank * 100 / rankersCount)!;
    }
}
