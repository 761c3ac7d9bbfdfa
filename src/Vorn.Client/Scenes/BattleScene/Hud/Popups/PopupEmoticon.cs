/*
 * Offers a row of face slots in a small popup and turns a click on one into a request event with
 * that emoticon and the playing hero's nickname. The constructor makes a slot for each index from
 * Pleasure up to, but not including, Max. StandOver places the popup above a given button; a click
 * on a slot then leads to OnImoticonButtonClick, which queues the request if there is a hero and
 * hides the popup either way.
 */
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Five faces for those who have no time to write. What is picked shows over the hero when it comes back from the battle.</summary>
public sealed class PopupEmoticon : Node
{
    private const float SlotStep = 89;
    private const float PopupWidth = 472;
    private const float PopupHeight = 118;

    private readonly Picture arrow = new Picture(Pieces.Ui("panel-tooltip-arrow")).At(0, PopupHeight - 8);
    private readonly List<EmoticonSlot> emoticonSlotList = [];

    public PopupEmoticon()
    {
        this.Sized(PopupWidth, PopupHeight);
        Add(new Picture(Pieces.Ui("panel-tooltip")) { BlocksPointer = true }.Stretched());
        Add(arrow);
        for (var index = Consts.EmoticonIndex.Pleasure; index < Consts.EmoticonIndex.Max; index++)
        {
            // Slots stand 89 apart: the fifth begins at 14 + 4 * 89 = 370 and ends at 458, which
            // leaves 14 to the right edge as on the left.
            var slot = new EmoticonSlot(index).At(14 + emoticonSlotList.Count * SlotStep, 11, 88, 88);
            slot.Clicked += () => OnImoticonButtonClick(slot);
            emoticonSlotList.Add(slot);
            Add(slot);
        }
    }

    public void StandOver(Node button)
    {
        var place = button.ToWorld(new(button.Width / 2, 0));
        var left = Math.Clamp(place.X - PopupWidth / 2, 8, Game.SurfaceWidth - PopupWidth - 8);
        Position = new(left, place.Y - PopupHeight - 14);
        // Measured from the clamped edge, so the arrow keeps to the button when the popup can't be
        // centred on it. With place.X at 100, left would be -136 and becomes 8, and the arrow's
        // middle lies at 92.
        arrow.X = place.X - left - arrow.Width / 2;
    }

    public void OnImoticonButtonClick(EmoticonSlot clickSlot)
    {
        SoundManager.PlayClickLevel2();
        if (BattleManager.Instance.Battle?.GetPlayingUnit() is { } hero)
            ClientEventManager.Instance.AddRequestClientEvent(new ReqeustEmoticon { EmoticonIndex = clickSlot.EmoticonIndex, Nickname = hero.Nickname });
        Active = false;
        UIManager.Uncover();
    }
}

public sealed class EmoticonSlot : Button
{
    private static readonly SKPaint Ground = new() { Color = Colours.Violet, IsAntialias = true };

    private bool isUnderPointer;

    public EmoticonSlot(Consts.EmoticonIndex emoticonIndex)
    {
        EmoticonIndex = emoticonIndex;
        Add(new Picture(PopupEmoticonChat.SpriteOf(emoticonIndex)).At(6, 6, 76, 76));
        Pointer.Entered += _ => isUnderPointer = true;
        Pointer.Left += _ => isUnderPointer = false;
    }

    public Consts.EmoticonIndex EmoticonIndex { get; }

    protected override void Draw(SKCanvas canvas)
    {
        base.Draw(canvas);
        if (isUnderPointer)
            canvas.DrawCircle(Width / 2, Height / 2, 44, Ground);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // A slot that is disabled under the pointer would otherwise keep the flag, and its circle
        // would be drawn again when it comes back.
        isUnderPointer = false;
    }
}
