namespace Vorn.Client.Network;

/// <param name="GameServerUrl">Ends with a slash: the name of the request is appended as it is.</param>
public sealed record WebServerClientConfig(string GameServerUrl)
{
    /// <summary>How long to go on trying to reach a server that is not there.</summary>
    public TimeSpan Patience { get; init; }

    /// <summary>Where servers on this machine keep what they are told.</summary>
    public string ProgressFolder { get; init; } = "";

    /// <summary>They cannot start as long as nothing can be written there.</summary>
    public bool IsWaitingForFolder { get; init; }
}
