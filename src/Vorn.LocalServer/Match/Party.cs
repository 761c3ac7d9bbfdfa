using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Match;

/// <summary>People who want to play together; somebody who searches alone is a party of one. The leader comes first.</summary>
internal sealed class Party(GameMode mode, int code)
{
    public GameMode Mode { get; } = mode;

    /// <summary>With it others join; 0 for a party that nobody can join.</summary>
    public int Code { get; } = code;

    public List<Member> Members { get; } = [];

    public List<string> Nicknames => Members.ConvertAll(member => member.Player.Nickname);

    public void Send<T>(T message) where T : class => Members.ForEach(member => member.Connection.Send(message));

    public sealed record Member(UserGameData Player, MatchHandler Connection);
}
