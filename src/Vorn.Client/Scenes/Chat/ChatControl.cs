using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>
/// The talk of the region, of the clan and between two players. The servers are asked every second for what is new; what the
/// player writes comes back that way as well.
/// </summary>
public static partial class ChatControl
{
    /// <summary>So many lines of each talk can be read; older ones make room.</summary>
    private const int MostLines = 200;

    private static readonly List<IChat> globalChats = [];

    public enum State { None, All, Clan, Whisper }

    /// <summary>What the chat window shows.</summary>
    public static State CurrentState { get; set; }

    public static OpenScreen<ChatUI> ChatUI { get; } = new();

    public static OpenScreen<ChatAddWhisperUI> ChatAddWhisperUI { get; } = new();

    public static List<IChat> ClanChats { get; } = [];

    public static List<PrivateChatBundle> PrivateChats { get; } = [];

    /// <summary>Of all talks; the lobby shows it.</summary>
    public static IChat? LatestLine { get; private set; }

    public static long GlobalRecentID { get; set; }

    /// <summary>The newest line of the clan that the servers know to be read.</summary>
    public static long ClanRecentID { get; set; }

    public static long PrivateRecentID { get; set; }

    /// <summary>With whom the player whispers.</summary>
    public static string WhisperUserName { get; set; } = "";

    private static UserInfo User => UserInfo.Instance;

    public static void TakeLogin(LoginResponse login, LoginNews news)
    {
        ClanChats.Clear();
        ClanChats.AddRange(login.ClanChats.OrderBy(static line => line.Id));
        PrivateChats.Clear();
        PrivateChats.AddRange(login.PrivateChats);
        foreach (var conversation in PrivateChats)
            conversation.Chats = [.. conversation.Chats.OrderBy(static line => line.Id)];
        GlobalRecentID = login.RecentGlobalChatId;
        PrivateRecentID = login.LatestCheckedPrivateChatId;
        ClanRecentID = login.LatestCheckedClanChatId;
        login.GlobalChatRestrictions.ForEach(static limit => SetUsedCount(limit.ChatType, limit.UsedCountOfToday));
    }

    public static void Open()
    {
        ChatUI.Close();
        ChatUI.Current = JinterUIManager.AddAbsoluteUI<ChatUI>();
        ChatUI.Current.Setup();
    }

    /// <summary>From the oldest to the newest.</summary>
    public static IEnumerable<IChat> GetLines() => CurrentState switch
    {
        State.All => globalChats,
        State.Clan => ClanChats,
        State.Whisper => FindConversation(WhisperUserName)?.Chats ?? [],
        _ => [],
    };

    /// <summary>Players don't always type a name as it is written.</summary>
    public static PrivateChatBundle? FindConversation(string nickname) =>
        PrivateChats.Find(conversation => conversation.Info.RelatedNickname.Equals(nickname, StringComparison.OrdinalIgnoreCase));

    /// <summary>The player has joined or left a clan. Another one talks about other things.</summary>
    public static void ForgetClan()
    {
        ClanChats.Clear();
        ClanRecentID = 0;
        ChatUI.Current?.RefreshClan();
    }

    public static void Reset()
    {
        CurrentState = State.None;
        globalChats.Clear();
        ClanChats.Clear();
        PrivateChats.Clear();
        LatestLine = null;
        GlobalRecentID = ClanRecentID = PrivateRecentID = 0;
        WhisperUserName = "";
        reloginReason = null;
        Waits.Clear();
        UsedCounts.Clear();
    }

    // What the servers have sent, the newest line first

    private static void AddGlobalChatData(List<GlobalChat> chats)
    {
        AddLines(globalChats, chats, State.All);
        if (chats is [var newest, ..])
            GlobalRecentID = newest.Id;
    }

    private static void AddClanChatData(List<ClanChat> chats) => AddLines(ClanChats, chats, State.Clan);

    private static void AddPrivateChatData(List<PrivateChatBundle> news)
    {
        foreach (var (info, chats) in news.Select(static bundle => (bundle.Info, bundle.Chats)))
        {
            var conversation = FindConversation(info.RelatedNickname) ?? FindRenamed(chats);
            if (conversation is null)
                PrivateChats.Add(conversation = new PrivateChatBundle(info, []));
            else if ((conversation.Info.RelatedNickname, conversation.Info.RecentChatId) == (info.RelatedNickname, info.RecentChatId))
                continue;

            var isRenamed = conversation.Info.RelatedNickname != info.RelatedNickname;
            var isRead = CurrentState == State.Whisper && WhisperUserName == conversation.Info.RelatedNickname;
            (conversation.Info.RelatedNickname, conversation.Info.RecentChatId) = (info.RelatedNickname, info.RecentChatId);
            if (isRead)
                WhisperUserName = info.RelatedNickname;
            AddLines(conversation.Chats, chats, isRead ? State.Whisper : State.None);
            if (isRead)
                ReadPrivateChatAsync(info.RecentChatId);
            if (isRead && isRenamed)
                ChatUI.Current?.ShowWhisper(info.RelatedNickname);
            else
                ChatUI.Current?.RefreshPrivateChat();
            if (isRenamed && LatestLine is { } latest)
                MainControl.MainScene?.MainSceneUI.Current?.MainChatUI.Refresh(latest);
        }
    }

    /// <summary>A partner with another name still is in the same conversation: the servers send its lines again.</summary>
    private static PrivateChatBundle? FindRenamed(List<PrivateChat> news) =>
        PrivateChats.Find(conversation => conversation.Chats.Exists(line => news.Exists(newer => newer.Id == line.Id)));

    /// <summary>Two questions can be on their way at once, and both bring the same lines.</summary>
    private static void AddLines<TLine>(List<TLine> known, IReadOnlyList<IChat> news, State shownIn) where TLine : class, IChat
    {
        for (var i = news.Count - 1; i >= 0; i--)
        {
            var line = news[i];
            if (known.Find(old => old.Id == line.Id) is { } old)
            {
                old.SenderName = line.SenderName; // who may be called otherwise by now
                continue;
            }

            known.Add((TLine)line);
            if (known.Count > MostLines)
                known.RemoveAt(0);
            if (shownIn == CurrentState)
                ChatUI.Current?.AddLine(line);
            LatestLine = line;
            MainControl.MainScene?.MainSceneUI.Current?.MainChatUI.Refresh(line);
        }
    }
}
