using System.Text.Json.Serialization;
using MorvelUtils.Framework;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer;

/// <summary>The one place with the ports and the folder. Players keep these values; port 0 takes any free one.</summary>
public sealed record LocalServerSettings
{
    public int WebPort { get; init; } = 20000;

    public int MatchPort { get; init; } = 16000;

    public int GamePort { get; init; } = 15000;

    /// <summary>Holds the file with everything the players own.</summary>
    public string DataFolder { get; init; } =
        UserFolder.Path;

    /// <summary>Developers give themselves more than <see cref="AccountAdminLevel.Normal"/>.</summary>
    public AccountAdminLevel LevelOfNewAccounts { get; init; }

    /// <summary>How long a search waits for people before computer players fill the game.</summary>
    public TimeSpan MatchWait { get; init; } = TimeSpan.FromSeconds(5);

    [JsonIgnore]
    public TimeProvider Clock { get; init; } = TimeProvider.System;
}
