using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Tells which unit was tapped.</summary>
public sealed class UnitDataRaycastDetector : Component
{
    private Action<UnitHandler>? onDetectCallback;

    public void SetDetectCallback(Action<UnitHandler>? callback) => onDetectCallback = callback;

    private void Detect(UnitHandler unitHandler) => onDetectCallback?.Invoke(unitHandler);
}
