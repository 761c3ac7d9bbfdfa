using System.Numerics;
using System.Text.Json;
using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Puppets;

/// <summary>One picture of an effect: which, where, how large, and how it moves.</summary>
/// <param name="At">The middle at rest, from the ground point of the unit that shows the effect.</param>
internal sealed record EffectPicture(string Name, Vector2 At, float Size, SKColor Tint, bool Glows, PartTrack? Track)
{
    public SKPaint Paint { get; } = new()
    {
        BlendMode = Glows ? SKBlendMode.Plus : SKBlendMode.SrcOver,
        ColorFilter = ColourFilters.Create(Tint, isGrey: false),
    };

    public static EffectPicture Parse(JsonElement json, PartTrack? track) => new(
        json.GetProperty("picture").GetString()!,
        json.TryGetProperty("at", out var at) ? new Vector2(at[0].GetSingle(), at[1].GetSingle()) : Vector2.Zero,
        json.TryGetProperty("size", out var size) ? size.GetSingle() : 100,
        json.TryGetProperty("tint", out var tint) ? SKColor.Parse(tint.GetString()!) : SKColors.White,
        json.TryGetProperty("glow", out var glow) && glow.GetBoolean(),
        track);
}
