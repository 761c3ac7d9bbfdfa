using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Economy;

/// <summary>What counts for the quests of the day, and who counts it.</summary>
internal static class DailyQuests
{
    /// <summary>Clients may hear of these late, twice or never, so what they tell of them adds nothing.</summary>
    private static readonly PeriodicQuestType[] SeenByServers =
        [PeriodicQuestType.DoArena, PeriodicQuestType.WinArena, PeriodicQuestType.DoLabyrinth, PeriodicQuestType.BuyFreeGoods];

    /// <summary>A deed that the servers have seen.</summary>
    public static void Count(Player player, PeriodicQuestType deed)
    {
        foreach (var quest in player.Quests.Where(quest => MissionOf(quest).Type == deed))
            Advance(quest, quest.Count + 1);
    }

    /// <summary>Deeds that only the client has seen.</summary>
    /// <param name="count">How many there are by now.</param>
    public static void Report(AchievementData quest, int count)
    {
        if (!SeenByServers.Contains(MissionOf(quest).Type))
            Advance(quest, count);
    }

    /// <summary>The client takes a count above the target for an unfinished quest.</summary>
    private static void Advance(AchievementData quest, int count)
    {
        if (quest.State == AchievementState.NotRewarded)
            quest.Count = Math.Max(quest.Count, Math.Min(count, MissionOf(quest).Value));
    }

    private static AchievementsTemplate.CMission MissionOf(AchievementData quest) => TemplateContainer<AchievementsTemplate>.Find(quest.TemplateId).Mission;
}
