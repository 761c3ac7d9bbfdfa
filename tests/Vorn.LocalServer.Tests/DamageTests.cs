using MorvelUtils.Log;

namespace Vorn.LocalServer.Tests;

/// <summary>What happens to files on players' disks.</summary>
public class DamageTests
{
    private static readonly byte[] Garbage = [.. Enumerable.Range(0, 20_000).Select(static i => (byte)(i * 7))];

    [Theory]
    [InlineData("garbage")]
    [InlineData("torn")]
    [InlineData("empty")]
    [InlineData("gone")]
    public async Task Players_come_back_from_the_copy(string damage)
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        Assert.Null(servers.Running.Damage);
        await servers.Running.DisposeAsync();
        Damage(Path.Combine(servers.Settings.DataFolder, "players.db"), damage);

        await servers.RestartAsync();

        Assert.True((await client.Login()).Ok);
        Assert.Equal(servers.Clock.GetUtcNow(), servers.Running.Damage!.CopyFrom);
        await servers.RestartAsync();
        Assert.Null(servers.Running.Damage); // told once
        Assert.True((await client.Login()).Ok);
    }

    [Fact]
    public async Task Without_a_copy_the_game_begins_anew_and_the_damaged_file_is_kept()
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync();
        await TestClient.CreateAsync(servers);
        await servers.Running.DisposeAsync();
        foreach (var file in Directory.GetFiles(servers.Settings.DataFolder, "players*"))
            Damage(file, "garbage");

        await servers.RestartAsync();

        Assert.Null(servers.Running.Damage!.CopyFrom);
        Assert.Equal(Garbage, await File.ReadAllBytesAsync(servers.Running.Damage.File));
        await TestClient.CreateAsync(servers);
    }

    [Fact]
    public async Task A_folder_that_cannot_be_used_is_an_error_with_a_reason()
    {
        var file = Path.GetTempFileName();
        await Assert.ThrowsAnyAsync<IOException>(() => LocalServers.StartAsync(new LocalServerSettings { DataFolder = Path.Combine(file, "server") }));
        File.Delete(file);
    }

    private static void Damage(string file, string kind)
    {
        switch (kind)
        {
            case "garbage":
                File.WriteAllBytes(file, Garbage);
                break;
            case "torn": // as a failing disk leaves it: the head is there, a page in the middle is not
                using (var stream = File.OpenWrite(file))
                {
                    stream.Position = 4096;
                    stream.Write(Garbage.AsSpan(0, 8192));
                }

                break;
            case "empty":
                File.WriteAllBytes(file, []);
                break;
            default:
                File.Delete(file);
                break;
        }
    }
}
