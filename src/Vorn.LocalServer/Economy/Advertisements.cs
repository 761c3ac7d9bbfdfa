/*
 * Spaces out rewarded advertisements with a pause kept in the player's record, which Begin starts
 * anew from the present moment and TimeToNext measures against the same clock.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Economy;

internal sealed class Advertisements(TimeProvider clock)
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(Consts.AdvertisementCoolTime);

    /// <summary>Until the player gets something for the next one.</summary>
    public TimeSpan TimeToNext(Player player) => player.AdvertisementPause.LeftAt(clock.GetUtcNow());

    public void Begin(Player player) => player.AdvertisementPause.Begin(clock.GetUtcNow(), Pause);
}
