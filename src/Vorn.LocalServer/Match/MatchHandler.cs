using MorvelCore.Network;
using Protocol.ClientAndMatch;

namespace Vorn.LocalServer.Match;

/// <summary>One client's connection to the match server.</summary>
internal sealed class MatchHandler(MatchServer server) : ConnectionHandler<MatchHandler>(server)
{
    private bool isMeasured;

    public void Process(CMProtocol.SearchGame message) => server.Search(this, message);

    public void Process(CMProtocol.MakeTeam message) => server.MakeTeam(this, message);

    public void Process(CMProtocol.JoinTeam message) => server.JoinTeam(this, message);

    public void Process(CMProtocol.StartMatchByCurrentTeamMembers message) => server.StartTeam(this);

    public void Process(CMProtocol.MakeAIPlayerClanDungeon message) => server.AddComputerPlayer(this);

    /// <summary>Answered here and now: the client measures how long it takes. It leaves the connection to the server.</summary>
    [HandledOnSocketThread]
    public void Process(CMProtocol.PingOne message)
    {
        Send(new MCProtocol.PongOne());
        if (!isMeasured)
            server.CloseWhenIdle(this);
        isMeasured = true;
    }

    public void Close() => Session?.Dispose();

    public override void Dispose()
    {
        server.Loop.Post(() => server.Leave(this));
        base.Dispose();
    }
}
