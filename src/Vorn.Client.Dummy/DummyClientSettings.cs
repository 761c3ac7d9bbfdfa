using Protocol.GameWebAndClient;

namespace Vorn.Client.Dummy;

/// <summary>Where a bot plays, and how it behaves there.</summary>
/// <param name="WebAddress">The base address of the web API.</param>
public sealed record DummyClientSettings(string WebAddress, int MatchPort, int GamePort)
{
    public GameMode Mode { get; init; } = GameMode.PVP;

    /// <summary>Of the party that the bot joins; 0 when it finds its games alone.</summary>
    public int TeamCode { get; init; }

    /// <summary>Told when the servers are closed or want a newer program, which concerns all bots of this one.</summary>
    public Action<string>? ProgramRefused { get; init; }

    /// <summary>Before a server is asked again that wasn't there.</summary>
    public TimeSpan RetryInterval { get; init; } = TimeSpan.FromSeconds(1);

    /// <summary>Before each report that a turn was seen. People need about two seconds.</summary>
    public TimeSpan MinReportDelay { get; init; }

    public TimeSpan MaxReportDelay { get; init; }

    /// <summary>Of 100 turns, after how many the bot wants something: items, skills, a wish.</summary>
    public int WishesPerHundredTurns { get; init; }

    /// <summary>Of 1000 turns, after how many the line breaks.</summary>
    public int LossesPerThousandTurns { get; init; }

    /// <summary>Until it comes back.</summary>
    public TimeSpan TimeAway { get; init; }

    /// <summary>Of the game server, before the bot gives the line up; none for one that waits for ever.</summary>
    public TimeSpan? LongestSilence { get; init; }
}
