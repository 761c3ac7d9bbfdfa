using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client;

public static class TrophyControl
{
    public static OpenScreen TrophyUI { get; } = new();

    public static void Init()
    {
    }

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.Reward, "gift");
}
