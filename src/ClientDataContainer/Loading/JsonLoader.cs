using System.Text.Json;
using ClientDataContainer;
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace Vorn.Client;

/// <summary>Brings the game data into memory, for the client and for the servers that run beside it.</summary>
public static class JsonLoader
{
    private static readonly Lock Loading = new();

    /// <summary>Raised after each full reload, for what is built from the tables. Runs in the order of subscription.</summary>
    public static event Action? Reloaded;

    /// <summary>Where the tables lie. Tests take others.</summary>
    public static string Folder { get => field ?? ContentFolder.PathOf("data"); set; }

    /// <summary>The last full load came to its end. Tables may be missing all the same: see <see cref="Faults"/>.</summary>
    public static bool IsJsonLoaded { get; set; }

    /// <summary>What went wrong in the last full load. The start screen shows it and offers to try again.</summary>
    public static IReadOnlyList<TableFault> Faults { get; private set; } = [];

    /// <summary>Every table is there, so that the game can begin.</summary>
    public static bool IsComplete => IsJsonLoaded && Faults.Count == 0;

    public static void RefreshJsonData()
    {
        Log.Info("JosnData Refresh");
        lock (Loading)
        {
            IsJsonLoaded = false;
            InitializeJsonData();
        }

        if (IsJsonLoaded)
            Reloaded?.Invoke();
    }

    public static void InitializeJsonData()
    {
        lock (Loading)
        {
            if (IsJsonLoaded)
                return;

            try
            {
                Faults = GeneratedTemplateLoader.Reload(Folder);
                IsJsonLoaded = true;
            }
            catch (Exception exception) when (exception is InvalidDataException or DirectoryNotFoundException)
            {
                Faults = [new TableFault("data", exception.Message)];
            }

            foreach (var fault in Faults)
                Log.Error($"{fault.Table}: {fault.Reason}");
        }
    }

    public static void ClearJsonData() => GeneratedTemplateLoader.ClearJsonData();

    /// <summary>Adds the records of one table's file; a failure is only logged.</summary>
    public static void LoadJsonFromResources<T>(string path) where T : TemplateBase, new()
    {
        lock (Loading)
        {
            try
            {
                TemplateContainer<T>.Load(Folder, path + ".json");
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
            {
                Log.Error($"{path}: {exception.Message}");
            }
        }
    }
}
