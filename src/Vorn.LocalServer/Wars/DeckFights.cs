using GameContents.StoredDecks;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Wars;

/// <summary>
/// Every battle that a player begins against a stored deck, in wars and duels. Seed and decks decide how it ends, so it is fought here
/// and counted at once, while the client still shows the first blow: whoever closes the game, changes the clan, stays over midnight or
/// claims another result changes nothing. All that is left is to tell the player.
/// </summary>
internal sealed class DeckFights(TimeProvider clock)
{
    /// <param name="count">Where the battle counts. Returns what it is worth to the player.</param>
    public BegunFight Begin(Player player, StoredDeckBattle kind, int seed, ClanWarUserData attacker, ClanWarUserData defender, Func<BattleResult, int> count)
    {
        defender.State = StoredDeckMatch.Play(seed, attacker, defender);
        var id = Math.Max(clock.GetUtcNow().UtcTicks, (player.BegunFight?.Id ?? 0) + 1); // the clock may have been turned back
        return player.BegunFight = new BegunFight(id, kind, seed, defender, count(defender.State));
    }

    /// <summary>The client has shown it to its end. Null when it is another one, or made up.</summary>
    public static BegunFight? End(Player player, long id)
    {
        if (player.BegunFight is not { } fight || fight.Id != id)
            return null;

        SetTold(player, fight);
        return fight;
    }

    /// <summary>A battle whose end the player has not seen. Only once.</summary>
    public static LeftBattleData? TakeLeft(Player player)
    {
        if (player.BegunFight is not { IsTold: false } fight)
            return null;

        SetTold(player, fight);
        return new LeftBattleData(fight.Kind, fight.Opponent.Nickname, fight.Opponent.State, fight.Point);
    }

    private static void SetTold(Player player, BegunFight fight) => player.BegunFight = fight with
    {
        IsTold = true,
        Opponent = new() { Nickname = fight.Opponent.Nickname, AccountLevel = fight.Opponent.AccountLevel, State = fight.Opponent.State },
    };
}
