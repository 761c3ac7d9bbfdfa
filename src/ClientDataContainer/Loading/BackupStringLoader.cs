using ClientDataContainer;

namespace Vorn.Client;

/// <summary>Loads the texts alone, so that the game can speak before the other data are there.</summary>
public static class BackupStringLoader
{
    public static bool IsJsonLoaded { get; set; }

    public static void Load()
    {
        if (IsJsonLoaded || JsonLoader.IsJsonLoaded)
            return;

        LoadJsonFromResources<StringsTemplate>("Strings");
        IsJsonLoaded = true;
    }

    public static void LoadJsonFromResources<T>(string path) where T : TemplateBase, new() => JsonLoader.LoadJsonFromResources<T>(path);
}
