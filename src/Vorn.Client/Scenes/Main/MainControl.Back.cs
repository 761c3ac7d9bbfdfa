using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One press of the back key goes one step back: the innermost open window closes, and only then the scene.</summary>
public static partial class MainControl
{
    public static void Back()
    {
        if (JinterUIManager.IsLoading())
        {
            if (JinterUIManager.LoadingGraphic is MatchLoadingUI search)
                search.OnClickLeave();
            else if (JinterSceneManager.CurrentSceneType == SceneType.MainScene && NetworkClientModule.Instance.IsEnteringGame)
                JinterSceneManager.LoadScene(SceneType.InitScene); // the game's server may be gone
            return;
        }

        if (JinterUIManager.GoOnWithTutorial())
            return;

        switch (JinterSceneManager.CurrentSceneType)
        {
            case SceneType.MainScene:
                _ = SkipReveal() || LeaveLobbyScreen() || LeaveClanScreen() || LeaveShop() || LeaveAdminPage() || LeaveLobby();
                break;
            case SceneType.DeckSettingScene:
                if (!(OutGameTutorialControl.SkipExplanation() || SkipReveal() || LeaveShop() || LeaveMessage() || LeaveHeroDetails()))
                    DeckSettingUI.Leave();
                break;
            case SceneType.StoryScene:
                _ = SkipReveal() || LeaveOverview() || LeaveMessage() || ClosedAtOnce(SetupControl.ReviewUI) || ClosedAtOnce(QuestControl.QuestUI) || ClosedAtOnce(MailControl.MailUI) || GoTo(SceneType.MainScene);
                break;
            case SceneType.ReadyScene:
                _ = SkipReveal() || LeaveOverview() || LeaveMessage() || GoTo(SceneType.StoryScene);
                break;
            case SceneType.ClanWarLobbyScene or SceneType.ClanRankWarLobbyScene or SceneType.ClanRankWarScene or SceneType.ClanRankWarResultScene:
                _ = LeaveMessage() || GoTo(SceneType.MainScene);
                break;
        }
    }

    private static bool SkipReveal()
    {
        if (RewardControl.RewardBoxUI.Current is not { } reveal)
            return false;

        reveal.GoOn();
        return true;
    }

    /// <summary>What the player's badge and the currencies open, on whatever screen they stand.</summary>
    private static bool LeaveOverview() => LeaveProfile() || LeaveShop() || Closed(TrophyControl.TrophyUI) || LeaveClanShop();

    private static bool LeaveProfile() => Closed(UserDataControl.UserDataUI, UserDataControl.UserBattleDataUI, UserDataControl.ChangeNicknameUI);

    private static bool LeaveLobbyScreen() =>
        LeaveProfile()
        || ContentsControl.StepBack()
        || Closed(TournamentControl.SeasonRewardInfoUI, RewardControl.RewardBoxInformationUI)
        || Closed(TournamentControl.DailyRewardInfoUI, RewardControl.RewardBoxInformationUI)
        || Closed(TournamentControl.SeasonEndInfoUI, RewardControl.RewardBoxInformationUI)
        || LeaveSettings()
        || Closed(QuestControl.QuestUI)
        || Closed(MailControl.MailUI)
        || Closed(RankControl.RankUI)
        || Closed(RewardControl.RewardBoxInformationUI)
        || Closed(TrophyControl.TrophyUI)
        || Closed(SoloArenaControl.SoloArenaUI, SoloArenaControl.SoloArenaOpponentListUI)
        || Closed(ChatControl.ChatUI, ChatControl.ChatAddWhisperUI);

    private static bool LeaveSettings()
    {
        if (!SetupControl.SetupUI.IsOpen)
            return false;
        if (ClosedAtOnce(SetupControl.RestoreUI) || ClosedAtOnce(SetupControl.ReviewUI))
            return true;
        return LeaveBook() || Closed(SetupControl.AdviceUI) || ClosedAtOnce(SetupControl.SelectServerUI) || ClosedAtOnce(SetupControl.SelectLanguageUI)
            || Closed(SetupControl.SetupUI);
    }

    private static bool LeaveBook() => Closed(BookControl.BookUI, BookControl.ItemInformation, BookControl.SetEffectInformation);

    private static bool LeaveClanScreen()
    {
        if (ClanControl.ClanListUI.IsOpen && ClanControl.ClanCreateUI.IsOpen)
            return LeaveShop() || Closed(ClanControl.ClanCreateUI);

        return Closed(ClanControl.ClanListUI, ClanControl.ClanInformationMiniUI)
            || Closed(
                ClanControl.ClanInformationUI, ClanControl.ClanApprovalUI, ClanControl.ClanSymbolChangeUI, ClanControl.ClanIntroductionUI,
                ClanControl.ClanMemberDataUI)
            || LeaveClanShop()
            || Closed(ClanControl.ClanDungeonInformationUI);
    }

    private static bool LeaveClanShop() => Closed(ClanShopControl.ClanShopUI, RewardControl.RewardBoxInformationUI);

    private static bool LeaveShop() => Closed(ShopControl.ShopUI, RewardControl.RewardBoxInformationUI);

    /// <summary>Last, because all the others can be opened from there.</summary>
    private static bool LeaveAdminPage() => Closed(AdminControl.TestStoryUI) || Closed(AdminControl.AdminPage, AdminControl.SkillSet, AdminControl.OldDecksUI);

    /// <summary>What is told or asked over the heroes goes before them. A question is answered with no.</summary>
    private static bool LeaveMessage()
    {
        if (JinterUIManager.CurrentPopup is not { } message || message == DeckControl.CharacterUpgradePopup.Current)
            return false;

        message.OnDimClick();
        return true;
    }

    private static bool LeaveHeroDetails()
    {
        if (!DeckControl.CharacterDetailDataUI.IsOpen)
            return false;

        return ClosedAtOnce(DeckControl.SkillAdviceUI) || ClosedAtOnce(SkinControl.SkinUI) || DeckControl.CloseUpgradeResult()
            || ClosedAtOnce(DeckControl.CharacterUpgradePopup) || ClosedAtOnce(DeckControl.CharacterDetailDataUI);
    }

    private static bool LeaveLobby()
    {
        if (Screen is { IsClan: true } screen)
        {
            screen.SetMain();
        }
        else if (JinterUIManager.PopupCount > 0)
        {
            JinterUIManager.ClosePopup();
        }
        else if (JinterUIManager.TopScreen is { } top and not NewFirstHeroSelector)
        {
            top.Close();
        }
        else
        {
            JinterUIManager.ShowConfirm(
                StringsHelper.GetMessage(Message.Quit), StringsHelper.GetMessage(Message.QuitGame), StringsHelper.GetMessage(Message.Confirm),
                StringsHelper.GetMessage(Message.Cancel), ApplicationManager.Instance.Quit, isDangerous: true);
        }

        return true;
    }

    private static bool GoTo(SceneType scene)
    {
        JinterSceneManager.LoadSceneAsync(scene);
        return true;
    }

    /// <summary>Whatever popup is open over it.</summary>
    private static bool ClosedAtOnce(OpenScreen screen)
    {
        if (!screen.IsOpen)
            return false;

        screen.Close();
        return true;
    }

    /// <param name="inner">Windows that the screen may have open; they go before any popup, and the screen after it.</param>
    private static bool Closed(OpenScreen screen, params ReadOnlySpan<OpenScreen> inner)
    {
        if (!screen.IsOpen)
            return false;

        foreach (var window in inner)
        {
            if (ClosedAtOnce(window))
                return true;
        }

        if (screen.Current is { UIType: UIType.AbsoluteUI } hidden && hidden != JinterUIManager.TopScreen)
            return false; // what lies over it goes first: the shop, for one, opens from everywhere

        screen.CloseUnlessPopup();
        return true;
    }
}
