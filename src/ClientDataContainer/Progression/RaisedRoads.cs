using Protocol.GameWebAndClient;

namespace ClientDataContainer;

/// <summary>On which trophy roads a game may have opened a reward. Servers and client mark them alike.</summary>
public static class RaisedRoads
{
    private const int TrophiesPerReward = 100;

    /// <summary>The labyrinth's road begins behind this round.</summary>
    private const int FirstLabyrinthReward = 10;

    /// <param name="mode">Of the game.</param>
    /// <param name="trophies">The most that there ever were before the game.</param>
    /// <param name="rounds">The mode's record before the game.</param>
    /// <param name="now">After it.</param>
    public static BattlePassTypeForTrophyReward? Find(GameMode mode, int trophies, int rounds, UserData now)
    {
        var record = now.GetRecord(mode);
        return mode switch
        {
            GameMode.PVP when trophies / TrophiesPerReward < now.HighestTrophyPoint / TrophiesPerReward => BattlePassTypeForTrophyReward.Pvp,
            _ when record <= rounds => null,
            GameMode.PVE => record > FirstLabyrinthReward && rounds < TemplateContainer<TrophiesOfPveTemplate>.Values.Count + FirstLabyrinthReward ? BattlePassTypeForTrophyReward.Pve : null,
            GameMode.PVEScarecrow => BattlePassTypeForTrophyReward.PveOfScarecrow,
            GameMode.PVEGolem => BattlePassTypeForTrophyReward.PveOfGolem,
            GameMode.PVEDragon => BattlePassTypeForTrophyReward.PveOfDragon,
            _ => null,
        };
    }
}
