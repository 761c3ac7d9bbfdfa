using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Effects;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>
/// What the battle scene tells the player's screen over the battlefield.
/// </summary>
public interface IBattleHud
{
    /// <summary>The player has switched to the higher speed.</summary>
    bool IsDoubleSpeed { get; }

    /// <summary>The player's items and the shops are out of sight.</summary>
    bool IsUIHide { get; set; }

    void ActiveDoubleSpeed(bool isActive);

    /// <summary>Where the screen's popups stand, over everything else in the scene.</summary>
    Node PopupCanvas { get; }

    // Units

    void AddUnit(UnitData unitData);

    void RemoveUnit(UnitData unitData);

    void UpdateStatus(UnitData unitData);

    void UpdateHp(UnitData unitData);

    void UpdateLevel(UnitData unitData);

    void UpdateActionGauges();

    /// <summary>Whatever changes by itself, in every frame.</summary>
    void UpdateConcurrentlyCalculatedUI();

    void AddContinuousStates(UnitData unitData, ContinuousState state);

    void RemoveContinuousStates(UnitData unitData, ContinuousState state);

    void OnClickUnitData(UnitHandler unitHandler);

    void SetCharacterUseSkillActive(int skillTemplateId, UnitData unitData);

    void ShowEmoticonChat(UnitData unitData, int emoticonIndex, bool isEnemy);

    void SetBattleStatueShareButtonVisible();

    // Texts over the units, all delays in seconds

    void ShowCommonFloatingText(UnitData unitData, string text, float delay, SKColor color);

    void ShowDamage(UnitData unitData, DamageSet damageSet, float delay);

    void ShowHeal(UnitData unitData, int heal, float delay);

    void ShowSkillName(UnitData unitData, string skillName, bool isActive, SkillCategoryType category, float delay);

    void ShowItemEffectText(UnitData unitData, string text, float delay, bool isItemSetEffect);

    void ShowItemSetEffectDesc(string text, RaceType race, float delay);

    void ShowItemSetEffectDesc(string text, MaterialType material, float delay);

    void AddBattleLog(string logText);

    // Items, shops and gold

    void RefreshGold();

    void RefreshMyShop();

    void RefreshMyFriendShop();

    void RefreshAllShops();

    void RefreshMyInventory();

    void RefreshMyWarehouse();

    void RefreshMyContainer();

    void RefreshSetEffect();

    void RefreshAllItems();

    void RefreshSkills();

    void RefreshDetailPopupIsBuyable();

    void RefreshRefreshButton();

    void RemoveShopPopup();

    bool IsBlockingShop();

    void DesiredItemButtonRefresh(ItemData item);

    void CombineItemEffectInvoke(ItemData item);

    void ReserveDroppedItem(ItemData droppedItem, ItemData? combinedItem);

    bool IsAnyDroppedItem();

    bool ProcessDropItemEffects(UnitData unitData);

    void HideInventoryAndshop();

    /// <summary>For a battle without a game around it.</summary>
    void SetOneRoundBattleUIs();

    void ToggleShowInventoryAndshop();

    // Popups

    void CloseAllPopup();

    /// <summary>As at the client's start.</summary>
    void Initialize();
}

/// <summary>The panel that tells how far the game is.</summary>
public interface IRoundInformation
{
    void SetRoundText(string text);

    void SetTurnText(string text);

    /// <param name="round">From 0.</param>
    void SetRound(int round);

    void Show();
}
