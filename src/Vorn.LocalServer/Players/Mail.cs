using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Players;

/// <summary>A letter with goods. <see cref="Reward"/> or <see cref="Box"/> names what opening it grants.</summary>
internal sealed class Mail
{
    public long Id { get; set; }
    public string Title { get; set; } = "";
    public SystemEnums.ItemType Kind { get; set; }

    /// <summary>What the mail shows: the box or skin, where it holds one.</summary>
    public int ObjectId { get; set; }

    public int Amount { get; set; }
    public string Reward { get; set; } = "";
    public string Box { get; set; } = "";

    /// <summary>Begins when the player first sees the mail.</summary>
    public Term Time { get; set; } = new();
}
