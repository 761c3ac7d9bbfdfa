/*
 * Connects the lobby's buttons with what they open. BindButtons runs at the end of Setup's filling
 * of the screen and gives each button a handler that also plays the click sound. Handlers for
 * modes that can be locked look at the flags that RefreshLockedStates keeps, and explain the lock
 * instead of entering. Refills of the labyrinth and the daily dungeon share AskCharge, which asks
 * first and then either pays or leads to the shop.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Engine.Widgets;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What the lobby's buttons do.</summary>
public sealed partial class MainSceneUI
{
    private void BindButtons()
    {
        Bind(arena, OnClickArena);
        Bind(dungeon, OnClickCampaign);
        Bind(labyrinth, OnClickLabyrinth);
        Bind(labyrinth.AdditionalPurchase, OnClickChargeLabyrinthCount);
        Bind(dailyDungeon, OnClickDungeon);
        Bind(dailyDungeon.AdditionalPurchase, OnClickChargeDungeonCount);
        Bind(editDeck, OnClickEditDeck);
        Bind(clan, SetClan);
        Bind(quest, QuestControl.Open);
        Bind(rank, RankControl.Open);
        Bind(mail, MailControl.Open);
        Bind(reward, TrophyControl.Open);
        Bind(duel, static () => Prompts.Tell(Message.WillBeUpdated)); // administrators try them out from their page
        Bind(settings, SetupControl.Open);
        Bind(shop, static () => ShopControl.Open(ShopPage.Daily));
        Bind(dungeonReward, OnClickDungeonReward);
        Bind(dungeonRewardInformation, RewardControl.ShowContents);
        Bind(adminPageBtn, AdminControl.Open);
    }

    private void Bind(Button button, Action action) => On(button, SoundManager.WithClickLevel1(action));

    /// <summary>
    /// Names the stage whose completion opens the mode. A mode is locked while progress is below
    /// its entry in UnlockStageProgress, so an entry of 3 asks for the third stage, BaseStageId +
    /// 2; hence the minus one.
    /// </summary>
    private static void TellLocked(Message message, Constants.LockedContents contents) =>
        Prompts.Tell(StringsHelper.GetMessage(message, StoryControl.GetStageNumber(Consts.BaseStageId + Constants.UnlockStageProgress[(int)contents] - 1)));

    private void OnClickArena()
    {
        if (arenaLocked)
            TellLocked(Message.YouCanUseArenaAfter3, Constants.LockedContents.Arena);
        else
            ContentsControl.Arena();
    }

    private static void OnClickCampaign()
    {
        AppsFlyerManager.SendEvent(EventType.Main_Campaign);
        JinterSceneManager.LoadScene(SceneType.StoryScene);
    }

    private void OnClickLabyrinth()
    {
        // The lock is told before the chances are looked at. An unlocked labyrinth without chances
        // does not react to this click; buying more has its own button on the card.
        if (labyrinthLocked)
            TellLocked(Message.YouCanUseLabyrinthAfter5, Constants.LockedContents.Labyrinth);
        else if (User.UserResourceData.PveCardChance != 0)
            ContentsControl.Labyrinth();
    }

    private static void OnClickDungeon()
    {
        // Needs no lock check of its own, since RefreshLockedStates hides this card while the
        // labyrinth is locked.
        if (User.UserResourceData.PveDungeonCardChance != 0)
            ContentsControl.Dungeon();
    }

    private void OnClickEditDeck()
    {
        if (deckSettingLocked)
        {
            TellLocked(Message.YouCanUseDeckAfter1, Constants.LockedContents.DeckSetting);
            return;
        }

        // An additional event for players who have not had the upgrade explained yet; the general
        // one below is sent either way.
        if (!User.LocalUserData.FirstUpgradeExplanation)
            AppsFlyerManager.SendEvent(EventType.Campaign_Tuto_Move_Deck);
        AppsFlyerManager.SendEvent(EventType.Main_DeckEditing);
        JinterSceneManager.LoadScene(SceneType.DeckSettingScene);
    }

    private static void OnClickDungeonReward()
    {
        var cards = User.UserResourceData.PveCards;
        // Exactly the cost is enough to go on. With less, the event carries the number of cards
        // the player has, and the message the number needed.
        if (cards < Consts.PveCardOpenCost)
        {
            AppsFlyerManager.SendEvent(EventType.Main_pveReward_fail, cards.ToString());
            Prompts.Tell(StringsHelper.GetMessage(Message.NotEnoughDungeonReward, Consts.PveCardOpenCost));
            return;
        }

        AppsFlyerManager.SendEvent(EventType.Main_pveReward);
        RewardControl.OpenRewardBoxAsync();
    }

    private void OnClickChargeLabyrinthCount()
    {
        if (labyrinthLocked)
            TellLocked(Message.YouCanUseLabyrinthAfter5, Constants.LockedContents.Labyrinth);
        else
            AskCharge(Consts.PveCardRefillCost, ContentsControl.ChargeLabyrinthCountAsync, UpdateLabyrinth);
    }

    private void OnClickChargeDungeonCount() => AskCharge(Consts.PveDungeonCardRefillCost, ContentsControl.ChargeDungeonCountAsync, UpdateDungeon);

    private static void AskCharge(int cost, Action<Action> charge, Action update)
    {
        // Decided once, when the question is put. The confirm button follows the same answer, so
        // it always does what the text announced, even if the cash changes while the popup is
        // open.
        var hasEnough = User.UserResourceData.Cash >= cost;
        var question = hasEnough
            ? $"{StringsHelper.GetMessage(Message.Cash)} {cost}\n{StringsHelper.GetMessage(Message.IsPurchase)}"
            : StringsHelper.GetMessage(Message.NotEnoughCashMoveShop);
        JinterUIManager.ShowConfirm(
            StringsHelper.GetMessage(Message.Notice), question, StringsHelper.GetMessage(Message.Confirm), StringsHelper.GetMessage(Message.Cancel), () =>
            {
                // The charge gets OnCharged as its callback and decides itself when to call it;
                // the card is not updated from here before that.
                if (hasEnough)
                    charge(OnCharged);
                else
                    ShopControl.Open(ShopPage.Cash);
            });

        void OnCharged()
        {
            update(); // at once: the message can be put away without its button
            Prompts.Tell(Message.PurchaseCompleted);
        }
    }
}
