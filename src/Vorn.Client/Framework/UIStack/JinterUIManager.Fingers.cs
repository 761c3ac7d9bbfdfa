using System.Numerics;
using MorvelUtils.Log;

namespace Vorn.Client.Framework;

/// <summary>The finger that guides new players. It can be reserved for screens that are not open yet.</summary>
public sealed partial class JinterUIManager
{
    private readonly List<PointIndication> reservedPointIndications = [];
    private ZandorArenaFigerPoint? currentFingerPoint;

    /// <summary>Once for each screen, however often the way there is shown.</summary>
    public static void ReservePointIndication(PointIndication pointIndication)
    {
        if (!Instance.reservedPointIndications.Contains(pointIndication))
            Instance.reservedPointIndications.Add(pointIndication);
    }

    /// <summary>A new finger; whoever reads this places it.</summary>
    public static ZandorArenaFigerPoint CurrentFingerPoint
    {
        get
        {
            RemoveCurrentFingerPoint();
            return Instance.currentFingerPoint = ZandorArenaFigerPoint.Instantiate();
        }
    }

    /// <summary>None while something lies over what it points at.</summary>
    public static Vector2? FingerTip => Instance.currentFingerPoint is { Alpha: > 0 } finger ? finger.Position : null;

    /// <summary>A finger leads the player somewhere, and nothing else should.</summary>
    public static bool IsPointing => Instance.currentFingerPoint is not null || Instance.reservedPointIndications.Count > 0;

    /// <summary>Asked by features that place the finger themselves.</summary>
    public static Action<PointIndicationDynamicType>? DynamicIndication { get; set; }

    internal static void ShowFingerPointIfReserved(UIItem item)
    {
        var reserved = Instance.reservedPointIndications;
        if (reserved.Count == 0 || item is ZandorArenaFigerPoint)
            return;

        var next = reserved[0];
        var name = item.GetType().Name;
        if (item.UIType == UIType.Popup && next.UiName != name)
            return; // news on the way; the way is the same afterwards

        reserved.RemoveAt(0);
        string outcome;
        if (next.UiName != name)
        {
            outcome = "] Point Indication cancelled by open ui ";
        }
        else if (!item.IsFingerPointShowConditionSatisfied())
        {
            outcome = "] Point Indication cancelled by condition invalid ";
        }
        else
        {
            item.SetShowingFinger();
            if (next.Type == PointIndicationType.Static)
                CurrentFingerPoint.Setup(next.TransformEnum);
            else
                DynamicIndication?.Invoke(next.DynamicType);
            if (item.UIType == UIType.Popup)
                Instance.currentFingerPoint?.StandOver(item);
            return;
        }

        Log.Trace($"[{next.UiName}{outcome}{name}");
        RemoveCurrentFingerPoint();
        reserved.Clear();
    }

    public static void RemoveCurrentFingerPoint()
    {
        if (Instance.currentFingerPoint is not { } finger)
            return;

        Instance.currentFingerPoint = null;
        foreach (var container in Instance.absoluteContainers)
            container.Remove(finger);
        finger.Dispose();
    }
}
