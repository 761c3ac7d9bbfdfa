using MorvelCore.Network;
using Protocol.ClientAndMatch;

namespace Vorn.Client.Network.CMHandlers;

/// <summary>What the match server tells the player.</summary>
public sealed class CMMessageHandler(NetworkClientModule module) : HandlerBinder<CMMessageHandler>
{
    public void Process(MCProtocol.MatchingStatus message)
    {
        // The waiting screen shows how long, not how many.
    }

    public void Process(MCProtocol.FinishedMatch message)
    {
        module.EnterMatchedGame(message.GameServerIp, message.GameMode, message.GameId);
        Session?.Dispose();
    }

    public void Process(MCProtocol.MakeTeamResponse message) => module.OnTeamMade(message.TeamCode, message.StageNo);

    public void Process(MCProtocol.BroadcastJoinedNewMember message) => module.OnMemberJoined(message.CurrentJoinedMembers, message.StageNo);

    public void Process(MCProtocol.JoinMemberFailed message) => module.OnTeamRefused(message.Reason);

    public void Process(MCProtocol.StartMatchByCurrentTeamMembersResponse message) => module.OnTeamStarted(message.Ok);

    public void Process(MCProtocol.PongOne message)
    {
        // Only the region ping asks, and it listens itself.
    }

    public void Process(MCProtocol.BroadcastJoinedNewAIMember message) => module.UpdateTeam(message.CurrentJoinedMembers);
}
