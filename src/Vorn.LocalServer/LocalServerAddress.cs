namespace Vorn.LocalServer;

/// <summary>Where the servers are reached. The way to the web API leads through a secret, so only who is told it gets in: this record is for their owner alone.</summary>
/// <param name="Web">The base address of the web API. Ends with a slash: names are appended to it.</param>
public sealed record LocalServerAddress(string Web, int MatchPort, int GamePort);
