namespace Vorn.LocalServer.Games;

/// <summary>How long a live game waits, and for whom. Tests play whole games in seconds.</summary>
public sealed record LiveGameSettings
{
    /// <summary>For the players of a new game to come in. Whoever comes later finds the way back as if the connection had broken.</summary>
    public TimeSpan JoinWait { get; init; } = TimeSpan.FromSeconds(15);

    /// <summary>To change heroes before the first round.</summary>
    public TimeSpan HeroPhase { get; init; } = TimeSpan.FromSeconds(20);

    /// <summary>Between two rounds; none: as long as the game's rules say. Can be changed during a game.</summary>
    public TimeSpan? RoundPause { get; set; }

    /// <summary>For a player to see a turn. After that the others go on alone.</summary>
    public TimeSpan TurnLimit { get; init; } = TimeSpan.FromSeconds(10);

    /// <summary>That nobody minds, turn after turn. Clients show most in one second, and in two for those who look closely.</summary>
    public TimeSpan UsualTurn => TurnLimit / 4;

    /// <summary>By which a player may hold up the others. After that they go on until the player is as quick as they are.</summary>
    public TimeSpan MostDelay => 3 * TurnLimit;

    /// <summary>For a turn that nobody is there to see: whoever comes back soon has not missed much.</summary>
    public TimeSpan UnwatchedTurn { get; init; } = TimeSpan.FromSeconds(3);

    /// <summary>With nobody there for so long, the rest is played at once.</summary>
    public TimeSpan AbandonedAfter { get; init; } = TimeSpan.FromSeconds(60);

    /// <summary>Without a sign from the other side a connection counts as lost.</summary>
    public TimeSpan SilenceLimit { get; init; } = TimeSpan.FromSeconds(15);
}
