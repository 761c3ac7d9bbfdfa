using Vorn.Client.Network.Player;

namespace Vorn.Client.Network;

/// <summary>
/// What the network module wants of the client around it. The module itself knows no screen, so it also serves clients
/// without a window. Always called on the main thread.
/// </summary>
public interface IClientShell
{
    /// <summary>Names this device; new guest accounts are called after it.</summary>
    string DeviceId { get; }

    /// <summary>Where the client keeps what belongs to the player.</summary>
    string DataFolder { get; }

    void HideLoading();

    void ShowAlert(string title, string description, Action? onClosed = null);

    void ShowConfirm(string title, string description, string confirmLabel, string cancelLabel, Action? onConfirm, Action? onCancel = null);

    void ShowLevelUp(string title, AccountLevel previous, AccountLevel current, Action onClosed);

    /// <summary>Back to the start, where the player logs in anew.</summary>
    void LoadStartScene();

    void OpenUrl(string address);

    void Quit();
}
