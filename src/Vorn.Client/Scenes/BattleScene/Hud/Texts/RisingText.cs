using System.Numerics;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>A text that rises from a place of the screen and stays long enough to be read. It is used again and again.</summary>
public sealed class RisingText : Node
{
    public const float LineHeight = 34;

    /// <summary>How far it goes up where there is room.</summary>
    public const float Rise = 60;

    public const float Seconds = 3;

    private readonly Label label = new(Texts.Outlined.Sized(24));

    public RisingText()
    {
        IgnoresPointer = true;
        Active = false;
        Add(label);
    }

    public string Text => label.Text;

    /// <param name="start">Of its left end.</param>
    public void Show(string text, SKColor colour, Vector2 start, float rise, float delay)
    {
        label.Style = label.Style.Coloured(colour);
        label.Text = text;
        label.At(0, 0, MathF.Ceiling(label.FullWidth) + 4, LineHeight);
        Size = label.Size;
        Position = start;
        Active = true;
        Alpha = 0;
        this.Play(
            Clip.Sequence(
                Clip.Wait(delay), Clip.Together(this.FadeTo(1, 0.15f), this.MoveTo(start.X, start.Y - rise, 0.5f)), Clip.Wait(Seconds - 0.8f), this.FadeTo(0, 0.3f)),
            () => Active = false);
    }
}
