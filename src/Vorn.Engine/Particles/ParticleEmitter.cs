using SkiaSharp;

namespace Vorn.Engine.Particles;

/// <summary>Throws particles of one kind, all at once or in a stream.</summary>
public sealed class ParticleEmitter
{
    private static readonly SKSamplingOptions Linear = new(SKFilterMode.Linear);
    private static readonly SKPaint Covering = new();
    private static readonly SKPaint Glowing = new() { BlendMode = SKBlendMode.Plus };

    private readonly ParticleStyle style;
    private readonly EffectAtlas atlas;
    private readonly SKRect[] pictures;
    private readonly Particle[] particles;

    // Drawn as whole arrays: dead particles show an empty piece of the atlas. Their matrix stays a valid one, because a
    // matrix that cannot be inverted makes the drawing stop there.
    private readonly SKRect[] sources;
    private readonly SKRotationScaleMatrix[] places;
    private readonly SKColor[] colours;

    private int next;
    private float due;

    /// <param name="capacity">Most particles at a time; the oldest make room.</param>
    public ParticleEmitter(ParticleStyle style, int capacity = 64, EffectAtlas? atlas = null)
    {
        this.style = style;
        this.atlas = atlas ?? EffectAtlas.Game;
        pictures = [.. style.Pictures.Select(this.atlas.Find)];
        particles = new Particle[capacity];
        sources = new SKRect[capacity];
        places = new SKRotationScaleMatrix[capacity];
        colours = new SKColor[capacity];
        Clear();
    }

    /// <summary>The box around all particles, from the emitter.</summary>
    public SKRect Reach
    {
        get
        {
            var reach = SKRect.Empty;
            foreach (ref readonly var one in particles.AsSpan())
            {
                var half = one.Size * MathF.Max(1, style.Growth);
                if (one.Age < one.Life)
                    reach.Union(new SKRect(one.X - half, one.Y - half, one.X + half, one.Y + half));
            }

            return reach;
        }
    }

    /// <summary>Particles thrown in a second.</summary>
    public float Rate { get; set; }

    /// <summary>Where new particles start. Those in flight don't follow, so a source that moves leaves a trail.</summary>
    public SKPoint Origin { get; set; }

    /// <summary>New particles fly the other way, left and right exchanged.</summary>
    public bool IsMirrored { get; set; }

    /// <summary>Nothing to be seen any more.</summary>
    public bool IsEmpty { get; private set; } = true;

    public void Burst(int count)
    {
        for (var i = 0; i < count; i++)
            Throw();
    }

    /// <summary>Removes all particles at once.</summary>
    public void Clear()
    {
        Array.Clear(particles);
        Array.Clear(sources);
        Array.Fill(places, SKRotationScaleMatrix.CreateIdentity());
        IsEmpty = true;
    }

    public void Step(float seconds)
    {
        due += Rate * seconds;
        for (; due >= 1; due--)
            Throw();
        if (IsEmpty)
            return;

        IsEmpty = true;
        var kept = MathF.Max(0, 1 - style.Drag * seconds);
        for (var i = 0; i < particles.Length; i++)
        {
            ref var one = ref particles[i];
            if (one.Age >= one.Life)
            {
                sources[i] = default;
                continue;
            }

            IsEmpty = false;
            one.Age += seconds;
            one.SpeedX *= kept;
            one.SpeedY = one.SpeedY * kept + style.Gravity * seconds;
            one.X += one.SpeedX * seconds;
            one.Y += one.SpeedY * seconds;
            one.Angle += one.Spin * seconds;
            Show(i);
        }
    }

    public void Draw(SKCanvas canvas)
    {
        if (!IsEmpty && atlas.Image is { } image)
            canvas.DrawAtlas(image, sources, places, colours, SKBlendMode.Modulate, Linear, style.Glows ? Glowing : Covering);
    }

    private static SKColor Mix(SKColor from, SKColor to, float share, float alpha) => new(
        (byte)(from.Red + (to.Red - from.Red) * share),
        (byte)(from.Green + (to.Green - from.Green) * share),
        (byte)(from.Blue + (to.Blue - from.Blue) * share),
        (byte)((from.Alpha + (to.Alpha - from.Alpha) * share) * alpha));

    private void Throw()
    {
        var speed = style.Speed.Pick(Next());
        var (sin, cos) = MathF.SinCos(style.Direction.Pick(Next()) * MathF.PI / 180);
        var (placeSin, placeCos) = MathF.SinCos(Next() * 2 * MathF.PI);
        var distance = MathF.Sqrt(Next()) / 2;
        particles[next] = new Particle
        {
            Life = style.Life.Pick(Next()),
            X = Origin.X + placeCos * distance * style.Area.Width,
            Y = Origin.Y + placeSin * distance * style.Area.Height,
            SpeedX = IsMirrored ? -speed * cos : speed * cos,
            SpeedY = speed * sin,
            Size = style.Size.Pick(Next()),
            Angle = style.Angle.Pick(Next()),
            Spin = style.Spin.Pick(Next()),
        };
        sources[next] = pictures[(int)(Next() * pictures.Length)];
        Show(next);
        next = (next + 1) % particles.Length;
        IsEmpty = false;
    }

    private void Show(int index)
    {
        ref readonly var one = ref particles[index];
        var share = MathF.Min(1, one.Age / one.Life);
        var scale = one.Size * (1 + (style.Growth - 1) * share) / EffectAtlas.Cell;
        places[index] = SKRotationScaleMatrix.CreateDegrees(scale, one.Angle, one.X, one.Y, EffectAtlas.Cell / 2f, EffectAtlas.Cell / 2f);
        colours[index] = Mix(style.Colour, style.EndColour, share, style.FadeIn > 0 ? MathF.Min(1, share / style.FadeIn) : 1);
    }

    /// <summary>Only for the eye: nothing that counts in a battle may depend on it.</summary>
    private static float Next() => Random.Shared.NextSingle();

    private struct Particle
    {
        public float Age;
        public float Life;
        public float X;
        public float Y;
        public float SpeedX;
        public float SpeedY;
        public float Size;
        public float Angle;
        public float Spin;
    }
}
