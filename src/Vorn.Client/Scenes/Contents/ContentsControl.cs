/*
 * Keeps the chosen mode as static state and leads from the lobby, a shared code or an interrupted
 * game into a match. Choose sets Mode and GameMode as a pair, and the methods for entering a mode
 * then open ContentsUI on it. Replies from the match server are handled only while the pump runs,
 * a coroutine that executes the queued messages once a frame. Joining through a chat code and
 * reconnecting start it themselves; QuickPlay and joining by a bare code count on the open screen
 * having done so. The two methods that buy entries stand apart and only update the player's
 * resources.
 */
using System.Collections;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The modes that are played through the match server: entering them, joining others, coming back into a running game.</summary>
public static class ContentsControl
{
    /// <summary>What the player has picked. The numbers differ from those of <see cref="Protocol.GameWebAndClient.GameMode"/>.</summary>
    public enum Contents { None, Arena, Golem, Scarecrow, Dragon, Labyrinth, ClanDungeon }

    /// <summary>
    /// Changed only by Choose and Reset, each time along with GameMode, so that the two don't drift
    /// apart.
    /// </summary>
    public static Contents Mode { get; private set; }

    /// <summary>The boss dungeon of the day.</summary>
    public static Contents DailyMode { get; private set; }

    /// <summary>What the servers call <see cref="Mode"/>.</summary>
    public static GameMode GameMode { get; private set; }

    public static OpenScreen<ContentsUI> ContentsUI { get; } = new();

    /// <summary>The countdowns on the lobby's buttons.</summary>
    public static JinterCoroutine? DungeonCoroutine { get; set; }

    public static JinterCoroutine? LabyrinthCoroutine { get; set; }

    /// <summary>Hands the messages of the servers to the client, once a frame, while somebody waits for them.</summary>
    public static JinterCoroutiner? ThreadMessageCoroutine { get; private set; }

    /// <summary>Of the party that was shown last.</summary>
    public static int Code { get; set; }

    private static NetworkClientModule Network => NetworkClientModule.Instance;

    private static UserInfo User => UserInfo.Instance;

    public static void Reset()
    {
        // Disposed of directly and not through StopPump, so a loading screen that is showing stays
        // as it is.
        ThreadMessageCoroutine?.Dispose();
        ThreadMessageCoroutine = null;
        DungeonCoroutine?.Stop();
        LabyrinthCoroutine?.Stop();
        DungeonCoroutine = LabyrinthCoroutine = null;
        Mode = DailyMode = Contents.None;
        GameMode = default;
        Code = 0;
    }

    public static void SetDailyMode(GameMode dungeonOfToday)
    {
        // A mode that is none of the three bosses gives None and a warning in the log.
        DailyMode = dungeonOfToday switch
        {
            GameMode.PVEScarecrow => Contents.Scarecrow,
            GameMode.PVEDragon => Contents.Dragon,
            GameMode.PVEGolem => Contents.Golem,
            _ => Contents.None,
        };
        if (DailyMode == Contents.None)
            Log.Warn($"[UserInfo] SetUser() Error : {dungeonOfToday}");
    }

    // Entering a mode

    public static void Arena()
    {
        Log.Trace("[ContentsControl] Arena()");
        AppsFlyerManager.SendEvent(EventType.Main_Arena);
        Enter(Contents.Arena);
    }

    public static void Dungeon()
    {
        Log.Trace("[ContentsControl] Dungeon()");
        // Chosen before the event is sent, because the event carries the name of Mode. Enter
        // chooses the same mode again, which changes nothing.
        Choose(DailyMode);
        AppsFlyerManager.SendEvent(EventType.Main_Dungeon, Mode.ToString());
        Enter(Mode);
    }

    public static void Labyrinth()
    {
        Log.Trace("[ContentsControl] Labyrinth()");
        AppsFlyerManager.SendEvent(EventType.Main_Labyrinth);
        Enter(Contents.Labyrinth);
    }

    public static void ClanDungeon()
    {
        Log.Trace("[ContentsControl] ClanDungeon()");
        Enter(Contents.ClanDungeon);
    }

    private static void Enter(Contents mode)
    {
        Choose(mode);
        OpenScreen();
    }

    private static void OpenScreen()
    {
        // The old screen goes first: DisposeUI of ContentsUI stops the pump and Setup starts it,
        // so in the other order the new screen could lose its pump.
        ContentsUI.Close();
        // Qualified, because within this class the bare name means the property and not the type.
        ContentsUI.Current = Client.ContentsUI.Instantiate();
        ContentsUI.Current.Setup();
    }

    /// <summary>
    /// Sets both the client's and the servers' name for the mode; None leaves both as they were.
    /// </summary>
    private static void Choose(Contents mode)
    {
        if (mode == Contents.None)
            return; // there is no dungeon today

        Mode = mode;
        // The last arm serves Arena. A value newly added to Contents would also be sent as PVP
        // until it gets an arm of its own.
        GameMode = mode switch
        {
            Contents.Golem => GameMode.PVEGolem,
            Contents.Scarecrow => GameMode.PVEScarecrow,
            Contents.Dragon => GameMode.PVEDragon,
            Contents.Labyrinth => GameMode.PVE,
            Contents.ClanDungeon => GameMode.PVEClanDungeon,
            _ => GameMode.PVP,
        };
    }

    public static string GetTitle() => GetTitle(Mode);

    public static string GetTitle(Contents mode) => mode switch
    {
        Contents.Arena => StringsHelper.GetMessage(Message.Arena),
        Contents.Golem => StringsHelper.GetMessage(Message.Golem),
        Contents.Scarecrow => StringsHelper.GetMessage(Message.Scarecrow),
        Contents.Dragon => StringsHelper.GetMessage(Message.Dragon),
        Contents.Labyrinth => StringsHelper.GetMessage(Message.Labyrinth),
        Contents.ClanDungeon => StringsHelper.GetMessage(Message.ClanMainClanDungeon),
        _ => "",
    };

    /// <summary>
    /// Unlike GetTitle, which quietly gives an empty text for None, this also logs an error.
    /// </summary>
    public static string GetSelectMessage()
    {
        switch (Mode)
        {
            case Contents.Arena:
                return StringsHelper.GetMessage(Message.ArenaSelect);
            case Contents.Golem:
                return StringsHelper.GetMessage(Message.GolemSelect);
            case Contents.Scarecrow:
                return StringsHelper.GetMessage(Message.ScarecrowSelect);
            case Contents.Dragon:
                return StringsHelper.GetMessage(Message.DragonSelect);
            case Contents.Labyrinth:
                return StringsHelper.GetMessage(Message.LabyrinthSelect);
            case Contents.ClanDungeon:
                return StringsHelper.GetMessage(Message.ClanDungeonSelect);
            default:
                Log.Error($"cannot verify current mode {Mode}");
                return "";
        }
    }

    // The match server

    public static void QuickPlay()
    {
        // Not awaited: the outcome arrives later through the pump, which has to be running by
        // then.
        _ = Network.ConnectMatchServerAndDoJob(MatchServerJobType.SearchGame, User.MatchServerAddress, GameMode);
        JinterUIManager.ShowLoading(Loading.LoadingType.Match);
    }

    /// <param name="chatType">Under which the code was shared; it tells the mode.</param>
    public static void SetJoinTheGame(ChatType chatType, int code)
    {
        // Has to come before the join, which sends GameMode. A dungeon code doesn't say which boss
        // it is for, so today's is taken: if that is Dragon, the join goes out as PVEDragon.
        Choose(chatType switch
        {
            ChatType.PvpCode => Contents.Arena,
            ChatType.LabyrinthCode => Contents.Labyrinth,
            ChatType.DungeonCode => DailyMode,
            ChatType.ClanDungeonCode => Contents.ClanDungeon,
            _ => Contents.None,
        });
        // Whoever comes from the chat may have no ContentsUI open, whose Setup would otherwise
        // start the pump. This also subscribes ShowTeam, which opens the screen once the team is
        // joined.
        StartPump();
        SetJoinTheGame(code);
    }

    /// <summary>The team takes the place of the chat. Who comes from there has no board yet.</summary>
    private static void ShowTeam()
    {
        // A chat in which the player is still writing stays open.
        if (ChatControl.ChatUI.Current is { IsWriting: false } chat)
            chat.Close();
        if (!ContentsUI.IsOpen)
            OpenScreen();
    }

    public static void SetJoinTheGame(int code)
    {
        // The code is set first, because the job that joins is given only the address and the
        // mode.
        Network.SetMatchServerTeamCode(code);
        _ = Network.ConnectMatchServerAndDoJob(MatchServerJobType.JoinTeamByCode, User.MatchServerAddress, GameMode);
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
    }

    /// <summary>A game that still runs takes the player back; so does one that was found in the moment in which the player left the search.</summary>
    public static void TryReconnectGame()
    {
        if (User.GameToReconnectInfo is not { } game)
        {
            // No game is stored, yet one is being entered: it's enough to keep the messages
            // flowing and to show that something is loading.
            if (!Network.IsEnteringGame)
                return;

            StartPump();
            JinterUIManager.ShowLoading(Loading.LoadingType.Network);
            return;
        }

        // A pump that already runs is kept, not replaced.
        if (ThreadMessageCoroutine is null)
            StartPump();
        // With 40 seconds left the tournament's loading screen is shown; at zero or later it is
        // the ordinary one.
        var isEarly = game.IsTournament && TournamentControl.TimeToMatch > TimeSpan.Zero; // back in the last minute before the match
        JinterUIManager.ShowLoading(isEarly ? Loading.LoadingType.Tournament : Loading.LoadingType.Network);
        // In a tournament the player joins under the nickname with a suffix, so the plain name
        // would not match here.
        var nickname = User.LocalUserData.NickName + (game.IsTournament ? Consts.TournamentNicknameSuffix : "");
        // On success the pump and the loading screen are left running for the messages that
        // follow.
        if (Network.ReconnectGameServerAndJoinGame(nickname, game.OneTimeToken, game.GameServerIp, game.GameMode, game.GameId))
            return;

        // Nobody will answer: the lobby goes on without that game.
        User.RemoveGameToReconnectionInfo();
        // Also takes away the loading screen that was shown above.
        StopPump();
    }

    public static void StartPump()
    {
        // Removing before adding keeps a single subscription however often the pump is started;
        // otherwise ShowTeam would run several times for one team.
        Network.OnJoinedTeam -= ShowTeam;
        Network.OnJoinedTeam += ShowTeam;
        // Only one pump may run, or the queue would be worked off more than once a frame.
        ThreadMessageCoroutine?.Dispose();
        // Stored before it is started, so that a message handled during Start finds this coroutine
        // when it calls StopPump.
        ThreadMessageCoroutine = JinterCoroutiner.CreateCoroutine(ThreadSafeMessageExecutorStart());
        ThreadMessageCoroutine.Start(true); // its first messages may start or stop the pump themselves
    }

    public static void StopPump()
    {
        // Without a pump the loading screen isn't touched, as it may belong to something else.
        if (ThreadMessageCoroutine is null)
            return;

        ThreadMessageCoroutine.Dispose();
        ThreadMessageCoroutine = null;
        JinterUIManager.HideLoading();
    }

    public static IEnumerator ThreadSafeMessageExecutorStart()
    {
        // Never ends by itself; disposing of the coroutine is what stops it.
        while (true)
        {
            ThreadSafeMessageExecutor.Run();
            yield return null;
        }
    }

    // More entries for gems; the server decides the price and the new count

    public static async void ChargeDungeonCountAsync(Action completion)
    {
        // Without an answer the method ends here: nothing is changed and completion isn't called.
        // A refusal is told to the player by TellReason.
        if (await Servers.Ask(new RefillPveDungeonCardChance(), static refused => TellReason(refused, nameof(ChargeDungeonCountAsync))) is not { } answer)
            return;

        Log.Trace($"[ContentsControl] ChargeDungeonCountAsync() request : {answer.Ok}");
        // Taken from the answer and not counted up here, so the client shows what the server
        // holds.
        User.UserResourceData.PveDungeonCardChance = answer.PveDungeonCardChance;
        EndCharge(answer.CurrentCash, completion);
    }

    public static async void ChargeLabyrinthCountAsync(Action completion)
    {
        // The same course as for the dungeon, but with the labyrinth's own request and counter.
        if (await Servers.Ask(new RefillPveCardChance(), static refused => TellReason(refused, nameof(ChargeLabyrinthCountAsync))) is not { } answer)
            return;

        Log.Trace($"[ContentsControl] ChargeLabyrinthCountAsync() request : {answer.Ok}");
        User.UserResourceData.PveCardChance = answer.PveCardChance;
        EndCharge(answer.CurrentCash, completion);
    }

    /// <summary>
    /// The name of the calling method is passed in for the log only. A refusal without a reason is
    /// told as an empty text.
    /// </summary>
    private static void TellReason(ICommonResponse refused, string operation)
    {
        Log.Info($"[ContentsControl] {operation}() request : {refused.Ok} reason : {refused.FailReason}");
        Prompts.Tell(refused.FailReason ?? "");
    }

    private static void EndCharge(int cash, Action completion)
    {
        // The order matters: cash is stored before the display is refreshed, and completion comes
        // last, so that the caller finds both the new count and the new cash.
        User.UserResourceData.Cash = cash;
        MainControl.RefreshProperty();
        completion();
    }
}
