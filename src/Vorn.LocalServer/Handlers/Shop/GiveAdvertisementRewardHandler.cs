/*
 * Pays the advertisement reward in gems if the player has views left and the wait for the next one
 * is over. Both checks come before the first change, so a refusal costs no view.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Shop;

internal sealed class GiveAdvertisementRewardHandler(Advertisements advertisements) : IHandler<GiveAdvertisementReward, GiveAdvertisementRewardResponse>
{
    public GiveAdvertisementRewardResponse Handle(Player player, GiveAdvertisementReward request)
    {
        // Both refusals share one FailReason; Reason alone tells the client whether views or time
        // are lacking.
        if (player.AdvertisementsLeft <= 0)
            return new() { FailReason = FailReasons.TryLater, Reason = AdvertisementFailReason.NotHaveChance };
        // A wait of exactly zero counts as over.
        if (advertisements.TimeToNext(player) > TimeSpan.Zero)
            return new() { FailReason = FailReasons.TryLater, Reason = AdvertisementFailReason.TimeHasNotPassed };

        player.AdvertisementsLeft--;
        advertisements.Begin(player);
        player.Resources.Cash += Consts.AdvertisementReward;
        return new()
        {
            Ok = true,
            Rewards = new Rewards { Cash = Consts.AdvertisementReward },
            ChangedAdvertisementCount = player.AdvertisementsLeft,
        };
    }
}
