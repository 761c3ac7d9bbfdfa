/*
 * Carries out what the network module asks of the client around it, by handing each call to the
 * managers for popups, scenes, the device and the application. It keeps no state of its own, and
 * the module's parameterless constructor creates it.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Engine.Platform;

namespace Vorn.Client.Network;

/// <summary>The client that people play.</summary>
public sealed class ClientShell : IClientShell
{
    public string DeviceId => Device.Current.UniqueId;

    public string DataFolder => Device.Current.PersistentFolder;

    public void HideLoading() => JinterUIManager.HideLoading();

    public void ShowAlert(string title, string description, Action? onClosed) => JinterUIManager.ShowAlert(title, description, onClosed);

    public void ShowConfirm(string title, string description, string confirmLabel, string cancelLabel, Action? onConfirm, Action? onCancel) =>
        JinterUIManager.ShowConfirm(title, description, confirmLabel, cancelLabel, onConfirm, onCancel);

    /// <summary>
    /// Each pair is the value before and the value after; swapped, the alert would show a loss.
    /// </summary>
    public void ShowLevelUp(string title, AccountLevel previous, AccountLevel current, Action onClosed) => JinterUIManager.ShowAlert(
        title,
        new AlertLevelUp(
            (previous.Level, current.Level),
            (previous.HealthPoint, current.HealthPoint),
            (previous.Speed, current.Speed),
            (previous.PhysicalAttack, current.PhysicalAttack),
            (previous.MagicAttack, current.MagicAttack),
            (previous.CriticalDamage, current.CriticalDamage)),
        onClosed);

    public void LoadStartScene() => JinterSceneManager.LoadScene(SceneType.InitScene);

    /// <summary>
    /// Returns without waiting for the store. Quit is handed over to OpenStoreAsync instead of
    /// being called here.
    /// </summary>
    public void Update() => _ = InitControl.OpenStoreAsync("update", Quit);

    public void Quit() => ApplicationManager.Instance.Quit();
}
