using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Engine.Platform;

namespace Vorn.Client;

/// <summary>
/// Counts how far players come. No outside service listens to a desktop game, so the events go to the log, where a developer
/// can follow the road that a player takes.
/// </summary>
[ProgramWide]
public sealed partial class AppsFlyerManager
{
    private static readonly Dictionary<string, string> DataDic = [];

    /// <summary>Where the events go; a test listens here.</summary>
    public static Action<EventType, IReadOnlyDictionary<string, string>> Send { get; set; } = static (type, values) =>
        Log.Info($"[Progress] {type} {string.Join(' ', values.Select(static pair => $"{pair.Key}={pair.Value}"))}");

    /// <summary>Of the prices in the reports.</summary>
    public static string CurrencyCode { get; private set; } = "";

    public static void Init()
    {
    }

    public static void SetCurrencyCode(string code) => CurrencyCode = code;

    /// <summary>Names this installation in the reports.</summary>
    public static string GetAppsFlyerID() => Device.Current.UniqueId;

    /// <param name="values">In the order of the event's keys; more than it has are ignored.</param>
    public static void SendEvent(EventType type, params string[] values)
    {
        DataDic.Clear();
        var keys = KeysOf(type);
        for (var i = 0; i < keys.Length; i++)
            DataDic[keys[i]] = values[i];
        Send(type, DataDic);
    }
}
