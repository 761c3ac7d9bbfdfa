using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Players;

/// <summary>The items that a hero of a stored deck fights with.</summary>
internal sealed record PreparedHero(int TemplateId, int Gold, List<AutoSettingItemData> Items, List<AutoSettingItemData> ItemsInWarehouse);
