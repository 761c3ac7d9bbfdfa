/*
 * Builds the overlay of a battle and passes what the battle reports to the child that shows it:
 * bars and texts to the field HUD, entries at the sides to the team information, items and shops
 * to the inventory manager, falling items to the effect manager. The tool row and the inventory
 * share one lower part, which Slide moves down and up and whose height steers the camera in each
 * frame. Double speed and the hidden state are static, so they pass from one instance to the next,
 * while the controls of an instance follow them only through ActiveDoubleSpeed and Slide. Units
 * have to come in through AddUnit before ExchangePlayingUnit or the report popups can find them.
 */
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Effects;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>
/// The player's screen over a battle. The battle scene tells it what has happened; whatever the player does on it is a request
/// to the battle, and nothing here changes before the battle has answered.
/// </summary>
public partial class UIManager : Node
{
    private const float SlideTime = 0.22f;
    /// <summary>
    /// How far the lower part goes down when hidden. It is also the divisor for the camera's lift,
    /// so it must not be zero.
    /// </summary>
    private const float PanelHeight = 184;
    /// <summary>
    /// Inclusive: in PVP the button for other battles shows up to round 2, and from round 3 on
    /// SetBattleStatueShareButtonVisible turns it off.
    /// </summary>
    private const int LastRoundWithOtherBattles = 2;

    private static bool isUIHide;
    private static bool isDoubleSpeed;

    private readonly MainLayer mainLayer;
    private readonly FieldHud fieldHud;
    private readonly UITeamInformationManager uiTeamInformationManager = new();
    private readonly UIInventoryManager uiInventoryManager = new();
    private readonly UIEffectManager effectManager = new();
    private readonly Refusal refusal = new();
    private readonly Node lowerPart;
    private readonly Button battleStatusShareButton = MakeTool("other-battles");
    private readonly Button battleLogButton = MakeTool("battle-log");
    private readonly Button battleStatusButton = MakeTool("battle-status");
    private readonly Button emoticonButton = MakeTool("emote");
    private readonly SpeedButton doubleSpeedButton = new();
    private readonly Button hideInventoryButton = MakeTool("arrow-down");
    /// <summary>
    /// Every unit that was ever added. RemoveUnit leaves this list alone, so the battle status
    /// popup still counts the fallen, and ExchangePlayingUnit goes over them as well.
    /// </summary>
    private readonly List<UnitData> unitDatas = [];
    private readonly List<string> battleLog = [];
    /// <summary>
    /// The last slide begun, kept so that the next one can stop it.
    /// </summary>
    private Tween? slide;
    /// <summary>
    /// False until the first frame has run. Until then Slide puts the panel in its place without a
    /// movement.
    /// </summary>
    private bool isSeen;

    public UIManager(MainLayer mainLayer)
    {
        this.mainLayer = mainLayer;
        this.Stretched();
        fieldHud = new FieldHud(mainLayer);
        Tools = new Row(4) { battleStatusShareButton, battleLogButton, battleStatusButton, emoticonButton, doubleSpeedButton, hideInventoryButton };
        Tools.Along = 1;
        // Tools and inventory get one parent, so that a single change of its Y carries both. Tools
        // has to exist before this line.
        lowerPart = new Node { Tools.At(464, 468, 808, 64), uiInventoryManager }.Stretched();
        Add([fieldHud, uiTeamInformationManager, lowerPart, effectManager, refusal]);
        PopupCanvas = MakePopupCanvas();
        Register(PopupCanvas, effectManager);
        refusal.Use();
        BindButtons();
    }

    /// <summary>Where a kind of battle puts buttons of its own, in front of the others.</summary>
    public Row Tools { get; }

    /// <summary>Where the screen's popups stand, over everything else in the scene.</summary>
    public Node PopupCanvas { get; }

    public GainLayer GainLayer => fieldHud.GainLayer;

    /// <summary>Stands over what is asked between two rounds, when there is time to show a feeling.</summary>
    public PopupEmoticon PopupEmoticon { get; } = new PopupEmoticon().Hidden();

    private static BattleManager Session => BattleManager.Instance;

    private static Button MakeTool(string icon) => new Button(Looks.RoundBlue) { Icon = Pieces.Icon(icon, 40) }.Sized(64, 64).Named(icon);

    private void BindButtons()
    {
        battleLogButton.Clicked += OnBattleLogButtonClick;
        battleStatusButton.Clicked += OnBattleStatusButtonClick;
        battleStatusShareButton.Clicked += OnBattleStatusShareButtonClick;
        hideInventoryButton.Clicked += ToggleShowInventoryAndshop;
        emoticonButton.Clicked += OnImoticonClick;
        // Asks for the opposite of what holds at the moment of the click. Flag and rim stay as
        // they are until ActiveDoubleSpeed is called, so two quick clicks before that ask for the
        // same value twice.
        doubleSpeedButton.Clicked += () => ClientEventManager.Instance.AddRequestClientEvent(new RequestDoubleSpeedEvent { IsOn = !isDoubleSpeed });
        // Off from the start; only SetBattleStatueShareButtonVisible can turn it on.
        battleStatusShareButton.Active = false;
    }

    public UIInventoryManager GetInventoryManager() => uiInventoryManager;

    // Speed and the panel outlive the scene, which is another one in each round

    public static bool IsDoubleSpeed() => isDoubleSpeed;

    /// <summary>
    /// Changes the flag alone. Where the button's rim has to follow, ActiveDoubleSpeed is the one
    /// to call.
    /// </summary>
    public static void SetDoubleSpeed(bool isActive) => isDoubleSpeed = isActive;

    /// <summary>
    /// Changes the flag alone and moves no panel. The next toggle, RefreshRefreshButton and the
    /// start of the set effect texts go by it.
    /// </summary>
    public static void SetUIHide(bool set) => isUIHide = set;

    /// <summary>
    /// Resets the panel only; double speed keeps its value.
    /// </summary>
    public static void Initialize() => isUIHide = false;

    public void ActiveDoubleSpeed(bool isActive)
    {
        isDoubleSpeed = isActive;
        doubleSpeedButton.IsOn = isActive;
    }

    /// <summary>The fight gets the room, and the fighters come down with the panel.</summary>
    public void HideInventoryAndshop() => Slide(isHidden: true);

    public void RestoreInventoryAndShop() => Slide(isHidden: false);

    /// <summary>
    /// The one way in which the panel moves. The flag changes at once, while lowerPart.Y needs
    /// SlideTime to catch up, so code that needs the place on the screen must read Y and not the
    /// flag.
    /// </summary>
    private void Slide(bool isHidden)
    {
        isUIHide = isHidden;
        uiInventoryManager.SetHideInventory(isHidden);
        // The same arrow serves both ways: turned by 180 degrees it points up while the panel is
        // hidden.
        hideInventoryButton.Icon!.Rotation = isHidden ? 180 : 0;
        // A slide still under way would go on writing the same Y as the new one, so it ends first.
        slide?.Stop();
        Introduce(lowerPart); // the wish comes to lie where the arrow was
        // A battle that opens with a hidden panel shows it hidden from the first frame instead of
        // sliding it away before the player's eyes.
        if (isSeen)
            slide = lowerPart.Play(lowerPart.MoveTo(0, isHidden ? PanelHeight : 0, SlideTime), unscaled: true);
        else
            lowerPart.Y = isHidden ? PanelHeight : 0;
    }

    /// <summary>Also once at the start when the rounds before are only caught up with: then nobody can shop.</summary>
    public void ToggleShowInventoryAndshop()
    {
        // Hiding is possible at any time, but in a replayed turn a click on the arrow does not
        // bring the panel back. Only this path asks about the replay; RestoreInventoryAndShop
        // itself does not.
        if (!isUIHide)
            HideInventoryAndshop();
        else if (!Session.IsReconnectReplayTurn())
            RestoreInventoryAndShop();
    }

    protected override void OnEveryFrame()
    {
        isSeen = true;
        // Taken from the real Y and not from the flag, so the camera moves along with the slide: Y
        // 0 gives 1, Y 46 gives 0.75, and Y 184, fully hidden, gives 0.
        mainLayer.VornLayer.Camera.Lift = 1 - lowerPart.Y / PanelHeight;
    }

    // Units

    public void AddUnit(UnitData unitData)
    {
        fieldHud.AddUnit(unitData);
        uiTeamInformationManager.AddUnit(unitData);
        if (unitData.IsPlayingCharacter)
        {
            // The inventory has to know its hero before the container and the shops are refreshed
            // for it. The last of these calls may also slide a hidden panel back in, when a
            // refresh is free.
            uiInventoryManager.SetPlayingCharacter(unitData);
            RefreshMyContainer();
            RefreshRefreshButton();
        }

        unitDatas.Add(unitData);
    }

    /// <summary>The statistics keep it.</summary>
    public void RemoveUnit(UnitData unitData)
    {
        uiTeamInformationManager.RemoveUnit(unitData);
        fieldHud.RemoveUnit(unitData);
    }

    /// <summary>In an item set-up the player shops for one hero after the other.</summary>
    public void ExchangePlayingUnit(Unit unit)
    {
        foreach (var unitData in unitDatas)
        {
            // Set before the two UpdateSide calls, because the colours of bars and entries are
            // chosen by this flag. If no unit matches, all lose the flag and the inventory keeps
            // the hero it had.
            unitData.IsPlayingCharacter = unitData.IsMe(unit);
            fieldHud.UpdateSide(unitData);
            uiTeamInformationManager.UpdateSide(unitData);
            if (unitData.IsPlayingCharacter)
                uiInventoryManager.ExchangePlayingCharacter(unitData);
        }
    }

    /// <summary>
    /// Does nothing for a null handler, nor while a popup is open, so a click on the field cannot
    /// put unit details over it.
    /// </summary>
    public void OnClickUnitData(UnitHandler? unitHandler)
    {
        if (!HasAnyPopup() && unitHandler is not null)
            uiTeamInformationManager.OnClickCharacterInformation(unitHandler.GetUnit());
    }

    /// <summary>
    /// The emoticon appears in one place only: the field HUD is asked first, and only when it
    /// answers false does the entry at the side show it.
    /// </summary>
    public void ShowEmoticonChat(UnitData unitData, int emoticonIndex, bool isEnemy)
    {
        if (!fieldHud.ShowEmoticon(unitData, emoticonIndex, isEnemy))
            uiTeamInformationManager.ShowEmoticon(unitData, emoticonIndex, isEnemy);
    }

    public void UpdateLevel(UnitData unitData) => fieldHud.UpdateLevel(unitData);

    public void UpdateStatus(UnitData unitData) => fieldHud.UpdateStatus(unitData);

    public void HideBars() => fieldHud.HideBars();

    public void UpdateHp(UnitData unitData) => fieldHud.UpdateHp(unitData);

    public virtual void AddContinuousStates(UnitData unitData, ContinuousState state) => fieldHud.AddContinuousStates(unitData, state);

    public void RemoveContinuousStates(UnitData unitData, ContinuousState state) => fieldHud.RemoveContinuousStates(unitData, state);

    public void UpdateActionGauges() => fieldHud.UpdateActionGauges();

    public void SetCharacterUseSkillActive(int skillTemplateId, UnitData unitData) => uiTeamInformationManager.SetActiveSkill(skillTemplateId, unitData);

    public void RefreshSkills() => uiTeamInformationManager.RefreshSkills();

    // Texts

    public virtual void ShowDamage(UnitData unitData, DamageSet damageSet, float delay) => fieldHud.ShowDamage(unitData, damageSet, delay);

    public virtual void ShowHeal(UnitData unitData, int heal, float delay) => fieldHud.ShowHeal(unitData, heal, delay);

    public void ShowCommonFloatingText(UnitData unitData, string text, float delay, SKColor color) => fieldHud.ShowCommonFloatingText(unitData, text, delay, color);

    /// <summary>
    /// Set effects are dropped here, as they have a way of their own in ShowItemSetEffectDesc.
    /// </summary>
    public virtual void ShowItemEffectText(UnitData unitData, string text, float delay, bool isItemSetEffect)
    {
        if (!isItemSetEffect)
            fieldHud.ShowItemEffectText(unitData, text, delay);
    }

    /// <summary>
    /// FindSetEffectStart is passed as a method, not as a finished place, so it can be worked out
    /// late. It adds the way the panel still has to go: just hidden with Y at 0 it adds 184,
    /// halfway at Y 92 it adds 92, and at rest it adds 0. The race plays no part in the text.
    /// </summary>
    public virtual void ShowItemSetEffectDesc(string text, RaceType race, float delay) =>
        GainLayer.TellSetEffect(text, FindSetEffectStart, delay);

    public virtual void ShowItemSetEffectDesc(string text, MaterialType material, float delay) =>
        GainLayer.TellSetEffect(text, FindSetEffectStart, delay);

    /// <summary>Where the panel goes, when it has just set off.</summary>
    private Vector2 FindSetEffectStart() => uiInventoryManager.SetEffectStart + new Vector2(0, (isUIHide ? PanelHeight : 0) - lowerPart.Y);

    public void ShowSkillName(UnitData unitData, string skillName, bool isActive, SkillCategoryType category, float delay) =>
        fieldHud.ShowSkillName(unitData, skillName, isActive, category, delay);

    // Items

    public void RefreshGold() => uiInventoryManager.GetCurrentShopLayer().RefreshGold();

    public void RefreshMyShop() => uiInventoryManager.GetCurrentShopLayer().RefreshShop();

    public void RefreshMyFriendShop() => uiInventoryManager.GetCurrentShopLayer().RefreshFriendShop();

    public void RefreshAllShops()
    {
        RefreshMyShop();
        RefreshMyFriendShop();
        RefreshRefreshButton();
    }

    public void RefreshMyInventory() => uiInventoryManager.InventoryRefresh();

    public void RefreshMyWarehouse() => uiInventoryManager.WarehouseRefresh();

    public void RefreshSetEffect() => uiInventoryManager.ItemSetEffectRefresh();

    /// <summary>
    /// Covers what the hero holds and what both shops offer, but not the refresh button, for which
    /// AddUnit makes a call of its own.
    /// </summary>
    public void RefreshMyContainer()
    {
        RefreshMyInventory();
        RefreshSetEffect();
        RefreshMyWarehouse();
        RefreshMyShop();
        RefreshMyFriendShop();
    }

    public void RefreshAllItems() => uiInventoryManager.RefreshAllItems();

    public void RefreshDetailPopupIsBuyable() => uiInventoryManager.RefreshDetailPopupIsBuyable();

    /// <summary>New offers that cost nothing bring a hidden shop back.</summary>
    public void RefreshRefreshButton()
    {
        // Without a battle there is no price to ask for, so neither the panel nor the button
        // changes.
        if (Session.Battle is not { } battle)
            return;

        // Only a hidden panel is brought back, so repeated refreshes start no new slide while it
        // is already shown.
        if (isUIHide && battle.GetCurrentPlayerRefreshPrice() == 0)
            RestoreInventoryAndShop();
        uiInventoryManager.RefreshRefreshButton();
    }

    public void RemoveShopPopup() => uiInventoryManager.RemovePopup();

    public bool IsBlockingShop() => uiInventoryManager.IsBlocking();

    public void DesiredItemButtonRefresh(ItemData item) => uiInventoryManager.GetCurrentShopLayer().DesiredItemButtonRefresh(item);

    public virtual void CombineItemEffectInvoke(ItemData item) => uiInventoryManager.CombineItemEffectInvoke(item);

    public void UpdateConcurrentlyCalculatedUI() => uiInventoryManager.UpdateConcurrentlyCalculatedUI();

    // Items that fall from enemies

    public void ReserveDroppedItem(ItemData droppedItem, ItemData? combinedItem) => uiInventoryManager.ReserveDroppedItem(droppedItem, combinedItem);

    /// <summary>Whoever has it is still to be seen fighting.</summary>
    public void TellOnArrival(ItemData itemData, Action tell)
    {
        // A reserved drop has not reached the inventory yet, so the effect manager gets the
        // callback; for any other item it runs at once, within this call. ProcessDropItemEffect
        // ends the reservation, so this has to be called before it if the telling is to wait.
        if (uiInventoryManager.IsDroppedItem(itemData))
            effectManager.TellOnArrival(itemData, tell);
        else
            tell();
    }

    public bool IsAnyDroppedItem() => uiInventoryManager.GetDroppedItems().Count > 0;

    public void ShowDroppedItem(ItemData itemData, UnitData unitData) => effectManager.CreateDroppedItem(itemData, fieldHud.PlaceOf(unitData));

    /// <returns>Whether there were any.</returns>
    public bool ProcessDropItemEffects(UnitData unitData)
    {
        // The loop takes each reservation away and Count is read after it, so the answer depends
        // on a collection that RemoveDroppedItem does not shrink.
        var dropped = uiInventoryManager.GetDroppedItems();
        foreach (var (item, _) in dropped)
        {
            ShowDroppedItem(item, unitData);
            ProcessDropItemEffect(item);
        }

        return dropped.Count > 0;
    }

    /// <summary>
    /// Brings one fallen item from the field to its slot. It needs a reservation made by
    /// ReserveDroppedItem, and an icon from ShowDroppedItem if the flight is to be seen.
    /// </summary>
    public void ProcessDropItemEffect(ItemData itemData)
    {
        // Without a reservation no target is known. The icon on the field is still removed, or it
        // would stay lying there.
        if (uiInventoryManager.GetDroppedItem(itemData) is not var (dropped, combined))
        {
            Log.Warn($"Not found! drop item {itemData.Id}");
            effectManager.RemoveDroppedItem(itemData);
            return;
        }

        // If the drop completes a combination, the result takes the slot; otherwise the drop
        // itself does. The effect manager goes on knowing the flying icon by the dropped item, so
        // the two must not be mixed up below.
        var placed = combined ?? dropped;
        var slot = uiInventoryManager.GetReservedDropItemSlot(placed);
        uiInventoryManager.InventoryRefresh();
        uiInventoryManager.WarehouseRefresh();
        // No slot to fly to: the icon just disappears from the field, and the refreshes above have
        // already brought the inventory up to date.
        if (slot is null)
        {
            effectManager.RemoveDroppedItem(dropped);
        }
        else
        {
            // Three cases. An empty slot is given the item, marked as dropped. A slot that already
            // shows this very item after the refresh has its icon made invisible, so that it is
            // not seen twice while the drop is still flying. For a combination, or when another
            // item is shown, the icon stays as it is.
            if (slot.GetItemIcon() is not { } icon)
                uiInventoryManager.SetInventorySlotItemData(placed, slot, isDropped: true);
            else if (combined is null && icon.GetItemData()?.Id == placed.Id)
                icon.ChangeAlphaValue(0);
            effectManager.ProcessDropItemEffect(dropped, slot, combined is not null);
        }

        // Done with or without a slot, and last, because everything above works from the
        // reservation.
        uiInventoryManager.RemoveDroppedItem(dropped);
    }

    // Reports

    /// <summary>Later in a game everybody fights in the same battle.</summary>
    public void SetBattleStatueShareButtonVisible() =>
        battleStatusShareButton.Active = Session.GameManager is { GameMode: GameMode.PVP, Round: <= LastRoundWithOtherBattles };

    public void HideBattleStatusShareButton() => battleStatusShareButton.Active = false;

    public void AddBattleLog(string logText) => battleLog.Add(logText);

    private void OnBattleLogButtonClick()
    {
        SoundManager.PlayClickLevel1();
        var popup = new PopupBattleLog();
        popup.BuildOnce();
        // The popup is built before it is filled, and shown only after that; the other two reports
        // keep the same order.
        popup.OnInitialized(battleLog);
        SetPopup(popup);
    }

    private void OnBattleStatusButtonClick()
    {
        SoundManager.PlayClickLevel1();
        var popup = new PopupBattleStatus();
        popup.BuildOnce();
        // Units go in after BuildOnce and before OnInitialized, fallen ones included.
        unitDatas.ForEach(popup.AddUnit);
        popup.OnInitialized();
        SetPopup(popup);
    }

    private void OnBattleStatusShareButtonClick()
    {
        // Without a playing hero, or with a turn of -1 for the other battle, there is nothing to
        // show, and the click passes without even a sound.
        if (unitDatas.Find(static unitData => unitData.IsPlayingCharacter) is not { } hero || hero.GetOtherBattleStatus().Turn == -1)
            return;

        SoundManager.PlayClickLevel1();
        var popup = new PopupBattleStatusShare();
        popup.BuildOnce();
        popup.OnInitialized(hero);
        SetPopup(popup);
    }

    private void OnImoticonClick()
    {
        // A second click closes the choice again. The button moves with the lower part, so the
        // popup takes its place anew at each opening.
        PopupEmoticon.Active = !PopupEmoticon.Active;
        Introduce(emoticonButton); // nobody has seen them yet
        if (PopupEmoticon.Active)
            PopupEmoticon.StandOver(emoticonButton);
    }

    /// <returns>Whether they could be picked until now.</returns>
    public bool HideEmoticons()
    {
        var areShown = PopupEmoticon.Active;
        PopupEmoticon.Active = false;
        return areShown;
    }

    // What a kind of battle needs of all this

    /// <summary>Nobody shops and nobody watches but the player.</summary>
    public void SetOneRoundBattleUIs()
    {
        // Of the six tools made here only double speed stays.
        hideInventoryButton.Active = battleLogButton.Active = battleStatusButton.Active = battleStatusShareButton.Active = emoticonButton.Active = false;
        uiInventoryManager.SetItemSetEffectIconsActive(false);
    }

    /// <summary>Nobody fights yet.</summary>
    public void SetOneRoundBattleSettingUIs()
    {
        // Unlike in the fight itself, double speed goes too, while the icons of the set effects
        // are left alone.
        battleLogButton.Active = battleStatusButton.Active = battleStatusShareButton.Active = emoticonButton.Active = false;
        doubleSpeedButton.Active = hideInventoryButton.Active = false;
    }

    /// <summary>The story is played alone.</summary>
    public void SetStoryUIs()
    {
        HideBattleStatusShareButton();
        emoticonButton.Active = false;
        // With no battle the comparison is false, and the shop keeps its mode just as it does with
        // several allies.
        if (Session.Battle?.GetAllAllyUnits().Count == 1)
            uiInventoryManager.ChangeShopMode(true);
    }

    // Lessons show one thing at a time

    public Vector2 GetGaugePlace(UnitData unitData) => fieldHud.GaugeOf(unitData);

    public void DisableRefreshButtonForTutorial() => uiInventoryManager.DisableRefreshButtonForTutorial();

    public void EnableRefreshButtonForTutorial() => uiInventoryManager.EnableRefreshButtonForTutorial();

    public void DisableDesireItemButtonForTutorial() => uiInventoryManager.DisableDesireItemButtonForTutorial();

    public void EnableDesireItemButtonForTutorial() => uiInventoryManager.EnableDesireItemButtonForTutorial();

    /// <summary>
    /// Emoticons and double speed are not touched; the latter has its own method below.
    /// </summary>
    public void DisableAdditionalButtonsForTutorial() =>
        battleLogButton.Active = battleStatusButton.Active = battleStatusShareButton.Active = hideInventoryButton.Active = false;

    public void DisableDoubleSpeedForTutorial() => doubleSpeedButton.Active = false;

    public void DisableTeamInformationTouchesForTutorial() => uiTeamInformationManager.DisablePopupupForTutorial();

    /// <summary>A gold rim tells that it is on.</summary>
    private sealed class SpeedButton : Button
    {
        private static readonly SKPaint Rim = new() { Color = new SKColor(0xff, 0xc9, 0x4d), IsStroke = true, StrokeWidth = 4, IsAntialias = true };

        public SpeedButton() : base(Looks.RoundBlue)
        {
            this.Sized(64, 64).Named("double speed");
            Icon = Pieces.Icon("speed", 40);
        }

        /// <summary>
        /// Set by ActiveDoubleSpeed alone, never by the click, so the rim tells the speed that
        /// holds and not the one asked for.
        /// </summary>
        public bool IsOn { get; set; }

        protected override void DrawOver(SKCanvas canvas)
        {
            // Half the stroke lies outside the radius, so the rim reaches 33 from its centre and
            // stands out 1 to the left and right of the 64 wide button.
            if (IsOn)
                canvas.DrawCircle(32, 30, 31, Rim);
        }
    }
}
