using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Players;

/// <summary>One line of a player's battle history.</summary>
internal sealed record RecentGame(BattleModel Battle, bool IsWon, DateTime PlayedAt);
