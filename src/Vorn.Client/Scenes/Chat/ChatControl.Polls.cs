/*
 * Asks the servers for new chat lines and passes them on to the rest of ChatControl. Tick starts
 * the three questions without waiting for them, so answers may arrive in another order or after
 * the next Tick. Each question carries the last known id of its talk, and an unanswered one leaves
 * that id alone, so the next Tick asks for the same lines again.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;

namespace Vorn.Client;

public static partial class ChatControl
{
    /// <summary>Why the servers want another login. The player is told as soon as it disturbs nothing.</summary>
    private static Action? reloginReason;

    /// <summary>Once a second, in the lobby.</summary>
    public static void Tick()
    {
        // Stands before the check of the scene, so the waits for sharing run down outside the
        // lobby too.
        ChatCooltime();
        if (JinterSceneManager.CurrentSceneType != SceneType.MainScene)
            return;

        if (reloginReason is { } tell && MainControl.CanStartOver)
        {
            // Cleared before telling, so that one reason is told once. Until CanStartOver allows
            // it, the reason is kept for a later Tick.
            reloginReason = null;
            tell();
        }

        RefreshGlobalChatAsync();
        RefreshClanChatAsync();
        RefreshPrivateChatAsync();
    }

    /// <summary>The clan's name goes along, as others may have taken the player in or thrown them out meanwhile.</summary>
    private static async void RefreshGlobalChatAsync()
    {
        if (await Servers.AskQuietly(new GetNewGlobalChats(GlobalRecentID, User.ClanMemberInfo?.ClanName)) is not { } answer)
            return;
        if (!answer.IsNeedToRelogin)
            AddGlobalChatData(answer.GlobalChats);
        else
            reloginReason = answer.IsPlayedElsewhere ? MainControl.TellPlayedElsewhere : answer.HasLeftGameEnded ? MainControl.TellLeftGameEnded : MainControl.TellClanChanged;
    }

    private static async void RefreshClanChatAsync()
    {
        if (User.ClanData is not { Name: { Length: > 0 } clan })
            return;

        // The pattern also drops an answer without lines, as there would be no newest one to
        // confirm.
        if (await Servers.AskQuietly(new GetNewClanChats(ClanRecentID)) is not { ClanChats: [var newest, ..] chats } || User.ClanData?.Name != clan) // left meanwhile
            return;

        RefreshClanRecentIDAsync(newest.Id);
        AddClanChatData(chats);
    }

    private static async void RefreshClanRecentIDAsync(long recentId)
    {
        // Confirmations can overtake each other: if 120 is confirmed before 115, the id stays at
        // 120. It moves only on success; until then the same lines may come again, and AddLines
        // sorts them out by their id.
        if (await Servers.AskBeside(new CheckClanChat(recentId, User.UserResourceData.Region), "[ChatControl] RefreshClanRecentIDAsync() response : ") is not null)
            ClanRecentID = Math.Max(ClanRecentID, recentId);
    }

    private static async void RefreshPrivateChatAsync()
    {
        var request = new GetNewPrivateChats(PrivateChats.ConvertAll(static conversation => conversation.Info), PrivateRecentID);
        if (await Servers.AskQuietly(request) is not { } answer)
            return;

        PrivateRecentID = answer.LatestCheckedPrivateChatReadId;
        AddPrivateChatData(answer.PrivateChatBundles);
    }
}
