using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Chats;

/// <summary>Where players talk: with everybody, with their clan, and in pairs.</summary>
internal sealed class ChatRooms(ChatStore chats, PlayerStore players)
{
    public const string Everybody = "everybody";

    private const int MostLines = 50;

    public static string OfClan(string clanName) => "clan/" + clanName;

    public List<T> Newer<T>(string room, long id, Player reader) where T : IChat, new() =>
        chats.Newer(room, id, MostLines).ConvertAll(entry => Show<T>(entry.Id, entry.Line with { Sender = players.NicknameOf(entry.Line.Account) ?? entry.Line.Sender }, reader.Language));

    public static T Show<T>(long id, ChatLine line, LanguageType language) where T : IChat, new() => new()
    {
        Id = id,
        SenderName = line.Sender,
        Region = line.Region,
        ChatType = line.Type,
        Content = line.IsPhrase ? TemplateContainer<StringsTemplate>.Find(line.Content).Get(language) : line.Content,
        Code = line.Code,
        StageNo = line.StageNo,
        CreatedTime = line.Time,
    };

    /// <summary>Opens the conversation on both sides where it is not open yet. Neither player is saved.</summary>
    public Conversation Open(Player player, Player partner)
    {
        string[] pair = [player.AccountName, partner.AccountName];
        Array.Sort(pair, StringComparer.Ordinal);
        var room = $"pair/{pair[0]}/{pair[1]}";
        Find(partner, player.AccountName, room);
        return Find(player, partner.AccountName, room);
    }

    public static Conversation? Find(Player player, Player? partner) => player.Conversations.Find(known => known.Partner == partner?.AccountName);

    /// <summary>
    /// What is new in the player's conversations. The client takes in one conversation that it doesn't know for each
    /// answer, so there is no more than one of them; the next poll brings the next.
    /// </summary>
    public List<PrivateChatBundle> News(Player player, IReadOnlyList<PrivateChatInfo> known)
    {
        var news = new List<PrivateChatBundle>();
        PrivateChatBundle? unknown = null;
        foreach (var conversation in player.Conversations)
        {
            var recent = chats.Newest(conversation.Room);
            if (recent <= conversation.ExitedId || players.Find(conversation.Partner) is not { } partner)
                continue;

            var info = known.FirstOrDefault(info => info.RelatedNickname.Equals(partner.Nickname, StringComparison.OrdinalIgnoreCase));
            if (info?.RecentChatId == recent)
                continue;

            var bundle = Show(player, partner, conversation, recent, Math.Max(info?.RecentChatId ?? -1, conversation.ExitedId));
            if (info is null)
                unknown ??= bundle;
            else
                news.Add(bundle);
        }

        if (unknown is not null)
            news.Add(unknown);
        return news;
    }

    public List<PrivateChatBundle> All(Player player) =>
    [
        .. player.Conversations
            .Select(conversation => (Conversation: conversation, Recent: chats.Newest(conversation.Room), Partner: players.Find(conversation.Partner)))
            .Where(entry => entry.Recent > entry.Conversation.ExitedId && entry.Partner is not null)
            .Select(entry => Show(player, entry.Partner!, entry.Conversation, entry.Recent, entry.Conversation.ExitedId)),
    ];

    private PrivateChatBundle Show(Player player, Player partner, Conversation conversation, long recent, long after)
    {
        var info = new PrivateChatInfo
        {
            RelatedNickname = partner.Nickname,
            RecentChatId = recent,
            RecentReadChatId = conversation.ReadId,
            ExitedChatId = conversation.ExitedId,
        };
        var lines = Newer<PrivateChat>(conversation.Room, after, player);
        foreach (var line in lines)
            line.ReceiverName = line.SenderName == partner.Nickname ? player.Nickname : partner.Nickname;
        return new PrivateChatBundle(info, lines);
    }

    /// <summary>What was said up to that line never comes back. What is newer, the player hasn't seen, and gets.</summary>
    public void Leave(Conversation conversation, long lastSeenId) =>
        conversation.ExitedId = conversation.ReadId = Math.Clamp(lastSeenId, conversation.ExitedId, Math.Max(conversation.ExitedId, chats.Newest(conversation.Room)));

    /// <summary>Nobody has more than so many at a time: the one that was silent for longest is left for another.</summary>
    private Conversation Find(Player player, string partner, string room)
    {
        var conversation = player.Conversations.Find(known => known.Partner == partner);
        if (conversation is null)
            player.Conversations.Add(conversation = new Conversation(partner, room));

        var others = player.Conversations.FindAll(other => other != conversation && chats.Newest(other.Room) > other.ExitedId);
        if (others.Count >= Consts.MaxConcurrentPrivateChat)
            Leave(others.MinBy(other => chats.Newest(other.Room))!, long.MaxValue);
        return conversation;
    }
}
