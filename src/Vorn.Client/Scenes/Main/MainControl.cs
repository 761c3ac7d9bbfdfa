using System.Collections;
using System.Globalization;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A screen whose buttons show that something waits behind them.</summary>
public interface IHasNotices
{
    bool IsRegistered { get; }

    void UpdateNotices();
}

/// <summary>What others tell the lobby while the player is elsewhere, and the back key everywhere.</summary>
public static partial class MainControl
{
    private static readonly Stack<Action> Notices = [];
    private static readonly Stack<Action> EventNotices = [];
    private static JinterCoroutine? backCoroutiner;

    /// <summary>The lobby that was opened last. It stays known when the player has left it.</summary>
    public static MainScene? MainScene { get; set; }

    /// <summary>
    /// Whether what the lobby shows can be renewed by another login. Not while the player searches or sits in a team: a game may begin
    /// at any moment, and a message that leads to the title would lie over it.
    /// </summary>
    public static bool CanStartOver => JinterSceneManager.CurrentSceneType == SceneType.MainScene && !NetworkClientModule.Instance.IsWithOthers && IsAtLeisure;

    /// <summary>Nothing gets lost when the screen changes: no answer on its way, no news unread, no present unseen, no line half written.</summary>
    public static bool IsAtLeisure => !JinterUIManager.IsLoading() && JinterUIManager.PopupCount == 0 && !JinterUIManager.IsExplaining && !RewardControl.RewardBoxUI.IsOpen
        && Game.Current.Focus.Current is not TextInput { Text.Length: > 0 } && ChatControl.ChatUI.Current is not { IsWriting: true };

    /// <summary>Somebody has taken the player into a clan, or thrown them out. Only another login knows all that this changes.</summary>
    public static void TellClanChanged() => Prompts.Tell(StringsHelper.Message.ClanChanged, LogInAgain);

    /// <summary>It went on while the player was in the lobby. What it has changed comes with the login.</summary>
    public static void TellLeftGameEnded() => Prompts.Tell(StringsHelper.Message.LeftGameEnded, LogInAgain);

    /// <summary>The account is open in another window. The next login here takes it back.</summary>
    public static void TellPlayedElsewhere() => Prompts.Tell(StringsHelper.Message.PlayedElsewhere, LogInAgain);

    private static void LogInAgain()
    {
        if (JinterSceneManager.OpenScene is BaseScene && !NetworkClientModule.Instance.IsWithOthers) // neither a battle nor others can wait; the servers remind the player later
            JinterSceneManager.LoadScene(SceneType.InitScene);
    }

    private static MainSceneUI? Screen => MainScene?.MainSceneUI.Current;

    public static void Init() => backCoroutiner = JinterCoroutiner.StartCoroutine(CheckInputStart());

    public static void Reset()
    {
        backCoroutiner?.Stop();
        backCoroutiner = null;
        Notices.Clear();
        EventNotices.Clear();
        MainScene = null;
    }

    public static void TakeLogin(LoginResponse login, LoginNews news)
    {
        if (login.YouAreMasterNow)
            AddNotice(static () => Prompts.Tell(StringsHelper.Message.DelegatedMaster));
        if (login.LeftBattle is { } left)
            AddNotice(() => LeftBattle.Tell(left));
        if (login.LeftGame is { } game)
            AddNotice(() => LeftBattle.Tell(game));
        if (login.LeftGame?.BeatenTrophyPoint is { } before)
            GameEnd.PraiseTrophies(before);
        if (news.HasEventReward)
            EventDataAsync();
    }

    /// <summary>The reward comes by mail.</summary>
    private static async void EventDataAsync()
    {
        if (await Servers.AskQuietly(new RequestEventReward(ApplicationManager.Language)) is not null)
            MailControl.RefreshInBackground();
    }

    public static IEnumerator CheckInputStart()
    {
        while (true)
        {
            // Answered outside of the routine: an error on some screen would end it, and the keys with it.
            var game = Game.Current;
            if (game.Keyboard.WasPressed(Key.Escape))
                game.AtEndOfFrame(OnEscape);
            if (game.Keyboard.WasPressed(Key.Enter))
                game.AtEndOfFrame(static () => JinterUIManager.AnswerKey(Key.Enter));
            yield return null;
        }
    }

    private static void OnEscape()
    {
        if (!JinterUIManager.AnswerKey(Key.Escape))
            Back();
    }

    public static void AddNotice(Action action)
    {
        Log.Trace("[MainControl] AddNotice()");
        Notices.Push(action);
    }

    public static void AddEventNotice(Action action)
    {
        Log.Trace("[MainControl] AddEventNotice()");
        EventNotices.Push(action);
    }

    public static void ShowNotice() => Drain(Notices, nameof(ShowNotice));

    public static bool HasEventNotice => EventNotices.Count > 0;

    public static void ShowEventNotice() => Drain(EventNotices, nameof(ShowEventNotice));

    /// <summary>Last in, first out: the popup of the first one ends on top. One that adds another leaves the oldest for next time.</summary>
    private static void Drain(Stack<Action> notices, string operation)
    {
        Log.Trace($"[MainControl] {operation}() notice Count : {notices.Count}");
        for (var left = notices.Count; left > 0; left--)
            notices.Pop()();
    }

    public static void UpdateRewardNotice() =>
        Screen?.UpdateReward(UserInfo.Instance.TrophyRewardUpdateds.Exists(static road => road.Updated == 1));

    public static void UpdateRewardNotice(BattlePassTypeForTrophyReward rewardType, bool isNotice)
    {
        var roads = UserInfo.Instance.TrophyRewardUpdateds;
        var road = roads.Find(known => known.TrophyType == rewardType);
        if (road is null)
            roads.Add(road = new TrophyRewardUpdated { TrophyType = rewardType });
        road.Updated = isNotice ? 1 : 0;
        UpdateRewardNotice();
    }

    /// <summary>The currencies of the player have changed. Whatever screen shows them follows.</summary>
    public static void RefreshProperty() => Refresh<PropertyUI>(static property => property.Refresh());

    /// <summary>The player's heroes, clan or name have changed.</summary>
    public static void RefreshUserInformation()
    {
        Refresh<UserInformationUI>(static information => information.Refresh());
        DeckControl.RefreshHeroes();
    }

    /// <summary>The mailbox, the quests or the offers of the day have changed. Whatever screen has buttons for them follows.</summary>
    public static void RefreshNotices() => Refresh<IHasNotices>(static screen =>
    {
        if (screen.IsRegistered) // the others wait in the pool, and look when they open
            screen.UpdateNotices();
    });

    /// <summary>The player has joined or left a clan.</summary>
    public static void RefreshClan() => Refresh<MainClanUI>(static clan => clan.Refresh());

    /// <summary>There is a match today.</summary>
    public static void RefreshTournament() => Refresh<TournamentUI>(static tournament => tournament.Refresh());

    private static void Refresh<TPart>(Action<TPart> refresh)
    {
        foreach (var part in Game.Current.Root.Descendants().OfType<TPart>().ToList()) // a screen may change while it is refreshed
            refresh(part);
    }

    public static string ParseProperty(int value) => value.ToString("#,0", CultureInfo.InvariantCulture);

    public static float ParseGraphAmount(int current, int max) => (float)current / max;

    public static bool IsAnimatorPlay(Animator animator, string name) =>
        animator.Current is { NormalizedTime: < 1 } state && state.Name == name;
}
