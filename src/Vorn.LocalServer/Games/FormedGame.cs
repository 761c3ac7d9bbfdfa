using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Games;

/// <summary>A game whose players are found. Modes against the computer have no red team.</summary>
internal sealed record FormedGame(long Id, GameMode Mode, List<UserGameData> Blue, List<UserGameData> Red);
