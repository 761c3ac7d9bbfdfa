/*
 * Converts through the battle's fixed number of milliseconds per turn.
 */
using MorvelUtils.Framework;

namespace GameContents.Battle;

/// <summary>Between seconds and the battle's unit of time.</summary>
public sealed class TimeUnitCalculator : Singleton<TimeUnitCalculator>
{
    /// <summary>
    /// The cast cuts off the fraction, so less than one turn gives 0.
    /// </summary>
    public int GetTurnsFromSeconds(double seconds) => (int)(1000.0 / Battle.DefaultTurnPerMsec * seconds);

    public float GetSecondsFromTurns(int turns) => (float)((float)(turns * Battle.DefaultTurnPerMsec) * 0.001);

    public int GetMilliSecondsFromTurns(int turns) => turns * Battle.DefaultTurnPerMsec;
}
