/*
 * Connects the requests of the trophy roads with TrophyRoads, which does the work for all of them.
 * One class loads a road and the other takes a reward from it. Their Handle overloads differ only
 * in the request, the answer type given as type argument, and the road, a constant of the
 * statically imported enum. A new road needs an interface and an overload in both classes.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;
using static Protocol.GameWebAndClient.BattlePassTypeForTrophyReward;

namespace Vorn.LocalServer.Handlers.Progress;

/// <summary>Each road has requests of its own, all for the same two things.</summary>
internal sealed class LoadTrophyRewardsHandler(TrophyRoads roads) :
    IHandler<LoadTrophyRewards, LoadTrophyRewardsResponse>,
    IHandler<LoadPveTrophyRewards, LoadPveTrophyRewardsResponse>,
    IHandler<LoadPveScarecrowTrophyRewards, LoadPveScarecrowTrophyRewardsResponse>,
    IHandler<LoadPveDragonTrophyRewards, LoadPveDragonTrophyRewardsResponse>,
    IHandler<LoadPveGolemTrophyRewards, LoadPveGolemTrophyRewardsResponse>
{
    /// <summary>
    /// The road is the one thing here that the compiler can't check: a wrong constant would still
    /// build and show another road's rewards.
    /// </summary>
    public LoadTrophyRewardsResponse Handle(Player player, LoadTrophyRewards request) => roads.Load<LoadTrophyRewardsResponse>(player, Pvp);

    public LoadPveTrophyRewardsResponse Handle(Player player, LoadPveTrophyRewards request) => roads.Load<LoadPveTrophyRewardsResponse>(player, Pve);

    /// <summary>
    /// Request, answer and constant must all name the same road, here as in each overload.
    /// </summary>
    public LoadPveScarecrowTrophyRewardsResponse Handle(Player player, LoadPveScarecrowTrophyRewards request) =>
        roads.Load<LoadPveScarecrowTrophyRewardsResponse>(player, PveOfScarecrow);

    public LoadPveDragonTrophyRewardsResponse Handle(Player player, LoadPveDragonTrophyRewards request) =>
        roads.Load<LoadPveDragonTrophyRewardsResponse>(player, PveOfDragon);

    public LoadPveGolemTrophyRewardsResponse Handle(Player player, LoadPveGolemTrophyRewards request) =>
        roads.Load<LoadPveGolemTrophyRewardsResponse>(player, PveOfGolem);
}

/// <summary>
/// A reward is named by its trophy point and by IsPremium, as one point can be asked for on either
/// side. Both values go to TrophyRoads.Take as they came; nothing is decided here.
/// </summary>
internal sealed class TakeTrophyRewardHandler(TrophyRoads roads) :
    IHandler<TakeTrophyReward, TakeTrophyRewardResponse>,
    IHandler<TakePveTrophyReward, TakePveTrophyRewardResponse>,
    IHandler<TakePveScarecrowTrophyReward, TakePveScarecrowTrophyRewardResponse>,
    IHandler<TakePveDragonTrophyReward, TakePveDragonTrophyRewardResponse>,
    IHandler<TakePveGolemTrophyReward, TakePveGolemTrophyRewardResponse>
{
    /// <summary>
    /// The player's road against other players; the overloads after it are for the Pve roads.
    /// </summary>
    public TakeTrophyRewardResponse Handle(Player player, TakeTrophyReward request) =>
        roads.Take<TakeTrophyRewardResponse>(player, Pvp, request.TrophyPoint, request.IsPremium);

    public TakePveTrophyRewardResponse Handle(Player player, TakePveTrophyReward request) =>
        roads.Take<TakePveTrophyRewardResponse>(player, Pve, request.TrophyPoint, request.IsPremium);

    public TakePveScarecrowTrophyRewardResponse Handle(Player player, TakePveScarecrowTrophyReward request) =>
        roads.Take<TakePveScarecrowTrophyRewardResponse>(player, PveOfScarecrow, request.TrophyPoint, request.IsPremium);

    public TakePveDragonTrophyRewardResponse Handle(Player player, TakePveDragonTrophyReward request) =>
        roads.Take<TakePveDragonTrophyRewardResponse>(player, PveOfDragon, request.TrophyPoint, request.IsPremium);

    /// <summary>
    /// The road must be the one that the matching load request shows, or the client would take from
    /// a road it is not looking at.
    /// </summary>
    public TakePveGolemTrophyRewardResponse Handle(Player player, TakePveGolemTrophyReward request) =>
        roads.Take<TakePveGolemTrophyRewardResponse>(player, PveOfGolem, request.TrophyPoint, request.IsPremium);
}
