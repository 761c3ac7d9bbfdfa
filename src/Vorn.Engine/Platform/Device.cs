using System.Diagnostics;
using System.Runtime.InteropServices;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using SkiaSharp;

namespace Vorn.Engine.Platform;

/// <summary>What the game asks of the computer it runs on.</summary>
public class Device
{
    private const string DeviceIdKey = "DeviceId";
    private const int LargestPicture = 4096;

    private string clipboard = "";

    /// <param name="folder">Where the player's data are kept.</param>
    public Device(string folder)
    {
        PersistentFolder = folder;
        try
        {
            PrivateFolder.Create(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Nothing can be kept in {folder}: {error.Message}"); // whoever has something to keep there tells the player
        }

        Preferences = new Preferences(Path.Combine(folder, "preferences.json"));
    }

    /// <summary>The one in use; a test sets its own.</summary>
    public static Device Current { get; set; } = null!; // set first thing by the program

    public string PersistentFolder { get; }

    public Preferences Preferences { get; }

    /// <summary>Belongs to this installation, not to the machine.</summary>
    public string UniqueId
    {
        get
        {
            if (!Preferences.HasKey(DeviceIdKey))
                Preferences.SetString(DeviceIdKey, Guid.NewGuid().ToString("N"));
            return Preferences.GetString(DeviceIdKey);
        }
    }

    public string Model => RuntimeInformation.OSArchitecture.ToString();

    public string OperatingSystem => RuntimeInformation.OSDescription;

    /// <summary>Language and region of the system, as "ko-KR" or "zh-Hant-TW".</summary>
    public virtual string SystemLanguage
    {
        get
        {
            // The game itself formats everything the same everywhere, so the runtime doesn't know the user's culture.
            foreach (var variable in (string[])["LC_ALL", "LC_MESSAGES", "LANG"])
            {
                if (Environment.GetEnvironmentVariable(variable) is { Length: > 1 } value && value is not ("C" or "POSIX" or "C.UTF-8"))
                    return value.Split('.')[0].Replace('_', '-');
            }

            return PreferredLocale?.Invoke() ?? "en";
        }
    }

    /// <summary>Asked where the environment tells nothing.</summary>
    internal static Func<string?>? PreferredLocale { get; set; }

    public string TimeZoneName => TimeZoneInfo.Local.StandardName;

    public TimeSpan BaseUtcOffset => TimeZoneInfo.Local.BaseUtcOffset;

    /// <summary>That of the system while there is a window.</summary>
    public string Clipboard
    {
        get => SystemClipboard?.Read() ?? clipboard;
        set
        {
            clipboard = value;
            SystemClipboard?.Write(value);
        }
    }

    internal static (Func<string?> Read, Action<string> Write)? SystemClipboard { get; set; }

    /// <summary>Opens a page or a mail. Addresses come from servers too, so nothing else is ever started.</summary>
    public bool OpenUrl(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var url) || url.Scheme is not ("http" or "https" or "mailto"))
        {
            Log.Warn("An address that is neither a web page nor a mail was not opened");
            return false;
        }

        return Launch(url.AbsoluteUri);
    }

    protected virtual bool Launch(string address)
    {
        try
        {
            using var process = OperatingSystemIs(OSPlatform.Linux)
                ? Process.Start(new ProcessStartInfo("xdg-open") { ArgumentList = { address } })
                : OperatingSystemIs(OSPlatform.OSX)
                    ? Process.Start(new ProcessStartInfo("open") { ArgumentList = { address } })
                    : Process.Start(new ProcessStartInfo(address) { UseShellExecute = true });
            return true;
        }
        catch (Exception error) when (error is System.ComponentModel.Win32Exception or InvalidOperationException or FileNotFoundException)
        {
            Log.Warn($"No program opens web pages here: {error.Message}");
            return false;
        }
    }

    private static bool OperatingSystemIs(OSPlatform platform) => RuntimeInformation.IsOSPlatform(platform);

    /// <summary>Null when the bytes are no picture, or one that nobody would send: a small file can unpack to gigabytes.</summary>
    public static SKImage? DecodePicture(ReadOnlySpan<byte> bytes)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        if (codec is null || codec.Info.Width > LargestPicture || codec.Info.Height > LargestPicture)
            return null;

        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Bgra8888, SKAlphaType.Premul); // as on the screen
        using var bitmap = SKBitmap.Decode(codec, info);
        return bitmap is null ? null : SKImage.FromBitmap(bitmap);
    }

    public static byte[] EncodePng(SKImage image)
    {
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
