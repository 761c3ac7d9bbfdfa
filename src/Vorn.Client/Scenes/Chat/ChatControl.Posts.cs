using Protocol.GameWebAndClient;
using Vorn.Client.Network;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

public static partial class ChatControl
{
    /// <summary>Seconds until the player may share something of that kind again.</summary>
    private static readonly Dictionary<ChatType, int> Waits = [];

    /// <summary>How often a kind was shared today.</summary>
    private static readonly Dictionary<ChatType, int> UsedCounts = [];

    /// <summary>Of today, to everybody.</summary>
    public static int ClanPromoteCount => UsedCounts.GetValueOrDefault(ChatType.ClanPromotion);

    private static Regions Region => User.UserResourceData.Region;

    // What the player writes. It is shown when the servers send it back.

    /// <returns>Whether others can read it; else the player knows why not. So for the two others.</returns>
    public static Task<bool> GlobalChatAsync(ChatType chatType, string contents, int code = 0) =>
        Post(new CreateGlobalChat(MakeLine(chatType, contents, code), Region), static answer => answer.CreateChatResult, "GlobalChatAsync");

    public static Task<bool> ClanChatAsync(ChatType chatType, string contents, int code = 0) =>
        Post(new CreateClanChat(MakeLine(chatType, contents, code), Region), static answer => answer.CreateChatResult, "ClanChatAsync");

    /// <summary>To <see cref="WhisperUserName"/>.</summary>
    public static Task<bool> PrivateChatAsync(ChatType chatType, string contents, int code = 0) =>
        Post(new CreatePrivateChat(WhisperUserName, MakeLine(chatType, contents, code), Region), static answer => answer.CreateChatResult, "PrivateChatAsync");

    /// <summary>Readers of a clan dungeon's code are told the floor.</summary>
    private static ChatRequest MakeLine(ChatType chatType, string contents, int code) =>
        new() { ChatType = chatType, Content = contents, Code = code, StageNo = NetworkClientModule.Instance.ClanDungeonStage };

    private static async Task<bool> Post<TResponse>(ICommonRequest<TResponse> request, Func<TResponse, CreateChatResult> getResult, string operation)
        where TResponse : class, ICommonResponse =>
        await Servers.AskBeside(request, refused =>
        {
            if (getResult(refused) == CreateChatResult.BannedChat)
            {
                Prompts.Tell(Message.Profanitycannotbeused);
                return;
            }

            Prompts.TellRefusal($"[ChatControl] {operation}() response : ", refused);
            _ = ClanControl.UpdateOwnAsync(); // whoever speaks for the clan may have another grade by now
        }) is not null;

    // Conversations

    /// <param name="refused">After the player has read that there is nobody.</param>
    public static async void CheckUserNameAsync(string nickname, Action completion, Action? refused = null)
    {
        if (await Servers.Ask(new CheckUserExists(nickname), _ => Prompts.Tell(Message.ChatFindUserError, refused)) is null)
            return;

        AddWhisper(nickname);
        completion();
    }

    /// <summary>Opens the conversation, which begins empty with somebody new.</summary>
    public static void AddWhisper(string nickname)
    {
        if (FindConversation(nickname) is null)
            PrivateChats.Add(new PrivateChatBundle(new PrivateChatInfo { RelatedNickname = nickname, RecentReadChatId = -1, RecentChatId = -1, ExitedChatId = -1 }, []));
        ChatUI.Current?.ShowWhisper(nickname);
    }

    private static async void ReadPrivateChatAsync(long readChatId)
    {
        var partner = WhisperUserName;
        if (await Servers.AskBeside(new CheckPrivateChat(partner, readChatId), "[ChatControl] ReadPrivateChatAsync() response : ") is not null && FindConversation(partner) is { } conversation)
        {
            conversation.Info.RecentReadChatId = readChatId;
            ChatUI.Current?.RefreshPrivateChat();
        }
    }

    /// <summary>The player reads that conversation now.</summary>
    public static void SetPrivateChat(PrivateChatBundle conversation)
    {
        CurrentState = State.Whisper;
        WhisperUserName = conversation.Info.RelatedNickname;
        if (conversation.Info.RecentReadChatId != conversation.Info.RecentChatId)
            ReadPrivateChatAsync(conversation.Info.RecentChatId);
    }

    public static async void PrivateExitAsync(PrivateChatInfo conversation)
    {
        if (await Servers.Ask(new ExitPrivateChat(conversation.RelatedNickname, conversation.RecentChatId), "[ChatControl] PrivateExitAsync() response : ") is null)
            return;

        PrivateChats.RemoveAll(known => known.Info.RelatedNickname == conversation.RelatedNickname);
        ChatUI.Current?.ShowAll();
    }

    // Not everything can be shared all the time

    /// <summary>True when the player has to wait, and knows how long.</summary>
    public static bool HasToWait(ChatType shared)
    {
        if (!Waits.TryGetValue(shared, out var seconds))
            return false;

        Prompts.Tell(StringsHelper.GetMessage(Message.ChatQuickShareCooltime, seconds));
        return true;
    }

    public static void StartWait(ChatType shared) => Waits[shared] = shared switch
    {
        ChatType.ClanPromotion => Consts.ClanPromoteCooltime,
        ChatType.LabyrinthCode => Consts.LabyrinthCodeShareCooltime,
        ChatType.DungeonCode => Consts.DungeonCodeShareCooltime,
        _ => Consts.PvpCodeShareCooltime,
    };

    private static void ChatCooltime()
    {
        foreach (var shared in Waits.Keys.ToArray())
        {
            if (--Waits[shared] == 0)
                Waits.Remove(shared);
        }
    }

    /// <summary>Fewer than before: a new day has begun, and it begins with a wait.</summary>
    public static void SetUsedCount(ChatType shared, int count)
    {
        var most = shared switch
        {
            ChatType.ClanPromotion => Consts.DailyMaxClanPromoteCount,
            ChatType.PvpCode => Consts.DailyMaxPvpCodeShareCount,
            ChatType.LabyrinthCode => Consts.DailyMaxLabyrinthCodeShareCount,
            ChatType.DungeonCode => Consts.DailyMaxDungeonCodeShareCount,
            _ => 0,
        };
        if (most == 0)
            return; // nothing else is counted

        if (count < UsedCounts.GetValueOrDefault(shared))
            StartWait(shared);
        UsedCounts[shared] = Math.Clamp(count, 0, most);
    }
}
