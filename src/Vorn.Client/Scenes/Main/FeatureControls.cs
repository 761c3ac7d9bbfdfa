/*
 * Gives the lobby one static entry point for each feature, and keeps the holders of the screens
 * that belong to it. Most Open methods only show a notice made of a title and an icon. Four
 * controls do more: quests check for waiting rewards, mail loads its list before opening, rewards
 * are added to the player's gold and gems, and the tournament writes a countdown. These read or
 * change UserInfo.Instance, the player data that the controls share.
 */
using System.Collections;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

// Each feature is reached through its control, which also holds the screens that the feature has open. Those whose screens
// are still being built say so.

public static class SetupControl
{
    /// <summary>
    /// Like the other holders here, it is created once and has no setter: callers share the same
    /// object for as long as the program runs, and only what it holds changes.
    /// </summary>
    public static OpenScreen SetupUI { get; } = new();

    public static OpenScreen RestoreUI { get; } = new();

    public static OpenScreen ReviewUI { get; } = new();

    public static OpenScreen AdviceUI { get; } = new();

    public static OpenScreen SelectLanguageUI { get; } = new();

    public static OpenScreen SelectServerUI { get; } = new();

    /// <summary>
    /// Empty like the other Init methods here: the holders are made by their initializers, so
    /// nothing depends on this having been called.
    /// </summary>
    public static void Init()
    {
    }

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.Settings, "settings");

    /// <summary>
    /// Returns at once, as do the two below: there is no task to wait for, and each leads to the
    /// same notice as Open.
    /// </summary>
    public static void GoogleAccountAsync() => Open();

    public static void FacebookAccountAsync() => Open();

    public static void AppleAccountAsync() => Open();
}

/// <summary>
/// Has no Open of its own, only the holders.
/// </summary>
public static class BookControl
{
    public static OpenScreen BookUI { get; } = new();

    public static OpenScreen ItemInformation { get; } = new();

    public static OpenScreen SetEffectInformation { get; } = new();
}

public static class UserDataControl
{
    public static OpenScreen UserDataUI { get; } = new();

    public static OpenScreen UserBattleDataUI { get; } = new();

    public static OpenScreen ChangeNicknameUI { get; } = new();

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.Profile, "person");
}

public static partial class QuestControl
{
    public static OpenScreen QuestUI { get; } = new();

    public static void Init()
    {
    }

    /// <summary>A quest is done and its reward still waits.</summary>
    public static bool IsNoticeCompleteQuest() => UserInfo.Instance.UserQuestData.Exists(static quest =>
    {
        var template = TemplateContainer<AchievementsTemplate>.Find(quest.TemplateId);
        // The switch binds tighter than the && before it, so it is looked at only for quests whose
        // reward has not been taken. Free items then count as done at once, while a quest needs
        // exactly its target: with a target of 3, a count of 3 gives the notice and a count of 2
        // does not. Other types never do.
        return quest.State == AchievementState.NotRewarded && template.Type switch
        {
            DailyAchievementType.FreeItems => true,
            DailyAchievementType.Quest => quest.Count == template.Mission.Value,
            _ => false,
        };
    });

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.Quest, "quest");
}

public static class MailControl
{
    public static OpenScreen MailUI { get; } = new();

    /// <param name="completion">Only when the list has come.</param>
    public static async void RefreshDataAsync(Action completion)
    {
        // Covers the screen while the request runs. The cover is taken away before the answer is
        // looked at, so it also goes when the request was refused.
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
        var answer = await WebServerClientModule.Instance.CommonRequest(new PostList());
        JinterUIManager.HideLoading();
        // The mails known so far stay, and the completion is not called.
        if (!answer.Ok)
            return;

        // Stored before the completion runs, so that whatever it opens already finds the new
        // mails.
        UserInfo.Instance.UserPostData = answer.Response!.PostDatas;
        completion();
    }

    /// <summary>
    /// The notice appears only after the list has come. When the request fails, nothing opens.
    /// </summary>
    public static void Open() => RefreshDataAsync(static () => ComingSoonUI.Open(StringsHelper.Message.Postbox, "mail"));
}

public static class RankControl
{
    public static OpenScreen RankUI { get; } = new();

    public static void Init()
    {
    }

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.Ranking, "ranking");
}

public static class TrophyControl
{
    public static OpenScreen TrophyUI { get; } = new();

    public static void Init()
    {
    }

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.Reward, "gift");
}

public enum ShopPage { Sale, Gold, Cash }

public static class ShopControl
{
    public static OpenScreen ShopUI { get; } = new();

    public static void Init()
    {
    }

    public static void Open(ShopPage page) => ComingSoonUI.Open(StringsHelper.Message.Shop, "shop");
}

public static class RewardControl
{
    public static OpenScreen RewardBoxUI { get; } = new();

    public static OpenScreen RewardBoxInformationUI { get; } = new();

    /// <summary>The player is in a hurry: the presents come out of the box at once.</summary>
    public static bool IsSkip { get; set; }

    public static void Init()
    {
    }

    /// <summary>Gold and gems at once; the rest comes with the next login.</summary>
    public static void Receive(Rewards rewards)
    {
        // Added to what the client holds, not set: 500 gold and a reward of 200 make 700. Calling
        // this twice for the same rewards would count them twice on screen.
        UserInfo.Instance.UserResourceData.Gold += rewards.Gold;
        UserInfo.Instance.UserResourceData.Cash += rewards.Cash;
        // Comes after both sums, so that the display is refreshed with the new amounts.
        MainControl.RefreshProperty();
        JinterUIManager.ShowAlert(StringsHelper.GetMessage(StringsHelper.Message.Reward), rewards.Gold, 0, 0, null);
    }

    /// <summary>
    /// Unlike the other notices, this one gets a finished text and a sprite from the atlas instead
    /// of a message and an icon name.
    /// </summary>
    public static void OpenRewardBox() =>
        ComingSoonUI.Open(StringsHelper.GetMessage(StringsHelper.Message.DungeonReward), AtlasControl.GetCommonIcon("ChestHeroic"));

    public static void ShowContents() => OpenRewardBox();
}

public static class ClanControl
{
    public static OpenScreen ClanListUI { get; } = new();

    public static OpenScreen ClanInformationMiniUI { get; } = new();

    public static OpenScreen ClanCreateUI { get; } = new();

    public static OpenScreen ClanInformationUI { get; } = new();

    public static OpenScreen ClanIntroductionUI { get; } = new();

    public static OpenScreen ClanSymbolChangeUI { get; } = new();

    public static OpenScreen ClanMemberDataUI { get; } = new();

    public static OpenScreen ClanApprovalUI { get; } = new();

    public static OpenScreen ClanDungeonInformationUI { get; } = new();

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.ClanMainClanList, "clan");
}

public static class ClanShopControl
{
    public static OpenScreen ClanShopUI { get; } = new();

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.ClanMainClanShop, "shop");
}

public static class ChatControl
{
    public static OpenScreen ChatUI { get; } = new();

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.MainChatID, "chat");
}

public static class TournamentControl
{
    /// <summary>
    /// The time in ticks at which the countdown first ran for the current UserInfo. The seconds
    /// left of a match are counted from here.
    /// </summary>
    private static long startCheckedTime;
    /// <summary>
    /// Tells whether the start time still belongs to the current player data. Only another UserInfo
    /// instance sets a new start.
    /// </summary>
    private static UserInfo? startCheckedUser;

    public static OpenScreen SeasonRewardInfoUI { get; } = new();

    public static OpenScreen DailyRewardInfoUI { get; } = new();

    /// <summary>Counts down to the day's match, or to the moment at which the next one is made.</summary>
    public static IEnumerator DoRefreshTournamentText(Label text)
    {
        // Never ends by itself: whoever runs it has to stop it, at the latest when the label goes
        // away.
        while (true)
        {
            // Waits first, so the label keeps its old text until the second step.
            yield return null;
            RefreshTournamentText(text);
        }
    }

    private static void RefreshTournamentText(Label text)
    {
        var now = TimeControl.Clock.GetUtcNow().Ticks;
        // Both are set together, so that the start time never belongs to an earlier UserInfo.
        if (startCheckedUser != UserInfo.Instance)
            (startCheckedUser, startCheckedTime) = (UserInfo.Instance, now);

        var match = UserInfo.Instance.TournamentMatch;
        // Without a match this is the time until the contents reset. With one, the time passed
        // since the start is taken off: 3600 seconds left and 600 passed give 3000, shown as 00,
        // 50 and 00.
        var remaining = match is null
            ? new TimeSpan(TimeControl.GetContentsResetTicks())
            : TimeSpan.FromSeconds(match.LeftSeconds) - new TimeSpan(now - startCheckedTime);
        // The time for a match has run out, so a state takes the place of the countdown. States up
        // to Ready say that it is being processed, later ones that it has ended, which makes the
        // order of the enum values matter.
        if (match is not null && remaining <= TimeSpan.Zero)
        {
            text.Text = StringsHelper.GetMessage(
                match.State <= TournamentStateType.Ready ? StringsHelper.Message.TournamentProcessing : StringsHelper.Message.TournamentEnded);
            return;
        }

        // Whole days go into the hours, as the text has no place for days: 1 day, 2 hours and 5
        // minutes become 26, 05 and 00. The Hours property would give 2 there.
        text.Text = StringsHelper.GetMessage(
            match is null ? StringsHelper.Message.TournamentMakeMatch : StringsHelper.Message.TournamentStartMatch,
            ((int)remaining.TotalHours).ToString("D2"), remaining.Minutes.ToString("D2"), remaining.Seconds.ToString("D2"));
    }

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.TournamentTitle, "tournament");
}

/// <summary>
/// Holds screens only. TutorialUI is also read as a state: as long as it holds a screen, the player
/// is being guided.
/// </summary>
public static class DeckControl
{
    public static OpenScreen CharacterDetailDataUI { get; } = new();

    public static OpenScreen SkinUI { get; } = new();

    public static OpenScreen CharacterUpgradePopup { get; } = new();

    /// <summary>While one is open the player is being shown around, and the back key is off.</summary>
    public static OpenScreen TutorialUI { get; } = new();

    public static void Init()
    {
    }
}
