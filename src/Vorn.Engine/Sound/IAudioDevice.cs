namespace Vorn.Engine.Sound;

/// <summary>Where sound comes out.</summary>
public interface IAudioDevice
{
    IVoice CreateVoice();
}

/// <summary>One of the sounds heard at the same time. Samples lie channel by channel, from -1 to 1.</summary>
public interface IVoice
{
    float Gain { set; }

    /// <summary>1 as recorded; more is faster and higher. Holds until the next <see cref="Reset"/>.</summary>
    float Speed { set; }

    /// <summary>Seconds that are still to be heard.</summary>
    float Queued { get; }

    /// <summary>Falls silent and takes samples of this form from now on.</summary>
    void Reset(int channels, int rate);

    void Put(ReadOnlySpan<float> samples);

    /// <summary>Nothing follows: what waits for a neighbour to be resampled is heard now.</summary>
    void Finish();
}

/// <summary>For machines without sound and for tests: everything is over at once.</summary>
public sealed class SilentDevice : IAudioDevice
{
    public IVoice CreateVoice() => new SilentVoice();

    private sealed class SilentVoice : IVoice
    {
        public float Gain { get; set; }

        public float Speed { get; set; }

        public float Queued => 0;

        public void Reset(int channels, int rate)
        {
        }

        public void Put(ReadOnlySpan<float> samples)
        {
        }

        public void Finish()
        {
        }
    }
}
