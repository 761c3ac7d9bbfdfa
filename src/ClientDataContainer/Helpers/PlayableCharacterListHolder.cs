using MorvelUtils.Framework;
using MorvelUtils.Math;

namespace ClientDataContainer;

public sealed class PlayableCharacterListHolder : Singleton<PlayableCharacterListHolder>
{
    /// <summary>In the order of the table, so that all players of a match draw the same hero.</summary>
    public List<CharactersTemplate> PlayableCharacters { get; } =
        [.. TemplateContainer<CharactersTemplate>.Values.Where(hero => hero.IsPlayableCharacter)];

    public CharactersTemplate GetRandomPlayableCharacter(RandomGeneratorByFixedSeed randomGenerator)
    {
        var index = randomGenerator.GetRandom(PlayableCharacters.Count);
        return PlayableCharacters.Count == 0 ? TemplateContainer<CharactersTemplate>.InvalidData : PlayableCharacters[index];
    }
}
