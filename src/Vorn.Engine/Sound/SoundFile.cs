using MorvelUtils.Log;
using NVorbis;

namespace Vorn.Engine.Sound;

/// <summary>An Ogg Vorbis file, read piece by piece.</summary>
internal sealed class SoundFile : IDisposable
{
    private readonly byte[] bytes;
    private VorbisReader reader;

    private SoundFile(byte[] bytes)
    {
        this.bytes = bytes;
        reader = new VorbisReader(new MemoryStream(bytes));
    }

    public int Channels => reader.Channels;

    public int Rate => reader.SampleRate;

    /// <summary>Null when the file is missing or broken; that is logged.</summary>
    public static SoundFile? Open(string path)
    {
        try
        {
            return new SoundFile(File.ReadAllBytes(path));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or InvalidDataException)
        {
            Report(path, e);
            return null;
        }
    }

    public static void Report(string path, Exception e) => Log.Error($"Sound {path} cannot be played: {e.Message}");

    public float[] ReadAll()
    {
        var samples = new float[reader.TotalSamples * reader.Channels];
        var length = 0;
        while (length < samples.Length && reader.ReadSamples(samples.AsSpan(length)) is > 0 and var read)
            length += read;
        return length == samples.Length ? samples : samples[..length];
    }

    /// <summary>Fills the buffer; after the end of the file comes its start, without a gap.</summary>
    public void ReadLoop(Span<float> samples)
    {
        var hadNone = false;
        while (samples.Length > 0)
        {
            var read = reader.ReadSamples(samples);
            samples = samples[read..];
            if (read > 0)
            {
                hadNone = false;
                continue;
            }

            if (hadNone)
                throw new InvalidDataException("it holds no sound");
            hadNone = true;
            reader.Dispose();
            reader = new VorbisReader(new MemoryStream(bytes)); // a seek to the start would leave out its first overlap
        }
    }

    public void Dispose() => reader.Dispose();
}
