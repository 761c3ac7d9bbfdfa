using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client;

public static class ClanControl
{
    public static OpenScreen ClanListUI { get; } = new();

    public static OpenScreen ClanInformationMiniUI { get; } = new();

    public static OpenScreen ClanCreateUI { get; } = new();

    public static OpenScreen ClanInformationUI { get; } = new();

    public static OpenScreen ClanIntroductionUI { get; } = new();

    public static OpenScreen ClanSymbolChangeUI { get; } = new();

    public static OpenScreen ClanMemberDataUI { get; } = new();

    public static OpenScreen ClanApprovalUI { get; } = new();

    public static OpenScreen ClanDungeonInformationUI { get; } = new();

    public static void ClanPromotionAsync(string name) => Open();

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.ClanMainClanList, "clan");
}
