using MorvelUtils.Framework;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Sound;

/// <summary>The sounds and music of the game, by the folder below content/sounds and the name of the file without its ending.</summary>
public static class Audio
{
    private const int FeedInterval = 100; // milliseconds; the music is decoded a second ahead

    public static AudioMixer Mixer { get; } = new(ContentFolder.PathOf("sounds"), LoadQueue.Shared);

    /// <summary>Called once by the window. Until then everything is silent, as it should be in a test.</summary>
    public static void Open()
    {
        Mixer.Open(SdlAudioDevice.Open());
        new Thread(FeedMusic) { IsBackground = true, Name = "Music" }.Start();
    }

    public static AudioSource GetSound(string folder, string name) => Mixer.GetSound(folder, name);

    public static AudioSource GetMusic(string name) => Mixer.GetMusic(name);

    private static void FeedMusic()
    {
        while (true)
        {
            Mixer.FeedMusic();
            Thread.Sleep(FeedInterval);
        }
    }
}
