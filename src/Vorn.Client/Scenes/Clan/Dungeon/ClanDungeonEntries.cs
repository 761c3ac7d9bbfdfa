using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>Entries into the clan's dungeon come back one by one, also while the player is in the lobby and waits for them.</summary>
public static class ClanDungeonEntries
{
    private static Countdown next;

    public static void TakeLogin(LoginResponse login, LoginNews news) =>
        next.Seconds = login.UserData.RemainChargeClanDungeonChanceSecond + 1; // the servers tell whole seconds, and must not be asked too early

    /// <summary>Once a second.</summary>
    public static void Tick()
    {
        var resources = UserInfo.Instance.UserResourceData;
        var isFull = resources.ClanDungeonChance >= Consts.MaxClanDungeonChance;
        if (!UserInfo.Instance.IsLogin() || (!isFull && next.Seconds > 0))
            return;

        next.Seconds = Consts.ClanDungeonChargeCooltime; // from the moment at which the first one is used
        if (isFull)
            return;

        resources.ClanDungeonChance++;
        MainControl.RefreshClan();
    }

    public static void Reset() => next = default;
}
