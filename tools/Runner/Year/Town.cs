using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer;

namespace Runner.Year;

/// <summary>The servers with a folder, a clock and luck of their own. A copy has the same future.</summary>
internal sealed class Town : IAsyncDisposable
{
    private readonly DirectoryInfo folder;

    private Town(DirectoryInfo folder, TownClock clock, Luck luck, LocalServers servers)
    {
        this.folder = folder;
        (Clock, Luck, Servers) = (clock, luck, servers);
    }

    public TownClock Clock { get; }

    public Luck Luck { get; }

    public LocalServers Servers { get; }

    public static Task<Town> OpenAsync(TownClock clock, Luck luck) => OpenAsync(Directory.CreateTempSubdirectory("year"), clock, luck);

    /// <summary>What servers find that start after these were killed now.</summary>
    public Task<Town> CopyAsync()
    {
        var copy = Directory.CreateTempSubdirectory("year");
        foreach (var file in folder.EnumerateFiles("players.db*"))
            file.CopyTo(Path.Combine(copy.FullName, file.Name));
        return OpenAsync(copy, Clock.Copy(), Luck.Copy());
    }

    /// <summary>Lets happen what is due.</summary>
    public void GoOn() => Servers.Players.Transact(static () => { });

    public async ValueTask DisposeAsync()
    {
        // Nobody needs the daily copy of what goes away now.
        var copy = Path.Combine(folder.FullName, "players.copy.db");
        await File.WriteAllBytesAsync(copy, []);
        File.SetLastWriteTimeUtc(copy, Clock.GetUtcNow().UtcDateTime);
        await Servers.DisposeAsync();
        folder.Delete(recursive: true);
    }

    private static async Task<Town> OpenAsync(DirectoryInfo folder, TownClock clock, Luck luck) => new(folder, clock, luck, await LocalServers.StartAsync(new LocalServerSettings
    {
        DataFolder = folder.FullName,
        Clock = clock,
        Random = luck,
        ResidentClans = 5,
        LevelOfNewAccounts = AccountAdminLevel.Administrator,
    }));
}
