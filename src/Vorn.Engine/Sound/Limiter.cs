namespace Vorn.Engine.Sound;

/// <summary>
/// Keeps a sum of many sounds below full scale, where it would crackle. It hears everything 3 ms before it lets it out, so that it can
/// turn down before a peak instead of cutting it off. What is not too loud passes unchanged.
/// </summary>
public sealed class Limiter(int channels, int rate)
{
    private const float Ceiling = 0.97f;
    private const float RiseTime = 0.25f;

    private readonly int ahead = rate * 3 / 1000;
    private readonly float[] waiting = new float[rate * 3 / 1000 * channels];
    private int place;
    private float gain = 1;
    private float target = 1;
    private float fall;
    private int hold;

    public bool IsFor(int otherChannels, int otherRate) => channels == otherChannels && rate == otherRate;

    public void Process(Span<float> samples)
    {
        for (var frame = 0; frame + channels <= samples.Length; frame += channels)
        {
            var peak = 0f;
            for (var i = frame; i < frame + channels; i++)
                peak = Math.Max(peak, Math.Abs(samples[i]));
            StepGain(peak);

            for (var i = frame; i < frame + channels; i++)
            {
                (samples[i], waiting[place]) = (Math.Clamp(waiting[place] * gain, -1, 1), samples[i]);
                place = (place + 1) % waiting.Length;
            }
        }
    }

    private void StepGain(float peak)
    {
        if (peak > Ceiling)
        {
            var needed = Ceiling / peak;
            hold = ahead + 1;
            if (needed < target)
                target = needed;
            fall = Math.Max(fall, (gain - target) / ahead); // steep enough for this peak and those before it
        }
        else if (hold > 0 && --hold == 0)
        {
            (target, fall) = (1, 0);
        }

        gain = gain > target ? Math.Max(target, gain - fall) : Math.Min(target, gain + 1 / (RiseTime * rate));
    }
}
