using System.Text.Json;
using ClientDataContainer;
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace Vorn.Client;

/// <summary>Brings the game data into memory, for the client and for the servers that run beside it.</summary>
public static class JsonLoader
{
    private const string Folder = "data";

    private static readonly Lock Loading = new();

    /// <summary>Raised after each full reload, for what is built from the tables. Runs in the order of subscription.</summary>
    public static event Action? Reloaded;

    /// <summary>The last full load came to its end.</summary>
    public static bool IsJsonLoaded { get; set; }

    /// <summary>What went wrong in the last full load. The start screen shows it and offers to try again.</summary>
    public static IReadOnlyList<TableFault> Faults { get; private set; } = [];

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
                Faults = GeneratedTemplateLoader.Reload(ContentFolder.PathOf(Folder));
                IsJsonLoaded = true;
            }
            catch (Exception exception) when (exception is InvalidDataException or DirectoryNotFoundException)
            {
                Faults = [new TableFault(Folder, exception.Message)];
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
                TemplateContainer<T>.Load(ContentFolder.PathOf(Folder), path + ".json");
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
            {
                Log.Error($"{path}: {exception.Message}");
            }
        }
    }
}
