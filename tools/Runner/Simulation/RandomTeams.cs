using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Runner.Simulation;

/// <summary>Draws two teams of three; the six heroes are all different, or equals would fight equals and hide how strong they are.</summary>
internal static class RandomTeams
{
    private static int ExpOfSixthLevel => Consts.ExpPerLevel[4];

    /// <summary>Nothing learned yet, as a game begins.</summary>
    public static PlayerSpec Beginner(CharactersTemplate hero, RandomGeneratorByFixedSeed random) => new(hero.Id);

    /// <summary>Knows the six default skills, and has at least the level that this takes; upgraded more or less.</summary>
    public static PlayerSpec Levelled(CharactersTemplate hero, RandomGeneratorByFixedSeed random) =>
        new(hero.Id, ExpOfSixthLevel + random.GetRandom(3000), OffsetOf(hero), random.GetRandom(5000)) { LearnedLevel = 0 };

    /// <summary>Attackers stay at the back, the others stand one column ahead.</summary>
    public static int OffsetOf(CharactersTemplate hero) => hero.DefaultRole == RoleType.Attacker ? 0 : 1;

    public static (List<PlayerSpec> Blue, List<PlayerSpec> Red) Draw(
        int seed, Func<CharactersTemplate, RandomGeneratorByFixedSeed, PlayerSpec> equip)
    {
        var random = new RandomGeneratorByFixedSeed(seed);
        var heroes = new List<CharactersTemplate>();
        while (heroes.Count < Consts.MaxCharacterInBattle)
        {
            var hero = PlayableCharacterListHolder.Instance.GetRandomPlayableCharacter(random);
            if (!heroes.Contains(hero))
                heroes.Add(hero);
        }

        var team = heroes.ConvertAll(hero => equip(hero, random));
        return (team[..Consts.MaxCharacterInTeam], team[Consts.MaxCharacterInTeam..]);
    }
}
