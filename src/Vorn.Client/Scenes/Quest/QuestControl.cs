using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>What the player is asked to do today. The servers count, the client tells them of deeds and takes the rewards.</summary>
public static partial class QuestControl
{
    public static OpenScreen<QuestUI> QuestUI { get; } = new();

    public static void Init()
    {
    }

    public static void Open()
    {
        QuestUI.Close();
        QuestUI.Current = JinterUIManager.AddAbsoluteUI<QuestUI>();
        QuestUI.Current!.Setup();
    }

    /// <summary>A quest is done and its reward still waits.</summary>
    public static bool IsNoticeCompleteQuest() => UserInfo.Instance.UserQuestData.Exists(static quest =>
        TemplateContainer<AchievementsTemplate>.Find(quest.TemplateId).Type == DailyAchievementType.FreeItems
            ? quest.State == AchievementState.NotRewarded
            : CanTake(quest));

    public static bool CanTake(AchievementData quest) =>
        quest.State == AchievementState.NotRewarded && quest.Count == TemplateContainer<AchievementsTemplate>.Find(quest.TemplateId).Mission.Value;

    /// <param name="completion">Only when it was granted.</param>
    public static async void RewardAsync(AchievementData quest, Action completion)
    {
        var answer = await Servers.Ask(new TakeDailyAchievementReward(quest.TemplateId), "[QuestControl] RewardAsync() request : ");
        Log.Trace($"[QuestControl] RewardAsync() response : {answer is not null}");
        if (answer is null)
            return;

        foreach (var taken in UserInfo.Instance.UserQuestData.Where(known => known.TemplateId == quest.TemplateId))
            taken.State = AchievementState.Rewarded;
        RewardControl.Receive(answer.Rewards);
        MainControl.RefreshNotices();
        completion();
        RewardControl.Reveal(answer.Rewards);
    }
}
