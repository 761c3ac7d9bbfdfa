using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Players;

/// <summary>A battle against a stored deck that the player's client is showing. With this, the server can fight it as well.</summary>
/// <param name="War">Where it counts; empty in the solo arena.</param>
internal sealed record OpenFight(long Id, string War, int Seed, ClanWarUserData Attacker, ClanWarUserData Defender);
