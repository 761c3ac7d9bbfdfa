using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client;

public static class MailControl
{
    public static OpenScreen MailUI { get; } = new();

    /// <param name="completion">Only when the list has come.</param>
    public static async void RefreshDataAsync(Action completion)
    {
        if (await Servers.Ask(new PostList(), "[MailControl] RefreshDataAsync() request : ") is not { } answer)
            return;

        UserInfo.Instance.UserPostData = answer.PostDatas;
        completion();
    }

    public static void Open() => RefreshDataAsync(static () => ComingSoonUI.Open(StringsHelper.Message.Postbox, "mail"));
}
