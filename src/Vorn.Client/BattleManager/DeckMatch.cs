using ClientDataContainer;
using GameContents.Battle.Items;
using GameContents.Battle.Party;

namespace Vorn.Client;

/// <summary>Two battles against a deck that the server keeps for another player. Made when the match begins, dropped at its end.</summary>
/// <param name="First">The teams of the first battle.</param>
/// <param name="Second">Those of the second one.</param>
/// <param name="RandomSeed">Of both.</param>
public sealed record DeckMatch((PartyMakingInfo Ally, PartyMakingInfo Enemy) First, (PartyMakingInfo Ally, PartyMakingInfo Enemy) Second, int RandomSeed)
{
    /// <summary>From 0.</summary>
    public int Round { get; private set; }

    /// <summary>Whether the player won the first battle.</summary>
    public bool PreviousRoundWinner { get; private set; }

    public void StartBattle(BattleManager session, ItemPool itemPool, MapsTemplate mapsTemplate)
    {
        var (ally, enemy) = Round == 0 ? First : Second;
        session.StartStoredDeckBattle(ally, enemy, itemPool, mapsTemplate, RandomSeed);
    }

    public void GoToSecondBattle(bool isWinner) => (Round, PreviousRoundWinner) = (1, isWinner);
}
