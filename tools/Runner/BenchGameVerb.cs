/*
 * Times whole arena games between two random teams by handing Measurement.Print a function that
 * plays one game for a seed.
 */
using Protocol.GameWebAndClient;
using Runner.Simulation;

namespace Runner;

internal sealed class BenchGameVerb : IVerb
{
    public string Name => "bench game";

    public string Help => "how long a nine-round arena game of six computer players takes on one core: [--runs 200]";

    public int Run(string[] args)
    {
        if (Options.Parse(args, ["--runs", "--data"], ["--verbose"]) is not { } options)
            return 2;

        GameData.Load(options);
        Measurement.Print("arena game, nine rounds, item decisions included", options.Number("--runs", 200), seed =>
        {
            var (blue, red) = RandomTeams.Draw(seed, RandomTeams.Beginner);
            // The default settings for the seed are kept and only the teams replaced.
            var settings = GameSettings.Default(GameMode.PVP, seed) with { Blue = blue, Red = red };
            // Tells Measurement whether the game went the full length, unlike a plain battle,
            // which has no such distinction to report.
            return new GameRun(settings, new RunLog()).Play().Round == Consts.MaxRound - 1; // some end a round earlier
        });
        return 0;
    }
}
