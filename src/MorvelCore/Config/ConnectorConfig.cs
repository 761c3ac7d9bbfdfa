namespace MorvelCore.Config;

/// <summary>How to reach one kind of server.</summary>
public sealed class ConnectorConfig
{
    public string Ip { get; set; } = "";
    public ushort Port { get; set; }

    /// <summary>Connections to open side by side.</summary>
    public int Count { get; set; }

    /// <summary>Milliseconds between two attempts.</summary>
    public int RetryInterval { get; set; }
}
