namespace GameContents.Battle;

/// <summary>Who leads a game from round to round.</summary>
public enum NetworkType
{
    /// <summary>The game server.</summary>
    Network = 0,

    /// <summary>The owner of the game manager.</summary>
    Local = 1,
    Max = 2,
}
