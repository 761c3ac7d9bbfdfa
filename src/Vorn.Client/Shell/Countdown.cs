namespace Vorn.Client;

/// <summary>Whole seconds until something, as the servers tell them. The device's clock counts on while the computer sleeps.</summary>
public struct Countdown
{
    private DateTimeOffset end;

    /// <summary>A second that has begun counts; 0 when there is nothing to wait for.</summary>
    public int Seconds
    {
        readonly get => Math.Max(0, (int)Math.Ceiling((end - TimeControl.Clock.GetUtcNow()).TotalSeconds));
        set => end = value > 0 ? TimeControl.Clock.GetUtcNow().AddSeconds(value) : default;
    }
}
