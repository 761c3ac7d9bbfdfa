using System.Collections;
using System.Text.Json;
using System.Text.RegularExpressions;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine.Pictures;
using Vorn.Engine.Platform;

namespace Vorn.Client;

/// <summary>Picture notices of the content server: fetched beside the road to the lobby, and shown there.</summary>
public static partial class InitControl
{
    private const string EVENT_PATH = "imagenotices/imagenoticelist.json";
    private const string RESOURCES_PATH = "Resources";

    /// <summary>One that came too late for the last visit is not queued again.</summary>
    private static readonly HashSet<string> WaitingNotices = [];

    /// <summary>A notice that the player does not want to see today keeps this date.</summary>
    public static string Today => TimeControl.Clock.GetUtcNow().ToString("yyyy-MM-dd", System.Globalization.CultureInfo.InvariantCulture);

    public static IEnumerator LoadEventStart()
    {
        string server;
        do
        {
            server = CDNAddress;
            yield return LoadNotices();
        }
        while (server != CDNAddress); // it was left in the middle, for another one
    }

    private static IEnumerator LoadNotices()
    {
        var server = CDNAddress;
        Log.Trace($"[InitControl] LoadEventStart() Path : {server}{EVENT_PATH}");
        using var list = new WebDownload(server + EVENT_PATH);
        yield return list;
        if (list.Error is not null)
        {
            AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Title_LoadEvent_NetworkError);
            yield return LookElsewhere(list.Error);
            yield break;
        }

        Log.Trace("[InitControl] LoadEventStart() Request Success");
        var now = TimeControl.Clock.GetLocalNow().Ticks;
        foreach (var notice in Parse(list.Bytes))
        {
            if (now < notice.BeginTime || now > notice.EndTime || Device.Current.Preferences.GetString(notice.Id) == Today)
                continue;
            if (notice.ImageUrls.ElementAtOrDefault((int)ApplicationManager.Language) is not { Length: > 0 } address)
                continue; // nobody has drawn it for this language

            var file = Path.Combine(Device.Current.PersistentFolder, RESOURCES_PATH, CacheNameOf(address) + ".png");
            var image = File.Exists(file) ? Device.DecodePicture(File.ReadAllBytes(file)) : null;
            if (image is not null)
            {
                Log.Trace($"[InitControl] LoadEventStart() Load image path : {file}");
            }
            else
            {
                using var download = new WebDownload(address);
                yield return download;
                image = download.Error is null ? Device.DecodePicture(download.Bytes) : null;
                if (image is null)
                {
                    yield return LookElsewhere(download.Error ?? "no picture");
                    if (server != CDNAddress)
                        yield break;
                }
                else
                {
                    Save(file, image);
                    Log.Trace($"[InitControl] LoadEventStart() Save image path : {file}");
                }
            }

            if (UserInfo.Instance.LocalUserData.FirstUpgradeExplanation && WaitingNotices.Add(notice.Id))
                MainControl.AddEventNotice(() => Show(notice, image));
        }
    }

    /// <summary>The servers may have moved to another window. Without any the player has to go.</summary>
    private static IEnumerator LookElsewhere(string error)
    {
        Log.Error($"[InitControl] LoadEventStart() Request Error : {error}");
        var server = CDNAddress;
        var finding = FindContentAsync();
        while (!finding.IsCompleted)
            yield return null;
        if (server == CDNAddress)
            Prompts.Tell(StringsHelper.Message.ServerRequestErrorCheckNetworkQuitApp, ApplicationManager.Instance.Quit);
    }

    private static void Show(ImageNoticeModel notice, SKImage? image)
    {
        WaitingNotices.Remove(notice.Id);
        EventNoticeUI.Instantiate().Setup(notice, image is null ? null : new Sprite(notice.Id, image));
    }

    private static List<ImageNoticeModel> Parse(byte[] json)
    {
        try
        {
            return JsonSerializer.Deserialize<List<ImageNoticeModel>>(json) ?? [];
        }
        catch (JsonException exception)
        {
            Log.Error($"[InitControl] LoadEventStart() {exception.Message}");
            return [];
        }
    }

    /// <summary>The address comes from outside: only its last part may name a file, and only harmless letters of it.</summary>
    private static string CacheNameOf(string address)
    {
        var path = address.Split('?', '#')[0];
        return Unsafe().Replace(Path.GetFileNameWithoutExtension(path[(path.LastIndexOf('/') + 1)..]), "").Trim('.');
    }

    [GeneratedRegex("[^A-Za-z0-9_.-]")]
    private static partial Regex Unsafe();

    private static void Save(string file, SKImage image)
    {
        var draft = file + ".new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            try
            {
                File.WriteAllBytes(draft, Device.EncodePng(image));
                File.Move(draft, file, overwrite: true); // a half-written picture would be kept for ever
            }
            finally
            {
                File.Delete(draft); // the last room on the disk is for the player's progress
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"[InitControl] LoadEventStart() {exception.Message}");
        }
    }
}
