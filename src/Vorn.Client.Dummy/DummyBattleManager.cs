/*
 * Holds what a bot's game has gathered until an onlooker reads it: notices, names of players who
 * left or came back, the team and two times. It only stores; DummyCGMessageHandler fills in the
 * notices, the team and the times. Lists are handed out live and without a lock, so a reader looks
 * first and then calls the matching clear method.
 */
using Protocol.ClientAndGame.SharedDataModels;

namespace Vorn.Client.Dummy;

/// <summary>What a bot's game collects for whoever looks on, as the game itself does for its screen.</summary>
public sealed class DummyBattleManager
{
    private readonly List<string> reservedNotices = [];
    private readonly List<string> leavedPlayerNicknames = [];
    private readonly List<string> reconnectedPlayerNicknames = [];
    private List<PlayerGameData> allyPlayers = [];
    private long timeleftToStartTicks;
    private long serverTimeTicks;

    public void AddNotice(string text) => reservedNotices.Add(text);

    /// <summary>
    /// The list itself, no copy: ClearReservedNotices empties it in the caller's hands too.
    /// </summary>
    public List<string> GetReservedNotices() => reservedNotices;

    public void ClearReservedNotices() => reservedNotices.Clear();

    public void InsertLeavedPlayerNicknames(string nickname) => leavedPlayerNicknames.Add(nickname);

    public List<string> GetLeavedPlayerNicknames() => leavedPlayerNicknames;

    public void ClearLeavedPlayerNicknames() => leavedPlayerNicknames.Clear();

    public void InsertReconnectedPlayerNicknames(string nickname) => reconnectedPlayerNicknames.Add(nickname);

    public List<string> GetReconnectedPlayerNicknames() => reconnectedPlayerNicknames;

    public void ClearReconnectedPlayerNicknames() => reconnectedPlayerNicknames.Clear();

    // The hero phase

    public void SetAllyPlayers(List<PlayerGameData> players) => allyPlayers = players;

    public List<PlayerGameData> GetAllyPlayers() => allyPlayers;

    /// <summary>
    /// SetAllyPlayers keeps the list it was given, so this also empties it for whoever passed it
    /// in.
    /// </summary>
    public void ClearAllyCharacterRelatedDatas() => allyPlayers.Clear();

    /// <summary>When the first round begins, by the game server's clock.</summary>
    public void SetTimeleftToStartTicks(long ticks) => timeleftToStartTicks = ticks;

    public long GetTimeleftToStartTicks() => timeleftToStartTicks;

    public void SetServerTimeTicks(long ticks) => serverTimeTicks = ticks;

    public long GetServerTimeTicks() => serverTimeTicks;
}
