using ClientDataContainer;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Client.Utils;
using Vorn.Engine;
using Vorn.Engine.Puppets;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Parts;

/// <summary>A hero or monster down to the belt, standing at a window.</summary>
public sealed class HeroBust : Node
{
    private const float Edge = 3;
    private const float FigureHeight = 430;
    private const float AboveHead = 8;

    private static readonly SKPaint Rim = new() { Color = Colours.Outline, IsAntialias = true };

    private readonly SKPaint ground = new() { IsAntialias = true };
    private readonly Node inside = new() { Clips = true };
    private readonly float scale;

    /// <param name="scale">Of the figure; 1 is as large as in the lobby.</param>
    public HeroBust(float width, float height, float scale)
    {
        this.scale = scale;
        this.Sized(width, height);
        IgnoresPointer = true;
        Add(inside.Stretched(Edge));
    }

    public SKColor Colour
    {
        set => ground.Color = value;
    }

    public void Show(CharactersTemplate hero, int skinId = -1)
    {
        if (SkinsManager.Instance.GetSkinsTemplate(hero.Id, skinId) is { } skin)
            Show(skin.SkeletonName, skin.SkinName);
        else
            Show(hero.SkeletonName, PuppetStore.DefaultSkin);
    }

    public void Show(string skeleton, string skin)
    {
        foreach (var old in inside.Children.ToArray())
            old.Destroy();
        var figure = new PuppetNode(skeleton, skin) { Scale = new(scale), IsUnscaled = true };
        figure.Puppet.Play("Stand", loops: true);
        inside.Add(figure.At(Width / 2 - Edge, AboveHead + FigureHeight * scale));
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawRoundRect(0, 0, Width, Height, 16, 16, Rim);
        canvas.DrawRoundRect(Edge, Edge, Width - 2 * Edge, Height - 2 * Edge, 13, 13, ground);
    }
}
