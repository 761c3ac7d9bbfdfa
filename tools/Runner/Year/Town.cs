using MorvelCore.Network;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer;
using Vorn.LocalServer.Storage;

namespace Runner.Year;

/// <summary>
/// The servers with a folder, a clock and luck of their own. A copy has the same future. They can be killed at any moment while they
/// answer: then others go on from what is on the disk, and are asked again.
/// </summary>
internal sealed class Town : IAsyncDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    private DirectoryInfo folder;
    private (DirectoryInfo Folder, Luck Luck)? remains;
    private Luck stored; // as it was when the last piece of work had reached the disk
    private int looksToLive;
    private bool isAsked;

    private Town(DirectoryInfo folder, TownClock clock, Luck luck)
    {
        (this.folder, Clock, Luck, stored) = (folder, clock, luck, luck);
        clock.Read += Age;
    }

    public TownClock Clock { get; }

    public Luck Luck { get; private set; }

    public LocalServers Servers { get; private set; } = null!;

    public static Task<Town> OpenAsync(TownClock clock, Luck luck) => OpenAsync(Directory.CreateTempSubdirectory("year"), clock, luck);

    public Task<Town> CopyAsync() => OpenAsync(CopyFolder(), Clock.Copy(), Luck.Copy());

    /// <summary>When they look at the clock for the so many-th time from now on, in the middle of whatever it is for. Never for 0.</summary>
    public void KillAfter(int looks) => looksToLive = looks;

    /// <summary>Null when there is no answer.</summary>
    public async Task<TResponse?> AskAsync<TResponse>(IWebRequest<TResponse> request) where TResponse : class
    {
        isAsked = true;
        var answer = await HttpRequester.PostByJson<TResponse>(() => FindAddress() + request.GetType().Name, request, Patience, _ => LoseAnswer());
        isAsked = false;
        return answer;
    }

    public async ValueTask DisposeAsync()
    {
        await Servers.DisposeAsync();
        folder.Delete(recursive: true);
    }

    private static async Task<Town> OpenAsync(DirectoryInfo folder, TownClock clock, Luck luck)
    {
        var town = new Town(folder, clock, luck);
        await town.StartAsync();
        return town;
    }

    private async Task StartAsync()
    {
        Servers = await LocalServers.StartAsync(new LocalServerSettings
        {
            DataFolder = folder.FullName,
            Clock = Clock,
            Random = Luck,
            ResidentClans = 5,
            LevelOfNewAccounts = AccountAdminLevel.Administrator,
        });
        var database = Servers.Get<Database>();
        var goOn = database.Beginning;
        database.Beginning = () =>
        {
            stored = Luck.Copy();
            goOn?.Invoke();
            stored = Luck.Copy();
        };
    }

    private DirectoryInfo CopyFolder()
    {
        var copy = Directory.CreateTempSubdirectory("year");
        foreach (var file in folder.EnumerateFiles("players.db*"))
            file.CopyTo(Path.Combine(copy.FullName, file.Name));
        return copy;
    }

    private void Age()
    {
        if (isAsked && looksToLive > 0 && --looksToLive == 0)
            remains = (CopyFolder(), stored);
    }

    /// <summary>What they do after their death reaches nobody.</summary>
    private void LoseAnswer()
    {
        if (remains is not null)
            throw new HttpRequestException("the servers were killed");
    }

    private string FindAddress()
    {
        if (remains is not null)
            Task.Run(ReviveAsync).GetAwaiter().GetResult();
        return Servers.Address.Web;
    }

    private async Task ReviveAsync()
    {
        await DisposeAsync();
        ((folder, Luck), remains) = (remains!.Value, null);
        await StartAsync();
    }
}
