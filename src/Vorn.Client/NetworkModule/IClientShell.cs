using ClientDataContainer;
using Vorn.Client.UI;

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

    /// <summary>Nothing can be written to the folder: the player mends that and tries again, or leaves the game.</summary>
    sealed void AskForRoom(string folder, Action retry) => ShowConfirm(
        StringsHelper.GetMessage(StringsHelper.Message.Notice),
        StringsHelper.GetMessage(StringsHelper.Message.ProgressCannotBeKept, folder),
        StringsHelper.GetMessage(StringsHelper.Message.TryAgain),
        StringsHelper.GetMessage(StringsHelper.Message.Quit),
        retry,
        Quit);

    void ShowLevelUp(string title, AccountLevel previous, AccountLevel current, Action onClosed);

    /// <summary>Back to the start, where the player logs in anew.</summary>
    void LoadStartScene();

    /// <summary>Shows the player where the next version is, and ends this one.</summary>
    void Update();

    void Quit();
}
