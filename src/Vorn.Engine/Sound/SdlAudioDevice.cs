/*
 * Plays sound through SDL: each voice owns an audio stream bound to the default playback device,
 * SDL adds the streams up, and a callback runs the sum through the limiter before it is heard.
 * When no device opens, the caller gets a silent one instead. A voice needs Reset before Queued
 * means anything, because only Reset sets the byte rate that Queued divides by.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using MorvelUtils.Log;
using SDL;
using static SDL.SDL3;

namespace Vorn.Engine.Sound;

/// <summary>The default sound device of the system.</summary>
public sealed unsafe class SdlAudioDevice : IAudioDevice
{
    /// <summary>
    /// Static because the callback is a static function that gets no instance; only Limit touches
    /// it.
    /// </summary>
    private static Limiter? limiter;

    private readonly SDL_AudioDeviceID device;

    private SdlAudioDevice(SDL_AudioDeviceID device) => this.device = device;

    /// <summary>Without a sound card the game goes on in silence.</summary>
    public static IAudioDevice Open()
    {
        SilenceDriver();
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            var device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
            if (device != 0)
            {
                SDL_SetAudioPostmixCallback(device, &Limit, 0);
                return new SdlAudioDevice(device);
            }
        }

        // The error is read before the subsystem is shut down, as that may replace it.
        Log.Info($"No sound device: {SDL_GetError()}");
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        return new SilentDevice();
    }

    public IVoice CreateVoice() => new Voice(device);

    /// <summary>SDL's own thread hands over each piece of the sum before the sound card gets it.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Limit(nint userData, SDL_AudioSpec* spec, float* samples, int bytes)
    {
        // Made on the first piece, and anew when the device changes its format, since the delay
        // buffer is sized by channels and rate.
        if (limiter is null || !limiter.IsFor(spec->channels, spec->freq))
            limiter = new Limiter(spec->channels, spec->freq);
        // The size comes in bytes: 4096 are 1024 floats, changed in place.
        limiter.Process(new Span<float>(samples, bytes / sizeof(float)));
    }

    /// <summary>Linux's sound library writes a page of complaints to the console where there is no sound card. One line of ours says the same.</summary>
    private static void SilenceDriver()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out var library) && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly]
    private static void Ignore()
    {
    }

    private sealed class Voice : IVoice
    {
        private readonly SDL_AudioStream* stream;
        private int bytesPerSecond;

        public Voice(SDL_AudioDeviceID device)
        {
            var spec = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 1, freq = 44100 };
            // No output format is given; binding sets it to the device's.
            stream = SDL_CreateAudioStream(&spec, null);
            SDL_BindAudioStream(device, stream);
        }

        public float Gain
        {
            set => SDL_SetAudioStreamGain(stream, value);
        }

        public float Speed
        {
            set => SDL_SetAudioStreamFrequencyRatio(stream, value);
        }

        /// <summary>
        /// Stereo at 44100 Hz takes 352800 bytes a second, so 176400 queued bytes are 0.5 s, at
        /// recorded speed.
        /// </summary>
        public float Queued => SDL_GetAudioStreamQueued(stream) / (float)bytesPerSecond;

        public void Reset(int channels, int rate)
        {
            var spec = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = channels, freq = rate };
            // Voices are reused, so leftover samples and speed must go.
            SDL_ClearAudioStream(stream);
            SDL_SetAudioStreamFormat(stream, &spec, null);
            SDL_SetAudioStreamFrequencyRatio(stream, 1);
            bytesPerSecond = channels * rate * sizeof(float);
        }

        public void Put(ReadOnlySpan<float> samples)
        {
            // SDL copies the samples, so the caller may refill its buffer afterwards.
            fixed (float* data = samples)
                SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(float));
        }

        public void Finish() => SDL_FlushAudioStream(stream);
    }
}
