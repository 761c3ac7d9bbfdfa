/*
 * Holds what client and server exchange about tournaments: the season, its teams and matches, and
 * the standings of the players. A season is divided into days or hours counted from its start, and
 * GetDayAndEndDayIndex computes both the current index and the last one from ticks. A match refers
 * to its day by the same kind of index and names its players only by nickname; their points and
 * ranks come in separate records.
 */
using ClientDataContainer;

namespace Protocol.GameWebAndClient;

public enum TournamentPeriodType { Day, Month, Hour }

/// <summary>The running season. <see cref="DayIndex"/> is -1 before it starts.</summary>
public sealed class TournamentInfo
{
    public int Season { get; set; }
    public int DayIndex { get; set; }
    public int EndDayIndex { get; set; }
    public long StartedTime { get; set; }
    public long EndTime { get; set; }

    /// <summary>Where a season stands now, in local time. Months are counted in days as well.</summary>
    public static (int DayIndex, int EndDayIndex) GetDayAndEndDayIndex(long startTime, long endTime, TournamentPeriodType periodType)
    {
        // Only Hour has a unit of its own; Day and Month both fall to the length of a day.
        var unit = periodType == TournamentPeriodType.Hour ? TimeSpan.TicksPerHour : TimeSpan.TicksPerDay;
        // These are ticks of local wall-clock time, so startTime and endTime must be local ticks
        // too; UTC ticks would shift the result by the offset. The time comes from the shared
        // Clock, not straight from the system.
        var now = ResourceCalculator.Clock.GetLocalNow().DateTime.Ticks;
        // The test for -1 is needed because integer division cuts toward zero: half a day before
        // the start would otherwise count as day 0. With days as the unit, 3.5 days after the
        // start gives 3, and a season of 30 days has the end index 30. The first index isn't
        // capped, so after the end it grows past the second.
        return (now < startTime ? -1 : (int)((now - startTime) / unit), (int)((endTime - startTime) / unit));
    }
}

public sealed class TournamentTeam
{
    /// <summary>
    /// Nicknames has no such bound of its own and starts empty.
    /// </summary>
    public const int CountInTeam = 3;

    public List<string> Nicknames { get; set; } = [];
}

/// <summary>
/// The winner is kept when the rewards are handed out, in a state of its own. To ask whether blue
/// has won, test for both BlueWin and BlueWinRewardGiven.
/// </summary>
public enum TournamentStateType { Created, Ready, BlueWin, RedWin, BlueWinRewardGiven, RedWinRewardGiven, Max }

public sealed class TournamentMatch
{
    public long Id { get; set; }
    public Regions Region { get; set; }
    public TournamentTeam Blue { get; set; } = new();
    public TournamentTeam Red { get; set; } = new();
    public int StartHour { get; set; }
    public int LeftSeconds { get; set; }
    public int DayIndex { get; set; }
    public TournamentStateType State { get; set; }
}

/// <summary>One player of the day's match.</summary>
public sealed class TournamentMatcherInfo
{
    public string Nickname { get; set; } = "";
    public string ClanName { get; set; } = "";
    public int PointDiff { get; set; }
    public int Point { get; set; }
    public int Rank { get; set; }
    public int EarnedClanPoint { get; set; }
}

public sealed class TournamentUserData
{
    public string Nickname { get; set; } = "";
    public string ClanName { get; set; } = "";
    public int Point { get; set; }
    public int Streak { get; set; }
    public Regions Region { get; set; }
    public int UtcOffset { get; set; }
    public long LastLoginTime { get; set; }
}

/// <summary>A player's standing.</summary>
public sealed class TournamentUserRecord
{
    public TournamentUserData UserData { get; set; } = new();
    public int Rank { get; set; }
    public int RankersCount { get; set; }
    public int NoticedMatchId { get; set; }
    public int EarnedClanPoint { get; set; }
    public int EarnedPoint { get; set; }
}

public sealed class PreviousTournamentInfo
{
    public int Season { get; set; }
    public List<TournamentUserRecord> Rankers { get; set; } = [];

    /// <summary>The player's own standing at the end. The lobby shows the one of the new season meanwhile.</summary>
    public TournamentUserRecord? Own { get; set; }
}

public enum TournamentFirstCandidateState { Created, ReadyForBattle, ReadyForFirstReward, RewardGiven }

public sealed class TournamentFirstCandidate
{
    public string Nickname { get; set; } = "";
    public TournamentFirstCandidateState State { get; set; }
}

public sealed class TournamentUserDataByAdmin
{
    public string Nickname { get; set; } = "";
    public Regions Region { get; set; }
    public int Point { get; set; }
    public int Streak { get; set; }
    public int Rank { get; set; }
}
