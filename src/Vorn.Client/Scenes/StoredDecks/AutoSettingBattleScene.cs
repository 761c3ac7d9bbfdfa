/*
 * Runs a paused local battle in which the player, or the computer on request, buys items for one
 * team of a stored deck. StartRoundByLocalGameManager makes the round, PrepareRound puts up the
 * selector whose buttons drive everything else, and ProcessRaceTurn lines the heroes up and lets
 * the computer buy. While the player buys, the session's item controller belongs to the chosen
 * hero, and Select and SetManagedByAi must keep it so. OnClickFinish hands the result to
 * AutoSettingArenaProcessor, which goes on to the next team or sends the deck to the server.
 */
using GameContents.Battle.AI;
using GameContents.Battle.Controller;
using GameContents.Battle.Events;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using AIBuyer = GameContents.Battle.AI.AIItemController;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Three heroes of a stored deck get their items, as in a battle, but nobody comes to fight.</summary>
public sealed class AutoSettingBattleScene : LocalBattleScene
{
    /// <summary>
    /// AutoSettingArenaProcessor.Start sets Current before it loads the scene, so this scene can't
    /// be entered without it.
    /// </summary>
    private readonly AutoSettingArenaProcessor processor = AutoSettingArenaProcessor.Current!;
    /// <summary>
    /// Set by the first ProcessRaceTurn. Until then OnClickFinish does nothing.
    /// </summary>
    private bool isLinedUp;
    private bool isManagedByAi;
    /// <summary>
    /// Also true while a save is under way, which holds back both a second save and Cancel.
    /// </summary>
    private bool isLeaving;

    private static List<Unit> Heroes => Battle.GetAllAllyUnits();

    private static Unit Chosen => Battle.GetPlayingUnit()!;

    protected override void StartRoundByLocalGameManager()
    {
        CurrentGame!.RenewControllersOfFirstCharacter(new AIActionController(), Session.MakeNewSkillLevelUpController(), Session.MakeNewItemController());
        // A function and not a value, so the controller sees each later change of the flag.
        Session.ItemController!.SetIsManagedByAIFunction(() => isManagedByAi);
        CurrentGame.CreateRound(itemAlreadyAttributed: false, []);
        Session.SetBattle(CurrentGame.GetFirstBattle()!);
        Battle.SetBattleEventHandler(new BattleEventHandler());
    }

    protected override void PrepareRound()
    {
        base.PrepareRound();
        Hud.SetOneRoundBattleSettingUIs();
        Rounds.PveRound.Active = false;
        Hud.GetInventoryManager().ChangeShopMode(true);
        var selector = new AutoSettingHeroSelector();
        selector.BuildOnce();
        selector.Setup(Heroes, processor.CurrentRound, Select, () => isManagedByAi);
        selector.ManageToAi.Clicked += () => SetManagedByAi(!isManagedByAi);
        selector.Save.Clicked += OnClickFinish;
        selector.Cancel.Clicked += Cancel;
        // Closing the selector asks first, whereas its cancel button leaves at once.
        selector.ClosingAsked += AskToLeave;
        selector.Reset.Clicked += OnClickReset;
        UIManager.SetPopup(selector);
        selector.DisableClickClose();
        UIManager.SetDisablePopupBackground(selector);
    }

    /// <summary>The clock stands still. Meanwhile the computer buys, if it is asked to.</summary>
    protected override void ProcessRaceTurn()
    {
        if (!isLinedUp)
        {
            isLinedUp = true;
            MainLayer.LineUp(AllyDatas);
            MarkChosen();
        }

        if (!isManagedByAi)
            return;

        foreach (var hero in Heroes)
        {
            // Passes over heroes that are done and those whose controller is not the computer's.
            if (!hero.IsAiFinished() && hero.ItemController is AIBuyer buyer)
                buyer.DecideAIItemRequests();
        }
    }

    protected override bool IsPaused() => true;

    /// <summary>The computer buys too fast for telling what each item brings.</summary>
    protected override void ProcessEvents(List<(Unit Unit, BattleEvent Event)> events)
    {
        // While the computer buys, a whole batch of events costs one refresh, and an empty batch
        // none.
        if (!isManagedByAi)
            base.ProcessEvents(events);
        else if (events.Count > 0)
            RefreshItems();
    }

    private void Select(Unit hero)
    {
        // The session's controller moves from the old hero to the new one, and the old one gets a
        // computer's in its place. This has to come before SetPlayingUnit, since Chosen reads the
        // playing unit. Picking the same hero again ends with the session's controller back on it.
        // While the computer buys, only the view changes.
        if (!isManagedByAi)
        {
            Chosen.ExchangeItemControllerI(new AIItemController());
            hero.ExchangeItemControllerI(Session.ItemController!);
        }

        Battle.SetPlayingUnit(hero);
        Hud.ExchangePlayingUnit(hero);
        MarkChosen();
        RefreshItems();
    }

    private void MarkChosen()
    {
        // Goes through all allies, so the mark of the hero chosen before is taken away too.
        foreach (var unitData in AllyDatas)
            (unitData.GetUnitHandler() as UnitHandler)?.SetActiveTurn(unitData.Unit == Chosen);
    }

    private void RefreshItems()
    {
        Hud.RefreshAllShops();
        Hud.RemoveShopPopup();
        Hud.RefreshGold();
        Hud.RefreshMyInventory();
        Hud.RefreshMyWarehouse();
        Hud.RefreshSetEffect();
        Hud.RefreshAllItems();
    }

    private void SetManagedByAi(bool isManaged)
    {
        isManagedByAi = isManaged;
        IItemController buyer = isManaged ? new AIItemController() : Session.ItemController!;
        Chosen.ExchangeItemControllerI(buyer);
        // Heroes marked as finished are skipped in ProcessRaceTurn, so without this the computer
        // would not buy for them when it is switched on again.
        if (!isManaged)
            Heroes.ForEach(static hero => hero.SetAiFinished(false));
    }

    /// <summary>Everybody has the whole purse again, and new offers.</summary>
    private void OnClickReset()
    {
        // Comes first, or the computer would spend the new purse on the next turn.
        SetManagedByAi(false);
        // The reset is entered as an event because saving passes on the events as well as the
        // items.
        Session.InsertEvents(null, new ResetAutoSettingEvent(Battle.GetBattleEventIndex(), Battle.CurrentTurn));
        foreach (var hero in Heroes)
        {
            hero.ItemController.ClearItemRequests(); // for offers that are gone
            // Adds the difference, so the old gold cancels out and the starting gold plus one
            // refresh price remains. With a start of 100, a price of 2 and 37 left, it adds 65 and
            // makes 102. The extra price is for the refresh of the offers below.
            hero.ItemInfo.IncreaseGold(Consts.RefreshShopPrice[0] - hero.ItemInfo.GetGold() + Consts.AutoSettingStartingGold, canIncrease: false);
            hero.ItemInfo.InitializePriceHolderForAutoSetting();
            hero.RefreshShopItems();
            hero.ItemInfo.ClearInventoryAndWarehouse();
        }

        // Belongs to the party and not to a hero, so it is cleared once, after the loop.
        Chosen.GetParty().ItemDatasInFriendShop?.Clear();
        RefreshItems();
    }

    private async void OnClickFinish()
    {
        if (isLeaving || !isLinedUp)
            return;

        isLeaving = true;
        var isReady = await processor.SaveAsync(Heroes.ConvertAll(MakeData), AutoSettingItemEvents.Select(Session.GetAllInvokedEvents()));
        // Released before the message, whose Cancel would otherwise return at once.
        isLeaving = false;
        // False means that the second team follows or that the server gave no answer; neither is
        // announced here.
        if (isReady)
            Prompts.Tell(Message.AutoSettingSuccessfullyRegistered, Cancel);
    }

    private static AutoSettingCharacterData MakeData(Unit hero) => new()
    {
        TemplateId = hero.GetTemplateId(),
        IncreasedExp = hero.GetExternalIncreasedExp(),
        Gold = hero.ItemInfo.GetGold(),
        Skills = hero.GetAllPreselectedSkills(),
        Skins = hero.GetSkins(),
        ItemDatas = MakeItems(hero.ItemInfo.GetItemDatasInInventory(), 0),
        ItemDatasInWarehouse = MakeItems(hero.ItemInfo.GetItemDatasInWarehouse(), Consts.MaxItemSlot),
    };

    /// <summary>
    /// Inventory and warehouse share one run of indices, the warehouse starting at MaxItemSlot.
    /// Were that 6, its third item would get 6 + 2 = 8.
    /// </summary>
    private static List<AutoSettingItemData> MakeItems(List<ItemData> items, int firstIndex) =>
        [.. items.Select((item, index) => new AutoSettingItemData { Index = firstIndex + index, ItemData = item })];

    private void AskToLeave() => UIManager.ShowConfirmAlert(
        StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.LeaveItemSetup), PopupConfirmAlert.PopupType.Leave, alert =>
        {
            if (alert.GetPopupResult() == PopupConfirmAlert.PopupResult.Yes)
                Cancel();
        });

    private void Cancel()
    {
        if (isLeaving)
            return;

        // Stays set from here on, so the processor's leave action runs only once.
        isLeaving = true;
        UIManager.CloseAllPopup();
        UIManager.Initialize();
        processor.Leave();
    }
}
