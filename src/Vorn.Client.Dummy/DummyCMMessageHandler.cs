using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Dummy;

/// <summary>Waits at the match server until there is a game.</summary>
public sealed class DummyCMMessageHandler(string nickname) : HandlerBinder<DummyCMMessageHandler>
{
    private readonly TaskCompletionSource<MCProtocol.FinishedMatch> finished = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Fails when the server closes the connection instead: it has no other way to refuse.</summary>
    public Task<MCProtocol.FinishedMatch> Finished => finished.Task;

    public void Process(MCProtocol.MatchingStatus message)
    {
    }

    public void Process(MCProtocol.FinishedMatch message)
    {
        finished.TrySetResult(message);
        Session?.Dispose();
    }

    /// <summary>In the clan dungeon the party is never matched: the bot takes computer players along.</summary>
    public void Process(MCProtocol.MakeTeamResponse message)
    {
        for (var size = 1; size < Consts.MaxCharacterInTeam; size++)
            Session?.Send(new CMProtocol.MakeAIPlayerClanDungeon(GameMode.PVEClanDungeon, message.TeamCode));
    }

    public void Process(MCProtocol.BroadcastJoinedNewMember message)
    {
    }

    public void Process(MCProtocol.JoinMemberFailed message)
    {
    }

    public void Process(MCProtocol.StartMatchByCurrentTeamMembersResponse message)
    {
    }

    /// <summary>Bots don't ask for it.</summary>
    public void Process(MCProtocol.PongOne message) => Log.Error("do not send this");

    public void Process(MCProtocol.BroadcastJoinedNewAIMember message)
    {
    }

    public override void Dispose()
    {
        if (!finished.Task.IsCompleted)
            finished.TrySetException(new BotStoppedException($"[{nickname}] match server connection closed"));
        base.Dispose();
    }

    /// <summary>A session hands over one message after the other, and nobody else needs this handler's state.</summary>
    protected override void Post(Action job) => job();
}
