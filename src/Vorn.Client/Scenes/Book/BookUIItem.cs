/*
 * Provides the clickable tiles of the book, one for an item and one for a set. Each tile keeps
 * what it was built with in its click handler, so another item or set needs a new tile. A click
 * plays a sound, lets the picture pop through the shared Answer and opens the matching window
 * through BookControl.
 */
using ClientDataContainer;
using Vorn.Client.UI.Parts;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>An item of the book. A click tells more about it.</summary>
public sealed class BookUIItem : Node
{
    private readonly ItemPicture item;

    public BookUIItem(ItemsTemplate template, float size)
    {
        Name = template.StringId;
        this.Sized(size, size);
        item = new ItemPicture(size) { ShowsRace = true, ShowsMaterial = true };
        item.Show(template);
        Add(item);
        Pointer.Clicked = _ => OnClickInformation(template);
    }

    private void OnClickInformation(ItemsTemplate template)
    {
        SoundManager.PlayClickLevel1();
        Answer(item);
        BookControl.Open(template);
    }

    /// <summary>What is clicked pops.</summary>
    internal static void Answer(Node node) => node.Play(Clip.Sequence(node.ScaleTo(1.06f, 0.05f), node.ScaleTo(1, 0.12f)), unscaled: true);
}

/// <summary>A set of the book.</summary>
public sealed class BookUISetEffect : Node
{
    private readonly Picture icon = new Picture().At(10, 16, 112, 112);

    public BookUISetEffect(ItemSet set)
    {
        // A set of a race is named after it, and only one without a race after its material.
        Name = set.Race?.ToString() ?? set.Material.ToString()!;
        this.Sized(132, 152);
        icon.Sprite = set.Emblem;
        Add([new Picture("ui", "row").Stretched(), icon]);
        Pointer.Clicked = _ =>
        {
            SoundManager.PlayClickLevel1();
            // Only the emblem pops; the row behind it stays still.
            BookUIItem.Answer(icon);
            BookControl.Open(set);
        };
    }
}
