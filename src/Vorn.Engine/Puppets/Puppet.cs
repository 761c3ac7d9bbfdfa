using System.Numerics;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Puppets;

/// <summary>A hero or monster with moving parts. Its origin is the ground point between its feet; it looks to the right.</summary>
public sealed class Puppet
{
    private const int GlowSteps = 8;

    private static readonly SKSamplingOptions Linear = new(SKFilterMode.Linear);
    private static readonly SKPaint PlaceholderPaint = new() { Color = new SKColor(0xff, 0x4f, 0xd8) };
    private static readonly SKColorFilter[] Glows = [.. Enumerable.Range(1, GlowSteps).Select(static step => Lighten((float)step / GlowSteps))];

    private static int created;

    private readonly PuppetStore store;
    private readonly SKPaint paint = new() { IsAntialias = false }; // the parts have soft edges of their own
    private PuppetFigure? figure;
    private readonly PictureMixer mixer = new();
    private Matrix3x2[] matrices = [];
    private int[] pictures = [];

    public Puppet(string skeleton, string skin = PuppetStore.DefaultSkin, PuppetStore? store = null)
    {
        this.store = store ?? PuppetStore.Game;
        Skeleton = skeleton;
        Skin = skin;
        figure = this.store.Get(skeleton, skin);
        Track.Phase = Interlocked.Increment(ref created) * 0.618f % 1; // neighbours are far apart, and it never repeats
    }

    /// <summary>Whatever it does, the figure stays inside of this, from its ground point.</summary>
    public static SKRect Reach { get; } = new(-480, -720, 480, 200);

    /// <summary>For tests, which have none: the card turns the parts itself.</summary>
    internal bool DrawsAsOnGraphicsCard { get; set; }

    public string Skeleton { get; }

    public string Skin { get; private set; }

    /// <summary>What the puppet plays.</summary>
    public PuppetTrack Track { get; } = new();

    /// <summary>How fast its time passes.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Every colour is multiplied by this one; white changes nothing.</summary>
    public SKColor Tint
    {
        get;
        set
        {
            field = value;
            SetColourFilter();
        }
    } = SKColors.White;

    public bool IsGrey
    {
        get;
        set
        {
            field = value;
            SetColourFilter();
        }
    }

    /// <summary>How far all colours are on their way to white, 0 to 1: a blow that lands is seen by it.</summary>
    public float Glow
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            SetColourFilter();
        }
    }

    /// <summary>0 to 1.</summary>
    public float Opacity
    {
        get => paint.Color.Alpha / 255f;
        set => paint.Color = SKColors.White.WithAlpha((byte)(Math.Clamp(value, 0, 1) * 255));
    }

    /// <summary>Whether a draw shows the figure (or, for a missing one, its placeholder) and not yet nothing.</summary>
    public bool IsReady => figure?.IsReady ?? true;

    /// <summary>The puppet's own version of the motion, else the one that all share; null when there is none.</summary>
    public PuppetMotion? FindMotion(string name) => store.Motions.Find(Skeleton, name);

    public PuppetEntry Play(string motion, bool loops = false, Action? completed = null) => Track.Set(FindOrReport(motion), loops, completed);

    public PuppetEntry Queue(string motion, bool loops = false, float delay = 0, Action? completed = null)
        => Track.Queue(FindOrReport(motion), loops, delay, completed);

    /// <summary>False, and nothing changes, when the figure has no such skin.</summary>
    public bool SetSkin(string skin)
    {
        if (skin == Skin)
            return true;
        if (!store.HasSkin(Skeleton, skin))
            return false;
        Skin = skin;
        figure = store.Get(Skeleton, skin);
        return true;
    }

    public void Step(float seconds) => Track.Step(seconds * TimeScale);

    public void Draw(SKCanvas canvas)
    {
        if (figure is null || figure.IsBroken)
        {
            canvas.DrawOval(0, -190, 90, 190, PlaceholderPaint);
            return;
        }

        var screen = canvas.TotalMatrix;
        var scale = MathF.Sqrt(MathF.Abs(screen.ScaleX * screen.ScaleY - screen.SkewX * screen.SkewY));
        if (figure.AtlasFor(scale) is not { } atlas)
            return;

        var rig = figure.Rig;
        if (matrices.Length != rig.SlotCount)
            (matrices, pictures) = (new Matrix3x2[rig.SlotCount], new int[rig.PartCount]);
        rig.Solve(Track.Sample(figure), matrices);

        var origin = Matrix3x2.CreateTranslation(-PuppetRig.CentreX, -PuppetRig.GroundY)
            * new Matrix3x2(screen.ScaleX, screen.SkewY, screen.SkewX, screen.ScaleY, screen.TransX, screen.TransY);
        var parts = matrices.AsSpan(PuppetRig.FirstPart);
        for (var i = 0; i < parts.Length; i++)
        {
            parts[i] *= origin;
            pictures[i] = i;
        }

        if (Track.HasClosedEyes && rig.HeadSlot >= PuppetRig.FirstPart)
            pictures[rig.HeadSlot - PuppetRig.FirstPart] = atlas.Sources.Length - 1;

        if (canvas.Context is null && !DrawsAsOnGraphicsCard)
            MixParts(canvas, atlas, parts);
        else
            DrawParts(canvas, atlas, parts);
    }

    /// <summary>PERF: six puppets take 2.5 ms of a frame this way; drawn part by part in memory they took 13. The finished figure is one picture, so a transparent or tinted one costs no more than that.</summary>
    private void MixParts(SKCanvas canvas, PuppetAtlas atlas, ReadOnlySpan<Matrix3x2> parts)
    {
        var box = SKRect.Empty;
        for (var i = 0; i < parts.Length; i++)
        {
            var part = PictureMixer.BoundsOf(atlas.Boxes[pictures[i]], parts[i]);
            box = i == 0 ? part : SKRect.Union(box, part);
        }

        if (!mixer.Begin(canvas, box))
            return;

        var unit = 1 / atlas.Scale;
        for (var i = 0; i < parts.Length; i++)
        {
            var (source, place) = (atlas.Sources[pictures[i]], atlas.Boxes[pictures[i]]);
            mixer.Add(atlas.Pixels, source, new Matrix3x2(unit, 0, 0, unit, place.Left - source.Left * unit, place.Top - source.Top * unit) * parts[i]);
        }

        mixer.Draw(canvas, paint);
    }

    private void DrawParts(SKCanvas canvas, PuppetAtlas atlas, ReadOnlySpan<Matrix3x2> parts)
    {
        canvas.Save();
        for (var i = 0; i < parts.Length; i++)
        {
            ref readonly var m = ref parts[i];
            canvas.SetMatrix(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
            canvas.DrawImage(atlas.Image, atlas.Sources[pictures[i]], atlas.Boxes[pictures[i]], Linear, paint);
        }

        canvas.Restore();
    }

    private PuppetMotion? FindOrReport(string name)
    {
        var motion = FindMotion(name);
        if (motion is null)
            Log.Error($"Puppet {Skeleton} has no animation {name}");
        return motion;
    }

    private static SKColorFilter Lighten(float share)
    {
        var kept = 1 - share;
        return SKColorFilter.CreateColorMatrix([kept, 0, 0, 0, share, 0, kept, 0, 0, share, 0, 0, kept, 0, share, 0, 0, 0, 1, 0]);
    }

    private void SetColourFilter()
    {
        var glow = (int)MathF.Round(Math.Clamp(Glow, 0, 1) * GlowSteps);
        paint.ColorFilter = glow > 0 ? Glows[glow - 1] : ColourFilters.Create(Tint, IsGrey); // the glow lasts a moment, so it may outshine the others
    }
}
