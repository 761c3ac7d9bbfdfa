/*
 * Shows one still picture, centred on the object's place, from InvokeEffect until Clear.
 */
using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>An effect that is a single picture.</summary>
public sealed class SpriteEffectObject(Sprite sprite, float size, int addLayerOrder = 1) : BaseEffectObject
{
    public override void InvokeEffect() => Active = true;

    public override void Clear() => Rest();

    public override void ChangeLayerOrder(int layerOrder) => SortingOrder = layerOrder + addLayerOrder;

    protected internal override void Render(SKCanvas canvas)
    {
        // The field counts y upwards and pictures downwards, so y is turned; a size of 40 then
        // reaches from -20 to 20 around the middle.
        canvas.Scale(FieldParticles.Unit, -FieldParticles.Unit);
        sprite.Draw(canvas, SKRect.Create(-size / 2, -size / 2, size, size));
    }
}
