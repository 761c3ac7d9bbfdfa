using SkiaSharp;
using Vorn.Engine.Puppets;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>The puppet of a unit.</summary>
public sealed class UnitFigure(Puppet puppet, float size) : FieldObject
{
    public Puppet Puppet { get; } = puppet;

    public float Opacity { get; set; } = 1;

    protected override void OnEveryFrame() => Puppet.Step(Game.Clocks.DeltaTime);

    protected internal override void Render(SKCanvas canvas)
    {
        canvas.Scale(size, -size);
        Puppet.Draw(canvas);
    }
}
