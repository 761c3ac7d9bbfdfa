using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Runner.Simulation;

/// <summary>Draws two teams of three different heroes each.</summary>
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
        return (DrawTeam(), DrawTeam());

        List<PlayerSpec> DrawTeam()
        {
            var heroes = new List<CharactersTemplate>();
            while (heroes.Count < Consts.MaxCharacterInTeam)
            {
                var hero = PlayableCharacterListHolder.Instance.GetRandomPlayableCharacter(random);
                if (!heroes.Contains(hero))
                    heroes.Add(hero);
            }

            return heroes.ConvertAll(hero => equip(hero, random));
        }
    }
}
