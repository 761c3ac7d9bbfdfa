using SkiaSharp;
using Vorn.Engine.Puppets;

namespace Vorn.Engine.Widgets;

/// <summary>Effects in the picture. Added to a puppet, they show around it.</summary>
public class EffectNode : Node
{
    public EffectPuppet Effect { get; } = new();

    protected override void OnEveryFrame() => Effect.Step(Game.Clocks.DeltaTime);

    protected override SKRect DrawnBox => Puppet.Reach;

    protected override void Draw(SKCanvas canvas) => Effect.Draw(canvas);
}
