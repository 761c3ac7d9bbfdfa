using System.Diagnostics;
using System.Text.Json;

namespace Vorn.LocalServer.Tests;

/// <summary>The servers as a program of their own, which can be killed.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly Process process;

    private ServerProcess(Process process) => this.process = process;

    public string WebAddress { get; private set; } = "";

    public static async Task<ServerProcess> StartAsync(LocalServerSettings settings)
    {
        var config = Path.Combine(settings.DataFolder, "config.json");
        await File.WriteAllTextAsync(config, JsonSerializer.Serialize(new { Servers = settings }));
        var server = new ServerProcess(Process.Start(new ProcessStartInfo("dotnet")
        {
            ArgumentList = { typeof(LocalServers).Assembly.Location, config },
            RedirectStandardError = true,
            Environment = { ["DOTNET_GCgen0size"] = "40000" }, // what takes a game hours comes in seconds
        })!);
        while (await server.process.StandardError.ReadLineAsync() is { } line)
        {
            if (!line.Contains("local servers at", StringComparison.Ordinal))
                continue;
            server.WebAddress = LocalServers.FindRunning(settings)!.Web;
            _ = server.process.StandardError.ReadToEndAsync(); // a full pipe would hold the server up
            return server;
        }

        throw new InvalidOperationException("the server did not start");
    }

    /// <summary>At once, as the system does it: the server gets no chance to tidy up.</summary>
    public void Kill()
    {
        process.Kill();
        process.WaitForExit();
    }

    public void Dispose()
    {
        Kill();
        process.Dispose();
    }
}
