/*
 * Runs one round of a campaign stage in a scene of its own and leads on to the next scene. During
 * the fight, companions shop at intervals. Afterwards ProcessLocalEndRoundJobs is the hub: it
 * settles a finished stage or a lost round, offers trades after a boss, opens the popup for the
 * next round and at last loads the battle scene again. A won round gets to SetupNextRound
 * directly, a lost one through ProcessRevive and ProcessOnReviveConfirmed. CurrentGame outlives
 * the scene; the private fields only keep track of the steps within it.
 */
using ClientDataContainer;
using GameContents.Battle.SpecialTrade;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Engine;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// A round of a campaign stage. The stage goes on until its last boss has fallen or the player has no life left; the game
/// keeps lives, items and stars from round to round.
/// </summary>
public class StoryBattleScene : LocalBattleScene
{
    private const int SecondsPerShopping = 5;

    /// <summary>Companions that were hurried need no more to spend what they have.</summary>
    private const int MostPurchases = 20;

    /// <summary>
    /// Set once the end of the fight has been handled, and not cleared: a retry gets a new scene
    /// with new fields.
    /// </summary>
    private bool isEnd;
    private bool specialTradePresented;
    private bool isRetrying;
    private double? lastAiRequested;
    private SpecialTradeSelector? specialTradeSelector;

    public StoryBattleScene()
    {
        Add(CampaignUIManager);
        CampaignUIManager.SiblingIndex = Hud.GainLayer.SiblingIndex;
        CampaignUIManager.AddToolsTo(Hud.Tools);
        CampaignUIManager.PutLivesBehind(Hud);
    }

    protected CampaignUIManager CampaignUIManager { get; } = new();

    protected static StagesTemplate Stage => TemplateContainer<StagesTemplate>.Find(CurrentGame!.StageNo);

    private static UserInfo User => UserInfo.Instance;

    protected override void SetNickname() => Nickname = StoryProcessor.Instance.GetNickname();

    protected override void UnitDataRaycastDetector(UnitHandler unitHandler)
    {
        if (!CampaignUIManager.IsNextRoundPopupShow())
            base.UnitDataRaycastDetector(unitHandler);
    }

    protected override void PrepareRound()
    {
        Rounds.PveRound.SetStoryMode(Stage);
        base.PrepareRound();
        Hud.SetStoryUIs();
        CampaignUIManager.Initialization(Hud.GetInventoryManager());
        if (Session.ShouldHideInventoryLayers())
            Hud.HideInventoryAndshop();
        AppsFlyerManager.SendEvent(EventType.Campaign_Start_Battle);
    }

    // The fight

    protected override bool IsPaused() =>
        UIManager.HasAnyPopup() || Session.SkillLevelUpController?.IsChoosingSkill() == true || Session.IsPausedOfStoryMode;

    protected override void ProcessRaceTurn()
    {
        if (IsPaused())
            return;

        ProcessAIItemRequests();
        base.ProcessRaceTurn();
    }

    protected override void ProcessUiEvents(List<IClientEvent> uiEvents)
    {
        base.ProcessUiEvents(uiEvents);
        // The back button does what the exit button does, and is barred whenever that one is.
        if (uiEvents.Exists(static uiEvent => uiEvent is BackButtonEvent) && !CampaignUIManager.IsDisableExitButton())
            CampaignUIManager.OnExitButtonClick();
    }

    protected override void SetDoubleSpeed(bool isOn)
    {
        // Double speed comes with the opening of the second stage; until then the switch only
        // tells which stage is needed.
        if (StoryControl.IsOpenNextChapterOrStage(Consts.SecondStageId))
            base.SetDoubleSpeed(isOn);
        else
            Tell(Message.DoubleSpeedAlert, StoryControl.GetStageNumber(Consts.SecondStageId));
    }

    protected static void Tell(Message message, params object[] values) =>
        UIManager.ShowConfirmAlert(StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(message, values), PopupConfirmAlert.PopupType.Confirm);

    /// <summary>Companions look through their shops every now and then.</summary>
    private void ProcessAIItemRequests()
    {
        var now = Game.Clocks.UnscaledTime;
        // The first call only starts the count: begun at 10, companions shop at 15 at the
        // earliest.
        lastAiRequested ??= now;
        if (now - lastAiRequested < SecondsPerShopping)
            return;

        lastAiRequested = now;
        LetCompanionsShop();
    }

    private static void LetCompanionsShop()
    {
        foreach (var unit in Battle.GetAllAllyUnits())
            (unit.ItemController as AIItemController)?.DecideAIItemRequests();
    }

    // After the fight

    /// <summary>A lost round is fought again.</summary>
    protected override bool CanPopupSkillLevelUpAfterBattleEnded() => !CurrentGame!.IsLastRoundOfStory() || !HasPlayerWon;

    /// <summary>
    /// Meant to be called again and again: it returns wherever something is still open, and a later
    /// call picks up there from the fields and the state of the game.
    /// </summary>
    protected override void ProcessLocalEndRoundJobs()
    {
        if (UIManager.IsReading)
            return; // whatever comes next would lie over it, or close it

        if (!IsPaused())
            ProcessAIItemRequests();
        ProcessGameOver();
        var game = CurrentGame!;
        if (game.NeedToWaitingNextRound() && !IsPaused())
        {
            // The order of the tests matters. The first pass after a won boss round opens the
            // trades and goes no further; the popup then pauses the game. Once it is closed,
            // specialTradePresented lets the next pass through. Without trades, or if they cannot
            // be made, the stage goes on at once.
            if (specialTradePresented || !CanPresentSpecialTrades() || !PresentSpecialTrades())
            {
                game.StartWaitingNextRound();
                Hud.RefreshRefreshButton();
                SetupNextRound(isRetry: false);
                SendEvent(EventType.Campaign_Round_Win, game.Round, game.GetCurrentLifes());
            }
        }

        // Nothing loads until the campaign UI reports that it is done; isRetrying then tells which
        // way to go.
        if (!CampaignUIManager.GetFinishJobs())
            return;

        if (isRetrying)
            RetryRound();
        else
            GoToNextRound();
    }

    private static void SendEvent(EventType type, params ReadOnlySpan<int> values)
    {
        List<string> texts = [StoryControl.Write(User.GetCurrentChapterIndex()), StoryControl.Write(Stage.Id)];
        foreach (var value in values)
            texts.Add(StoryControl.Write(value));
        AppsFlyerManager.SendEvent(type, [.. texts]);
    }

    private void ProcessGameOver()
    {
        var game = CurrentGame!;
        // No result yet leaves everything to a later call. A result of false can also mean a
        // single lost round, so ProcessRevive decides whether the stage is over.
        if (isEnd || game.CheckAllRoundFinished() is not { Item1: var isWon })
            return;

        // Set before any popup opens, or the next call could take another life for the same
        // defeat.
        isEnd = true;
        if (isWon)
        {
            KeepStars();
            PopupAndProcessGameOver(true);
        }
        else
        {
            SendEvent(EventType.Campaign_Round_Lose, game.Round, game.GetCurrentLifes());
            ProcessRevive();
        }
    }

    private void PopupAndProcessGameOver(bool win)
    {
        // Stage events count rounds from one, as the player sees them: index 4 is sent as 5. The
        // round events send the index itself.
        SendEvent(win ? EventType.Campaign_Stage_Win : EventType.Campaign_Stage_Lose, CurrentGame!.Round + 1);
        PopupEndBattle(win);
        BattleAssetData.ResultBattleDataClear();
        StoryProcessor.Instance.End();
    }

    protected override void OpenResults(Action opened) => JinterSceneManager.LoadSceneAsync(SceneType.StoryScene, opened);

    /// <summary>A round follows the other in a new scene. When the player has left, the game goes as well.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!StoryProcessor.Instance.IsProcessing)
            Session.LeaveJoinedGame();
    }

    // Stars

    /// <summary>The map tells of them, and of what they have opened.</summary>
    private static void KeepStars()
    {
        // Taken from CurrentGame now, so that the notice does not need the game when it opens.
        var stage = Stage;
        var stars = new StageStars { TemplateId = stage.Id, Stars = CurrentGame!.GetCompletedStarConditions() };
        // Must be read before the clear is reported: below it is compared with the progress
        // afterwards.
        var progress = StageStars.GetStageProgress(User.StageStars);
        var isFirstTime = StoryControl.ReportClear(stars);
        MainControl.AddNotice(() => StoryMissionClearPopup.Instantiate().Setup(stage, stars));
        // The missions are shown after each clear; what follows is for the first one only.
        if (!isFirstTime)
            return;

        StoryProcessor.ReserveAcquiredSetPopup(progress, StageStars.GetStageProgress(User.StageStars));
        if (stage.Id == Consts.BaseStageId)
            MainControl.AddNotice(static () => TournamentFirstParticipateUI.Instantiate().Setup());
    }

    // Lives

    private void ProcessRevive()
    {
        var game = CurrentGame!;
        // The last life is not taken here: with 3 the player falls to 2 and tries again, with 1
        // only gems can help.
        if (game.GetCurrentLifes() > 1)
        {
            // A hero still standing means that the turns ran out.
            var title = Battle.GetAllAllyUnits().Exists(static hero => !hero.IsDead()) ? Message.StoryOutOfTurns : Message.StoryDefeatRound;
            game.DecreaseCurrentLifeOrChances();
            CampaignUIManager.RefreshLifes();
            var text = string.Join(
                '\n', StringsHelper.GetMessage(Message.StoryLeftLife, game.GetCurrentLifes()),
                StringsHelper.GetMessage(Message.StorySupportGold, game.GetRevivedGold(), game.GetReviveExperience()),
                StringsHelper.GetMessage(Message.StoryRefreshFreeShop, Consts.FreeRefreshesAfterDefeat));
            UIManager.ShowConfirmAlert(StringsHelper.GetMessage(title), text, PopupConfirmAlert.PopupType.Confirm, _ => ProcessOnReviveConfirmed());
        }
        else
        {
            CampaignUIManager.ShowNoLifes();
            if (game.GetCurrentGemReviveChances() == 0)
                PopupAndProcessGameOver(false);
            else
                OfferRevival(User.UserResourceData.Cash);
        }
    }

    private void OfferRevival(int gems)
    {
        if (gems >= Consts.StoryReviveGem)
        {
            UIManager.ShowConfirmAlert(
                StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.YouCanReviveByGem15, Consts.StoryReviveGem), PopupConfirmAlert.PopupType.YesOrNo,
                alert => ReviveByGems(alert.GetPopupResult() == PopupConfirmAlert.PopupResult.Yes), needsAnswer: true);
        }
        else
        {
            UIManager.ShowConfirmAlert(
                StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.StoryTooFewGemsToRevive, Consts.StoryReviveGem, gems),
                PopupConfirmAlert.PopupType.Confirm, _ => PopupAndProcessGameOver(false));
        }
    }

    /// <summary>The chance is used up when the gems are paid. Until then the player can ask again, or give up.</summary>
    private async void ReviveByGems(bool isWanted)
    {
        if (!isWanted)
        {
            PopupAndProcessGameOver(false);
            return;
        }

        var game = CurrentGame!;
        // Lives, chances and gems stay as they are here until the server agrees. A refusal and a
        // failed request both lead to AskAgain.
        var answer = await Servers.Ask(
            new ReviveStoryByGem(game.StageNo, game.Round), refused => AskAgain(refused.FailReason ?? ""),
            () => AskAgain(StringsHelper.GetMessage(Message.ServerRequestErrorCheckNetwork))); // no reason to lose the whole stage
        // Without an answer AskAgain has taken over. With one, the scene may still have gone while
        // it was on its way.
        if (answer is null || !IsAlive)
            return;

        User.UserResourceData.Cash = answer.UpdatedCash;
        MainControl.RefreshProperty();
        game.DecreaseCurrentLifeOrChances();
        ProcessOnReviveConfirmed();

        // Goes back through ProcessRevive, which looks at lives, chances and gems afresh. It has
        // to call it directly, since isEnd is set and ProcessGameOver would return.
        void AskAgain(string reason) => Prompts.Tell(reason, () =>
        {
            if (IsAlive)
                ProcessRevive();
        });
    }

    /// <summary>The next try begins with more than the last.</summary>
    private void ProcessOnReviveConfirmed()
    {
        var game = CurrentGame!;
        game.SetRefreshPriceFree(Consts.FreeRefreshesAfterDefeat);
        CampaignUIManager.ReviveRefreshPriceFreeButton(Consts.FreeRefreshesAfterDefeat);
        // Comes before the refreshes below, which would otherwise show the lives, gold and shop
        // from before the gift.
        game.GiveAssetsForRetrying();
        CampaignUIManager.RefreshLifes();
        Hud.RefreshRefreshButton();
        Hud.RefreshGold();
        Hud.RefreshMyShop();
        SetupNextRound(isRetry: true);
    }

    // The next round

    private void SetupNextRound(bool isRetry)
    {
        var game = CurrentGame!;
        // Rounds count from zero: after index 4 the next is 5, shown as 6, while a retry stays at
        // 4, shown as 5.
        var round = isRetry ? game.Round : game.Round + 1;
        // The last round is tested first, so it gets its own text even if it counts as a boss
        // round as well.
        var (text, tip) = game.IsLastRoundOfStory(round) ? (Message.StoryFinalBossRound, Message.StroyNextRoundFinalBoss)
            : game.IsBossRoundOfStory(round) ? (Message.StoryBossRound, Message.StoryNextRoundBoss)
            : (Message.StoryNormalRound, Message.StoryNextRoundMonster);
        var title = StringsHelper.GetMessage(isRetry ? Message.StoryRetryRound : Message.StoryNextRound, StringsHelper.GetMessage(text, round + 1));
        if (Hud.IsBlockingShop())
            Hud.RefreshMyShop();
        Rounds.PveRound.HideRoundMap();
        CampaignUIManager.ShowNextRoundPopup(title, StringsHelper.GetMessage(tip), round);
        isRetrying = isRetry;
    }

    /// <summary>Whoever is in a hurry must not leave with companions who still have everything to buy.</summary>
    private static void LetCompanionsFinishShopping()
    {
        // Each pass lets companions ask and then carries the requests out, so that the next
        // decision can build on the last. The limit ends it even if they would go on asking.
        for (var purchase = 0; purchase < MostPurchases; purchase++)
        {
            LetCompanionsShop();
            Session.ProcessLocalRequests();
        }
    }

    private static void GoToNextRound()
    {
        // Companions shop in the battle that is released below, so this has to come first.
        LetCompanionsFinishShopping();
        BattleAssetData.AddBattleData();
        CurrentGame!.GatherEndedBattleInfosAndRelease();
        JinterSceneManager.LoadScene(SceneType.BattleScene);
    }

    private static void RetryRound()
    {
        // A lost round adds no battle data. RetryRound waits until the ended battle is gathered,
        // and precedes the new scene.
        LetCompanionsFinishShopping();
        CurrentGame!.GatherEndedBattleInfosAndRelease();
        CurrentGame!.RetryRound();
        JinterSceneManager.LoadScene(SceneType.BattleScene);
    }

    // Trades after a boss

    private static bool CanPresentSpecialTrades() => CurrentGame!.IsBossRoundOfStory() && !CurrentGame!.IsLastRoundOfStory() && HasPlayerWon;

    /// <returns>Whether there is something to choose. Without, the stage goes on.</returns>
    private bool PresentSpecialTrades()
    {
        // Set before anything can fail, so that a failed offer is not tried again on the next
        // call.
        specialTradePresented = true;
        var heroes = FindHeroes();
        // Null becomes an empty list, which fails the count below and lets the stage go on.
        var offers = SpecialTradeFactory.Instance.CreateSpecialTradeData(CurrentGame!.Round + 1, new RandomGenerator(), heroes.Count) ?? [];
        if (offers.Count != heroes.Count)
        {
            Log.Error($"invalid count... {offers.Count}");
            return false;
        }

        specialTradeSelector = new SpecialTradeSelector();
        specialTradeSelector.BuildOnce();
        specialTradeSelector.Setup([.. heroes.Zip(offers, GetSpecialTradeItem)]);
        UIManager.SetPopup(specialTradeSelector);
        return true;
    }

    private (CharactersTemplate Hero, StageSpecialTradesTemplate Trade, Action OnClickBuy, int Gold) GetSpecialTradeItem(Unit unit, StageSpecialTradesTemplate template)
    {
        var (gold, price) = (unit.ItemInfo.GetGold(), (int)(template.Cost * Battle.GetSpecialTradeDiscount(isAlly: true)));
        if (!unit.ItemInfo.CanDecreaseGold(price))
        {
            Log.Error($"where is your money? {price} vs {gold}"); // who has less pays all of it
            // The action below captures this variable, so the lowered price is what gets paid: 30
            // asked with 22 in hand takes 22.
            price = gold;
        }

        return (unit.GetCharactersTemplate(), template, () =>
        {
            // Pays first, so that the price does not blur the change in gold that Take measures.
            unit.ItemInfo.DecreaseGold(price, force: true);
            Take(template);
        }, gold);
    }

    private void Take(StageSpecialTradesTemplate trade)
    {
        var own = Battle.GetPlayingUnit()!.ItemInfo;
        // The gold of the player's own unit before the trade works. If it grows through a trade
        // that is no gift of gold, the difference counts as a gift without room: 40 before and 55
        // after make 15.
        var gold = own.GetGold();
        CurrentGame!.PushOrInvokeSpecialTradeData(trade, RefreshSpecialTradeGold);
        if (trade.Type != SpecialTradeType.GiveGoldToHeroImmediately && own.GetGold() > gold)
            specialTradeSelector!.Explain(trade, StringsHelper.GetMessage(Message.GiftWithoutRoom, own.GetGold() - gold));
        Hud.RefreshGold();
        Hud.RefreshAllShops();
        Hud.RefreshAllItems();
    }

    private void RefreshSpecialTradeGold(int gold) => specialTradeSelector?.RefreshSpecialTradeGold(gold);

    /// <summary>Without those that were only called for the fight.</summary>
    private static List<Unit> FindHeroes() => Battle.GetAllAllyUnits().FindAll(static unit => !unit.IsSetSummonUnit());
}
