/*
 * Turns a press on the battlefield's node into a call with the unit found there; a press that
 * meets no unit does nothing, and a later callback replaces the earlier one.
 */
using MorvelUtils.Log;
using Vorn.Engine;
using Vorn.Engine.Input;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Tells which unit was tapped. What lies over the battlefield keeps taps from it.</summary>
public sealed class UnitDataRaycastDetector : Component
{
    private Action<UnitHandler>? onDetectCallback;

    public void SetDetectCallback(Action<UnitHandler>? callback) => onDetectCallback = callback;

    protected override void Created() => Node.Pointer.Pressed = OnPressed;

    private void OnPressed(PointerArgs args)
    {
        // The cast demands that this component sits on a MainLayer.
        if (((MainLayer)Node).FindUnit(args.Position) is not { } unitHandler)
            return;

        Log.Trace($"UnitDataRaycastDetector : {unitHandler.Node.Name}");
        onDetectCallback?.Invoke(unitHandler);
    }
}
