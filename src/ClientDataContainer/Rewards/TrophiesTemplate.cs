namespace ClientDataContainer;

/// <summary>A step of the arena's trophy road, and what winning and losing mean while a player is on it.</summary>
public sealed class TrophiesTemplate : TrophyRoadTemplate
{
    /// <summary>Shown as it stands.</summary>
    public string Description { get; set; } = "";

    public TrophyGrade Grade { get; set; }

    /// <summary>The points that complete the step; the next one begins there.</summary>
    public int Max { get; set; }

    public int Winning { get; set; }

    public int Lose { get; set; }

    public int WinningGold { get; set; }

    public int LosingGold { get; set; }
}
