/*
 * Plays a single battle described on the command line and prints what happens in it. Run checks
 * the options, loads the game data and hands EventLog.Print a callback that plays the battle into
 * the log it is given; the exit code is what Print returns.
 */
using Protocol.GameWebAndClient;
using Runner.Simulation;

namespace Runner;

internal sealed class BattleVerb : IVerb
{
    private static readonly string[] Values =
        ["--seed", "--data", "--round", "--map", "--blue", "--red", "--turns", "--mode", "--gold"];

    public string Name => "battle";

    public string Help => "one battle, event by event: --seed S --blue SPEC --red SPEC, SPEC = heroId[:exp[:offset[:increasedExp]]],...";

    public int Run(string[] args)
    {
        if (Options.Parse(args, Values, ["--requests", "--quiet", "--verbose"]) is not { } options)
            return 2;
        // Checked before the data is loaded, so an incomplete command ends at once with code 2.
        if (options.Text("--blue") is not { } blue || options.Text("--red") is not { } red)
        {
            Console.Error.WriteLine("a battle needs --blue and --red");
            return 2;
        }

        GameData.Load(options);
        // Giving --gold also turns Shopping on, even with --gold 0; without it there is neither
        // gold nor shopping.
        return EventLog.Print(options, namesBattles: false, log => BattleRun.Play(
            new BattleSettings
            {
                Seed = options.Number("--seed", 0),
                Blue = PlayerSpec.ParseTeam(blue, learnedLevel: 0),
                Red = PlayerSpec.ParseTeam(red, learnedLevel: 0),
                Round = options.Number("--round", 0),
                MapId = options.Number("--map", 1000),
                Turns = options.Number("--turns", 50),
                Mode = (GameMode)options.Number("--mode", 0),
                Gold = options.Number("--gold", 0),
                Shopping = options.Has("--gold"),
                Requests = options.Has("--requests"),
            },
            log));
    }
}
