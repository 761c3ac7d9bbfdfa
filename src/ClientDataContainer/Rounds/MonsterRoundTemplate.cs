/*
 * Turns the enemies that a round lists into the fighters that Values hands out. MakeReference
 * looks up the hero of each enemy by name, and Join then keeps the entries whose hero was found.
 * The order matters: before MakeReference the references are invalid, and Join would leave the
 * list empty.
 */
using ClientDataContainer.Interfaces;

namespace ClientDataContainer;

/// <summary>A round that names its own monsters.</summary>
public abstract class MonsterRoundTemplate : RoundTemplate
{
    public List<CEnemy> Enemy { get; set; } = [];

    /// <summary>The enemies that fight: those whose hero is known.</summary>
    public List<ICharacterContainer> CharacterContainers { get; set; } = [];

    public override void MakeReference()
    {
        foreach (var enemy in Enemy)
            enemy.NameConditionalRef = Optional<CharactersTemplate>(enemy.Name);
        // The base class resolves the map; without this call MapRef would stay invalid.
        base.MakeReference();
    }

    /// <summary>
    /// The new list shares its CEnemy objects with Enemy and keeps their order.
    /// </summary>
    public override void Join() => CharacterContainers = [.. Enemy.Where(enemy => !enemy.NameConditionalRef.IsInvalid())];

    public override List<ICharacterContainer> Values() => CharacterContainers;

    public sealed class CEnemy : ICharacterContainer, INpcDropInfo
    {
        public string Name { get; set; } = "";

        public CharactersTemplate NameConditionalRef { get => field ?? Invalid<CharactersTemplate>(); set; }

        public int Level { get; set; }

        public int DropProb { get; set; }

        public int MaxDropGold { get; set; }

        public int MinDropGold { get; set; }
    }
}
