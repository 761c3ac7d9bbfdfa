using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using GameContents.Battle;
using GameContents.Battle.EventHandlers;
using Protocol.ClientAndGame;

namespace GameContents.Live;

/// <summary>
/// What the game server said to one player since the round began. It is enough to play the round again, anywhere and at any time, up to
/// the turn that went wrong.
/// </summary>
public sealed class RoundRecording(string nickname)
{
    private const string Beginning = "player ";

    private static readonly JsonSerializerOptions Options = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly List<(string Name, byte[] Json)> messages = [];

    /// <summary>As it came: the battle goes on to change what is in it.</summary>
    internal void Add(object message)
    {
        if (message is GCProtocol.StartRound or GCProtocol.ReconnectGameResponse)
            messages.Clear();
        messages.Add((message.GetType().Name, JsonSerializer.SerializeToUtf8Bytes(message, Options)));
    }

    /// <summary>One line for each message, to be written into a log or a file of its own.</summary>
    public override string ToString()
    {
        var text = new StringBuilder(Beginning).AppendLine(nickname);
        foreach (var (name, json) in messages)
            text.Append(name).Append(' ').AppendLine(Encoding.UTF8.GetString(json));
        return text.ToString();
    }

    /// <param name="lines">Of a player's log, or of any file with a recording.</param>
    /// <param name="turnPlayed">Told after every turn.</param>
    public static void Replay(IEnumerable<string> lines, TimeProvider clock, Action<GameReplica> turnPlayed)
    {
        GameReplica? replica = null;
        foreach (var line in lines.SkipWhile(static line => !line.StartsWith(Beginning, StringComparison.Ordinal)))
        {
            if (replica is null)
            {
                replica = new GameReplica(line[Beginning.Length..], static () => new DummyUnitEventHandler(), clock);
                continue;
            }

            var (name, body) = (line.Split(' ')[0], line[(line.IndexOf(' ', StringComparison.Ordinal) + 1)..]);
            if (typeof(GCProtocol).GetNestedType(name) is not { } type)
                return; // the log goes on with something else

            typeof(GameReplica).GetMethod(nameof(GameReplica.Process), [type])!.Invoke(replica, [JsonSerializer.Deserialize(body, type, Options)]);
            while (replica.Step() is { } result)
            {
                if (result != ProcessActionResult.TickPassed)
                    turnPlayed(replica);
            }
        }
    }
}
