using System.Globalization;

namespace Runner;

/// <summary>How often something stood in the way of following a fight, over all battles that were watched.</summary>
internal sealed class FightFigures
{
    private const double FramesPerSecond = 60;

    public int Frames { get; set; }

    /// <summary>A hero stands more than half inside an enemy.</summary>
    public int CrowdedFrames { get; set; }

    /// <summary>Somebody stands behind an enemy who is in front of him, or the other way round.</summary>
    public int WrongOrderFrames { get; set; }

    /// <summary>Somebody cannot be seen whole.</summary>
    public int CutOffFrames { get; set; }

    /// <summary>Somebody waits with its back to all its enemies.</summary>
    public int BackTurnedFrames { get; set; }

    /// <summary>Of a hero on the way to a blow, in units of the screen from one frame to the next. More looks like two heroes.</summary>
    public float FastestLeap { get; set; }

    /// <summary>Nobody does anything.</summary>
    public int IdleFrames { get; set; }

    public int LongestIdle { get; set; }

    public int Hits { get; set; }

    /// <summary>The blow or its number comes where the victim is not.</summary>
    public int HitsOnFloor { get; set; }

    /// <summary>From the lethal number to the fall.</summary>
    public int LongestFall { get; set; }

    public bool Report()
    {
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Frames} frames, {Frames / FramesPerSecond / 60:0.0} minutes, {Hits} hits"));
        return Check("frames with a hero more than half inside an enemy, of 100", 100.0 * CrowdedFrames / Frames, 0.3)
            & Check("frames with enemies in the wrong order, of 100", 100.0 * WrongOrderFrames / Frames, 1)
            & Check("frames with somebody cut off at the edge, of 100", 100.0 * CutOffFrames / Frames, 0.3)
            & Check("frames with somebody's back to all enemies, of 100", 100.0 * BackTurnedFrames / Frames, 1.5)
            & Check("fastest leap, units of the screen in a frame", FastestLeap, 150)
            & Check("frames in which nobody does anything, of 100", 100.0 * IdleFrames / Frames, 5)
            & Check("longest time in which nobody does anything, s", LongestIdle / FramesPerSecond, 1.5)
            & Check("blows on empty floor", HitsOnFloor, 0.5)
            & Check("longest time from the lethal number to the fall, s", LongestFall / FramesPerSecond, 0.2);
    }

    private static bool Check(string what, double value, double limit)
    {
        var holds = value < limit;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what,-60}{value,8:0.00}   {(holds ? "good" : $"MISSED, has to stay under {limit}")}"));
        return holds;
    }
}
