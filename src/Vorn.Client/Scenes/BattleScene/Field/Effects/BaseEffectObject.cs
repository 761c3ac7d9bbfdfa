using System.Numerics;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>An effect that can be shown, hidden and layered. Hidden, it waits at its place of rest.</summary>
public abstract class BaseEffectObject : FieldObject
{
    private FieldObject? followed;

    protected BaseEffectObject() => Active = false;

    public float InitX { get; init; }

    public float InitY { get; init; }

    /// <summary>The size at rest; flights mirror the object, and a change of parent stretches it.</summary>
    public float InitScale { get; init; } = 1;

    public abstract void InvokeEffect();

    public abstract void Clear();

    public abstract void ChangeLayerOrder(int layerOrder);

    /// <summary>Stays with the body until it is cleared: a victim may be thrown about meanwhile.</summary>
    public void Follow(FieldObject? body)
    {
        followed = body;
        ScenePosition = body?.ScenePosition ?? default;
    }

    protected override void OnEveryFrame()
    {
        if (followed is { } body)
            ScenePosition = body.ScenePosition;
    }

    protected void Rest()
    {
        followed = null;
        Active = false;
        Position = new Vector2(InitX, InitY);
        Rotation = 0;
        Scale = new Vector2(InitScale);
    }
}
