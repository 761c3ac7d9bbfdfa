using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>The skins that the player's heroes have.</summary>
public static class SkinControl
{
    private static readonly List<int> ownSkins = [];

    public static void Reset() => ownSkins.Clear();

    /// <summary>After everything that can bring a skin.</summary>
    public static void RefreshSkins()
    {
        ownSkins.Clear();
        foreach (var hero in UserInfo.Instance.CharacterUpgradedDatas)
            ownSkins.AddRange(hero.Skins.Select(static skin => skin.TemplateId));
    }

    public static bool IsOwn(int templateId) => ownSkins.Contains(templateId);
}
