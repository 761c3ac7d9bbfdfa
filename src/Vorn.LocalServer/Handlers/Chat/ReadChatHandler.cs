/*
 * Answers the client's polling for new lines in the global, clan and private rooms, and records
 * how far the player has read. The global poll also calls Talk.GoOn and tells the client when to
 * log in again: the account is open elsewhere, a left game has ended, or NeedsLogin was set by
 * another handler. The read mark is kept on the player for the clan room and on the conversation
 * for private ones, and the handlers here don't move either back.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Chats;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Residents;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Chat;

/// <summary>Clients ask every second. What has happened to the player's clan or login reaches them on the same way.</summary>
internal sealed class ReadChatHandler(ChatStore chats, ChatRooms rooms, PlayerStore players, Talk talk, TimeProvider clock) :
    IHandler<GetNewGlobalChats, GetNewGlobalChatsResponse>,
    IHandler<GetNewClanChats, GetNewClanChatsResponse>,
    IHandler<GetNewPrivateChats, GetNewPrivateChatsResponse>,
    IHandler<CheckClanChat, CheckClanChatResponse>,
    IHandler<CheckPrivateChat, CheckPrivateChatResponse>,
    IHandler<ExitPrivateChat, ExitPrivateChatResponse>
{
    private static readonly TimeSpan PauseBetweenReminders = TimeSpan.FromSeconds(30); // each opens another message on the screen

    public GetNewGlobalChatsResponse Handle(Player player, GetNewGlobalChats request)
    {
        talk.GoOn(player);
        // The password sent with this request tells IsOpenOn which login is asking, so AuthInfo
        // must be present.
        var isPlayedElsewhere = !player.IsOpenOn(request.AuthInfo!.Password);
        if (player.LeftGame is { IsShown: true } && !isPlayedElsewhere)
            player.LeftGame = null; // only the lobby asks, and there the client has told it
        // A game already shown was dropped just above and no longer counts here, but on a replaced
        // login it still does. A broken game asks for no new login.
        var hasLeftGameEnded = player.LeftGame is { Data.IsBroken: false };
        return new()
        {
            Ok = true,
            GlobalChats = rooms.Newer<GlobalChat>(ChatRooms.Everybody, request.RecentChatId, player),
            IsNeedToRelogin = (player.NeedsLogin || isPlayedElsewhere || hasLeftGameEnded) && IsTimeToRemind(player),
            IsPlayedElsewhere = isPlayedElsewhere,
            HasLeftGameEnded = hasLeftGameEnded,
        };
    }

    /// <summary>
    /// A player without a clan gets an empty list and no failure.
    /// </summary>
    public GetNewClanChatsResponse Handle(Player player, GetNewClanChats request) => new()
    {
        Ok = true,
        ClanChats = player.ClanName.Length > 0 ? rooms.Newer<ClanChat>(ChatRooms.OfClan(player.ClanName), request.RecentChatId, player) : [],
    };

    public GetNewPrivateChatsResponse Handle(Player player, GetNewPrivateChats request)
    {
        var news = rooms.News(player, request.PrivateChatInfos);
        // The id sent back is never below the one the client sent: with 40 sent and news at 38 and
        // 45 it is 45. Without news DefaultIfEmpty supplies 0 and it stays 40, where Max over an
        // empty list would throw.
        return new()
        {
            Ok = true,
            PrivateChatBundles = news,
            LatestCheckedPrivateChatReadId = Math.Max(request.LatestCheckedPrivateChatReadId, news.Select(bundle => bundle.Info.RecentChatId).DefaultIfEmpty(0).Max()),
        };
    }

    public CheckClanChatResponse Handle(Player player, CheckClanChat request)
    {
        // A late request with an older id can't make read lines unread again.
        player.ReadClanChatId = Math.Max(player.ReadClanChatId, request.RecentChatId);
        return new() { Ok = true };
    }

    /// <summary>
    /// The mark is held between its present place and the room's newest line: at ReadId 10 with 25
    /// as the newest, a request for 99 gives 25 and one for 5 gives 10. Math.Clamp throws if its
    /// lower bound is above the upper, so ReadId must not pass the newest id.
    /// </summary>
    public CheckPrivateChatResponse Handle(Player player, CheckPrivateChat request)
    {
        // A conversation that the player has only just opened has no line yet, and nothing to mark.
        if (ChatRooms.Find(player, players.FindByNickname(request.ReceiverNickname)) is { } conversation)
            conversation.ReadId = Math.Clamp(request.ReadChatId, conversation.ReadId, chats.Newest(conversation.Room));
        return new() { Ok = true, ReceiverNickname = request.ReceiverNickname };
    }

    public ExitPrivateChatResponse Handle(Player player, ExitPrivateChat request)
    {
        if (ChatRooms.Find(player, players.FindByNickname(request.ReceiverNickname)) is { } conversation)
            rooms.Leave(conversation, request.ExitedChatId);
        return new() { Ok = true, ReceiverNickname = request.ReceiverNickname };
    }

    /// <summary>
    /// A true answer also starts the next pause, so ask only once there is a reason to remind. The
    /// &amp;&amp; in the global poll sees to that.
    /// </summary>
    private bool IsTimeToRemind(Player player)
    {
        var now = clock.GetUtcNow();
        // Duration drops the sign, so a clock set back by a day counts as a day passed and doesn't
        // silence the reminders until it catches up.
        if ((now - player.LoginReminded).Duration() < PauseBetweenReminders)
            return false;

        player.LoginReminded = now;
        return true;
    }
}
