/*
 * Icons of items that a player can pick as a wish. DesiredItem adds a rim for the selected state
 * and reports clicks to its manager while clicking is allowed; DesiredItemWithButton adds a button
 * that reports the same click, and a dark cover. Neither selects itself on a click: the rim
 * changes only through SetSelectItem, which Refresh also calls to clear it.
 */
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>An item that could be wished for.</summary>
public class DesiredItem : ItemIcon
{
    /// <summary>
    /// The negative margin lets the rim reach 6 units beyond the icon on each side.
    /// </summary>
    private readonly Node selectImage = new SelectRim().Stretched(-6).Hidden();
    private bool isActive = true;

    public DesiredItem(float size) : base(size) => Add(selectImage);

    /// <summary>
    /// Clears the selection as well, so whoever wants the icon to stay selected has to call
    /// SetSelectItem again afterwards.
    /// </summary>
    public override void Refresh(ItemData itemData, IItemManager? manager, ItemContainerType popupType, Unit unit)
    {
        base.Refresh(itemData, manager, popupType, unit);
        SetSelectItem(false);
    }

    public void SetSelectItem(bool isSelected) => selectImage.Active = isSelected;

    public void SetActiveClick(bool isActive) => this.isActive = isActive;

    protected override void OnPointerClick()
    {
        // Without a manager the click has no effect.
        if (isActive)
            Manager?.OnItemClick(this);
    }

    private sealed class SelectRim : Node
    {
        private static readonly SKPaint Edge = new() { Color = Colours.Outline, IsStroke = true, StrokeWidth = 9, IsAntialias = true };
        private static readonly SKPaint Light = new() { Color = new SKColor(0xff, 0xdf, 0x6e), IsStroke = true, StrokeWidth = 5, IsAntialias = true };

        public SelectRim() => IgnoresPointer = true;

        protected override void Draw(SKCanvas canvas)
        {
            // Both strokes follow the same line. The wide one, 9 units, goes first, and the 5
            // units of light over it leave 2 dark units on either side; in the other order the
            // light would be covered.
            canvas.DrawRoundRect(0, 0, Width, Height, 22, 22, Edge);
            canvas.DrawRoundRect(0, 0, Width, Height, 22, 22, Light);
        }
    }
}

/// <summary>The same with a button of its own for the wish.</summary>
public sealed class DesiredItemWithButton : DesiredItem
{
    private const int WishText = 10089;
    private const float ButtonText = 20;
    private const float LongestWish = 60;

    private readonly Button desiredButton;
    private readonly ColourBox disactiveIcon;

    public DesiredItemWithButton(float size) : base(size)
    {
        desiredButton = new Button(Looks.Blue, StringsHelper.GetMessage(WishText));
        var label = desiredButton.Label;
        label.Style = label.Style.Sized(ButtonText);
        // FullWidth has to be measured at the size of 20 set just above. A label 80 wide then gets
        // 20 * 60 / 80 = 15, while one 50 wide would get 24 and is held at 20.
        label.Style = label.Style.Sized(MathF.Min(ButtonText, ButtonText * LongestWish / label.FullWidth)); // some languages need more room
        disactiveIcon = new ColourBox(Colours.Night.WithAlpha(0x90), size * 0.19f) { IgnoresPointer = true };
        // The button is 80 wide, so starting at size / 2 - 40 centres it under the icon, 12 units
        // below its edge.
        Add([disactiveIcon.At(0, 0, size, size).Hidden(), desiredButton.At(size / 2 - 40, size + 12, 80, 56)]);
        desiredButton.Clicked += OnDesiredButtonClick;
        // Starts with the button hidden, which also turns off the clicks that DesiredItem allows
        // by default.
        SetDesiredButtonVisible(false);
    }

    /// <summary>Without it the icon cannot be clicked either.</summary>
    public void SetDesiredButtonVisible(bool isActive)
    {
        SetActiveClick(isActive);
        desiredButton.Active = isActive;
    }

    /// <summary>The hero owns none.</summary>
    public void SetDisactiveIcon(bool isActive) => disactiveIcon.Active = isActive;

    /// <summary>
    /// Reports the icon itself, just as a click on it would, but without asking whether clicks on
    /// the icon are allowed.
    /// </summary>
    public void OnDesiredButtonClick() => Manager?.OnItemClick(this);
}
