using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Match;

/// <summary>People who want to play together; somebody who searches alone is a party of one. The leader comes first.</summary>
internal sealed class Party(GameMode mode, int code, int stageNo = 0)
{
    public GameMode Mode { get; } = mode;

    /// <summary>With it others join; 0 for a party that nobody can join.</summary>
    public int Code { get; } = code;

    /// <summary>The floor of the clan dungeon, 0 elsewhere.</summary>
    public int StageNo { get; } = stageNo;

    public List<Member> Members { get; } = [];

    public List<UserGameData> ComputerPlayers { get; } = [];

    public int Size => Members.Count + ComputerPlayers.Count;

    public IEnumerable<UserGameData> Players => [.. Members.Select(static member => member.Player), .. ComputerPlayers];

    public List<string> Nicknames => [.. Players.Select(static player => player.Nickname)];

    public void Send<T>(T message) where T : class => Members.ForEach(member => member.Connection.Send(message));

    public sealed record Member(UserGameData Player, MatchHandler Connection, string AccountName);
}
