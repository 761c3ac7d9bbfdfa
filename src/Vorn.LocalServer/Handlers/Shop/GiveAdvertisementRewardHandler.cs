using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Shop;

internal sealed class GiveAdvertisementRewardHandler(TimeProvider clock) : IHandler<GiveAdvertisementReward, GiveAdvertisementRewardResponse>
{
    public GiveAdvertisementRewardResponse Handle(Player player, GiveAdvertisementReward request)
    {
        if (player.AdvertisementsLeft <= 0)
            return new() { FailReason = FailReasons.TryLater, Reason = AdvertisementFailReason.NotHaveChance };
        if (clock.GetUtcNow() < player.NextAdvertisement)
            return new() { FailReason = FailReasons.TryLater, Reason = AdvertisementFailReason.TimeHasNotPassed };

        player.AdvertisementsLeft--;
        player.NextAdvertisement = clock.GetUtcNow().AddSeconds(Consts.AdvertisementCoolTime);
        player.Resources.Cash += Consts.AdvertisementReward;
        return new()
        {
            Ok = true,
            Rewards = new Rewards { Cash = Consts.AdvertisementReward },
            ChangedAdvertisementCount = player.AdvertisementsLeft,
        };
    }
}
