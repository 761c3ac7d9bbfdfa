namespace Vorn.Client.Scenes.BattleScene.Hud;

// What the player does on the battle's screen, for a lesson that waits for it.

public sealed class OpenItemDetailPopupEvent(int templateId, PopupItemDetail itemDetailPopup) : UiEvent
{
    public int ItemTemplateId { get; } = templateId;

    public PopupItemDetail ItemDetailPopup { get; } = itemDetailPopup;
}

public sealed class OpenSetEffectDetailPopupevent(PopupSetEffectDetail set) : UiEvent
{
    public PopupSetEffectDetail SetEffectDetailPopup { get; } = set;
}

public sealed class ItemBuyButtonClickedEvent(int templateId) : UiEvent
{
    public int ItemTemplateId { get; } = templateId;
}

public sealed class RollDiceEvent : UiEvent
{
    public int SelectedCharacter { get; set; }

    public int Index { get; set; }
}
