using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Effects;
using GameContents.Battle.Events;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;

namespace Vorn.Client.Tests.Battle;

/// <summary>Tells what it would have shown on the player's screen.</summary>
internal sealed class SpiedScene : LocalBattleScene
{
    public HudSpy Spy => (HudSpy)Hud;

    public UnitData Hero => AllyDatas[0];

    public void ShowOfHero(BattleEvent battleEvent)
    {
        ProcessEvent(Hero, battleEvent);
        Show.NextProcessSkillEvent();
    }

    public void AddStep(int playTime, Action begin, Action end) => Timeline.Add(playTime, begin, end);

    protected override IBattleHud MakeHud(MainLayer mainLayer) => new HudSpy();
}

internal sealed class HudSpy : Node, IBattleHud
{
    /// <summary>Hits and states.</summary>
    public List<object> Shown { get; } = [];

    public int Healed { get; private set; }

    /// <summary>Over the hero, with their delays.</summary>
    public List<(string Text, float Delay)> ItemTexts { get; } = [];

    public List<(object Set, float Delay)> Sets { get; } = [];

    public List<ItemData> Combined { get; } = [];

    public bool IsDoubleSpeed { get; set; }

    public bool IsUIHide { get; set; }

    public Node PopupCanvas { get; } = new();

    public void ShowDamage(UnitData unitData, DamageSet damageSet, float delay) => Shown.Add(damageSet);

    public void AddContinuousStates(UnitData unitData, ContinuousState state) => Shown.Add(state);

    public void ShowHeal(UnitData unitData, int heal, float delay) => Healed += heal;

    public void ShowItemEffectText(UnitData unitData, string text, float delay, bool isItemSetEffect) => ItemTexts.Add((text, delay));

    public void ShowItemSetEffectDesc(string text, RaceType race, float delay) => Sets.Add((race, delay));

    public void ShowItemSetEffectDesc(string text, MaterialType material, float delay) => Sets.Add((material, delay));

    public void CombineItemEffectInvoke(ItemData item) => Combined.Add(item);

    public void ActiveDoubleSpeed(bool isActive)
    {
    }

    public void AddUnit(UnitData unitData)
    {
    }

    public void RemoveUnit(UnitData unitData)
    {
    }

    public void UpdateStatus(UnitData unitData)
    {
    }

    public void UpdateHp(UnitData unitData)
    {
    }

    public void UpdateLevel(UnitData unitData)
    {
    }

    public void UpdateActionGauges()
    {
    }

    public void ShowCommonFloatingText(UnitData unitData, string text, float delay, SKColor color)
    {
    }

    public void ShowSkillName(UnitData unitData, string skillName, bool isActive, SkillCategoryType category, float delay)
    {
    }

    public void UpdateConcurrentlyCalculatedUI()
    {
    }

    public void RemoveContinuousStates(UnitData unitData, ContinuousState state)
    {
    }

    public void OnClickUnitData(UnitHandler unitHandler)
    {
    }

    public void SetCharacterUseSkillActive(int skillTemplateId, UnitData unitData)
    {
    }

    public void ShowEmoticonChat(UnitData unitData, int emoticonIndex, bool isEnemy)
    {
    }

    public void SetBattleStatueShareButtonVisible()
    {
    }

    public void AddBattleLog(string logText)
    {
    }

    public void RefreshGold()
    {
    }

    public void RefreshMyShop()
    {
    }

    public void RefreshMyFriendShop()
    {
    }

    public void RefreshAllShops()
    {
    }

    public void RefreshMyInventory()
    {
    }

    public void RefreshMyWarehouse()
    {
    }

    public void RefreshMyContainer()
    {
    }

    public void RefreshSetEffect()
    {
    }

    public void RefreshAllItems()
    {
    }

    public void RefreshSkills()
    {
    }

    public void RefreshDetailPopupIsBuyable()
    {
    }

    public void RefreshRefreshButton()
    {
    }

    public void RemoveShopPopup()
    {
    }

    public bool IsBlockingShop() => false;

    public void DesiredItemButtonRefresh(ItemData item)
    {
    }

    public void ReserveDroppedItem(ItemData droppedItem, ItemData? combinedItem)
    {
    }

    public bool IsAnyDroppedItem() => false;

    public bool ProcessDropItemEffects(UnitData unitData) => false;

    public void HideInventoryAndshop()
    {
    }

    public void SetOneRoundBattleUIs()
    {
    }

    public void ToggleShowInventoryAndshop()
    {
    }

    public void CloseAllPopup()
    {
    }

    public void Initialize()
    {
    }
}
