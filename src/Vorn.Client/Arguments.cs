/*
 * Turns the command line into settings in one pass from left to right. Parse handles the three
 * switches itself and hands each other option, with the text behind it, to Take, which stores the
 * value or reports that it makes no sense. The first text that is refused ends the pass: Refuse
 * prints the usage and Parse returns null. The order matters for scene pairs, which are only
 * accepted once --scene has chosen another scene.
 */
using MorvelUtils.Framework;
using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>What can be asked for at the start. Players need none of it.</summary>
public sealed record Arguments
{
    private const string Usage = """
        --data FOLDER   where the player's files lie; a second player on this machine takes another one
        --new           begin as a new player
        --server KIND   Local (the default), Dev, Live or Review
        --scene NAME    begin in another scene, such as BattleScene
        --fps           show how long a frame takes
        --trace         log every step of the client
        """;

    public string DataFolder { get; private set; } = UserFolder.Path;

    public bool IsNewPlayer { get; private set; }

    public Constants.Build Build { get; private set; } = Constants.Build.Local;

    public SceneType Scene { get; private set; } = SceneType.InitScene;

    public bool ShowsFrameTime { get; private set; }

    public bool IsTracing { get; private set; }

    /// <summary>Everything that is meant for the scene: pairs of a name and a value.</summary>
    public Dictionary<string, string> ForScene { get; } = [];

    /// <summary>Null when they make no sense; the reason is on the console then.</summary>
    public static Arguments? Parse(IReadOnlyList<string> texts)
    {
        var arguments = new Arguments();
        for (var i = 0; i < texts.Count; i++)
        {
            // Kept before the index moves on to the value, so a refusal names the option and not
            // its value.
            var name = texts[i];
            if (name == "--new")
                arguments.IsNewPlayer = true;
            else if (name == "--fps")
                arguments.ShowsFrameTime = true;
            else if (name == "--trace")
                arguments.IsTracing = true;
            else if (!name.StartsWith("--", StringComparison.Ordinal) || i + 1 == texts.Count || !arguments.Take(name, texts[++i]))
                return Refuse(name);
        }

        return arguments;
    }

    private static Arguments? Refuse(string name)
    {
        Console.Error.WriteLine($"{name} is not understood here.\n{Usage}");
        return null;
    }

    private bool Take(string name, string value)
    {
        switch (name)
        {
            case "--data":
                DataFolder = Path.GetFullPath(value);
                return true;
            case "--server":
                // An unknown name becomes Max, which the comparison below refuses.
                Build = Enum.TryParse<Constants.Build>(value, ignoreCase: true, out var build) ? build : Constants.Build.Max;
                return Build < Constants.Build.Max;
            case "--scene":
                Scene = Enum.TryParse<SceneType>(value, ignoreCase: true, out var scene) ? scene : SceneType.None;
                return JinterSceneManager.Exists(Scene);
            default:
                // A repeated name replaces its earlier value. "--deck 3 --scene BattleScene" is
                // refused, because Scene is still InitScene when the pair is read; the other way
                // round it is stored as "deck" and "3".
                ForScene[name[2..]] = value;
                return Scene != SceneType.InitScene;
        }
    }
}
