/*
 * Keeps a current value that Set holds at 0 or above and, unless canExceedMax is given, at or
 * below the maximum. Modify goes through Set, so the same limits apply; the starting value is
 * taken unchecked.
 */
namespace GameContents.Battle.Stats;

/// <summary>A whole number with a maximum that is asked anew at every change, and only then.</summary>
public sealed class Stat(int current, bool canExceedMax, Func<int> getMaxHp)
{
    private int current = current;

    public int GetCurrent() => current;

    public int Max() => getMaxHp();

    public void Set(int value)
    {
        current = Math.Max(0, value);
        if (!canExceedMax)
            current = Math.Min(current, Max());
    }

    public void Modify(int changed) => Set(current + changed);
}

public sealed class StatDouble(double max, double current, bool canExceedMax)
{
    private double current = current;

    public double GetCurrent() => current;

    public double Max() => max;

    public void Set(double value)
    {
        // NaN also ends up as 0, because NaN > 0 is false.
        current = value > 0 ? value : 0;
        if (!canExceedMax && current > max)
            current = max;
    }

    public void Modify(double changed) => Set(current + changed);
}
