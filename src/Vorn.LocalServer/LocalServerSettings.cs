using System.Text.Json.Serialization;
using MorvelUtils.Framework;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Tournaments;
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

    /// <summary>Computer players with clans of their own, who talk and compete: a lonely player finds the world inhabited.</summary>
    public bool HasResidents { get; init; } = true;

    /// <summary>How many clans they have, up to sixteen. With few of them a simulated day passes quickly.</summary>
    public int ResidentClans { get; init; } = 16;

    public TournamentSettings Tournament { get; init; } = new();

    /// <summary>For trying out: the round of the clan ranking war that is on, from 0 to 3, or -1 between the seasons. The weekday decides without it.</summary>
    public int? RankingWarRound { get; init; }

    [JsonIgnore]
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    [JsonIgnore]
    public IRandomGenerator Random { get; init; } = new RandomGenerator();
}
