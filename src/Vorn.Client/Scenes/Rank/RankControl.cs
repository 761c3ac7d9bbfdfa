using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client;

public static class RankControl
{
    public static OpenScreen RankUI { get; } = new();

    public static void Init()
    {
    }

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.Ranking, "ranking");
}
