using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Progress;

// One class for each road, because each road has requests of its own.

internal sealed class LoadTrophyRewardsHandler(TrophyRoads roads) : IHandler<LoadTrophyRewards, LoadTrophyRewardsResponse>
{
    public LoadTrophyRewardsResponse Handle(Player player, LoadTrophyRewards request) =>
        roads.Load<LoadTrophyRewardsResponse>(player, BattlePassTypeForTrophyReward.Pvp);
}

internal sealed class TakeTrophyRewardHandler(TrophyRoads roads) : IHandler<TakeTrophyReward, TakeTrophyRewardResponse>
{
    public TakeTrophyRewardResponse Handle(Player player, TakeTrophyReward request) =>
        roads.Take<TakeTrophyRewardResponse>(player, BattlePassTypeForTrophyReward.Pvp, request.TrophyPoint, request.IsPremium);
}

internal sealed class LoadPveTrophyRewardsHandler(TrophyRoads roads) : IHandler<LoadPveTrophyRewards, LoadPveTrophyRewardsResponse>
{
    public LoadPveTrophyRewardsResponse Handle(Player player, LoadPveTrophyRewards request) =>
        roads.Load<LoadPveTrophyRewardsResponse>(player, BattlePassTypeForTrophyReward.Pve);
}

internal sealed class TakePveTrophyRewardHandler(TrophyRoads roads) : IHandler<TakePveTrophyReward, TakePveTrophyRewardResponse>
{
    public TakePveTrophyRewardResponse Handle(Player player, TakePveTrophyReward request) =>
        roads.Take<TakePveTrophyRewardResponse>(player, BattlePassTypeForTrophyReward.Pve, request.TrophyPoint, request.IsPremium);
}

internal sealed class LoadPveScarecrowTrophyRewardsHandler(TrophyRoads roads) : IHandler<LoadPveScarecrowTrophyRewards, LoadPveScarecrowTrophyRewardsResponse>
{
    public LoadPveScarecrowTrophyRewardsResponse Handle(Player player, LoadPveScarecrowTrophyRewards request) =>
        roads.Load<LoadPveScarecrowTrophyRewardsResponse>(player, BattlePassTypeForTrophyReward.PveOfScarecrow);
}

internal sealed class TakePveScarecrowTrophyRewardHandler(TrophyRoads roads) : IHandler<TakePveScarecrowTrophyReward, TakePveScarecrowTrophyRewardResponse>
{
    public TakePveScarecrowTrophyRewardResponse Handle(Player player, TakePveScarecrowTrophyReward request) =>
        roads.Take<TakePveScarecrowTrophyRewardResponse>(player, BattlePassTypeForTrophyReward.PveOfScarecrow, request.TrophyPoint, request.IsPremium);
}

internal sealed class LoadPveDragonTrophyRewardsHandler(TrophyRoads roads) : IHandler<LoadPveDragonTrophyRewards, LoadPveDragonTrophyRewardsResponse>
{
    public LoadPveDragonTrophyRewardsResponse Handle(Player player, LoadPveDragonTrophyRewards request) =>
        roads.Load<LoadPveDragonTrophyRewardsResponse>(player, BattlePassTypeForTrophyReward.PveOfDragon);
}

internal sealed class TakePveDragonTrophyRewardHandler(TrophyRoads roads) : IHandler<TakePveDragonTrophyReward, TakePveDragonTrophyRewardResponse>
{
    public TakePveDragonTrophyRewardResponse Handle(Player player, TakePveDragonTrophyReward request) =>
        roads.Take<TakePveDragonTrophyRewardResponse>(player, BattlePassTypeForTrophyReward.PveOfDragon, request.TrophyPoint, request.IsPremium);
}

internal sealed class LoadPveGolemTrophyRewardsHandler(TrophyRoads roads) : IHandler<LoadPveGolemTrophyRewards, LoadPveGolemTrophyRewardsResponse>
{
    public LoadPveGolemTrophyRewardsResponse Handle(Player player, LoadPveGolemTrophyRewards request) =>
        roads.Load<LoadPveGolemTrophyRewardsResponse>(player, BattlePassTypeForTrophyReward.PveOfGolem);
}

internal sealed class TakePveGolemTrophyRewardHandler(TrophyRoads roads) : IHandler<TakePveGolemTrophyReward, TakePveGolemTrophyRewardResponse>
{
    public TakePveGolemTrophyRewardResponse Handle(Player player, TakePveGolemTrophyReward request) =>
        roads.Take<TakePveGolemTrophyRewardResponse>(player, BattlePassTypeForTrophyReward.PveOfGolem, request.TrophyPoint, request.IsPremium);
}
