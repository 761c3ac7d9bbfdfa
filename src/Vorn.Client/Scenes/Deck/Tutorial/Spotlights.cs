using SkiaSharp;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A place on the screen that is explained.</summary>
/// <param name="Name">Stands at the place; none when a longer text speaks of it.</param>
/// <param name="Along">Where on the edge the name stands, from 0 to 1.</param>
internal readonly record struct LitPlace(SKRect Area, Message? Name = null, bool IsNameBelow = false, float Along = 0.5f);

/// <summary>Everything is dark but the places that are explained. Nothing can be clicked meanwhile.</summary>
internal sealed class Spotlights : Node
{
    private const float Corner = 18;
    private static readonly SKPaint Dark = new() { Color = Colours.Night.WithAlpha(0xc0), IsAntialias = true };
    private static readonly SKPaint Rim = new() { Color = Colours.Gold, IsStroke = true, StrokeWidth = 3, IsAntialias = true };

    private readonly LitPlace[] places;
    private readonly Tag[] names;
    private readonly SKPath dark;

    public Spotlights(params LitPlace[] places)
    {
        this.places = places;
        this.Stretched();
        BlocksPointer = true;
        names = [.. places.Select(static _ => new Tag("violet"))];
        Add(names);
        using var builder = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        builder.AddRect(SKRect.Create(Game.SurfaceWidth, Game.SurfaceHeight));
        foreach (var place in places)
            builder.AddRoundRect(new SKRoundRect(place.Area, Corner));
        dark = builder.Detach();
    }

    public void SetTranslation()
    {
        for (var i = 0; i < places.Length; i++)
        {
            names[i].Active = places[i].Name is not null;
            names[i].Text = places[i].Name is { } name ? StringsHelper.GetMessage(name) : "";
        }
    }

    protected override void Arrange()
    {
        for (var i = 0; i < places.Length; i++)
        {
            var area = places[i].Area;
            var x = Math.Clamp(area.Left + area.Width * places[i].Along - names[i].Width / 2, 8, Game.SurfaceWidth - names[i].Width - 8);
            names[i].Position = new(x, places[i].IsNameBelow ? area.Bottom - 6 : area.Top - 26);
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawPath(dark, Dark);
        foreach (var place in places)
            canvas.DrawRoundRect(place.Area, Corner, Corner, Rim);
    }

    protected override void OnDestroyed() => dark.Dispose();
}
