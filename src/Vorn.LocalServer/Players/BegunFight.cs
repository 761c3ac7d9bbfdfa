using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Players;

/// <summary>The last battle that the player has begun against a stored deck. Where it counts it is over, whatever became of its player.</summary>
/// <param name="Opponent">With the result, from the player's view.</param>
/// <param name="Point">What it was worth.</param>
/// <param name="IsTold">The player knows how it ended.</param>
internal sealed record BegunFight(long Id, StoredDeckBattle Kind, int Seed, ClanWarUserData Opponent, int Point, bool IsTold = false)
{
    /// <summary>The client may have seen another end. Then the player reads that this one counts.</summary>
    public FinishClanWarFailReason Judge(BattleResult claimed) => Opponent.State == claimed ? FinishClanWarFailReason.Success : FinishClanWarFailReason.Desync;
}
