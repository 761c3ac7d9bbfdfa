/*
 * Runs an AudioMixer without sound hardware: the RecordingDevice hands it voices that keep the
 * samples, gain and speed they are given, and the tests read those back. Step moves time on for
 * voices and gains, FeedMusic refills the music, and the tests call both by hand, so time passes
 * only as they say. A voice counts as played out once a test sets its Queued to 0. Where loaded
 * effects matter, queue.WaitForAll has to come before the steps that should make them heard. xUnit
 * builds a new instance for each test, so queue, device and mixer start fresh.
 */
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
        // Both calls come before the first Step, and together they must take one voice.
        axe.Play();
        axe.Play(); // the second victim of the same blow
        queue.WaitForAll();
        mixer.Step(0.01f);

        var voice = Assert.Single(device.Voices);
        Assert.Equal((16385, 0.5f, true), (voice.Heard.Count, voice.Gain, axe.IsPlaying));

        // A new volume reaches a sounding voice only with the next Step, so the gain is still 0.5
        // here.
        axe.Volume = 0.25f;
        Assert.Equal(0.5f, voice.Gain);
        mixer.Step(0.1f);
        Assert.Equal(0.25f, voice.Gain);

        // Nothing is left to play, so the next Step ends the sound and frees its voice for the
        // Play below.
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
        // Each turn empties the voice and feeds it once. The 66 turns must bring more than 64.5
        // seconds of music, so a feed has to add about a second.
        for (var second = 0; second < 66; second++)
        {
            voice.Queued = 0;
            mixer.FeedMusic();
        }

        // The piece repeats after 64 seconds of two channels: 64 * 44100 * 2 = 5,644,800 samples.
        // One sample lost or added at the seam would shift the second round and break the
        // comparison below.
        const int round = 64 * 44100 * 2;
        Assert.True(voice.Heard.Count > round + 44100);
        Assert.Equal(voice.Heard[..44100], voice.Heard[round..(round + 44100)]);

        pick.Stop();
        battle.Play();
        // The fade takes half a second, so 0.25 leaves both voices at 0.5. IsPlaying is already
        // false for the stopped piece although it can still be heard.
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
    public void Music_makes_room_for_a_sound_that_wants_it_and_comes_back()
    {
        var (battle, victory, axe) = (mixer.GetMusic("Battle"), mixer.GetSound("effects", "Victory"), mixer.GetSound("effects", "Axe"));
        victory.MusicBelow = 0.25f;
        queue.WaitForAll();
        battle.Play();
        // Axe sets no MusicBelow, so the music stays at full gain under it.
        axe.Play();
        mixer.Step(0.1f);
        var music = device.Voices[0];
        Assert.Equal(1, music.Gain);

        victory.Play();
        mixer.Step(0.01f);
        // The gain slides down instead of jumping: a little after 0.01 seconds, all the way to
        // 0.25 after 0.2 more.
        Assert.InRange(music.Gain, 0.9f, 0.99f);
        mixer.Step(0.2f);
        Assert.Equal(0.25f, music.Gain);

        // Voices stand in order of creation: 0 is the music, 1 the axe, which was never emptied
        // and so is not reused, and 2 the victory.
        device.Voices[2].Queued = 0;
        mixer.Step(0.1f);
        mixer.Step(0.1f);
        // The way back is slower than the way down: two steps of 0.1 lift the gain from 0.25 to
        // 0.5 at most.
        Assert.InRange(music.Gain, 0.3f, 0.5f);
        mixer.Step(1);
        Assert.Equal(1, music.Gain);
    }

    [Fact]
    public void Ten_blows_in_a_row_are_not_ten_copies()
    {
        var (axe, click) = (mixer.GetSound("effects", "Axe"), mixer.GetSound("effects", "ClickLevel1"));
        axe.SpeedVariation = 0.04f;
        queue.WaitForAll();
        // No voice is emptied between the blows, so each blow needs a voice of its own and ten
        // speeds can be compared.
        for (var i = 0; i < 10; i++)
        {
            axe.Play();
            mixer.Step(0.05f);
        }

        Assert.All(device.Voices, voice => Assert.InRange(voice.Speed, 0.96f, 1.04f));
        Assert.Equal(10, device.Voices.Select(voice => voice.Speed).Distinct().Count());
        // Without a SpeedVariation the speed is exactly 1. A loaded sound gets its voice in Play
        // itself, so no Step is needed here.
        click.Play();
        Assert.Equal(1, device.Voices[^1].Speed);
    }

    [Fact]
    public void Many_sounds_together_are_turned_down_before_they_would_crackle_and_few_pass_unchanged()
    {
        const int rate = 44100;
        var sum = new float[2 * rate];
        void Add(string name, float at)
        {
            using var sound = SoundFile.Open(Path.Combine(Artifacts.Sounds, name));
            foreach (var (i, sample) in sound!.ReadAll().Index())
            {
                // Samples that would fall behind the two seconds of the buffer are dropped.
                if ((int)(at * rate) + i < sum.Length)
                    sum[(int)(at * rate) + i] += sample;
            }
        }

        // One soft sound has the first half second to itself and the six loud ones start together
        // after it, so one buffer shows both the untouched and the limited case.
        Add("effects/Move.ogg", 0);
        foreach (var name in (string[])["effects/Smash", "effects/HeavySmash", "effects/Axe", "effects/Meteor", "ultimates/Warrior", "ultimates/Knight"])
            Add(name + ".ogg", 0.5f);
        Assert.True(sum.Max(MathF.Abs) > 1.3f, "the sounds of this test are too soft to need a limiter");

        var heard = (float[])sum.Clone();
        var limiter = new Limiter(1, rate);
        // The 88200 samples are exactly 84 blocks of 1050. Another block size must divide them
        // too, or the last AsSpan throws.
        for (var start = 0; start < heard.Length; start += 1050)
            limiter.Process(heard.AsSpan(start, 1050));

        // The limiter gives its output 3 ms late, which is 132 whole samples. Up to the loud part
        // the output must equal the input shifted by that much, bit for bit.
        const int delay = rate * 3 / 1000;
        Assert.Equal(sum[..(rate / 2)], heard[delay..(delay + rate / 2)]);
        Assert.InRange(heard.Max(MathF.Abs), 0.9f, 0.9701f);
        // Dividing the output by the delayed input gives the gain at each sample. Samples near
        // zero are left out, as their quotient says little.
        var gains = sum.SkipLast(delay).Zip(heard.Skip(delay)).Where(pair => MathF.Abs(pair.First) > 0.01f).Select(pair => pair.Second / pair.First).ToList();
        Assert.All(gains.Zip(gains.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, -0.02f, 0.02f)); // a slope, never a step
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

        // Torn.ogg exists but holds no sound, Nowhere.ogg does not exist. Stepping and feeding
        // after Play must not log the same failure again.
        foreach (var music in new[] { "Torn", "Nowhere" })
        {
            broken.GetMusic(music).Play();
            broken.Step(1);
            broken.FeedMusic();
        }

        Directory.Delete(folder, recursive: true);
        // A line that does not name Torn.ogg counts as Nowhere.ogg, so an unexpected extra line
        // makes the list too long and fails the test.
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
            // Only the first 8820 samples are read, a tenth of a second in stereo, so a file that
            // begins with a longer silence fails as well.
            var start = new float[8820];
            sound!.ReadLoop(start);
            Assert.Contains(start, sample => MathF.Abs(sample) > 0.001f);
        });
    }

    [Fact]
    public void Without_a_device_music_still_plays_and_sounds_are_over_at_once()
    {
        // Open is never called on this mixer. Music keeps its state without a device, while an
        // effect must not stay playing forever.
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

    /// <summary>
    /// Queued is in seconds and grows with Put, but it never runs down by itself; a test lowers it
    /// to let the sound end.
    /// </summary>
    private sealed class RecordingVoice : IVoice
    {
        public List<float> Heard { get; } = [];

        public float Gain { get; set; }

        public float Speed { get; set; } = 1;

        public float Queued { get; set; }

        public void Reset(int channels, int rate)
        {
            Heard.Clear();
            Queued = 0;
        }

        public void Put(ReadOnlySpan<float> samples)
        {
            Heard.AddRange(samples);
            // 88200 samples are one second of stereo at 44100, whatever Reset was told, so a mono
            // sound counts for half its length.
            Queued += samples.Length / 88200f;
        }

        public void Finish()
        {
        }
    }
}
