/*
 * Times battles between two random teams by handing Measurement.Print a function that plays one
 * battle for a seed.
 */
using Runner.Simulation;

namespace Runner;

internal sealed class BenchBattleVerb : IVerb
{
    public string Name => "bench battle";

    public string Help => "how long a battle of two random teams of levelled heroes takes on one core: [--runs 1000]";

    public int Run(string[] args)
    {
        if (Options.Parse(args, ["--runs", "--data"], ["--verbose"]) is not { } options)
            return 2;

        GameData.Load(options);
        Measurement.Print("battle of six levelled heroes", options.Number("--runs", 1000), seed =>
        {
            // The draw belongs to the measured function, so every seed brings other teams and
            // their making is part of the work.
            var (blue, red) = RandomTeams.Draw(seed, RandomTeams.Levelled);
            BattleRun.Play(new BattleSettings { Seed = seed, Blue = blue, Red = red }, new RunLog());
            return true;
        });
        return 0;
    }
}
