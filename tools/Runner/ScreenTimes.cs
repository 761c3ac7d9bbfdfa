namespace Runner;

/// <summary>What a player feels of a screen's speed, in milliseconds.</summary>
internal sealed class ScreenTimes
{
    private readonly List<double> frames = [];

    /// <summary>The longest frame while it opened.</summary>
    public double Opening { get; set; }

    /// <summary>95 of 100 take no longer.</summary>
    public double Frame => frames.Count == 0 ? 0 : frames.Order().ElementAt(frames.Count * 95 / 100);

    public void Add(double frame) => frames.Add(frame);
}
