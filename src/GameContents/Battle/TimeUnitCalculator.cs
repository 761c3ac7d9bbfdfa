using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace GameContents.Battle;

/// <summary>Between seconds and the battle's unit of time.</summary>
public sealed class TimeUnitCalculator : Singleton<TimeUnitCalculator>
{
    public int GetTurnsFromSeconds(double seconds)
    {
        if (1000 % Battle.DefaultTurnPerMsec != 0)
            Log.AssertAndError($"invalid tickunit {Battle.DefaultTurnPerMsec}");
        return (int)(1000.0 / Battle.DefaultTurnPerMsec * seconds);
    }

    public float GetSecondsFromTurns(int turns) => (float)((float)(turns * Battle.DefaultTurnPerMsec) * 0.001);

    public int GetMilliSecondsFromTurns(int turns) => turns * Battle.DefaultTurnPerMsec;
}
