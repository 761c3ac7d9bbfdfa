using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client;

public static class UserDataControl
{
    public static OpenScreen UserDataUI { get; } = new();

    public static OpenScreen UserBattleDataUI { get; } = new();

    public static OpenScreen ChangeNicknameUI { get; } = new();

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.Profile, "person");
}
