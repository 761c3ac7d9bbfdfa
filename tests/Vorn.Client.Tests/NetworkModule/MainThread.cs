namespace Vorn.Client.Tests.NetworkModule;

/// <summary>The queue of the main thread and the game's data exist once in the process: tests that need them take turns.</summary>
[CollectionDefinition(nameof(MainThread))]
public sealed class MainThread : ICollectionFixture<MainThread>
{
    public MainThread() => JsonLoader.RefreshJsonData();
}
