/*
 * Takes the place of the client's screens: what would be shown becomes a line of text in Seen, and
 * the action behind a button is kept in Click or ClickCancel for the test to call. Next runs the
 * main thread's queue on the test's thread until such a line comes. The same object serves as the
 * game session, whose handler collects the game server's join responses in FromGameServer. It owns
 * a temporary folder from construction until Dispose.
 */
using System.Collections.Concurrent;
using ClientDataContainer;
using MorvelCore.Network;
using Protocol.ClientAndGame;
using Vorn.Client.Network;

namespace Vorn.Client.Tests.NetworkModule;

/// <summary>A client without screens: it writes down what the player would see, and the test clicks.</summary>
internal sealed class FakeShell : IClientShell, IGameSession, IDisposable
{
    public string DeviceId => "device";

    public string DataFolder { get; } = Directory.CreateTempSubdirectory("vorn-test-").FullName;

    public bool ReceivedEndGame { get; set; }

    /// <summary>In the order in which they came.</summary>
    public BlockingCollection<string> Seen { get; } = [];

    public Action? Click { get; private set; }

    public Action? ClickCancel { get; private set; }

    public BlockingCollection<object> FromGameServer { get; } = [];

    /// <summary>Runs the main thread until the player sees something.</summary>
    public string Next()
    {
        string? seen = null;
        // Work queued by the client runs inside this wait. If no line comes within ten seconds,
        // the test fails here.
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                ThreadSafeMessageExecutor.Run();
                return Seen.TryTake(out seen);
            },
            TimeSpan.FromSeconds(10)));
        return seen!;
    }

    public void HideLoading()
    {
    }

    public void ShowAlert(string title, string description, Action? onClosed = null)
    {
        // Set before the line is added, so whoever has read the line finds its button. An alert
        // without an action replaces an earlier Click with null.
        Click = onClosed;
        Seen.Add($"alert {title}|{description}");
    }

    public void ShowConfirm(string title, string description, string confirmLabel, string cancelLabel, Action? onConfirm, Action? onCancel = null)
    {
        Click = onConfirm;
        ClickCancel = onCancel;
        Seen.Add($"confirm {title}|{description}");
    }

    public void ShowLevelUp(string title, AccountLevel previous, AccountLevel current, Action onClosed)
    {
        Click = onClosed;
        Seen.Add($"level {previous.Level} to {current.Level}");
    }

    public void LoadStartScene() => Seen.Add("start");

    public void Update() => Seen.Add("update");

    public void Quit() => Seen.Add("quit");

    /// <summary>
    /// Each call binds a new handler, and all of them write to this shell.
    /// </summary>
    public SessionSerializers MakeSerializers() => JsonSessions.HandledBy(new GameHandler(this));

    /// <summary>
    /// Recursive, as account and key files may lie in the folder by now.
    /// </summary>
    public void Dispose() => Directory.Delete(DataFolder, recursive: true);

    private sealed class GameHandler(FakeShell shell) : HandlerBinder<GameHandler>
    {
        public void Process(GCProtocol.JoinGameServerResponse message) => shell.FromGameServer.Add(message);
    }
}
