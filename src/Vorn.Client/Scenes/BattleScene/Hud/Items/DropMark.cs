/*
 * Draws a filled and outlined rounded rectangle that pulses until the pointer is over it, with an
 * optional tag above its top edge. OnEveryFrame places the tag and Draw picks the brightness, both
 * from the pointer's position in the node's own coordinates, so nothing has to be remembered
 * between frames.
 */
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Light around a place that takes the item in the player's hand, brighter under it. What lies there stays in sight.</summary>
public sealed class DropMark : Node
{
    private const float Radius = 16;
    private const float Weakest = 0.45f;
    private const float TagTop = -24;

    private static readonly SKColor Light = new(0xff, 0xd9, 0x5c);

    private readonly SKPaint line = new() { IsStroke = true, StrokeWidth = 4, IsAntialias = true };
    private readonly SKPaint ground = new() { IsAntialias = true };
    private readonly Tag tag = new("violet");

    public DropMark()
    {
        IgnoresPointer = true;
        this.Stretched(2);
        Add(tag.Hidden());
    }

    public string Text
    {
        get => tag.Text;
        set
        {
            tag.Text = value;
            tag.Active = value.Length > 0;
        }
    }

    /// <summary>The item in the player's hand must not cover the text.</summary>
    protected override void OnEveryFrame()
    {
        var x = FromWorld(Game.Pointer.Position).X;
        // At a width of 200, a pointer at 50 puts the tag's middle at 150, one at 150 puts it at
        // 50, and one outside leaves it at 100.
        var middle = x <= 0 || x >= Width ? 0.5f : x < Width / 2 ? 0.75f : 0.25f;
        tag.Position = new(MathF.Round(Width * middle - tag.Width / 2), TagTop);
    }

    protected override void Draw(SKCanvas canvas)
    {
        var point = FromWorld(Game.Pointer.Position);
        var isMeant = point.X >= 0 && point.Y >= 0 && point.X < Width && point.Y < Height;
        // Away from the pointer this swings between 0.25 and 0.65, so the line's alpha runs from
        // 63 to 165. The remainder is taken before the cast, which keeps the sine's argument
        // small.
        var strength = isMeant ? 1 : Weakest + 0.2f * MathF.Sin((float)(Game.Clocks.UnscaledTime * 6 % MathF.Tau));
        line.Color = Light.WithAlpha((byte)(strength * 255));
        ground.Color = Light.WithAlpha((byte)(strength * 60));
        canvas.DrawRoundRect(0, 0, Width, Height, Radius, Radius, ground);
        canvas.DrawRoundRect(1, 1, Width - 2, Height - 2, Radius, Radius, line);
    }
}
