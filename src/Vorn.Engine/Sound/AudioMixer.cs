using Vorn.Engine.Pictures;

namespace Vorn.Engine.Sound;

/// <summary>
/// Plays the sounds below one folder, several at a time. Short sounds are decoded whole in the background, music piece by
/// piece by a thread of its own, so that it goes on while the game is busy loading.
/// </summary>
public sealed class AudioMixer(string folder, LoadQueue queue)
{
    private const int MaxVoices = 24;
    private const float FadeTime = 0.5f;
    private const float MusicAhead = 1f;

    /// <summary>Music makes room at once and comes back slowly.</summary>
    private const float MusicSinkTime = 0.15f;
    private const float MusicRiseTime = 1.2f;

    /// <summary>The same blow on three enemies is one sound, not one three times as loud.</summary>
    private const double EchoTime = 0.04;

    /// <summary>A sound that is still being decoded may come this much late; later it would only confuse.</summary>
    private const double Patience = 0.2;

    private readonly Dictionary<(string Folder, string Name), AudioSource> sources = [];
    private readonly List<Playing> playing = [];
    private readonly Stack<IVoice> freeVoices = new();
    private readonly float[] slice = new float[22050];
    private IAudioDevice device = new SilentDevice();
    private double now;
    private float musicLevel = 1;

    public AudioSource GetSound(string group, string name) => Get(group, name, isMusic: false);

    public AudioSource GetMusic(string name) => Get("music", name, isMusic: true);

    /// <summary>Until this is called everything is silent, as it should be in a test.</summary>
    public void Open(IAudioDevice output)
    {
        lock (playing)
        {
            device = output;
            freeVoices.Clear();
            foreach (var source in sources.Values)
                LoadSound(source);
        }
    }

    /// <summary>Before the device goes: the thread that feeds the music must not touch it afterwards.</summary>
    public void Close()
    {
        lock (playing)
        {
            foreach (var one in playing)
            {
                lock (one)
                {
                    one.File?.Dispose();
                    one.File = null;
                    one.Voice = null;
                }
            }

            playing.Clear();
            freeVoices.Clear();
            device = new SilentDevice();
        }
    }

    /// <summary>Once a frame: new volumes, fades, and sounds that are over.</summary>
    /// <param name="seconds">Real time since the last frame.</param>
    public void Step(float seconds)
    {
        lock (playing)
        {
            now += seconds;
            StepMusicLevel(seconds);
            for (var i = playing.Count - 1; i >= 0; i--)
            {
                if (!Step(playing[i], seconds))
                    playing.RemoveAt(i);
            }
        }
    }

    internal bool IsPlaying(AudioSource source)
    {
        lock (playing)
        {
            foreach (var one in playing)
            {
                if (one.Source == source && !one.IsLeaving)
                    return true;
            }
        }

        return false;
    }

    internal void Play(AudioSource source)
    {
        lock (playing)
        {
            var fadesIn = false;
            var voices = 0;
            foreach (var one in playing)
            {
                if (one.Source == source && !source.IsMusic && now - one.StartedAt < EchoTime)
                    return;
                fadesIn |= source.IsMusic && one.Source.IsMusic;
                voices += one.Source.IsMusic ? 0 : 1;
            }

            if (!source.IsMusic && voices >= MaxVoices)
                return;
            var started = new Playing(source, now) { Level = fadesIn ? 0 : 1 };
            playing.Add(started);
            if (source.IsMusic)
                StartMusic(started);
            else
                StartSound(started);
        }
    }

    internal void Stop(AudioSource source)
    {
        lock (playing)
        {
            foreach (var one in playing)
            {
                if (one.Source == source)
                    one.IsLeaving = true;
            }
        }
    }

    /// <summary>Decodes as much as every playing music needs to go on for a while. Called from a thread of its own.</summary>
    public void FeedMusic()
    {
        Playing[] pieces;
        lock (playing)
            pieces = [.. playing.Where(one => one.Source.IsMusic)];
        foreach (var piece in pieces)
        {
            lock (piece) // and not all of them: a frame must not wait for the decoder
            {
                while (piece is { File: { } file, Voice: { } voice } && voice.Queued < MusicAhead)
                {
                    try
                    {
                        file.ReadLoop(slice);
                        voice.Put(slice);
                    }
                    catch (Exception e) // a broken file makes its decoder throw whatever it stumbles over
                    {
                        SoundFile.Report(piece.Source.File, e);
                        piece.File = null;
                    }
                }
            }
        }
    }

    private AudioSource Get(string group, string name, bool isMusic)
    {
        lock (playing)
        {
            if (sources.TryGetValue((group, name), out var known))
                return known;
            var source = new AudioSource(this, name, Path.Combine(folder, group, name + ".ogg"), isMusic);
            sources.Add((group, name), source);
            LoadSound(source);
            return source;
        }
    }

    private void LoadSound(AudioSource source)
    {
        if (!source.IsMusic && source.Samples is null && device is not SilentDevice)
            queue.Add(() => Load(source));
    }

    private static void Load(AudioSource source)
    {
        float[] samples = [];
        try
        {
            using var file = SoundFile.Open(source.File);
            if (file is not null)
            {
                (source.Channels, source.Rate) = (file.Channels, file.Rate);
                samples = file.ReadAll();
            }
        }
        catch (Exception e) // as above
        {
            SoundFile.Report(source.File, e);
        }

        source.Samples = samples;
    }

    private void StartSound(Playing sound)
    {
        if (sound.Source.Samples is not { Length: > 0 } samples)
            return;
        sound.Voice = TakeVoice(sound, sound.Source.Channels, sound.Source.Rate);
        sound.Voice.Speed = 1 + sound.Source.SpeedVariation * (2 * Random.Shared.NextSingle() - 1);
        sound.Voice.Put(samples);
        sound.Voice.Finish();
    }

    private void StartMusic(Playing piece)
    {
        if (device is SilentDevice || SoundFile.Open(piece.Source.File) is not { } file)
            return;
        piece.Voice = TakeVoice(piece, file.Channels, file.Rate);
        piece.File = file;
    }

    private float GainOf(Playing one) => one.Source.Volume * one.Level * (one.Source.IsMusic ? musicLevel : 1);

    private IVoice TakeVoice(Playing user, int channels, int rate)
    {
        if (!freeVoices.TryPop(out var voice))
            voice = device.CreateVoice();
        voice.Reset(channels, rate);
        voice.Gain = user.Gain = GainOf(user);
        return voice;
    }

    private void StepMusicLevel(float seconds)
    {
        var wanted = 1f;
        foreach (var one in playing)
            wanted = Math.Min(wanted, one.Voice is null ? 1 : one.Source.MusicBelow);
        musicLevel = musicLevel > wanted
            ? Math.Max(wanted, musicLevel - seconds / MusicSinkTime)
            : Math.Min(wanted, musicLevel + seconds / MusicRiseTime);
    }

    /// <summary>False when it is over.</summary>
    private bool Step(Playing one, float seconds)
    {
        var source = one.Source;
        if (source.IsMusic)
        {
            one.Level = Math.Clamp(one.Level + (one.IsLeaving ? -seconds : seconds) / FadeTime, 0, 1);
        }
        else if (one.Voice is null && !one.IsLeaving)
        {
            if (source.Samples is null && device is not SilentDevice)
                return now - one.StartedAt < Patience;
            StartSound(one);
        }

        var isOver = source.IsMusic ? one.IsLeaving && one.Level <= 0 : one.IsLeaving || one.Voice is null or { Queued: <= 0 };
        if (isOver)
        {
            lock (one)
            {
                one.File?.Dispose();
                one.File = null;
                if (one.Voice is { } voice)
                {
                    voice.Reset(1, 44100);
                    freeVoices.Push(voice);
                }

                one.Voice = null;
            }

            return false;
        }

        var gain = GainOf(one);
        if (gain != one.Gain && one.Voice is not null)
            one.Voice.Gain = one.Gain = gain;
        return true;
    }

    private sealed class Playing(AudioSource source, double startedAt)
    {
        public AudioSource Source { get; } = source;

        public double StartedAt { get; } = startedAt;

        public IVoice? Voice { get; set; }

        public SoundFile? File { get; set; }

        public float Level { get; set; }

        public float Gain { get; set; }

        public bool IsLeaving { get; set; }
    }
}
