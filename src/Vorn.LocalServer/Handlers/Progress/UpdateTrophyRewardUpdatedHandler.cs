using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Progress;

/// <summary>The mark has come with the game's result. Set again by a late report, it would lie about a road that is emptied already.</summary>
internal sealed class UpdateTrophyRewardUpdatedHandler : IHandler<UpdateTrophyRewardUpdated, UpdateTrophyRewardUpdatedResponse>
{
    public UpdateTrophyRewardUpdatedResponse Handle(Player player, UpdateTrophyRewardUpdated request) => new() { Ok = true };
}
