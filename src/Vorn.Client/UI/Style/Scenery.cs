using SkiaSharp;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Pictures;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>A painted background. It is wider than the screen, so that it can be moved and brought nearer.</summary>
public sealed class Scenery : Picture
{
    private const float PaintedWidth = 1600;

    private bool isLayer;

    /// <param name="y">Of its upper edge; the middle stays in the middle.</param>
    public Scenery(string name, float zoom = 1, float y = 0) : this(Sprites.Get("backgrounds", name), zoom, y)
    {
    }

    private Scenery(Sprite painting, float zoom, float y) : base(painting)
    {
        this.At((Game.SurfaceWidth - PaintedWidth * zoom) / 2, y, PaintedWidth * zoom, Game.SurfaceHeight * zoom);
        BlocksPointer = true;
    }

    /// <summary>A layer alone is full of holes.</summary>
    protected override bool IsOpaque => !isLayer && Sprite!.IsReady;

    /// <summary>Has the painting loaded before it is seen. True once it is there.</summary>
    public bool Prepare()
    {
        if (Sprite!.IsReady)
            return true;

        Sprite.Prepare(new SKSize(Width, Height));
        return false;
    }

    /// <summary>One layer alone, to stand before something that moves.</summary>
    public static Scenery Layer(string name, string layer) => new(Sprites.Get("backgrounds", name, layer), 1, 0) { BlocksPointer = false, isLayer = true };
}

/// <summary>The picture of the title: the heroes look into a sun whose light turns slowly.</summary>
public sealed class TitleScenery : Node
{
    private readonly Scenery painting = new("boot");
    private readonly Scenery heroes = Scenery.Layer("boot", "ground");
    private readonly Node light;

    public TitleScenery()
    {
        this.Stretched();
        light = new Node { new SunRays(640, 430, 720), heroes }.Stretched();
        light.Alpha = 0;
        Add(painting);
        Add(light);
    }

    public bool IsReady => painting.Prepare();

    protected override void OnEveryFrame()
    {
        if (light.Alpha == 0 && painting.Prepare() && heroes.Prepare())
            this.Play(light.FadeTo(1, 0.5f), unscaled: true);
    }
}

/// <summary>Darkness that grows from one edge to the other, so that texts and buttons stand out.</summary>
public sealed class Shade : Node
{
    private readonly SKPaint paint;

    /// <param name="from">Where nothing is dark yet.</param>
    /// <param name="to">Where it is darkest; above <paramref name="from"/> it darkens upwards.</param>
    public Shade(float from, float to, SKColor darkest)
    {
        var top = Math.Min(from, to);
        this.At(0, top, Game.SurfaceWidth, Math.Abs(to - from));
        IgnoresPointer = true;
        paint = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(
                new SKPoint(0, from - top), new SKPoint(0, to - top), [darkest.WithAlpha(0), darkest], null, SKShaderTileMode.Clamp),
        };
    }

    protected override void Draw(SKCanvas canvas) => canvas.DrawRect(0, 0, Width, Height, paint);

    protected override void OnDestroyed() => paint.Dispose();
}
