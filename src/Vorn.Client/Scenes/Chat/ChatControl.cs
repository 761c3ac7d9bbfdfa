using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client;

public static class ChatControl
{
    public static OpenScreen ChatUI { get; } = new();

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.MainChatID, "chat");
}
