namespace Vorn.Client.Scenes.BattleScene;

/// <summary>One timed step of what is shown. The steps run one after the other.</summary>
/// <param name="playTime">In milliseconds, at normal speed.</param>
public sealed class EventCallback(int playTime, Action? startCallback, Action endCallback)
{
    public bool StartCallbackExecuted { get; private set; }

    public int PlayTime { get; } = playTime;

    public void ExecuteStartCallback()
    {
        StartCallbackExecuted = true;
        startCallback?.Invoke();
    }

    public void ExecuteEndCallback() => endCallback();
}
