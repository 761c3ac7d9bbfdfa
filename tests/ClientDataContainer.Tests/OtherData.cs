using MorvelUtils.Framework;
using Vorn.Client;

namespace ClientDataContainer.Tests;

/// <summary>Tests that put other data in place of the game's: nothing else runs meanwhile, and the game's own come back.</summary>
[CollectionDefinition(nameof(OtherData), DisableParallelization = true)]
public sealed class OtherData : ICollectionFixture<OtherData>, IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tables");

    public static string OwnFolder => ContentFolder.PathOf("data");

    /// <summary>A copy of the game's tables to spoil.</summary>
    public string MakeCopy()
    {
        foreach (var file in Directory.GetFiles(OwnFolder, "*.json"))
            File.Copy(file, Path.Combine(folder.FullName, Path.GetFileName(file)), overwrite: true);
        return folder.FullName;
    }

    public void Dispose()
    {
        JsonLoader.RefreshJsonData();
        folder.Delete(recursive: true);
    }
}
