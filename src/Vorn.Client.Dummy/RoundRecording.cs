using System.Globalization;
using GameContents.Live;
using MorvelCore.Network;
using Protocol.ClientAndGame;

namespace Vorn.Client.Dummy;

/// <summary>
/// Everything that the game server said to one player since the round began. It is enough to play the round again, anywhere and
/// at any time, up to the turn that went wrong.
/// </summary>
public sealed class RoundRecording
{
    private readonly List<JsonMessage> messages = [];

    public void Add(JsonMessage message)
    {
        if (message.GetProtocol() is (ushort)GCProtocolId.StartRound or (ushort)GCProtocolId.ReconnectGameResponse)
            messages.Clear();
        messages.Add(message);
    }

    /// <param name="remark">What went wrong.</param>
    public void Save(string path, string nickname, string remark) => File.WriteAllLines(
        path,
        [$"{nickname} {typeof(RoundRecording).Assembly.GetName().Version} {remark}", .. messages.Select(static message => $"{message.GetProtocol()} {message.GetBody()}")]);

    /// <param name="turnPlayed">Told after every turn.</param>
    public static void Replay(string path, Action<GameReplica> turnPlayed)
    {
        var lines = File.ReadAllLines(path);
        var handler = new DummyCGMessageHandler(new DummyClientSettings("", 0, 0), lines[0].Split(' ')[0]) { TurnPlayed = turnPlayed };
        foreach (var line in lines.Skip(1))
        {
            var end = line.IndexOf(' ', StringComparison.Ordinal);
            var key = ushort.Parse(line.AsSpan(0, end), CultureInfo.InvariantCulture);
            handler.Process(key, new JsonMessage(key, System.Text.Encoding.UTF8.GetBytes(line[(end + 1)..])));
        }
    }
}
