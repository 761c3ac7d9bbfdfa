using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>A present for watching a film. The server grants it, a few times a day and an hour apart.</summary>
public sealed class GoogleAdsManager : PlayerSingleton<GoogleAdsManager>
{
    private Countdown wait = new() { Seconds = Consts.AdvertisementCoolTime };

    /// <summary>Shows the film; true when it was seen to its end. The desktop has no films, so the present comes at once.</summary>
    [ProgramWide]
    public static Func<Task<bool>> WatchAsync { get; set; } = static async () =>
    {
        await Task.Yield();
        return true;
    };

    public int AdvertisementChance
    {
        get;
        set => field = Math.Clamp(value, 0, Consts.MaxAdvertisementCount);
    }

    public int RemainCoolTimeSecond
    {
        get => wait.Seconds;
        set => wait.Seconds = Math.Clamp(value, 0, Consts.AdvertisementCoolTime);
    }

    public static void TakeLogin(LoginResponse login, LoginNews news)
    {
        Instance.AdvertisementChance = login.AdvertisementInfo?.AdvertisementChance ?? 0;
        Instance.RemainCoolTimeSecond = login.AdvertisementInfo?.RemainCoolTimeSecond ?? 0;
    }

    public async void Show()
    {
        if (await WatchAsync())
            await AdRewardAsync();
        else
            Log.Info("[GoogleAdsManager] Show() Rewarded ad is not ready yet.");
    }

    private async Task AdRewardAsync()
    {
        if (await Servers.Ask(new GiveAdvertisementReward(), "[GoogleAdsManager] AdRewardAsync() response : ") is not { } answer)
            return;

        AdvertisementChance--;
        RemainCoolTimeSecond = Consts.AdvertisementCoolTime;
        RewardControl.Receive(answer.Rewards);
        RewardControl.Reveal(answer.Rewards);
    }
}
