using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

public static partial class QuestControl
{
    private static bool isSending;

    private static UserInfo User => UserInfo.Instance;

    private static List<UnsentQuest> Unsent => User.LocalUserData.UnsentQuests;

    public static void Reset() => isSending = false;

    /// <summary>What was done on another day is too late for its quests.</summary>
    public static void TakeLogin(LoginResponse login, LoginNews news)
    {
        Unsent.RemoveAll(static quest => quest.Day != User.QuestDay);
        SendDeeds();
    }

    /// <summary>Tells the server what the player has done, if a quest counts it. Nothing is shown when that fails: it is told again later.</summary>
    public static void QuestRefreshAsync(params PeriodicQuestType[] deeds)
    {
        // A battle may end after midnight. The quests of that day come with the next login, which tells them of it.
        var isNextDay = TimeControl.GetContentsResetSeconds() == 0;
        var day = isNextDay ? User.QuestDay + 1 : User.QuestDay;
        foreach (var quest in User.UserQuestData)
        {
            var mission = TemplateContainer<AchievementsTemplate>.Find(quest.TemplateId).Mission;
            var unsent = Unsent.Find(known => IsOwn(known) && known.Day == day && known.QuestId == quest.TemplateId);
            var count = Math.Max(isNextDay ? 0 : quest.Count, unsent?.Count ?? 0);
            if (!deeds.Contains(mission.Type) || count >= mission.Value)
                continue;

            if (unsent is not null)
                Unsent.Remove(unsent);
            Unsent.Add(new UnsentQuest(User.LocalUserData.AccountName, day, quest.TemplateId, count + 1));
        }

        SendDeeds();
    }

    /// <summary>One request after the other: an older answer would undo a newer one.</summary>
    public static async void SendDeeds()
    {
        if (isSending)
            return;

        isSending = true;
        while (User.IsLogin() && Unsent.FindAll(static quest => IsOwn(quest) && quest.Day == User.QuestDay) is { Count: > 0 } quests)
        {
            var answer = await Servers.AskQuietly(
                new ProgressDailyAchievement(quests.ConvertAll(static quest => quest.QuestId), quests.ConvertAll(static quest => quest.Count), User.QuestDay));
            if (answer is null)
            {
                User.SaveUserData(); // only now: in a battle there is no time to write after each blow
                break; // the next deed or scene asks again
            }

            Unsent.RemoveAll(quests.Contains); // not those that have gone on meanwhile
            Take(answer.UpdatedAchievementDatas);
        }

        isSending = false;
    }

    private static bool IsOwn(UnsentQuest quest) => quest.AccountName == User.LocalUserData.AccountName;

    private static void Take(List<AchievementData> quests)
    {
        var known = User.UserQuestData;
        foreach (var updated in quests)
        {
            for (var i = 0; i < known.Count; i++)
            {
                if (known[i].TemplateId == updated.TemplateId)
                    known[i] = updated;
            }
        }

        MainControl.RefreshNotices();
        QuestUI.Current?.Refresh();
    }
}
