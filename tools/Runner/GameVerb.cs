/*
 * Plays one simulated game from the command line and prints its events. Run lays the typed options
 * over the defaults for the chosen mode and seed, then EventLog.Print supplies the log into which
 * a GameRun plays and writes its end. Options that do not parse end with exit code 2 before data
 * is loaded.
 */
using Protocol.GameWebAndClient;
using Runner.Simulation;

namespace Runner;

internal sealed class GameVerb : IVerb
{
    private static readonly string[] Values =
        ["--mode", "--seed", "--data", "--stage", "--blue", "--red", "--rounds", "--turns"];

    public string Name => "game";

    public string Help => "a whole game, event by event: --mode 0..7 --seed S [--stage ID] [--trades] [--retry] [--requests]";

    public int Run(string[] args)
    {
        if (Options.Parse(args, Values, ["--trades", "--retry", "--requests", "--quiet", "--verbose"]) is not { } options)
            return 2;

        GameData.Load(options);
        var settings = GameSettings.Default((GameMode)options.Number("--mode", 0), options.Number("--seed", 0));
        // A value that is not typed keeps its default, but the three flags are overwritten either
        // way, so leaving one out means false.
        settings = settings with
        {
            StageNo = options.Number("--stage", settings.StageNo),
            Blue = options.Text("--blue") is { } blue ? PlayerSpec.ParseTeam(blue, learnedLevel: null) : settings.Blue,
            Red = options.Text("--red") is { } red ? PlayerSpec.ParseTeam(red, learnedLevel: null) : settings.Red,
            Rounds = options.Number("--rounds", settings.Rounds),
            Turns = options.Number("--turns", settings.Turns),
            Trades = options.Has("--trades"),
            Retry = options.Has("--retry"),
            Requests = options.Has("--requests"),
        };
        return EventLog.Print(options, namesBattles: true, log => log.WriteEnd(new GameRun(settings, log).Play()));
    }
}
