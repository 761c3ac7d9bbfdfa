using GameContents.Battle.Items;

namespace GameContents.Battle;

// For games that several machines play at once.
public sealed partial class Battle
{
    /// <summary>
    /// Set by the game server: what the turns bring is kept here instead of being paid at once, so that the server can pay it when
    /// all clients do.
    /// </summary>
    public Spoils? Spoils { get; set; }

    /// <summary>
    /// Two machines that play the same battle have the same hash after every turn. The first turn in which they differ is where to
    /// look. Names are left out, since monsters are called in the player's language.
    /// </summary>
    public ulong GetStateHash()
    {
        var hash = new StateHasher();
        hash.Add(CurrentTurn);
        hash.Add((int)State);
        hash.Add(Winner);
        hash.Add(randomGenerator.Index);
        foreach (var trap in Traps)
        {
            hash.Add(trap.Position.GetX());
            hash.Add(trap.LeftTurn);
        }

        foreach (var party in (Party.Party[])[allies, enemies])
        {
            hash.Add(party.Units.Count);
            foreach (var unit in party.Units)
                unit.AddTo(ref hash);
        }

        return hash.Value;
    }
}
