using MorvelUtils.Log;
using Vorn.Engine.Pictures;
using Vorn.Engine.Sound;
using Xunit;

namespace Vorn.Engine.Tests.Sound;

public sealed class AudioTests
{
    private readonly LoadQueue queue = new(2);
    private readonly RecordingDevice device = new();
    private readonly AudioMixer mixer;

    public AudioTests()
    {
        mixer = new AudioMixer(Artifacts.Sounds, queue);
        mixer.Open(device);
    }

    [Fact]
    public void A_sound_is_heard_once_and_its_voice_is_used_again()
    {
        var axe = mixer.GetSound("effects", "Axe");
        axe.Volume = 0.5f;
        axe.Play();
        axe.Play(); // the second victim of the same blow
        queue.WaitForAll();
        mixer.Step(0.01f);

        var voice = Assert.Single(device.Voices);
        Assert.Equal((17327, 0.5f, true), (voice.Heard.Count, voice.Gain, axe.IsPlaying));

        axe.Volume = 0.25f;
        Assert.Equal(0.5f, voice.Gain);
        mixer.Step(0.1f);
        Assert.Equal(0.25f, voice.Gain);

        voice.Queued = 0;
        mixer.Step(0.1f);
        Assert.False(axe.IsPlaying);
        mixer.GetSound("effects", "Axe").Play();
        Assert.Single(device.Voices);
    }

    [Fact]
    public void Music_goes_round_without_a_gap_and_fades_into_the_next()
    {
        var (pick, battle) = (mixer.GetMusic("Pick"), mixer.GetMusic("Battle"));
        pick.Play();
        var voice = Assert.Single(device.Voices);
        Assert.Equal(1, voice.Gain);
        for (var second = 0; second < 66; second++)
        {
            voice.Queued = 0;
            mixer.FeedMusic();
        }

        const int round = 64 * 44100 * 2;
        Assert.True(voice.Heard.Count > round + 44100);
        Assert.Equal(voice.Heard[..44100], voice.Heard[round..(round + 44100)]);

        pick.Stop();
        battle.Play();
        mixer.Step(0.25f);
        Assert.Equal((0.5f, 0.5f, false, true), (voice.Gain, device.Voices[1].Gain, pick.IsPlaying, battle.IsPlaying));
        mixer.Step(0.25f);
        Assert.Equal((0f, 1f), (voice.Heard.Count, device.Voices[1].Gain)); // the old voice is cleared for others

        // The window closes, and its device with it, while the thread that feeds the music still runs.
        mixer.Close();
        var heard = device.Voices[1].Heard.Count;
        mixer.FeedMusic();
        Assert.Equal(heard, device.Voices[1].Heard.Count);
    }

    [Fact]
    public void A_missing_or_broken_sound_is_one_log_line_and_silence()
    {
        var folder = Directory.CreateTempSubdirectory("sounds").FullName;
        Directory.CreateDirectory(Path.Combine(folder, "music"));
        File.WriteAllText(Path.Combine(folder, "music", "Torn.ogg"), "no sound at all");
        using var capture = LogCapture.Start();
        var broken = new AudioMixer(folder, queue);
        broken.Open(device);

        foreach (var music in new[] { "Torn", "Nowhere" })
        {
            broken.GetMusic(music).Play();
            broken.Step(1);
            broken.FeedMusic();
        }

        Directory.Delete(folder, recursive: true);
        Assert.Equal(["Torn.ogg", "Nowhere.ogg"], capture.Lines.Select(line => line.Line.Contains("Torn.ogg") ? "Torn.ogg" : "Nowhere.ogg"));
        Assert.Empty(device.Voices);
    }

    [Fact]
    public void Every_file_of_the_game_holds_sound()
    {
        var files = Directory.GetFiles(Artifacts.Sounds, "*.ogg", SearchOption.AllDirectories);
        Assert.NotEmpty(files);
        Assert.All(files, file =>
        {
            using var sound = SoundFile.Open(file);
            var start = new float[8820];
            sound!.ReadLoop(start);
            Assert.Contains(start, sample => MathF.Abs(sample) > 0.001f);
        });
    }

    [Fact]
    public void Without_a_device_music_still_plays_and_sounds_are_over_at_once()
    {
        var silent = new AudioMixer(Artifacts.Sounds, queue);
        var (main, axe) = (silent.GetMusic("Main"), silent.GetSound("effects", "Axe"));
        main.Play();
        axe.Play();
        silent.Step(1);
        Assert.Equal((true, false), (main.IsPlaying, axe.IsPlaying));
    }

    private sealed class RecordingDevice : IAudioDevice
    {
        public List<RecordingVoice> Voices { get; } = [];

        public IVoice CreateVoice()
        {
            Voices.Add(new RecordingVoice());
            return Voices[^1];
        }
    }

    private sealed class RecordingVoice : IVoice
    {
        public List<float> Heard { get; } = [];

        public float Gain { get; set; }

        public float Queued { get; set; }

        public void Reset(int channels, int rate)
        {
            Heard.Clear();
            Queued = 0;
        }

        public void Put(ReadOnlySpan<float> samples)
        {
            Heard.AddRange(samples);
            Queued += samples.Length / 88200f;
        }

        public void Finish()
        {
        }
    }
}
