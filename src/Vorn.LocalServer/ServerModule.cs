using Microsoft.Data.Sqlite;
using MorvelCore.Config;
using MorvelCore.Framework;
using MorvelUtils.Log;

namespace Vorn.LocalServer;

/// <summary>The local servers as a program of their own.</summary>
internal sealed class ServerModule(string? configPath) : RunnableModule("Local servers")
{
    private LocalServerConfig config = new();

    /// <summary>Held to the end: with them their lock on the folder would go, and another program could start servers there.</summary>
    private LocalServers? servers;

    /// <param name="configPath">None for the settings that players have.</param>
    public static LocalServerSettings LoadSettings(string? configPath) =>
        (configPath is null ? null : LoadConfig<LocalServerConfig>(configPath))?.Servers ?? new LocalServerSettings();

    public override bool Initialize()
    {
        if (configPath is not null)
            config = LoadConfig<LocalServerConfig>(configPath) ?? config;
        return InitializeForCommonServer(config);
    }

    public override bool Run()
    {
        try
        {
            servers = LocalServers.StartAsync(config.Servers).GetAwaiter().GetResult();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or SqliteException) // no crash: a memory dump would hold the players' secrets
        {
            Log.Error(error.Message);
            return false;
        }
    }

    private sealed class LocalServerConfig : ServerConfig
    {
        public LocalServerSettings Servers { get; set; } = new();
    }
}
