using SkiaSharp;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Framework;

/// <summary>Darkens everything below the newest popup. A click on it goes to that popup.</summary>
public sealed class Dim : ColourBox
{
    public Dim()
        : base(new SKColor(0, 0, 0, 128))
    {
        Name = "Dim";
        Active = false;
        this.Stretched();
        Pointer.Clicked = static _ => JinterUIManager.OnDimClick();
    }

    public void ShowBelow(Node popup)
    {
        Active = true;
        MoveBelow(popup);
    }

    public void MoveBelow(Node popup)
    {
        SiblingIndex = 0;
        SiblingIndex = Math.Max(0, popup.SiblingIndex - 1);
    }

    public void Hide() => Active = false;
}
