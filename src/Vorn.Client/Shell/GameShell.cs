/*
 * Gives the network module its way to the client's screens by passing each call on to the static
 * control that does the work: dialogs to JinterUIManager, scenes to JinterSceneManager, device
 * matters to Device.Current. The shell itself holds little state. What a login brings is spread by
 * ApplyLogin over TimeControl, GoogleAdsManager and ContentsControl, where the rest of the client
 * reads it.
 */
using MorvelCore.Network;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine.Platform;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Ties the network module to the screens of the client.</summary>
public sealed class GameShell : IClientShell
{
    public string DeviceId => Device.Current.UniqueId;

    public string DataFolder => Device.Current.PersistentFolder;

    /// <summary>
    /// Read from TimeControl at each call, not kept here. ApplyLogin puts the server's value there,
    /// so the number tells something only after a login.
    /// </summary>
    public long LeftPremiumSeconds => TimeControl.RemainTimeMonthSubscription;

    public bool ReceivedEndGame { get; set; }

    public void HideLoading() => JinterUIManager.HideLoading();

    public void ShowAlert(string title, string description, Action? onClosed = null) => JinterUIManager.ShowAlert(title, description, onClosed);

    public void ShowConfirm(string title, string description, string confirmLabel, string cancelLabel, Action? onConfirm, Action? onCancel = null) =>
        JinterUIManager.ShowConfirm(title, description, confirmLabel, cancelLabel, onConfirm, onCancel);

    /// <summary>
    /// Each pair holds the value before and the value after. AlertLevelUp takes the pairs by
    /// position, so their order has to match its constructor: level, health, speed, physical
    /// attack, magic attack, critical damage.
    /// </summary>
    public void ShowLevelUp(string title, AccountLevel previous, AccountLevel current, Action onClosed) => JinterUIManager.ShowAlert(
        title,
        new AlertLevelUp(
            (previous.Level, current.Level), (previous.HealthPoint, current.HealthPoint), (previous.Speed, current.Speed),
            (previous.PhysicalAttack, current.PhysicalAttack), (previous.MagicAttack, current.MagicAttack),
            (previous.CriticalDamage, current.CriticalDamage)),
        onClosed);

    public void LoadStartScene() => JinterSceneManager.LoadScene(SceneType.InitScene);

    /// <summary>
    /// The page's name is appended as it is, with no slash put between, so CDNAddress has to end in
    /// one.
    /// </summary>
    public void OpenStorePage() => Device.Current.OpenUrl(InitControl.CDNAddress + "store.html");

    public void Quit() => ApplicationManager.Instance.Quit();

    public void AddNotice(Action notice) => MainControl.AddNotice(notice);

    public void ShowTournamentMatchResult(List<TournamentMatcherInfo> blueMatchers, List<TournamentMatcherInfo> redMatchers, bool blueWin) =>
        TournamentControl.Open();

    public void ShowTournamentSeasonEnd(List<TournamentMatcherInfo> rankers) => TournamentControl.Open();

    public async void RequestEventReward()
    {
        // The caller gets control back while the request is still on its way and can't wait for
        // the outcome. With reportError false a failure stays unmentioned, and the mails are
        // loaded again only after an Ok.
        if ((await WebServerClientModule.Instance.CommonRequest(new RequestEventReward(ApplicationManager.Language), reportError: false)).Ok)
            MailControl.RefreshDataAsync(static () => { });
    }

    /// <summary>
    /// Must run for each login, because the times are seconds left as counted by the server when it
    /// answered.
    /// </summary>
    public void ApplyLogin(LoginResponse login)
    {
        TimeControl.RemainTimeMonthSubscription = login.LeftPremiumSeconds;
        TimeControl.SetContentsResetSeconds(login.LeftSecondsToNextDayReset);
        TimeControl.RemainTimeMonth = login.LeftSecondsToNextMonthReset;
        TimeControl.RemainTimeWeek = login.LeftSecondsToNextWeekReset;
        TimeControl.RemainTimeWeekClanDungeon = login.LeftSecondsToClanDungeonSeasonEnd;
        // Reads back what SetContentsResetSeconds was given above, so it has to come after it. At
        // zero or less IsStop stays as it was; it is not set to true here.
        if (TimeControl.GetContentsResetSeconds() > 0)
            TimeControl.IsStop = false;

        // An answer without AdvertisementInfo sets both values to 0, so nothing from an earlier
        // login is left over.
        GoogleAdsManager.Instance.AdvertisementChance = login.AdvertisementInfo?.AdvertisementChance ?? 0;
        GoogleAdsManager.Instance.RemainCoolTimeSecond = login.AdvertisementInfo?.RemainCoolTimeSecond ?? 0;
        ContentsControl.SetDailyMode(login.DungeonOfToday);
    }

    public void ShowTeamInsteadOfChat() => ChatControl.ChatUI.Close();

    /// <summary>Live games come with the game screens; until then a connection only keeps itself alive.</summary>
    public SessionSerializers MakeGameSerializers() => new(new JsonMessageSerializer(), new JsonMessageDeserializer(new SilentHandler()));

    /// <summary>
    /// The deserializer needs a handler to give its messages to. This one takes any type and drops
    /// it, so incoming messages change nothing in the client.
    /// </summary>
    private sealed class SilentHandler : IJsonHandler
    {
        public void Process(ushort messageType, JsonMessage message)
        {
        }
    }
}
