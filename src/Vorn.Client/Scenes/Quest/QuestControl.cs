using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client;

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
        return quest.State == AchievementState.NotRewarded && template.Type switch
        {
            DailyAchievementType.FreeItems => true,
            DailyAchievementType.Quest => quest.Count == template.Mission.Value,
            _ => false,
        };
    });

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.Quest, "quest");
}
