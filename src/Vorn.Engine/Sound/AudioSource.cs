namespace Vorn.Engine.Sound;

/// <summary>One sound or piece of music of the game, asked for by name from an <see cref="AudioMixer"/>. Music plays until it is stopped.</summary>
public sealed class AudioSource
{
    private readonly AudioMixer mixer;
    private volatile float[]? samples;

    internal AudioSource(AudioMixer mixer, string name, string file, bool isMusic)
    {
        this.mixer = mixer;
        Name = name;
        File = file;
        IsMusic = isMusic;
    }

    public string Name { get; }

    public bool IsMusic { get; }

    /// <summary>0 to 1; heard from the next frame on, also by what is playing already.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>How much faster or slower than recorded it may play, so that ten blows in a row are not ten copies.</summary>
    public float SpeedVariation { get; set; }

    /// <summary>How loud the music stays while this is heard: 1 as before, 0 silent.</summary>
    public float MusicBelow { get; set; } = 1;

    public bool IsPlaying => mixer.IsPlaying(this);

    internal string File { get; }

    /// <summary>All samples of a short sound; null while it is loading. Of a broken one it is empty.</summary>
    internal float[]? Samples
    {
        get => samples;
        set => samples = value;
    }

    internal int Channels { get; set; }

    internal int Rate { get; set; }

    /// <summary>From the start. A sound that plays already is heard once more beside itself.</summary>
    public void Play() => mixer.Play(this);

    /// <summary>A sound stops at once, music fades out.</summary>
    public void Stop() => mixer.Stop(this);
}
