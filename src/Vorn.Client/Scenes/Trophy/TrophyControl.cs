/*
 * Opens the trophy screen afresh on each call, and takes a road's notice away once the server has
 * confirmed it.
 */
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

public static class TrophyControl
{
    public static OpenScreen<TrophyUI> TrophyUI { get; } = new();

    public static void Init()
    {
    }

    public static void Open()
    {
        TrophyUI.Close();
        TrophyUI.Current = JinterUIManager.AddAbsoluteUI<TrophyUI>();
        TrophyUI.Current!.Setup();
    }

    /// <summary>
    /// The last entry for the road decides; no entry, or one with Updated 0, means no notice.
    /// </summary>
    public static bool HasNotice(TrophyRoad road) =>
        UserInfo.Instance.TrophyRewardUpdateds.FindLast(known => known.TrophyType == road.Type) is { Updated: not 0 };

    /// <summary>The player has taken all that the road has for now.</summary>
    public static async void UpdateNoticeAsync(TrophyRoad road)
    {
        if (!HasNotice(road))
            return;

        var isCleared = await Servers.AskQuietly(new RemoveTrophyRewardUpdated(road.Type)) is not null;
        Log.Trace($"[TrophyControl] UpdateNoticeAsync() response : {isCleared}");
        // A null answer leaves the notice standing, so a later call asks again.
        if (!isCleared)
            return;

        MainControl.UpdateRewardNotice(road.Type, false);
        // The screen may have been closed during the wait.
        TrophyUI.Current?.UpdateNotice();
    }
}
