using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Engine.Motion;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One clan of a war, as its banner tells of it.</summary>
public sealed record WarSide(ClanMatchInfoData Clan, int Level, int MarkIndex);

/// <summary>A war as a member of one of the clans sees it.</summary>
/// <param name="Opponents">Whose decks can be attacked, or were.</param>
/// <param name="Point">What the player has won.</param>
public sealed record WarSight(WarSide Own, WarSide Other, List<ClanWarUserData> Opponents, int Point);

/// <summary>
/// A war in which the members of two clans attack each other's stored decks. There are two kinds, which differ in what the
/// server is asked and in how they are entered.
/// </summary>
public abstract class WarLobbyControl
{
    /// <summary>The banners come first, and whoever clicked the result away twice hasn't answered the notice with it.</summary>
    private const float SecondsBeforeNotice = 0.6f;

    /// <summary>How a refusal of the members' points is told, in both kinds.</summary>
    protected const string Contributions = "[ClanWarControl] MatchMemberDataAsync() response : ";

    private readonly Stack<Action> notice = new();
    private Task report = Task.CompletedTask;

    public OpenScreen<WarLobbyUI> LobbyUI { get; } = new();

    /// <summary>Contributions, rewards or the war before, over the lobby.</summary>
    public OpenScreen Window { get; } = new();

    public abstract Message Title { get; }

    protected abstract SceneType Scene { get; }

    /// <summary>The way in has loaded the decks already.</summary>
    protected virtual bool HasJustEntered => false;

    // What the server is asked

    /// <returns>Null when the player can't stay: they know why.</returns>
    protected abstract Task<WarSight?> MatchMemberDataAsync();

    protected abstract Task<List<ClanWarUserData>?> ClanMemberContributionDataAsync();

    protected abstract Task<(int RandomSeed, long MatchId)?> AskChallengeAsync(string nickname, Action<ICommonResponse> tellRefusal);

    /// <returns>Null when no answer came.</returns>
    protected abstract Task<WarReport?> FinishAsync(DeckMatch match);

    protected static void TellUntitled(Message message, Action? onClosed = null) => JinterUIManager.ShowAlert("", StringsHelper.GetMessage(message), onClosed);

    protected static void BackToMain() => JinterSceneManager.LoadSceneAsync(SceneType.MainScene);

    // The lobby

    /// <summary>The scene is there. Decks, opponents and points may all have changed since the last time.</summary>
    public async void ShowLobby(WarLobbyUI lobby)
    {
        LobbyUI.Current = lobby;
        lobby.Setup(this);
        if (!report.IsCompleted)
        {
            JinterUIManager.ShowLoading(Loading.LoadingType.Network);
            await report; // the list has to know how the last battle ended
            JinterUIManager.HideLoading();
        }

        var isLoaded = HasJustEntered || await OneRoundBattleManager.Instance.LoadDeckAsync();
        if (LobbyUI.Current != lobby)
            return;

        if (!isLoaded)
        {
            BackToMain();
            return;
        }

        lobby.SetDeckData();
        if (OneRoundBattleManager.Instance.TakeLeftBattle() is { } left)
            AddNotice(() => LeftBattle.Tell(left));
        await RefreshAsync();
        lobby.Play(Clip.Sequence(Clip.Wait(SecondsBeforeNotice), Clip.Call(() =>
        {
            if (LobbyUI.Current == lobby)
                ShowNotice();
        })), unscaled: true);
    }

    /// <returns>False when the player can't stay, or has gone.</returns>
    private async Task<bool> RefreshAsync()
    {
        var lobby = LobbyUI.Current;
        if (await MatchMemberDataAsync() is not { } sight || lobby is null || LobbyUI.Current != lobby)
            return false;

        lobby.Show(sight);
        return true;
    }

    public async void OpenContributions()
    {
        if (await ClanMemberContributionDataAsync() is { } members && LobbyUI.IsOpen)
            Open<ClanWarLobbyContributionUI>().Setup([.. members.OrderByDescending(static member => member.Point)]);
    }

    /// <summary>A window over the lobby, in place of the one before.</summary>
    protected T Open<T>() where T : UIItem
    {
        Window.Close();
        var window = JinterUIManager.ShowPopup<T>();
        Window.Current = window;
        return window;
    }

    public void Dispose()
    {
        Window.Close();
        LobbyUI.Close();
    }

    // A battle

    public async void ChallengeAsync(ClanWarUserData opponent)
    {
        if (!LobbyUI.IsOpen)
            return;

        var reason = "";
        if (await AskChallengeAsync(opponent.Nickname, refused => reason = refused.FailReason ?? "") is not var (randomSeed, matchId))
        {
            // Somebody else may have been faster, or another war has begun at midnight.
            if (await RefreshAsync())
            {
                ShowNotice();
                if (reason.Length > 0)
                    Prompts.Tell(reason);
            }

            return;
        }

        Dispose(); // a second challenge would end the first one
        OneRoundBattleManager.Instance.StartBattle(opponent, matchId, randomSeed, Scene, match => report = ReportAsync(match));
    }

    private async Task ReportAsync(DeckMatch match)
    {
        if (await FinishAsync(match) is not { } answer)
            return;

        switch (answer.Reason)
        {
            case FinishClanWarFailReason.IsClosed:
                AddNotice(static () => TellUntitled(Message.ClanWarErrorNoticeTimeOver));
                break;
            case FinishClanWarFailReason.Desync:
                AddNotice(static () => TellUntitled(Message.ClanWarErrorNoticeSync));
                break;
            default:
                AddNotice(answer.Opponent.State, answer.Point);
                break;
        }
    }

    // What the player is told in the lobby, after the battle scene has gone

    public bool HasNotice => notice.Count > 0;

    public void AddNotice(Action action) => notice.Push(action);

    public void AddNotice(BattleResult battleResult, int point) => notice.Push(() =>
    {
        if (GetNoticeText(battleResult, point) is { } text)
            JinterUIManager.ShowAlert(StringsHelper.GetMessage(Title), text);
    });

    /// <summary>Null when there is nothing to tell.</summary>
    public static string? GetNoticeText(BattleResult battleResult, int point)
    {
        var contribution = StringsHelper.GetMessage(Message.ClanWarContributionLabel);
        return battleResult switch
        {
            BattleResult.Win when point > Consts.PointsOfCleanSweep =>
                $"{Say(Message.ClanWarResultPopupWin)}\n{contribution} +{point - Consts.PointsOfCleanSweep}\n{Say(Message.ClanWarResultPopupAllWinBonusPoint)} +{Consts.PointsOfCleanSweep}",
            BattleResult.Win => $"{Say(Message.ClanWarResultPopupWin)}\n{contribution} +{point}",
            BattleResult.Lose => $"{Say(Message.ClanWarResultPopupLose)}\n{contribution} {point}",
            BattleResult.Draw => $"{Say(Message.ClanWarResultPopupDraw)}\n{contribution} +{point}",
            _ => null,
        };

        static string Say(Message message) => StringsHelper.GetMessage(message);
    }

    /// <summary>Last in, first out. What is added meanwhile waits for the next time.</summary>
    public void ShowNotice()
    {
        var waiting = notice.ToArray();
        notice.Clear();
        foreach (var tell in waiting)
            tell();
    }
}

/// <summary>What the server says to the end of a battle.</summary>
/// <param name="Opponent">With the result that stands against them now.</param>
public sealed record WarReport(FinishClanWarFailReason Reason, ClanWarUserData Opponent, int Point);
