using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>The timed steps, one after the other.</summary>
public abstract partial class BaseBattleScene
{
    private readonly List<EventCallback> eventCallbacks = [];
    private long previousExecutedEventCallbackTick;

    protected void AddEventCallback(EventCallback eventCallback) => eventCallbacks.Add(eventCallback);

    private void AddEventCallback(int playTime, Action? start, Action end) => eventCallbacks.Add(new EventCallback(playTime, start, end));

    protected void PrepareCallbacks() => previousExecutedEventCallbackTick = Game.Clocks.UtcNow.Ticks;

    protected void ClearCallbacks()
    {
        eventCallbacks.Clear();
        PrepareCallbacks();
    }

    private void ExecuteEventCallbacks()
    {
        if (eventCallbacks.Count == 0 || previousExecutedEventCallbackTick == 0)
            return;

        var now = Game.Clocks.UtcNow.Ticks;
        var head = eventCallbacks[0];
        if (!head.StartCallbackExecuted)
        {
            previousExecutedEventCallbackTick = now;
            head.ExecuteStartCallback();
        }

        var (duration, speed) = Hasten(head.PlayTime, ReceivedStartTurnAndNotStartedTurn, Hud.IsDoubleSpeed);
        if (UnitHandler.SetSpeed(speed))
            ChangeAllAnimations(speed);
        if (duration >= (now - previousExecutedEventCallbackTick) / TimeSpan.TicksPerMillisecond)
            return;

        previousExecutedEventCallbackTick = now;
        eventCallbacks.RemoveAt(0);
        try
        {
            head.ExecuteEndCallback();
        }
        catch
        {
            // The step would have let the battle go on. What it failed to show is lost, the battle is not.
            animationStack = 0;
            ChangeState(State.NextSkillAction);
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
        foreach (var unitData in AllyDatas)
            unitData.GetUnitHandler().ChangeCurrentAnimationsSpeed(speed);
        foreach (var unitData in EnemyDatas)
            unitData.GetUnitHandler().ChangeCurrentAnimationsSpeed(speed);
    }

    private void IncreaseAnimationStack() => animationStack++;

    private void DecreaseAnimationStack() => animationStack--;

    /// <summary>Goes on when nothing that has to be seen to its end still runs.</summary>
    private void InvokeNextSkillAction()
    {
        if (animationStack < 1 && state == State.WaitSkillAction)
            ChangeState(State.NextSkillAction);
    }
}
