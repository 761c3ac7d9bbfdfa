/*
 * Shows a figure in a rounded window, cut off at the lower edge, before a coloured glow with rays.
 * The caller gives the size and scale once, sets Colour for the glow and calls Show for the
 * figure, in either order. Draw paints rim, ground and rays, while the figure is a child of a
 * clipping node. The glow's paint and shader belong to this node and go with it.
 */
using ClientDataContainer;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Client.Utils;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Puppets;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Parts;

/// <summary>A hero or monster down to the belt, standing at a window.</summary>
public sealed class HeroBust : Node
{
    private const float Edge = 3;
    private const float FigureHeight = 430;
    private const float AboveHead = 8;
    private const float Light = 420;

    private static readonly SKPaint Rim = new() { Color = Colours.Outline, IsAntialias = true };
    private static readonly SKPaint Faint = new() { Color = SKColors.White.WithAlpha(0x70) };

    private readonly Sprite rays = Pieces.Ui("rays");
    /// <summary>
    /// Has no shader until Colour is set, and paints plain black until then.
    /// </summary>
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

    /// <summary>Of the light behind the figure.</summary>
    public SKColor Colour
    {
        set
        {
            // Blue is dimmed less than the rest, so the rim of the glow turns cooler: 200, 100, 50
            // becomes 84, 42, 25.
            var dark = new SKColor((byte)(value.Red * 0.42f), (byte)(value.Green * 0.42f), (byte)(value.Blue * 0.5f));
            ground.Shader?.Dispose();
            // Built from the size at this moment, so after a resize Colour must be set again. The
            // centre at 0.56 of the height is the one that Draw uses for the rays.
            ground.Shader = SKShader.CreateRadialGradient(new(Width / 2, Height * 0.56f), Width * 0.63f, [value, dark], null, SKShaderTileMode.Clamp);
        }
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
        // Goes through a copy, as destroying a child may change the list that is being walked.
        foreach (var old in inside.Children.ToArray())
            old.Destroy();
        var figure = new PuppetNode(skeleton, skin) { Scale = new(scale), IsUnscaled = true };
        figure.Puppet.Play("Stand", loops: true);
        // Places the feet, within a node that itself begins at Edge, hence the subtraction. At
        // scale 1 they are at 438, and what lies below the window is clipped.
        inside.Add(figure.At(Width / 2 - Edge, AboveHead + FigureHeight * scale));
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawRoundRect(0, 0, Width, Height, 16, 16, Rim);
        canvas.DrawRoundRect(Edge, Edge, Width - 2 * Edge, Height - 2 * Edge, 13, 13, ground);
        canvas.Save();
        // The radius is the outer 16 less the edge of 3. The clip holds the rays, 420 wide at any
        // window size, inside the frame.
        using var window = new SKRoundRect(SKRect.Create(Edge, Edge, Width - 2 * Edge, Height - 2 * Edge), 13);
        canvas.ClipRoundRect(window, antialias: true);
        rays.Draw(canvas, SKRect.Create((Width - Light) / 2, Height * 0.56f - Light / 2, Light, Light), Faint);
        canvas.Restore();
    }

    protected override void OnDestroyed()
    {
        // Comes before the paint, through which the shader is reached. The static paints are
        // shared and stay.
        ground.Shader?.Dispose();
        ground.Dispose();
    }
}
