using MorvelUtils.Framework;
using Vorn.Client.Framework;
using Vorn.Engine.Platform;
using Vorn.Engine.Testing;

// The client keeps one player, one language and one screen for the whole process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Vorn.Client.Tests;

/// <summary>A client without a window, as on a first start: game data loaded, a data folder of its own, nothing open.</summary>
public sealed class ClientScreen : IDisposable
{
    private static readonly Lazy<bool> Data = new(static () =>
    {
        MorvelUtils.Log.Log.SetNeverExit(true);
        JsonLoader.InitializeJsonData();
        return true;
    });

    private readonly string folder = Directory.CreateTempSubdirectory("vorn").FullName;

    public ClientScreen(string language = "English")
    {
        _ = Data.Value;
        Device.Current = new Device(folder);
        Device.Current.Preferences.SetString(ApplicationManager.DEVICE_LANGUAGE, language);
        JinterCoroutineManager.Reset();
        JinterSceneManager.Reset();
        ApplicationManager.Reset();
        Screen = new Headless();
        Screen.Game.Pumping += JinterCoroutineManager.UpdateCoroutine;
        ApplicationManager.Instance.SetLanguage();
    }

    public Headless Screen { get; }

    /// <summary>Pictures for people to look at lie in the project's artifacts folder.</summary>
    public void SavePng(string name) => Screen.SavePng(Path.Combine(ContentFolder.Root, "..", "artifacts", name + ".png"));

    public void Dispose()
    {
        Screen.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
