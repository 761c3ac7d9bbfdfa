using Vorn.Engine;

namespace Vorn.Client.Framework;

/// <summary>Removes its node by itself: after a while, or when it is switched on or off.</summary>
/// <param name="seconds">For the kinds that wait.</param>
public sealed class ZandorArenaDestroyTimer(ZandorArenaDestroyTimer.E_DestroyType destroyType, float seconds = 0) : Component
{
    public enum E_DestroyType
    {
        None,

        /// <summary>Stays when the scene goes.</summary>
        Retain,
        Time,
        Enable,
        EnableTime,
        Disable,
    }

    protected override void Created()
    {
        if (destroyType == E_DestroyType.Retain)
            SceneBase.GetDontDestroyPopupCanvas().Add(Node);
        else if (destroyType == E_DestroyType.Time)
            DestroyLater();
    }

    protected override void Enabled()
    {
        if (destroyType == E_DestroyType.Enable)
            Node.Destroy();
        else if (destroyType == E_DestroyType.EnableTime)
            DestroyLater();
    }

    protected override void Disabled()
    {
        if (destroyType == E_DestroyType.Disable)
            Node.Destroy();
    }

    private void DestroyLater() => JinterCoroutineTime.StartCoroutine(seconds, _ => Node.Destroy());
}
