using Protocol.GameWebAndClient;
using Vorn.LocalServer.Chats;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Wars;

namespace Vorn.LocalServer.Handlers.Session;

/// <summary>What a login tells about the player's clan and conversations.</summary>
internal sealed class SocialLogin(ClanRegister clans, ClanDungeon dungeon, ChatStore chats, ChatRooms rooms, RankingWars rankingWars, TimeProvider clock)
{
    private const int LinesToSeeAtFirst = 10;

    private static readonly ChatType[] LimitedChats = [ChatType.ClanPromotion, ChatType.PvpCode, ChatType.LabyrinthCode, ChatType.DungeonCode];

    public void Fill(LoginResponse answer, Player player)
    {
        player.LastLogin = clock.GetUtcNow().UtcTicks;
        (player.NeedsLogin, player.LoginReminded) = (false, default); // the next change is told at once again
        if (clans.Of(player) is { } clan)
            answer.ClanData = clans.Show(clan);
        else
            ClanRegister.Leave(player); // the clan may have been lost with a damaged file
        answer.ClanMemberInfo = ClanRegister.Show(player);
        answer.ClanGoodsPurchasedInfo = ClanShop.Show(player);
        dungeon.AddEntries(player);
        answer.ClanRankingWarSeasonInfo = new ClanRankingWarSeasonInfo { TournamentDayIndex = rankingWars.Round, LeftClanRankingWarSeasonDays = rankingWars.DaysToFirstRound };

        // The lines of the clan come with the login, those of everybody with the first poll.
        if (player.ClanName.Length > 0)
            answer.ClanChats = rooms.Newer<ClanChat>(ChatRooms.OfClan(player.ClanName), 0, player);
        answer.LatestCheckedClanChatId = answer.ClanChats is [var newest, ..] ? newest.Id : 0;
        answer.RecentGlobalChatId = chats.Newer(ChatRooms.Everybody, 0, LinesToSeeAtFirst + 1) is { Count: > LinesToSeeAtFirst } lines ? lines[^1].Id : 0;
        answer.PrivateChats = rooms.All(player);
        answer.LatestCheckedPrivateChatId = answer.PrivateChats.Select(bundle => bundle.Info.RecentChatId).DefaultIfEmpty(0).Max();
        answer.GlobalChatRestrictions =
            [.. LimitedChats.Select(kind => new GlobalChatRestriction { ChatType = kind, UsedCountOfToday = player.LimitedChats.GetValueOrDefault(kind) })];
    }
}
