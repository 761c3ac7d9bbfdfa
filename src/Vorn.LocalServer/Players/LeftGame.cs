using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Players;

/// <summary>The last live game, until its player has read in the lobby what it brought. While it runs, it is one that has broken off.</summary>
/// <param name="IsShown">The client has got the end, and brings its player to the lobby with it. Who has closed the game before reads it at the next login.</param>
internal sealed record LeftGame(LeftGameData Data, bool IsShown);
