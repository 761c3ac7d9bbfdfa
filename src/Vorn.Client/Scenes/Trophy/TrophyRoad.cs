using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Road = Protocol.GameWebAndClient.BattlePassTypeForTrophyReward;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A road of rewards along one of the player's records. The five differ in what they follow and in the names of their requests.</summary>
/// <param name="Type">As the servers call it.</param>
/// <param name="Icon">Of what is counted there.</param>
/// <param name="Record">How far the player has come.</param>
/// <param name="Pass">Above 0, the second line of rewards is open.</param>
/// <param name="BarOf">Where a record stands on the bar, on which the steps are 100 apart.</param>
public sealed record TrophyRoad(
    Road Type, Message Title, string Icon, Func<UserData, int> Record, Func<UserData, int> Pass, Func<int, int> BarOf, Func<IEnumerable<TrophyStep>> Steps,
    Func<Task<LoadTrophyRewardsResponse?>> LoadAsync, Func<int, bool, Task<TakeTrophyRewardResponse?>> TakeAsync)
{
    /// <summary>In the order of their tabs.</summary>
    public static IReadOnlyList<TrophyRoad> All { get; } =
    [
        new(
            Road.Pvp, Message.Arena, "trophy", static user => user.HighestTrophyPoint, static user => user.BattlePass, static points => points + 50,
            static () => TemplateContainer<TrophiesTemplate>.Values.Select(static step => new TrophyStep(step.Max, step)),
            static async () => await Servers.Ask(new LoadTrophyRewards(), "[TrophyControl] RefreshArenaTrophyData() request : "),
            static async (point, isPremium) => await Servers.Ask(new TakeTrophyReward(point, isPremium), "[TrophyControl] ArenaRewardAsync() request : ")),
        new(
            Road.PveOfScarecrow, Message.Scarecrow, "daily-dungeon", static user => user.HighestPveScarecrowRecord, static user => user.BattlePassPveScarecrow, Rounds,
            StepsOf<TrophiesOfPveScarecrowTemplate>,
            static async () => await Servers.Ask(new LoadPveScarecrowTrophyRewards(), "[TrophyControl] RefreshScarecrowTrophyData() request : "),
            static async (point, isPremium) => await Servers.Ask(new TakePveScarecrowTrophyReward(point, isPremium), "[TrophyControl] ScarecrowRewardAsync() request : ")),
        new(
            Road.PveOfDragon, Message.Dragon, "daily-dungeon", static user => user.HighestPveDragonRecord, static user => user.BattlePassPveDragon, Rounds,
            StepsOf<TrophiesOfPveDragonTemplate>,
            static async () => await Servers.Ask(new LoadPveDragonTrophyRewards(), "[TrophyControl] RefreshDragonTrophyData() request : "),
            static async (point, isPremium) => await Servers.Ask(new TakePveDragonTrophyReward(point, isPremium), "[TrophyControl] DragonRewardAsync() request : ")),
        new(
            Road.PveOfGolem, Message.Golem, "daily-dungeon", static user => user.HighestPveGolemRecord, static user => user.BattlePassPveGolem, Rounds,
            StepsOf<TrophiesOfPveGolemTemplate>,
            static async () => await Servers.Ask(new LoadPveGolemTrophyRewards(), "[TrophyControl] RefreshGolemTrophyData() request : "),
            static async (point, isPremium) => await Servers.Ask(new TakePveGolemTrophyReward(point, isPremium), "[TrophyControl] GolemRewardAsync() request : ")),
        new(
            // The road begins at round 11: the way there is short.
            Road.Pve, Message.Labyrinth, "labyrinth", static user => user.HighestPveRecord, static user => user.BattlePassPve,
            static round => round <= 10 ? round * 9 + 50 : Rounds(round - 10), StepsOf<TrophiesOfPveTemplate>,
            static async () => await Servers.Ask(new LoadPveTrophyRewards(), "[TrophyControl] RefreshLabyrinthTrophyData() request : "),
            static async (point, isPremium) => await Servers.Ask(new TakePveTrophyReward(point, isPremium), "[TrophyControl] LabyrinthRewardAsync() request : ")),
    ];

    public int Reached => Record(UserInfo.Instance.UserResourceData);

    public bool HasPass => Pass(UserInfo.Instance.UserResourceData) != 0;

    private static int Rounds(int round) => round * 100 + 50;

    private static IEnumerable<TrophyStep> StepsOf<T>() where T : RoundTrophyRoadTemplate, new() =>
        TemplateContainer<T>.Values.Select(static step => new TrophyStep(step.Round, step));
}

/// <param name="Point">The record that opens it.</param>
public sealed record TrophyStep(int Point, TrophyRoadTemplate Template)
{
    public TrophyRoadTemplate.CRewards RewardOf(bool isPremium) => isPremium ? Template.PremiumRewards : Template.NormalRewards;
}
