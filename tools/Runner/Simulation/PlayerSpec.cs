using System.Globalization;
using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace Runner.Simulation;

/// <summary>One hero of a team as the command line names it: "heroId[:exp[:offset[:increasedExp]]]".</summary>
internal sealed record PlayerSpec(int HeroId, int Exp = 0, int Offset = 0, int IncreasedExp = 0)
{
    /// <summary>The level, from 0, at which all skills are known from the start; null when they are to be learned in the game.</summary>
    public int? LearnedLevel { get; init; }

    /// <summary>Null: what is learned depends on the candidates alone; with a seed it is chance, as in the game.</summary>
    public int? LearningSeed { get; init; }

    /// <summary>Each owned skin adds to the hero's stats, worn or not.</summary>
    public bool OwnsAllSkins { get; init; } = true;

    /// <summary>Null: the hero's default skills.</summary>
    public List<CharacterSkill>? Skills { get; init; }

    public int AccountLevel { get; init; } = 1;

    /// <summary>The sets that work for the player; null: all.</summary>
    public (List<RaceType> Races, List<MaterialType> Materials)? Sets { get; init; }

    public static List<PlayerSpec> ParseTeam(string team, int? learnedLevel)
    {
        return [.. team.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(Parse)];

        PlayerSpec Parse(string text)
        {
            var numbers = text.Split(':').Select(part => int.Parse(part, CultureInfo.InvariantCulture)).ToArray();
            return new PlayerSpec(
                numbers[0], numbers.ElementAtOrDefault(1), numbers.ElementAtOrDefault(2), numbers.ElementAtOrDefault(3))
            {
                LearnedLevel = learnedLevel,
            };
        }
    }
}
