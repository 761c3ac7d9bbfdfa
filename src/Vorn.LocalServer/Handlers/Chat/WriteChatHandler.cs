/*
 * Takes new lines for the global, clan and private rooms. Each handler checks the request with
 * WhyNot, builds a ChatLine, adds it to ChatStore, passes it to Talk.Hear and shows it back in the
 * sender's language. The line has to be added before it is shown, because Add supplies its id.
 * Refused requests return before anything is stored or counted.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Chats;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Residents;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Chat;

internal sealed class WriteChatHandler(ChatStore chats, ChatRooms rooms, PlayerStore players, RewardGiver giver, Talk talk, TimeProvider clock) :
    IHandler<CreateGlobalChat, CreateGlobalChatResponse>,
    IHandler<CreateClanChat, CreateClanChatResponse>,
    IHandler<CreatePrivateChat, CreatePrivateChatResponse>
{
    public CreateGlobalChatResponse Handle(Player player, CreateGlobalChat request)
    {
        // WhyNot answers null when nothing stands against the line. Its cases are tried from the
        // top, so a blank Normal line is refused as not allowed before its length is looked at.
        if (WhyNot(player, request.GlobalChat) is { } reason)
            return new() { FailReason = reason };

        var used = player.LimitedChats.GetValueOrDefault(request.GlobalChat.ChatType);
        // Every chat type is counted, but the limit binds clan promotions alone, and not while
        // premium time is left. The count covers lines already sent: if the limit were 3, counts 0
        // to 2 would pass and 3 would be refused.
        if (request.GlobalChat.ChatType == ChatType.ClanPromotion && used >= Consts.DailyMaxClanPromoteCount && giver.PremiumSecondsLeft(player) == 0)
            return new() { FailReason = FailReasons.TryLater };

        // Counted after the checks, so a refused line uses up no try.
        player.LimitedChats[request.GlobalChat.ChatType] = used + 1;
        var line = LineOf(player, request.GlobalChat, request.Region);
        var id = chats.Add(ChatRooms.Everybody, line);
        talk.Hear(ChatRooms.Everybody, line, talk.PickResident());
        return new() { Ok = true, CreateChatResult = CreateChatResult.Success, GlobalChat = ChatRooms.Show<GlobalChat>(id, line, player.Language) };
    }

    public CreateClanChatResponse Handle(Player player, CreateClanChat request)
    {
        // The room is named after the clan, so without one there is nowhere to write.
        if (player.ClanName.Length == 0)
            return new() { FailReason = FailReasons.NotAllowed };
        if (WhyNot(player, request.ClanChat) is { } reason)
            return new() { FailReason = reason };

        var line = LineOf(player, request.ClanChat, request.Region);
        var room = ChatRooms.OfClan(player.ClanName);
        var id = chats.Add(room, line);
        talk.Hear(room, line, talk.PickResident(player.ClanName));
        return new() { Ok = true, CreateChatResult = CreateChatResult.Success, ClanChat = ChatRooms.Show<ClanChat>(id, line, player.Language) };
    }

    public CreatePrivateChatResponse Handle(Player player, CreatePrivateChat request)
    {
        // Writing to oneself is answered like an unknown name.
        if (players.FindByNickname(request.ReceiverNickname) is not { } partner || partner.AccountName == player.AccountName)
            return new() { FailReason = FailReasons.NoSuchPlayer };
        if (WhyNot(player, request.PrivateChat) is { } reason)
            return new() { FailReason = reason };

        // Opened after the checks, so a refused line leaves no empty conversation behind.
        var conversation = rooms.Open(player, partner);
        // The partner isn't the player this request belongs to, so they are saved explicitly.
        players.Save(partner);
        var line = LineOf(player, request.PrivateChat, request.Region);
        var id = chats.Add(conversation.Room, line);
        // The partner takes the place of the picked resident that the other two rooms pass here.
        talk.Hear(conversation.Room, line, partner);
        var shown = ChatRooms.Show<PrivateChat>(id, line, player.Language);
        // LineOf puts the sender alone into the line, so the receiver's name is added to the
        // answer here.
        shown.ReceiverName = partner.Nickname;
        return new() { Ok = true, CreateChatResult = CreateChatResult.Success, PrivateChat = shown };
    }

    /// <summary>Notices of the operators can't be forged, and nobody speaks for a clan that isn't theirs to speak for.</summary>
    private static string? WhyNot(Player player, ChatRequest chat) => chat switch
    {
        { ChatType: < 0 or ChatType.StartMaintenance or >= ChatType.Max } => FailReasons.NotAllowed,
        { ChatType: ChatType.ClanPromotion } when player.ClanClass is not (ClanClass.Elder or ClanClass.Leader) || chat.Content != player.ClanName => FailReasons.NotAllowed,
        { ChatType: ChatType.Normal } when ChatRequest.IsBlank(chat.Content) => FailReasons.NotAllowed,
        { Content.Length: > Consts.MaxChatLength } => FailReasons.TooLong,
        _ => null,
    };

    /// <summary>
    /// Nickname, account and time come from the server's side, so a request can't choose whose name
    /// a line appears under or when it was written.
    /// </summary>
    private ChatLine LineOf(Player player, ChatRequest chat, Regions region) =>
        new(player.Nickname, region, chat.ChatType, chat.Content, chat.Code, chat.StageNo, clock.GetUtcNow().UtcTicks, Account: player.AccountName);
}
