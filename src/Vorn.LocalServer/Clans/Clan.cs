using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Clans;

/// <summary>What is stored of a clan. Who belongs to it is written with the players.</summary>
internal sealed class Clan
{
    public required string Name { get; init; }
    public int MarkIndex { get; set; }
    public int NameColor { get; set; }
    public string Introduction { get; set; } = "";
    public Regions Region { get; init; }
    public int Exp { get; set; }

    /// <summary>Whoever applies is a member at once.</summary>
    public bool AutoJoin { get; set; }

    public long CreatedTime { get; init; }

    /// <summary>Where the next game in the dungeon begins. 0 at the top.</summary>
    public int DungeonFloor { get; set; }

    public List<Application> Applications { get; set; } = [];

    public sealed record Application(string AccountName, long Time);
}
