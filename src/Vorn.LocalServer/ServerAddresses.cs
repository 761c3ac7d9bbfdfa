
namespace Vorn.LocalServer;

/// <summary>Where the servers are reached, known once they run.</summary>
internal sealed class ServerAddresses
{
    /// <summary>Clients take addresses in numbers only.</summary>
    public const string Ip = "127.0.0.1";

    public string Content { get; set; } = "";
}
