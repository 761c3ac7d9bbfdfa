using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A large button with a living picture of what it leads to, so that it is understood before it is read.</summary>
public sealed class SceneButton : Button
{
    private const float FullWidth = 400;
    private const float Margin = 12;
    private const float Edge = 4;
    private const float Foot = 84;

    private readonly Window window = new();

    /// <param name="left">Of the painting, in the picture; as <paramref name="top"/>.</param>
    public SceneButton(ButtonLook look, float height, string painting, float left, float top, float zoom, params ReadOnlySpan<Figure> figures) : base(look)
    {
        this.Sized(FullWidth, height);
        var pictureHeight = height - Margin - Foot;
        Add(new ColourBox(Colours.Outline, 18).At(Margin, Margin, FullWidth - 2 * Margin, pictureHeight));
        window.At(Margin + Edge, Margin + Edge, FullWidth - 2 * (Margin + Edge), pictureHeight - 2 * Edge);
        window.Add(new Picture(Sprites.Get("backgrounds", painting)).At(left, top, 1600 * zoom, Game.SurfaceHeight * zoom));
        foreach (var figure in figures)
        {
            var puppet = new PuppetNode(figure.Hero) { Scale = new(figure.Scale, Math.Abs(figure.Scale)), IsUnscaled = true }.At(figure.X, figure.Ground);
            puppet.Puppet.Play("Stand", loops: true);
            window.Add(puppet);
        }

        Add(window);
        Label.Style = Texts.Button.Sized(28);
        Label.Stretched(Margin, height - Foot, Margin, 0);
    }

    /// <param name="X">Of the feet, as <paramref name="Ground"/>.</param>
    /// <param name="Scale">Below 0 the hero looks to the left.</param>
    public readonly record struct Figure(string Hero, float X, float Ground, float Scale);

    /// <summary>Something over the heroes.</summary>
    public SceneButton With(Node sign)
    {
        window.Add(sign);
        return this;
    }

    /// <summary>Cuts off what stands over its round corners.</summary>
    private sealed class Window : Node
    {
        protected override void Draw(SKCanvas canvas) => canvas.ClipRoundRect(new SKRoundRect(SKRect.Create(Width, Height), 14), antialias: true);
    }
}
