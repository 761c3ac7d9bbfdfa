using SkiaSharp;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Pictures;

namespace Vorn.Client.Framework;

/// <summary>
/// The last picture of the old scene. It stays until the new one has its own pictures, and fades then. Who clicks meanwhile
/// means the old scene: often it is the second half of a double click.
/// </summary>
internal sealed class SceneCurtain : Node
{
    private const float LongestSeconds = 1.5f;
    private const float LongestAtStart = 10; // nobody has clicked yet and waits for an answer
    private const float FadeSeconds = 0.25f;

    private readonly SKImage picture;
    private readonly double latestEnd;
    private int frames;
    private bool isFading;

    private SceneCurtain(SKImage picture, float longest)
    {
        this.picture = picture;
        latestEnd = Game.Clocks.UnscaledTime + longest;
        Name = nameof(SceneCurtain);
        BlocksPointer = true;
        this.Stretched();
    }

    /// <summary>Nobody sees the new scene yet.</summary>
    public static bool IsDown => Game.Current.Overlay.Children.Any(static node => node is SceneCurtain { isFading: false });

    public static void Hang(bool isFirst)
    {
        var game = Game.Current;
        game.Overlay.Add(new SceneCurtain(game.TakePicture(), isFirst ? LongestAtStart : LongestSeconds));
    }

    protected override void OnEveryFrame()
    {
        // What the new scene lacks is known only after it was drawn.
        var isReady = ++frames > 2 && LoadQueue.Shared.IsIdle;
        if (isFading || (!isReady && Game.Clocks.UnscaledTime < latestEnd))
            return;

        isFading = IgnoresPointer = true;
        Game.Pointer.Introduce(Game.Root, isUnasked: false);
        this.Play(this.FadeTo(0, FadeSeconds, Ease.Linear), Destroy, unscaled: true);
    }

    protected override bool CanFade => true;

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(DrawnAlpha * 255)) };
        canvas.DrawImage(picture, SKRect.Create(Width, Height), new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    protected override void OnDestroyed() => picture.Dispose();
}
