using MorvelCore.Config;

namespace Vorn.Client.Network;

/// <summary>Ports and attempts of the three kinds of server. Their addresses come with the login.</summary>
public sealed class NetworkClientConfig
{
    public ConnectorConfig ChatServerConnector { get; set; } = new();
    public ConnectorConfig GameServerConnector { get; set; } = new();
    public ConnectorConfig MatchServerConnector { get; set; } = new();
}
