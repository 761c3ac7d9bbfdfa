/*
 * Shows dropped items as icons and flies each into its slot. CreateDroppedItem adds a Flight that
 * waits without a slot, ProcessDropItemEffect gives it slot and goal, and from then on
 * OnEveryFrame moves it while the icon in the slot fades in. Remove ends a flight, whether it
 * arrived or was called off by RemoveDroppedItem, and tells whoever registered through
 * TellOnArrival. Flights and news are matched by the item's Id.
 */
using System.Numerics;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Lets items that fell from enemies fly into the slots that hold them already.</summary>
public sealed class UIEffectManager : Node
{
    private const float DropItemMoveSpeed = 800;
    private const float InventoryFadeInSpeed = 2;
    private const float ArrivalDistance = 10;
    private const float IconSize = 56;

    /// <summary>Oldest first.</summary>
    private readonly List<Flight> dropItems = [];

    /// <summary>What is to be told of an item when it has come.</summary>
    private readonly List<(ItemData Item, Action Tell)> news = [];

    public UIEffectManager()
    {
        IgnoresPointer = true;
        this.Stretched();
    }

    public bool IsAnyOnItsWay => dropItems.Exists(static flight => flight.Slot is not null);

    public void CreateDroppedItem(ItemData itemData, Vector2 position)
    {
        var icon = new SimpleItemIcon(IconSize);
        icon.SetVisibleTier(false);
        icon.Refresh(itemData);
        // The position is the middle of the icon: at (300, 200) its corner lies at (272, 172).
        Add(icon.At(position.X - IconSize / 2, position.Y - IconSize / 2));
        dropItems.Add(new Flight(icon));
    }

    public void ProcessDropItemEffect(ItemData itemData, InventorySlot inventorySlot, bool isCombine)
    {
        if (Find(itemData) is not { } flight)
        {
            Log.Warn("Drop item already processed");
            return;
        }

        flight.Slot = inventorySlot;
        // The goal is the corner at which the icon is centred on the slot, in the coordinates of
        // this node. It is worked out once, so a slot that moves later isn't followed.
        flight.End = FromWorld(inventorySlot.ToWorld(inventorySlot.Size / 2)) - flight.Icon.Size / 2;
        // Begins at the present alpha of the slot's icon, so one that is already visible doesn't
        // go dark.
        flight.Fade = inventorySlot.GetItemIcon()?.GetAlphaValue() ?? 0;
        inventorySlot.GetItemEffectInvoke();
        if (isCombine)
            inventorySlot.CombineItemEffectInvoke();
    }

    public void RemoveDroppedItem(ItemData itemData)
    {
        if (Find(itemData) is { } flight)
            Remove(flight);
    }

    public void TellOnArrival(ItemData itemData, Action tell) => news.Add((itemData, tell));

    private Flight? Find(ItemData item) => dropItems.Find(flight => flight.Icon.GetItemData()?.Id == item.Id);

    private void Remove(Flight flight)
    {
        // Flight and news leave their lists before anything is told, so a callback that asks here
        // again finds them gone.
        dropItems.Remove(flight);
        var told = news.FindAll(entry => entry.Item.Id == flight.Icon.GetItemData()?.Id);
        news.RemoveAll(told.Contains);
        told.ForEach(static entry => entry.Tell());
        flight.Icon.Destroy();
    }

    protected override void OnEveryFrame()
    {
        // Runs backwards because Step can remove the flight at i.
        for (var i = dropItems.Count - 1; i >= 0; i--)
            Step(dropItems[i], Game.Clocks.DeltaTime);
    }

    private void Step(Flight flight, float seconds)
    {
        if (flight.Slot is null)
            return;

        if (flight.Slot.GetItemIcon() is not { } target)
        {
            Remove(flight); // sold or merged meanwhile
            return;
        }

        var way = flight.End - flight.Icon.Position;
        var step = DropItemMoveSpeed * seconds;
        // At 60 frames a second a step is 800 / 60, about 13. A way no longer than that jumps to
        // the end, which also keeps a way of length zero from being normalized.
        flight.Icon.Position = way.Length() <= step ? flight.End : flight.Icon.Position + Vector2.Normalize(way) * step;
        flight.Fade = MathF.Min(1, flight.Fade + InventoryFadeInSpeed * seconds);
        target.ChangeAlphaValue(flight.Fade);
        if (Vector2.Distance(flight.Icon.Position, flight.End) > ArrivalDistance)
            return;

        // The fade from 0 takes half a second, in which an icon flies 400, so after a shorter
        // flight the rest is made up here.
        target.ChangeAlphaValue(1);
        Remove(flight);
    }

    private sealed class Flight(SimpleItemIcon icon)
    {
        public SimpleItemIcon Icon { get; } = icon;

        /// <summary>None until it sets off.</summary>
        public InventorySlot? Slot { get; set; }

        public Vector2 End { get; set; }

        public float Fade { get; set; }
    }
}
