using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.UI;

namespace Vorn.Client;

public static partial class ChatControl
{
    private static bool isReloginTold;

    /// <summary>Once a second, in the lobby.</summary>
    public static void Tick()
    {
        ChatCooltime();
        if (JinterSceneManager.CurrentSceneType != SceneType.MainScene)
            return;

        RefreshGlobalChatAsync();
        RefreshClanChatAsync();
        RefreshPrivateChatAsync();
    }

    /// <summary>The clan's name goes along, as others may have taken the player in or thrown them out meanwhile.</summary>
    private static async void RefreshGlobalChatAsync()
    {
        var answer = await WebServerClientModule.Instance.CommonRequest(new GetNewGlobalChats(GlobalRecentID, User.ClanMemberInfo?.ClanName), reportError: false);
        if (!answer.Ok)
            return;
        if (!answer.Response.IsNeedToRelogin)
        {
            AddGlobalChatData(answer.Response.GlobalChats);
            return;
        }

        if (isReloginTold)
            return;

        isReloginTold = true;
        Prompts.Tell(StringsHelper.Message.ClanChanged, static () => JinterSceneManager.LoadScene(SceneType.InitScene));
    }

    private static async void RefreshClanChatAsync()
    {
        if (User.ClanData is not { Name: { Length: > 0 } clan })
            return;

        var answer = await WebServerClientModule.Instance.CommonRequest(new GetNewClanChats(ClanRecentID), reportError: false);
        if (answer is not { Ok: true, Response.ClanChats: [var newest, ..] chats } || User.ClanData?.Name != clan) // left meanwhile
            return;

        RefreshClanRecentIDAsync(newest.Id);
        AddClanChatData(chats);
    }

    private static async void RefreshClanRecentIDAsync(long recentId)
    {
        if (await Send(new CheckClanChat(recentId, User.UserResourceData.Region), "RefreshClanRecentIDAsync"))
            ClanRecentID = Math.Max(ClanRecentID, recentId);
    }

    private static async void RefreshPrivateChatAsync()
    {
        var request = new GetNewPrivateChats(PrivateChats.ConvertAll(static conversation => conversation.Info), PrivateRecentID);
        var answer = await WebServerClientModule.Instance.CommonRequest(request, reportError: false);
        if (!answer.Ok)
            return;

        PrivateRecentID = answer.Response.LatestCheckedPrivateChatReadId;
        AddPrivateChatData(answer.Response.PrivateChatBundles);
    }

    /// <summary>Without the waiting screen: talk goes on while a line is on its way.</summary>
    private static async Task<bool> Send<TResponse>(ICommonRequest<TResponse> request, string operation) where TResponse : class, ICommonResponse
    {
        var answer = await WebServerClientModule.Instance.CommonRequest(request);
        if (answer is { Ok: false, IsTold: false, Response: { } refused })
            Prompts.TellRefusal($"[ChatControl] {operation}() response : {refused.Ok} reason : {refused.FailReason}");
        return answer.Ok;
    }
}
