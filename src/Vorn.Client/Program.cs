using System.Globalization;
using System.Runtime.InteropServices;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Vorn.Client;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.UI.Style;
using Vorn.Engine.Pictures;
using Vorn.Engine.Platform;
using Vorn.LocalServer;
using Message = Vorn.Client.UI.StringsHelper.Message;

// Who has only the published game has no other program to ask.
if (args is ["restore-code", .. var names])
    return await Support.PrintRestoreCodeAsync(names.FirstOrDefault(""), new LocalServerSettings(), Console.Out);

if (Arguments.Parse(args) is not { } arguments)
    return 1;

var battle = arguments.Scene == SceneType.BattleScene ? BattleLauncher.Parse(arguments.ForScene) : null;
if (battle is null && arguments.Scene == SceneType.BattleScene)
{
    Console.Error.WriteLine(BattleLauncher.Usage);
    return 1;
}

// A folder that cannot be written stops neither of the two: the player is told on the screen, as soon as there is something to keep.
Device.Current = new Device(arguments.DataFolder);
Log.IsTracing = arguments.IsTracing;
Log.Sink = new TextLogSink(Console.Error, new LogFile(Path.Combine(arguments.DataFolder, "log")));

// Whoever clicks the icon twice has two windows, and would go on with the account of the one that saves last.
FileLock? files = null;
try
{
    files = FileLock.TryTake(Path.Combine(arguments.DataFolder, "window.lock"));
    StartTroubles.IsOpenElsewhere = files is null;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    Log.Warn($"Other windows may use the same files: {error.Message}");
}

InitScene.Build = arguments.Build;
InitScene.IsDeleteUserData = arguments.IsNewPlayer;
JinterSceneManager.HasCurtain = true;

Log.SetNeverExit(true); // what is wrong with the game data is told at the title
TaskScheduler.UnobservedTaskException += static (_, failed) => Log.Error(failed.Exception.ToString()); // of requests that nobody waits for

// The window takes its time, too.
var picture = new Scenery("boot");
picture.Prepare();
if (arguments.Build == Constants.Build.Local)
    _ = Task.Run(JsonLoader.InitializeJsonData); // the servers need the tables first

using var window = new GameWindow("Vorn");
window.Game.Pumping += JinterCoroutineManager.UpdateCoroutine;
window.Game.Root.Add(picture); // there is something to see while the servers get ready
window.Icon = Sprites.Get("characters", "Magician", "portrait-box");
if (arguments.ShowsFrameTime)
    window.Game.Overlay.Add(new JinterFPSDisplay());

// With its terminal only the window closes. Both the system and the shell tell it, so the second time means no more than the first.
using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, signal =>
{
    signal.Cancel = true;
    window.Close();
});

LocalServers? servers = null;
LocalServerAddress? address = null;
string? whyNoServers = null;
var exitCode = 0;
StartAsync();
window.Run();
files?.Dispose(); // the player may be back before the servers have ended
if (servers is not null)
{
    NetworkClientModule.Reset(); // the others see the player leave
    var told = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndAtOnce);
    using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndAtOnce);

    // Whoever opens a page and leaves, as for a newer version, still gets to read it.
    if (InitControl.LastPageOpened is { } opened && !window.IsToldToEnd)
        await Task.WhenAny(servers.WaitForReaderAsync(opened), told.Task);

    // The others notice nothing else of the end of this window. Whoever has closed it may come back into a live game, but a computer
    // that shuts down doesn't wait for that.
    var waiting = servers.WaitForPlayersAsync(alsoAway: !window.IsToldToEnd);
    var moment = Task.Delay(TimeSpan.FromSeconds(1)); // in which the servers notice that the player has left
    if (await Task.WhenAny(waiting, told.Task, moment) == moment)
        Log.Info("A live game goes on without this window. Who has left it can come back for a minute: start the game again from another terminal. Ctrl+C ends it.");
    await Task.WhenAny(waiting, told.Task);
    await servers.DisposeAsync();

    // The games that nobody plays any more are still decided and stored. A second signal ends servers that hang.
    void EndAtOnce(PosixSignalContext signal) => signal.Cancel = told.TrySetResult();
}

return exitCode;

// Not a task: its errors go to the game, which tells them.
async void StartAsync()
{
    if (battle is not null)
    {
        try
        {
            await battle.LaunchAsync();
            window.Game.AtEndOfFrame(picture.Destroy);
        }
        catch (ArgumentException wrongHero) // known only with the game data
        {
            Console.Error.WriteLine(wrongHero.Message);
            exitCode = 1;
            window.Game.Quit();
        }

        return;
    }

    if (arguments.Build == Constants.Build.Local)
    {
        await FindServersAsync();
        _ = FollowServersAsync();
    }

    JinterSceneManager.LoadScene(arguments.Scene);
    window.Game.AtEndOfFrame(picture.Destroy);
    FirstCalls.Prepare();
}

// The servers of another window serve this one as well: so two people can play each other. All players of this user are kept in one
// place, whichever window has the servers.
async Task FindServersAsync()
{
    var settings = new LocalServerSettings();
    try
    {
        servers = await Task.Run(() => LocalServers.TryStartAsync(settings));
        whyNoServers = null;
    }
    catch (Exception exception)
    {
        if (exception.Message != whyNoServers)
        {
            Log.Error($"The servers cannot start: {whyNoServers = exception.Message}");
            Constants.MissLocalServers();
            address = null;
        }

        return;
    }

    if (servers?.Damage is { } damage)
    {
        if (damage.CopyFrom is { } time)
            StartTroubles.Add(damage.IsPartial ? Message.ProgressMended : Message.ProgressRestored, time.LocalDateTime.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture));
        else
            StartTroubles.Add(Message.ProgressLost, damage.File);
    }

    if ((servers?.Address ?? LocalServers.FindRunning(settings)) is { } found && found != address)
        Constants.UseLocalServers(address = found);
}

// When the other window ends, its servers do: then either this one takes over, or a third.
async Task FollowServersAsync()
{
    while (servers is null && !window.Game.IsQuitting)
    {
        await Task.Delay(TimeSpan.FromSeconds(0.5));
        await FindServersAsync();
    }
}
