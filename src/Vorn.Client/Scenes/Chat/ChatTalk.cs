using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A talk in the list on the left. The one that is read stands out.</summary>
public sealed class ChatTalk : Button
{
    private static readonly ButtonLook Look = new("ui", "row", "row", "row", Texts.Body, 0, 2);

    private readonly Picture chosen = new Picture("ui", "row-selected").Stretched();
    private readonly Label name;

    /// <param name="icon">None for people.</param>
    public ChatTalk(string? icon = null) : base(Look)
    {
        Size = new(264, 64);
        name = new Label(Texts.Value.Plain.Sized(20)).At(icon is null ? 20 : 62, 10, icon is null ? 208 : 186, 40);
        Add([chosen, name]);
        if (icon is not null)
            Add(Pieces.Icon(icon, 40).At(12, 11));
        chosen.Active = false;
    }

    public string Title
    {
        get => name.Text;
        set => name.Text = value;
    }

    public bool IsChosen
    {
        set => chosen.Active = value;
    }
}
