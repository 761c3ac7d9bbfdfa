using GameContents.StoredDecks;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Somebody whose deck can be fought at any time.</summary>
public sealed record SoloArenaOpponent(SoloArenaUserData User, List<AutoSettingCharacterData> Deck);

/// <summary>Duels against the stored decks of players near the player's own rank. From a battle, the items and the decks one comes back here.</summary>
public static class SoloArenaControl
{
    /// <summary>False when the server has seen another battle than this client.</summary>
    private static Task<bool> report = Task.FromResult(true);

    public static OpenScreen<SoloArenaUI> SoloArenaUI { get; } = new();

    public static OpenScreen<SoloArenaOpponentListUI> SoloArenaOpponentListUI { get; } = new();

    public static void Reset() => report = Task.FromResult(true);

    public static async void Open()
    {
        if (!report.IsCompleted)
        {
            JinterUIManager.ShowLoading(Loading.LoadingType.Network);
            await report; // the rank depends on it
            JinterUIManager.HideLoading();
        }

        if (!report.Result)
            Prompts.Tell(Message.ClanWarErrorNoticeSync);
        report = Task.FromResult(true);
        if (!await OneRoundBattleManager.Instance.LoadDeckAsync() || JinterSceneManager.CurrentSceneType != SceneType.MainScene || SoloArenaUI.IsOpen)
            return;

        var screen = JinterUIManager.AddAbsoluteUI<SoloArenaUI>();
        SoloArenaUI.Current = screen;
        screen.Setup();
        AdminControl.AdminPage.Close(); // where administrators come from
        if (OneRoundBattleManager.Instance.TakeLeftBattle() is { } left)
            LeftBattle.Tell(left);
    }

    /// <summary>The player goes on from here to another scene, and comes back through the lobby.</summary>
    public static void ReturnLater() => MainControl.AddNotice(Open);

    public static void SetUpItems(bool isOffense) => AutoSettingArenaProcessor.Start(isOffense, static () =>
    {
        ReturnLater();
        JinterSceneManager.LoadSceneAsync(SceneType.MainScene);
    });

    public static async void OpenOpponents()
    {
        if (await GetOpponentsAsync() is not { } opponents || !SoloArenaUI.IsOpen || SoloArenaOpponentListUI.IsOpen)
            return;

        var screen = JinterUIManager.AddAbsoluteUI<SoloArenaOpponentListUI>();
        SoloArenaOpponentListUI.Current = screen;
        screen.Setup(opponents);
    }

    public static async void RefreshOpponents()
    {
        if (await GetOpponentsAsync() is { } opponents)
            SoloArenaOpponentListUI.Current?.RefreshOpponents(opponents);
    }

    private static async Task<List<SoloArenaOpponent>?> GetOpponentsAsync()
    {
        if (await Servers.Ask(new RequestSoloArenaOpponents(), "[SoloArenaControl] GetOpponentsAsync() response : ") is not { } answer)
            return null;

        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
        var opponents = new List<SoloArenaOpponent>();
        foreach (var user in answer.SoloArenaUserDatas)
        {
            if (await Servers.AskQuietly(new RequestSoloArenaOpponentDeck(user.Nickname)) is not { } answered)
                continue; // the others can be fought all the same

            if (answered.Deck.Count == StoredDeck.Heroes)
                opponents.Add(new SoloArenaOpponent(user, answered.Deck));
            else
                Log.Error($"invalid deck count. {answered.Deck.Count}");
        }

        JinterUIManager.HideLoading();
        return opponents;
    }

    public static async void Challenge(SoloArenaOpponent opponent)
    {
        if (!SoloArenaOpponentListUI.IsOpen)
            return;

        // The list may be older than the deck, and than the name.
        const string Operation = "[SoloArenaControl] Challenge() response : ";
        if (await Servers.Ask(new RequestSoloArenaOpponentDeck(opponent.User.Nickname), Operation) is not { } current
            || await Servers.Ask(new ChallengeSoloArena(opponent.User.Nickname), Operation) is not { } match)
        {
            RefreshOpponents();
            return;
        }

        SoloArenaOpponentListUI.Close();
        SoloArenaUI.Close();
        ReturnLater();
        var fighter = new ClanWarUserData { Nickname = current.UserData.Nickname, AccountLevel = current.UserData.AccountLevel, Deck = current.Deck };
        OneRoundBattleManager.Instance.StartBattle(
            fighter, match.SoloArenaMatchId, match.RandomSeed, SceneType.MainScene, static fought => report = RequestFinishSoloArena(fought));
    }

    /// <returns>Whether the server agrees. One that knows nothing of the battle any more has told its end already.</returns>
    private static async Task<bool> RequestFinishSoloArena(DeckMatch match)
    {
        var hasWon = match.Result == BattleResult.Win;
        return await Servers.AskBeside(new FinishSoloArena(match.Id, hasWon), static _ => { }) is not { } answer || answer.MatchRecord.Winner.Inc > 0 == hasWon;
    }
}
