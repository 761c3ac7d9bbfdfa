/*
 * Steps one emitter by the game's DeltaTime on every frame and draws it, reporting the emitter's
 * own Reach as the drawn box.
 */
using SkiaSharp;
using Vorn.Engine.Particles;

namespace Vorn.Engine.Widgets;

/// <summary>A source of particles in the picture.</summary>
public class ParticleNode(ParticleStyle style, int capacity = 64) : Node
{
    public ParticleEmitter Emitter { get; } = new(style, capacity);

    protected override void OnEveryFrame() => Emitter.Step(Game.Clocks.DeltaTime);

    protected override SKRect DrawnBox => Emitter.Reach;

    protected override void Draw(SKCanvas canvas) => Emitter.Draw(canvas);
}
