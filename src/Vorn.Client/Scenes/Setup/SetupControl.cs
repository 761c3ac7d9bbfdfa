using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client;

public static class SetupControl
{
    public static OpenScreen SetupUI { get; } = new();

    public static OpenScreen RestoreUI { get; } = new();

    public static OpenScreen ReviewUI { get; } = new();

    public static OpenScreen AdviceUI { get; } = new();

    public static OpenScreen SelectLanguageUI { get; } = new();

    public static OpenScreen SelectServerUI { get; } = new();

    public static void Init()
    {
    }

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.Settings, "settings");

    public static void GoogleAccountAsync() => Open();

    public static void FacebookAccountAsync() => Open();

    public static void AppleAccountAsync() => Open();
}
