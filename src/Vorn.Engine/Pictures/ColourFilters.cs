using SkiaSharp;

namespace Vorn.Engine.Pictures;

/// <summary>Ways to show a picture in other colours than its own.</summary>
internal static class ColourFilters
{
    private static readonly SKColorFilter Grey = SKColorFilter.CreateColorMatrix(
    [
        0.30f, 0.59f, 0.11f, 0, 0,
        0.30f, 0.59f, 0.11f, 0, 0,
        0.30f, 0.59f, 0.11f, 0, 0,
        0, 0, 0, 1, 0,
    ]);

    /// <summary>Multiplies every colour by the tint; null when nothing would change.</summary>
    public static SKColorFilter? Create(SKColor tint, bool isGrey)
    {
        var filter = tint == SKColors.White ? null : SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
        return isGrey ? filter is null ? Grey : SKColorFilter.CreateCompose(filter, Grey) : filter;
    }
}
