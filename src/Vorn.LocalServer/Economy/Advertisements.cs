using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Economy;

internal sealed class Advertisements(TimeProvider clock)
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(Consts.AdvertisementCoolTime);

    /// <summary>Until the player gets something for the next one.</summary>
    public TimeSpan TimeToNext(Player player)
    {
        var left = player.NextAdvertisement - clock.GetUtcNow();
        return left > TimeSpan.Zero && left <= Pause ? left : TimeSpan.Zero; // a longer one began while the clock was ahead
    }

    public void Begin(Player player) => player.NextAdvertisement = clock.GetUtcNow() + Pause;
}
