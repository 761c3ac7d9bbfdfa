namespace Vorn.Client.Network;

/// <param name="GameServerUrl">Ends with a slash: the name of the request is appended as it is.</param>
public sealed record WebServerClientConfig(string GameServerUrl);
