using System.Text.Json.Serialization;
using MorvelUtils.Framework;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Games;

namespace Vorn.LocalServer;

/// <summary>Players keep these values.</summary>
public sealed record LocalServerSettings
{
    /// <summary>Holds the file with everything the players own. One folder has one set of servers.</summary>
    public string DataFolder { get; init; } = Path.Combine(UserFolder.Path, "server");

    /// <summary>Developers give themselves more than <see cref="AccountAdminLevel.Normal"/>.</summary>
    public AccountAdminLevel LevelOfNewAccounts { get; init; }

    /// <summary>How long a search waits for people before computer players fill the game.</summary>
    public TimeSpan MatchWait { get; init; } = TimeSpan.FromSeconds(5);

    public LiveGameSettings Games { get; init; } = new();

    [JsonIgnore]
    public TimeProvider Clock { get; init; } = TimeProvider.System;
}
