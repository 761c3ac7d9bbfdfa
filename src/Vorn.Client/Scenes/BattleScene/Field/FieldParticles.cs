using System.Numerics;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field.Effects;
using Vorn.Engine.Particles;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>
/// All particles in the air. They belong to the battlefield and not to what threw them, so that a trail stays behind its
/// shot; and one source for each kind makes any number of effects cheap to draw.
/// </summary>
public sealed class FieldParticles : FieldObject
{
    /// <summary>Particles are described in hundredths of a step, downwards, like the pictures of effects.</summary>
    public const float Unit = 0.01f;

    private const int Capacity = 96;

    private readonly Dictionary<(string Style, SKColor Colour), ParticleEmitter> emitters = [];
    private readonly List<ParticleEmitter> inOrder = [];

    public FieldParticles() => SortingOrder = 90;

    /// <param name="colour">White leaves the style's own colours.</param>
    public void Throw(string style, SKColor colour, int count, Vector2 place, bool isMirrored)
    {
        if (!emitters.TryGetValue((style, colour), out var emitter))
        {
            emitter = new ParticleEmitter(Tint(FieldEffects.Instance.StyleOf(style), colour), Capacity);
            emitters.Add((style, colour), emitter);
            inOrder.Add(emitter);
        }

        emitter.Origin = new SKPoint(place.X / Unit, -place.Y / Unit);
        emitter.IsMirrored = isMirrored;
        emitter.Burst(count);
    }

    protected override void OnEveryFrame()
    {
        for (var i = 0; i < inOrder.Count; i++)
            inOrder[i].Step(Game.Clocks.DeltaTime);
    }

    protected internal override void Render(SKCanvas canvas)
    {
        canvas.Scale(Unit, -Unit);
        for (var i = 0; i < inOrder.Count; i++)
            inOrder[i].Draw(canvas);
    }

    private static ParticleStyle Tint(ParticleStyle style, SKColor colour) =>
        colour == SKColors.White ? style : style with { Colour = Multiply(style.Colour, colour), EndColour = Multiply(style.EndColour, colour) };

    private static SKColor Multiply(SKColor one, SKColor other) =>
        new((byte)(one.Red * other.Red / 255), (byte)(one.Green * other.Green / 255), (byte)(one.Blue * other.Blue / 255), one.Alpha);
}
