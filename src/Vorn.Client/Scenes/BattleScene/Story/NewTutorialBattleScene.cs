using System.Numerics;
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Engine;
using static Vorn.Client.Scenes.BattleScene.TutorialStep;
using EventType = Vorn.Client.AppsFlyerManager.EventType;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// The first three stages, in which a new player learns the game. They are fought like all others; a lesson holds the fight
/// while the book speaks, or while it waits for the player to do what it asks for. The first round of a stage begins anew with
/// its lesson. What the book says stands in the texts, by the number of the step; it has nothing to say where the text is empty.
/// </summary>
public sealed class NewTutorialBattleScene : StoryBattleScene
{
    private const int BaseTextIndex = 1000000;
    private const int Archer = 1003;

    private const int DroppedItem = 1023;

    /// <summary>The floor: fighters, their bars and what rises over them stay in sight.</summary>
    private static readonly Vector2 BoardBelowFight = new(590, 484);

    /// <summary>There, the fight comes down together with the panel.</summary>
    private static readonly Vector2 BoardWithoutPanel = new(590, 640);

    private static readonly Vector2 BoardUnderPopup = new(640, 664);
    private static readonly Vector2 BoardUnderRounds = new(600, 478);

    /// <summary>On the arrow that brings the panel back.</summary>
    private static readonly Vector2 PanelArrow = new(1224, 668);

    private readonly TutorialNotice tutorialNotice = new();
    private readonly FingerPoint fingerPoint = new();
    private IEnumerator<Func<bool>>? lesson;
    private bool scenePausedByTutorial;
    private bool hasLearned;
    private int acquiredItems;
    private int bestItemLevel;
    private string mergingBonus = "";
    private UnitData? fallen;

    /// <summary>What the finger can point at.</summary>
    public enum FingerPointStep
    {
        ActionGauge, GoblinActionGauge, ShopItem, ItemBuyButton, SetEffect, IndicateRoundInfo, FriendShopItem, FriendItemBuyButton, WishItem,
        SpecialTradeFirstHero, SpecialTradeSecondHero, SpecialTradeThirdHero, Max,
    }

    private static NewTutorialProcessor Processor => NewTutorialProcessor.Instance;

    private static Unit Hero => Battle.GetPlayingUnit()!;

    private static int Lesson => CurrentGame!.Lesson;

    private static bool IsFightOver => Battle.State == BattleState.Ended;

    /// <summary>An enemy has fallen, and the hero has learned what there is to learn from it.</summary>
    private bool IsFirstVictoryUsed =>
        fallen is not null && !(Hero.IsHaveLevelUpPoint() && (!IsFightOver || CanPopupSkillLevelUpAfterBattleEnded()));

    protected override void PrepareRound()
    {
        base.PrepareRound();
        tutorialNotice.BuildOnce();
        tutorialNotice.IsVeiled = false;
        tutorialNotice.OnPointerClickDelegate = SetTutorialClicked;
        tutorialNotice.Finger = () => fingerPoint.Place?.Invoke();
        tutorialNotice.Active = false;
        Add([tutorialNotice, fingerPoint.Hidden()]);

        CampaignUIManager.DisableExitButton();
        if ((Lesson, GetRound()) is not (3, > 0)) // whoever has heard of wishes keeps them
            Hud.DisableDesireItemButtonForTutorial();
        if (Lesson == 1)
            Hud.DisableDoubleSpeedForTutorial();
        if (GetRound() == 0)
            Hud.DisableRefreshButtonForTutorial();
        lesson = MakeLesson();
        var firstEvent = Lesson switch
        {
            1 => EventType.Campaign_Tuto_Stage_1_1R_Start,
            2 => EventType.Campaign_Tuto_Stage_2_1R_Start,
            _ => EventType.Campaign_Tuto_Stage_3_1R_Start,
        };
        AppsFlyerManager.SendEvent(firstEvent + GetRound());
    }

    /// <summary>What is only said in a later round isn't said again in the next try.</summary>
    private IEnumerator<Func<bool>>? MakeLesson() => (Lesson, GetRound(), Processor.ReservedCurrentStep) switch
    {
        (1, 0, _) => FirstFight(),
        (1, 1, NextRoundStep) => SecondFight(),
        (1, 2, FinalRoundStep) => FirstBoss(),
        (2, 0, _) => Merging(),
        (2, 1, Stage2NextRoundStep) => RoundsToCome(),
        (3, 0, _) => Teamwork(),
        _ => null,
    };

    // What is taught

    private IEnumerator<Func<bool>> FirstFight()
    {
        Hud.DisableAdditionalButtonsForTutorial();
        Hud.DisableTeamInformationTouchesForTutorial();
        CampaignUIManager.DisableBattleMissionButton();
        AppsFlyerManager.SendEvent(EventType.Tutorial_Start_1Round);
        Processor.IsShowingSetEffectPopup = false;
        Processor.SetTutorial1Stage1RoundDatas();
        RefreshShop();

        yield return SayAll(FirstStep, ActionGaugeShowStep, FingerPointStep.ActionGauge);
        yield return UntilTurn(1);
        yield return Say(FirstGoblinGaugeShowStep, FingerPointStep.GoblinActionGauge);
        yield return UntilTurn(2);
        yield return Say(FirstGoblinGaugeTouchStep);
        yield return UntilTurn(4);
        yield return Say(ProcessUnitsMoveStep);
        yield return UntilTurn(5);
        yield return SayAll(GoldIntroductionStep, ShopIntroductionStep);

        // The first purchase
        Processor.GiveGold1RoundStage1();
        RefreshShop();
        PopupItemDetail? detail = null;
        yield return Ask(FirstItemAddStep, FingerPointStep.ShopItem, () => acquiredItems > 0 || (detail = FindPopup<PopupItemDetail>()) is not null);
        if (detail is not null)
        {
            detail.SetUndestroyableByClickForTutorial();
            detail.DisableClickClose();
            yield return Ask(ClickItemWaitingStep, FingerPointStep.ItemBuyButton, () => acquiredItems > 0);
        }

        yield return SayAll(ItemBuyButtonClickWaitingStep, AfterItemBoughtStep);

        // The first level
        yield return () => fallen is not null;
        UIManager.CloseAllPopup();
        var item = NewTutorialProcessor.MakeItem(DroppedItem);
        Hud.ShowDroppedItem(item, fallen!);
        yield return Say(ItemDropStep);
        if (Hero.IsHaveLevelUpPoint())
        {
            yield return Say(SkillLevelupMessageStep);
            hasLearned = SkillLevelUpPendingByTutorial = false;
            ProcessSkillLevelUp(Hero.GetSkillLevelUpCandidates());
            yield return () => hasLearned;
            yield return Say(SkillLevelupCompleteStep);
        }

        // The first set
        if (Hero.AcquireItem(item))
            yield return Hud.IsAnyDroppedItem; // the screen hears of it at the end of this frame
        else
            Hud.ShowItemEffectText(AllyDatas[0], StringsHelper.GetMessage(StringsHelper.Message.LootWithoutRoom), 0, isItemSetEffect: false);
        Hud.ProcessDropItemEffect(item);
        Hud.RefreshSetEffect();
        yield return SayAll(ShowDroppedItemStep, ShowSetEffectFingerPointStep);
        Processor.IsShowingSetEffectPopup = true;
        yield return Ask(UndeadSetEffectPopupWaitingStep, FingerPointStep.SetEffect, () => FindPopup<PopupSetEffectDetail>() is not null);
        if (FindPopup<PopupSetEffectDetail>() is not null)
            yield return SayAll(ShowSetEffectMessageStep, ShowSetEffectRemoveStep);
        UIManager.CloseAllPopup();
        yield return SayAll(ShowSetEffectRemoveAndRestoreStep, NextRoundStep);
        Processor.ReservedCurrentStep = NextRoundStep;
    }

    private IEnumerator<Func<bool>> SecondFight()
    {
        AppsFlyerManager.SendEvent(EventType.Tutorial_Start_2Round);
        yield return () => IsFirstVictoryUsed;
        yield return SayAll(Round2WinStep, FinalRoundStep);
        Processor.ReservedCurrentStep = FinalRoundStep;
    }

    private IEnumerator<Func<bool>> FirstBoss()
    {
        yield return () => IsFirstVictoryUsed;
        yield return SayAll(Round3WinStep, FinalStep);
    }

    private IEnumerator<Func<bool>> Merging()
    {
        NewTutorialProcessor.SetTutorial2Stage1RoundDatas();
        RefreshShop();
        yield return Say(Stage2FirstStep);
        yield return Ask(Stage2FirstItemFingerStep, FingerPointStep.ShopItem, () => bestItemLevel >= 2);
        UIManager.CloseAllPopup();
        if (bestItemLevel > 0)
            yield return SayAll(Stage2TwoLevelItemWaitingStep, Stage2TwoLevelItemCompleteStep);
        yield return Ask(Stage2SecondItemFingerStep, FingerPointStep.ShopItem, () => bestItemLevel >= 3);
        UIManager.CloseAllPopup();
        yield return SayAll(Stage2ThreeLevelItemWaitingStep, Stage2NextRoundStep);
        Processor.ReservedCurrentStep = Stage2NextRoundStep;
    }

    private IEnumerator<Func<bool>> RoundsToCome()
    {
        yield return SayAll(Stage2Win2Step, Stage2ClickRoundInfoStep, FingerPointStep.IndicateRoundInfo);
        yield return Say(Stage2FinalRoundStep);
        Rounds.PveRound.CloseMap(); // it would cover the fight
        Processor.ReservedCurrentStep = Stage2FinalRoundStep;
    }

    private IEnumerator<Func<bool>> Teamwork()
    {
        yield return SayAll(Stage3FirstStep, Stage3CompanionIntroductionStep);
        NewTutorialProcessor.OfferTeamItem();
        Hud.RefreshMyFriendShop();
        yield return Say(Stage3SellStep);
        Hud.EnableDesireItemButtonForTutorial();
        NewTutorialProcessor.GiveWhatLacks();
        Hud.RefreshGold();
        acquiredItems = 0;
        yield return Ask(Stage3BuyFingerStep, FingerPointStep.FriendShopItem, () => acquiredItems > 0);
        UIManager.CloseAllPopup();
        yield return Say(Stage3BuyItemWaitingStep);
        Hud.EnableRefreshButtonForTutorial();
        yield return SayAll(Stage3RefreshButtonStep, Stage3WishItem, FingerPointStep.WishItem);
        yield return SayAll(Stage3FarewellStep, Stage3NextRoundStep);
        Processor.ReservedCurrentStep = Stage3NextRoundStep;
    }

    private void RefreshShop()
    {
        Hud.RefreshGold();
        Hud.RefreshMyShop();
    }

    // How it is taught

    private Func<bool> Say(TutorialStep step, FingerPointStep? place = null) => SayAll(step, step, place);

    /// <summary>The fight stands still until the player has read one after the other. A step without a text has nothing to say.</summary>
    /// <param name="place">Shown at the last one.</param>
    private Func<bool> SayAll(TutorialStep first, TutorialStep last, FingerPointStep? place = null)
    {
        var next = first;
        return () =>
        {
            for (; !scenePausedByTutorial && next <= last; next++)
            {
                if (GetTutorialMessage(next).Length > 0)
                    ShowStep(next, next == last ? place : null, isAsking: false);
            }

            return !scenePausedByTutorial;
        };
    }

    /// <summary>The fight stands still until the player has done it. What can't be done isn't asked for.</summary>
    private Func<bool> Ask(TutorialStep step, FingerPointStep place, Func<bool> isDone)
    {
        if (!CanDo(place))
            return static () => true;

        ShowStep(step, place, isAsking: true);
        return isDone;
    }

    /// <summary>After a lost round the bag may be full, and the first lessons let nobody sell or move what is in it.</summary>
    private static bool CanDo(FingerPointStep place) => place switch
    {
        FingerPointStep.ShopItem => Hero.ItemInfo.GetItemDatasInShop().Exists(Hero.ItemInfo.CanAdd),
        FingerPointStep.FriendShopItem => Hero.ItemInfo.CanAdd(Hero.GetParty().ItemDatasInFriendShop!.GetFirstElement()),
        FingerPointStep.SetEffect => Hero.ItemInfo.GetRaceSetInfo(RaceType.Undead).Level > 0,
        _ => true,
    };

    private void ShowStep(TutorialStep step, FingerPointStep? place, bool isAsking)
    {
        scenePausedByTutorial = true;
        tutorialNotice.SetText(GetTutorialMessage(step));
        tutorialNotice.Active = true;
        tutorialNotice.IsAsking = isAsking;
        fingerPoint.Place = place is { } pointed ? () => FindPlace(pointed) : null;
    }

    private static Func<bool> UntilTurn(int turn) => () => Battle.CurrentTurn >= turn || IsFightOver;

    private void SetTutorialClicked()
    {
        SoundManager.PlayClickLevel2();
        scenePausedByTutorial = false;
    }

    private string GetTutorialMessage(TutorialStep step)
    {
        var (text, isMagician) = (BaseTextIndex + 10 * (int)step, NewTutorialProcessor.IsMagician);
        return step switch
        {
            FirstStep => StringsHelper.GetMessage(text + (isMagician ? 1 : Hero.GetTemplateId() == Archer ? 2 : 0)),
            ClickItemWaitingStep => StringsHelper.GetMessage(text + (isMagician ? 0 : 1)),
            Stage2TwoLevelItemWaitingStep => StringsHelper.GetMessage(text, [mergingBonus]),
            Stage3SellStep when TemplateContainer<StringsTemplate>.Find(text).Get().Length > 0 => StringsHelper.GetMessage(text, [Battle.GetAllAllyUnits()[1].GetNicknameForUI()]),
            _ => StringsHelper.GetMessage(text),
        };
    }

    /// <summary>Of the finger's tip. None while a popup covers what it points at.</summary>
    private Vector2? FindPlace(FingerPointStep step) => step switch
    {
        FingerPointStep.ActionGauge => Hud.GetGaugePlace(AllyDatas[0]),
        FingerPointStep.GoblinActionGauge => Hud.GetGaugePlace(EnemyDatas[0]),
        FingerPointStep.ShopItem or FingerPointStep.ItemBuyButton => FindWayToBuy(new(634, 608)),
        FingerPointStep.FriendShopItem or FingerPointStep.FriendItemBuyButton => FindWayToBuy(new(650, 690)),
        FingerPointStep.SetEffect => OnPanel(new(56, 512)),
        FingerPointStep.IndicateRoundInfo => Uncovered(new(816, 48)),
        FingerPointStep.WishItem => OnPanel(new(1216, 662)),
        FingerPointStep.SpecialTradeFirstHero => new(292, 522),
        FingerPointStep.SpecialTradeSecondHero => new(640, 522),
        FingerPointStep.SpecialTradeThirdHero => new(988, 522),
        _ => null,
    };

    /// <summary>Once the player looks at an offer, its button.</summary>
    private Vector2? FindWayToBuy(Vector2 offer) => FindPopup<PopupItemDetail>()?.BuyPlace ?? OnPanel(offer);

    /// <summary>Whoever has hidden the panel is led back to it first.</summary>
    private Vector2? OnPanel(Vector2 place) => Uncovered(MainLayer.VornLayer.Camera.Lift < 1 ? PanelArrow : place);

    private static Vector2? Uncovered(Vector2 place) => UIManager.HasAnyPopup() ? null : place;

    private T? FindPopup<T>() where T : PopupBase => Hud.PopupCanvas.Children.OfType<T>().FirstOrDefault();

    /// <summary>Goes on as far as the player and the fight let it.</summary>
    private void GoOn()
    {
        while (lesson is { } current && (current.Current is not { } waitsFor || waitsFor()))
        {
            scenePausedByTutorial = false;
            fingerPoint.Place = null;
            if (!current.MoveNext())
                lesson = null;
        }

        tutorialNotice.Active = scenePausedByTutorial;
        tutorialNotice.MoveNoticeBoardToPosition(
            UIManager.HasAnyPopup() ? BoardUnderPopup
            : Rounds.PveRound.IsMapOpen ? BoardUnderRounds
            : Vector2.Lerp(BoardWithoutPanel, BoardBelowFight, MainLayer.VornLayer.Camera.Lift));
    }

    protected override bool IsPaused() => scenePausedByTutorial || base.IsPaused();

    /// <summary>Action gauges fill while the player reads; nobody acts.</summary>
    protected override void ProcessRaceTurn()
    {
        GoOn();
        for (var tick = 0; tick < TicksInFrame && ProcessTick(); tick++)
        {
        }
    }

    protected override void ProcessEndRoundJobs()
    {
        if (!HasPlayerWon)
            BreakOff();
        if (lesson is null)
            base.ProcessEndRoundJobs();
    }

    /// <summary>Nobody wants to hear of the next step after a defeat. Now it is time to shop for the next try.</summary>
    private void BreakOff()
    {
        lesson = null;
        scenePausedByTutorial = SkillLevelUpPendingByTutorial = false;
        Processor.IsShowingSetEffectPopup = true;
        fingerPoint.Place = null;
        Hud.EnableRefreshButtonForTutorial();
    }

    // What the lessons wait for

    protected override void ProcessEvents(List<(Unit Unit, BattleEvent Event)> events)
    {
        foreach (var (unit, battleEvent) in events)
        {
            if (battleEvent is DieEvent && (Lesson, GetRound()) == (1, 0))
                SkillLevelUpPendingByTutorial = true; // until the lesson comes to it
            if (unit != Battle.GetPlayingUnit())
                continue;

            if (battleEvent is AcquireItemEvent { Method: not AcquireItemMethod.Dropped })
                acquiredItems++;
            else if (battleEvent is CombineItemEvent { ItemData: var merged })
                NoteMerging(merged);
            else if (battleEvent is RefreshSkillEvent)
                hasLearned = true;
        }

        base.ProcessEvents(events);
    }

    private void NoteMerging(ItemData merged)
    {
        bestItemLevel = Math.Max(bestItemLevel, merged.GetLevel());
        if (merged.GetLevel() == 2)
            mergingBonus = string.Join(", ", ItemHelper.GetItemSpecWithoutZeroValue(TemplateContainer<ItemsTemplate>.Find(merged.TID2)).Select(static gain => $"{gain.Label} +{gain.Value}"));
    }

    protected override void ProcessUiEvents(List<IClientEvent> uiEvents)
    {
        foreach (var roll in uiEvents.OfType<RollDiceEvent>())
            AppsFlyerManager.SendEvent(EventType.Campaign_Tuto_Stage_3_Dice_1 + roll.Index - 1); // on the way here
        base.ProcessUiEvents(uiEvents);
    }

    protected override void OnAfterDieEvent(UnitData dieUnitData)
    {
        if (!dieUnitData.Unit.IsAlly)
            fallen ??= dieUnitData;
        base.OnAfterDieEvent(dieUnitData);
    }
}
