using Vorn.Client.Framework;

namespace Vorn.Client;

public static class DeckControl
{
    public static OpenScreen CharacterDetailDataUI { get; } = new();

    public static OpenScreen SkinUI { get; } = new();

    public static OpenScreen CharacterUpgradePopup { get; } = new();

    /// <summary>While one is open the player is being shown around, and the back key is off.</summary>
    public static OpenScreen TutorialUI { get; } = new();

    public static void Init()
    {
    }
}
