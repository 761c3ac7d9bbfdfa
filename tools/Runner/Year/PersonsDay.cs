/*
 * Follows what one person can still do on a day and checks it against each login. Check compares
 * the state of the last login with the text in left, which is set anew on a new day; UseAsync uses
 * some of it up, logs in again and keeps the new text for the next Check. So a Check needs a login
 * just before it, and nothing may be used up between the two.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace Runner.Year;

/// <summary>What is new every day, and what of it a person has used up.</summary>
internal sealed class PersonsDay
{
    private const int DaysToRemember = 30;

    private readonly SortedSet<DateTime> begun = [];
    private readonly HashSet<string> events = [];
    private string left = "";

    /// <summary>A new day comes with the first login, and not again when the clock is turned back to it.</summary>
    public void Check(Person person, DateTime now)
    {
        // Read before the day is added, since adding would change Min. A day before all remembered
        // ones may have been forgotten, so it doesn't fill the day up again.
        var isEarlier = begun.Count > 0 && now.Date < begun.Min;
        if (begun.Add(now.Date) && !isEarlier)
            left = "5 advertisements, 0 offers taken, 0 quests, 1 and 1 cards";
        // One day is added at a time, so one removal brings 31 back to 30. The set is sorted: the
        // oldest goes, or the second oldest when today is the oldest itself.
        if (begun.Count > DaysToRemember)
            begun.Remove(begun.First(day => day != now.Date));
        Difference.Unless(Describe(person.State) == left, $"{person.Nickname}'s day has {left}", Describe(person.State));
        var wait = person.State.AdvertisementInfo!.RemainCoolTimeSecond;
        Difference.Unless(wait <= Consts.AdvertisementCoolTime, $"{person.Nickname} waits at most an hour for the next advertisement", wait);
        wait = person.State.UserData.RemainChargeClanDungeonChanceSecond;
        Difference.Unless(wait <= Consts.ClanDungeonChargeCooltime, $"{person.Nickname} waits at most half a day for an entry to the dungeon", wait);
    }

    public async Task UseAsync(Town town, Person person, Random random)
    {
        if (person.State.AdvertisementInfo is { AdvertisementChance: > 0, RemainCoolTimeSecond: 0 })
            await person.AskAsync(town, new GiveAdvertisementReward());
        if (person.State.DailyGoodDatas.Find(static offer => !offer.Bought && TemplateContainer<GoodsTemplate>.Find(offer.TemplateId).Asset.Value == 0) is { } gift)
            await person.AskAsync(town, new PurchaseDailyGoods(gift.Index, gift.TemplateId));
        var quests = person.State.DailyAchievementDatas;
        var quest = quests[random.Next(quests.Count)];
        await person.AskAsync(town, new ProgressDailyAchievement([quest.TemplateId], [quest.Count + 1], person.State.QuestDay));
        foreach (var mode in (GameMode[])[GameMode.PVE, GameMode.PVEGolem])
            Games.Play(town, person, person.ClanName, mode, stage: 1, isWinner: false, clearedRounds: random.Next(30));
        // The games were written without an answer to the person, so State still tells of the time
        // before them.
        await person.LogInAsync(town);
        left = Describe(person.State);
    }

    /// <summary>The month's event has one mail for everybody.</summary>
    public async Task TakeEventAsync(Town town, Person person)
    {
        // Add is true for the first time with this Id, and then one mail has to come; for every
        // later time none.
        var isNew = events.Add(person.State.EventDatas[0].Id);
        var sent = (await person.AskAsync(town, new RequestEventReward(LanguageType.English))).EventRewardNotifiers;
        Difference.Unless(sent.Count == (isNew ? 1 : 0), $"{person.Nickname} gets {(isNew ? "a" : "no second")} mail of the event {person.State.EventDatas[0].Id}", sent.Count);
        // The notices become expected mails, or the next look at the mails would call them extra.
        person.Due.AddRange(sent.Select(static notice => new Gift(notice.PostData.Content, notice.PostData.ItemType, notice.PostData.ObjectId, notice.PostData.Amount)));
    }

    private static string Describe(LoginResponse state) =>
        $"{state.AdvertisementInfo!.AdvertisementChance} advertisements, {state.DailyGoodDatas.Count(static offer => offer.Bought)} offers taken, {state.DailyAchievementDatas.Sum(static quest => quest.Count)} quests, {state.UserData.PveCardChance} and {state.UserData.PveDungeonCardChance} cards";
}
