using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// Paces what is shown: timed steps run one after the other, and the battle goes on when the last of them has ended and
/// nothing else holds it.
/// </summary>
public sealed class BattleTimeline(BattleUnits units)
{
    private readonly List<EventCallback> eventCallbacks = [];
    private State state = State.WaitTurn;
    private double stepStart;
    private int animationStack;

    private enum State { WaitTurn, RaceTurn, WaitSkillAction, NextSkillAction }

    /// <summary>Turns that the game server has released and that are not played yet, 2 at most.</summary>
    public int ReceivedStartTurnAndNotStartedTurn { get; set; }

    public bool HasSteps => eventCallbacks.Count > 0;

    /// <summary>Something has to be seen to its end.</summary>
    public bool IsWaiting => HasSteps || state == State.WaitSkillAction;

    /// <summary>The next thing that has happened is to be shown.</summary>
    public bool IsShowing => state == State.NextSkillAction;

    private static double Now => Game.Current.Clocks.UnscaledTime;

    // Whose turn it is to go on

    public void StartRaceTurn() => ChangeState(State.RaceTurn);

    /// <summary>Everything was shown.</summary>
    public void EndShow() => ChangeState(State.WaitTurn);

    public void Wait() => ChangeState(State.WaitSkillAction);

    public void GoOn() => ChangeState(State.NextSkillAction);

    public void IncreaseAnimationStack() => animationStack++;

    public void DecreaseAnimationStack() => animationStack--;

    public void ClearAnimationStack() => animationStack = 0;

    /// <summary>Goes on when nothing that has to be seen to its end still runs.</summary>
    public void InvokeNextSkillAction()
    {
        if (animationStack < 1 && state == State.WaitSkillAction)
            GoOn();
    }

    private void ChangeState(State state)
    {
        if (this.state == state)
            return;

        Log.Trace($"[{this.state}] -> [{state}]");
        this.state = state;
    }

    // Steps

    public void AddEventCallback(EventCallback eventCallback) => eventCallbacks.Add(eventCallback);

    /// <param name="playTime">In milliseconds.</param>
    public void AddEventCallback(int playTime, Action? start, Action end) => AddEventCallback(new EventCallback(playTime, start, end));

    public void ClearCallbacks()
    {
        eventCallbacks.Clear();
        stepStart = Now;
    }

    public void ExecuteEventCallbacks()
    {
        if (eventCallbacks.Count == 0)
            return;

        var now = Now;
        var head = eventCallbacks[0];
        if (!head.StartCallbackExecuted)
        {
            stepStart = now;
            head.ExecuteStartCallback();
        }

        var (duration, speed) = Hasten(head.PlayTime, ReceivedStartTurnAndNotStartedTurn, UIManager.IsDoubleSpeed());
        if (UnitHandler.SetSpeed(speed))
            ChangeAllAnimations(speed);
        if (duration >= (int)((now - stepStart) * 1000))
            return;

        stepStart = now;
        eventCallbacks.RemoveAt(0);
        try
        {
            head.ExecuteEndCallback();
        }
        catch
        {
            // The step would have let the battle go on. What it failed to show is lost, the battle is not.
            animationStack = 0;
            GoOn();
            throw;
        }
    }

    /// <summary>Whoever lags behind the game server hurries, whatever the player chose.</summary>
    /// <param name="waitingTurns">Turns that the server has released already.</param>
    internal static (int Duration, float Speed) Hasten(int playTime, int waitingTurns, bool isDoubleSpeed) => (waitingTurns, isDoubleSpeed) switch
    {
        ( >= 2, _) => ((int)(playTime * 0.25f), 4),
        (1, _) => ((int)(playTime * 0.5f), 2),
        (_, true) => ((int)(playTime / 1.5f), 1.5f),
        _ => (playTime, 1),
    };

    private void ChangeAllAnimations(float speed)
    {
        foreach (var unitData in units.Allies)
            unitData.GetUnitHandler().ChangeCurrentAnimationsSpeed(speed);
        foreach (var unitData in units.Enemies)
            unitData.GetUnitHandler().ChangeCurrentAnimationsSpeed(speed);
    }
}
