using System.Numerics;
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Math;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Engine;
using EventType = Vorn.Client.AppsFlyerManager.EventType;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// The first three stages, in which a new player learns the game. They are fought like all others; a lesson holds the fight
/// while the book speaks, or while it waits for the player to do what it asks for. Each round has a lesson of its own, which
/// begins anew when the round does. What the book says stands in the texts, by the number of the step.
/// </summary>
public sealed class NewTutorialBattleScene : StoryBattleScene
{
    private const int BaseTextIndex = 1000000;
    private const int Magician = 1001;
    private const int Archer = 1003;

    // All of one race, for a set.
    private const int FirstItem = 1001;
    private const int FirstItemOfMagician = 1002;
    private const int DroppedItem = 1023;

    private const int Gift = 20;

    /// <summary>By then the player has seen a blow or two.</summary>
    private const int TurnOfFirstPurchase = 2;

    private const int ShopSize = 4;

    private static readonly Vector2 BoardOverFight = new(640, 190);
    private static readonly Vector2 BoardUnderPopup = new(640, 664);
    private static readonly Vector2 BoardUnderRounds = new(600, 478);

    // Where the finger's tip goes on buttons that never move.
    private static readonly Vector2 FirstOffer = new(634, 608);
    private static readonly Vector2 FirstSet = new(56, 512);
    private static readonly Vector2 RoundMap = new(816, 48);
    private static readonly Vector2 FirstTeamOffer = new(650, 690);
    private static readonly Vector2 WishButton = new(1216, 662);
    private static readonly Vector2 RefreshButton = new(1222, 662);

    private readonly TutorialNotice tutorialNotice = new();
    private readonly FingerPoint fingerPoint = new();
    private IEnumerator<Func<bool>>? lesson;
    private bool scenePausedByTutorial;
    private bool isShowingSetEffectPopup;
    private bool hasLearned;
    private bool hasRefreshed;
    private int acquiredItems;
    private int bestItemLevel;
    private UnitData? fallen;

    private static Unit Hero => Battle.GetPlayingUnit()!;

    private static int SuitableItem => Hero.GetTemplateId() == Magician ? FirstItemOfMagician : FirstItem;

    private static int Lesson => CurrentGame!.Lesson;

    private static bool IsFightOver => Battle.State == BattleState.Ended;

    private static UserInfo User => UserInfo.Instance;

    /// <summary>And nothing is left to do but to listen.</summary>
    private bool IsRoundWon => IsFightOver && HasPlayerWon && !(Hero.IsHaveLevelUpPoint() && CanPopupSkillLevelUpAfterBattleEnded());

    protected override void PrepareRound()
    {
        base.PrepareRound();
        tutorialNotice.BuildOnce();
        tutorialNotice.IsVeiled = false;
        tutorialNotice.OnPointerClickDelegate = SetTutorialClicked;
        tutorialNotice.Active = false;
        Add([tutorialNotice, fingerPoint.Hidden()]);

        CampaignUIManager.DisableExitButton();
        Hud.GetInventoryManager().IsShowingSetEffectPopup = () => isShowingSetEffectPopup || GetRound() > 0;
        lesson = MakeLesson();
        var firstEvent = Lesson switch
        {
            1 => EventType.Campaign_Tuto_Stage_1_1R_Start,
            2 => EventType.Campaign_Tuto_Stage_2_1R_Start,
            _ => EventType.Campaign_Tuto_Stage_3_1R_Start,
        };
        AppsFlyerManager.SendEvent(firstEvent + GetRound());
    }

    private IEnumerator<Func<bool>>? MakeLesson() => (Lesson, GetRound()) switch
    {
        (1, 0) => FirstFight(),
        (1, 1) => SecondFight(),
        (1, _) => FirstBoss(),
        (2, 0) => Merging(),
        (2, 1) => RoundsToCome(),
        (3, 0) => Teamwork(),
        _ => null,
    };

    // What is taught

    private IEnumerator<Func<bool>> FirstFight()
    {
        Hud.DisableDoubleSpeedForTutorial();
        Hud.DisableRefreshButtonForTutorial();
        Hud.DisableAdditionalButtonsForTutorial();
        Hud.DisableTeamInformationTouchesForTutorial();
        CampaignUIManager.DisableBattleMissionButton();
        AppsFlyerManager.SendEvent(EventType.Tutorial_Start_1Round);
        var purse = Hero.ItemInfo.GetGold();
        Hero.ItemInfo.DecreaseGold(purse, force: true);
        OfferCopies();

        yield return Say(0);
        yield return Say(2);
        yield return static () => Battle.CurrentTurn >= TurnOfFirstPurchase || IsFightOver;

        // The first purchase
        Hero.ItemInfo.IncreaseGold(purse, canIncrease: false);
        Hud.RefreshGold();
        Hud.RefreshMyShop();
        PopupItemDetail? detail = null;
        yield return Ask(10, FindOffer, () => acquiredItems > 0 || (detail = FindPopup<PopupItemDetail>()) is not null);
        if (acquiredItems == 0)
        {
            detail!.SetUndestroyableByClickForTutorial();
            detail.DisableClickClose();
            yield return Ask(11, FindOffer, () => acquiredItems > 0);
        }

        yield return Say(12);

        // The first level, and the first set
        SkillLevelUpPendingByTutorial = true;
        yield return () => fallen is not null;
        UIManager.CloseAllPopup();
        var item = Battle.ItemPool.CreateNewItem(Hero.Nickname, DroppedItem);
        Hud.ShowDroppedItem(item, fallen!);
        if (Hero.IsHaveLevelUpPoint())
        {
            yield return Say(15);
            hasLearned = SkillLevelUpPendingByTutorial = false;
            ProcessSkillLevelUp(Hero.GetSkillLevelUpCandidates());
            yield return () => hasLearned;
        }

        SkillLevelUpPendingByTutorial = false;
        Hero.AcquireItem(item);
        yield return Hud.IsAnyDroppedItem; // the screen hears of it at the end of this frame
        Hud.ProcessDropItemEffect(item);
        Hud.RefreshSetEffect();
        yield return Say(17);
        isShowingSetEffectPopup = true;
        yield return Ask(20, () => FirstSet, () => FindPopup<PopupSetEffectDetail>() is not null);
        yield return Say(21);
        UIManager.CloseAllPopup();
        OpenShop();
    }

    /// <summary>The shop lies closed during the boss's round, so the one before it is the last.</summary>
    private IEnumerator<Func<bool>> SecondFight()
    {
        Hud.DisableDoubleSpeedForTutorial();
        AppsFlyerManager.SendEvent(EventType.Tutorial_Start_2Round);
        yield return () => IsRoundWon;
        yield return Say(30);
        CurrentGame!.SetRefreshPriceFree(1);
        Hud.RefreshRefreshButton();
        hasRefreshed = false;
        yield return Ask(26, () => Uncovered(RefreshButton), () => hasRefreshed);
    }

    private IEnumerator<Func<bool>> FirstBoss()
    {
        Hud.DisableDoubleSpeedForTutorial();
        yield return () => IsRoundWon;
        yield return Say(31);
        yield return Say(33);
    }

    /// <summary>The gold is enough for exactly the copies that it takes, and none can be sold meanwhile.</summary>
    private IEnumerator<Func<bool>> Merging()
    {
        Hud.DisableRefreshButtonForTutorial();
        Hero.ItemInfo.IncreaseGold(Gift, canIncrease: false);
        OfferCopies();
        LoadDice();
        yield return Ask(101, FindOffer, () => bestItemLevel >= 2);
        UIManager.CloseAllPopup();
        yield return Say(102);
        yield return Ask(104, FindOffer, () => bestItemLevel >= 3);
        UIManager.CloseAllPopup();
        yield return Say(105);
        OpenShop();
    }

    private IEnumerator<Func<bool>> RoundsToCome()
    {
        yield return Ask(111, () => Uncovered(RoundMap), () => Rounds.PveRound.IsMapOpen);
        yield return Say(112);
        Rounds.PveRound.CloseMap();
    }

    private IEnumerator<Func<bool>> Teamwork()
    {
        Hud.DisableRefreshButtonForTutorial();
        Hud.DisableDesireItemButtonForTutorial();
        yield return Say(200);
        Hero.AddItemToFriendShopByTutorial(Battle.ItemPool.CreateNewItem(Hero.Nickname, SuitableItem));
        Hud.RefreshMyFriendShop();
        acquiredItems = 0;
        yield return Ask(204, () => FindWayToBuy(FirstTeamOffer), () => acquiredItems > 0);
        UIManager.CloseAllPopup();
        Hud.EnableRefreshButtonForTutorial();
        Hud.EnableDesireItemButtonForTutorial();
        yield return Ask(208, () => Uncovered(WishButton), () => FindPopup<PopupDesiredItem>() is not null);
    }

    /// <summary>In whichever round it happens first.</summary>
    private IEnumerator<Func<bool>> FullHands()
    {
        yield return Say(106);
        User.SetFirstWarehouseExplanation(true);
    }

    private void OfferCopies()
    {
        Hero.SetShopItems([.. Enumerable.Range(0, ShopSize).Select(_ => Battle.ItemPool.CreateNewItem(Hero.Nickname, SuitableItem))]);
        Hud.RefreshGold();
        Hud.RefreshMyShop();
    }

    /// <summary>The lesson's copies have done their duty, and there is still gold to spend.</summary>
    private void OpenShop()
    {
        CurrentGame!.SetRefreshPriceFree(1);
        Hero.RefreshShopItems();
        Hud.EnableRefreshButtonForTutorial();
    }

    /// <summary>What merging adds is a matter of luck. This once, it suits the hero as well as the copies do.</summary>
    private static void LoadDice()
    {
        var offer = TemplateContainer<ItemsTemplate>.Find(SuitableItem);
        Hero.SetCombineSeedByTutorial(Enumerable.Range(0, int.MaxValue).First(seed =>
        {
            var dice = new RandomGeneratorByFixedSeed(seed);
            return Enumerable.Range(1, ShopSize - 1).All(_ =>
                ItemInfoForBattle.GetRandomItemsTemplateByTier(offer.Tier, dice) is var added
                && added.PhysicalAttack >= offer.PhysicalAttack && added.MagicalAttack >= offer.MagicalAttack);
        }));
    }

    // How it is taught

    /// <summary>The fight stands still until the player has read it. A click anywhere goes on, so no finger points.</summary>
    private Func<bool> Say(int step)
    {
        ShowStep(step, null);
        return () => !scenePausedByTutorial;
    }

    /// <summary>The fight stands still until the player has done it.</summary>
    /// <param name="place">Of what is to be clicked.</param>
    private Func<bool> Ask(int step, Func<Vector2?> place, Func<bool> isDone)
    {
        ShowStep(step, place);
        return isDone;
    }

    private void ShowStep(int step, Func<Vector2?>? place)
    {
        scenePausedByTutorial = true;
        tutorialNotice.SetText(GetTutorialMessage(step));
        tutorialNotice.Active = true;
        tutorialNotice.IsAsking = place is not null;
        fingerPoint.Place = place;
    }

    private void SetTutorialClicked()
    {
        SoundManager.PlayClickLevel2();
        scenePausedByTutorial = false;
    }

    private static string GetTutorialMessage(int step) => step switch
    {
        0 => StringsHelper.GetMessage(BaseTextIndex + Hero.GetTemplateId() switch { Magician => 1, Archer => 2, _ => 0 }),
        204 => StringsHelper.GetMessage(BaseTextIndex + 10 * step, [Battle.GetAllAllyUnits()[1].GetNicknameForUI()]),
        _ => StringsHelper.GetMessage(BaseTextIndex + 10 * step),
    };

    private Vector2? FindOffer() => FindWayToBuy(FirstOffer);

    /// <summary>Once the player looks at an offer, its button. None while a popup covers the shop.</summary>
    private Vector2? FindWayToBuy(Vector2 offer) => FindPopup<PopupItemDetail>()?.BuyPlace ?? Uncovered(offer);

    private static Vector2? Uncovered(Vector2 place) => UIManager.HasAnyPopup() ? null : place;

    private T? FindPopup<T>() where T : PopupBase => Hud.PopupCanvas.Children.OfType<T>().FirstOrDefault();

    /// <summary>Goes on as far as the player and the fight let it.</summary>
    private void GoOn()
    {
        if (lesson is null && !User.LocalUserData.FirstWarehouseExplanation && Hero.ItemInfo.GetItemDatasInWarehouse().Count > 0 && (!IsFightOver || HasPlayerWon))
            lesson = FullHands();

        while (lesson is { } current && (current.Current is not { } waitsFor || waitsFor()))
        {
            scenePausedByTutorial = false;
            fingerPoint.Place = null;
            if (!current.MoveNext())
                lesson = null;
        }

        tutorialNotice.Active = scenePausedByTutorial;
        tutorialNotice.MoveNoticeBoardTo(
            UIManager.HasAnyPopup() ? BoardUnderPopup
            : Rounds.PveRound.IsMapOpen || CampaignUIManager.IsNextRoundPopupShow() ? BoardUnderRounds
            : BoardOverFight);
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
        if (lesson is not null && !HasPlayerWon)
        {
            // Nobody wants to hear of the next step now. It comes again with the next try.
            lesson = null;
            scenePausedByTutorial = SkillLevelUpPendingByTutorial = false;
            fingerPoint.Place = null;
        }

        if (lesson is null)
            base.ProcessEndRoundJobs();
    }

    // What the lessons wait for

    protected override void ProcessEvents(List<(Unit Unit, BattleEvent Event)> events)
    {
        foreach (var (unit, battleEvent) in events)
        {
            if (unit != Battle.GetPlayingUnit())
                continue;

            if (battleEvent is AcquireItemEvent { Method: not AcquireItemMethod.Dropped })
                acquiredItems++;
            else if (battleEvent is CombineItemEvent combined)
                bestItemLevel = Math.Max(bestItemLevel, combined.ItemData.GetLevel());
            else if (battleEvent is RefreshSkillEvent)
                hasLearned = true;
            else if (battleEvent is RefreshShopEvent)
                hasRefreshed = true;
        }

        base.ProcessEvents(events);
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
