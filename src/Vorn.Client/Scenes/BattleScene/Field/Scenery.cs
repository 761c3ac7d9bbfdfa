using System.Numerics;
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>
/// What lies behind the fight. The ground moves with the fighters and the sky hardly at all, which gives the field its depth.
/// PERF: while the camera stands still, all of it is one finished picture; drawn from its layers it takes five times as long.
/// </summary>
[ProgramWide]
public sealed class Scenery(string name, BattleCamera camera) : Node
{
    /// <summary>Of the ground, seen from the farthest point.</summary>
    public const float GroundWidth = 1600 * Enlarged;

    /// <summary>The drawing is made a little larger, so that its ground reaches down to the screen's lower edge.</summary>
    private const float Enlarged = 1.2f;

    private const float Lifted = 138;

    /// <summary>How much of the camera's moves the sky takes part in.</summary>
    private const float FarShare = 0.35f;

    /// <summary>Room around the finished picture, for when the ground shakes.</summary>
    private const int Margin = 12;

    /// <summary>Frames until a new size gets pictures of its own: a window that is being dragged passes by many, and each takes 32 MB while it is drawn.</summary>
    private const int Patience = 12;

    private static readonly SKSize Drawing = new(GroundWidth, 720 * Enlarged);
    private static readonly string[][] Groups = [["sky", "far"], ["mid", "ground", "front"]];

    /// <summary>Of every scenery seen so far: each round is a scene of its own and must not load them again.</summary>
    private static readonly Dictionary<(string Name, float Scale), SKImage[]> Pictures = [];

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    private static readonly SKPaint Opaque = new() { BlendMode = SKBlendMode.Src };

    private SKBitmap? finished;
    private SKImage? finishedPicture;
    private (float X, float Size, float Scale) seen;
    private bool isFinished;
    private (float Scale, int Frames) wanted;

    /// <summary>Whether a draw shows the scenery and not yet only its colour.</summary>
    public bool IsReady => Pictures.ContainsKey((name, Game.Scale));

    /// <summary>It was to be seen, and wasn't there yet.</summary>
    public bool IsLoading { get; private set; }

    protected override void Draw(SKCanvas canvas)
    {
        IsLoading = false;
        if (Load(Game.Scale) is not { } layers)
        {
            var former = FindFormer();
            IsLoading = former is null;
            if (former is null)
                canvas.DrawColor(Colours.Plum);
            else
                Compose(canvas, former, camera.Offset); // the window has another size: soft for a moment
            return;
        }

        var view = (camera.X, camera.OrthographicSize, Game.Scale);
        if (view != seen)
        {
            seen = view;
            isFinished = false;
            Compose(canvas, layers, camera.Offset);
            return;
        }

        if (canvas.Context is not null)
        {
            Compose(canvas, layers, camera.Offset); // a graphics card scales for nothing, and would have to be sent the finished picture
            return;
        }

        if (!isFinished)
            Finish(layers);
        var place = canvas.TotalMatrix.MapPoint(camera.Offset.X - Margin, camera.Offset.Y - Margin);
        canvas.Save();
        canvas.SetMatrix(SKMatrix.Identity);
        canvas.DrawImage(finishedPicture, MathF.Round(place.X), MathF.Round(place.Y), SKSamplingOptions.Default, Opaque);
        canvas.Restore();
    }

    private void Finish(SKImage[] layers)
    {
        var scale = Game.Scale;
        var (width, height) = ((int)MathF.Ceiling((Width + 2 * Margin) * scale), (int)MathF.Ceiling((Height + 2 * Margin) * scale));
        if (finished is null || finished.Width != width || finished.Height != height)
        {
            finishedPicture?.Dispose();
            finished?.Dispose();
            finished = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
            finishedPicture = SKImage.FromPixels(finished.Info, finished.GetPixels(), finished.RowBytes); // shares them
        }

        using var canvas = new SKCanvas(finished);
        canvas.Scale(scale);
        Compose(canvas, layers, new Vector2(Margin));
        isFinished = true;
    }

    private void Compose(SKCanvas canvas, SKImage[] layers, Vector2 offset)
    {
        canvas.Translate(offset.X, offset.Y);
        var zoom = camera.Zoom / BattleCamera.FarthestZoom;
        canvas.DrawImage(layers[0], PlaceOf(1 + (zoom - 1) * FarShare, FarShare), Smooth, Opaque);
        canvas.DrawImage(layers[1], PlaceOf(zoom, 1), Smooth);
    }

    /// <summary>Grows around the line on which the fighters stand.</summary>
    private SKRect PlaceOf(float zoom, float share)
    {
        var ground = camera.ToScreen(new Vector2(2, camera.Y));
        var left = Width / 2 + (ground.X - Width / 2) * share - Drawing.Width / 2 * zoom;
        var top = ground.Y - (ground.Y + Lifted) * zoom;
        return SKRect.Create(left, top, Drawing.Width * zoom, Drawing.Height * zoom);
    }

    /// <summary>Begins to load the pictures. Nobody should see a fight without its scenery because it is the first one ever.</summary>
    public static void Prepare(string name)
    {
        if (Pictures.ContainsKey((name, Game.Current.Scale)))
            return;

        foreach (var layer in Groups.SelectMany(static group => group))
            SpriteOf(name, layer).Prepare(Drawing);
    }

    private SKImage[]? Load(float scale)
    {
        if (Pictures.TryGetValue((name, scale), out var known))
            return known;

        wanted = (scale, wanted.Scale == scale ? wanted.Frames + 1 : 0);
        if (wanted.Frames < Patience && FindFormer() is not null)
            return null;

        Prepare(name);
        if (Groups.Any(group => group.Any(layer => !SpriteOf(name, layer).IsReadyFor(Drawing))))
            return null;

        var images = Groups.Select(group => Bake(group, scale)).ToArray();
        foreach (var layer in Groups.SelectMany(static group => group))
            SpriteOf(name, layer).Forget(); // 32 MB
        foreach (var old in Pictures.Keys.Where(key => key.Scale != scale).ToArray())
            Pictures.Remove(old);
        Pictures.Add((name, scale), images);
        return images;
    }

    /// <summary>Of another size.</summary>
    private SKImage[]? FindFormer() => Pictures.FirstOrDefault(pair => pair.Key.Name == name).Value;

    private static Sprite SpriteOf(string name, string layer) => Sprites.Get("backgrounds", name, layer);

    private SKImage Bake(string[] group, float scale)
    {
        var info = new SKImageInfo((int)(Drawing.Width * scale), (int)(Drawing.Height * scale), SKColorType.Bgra8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.Scale(scale);
        foreach (var layer in group)
            SpriteOf(name, layer).Draw(surface.Canvas, SKRect.Create(Drawing.Width, Drawing.Height));
        return surface.Snapshot();
    }

    protected override void OnDestroyed()
    {
        finishedPicture?.Dispose();
        finished?.Dispose();
    }
}
