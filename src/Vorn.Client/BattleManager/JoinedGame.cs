using GameContents.Battle;
using GameContents.Battle.Controller;
using GameContents.Battle.Skills;
using GameContents.Live;
using MorvelCore.Network;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Vorn.Client.Network;
using Vorn.Client.Network.CGHandlers;

namespace Vorn.Client;

/// <summary>
/// The live game that the player has joined. It begins with the connection to the game server and is dropped when the player
/// leaves, so the next one finds nothing of it.
/// </summary>
public sealed class JoinedGame : IGameSession
{
    private const int NotCatchingUp = -1;

    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(5);

    private static readonly TimeSpan LongestFrame = TimeSpan.FromSeconds(0.5);

    private readonly BattleManager session;
    private int turnOfOthers = NotCatchingUp;
    private long pingTick;
    private long pingCheckTick;
    private long endRoundTicks;
    private bool isShopRefreshing;

    public JoinedGame(string nickname, BattleManager session)
    {
        this.session = session;
        Nickname = nickname;
        session.MakeNewItemController();
        session.MakeNewSkillLevelUpController();
        Replica = new GameReplica(nickname, session.CreateUnitEventHandler, TimeControl.Stopwatch) { OwnSkillChoice = new OwnSkillChoice(session.SkillLevelUpController!) };
    }

    /// <summary>The player's name in this game.</summary>
    public string Nickname { get; }

    /// <summary>Plays what the game server has released.</summary>
    public GameReplica Replica { get; }

    /// <summary>Set by the last message of the game.</summary>
    public bool ReceivedEndGame { get; set; }

    /// <summary>The player is on the way back to the start, and has been told why.</summary>
    public bool IsGivenUp { get; set; }

    /// <summary>The game server's verdict on the last round.</summary>
    public bool RoundWinByNetwork => Replica.Verdicts is [.., true];

    public bool PreviousRoundWinByNetwork => Replica.Verdicts is [.., true, _];

    /// <summary>The client plays by itself what it has missed. Nobody sees that.</summary>
    public bool IsCatchingUp => turnOfOthers != NotCatchingUp;

    // For the screen, which shows and forgets them

    public List<string> LeavedPlayerNicknames { get; } = [];

    public List<string> ReconnectedPlayerNicknames { get; } = [];

    public List<string> ReservedNotices { get; } = [];

    // Before the first round

    /// <summary>The own team, while heroes can still be changed.</summary>
    public List<PlayerGameData> AllyPlayers { get; private set; } = [];

    /// <summary>When the first round begins, by the game server's clock.</summary>
    public long TimeleftToStartTicks { get; private set; }

    public long ServerTimeTicks { get; private set; }

    private static long Now => TimeControl.Stopwatch.GetLocalNow().Ticks;

    public SessionSerializers MakeSerializers() => JsonSessions.HandledBy(new CGMessageHandler(this, session));

    public void SetAllyPlayers(List<PlayerGameData> allies, long startTicks, long serverTicks) =>
        (AllyPlayers, TimeleftToStartTicks, ServerTimeTicks) = (allies, startTicks, serverTicks);

    // Rounds

    /// <summary>Told after each turn that was played here: there all machines must be in the same state.</summary>
    public Action<Battle>? TurnPlayed { get; set; }

    /// <inheritdoc cref="GameReplica.Step"/>
    public ProcessActionResult? Step()
    {
        var result = Replica.Step();
        if (result is not (null or ProcessActionResult.TickPassed))
            TurnPlayed?.Invoke(Replica.Battle!);
        return result;
    }

    public void StartRound(GCProtocol.StartRound message)
    {
        // What was seen of the last round counts in the result, however much that was. A game's last round is added at its end.
        if (Replica.Game?.IsRoundOfResult() == true)
            BattleAssetData.AddBattleData();
        Replica.Process(message);
        turnOfOthers = NotCatchingUp;
        isShopRefreshing = false; // those offers belonged to the last round
        session.ShowRound(this);
    }

    /// <returns>Whether the player can take part in the running round.</returns>
    public bool Return(GCProtocol.ReconnectGameResponse message)
    {
        Replica.Process(message);
        endRoundTicks = Now - message.ElapsedSeconds * TimeSpan.TicksPerSecond;
        turnOfOthers = !message.ImmediateParticipation ? NotCatchingUp : message.HistoryFollows ? message.Turn : Replica.ReleasedTurn;
        session.ShowRound(this);
        return message.ImmediateParticipation;
    }

    /// <summary>After all that has happened since the round began has come, the client stands where the others are.</summary>
    /// <returns>Whether it has just got there.</returns>
    public bool CatchUp()
    {
        if (!IsCatchingUp)
            return false;

        while (Step() is not null)
        {
        }

        if (Replica.Battle is { State: BattleState.Playing } battle && battle.CurrentTurn < turnOfOthers)
            return false;

        turnOfOthers = NotCatchingUp;
        session.ShowRound(this);
        return true;
    }

    public void EndRound(GCProtocol.EndRound message)
    {
        endRoundTicks = Now - message.ElapsedSeconds * TimeSpan.TicksPerSecond;
        Replica.Process(message);
    }

    /// <summary>By the game server's clock: there the next round begins.</summary>
    public double GetSecondsSinceRoundEnd() => new TimeSpan(Now - endRoundTicks).TotalSeconds;

    // The shop

    /// <summary>False while new offers are on their way: on a slow line the player would pay for some that nobody ever sees.</summary>
    public bool BeginShopRefresh()
    {
        var isFirst = !isShopRefreshing;
        isShopRefreshing = true;
        return isFirst;
    }

    public void EndShopRefresh() => isShopRefreshing = false;

    // The connection

    /// <summary>Called on a thread of the network; everything else here belongs to the main thread.</summary>
    public void SetReceivedPing() => Volatile.Write(ref pingTick, Now);

    /// <summary>Asked in every frame of a battle. After a gap the silence counts anew: the machine stood still, or the player waited for the others.</summary>
    public bool CheckPingTooLate()
    {
        var (now, before) = (Now, pingCheckTick);
        pingCheckTick = now;
        if (Volatile.Read(ref pingTick) == 0)
            return false;

        if (before != 0 && new TimeSpan(now - before) > LongestFrame)
            SetReceivedPing();
        return new TimeSpan(now - Volatile.Read(ref pingTick)) > LongestSilence;
    }
}

/// <summary>
/// The player is asked here, but the hero learns only what comes back from the game server: else it would know it some turns
/// earlier than on the other machines.
/// </summary>
internal sealed class OwnSkillChoice(ISkillLevelUpController screen) : ISkillLevelUpController
{
    private const int NoSkill = -1;

    private int learned = NoSkill;

    public void AskLevelUp(List<Skill> candidates) => screen.AskLevelUp(candidates);

    public int GetLevelUpSkill(int turn) => learned;

    public void SetLevelUpSkill(int skill, int turn) => learned = skill;

    public void ResetLevelUpSkill(int skill, int turn) => learned = NoSkill;

    public bool IsChoosingSkill() => screen.IsChoosingSkill();
}
