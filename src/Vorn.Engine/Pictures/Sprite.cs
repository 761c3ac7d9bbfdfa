using SkiaSharp;

namespace Vorn.Engine.Pictures;

/// <summary>
/// One picture of the game, asked for by name from <see cref="Sprites"/>. It is there at once with its size; its pixels
/// come from a background thread, drawn once for the size they have on the screen.
/// </summary>
public sealed class Sprite
{
    private const int MaxRasters = 4;
    private const int MaxPixels = 8192;

    /// <summary>A size must be asked for this often before it gets pixels of its own: one that grows or shrinks passes by many.</summary>
    private const int DrawsBeforeRaster = 6;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear); // mipmaps take three times as long
    private static readonly SKPaint PlaceholderPaint = new() { Color = new SKColor(0xff, 0x4f, 0xd8), Style = SKPaintStyle.StrokeAndFill };
    private static readonly SKPaint PlaceholderCross = new() { Color = new SKColor(0x2a, 0x1a, 0x3a), Style = SKPaintStyle.Stroke, StrokeWidth = 3 };

    private readonly SpriteStore? store;
    private readonly SKImage? ownImage;
    private readonly List<(SKSizeI Size, int Draws)> wishes = [];
    private readonly int[] lastUse = new int[MaxRasters];
    private SKImage?[] rasters = new SKImage?[MaxRasters];
    private int draws;

    internal Sprite(SpriteStore store, string name, SpriteSource? source)
    {
        this.store = store;
        Name = name;
        Source = source;
        var header = source?.Header;
        Size = header is { } known ? known.Box.Size : new SKSize(96, 96);
        Insets = header?.Insets ?? default;
        Stretch = header?.Stretch ?? Stretch.BothWays;
    }

    /// <summary>A picture that is no part of the game, such as one from the network.</summary>
    public Sprite(string name, SKImage image)
    {
        Name = name;
        Size = new SKSize(image.Width, image.Height);
        ownImage = image;
    }

    public string Name { get; }

    /// <summary>In units of the reference surface.</summary>
    public SKSize Size { get; }

    /// <summary>Edges that keep their size when the picture is stretched; empty for a picture that is scaled as a whole.</summary>
    public Insets Insets { get; }

    public Stretch Stretch { get; }

    /// <summary>Whether a draw shows the picture (or, for a missing one, its placeholder) and not yet nothing.</summary>
    public bool IsReady => Source is null || Volatile.Read(ref rasters)[0] is not null;

    /// <summary>Whether a draw in this size is sharp, as <see cref="Prepare"/> asks for it.</summary>
    public bool IsReadyFor(SKSize size) => store is null || Source is null || HasPixels(PixelsOf(size.Width * store.Scale, size.Height * store.Scale));

    /// <summary>There is no such picture, or its file is broken: a placeholder is drawn.</summary>
    public bool IsMissing => Source is null && ownImage is null;

    internal SpriteSource? Source { get; private set; }

    /// <summary>Draws the picture into the target: sharp and fast when it stands upright, in any other way too.</summary>
    /// <param name="isMoving">It grows and shrinks all the time: whatever pixels are large enough will do, or it would get some for every size it passes.</param>
    public void Draw(SKCanvas canvas, SKRect target, SKPaint? paint = null, bool isMoving = false)
    {
        if (target.Width <= 0 || target.Height <= 0)
            return;
        var matrix = canvas.TotalMatrix;
        if (ownImage is not null)
        {
            DrawWhole(canvas, in matrix, ownImage, target, paint);
            return;
        }

        if (Source is null)
        {
            canvas.DrawRect(target, PlaceholderPaint);
            canvas.DrawLine(target.Left, target.Top, target.Right, target.Bottom, PlaceholderCross);
            canvas.DrawLine(target.Left, target.Bottom, target.Right, target.Top, PlaceholderCross);
            return;
        }

        var scaleX = MathF.Sqrt(matrix.ScaleX * matrix.ScaleX + matrix.SkewY * matrix.SkewY);
        var scaleY = MathF.Sqrt(matrix.ScaleY * matrix.ScaleY + matrix.SkewX * matrix.SkewX);
        if (Insets.IsEmpty)
        {
            if (Choose(target.Width * scaleX, target.Height * scaleY, isMoving) is { } image)
                DrawWhole(canvas, in matrix, image, target, paint);
            return;
        }

        var fit = Stretch switch
        {
            Stretch.Sideways => target.Height / Size.Height,
            Stretch.Upwards => target.Width / Size.Width,
            _ => 1,
        };
        var scale = fit * MathF.Max(scaleX, scaleY);
        if (Choose(Size.Width * scale, Size.Height * scale) is { } piece)
            DrawSliced(canvas, in matrix, piece, target, fit, paint);
    }

    /// <summary>Starts loading before the first draw, for a picture that must be there when its screen opens. Several sizes can be asked for.</summary>
    public void Prepare(SKSize size)
    {
        if (store is null || Source is null)
            return;

        var wanted = PixelsOf(size.Width * store.Scale, size.Height * store.Scale);
        lock (wishes)
        {
            if (wishes.Exists(wish => wish.Size == wanted && wish.Draws >= DrawsBeforeRaster) || HasPixels(wanted))
                return;
            wishes.Add((wanted, DrawsBeforeRaster));
        }

        store.Load(this, wanted);
    }

    /// <summary>Lets go of the pixels, when another picture has been made of them. Whoever draws or prepares it again has them loaded again.</summary>
    public void Forget()
    {
        lock (wishes)
        {
            wishes.Clear();
            Volatile.Write(ref rasters, new SKImage?[MaxRasters]);
        }
    }

    /// <summary>Called from a loading thread.</summary>
    internal void Add(SKImage image)
    {
        lock (wishes)
        {
            // Pictures on their way to the screen may still use the old ones, so they are left to the garbage collector.
            var changed = (SKImage?[])rasters.Clone();
            var slot = Array.IndexOf(changed, null);
            if (slot < 0)
            {
                slot = 0;
                for (var i = 1; i < MaxRasters; i++)
                {
                    if (lastUse[i] < lastUse[slot])
                        slot = i;
                }

                var dropped = changed[slot]!;
                wishes.RemoveAll(wish => wish.Size.Width == dropped.Width && wish.Size.Height == dropped.Height); // it may be wanted again
            }

            changed[slot] = image;
            lastUse[slot] = draws;
            Volatile.Write(ref rasters, changed);
        }
    }

    /// <summary>Called from a loading thread.</summary>
    internal void Fail() => Source = null;

    private static SKSizeI PixelsOf(float width, float height) =>
        new(Math.Clamp((int)MathF.Round(width), 1, MaxPixels), Math.Clamp((int)MathF.Round(height), 1, MaxPixels));

    private bool HasPixels(SKSizeI size) => Array.Exists(Volatile.Read(ref rasters), image => image?.Width == size.Width && image.Height == size.Height);

    private SKImage? Choose(float width, float height, bool isMoving = false)
    {
        var wanted = PixelsOf(width, height);
        draws++;
        var known = Volatile.Read(ref rasters);
        var best = -1;
        for (var i = 0; i < MaxRasters && known[i] is { } image; i++)
        {
            if (image.Width == wanted.Width && image.Height == wanted.Height)
            {
                lastUse[i] = draws;
                return image;
            }

            // The smallest that is large enough, else the largest.
            if (best < 0 || (known[best]!.Width < wanted.Width ? image.Width > known[best]!.Width : image.Width >= wanted.Width && image.Width < known[best]!.Width))
                best = i;
        }

        if (store!.Synchronous)
            return store.LoadNow(this, wanted);
        if (!isMoving || best < 0 || known[best]!.Width < wanted.Width || known[best]!.Height < wanted.Height)
            Wish(wanted, isFirst: best < 0);
        if (best < 0)
            return null;
        lastUse[best] = draws;
        return known[best];
    }

    private void Wish(SKSizeI wanted, bool isFirst)
    {
        lock (wishes)
        {
            if (isFirst && wishes.Count > 0)
                return; // the first one is on its way; the size may be another when it comes
            for (var i = 0; i < wishes.Count; i++)
            {
                if (wishes[i].Size != wanted)
                    continue;
                var count = wishes[i].Draws + 1;
                wishes[i] = (wanted, count);
                if (count == DrawsBeforeRaster)
                    store!.Load(this, wanted);
                return;
            }

            if (wishes.Count == 16)
                wishes.Clear();
            wishes.Add((wanted, isFirst ? DrawsBeforeRaster : 1));
        }

        if (isFirst)
            store!.Load(this, wanted);
    }

    private static void DrawWhole(SKCanvas canvas, in SKMatrix matrix, SKImage image, SKRect target, SKPaint? paint)
    {
        // Standing upright at its own size, a picture is copied pixel by pixel: sharp, and much faster than filtered.
        if (IsUpright(in matrix) && WholePixels(in matrix, target) is var pixels && pixels.Width == image.Width && pixels.Height == image.Height)
        {
            canvas.Save();
            canvas.SetMatrix(SKMatrix.Identity);
            canvas.DrawImage(image, pixels.Left, pixels.Top, SKSamplingOptions.Default, paint);
            canvas.Restore();
        }
        else
        {
            canvas.DrawImage(image, target, Smooth, paint);
        }
    }

    private void DrawSliced(SKCanvas canvas, in SKMatrix matrix, SKImage piece, SKRect target, float fit, SKPaint? paint)
    {
        var (x, y) = (piece.Width / Size.Width, piece.Height / Size.Height);
        var middle = new SKRectI(
            (int)MathF.Round(Insets.Left * x), (int)MathF.Round(Insets.Top * y),
            piece.Width - (int)MathF.Round(Insets.Right * x), piece.Height - (int)MathF.Round(Insets.Bottom * y));

        // The fixed edges keep their pixels, so the canvas must count in pixels of the piece.
        var (unitX, unitY) = (fit / x, fit / y);
        canvas.Save();
        if (IsUpright(in matrix) && MathF.Abs(unitX * matrix.ScaleX - 1) < 0.02f && MathF.Abs(unitY * matrix.ScaleY - 1) < 0.02f)
        {
            canvas.SetMatrix(SKMatrix.Identity);
            canvas.DrawImageNinePatch(piece, middle, WholePixels(in matrix, target), SKFilterMode.Nearest, paint); // only even colour is stretched
        }
        else
        {
            canvas.Scale(unitX, unitY);
            canvas.DrawImageNinePatch(piece, middle, new SKRect(target.Left / unitX, target.Top / unitY, target.Right / unitX, target.Bottom / unitY), SKFilterMode.Linear, paint);
        }

        canvas.Restore();
    }

    private static bool IsUpright(in SKMatrix matrix) => matrix is { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0 };

    private static SKRect WholePixels(in SKMatrix matrix, SKRect target) => SKRect.Create(
        MathF.Round(target.Left * matrix.ScaleX + matrix.TransX),
        MathF.Round(target.Top * matrix.ScaleY + matrix.TransY),
        MathF.Max(1, MathF.Round(target.Width * matrix.ScaleX)),
        MathF.Max(1, MathF.Round(target.Height * matrix.ScaleY)));
}
