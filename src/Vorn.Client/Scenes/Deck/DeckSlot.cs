/*
 * Takes the cards dropped on one place of the page and passes them to DeckControl. A card that
 * comes from a slot swaps places, while one from the list, which has no SlotIndex, replaces the
 * hero here.
 */
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A place on the page. It lights up while a hero is carried about.</summary>
public sealed class DeckSlot : Node
{
    private readonly GoldRim light = new();

    public DeckSlot(int slotIndex, float x, float y)
    {
        Name = $"Slot{slotIndex}";
        this.At(x, y, DeckUIItem.CardWidth, DeckUIItem.CardHeight);
        var ground = Pieces.Well(0, 0, Width, Height);
        Add([ground, new Picture("ui", "icon-plus") { Tint = new SKColor(0xff, 0xff, 0xff, 0x60) }.At((Width - 40) / 2, (Height - 40) / 2, 40, 40), light.Hidden()]);
        Pointer.Dropped = args =>
        {
            // The source is the card itself, not the copy under the pointer. A card recycled
            // during the drag is no longer IsDragged, so its drop does nothing instead of placing
            // whichever hero it shows now.
            if (args.Source is DeckUIItem { IsDragged: true, CharacterData: { } hero } card)
                Drop(card, hero.TemplateId, slotIndex);
        };
    }

    public bool IsLit
    {
        set
        {
            light.Active = value;
            light.SiblingIndex = Children.Count; // over the card
        }
    }

    private static void Drop(DeckUIItem card, int hero, int slotIndex)
    {
        Log.Trace($"[DeckSlot] OnDrop : {slotIndex}");
        if (card.SlotIndex is { } from)
            DeckControl.SwapDeckItems(from, slotIndex);
        else
            DeckControl.DropDeckItem(hero, slotIndex);
    }
}
