using System.Collections;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The road from the first frame to the lobby.</summary>
public static partial class InitControl
{
    public const string PLATFORM_GOOGLE = "Google";
    public const string PLATFORM_APPLE = "Apple";
    public const string PLATFORM_FACEBOOK = "Facebook";
    public const string PLATFORM_GUEST = "Guest";
    public const string SERVICE_AGREEMENT = "ServiceAgreement";

    private static JinterCoroutiner? dataRoutine;

    /// <summary>Tables and notices are still on their way. The lobby may be open by then.</summary>
    internal static bool IsDataComing => dataRoutine is not null;

    /// <summary>The scene of the current run.</summary>
    public static InitScene? InitScene { get; set; }

    /// <summary>Base address of the content server. File paths are appended to it as it stands.</summary>
    public static string CDNAddress { get; private set; } = "";

    /// <summary>When the player's browser was sent to one of the game's own pages, in milliseconds as <see cref="Environment.TickCount64"/>.</summary>
    [ProgramWide]
    public static long? LastPageOpened { get; private set; }

    /// <summary>Registered for a new account.</summary>
    public static Regions Region { get; set; } = Regions.Korea;

    public static void Reset()
    {
        dataRoutine?.Dispose();
        dataRoutine = null;
        WaitingNotices.Clear();
        InitScene = null;
        CDNAddress = "";
        Region = Regions.Korea;
    }

    public static void Init() => ClientDataLoader.Instance.Activate();

    public static async void LoadServerAddressAsync()
    {
        if (!await StartTroubles.TellAsync())
            return;

        ShowLoading();
        var isFound = await FindContentAsync();
        JinterUIManager.HideLoading();
        if (!isFound)
        {
            Log.Info("[InitControl] LoadServerAddressAsync() response is null");
            AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Title_LoadServerAddress_NetworkError);
            Prompts.AskRetry(LoadServerAddressAsync);
            return;
        }

        dataRoutine = JinterCoroutiner.StartCoroutine(LoadDataStart());
    }

    /// <summary>Asks where the content is now: the servers of this machine move when the window that has them closes.</summary>
    /// <returns>False when no answer came.</returns>
    public static async Task<bool> FindContentAsync()
    {
        if (await Web.Request(new RequestCDNAddress()) is not { CDNAddress: [var address, ..] })
            return false;

        CDNAddress = address;
        return true;
    }

    /// <summary>One of the game's own pages, in the player's language.</summary>
    /// <inheritdoc cref="Prompts.OpenPage"/>
    public static async Task OpenPageAsync(string name, Action? next = null)
    {
        var page = name + ApplicationManager.Language switch
        {
            LanguageType.Japanese => "_ja.html",
            LanguageType.Korean => "_ko.html",
            LanguageType.ChineseSimplified => "_zh-hans.html",
            LanguageType.ChineseTraditional => "_zh-hant.html",
            _ => "_en.html",
        };
        ShowLoading();
        var isFound = await FindContentAsync();
        JinterUIManager.HideLoading();
        if (isFound)
        {
            LastPageOpened = Environment.TickCount64;
            Prompts.OpenPage(CDNAddress + page, next);
        }
        else
        {
            Prompts.TellPage(ContentFolder.PathOf("web", page), next); // the same lies beside the game
        }
    }

    /// <param name="page">What to show as long as the game is in no store.</param>
    /// <inheritdoc cref="Prompts.OpenPage"/>
    public static Task OpenStoreAsync(string page, Action? next = null)
    {
        if (Constants.StorePage.Length == 0)
            return OpenPageAsync(page, next);

        Prompts.OpenPage(Constants.StorePage, next);
        return Task.CompletedTask;
    }

    public static IEnumerator LoadDataStart()
    {
        yield return ReloadTables();
        while (JsonLoader.Faults.Count > 0)
        {
            // Without its tables the game cannot go on. The player may put a file right while we wait.
            var isAnswered = false;
            AskForRepair(() => isAnswered = true);
            while (!isAnswered)
                yield return null;
            yield return ReloadTables();
        }

        yield return LoadEventStart();
        dataRoutine = null;
    }

    /// <summary>On another thread: the title moves, and the old tables serve until the new ones are complete.</summary>
    private static IEnumerator ReloadTables()
    {
        var reloading = Task.Run(JsonLoader.RefreshJsonData);
        while (!reloading.IsCompleted)
            yield return null;
    }

    private static void AskForRepair(Action retry)
    {
        var table = JsonLoader.Faults[0].Table;
        JinterUIManager.ShowConfirm(
            "Vorn",
            Either(StringsHelper.GetMessage(Message.GameDataBroken, table), $"A file of the game is missing or damaged: {table}."),
            Either(StringsHelper.GetMessage(Message.TryAgain), "Try again"),
            Either(StringsHelper.GetMessage(Message.Quit), "Quit game"),
            retry, ApplicationManager.Instance.Quit);

        // The texts are in a table, too, and it may be the broken one.
        static string Either(string text, string inEnglish) => text.Length > 0 ? text : inEnglish;
    }
}
