using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Framework;

/// <summary>The board on which the guide speaks to new players. A click anywhere goes on.</summary>
[View("Prefabs/Tutorial/TutorialNotice")]
public sealed class TutorialNotice : View
{
    private readonly Label text = new Label(Texts.Ink.Wrapped with { Size = 22 }).At(300, 520, 700, 132);

    public TutorialNotice()
    {
        this.Stretched();
        BlocksPointer = true;
        Pointer.Clicked = _ => OnPointerClickDelegate?.Invoke();
    }

    public Action? OnPointerClickDelegate { get; set; }

    protected override Node Build() => new Node
    {
        Pieces.Popup(152, 496, 976, 184),
        new Picture("characters", "Priest").At(96, 416, 220, 220),
        text.At(320, 516, 740, 136),
        new Picture("ui", "icon-arrow-down").At(1060, 620, 36, 36),
    }.Stretched();

    public void SetActive(bool set) => Active = set;

    public void SetText(string message) => text.Text = message;
}
