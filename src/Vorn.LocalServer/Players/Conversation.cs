namespace Vorn.LocalServer.Players;

/// <summary>A player's side of a conversation between two.</summary>
/// <param name="Partner">The account name: nicknames change.</param>
internal sealed record Conversation(string Partner, string Room)
{
    public long ReadId { get; set; } = -1;

    /// <summary>The player has left it, until a newer line comes.</summary>
    public long ExitedId { get; set; } = -1;
}
