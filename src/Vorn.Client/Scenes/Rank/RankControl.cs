using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client;

public static class RankControl
{
    public static OpenScreen RankUI { get; } = new();

    public static void Init()
    {
    }

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.Ranking, "ranking");

    /// <summary>Of this week. Null when the player has been told why there are none.</summary>
    public static async Task<(ClanDungeonClanRecord Clan, ClanDungeonUserRecord Own)?> LoadClanDungeonRanksAsync()
    {
        if (await Servers.Ask(new LoadClanDungeonClanRank(), "[RankControl] ClanDungeonRankClanAsync() response : ") is not { } clan
            || await Servers.Ask(new LoadClanDungeonMyRank(), "[RankControl] ClanDungeonRankPersonalAsync() response : ") is not { } own)
            return null;

        return (clan.ClanRank, own.MyRank);
    }
}
