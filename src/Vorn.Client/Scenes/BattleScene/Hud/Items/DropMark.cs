using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Light around a place that takes the item in the player's hand, brighter under it.</summary>
public sealed class DropMark : Node
{
    private const float Radius = 16;
    private const float Weakest = 0.45f;
    private const float Margin = 12;

    private static readonly SKColor Light = new(0xff, 0xd9, 0x5c);

    private readonly SKPaint line = new() { IsStroke = true, StrokeWidth = 4, IsAntialias = true };
    private readonly SKPaint ground = new() { IsAntialias = true };
    private readonly Label label = new Label(Texts.Button).Stretched(Margin, 0, Margin, 0);

    public DropMark()
    {
        IgnoresPointer = true;
        this.Stretched(2);
        Add(label);
    }

    public string Text
    {
        get => label.Text;
        set => label.Text = value;
    }

    /// <summary>The item in the player's hand must not cover the text.</summary>
    protected override void OnEveryFrame()
    {
        var x = FromWorld(Game.Pointer.Position).X;
        label.Stretched(x > 0 && x < Width / 2 ? Width / 2 : Margin, 0, x >= Width / 2 && x < Width ? Width / 2 : Margin, 0);
    }

    protected override void Draw(SKCanvas canvas)
    {
        var point = FromWorld(Game.Pointer.Position);
        var isMeant = point.X >= 0 && point.Y >= 0 && point.X < Width && point.Y < Height;
        var strength = isMeant ? 1 : Weakest + 0.2f * MathF.Sin((float)(Game.Clocks.UnscaledTime * 6 % MathF.Tau));
        line.Color = Light.WithAlpha((byte)(strength * 255));
        ground.Color = (Text.Length > 0 ? Colours.Night : Light).WithAlpha((byte)(Text.Length > 0 ? isMeant ? 0xb0 : 0x90 : strength * 60));
        canvas.DrawRoundRect(0, 0, Width, Height, Radius, Radius, ground);
        canvas.DrawRoundRect(1, 1, Width - 2, Height - 2, Radius, Radius, line);
    }
}
