/*
 * Runs the client and its local servers in one process and plays the client by mouse. Run prepares
 * a temporary folder, servers and the log sink, then blocks in Play while the window is open.
 * ClickThroughAsync goes through the steps beside the window's loop, mostly by polling the screen
 * until a condition holds. Whatever goes wrong first lands in the error field, either from Write
 * or from a failed step, and decides the exit code.
 */
using System.Numerics;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Runner.Simulation;
using Vorn.Client;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine.Platform;
using Vorn.Engine.Testing;
using Vorn.LocalServer;
using Vorn.LocalServer.Games;

namespace Runner;

/// <summary>
/// Plays in a real window, by mouse: from the terms through the first stage and a live game, back to the lobby. Time goes faster
/// there. Fails when nothing leads on or the game logs an error, and tells what was on the screen.
/// </summary>
internal sealed class WindowVerb : IVerb, ILogSink
{
    /// <summary>Frames that the game makes for each one that is shown.</summary>
    private const int Haste = 6;

    /// <summary>
    /// Game time handed to each extra step, so five of them add 1/12 of a second to a shown frame.
    /// </summary>
    private const float FrameSeconds = 1f / 60;

    /// <summary>For one step. Only a fault needs it, or a very slow machine.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    /// <summary>
    /// How long the button stays down and the pause after it, and also the interval at which
    /// conditions are looked at again.
    /// </summary>
    private static readonly TimeSpan ClickTime = TimeSpan.FromMilliseconds(60);

    /// <summary>
    /// Taken when the verb is constructed, before Run puts this object in its place. Read any
    /// later, it would be this object, and Write would call itself without end.
    /// </summary>
    private readonly ILogSink usualLog = Log.Sink;
    /// <summary>
    /// Volatile because the servers are started on the thread pool and may log from there, while
    /// the steps poll this field. Set only through ??=, so the first error stays.
    /// </summary>
    private volatile string? error;
    private GameWindow window = null!;
    private ScreenReader screen = null!;
    private WindowMouse mouse = null!;

    public string Name => "window";

    public string Help => "plays in a real window, by mouse, from the terms to the end of a live game: [--seed 1] for the dice";

    public int Run(string[] args)
    {
        // Exit code 2 is for arguments that can't be parsed, 1 for a failed game and 0 for a good
        // one.
        if (Options.Parse(args, ["--seed"], []) is not { } options)
            return 2;

        var seed = options.Number("--seed", 1);
        // The same seed goes to the servers' dice below, so that both sides repeat with it.
        RandomGenerator.Restart(seed);
        Log.SetNeverExit(true);
        Log.Sink = this;
        var folder = Directory.CreateTempSubdirectory("vorn").FullName;
        try
        {
            Device.Current = new Device(folder);
            JsonLoader.InitializeJsonData();
            // Started on the thread pool, so that its awaits don't need the thread that is blocked
            // here. The address for the next line exists only once the servers are up.
            var servers = Task.Run(() => StartServersAsync(Path.Combine(folder, "server"), seed)).Result;
            Constants.UseLocalServers(servers.Address);
            Play();
            Task.Run(async () => await servers.DisposeAsync()).Wait();
        }
        finally
        {
            // Takes the servers' data along, as that lies in a subfolder.
            Directory.Delete(folder, recursive: true);
        }

        Console.WriteLine(error ?? "The live game is over, and the lobby is there again");
        return error is null ? 0 : 1;
    }

    /// <summary>
    /// The waits are cut to between 5 milliseconds and 2 seconds, since they would otherwise hold
    /// up a game that nobody watches.
    /// </summary>
    private static async Task<LocalServers> StartServersAsync(string folder, int seed) => await LocalServers.StartAsync(new LocalServerSettings
    {
        DataFolder = folder,
        Random = new Luck((ulong)seed),
        Clock = NoonClock.Start(),
        MatchWait = TimeSpan.FromMilliseconds(100),
        Games = new LiveGameSettings { HeroPhase = TimeSpan.FromSeconds(2), RoundPause = TimeSpan.FromMilliseconds(50), UnwatchedTurn = TimeSpan.FromMilliseconds(5) },
    });

    private void Play()
    {
        // Kept in a field, because Hurry, ClickThroughAsync and SaveScreen need it. They may only
        // run inside this block.
        using (window = new GameWindow("Vorn"))
        {
            screen = new ScreenReader(window.Game);
            mouse = new WindowMouse(window.Game);
            window.Game.Pumping += JinterCoroutineManager.UpdateCoroutine;
            window.Game.AtEndOfFrame(Hurry);
            JinterSceneManager.LoadScene(SceneType.InitScene);
            // Not awaited: it comes back at its first wait, and only then can the window's loop
            // begin.
            ClickThroughAsync();
            window.Run();
        }
    }

    private void Hurry()
    {
        // Starts at 1 because the shown frame counts as the first: with a haste of 6 there are
        // five more steps.
        for (var i = 1; i < Haste; i++)
            window.Game.Step(FrameSeconds);
        // Asks for the next frame again, which keeps the haste up for as long as frames are shown.
        window.Game.AtEndOfFrame(Hurry);
    }

    /// <summary>
    /// Nobody can await an async void method, so failures of the steps have to be caught in here.
    /// </summary>
    private async void ClickThroughAsync()
    {
        try
        {
            await Click("agree");
            await Click("start");
            await Click("Magician");
            // Both are needed: progress alone could be seen while the story scene is still loading
            // or has a popup open.
            await FollowFinger(() => StageStars.GetStageProgress(UserInfo.Instance.StageStars) > 0 && IsFreeIn(SceneType.StoryScene), "the end of the first stage");
            Console.WriteLine("The first stage is won");

            JinterSceneManager.LoadScene(SceneType.MainScene);
            await FollowFinger(static () => IsFreeIn(SceneType.MainScene), "the lobby");
            ContentsControl.Arena();
            await Click("QuickMatch");
            await WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.BattleScene, "the first round");
            // A Close button may be there while the battle's end popup is still open, so that
            // popup has to be gone too.
            await FollowFinger(() => screen.Find("Close") is not null && !SceneBase.IsOpenPopup<PopupBattleEnd>(), "the result of the game");
            await Click("Close");
            await WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.MainScene, "the lobby after the game");
        }
        catch (Exception failure)
        {
            // An error that was logged before stays, as it is likelier to be the cause than the
            // step that then failed.
            error ??= failure.Message;
            SaveScreen();
        }

        // Reached after success and failure alike, so that Play can return and Run can report.
        window.Game.Quit();
    }

    /// <summary>All news there have been read.</summary>
    private static bool IsFreeIn(SceneType scene) => JinterSceneManager.CurrentSceneType == scene && !JinterUIManager.IsLoading() && JinterUIManager.PopupCount == 0;

    private async Task Click(string name)
    {
        // Being found isn't enough, the node must also be among those that take clicks.
        await WaitUntil(() => screen.Clickables.Any(node => node == screen.Find(name)), name);
        var node = screen.Find(name)!;
        await Click(node.ToWorld(node.Size / 2));
    }

    private async Task Click(Vector2 point)
    {
        mouse.Press(point);
        await Task.Delay(ClickTime);
        mouse.Release(point);
        await Task.Delay(ClickTime);
    }

    private async Task FollowFinger(Func<bool> isThere, string what)
    {
        var deadline = DateTime.UtcNow + Patience;
        while (!isThere())
        {
            ThrowWhenLate(deadline, what);
            // With nothing to point at, for instance between two scenes, it waits a moment and
            // looks again until the deadline.
            if (Novice.FindNext(screen) is not var (_, place))
            {
                await Task.Delay(ClickTime);
                continue;
            }

            await Click(place);
        }
    }

    private async Task WaitUntil(Func<bool> holds, string what)
    {
        var deadline = DateTime.UtcNow + Patience;
        while (!holds())
        {
            ThrowWhenLate(deadline, what);
            await Task.Delay(ClickTime);
        }
    }

    private void ThrowWhenLate(DateTime deadline, string what)
    {
        // Comes before the deadline, so that a logged error ends a step at the next look instead
        // of after five minutes. A step whose condition already holds doesn't get here, but Run
        // still returns 1 for the error.
        if (error is { } logged)
            throw new InvalidOperationException(logged);
        if (DateTime.UtcNow > deadline)
            throw new TimeoutException($"{what} has not come");
    }

    private void SaveScreen()
    {
        // Lies outside the temporary folder, which Run deletes. A picture from an earlier run is
        // overwritten.
        var file = Path.GetFullPath(Path.Combine(ContentFolder.Root, "..", "artifacts", "window.png"));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var picture = window.Game.TakePicture();
        File.WriteAllBytes(file, Device.EncodePng(picture));
        Console.WriteLine($"On the screen is: {string.Join(" | ", screen.Texts)}\n{file} shows it");
    }

    void ILogSink.Write(LogLevel level, string line)
    {
        usualLog.Write(level, line);
        // The line about the nickname doesn't count as a failure, even when it is logged as an
        // error.
        if (level >= LogLevel.Error && !line.StartsWith("your nickname is ", StringComparison.Ordinal))
            error ??= $"The game logged an error: {line}";
    }

    void ILogSink.Flush() => usualLog.Flush();
}
