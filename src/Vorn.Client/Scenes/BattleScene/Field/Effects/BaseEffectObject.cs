namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>An effect that can be shown, hidden and layered. Hidden, it waits at its place of rest.</summary>
public abstract class BaseEffectObject : FieldObject
{
    public float InitX { get; set; }

    public float InitY { get; set; }

    public abstract void InvokeEffect();

    public abstract void Clear();

    public abstract void ChangeLayerOrder(int layerOrder);
}
