using System.Numerics;
using SkiaSharp;

namespace Vorn.Engine;

/// <summary>How a node comes into the picture.</summary>
public partial class Node
{
    private const float BoundsMargin = 16; // shadows and outlines

    private static readonly SKRect Everywhere = SKRect.Create(-1e5f, -1e5f, 2e5f, 2e5f);

    [ThreadStatic]
    private static SKPaint? layerPaint;

    private bool isBroken;

    /// <summary>Of the node with everything on it.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Children are cut off at the node's edge.</summary>
    public bool Clips { get; set; }

    /// <summary>The node draws itself in <see cref="DrawnAlpha"/>, which is much faster than fading its finished picture.</summary>
    protected virtual bool CanFade => false;

    /// <summary>The node fills its box with colour that nothing shines through.</summary>
    protected virtual bool IsOpaque => false;

    /// <summary>How opaque <see cref="Draw"/> has to draw. Below 1 only for nodes that say they can.</summary>
    protected float DrawnAlpha { get; private set; } = 1;

    /// <summary>The area that <see cref="Draw"/> may touch. Nodes that draw over their edges say how far.</summary>
    protected virtual SKRect DrawnBox => ownSize == default && AnchorMin == AnchorMax && GetType() != typeof(Node) ? Everywhere : SKRect.Create(Width, Height);

    /// <summary>Draws the node itself, in its own units.</summary>
    protected virtual void Draw(SKCanvas canvas)
    {
    }

    /// <summary>Draws over the children.</summary>
    protected virtual void DrawOver(SKCanvas canvas)
    {
    }

    internal void DrawTree(SKCanvas canvas)
    {
        if (!isEnabled || isBroken || Alpha <= 0)
            return;

        var saved = canvas.Save();
        canvas.Concat(ToSkia(LocalMatrix));
        DrawnAlpha = 1;
        if (Alpha < 1)
        {
            if (CanFade && children.Count == 0)
            {
                DrawnAlpha = Alpha;
            }
            else
            {
                layerPaint ??= new SKPaint();
                layerPaint.Color = SKColors.White.WithAlpha((byte)(Alpha * 255));
                var bounds = TreeBox();
                bounds.Inflate(BoundsMargin, BoundsMargin);
                canvas.SaveLayer(bounds, layerPaint);
            }
        }

        try
        {
            Draw(canvas);
            if (Clips)
                canvas.ClipRect(SKRect.Create(Width, Height));
            for (var i = FirstSeenChild(); i < children.Count; i++)
                children[i].DrawTree(canvas);
            DrawOver(canvas);
        }
        catch (Exception error)
        {
            // It would fail in every frame from now on. The rest of the picture stays.
            isBroken = true;
            Game.Report(new InvalidOperationException($"{this} cannot be drawn and is left out: {error.Message}", error));
        }

        canvas.RestoreToCount(saved);
    }

    // PERF: screens lie over screens. What the uppermost one covers whole costs no drawing.
    private int FirstSeenChild()
    {
        var first = children.Count - 1;
        while (first > 0 && !children[first].Covers())
            first--;
        return Math.Max(0, first);
    }

    /// <summary>Whether nothing of what lies below is seen on the whole screen.</summary>
    private bool Covers()
    {
        var isStretched = AnchorMin == Vector2.Zero && AnchorMax == Vector2.One;
        if (!(isStretched || IsOpaque) || !isEnabled || isBroken || Alpha < 1 || Rotation != 0 || Scale != Vector2.One)
            return false;

        var area = Parent!.Size;
        var corner = position + AnchorMin * area;
        if (area.X < Game.SurfaceWidth || area.Y < Game.SurfaceHeight || corner.X > 0 || corner.Y > 0 || corner.X + Width < area.X || corner.Y + Height < area.Y)
            return false;
        if (IsOpaque)
            return true;

        for (var i = children.Count - 1; i >= 0; i--)
        {
            if (children[i].Covers())
                return true;
        }

        return false;
    }

    /// <summary>Has every picture loaded that the tree is going to draw, in the size that it has there: for a screen, or a part of one, that is shown soon.</summary>
    public void LoadPictures()
    {
        var wasActive = active;
        active = true; // for the two walks through the tree; nobody is told
        ArrangeTree();
        using var nowhere = SKSurface.Create(new SKImageInfo(1, 1));
        nowhere.Canvas.Scale(Game.Scale);
        DrawUnseen(nowhere.Canvas);
        active = wasActive;
    }

    private void DrawUnseen(SKCanvas canvas)
    {
        if (!active || isBroken)
            return;

        canvas.Save();
        canvas.Concat(ToSkia(LocalMatrix));
        Draw(canvas);
        foreach (var child in Children)
            child.DrawUnseen(canvas);
        canvas.Restore();
    }

    private SKRect TreeBox()
    {
        var bounds = DrawnBox;
        if (Clips)
            return bounds;

        for (var i = 0; i < children.Count; i++)
        {
            if (!children[i].isEnabled)
                continue;

            var child = ToSkia(children[i].LocalMatrix).MapRect(children[i].TreeBox());
            bounds = bounds.IsEmpty ? child : SKRect.Union(bounds, child);
        }

        return bounds;
    }

    private static SKMatrix ToSkia(Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
