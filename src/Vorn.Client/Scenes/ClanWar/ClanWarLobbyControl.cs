/*
 * Supplies the daily clan war with its way in and its questions to the server, while
 * WarLobbyControl runs the lobby and the battles. Enter checks the conditions, stores the pairing
 * in matchData and loads the scene. The lobby then calls MatchMemberDataAsync, which uses up that
 * pairing and adds the opponents' decks; later refreshes find none stored and ask again. The
 * overrides for challenge, finish and contributions turn the server's answers into what the base
 * class works with.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The clan war of a day: the server sets two clans against each other, and each member's points count for the clan.</summary>
public sealed class ClanWarLobbyControl : WarLobbyControl
{
    /// <summary>The pairing that the entry has asked for, so that the lobby needn't ask again.</summary>
    private LoadClanWarMatchClanResponse? matchData;

    public static ClanWarLobbyControl Instance { get; private set; } = new();

    public override Message Title => Message.ClanMainClanWar;

    protected override SceneType Scene => SceneType.ClanWarLobbyScene;

    /// <summary>
    /// True from Enter until the first MatchMemberDataAsync takes the pairing. ShowLobby reads it
    /// before that call and then skips loading the decks, which Enter has done.
    /// </summary>
    protected override bool HasJustEntered => matchData is not null;

    private static string ClanName => UserInfo.Instance.ClanData?.Name ?? "";

    /// <summary>
    /// A new instance drops all state at once: a stored pairing as well as notices that still wait
    /// to be shown.
    /// </summary>
    public static void Reset() => Instance = new();

    /// <summary>From the lobby's clan side.</summary>
    public async void Enter()
    {
        SoundManager.PlayClickLevel1();
        // What is known locally is checked first. After that each && stops at the first step that
        // fails, so the decks are loaded only for a player who has an opponent. With exactly one
        // hour left until the reset it is already too late.
        if (UserInfo.Instance.ClanData is null)
            Prompts.Tell(Message.ClanDungeonEnterClanMember);
        else if (TimeControl.GetContentsResetSeconds() <= TimeControl.HOUR)
            Prompts.Tell(Message.ClanWarErrorNoticeTimeOver);
        else if (await HasEnoughMembersAsync() && await MatchClanDataAsync() is { } match && await OneRoundBattleManager.Instance.LoadDeckAsync())
            Enter(match);
    }

    private void Enter(LoadClanWarMatchClanResponse match)
    {
        // Has to be set before the scene loads, because the lobby reads it as soon as it is shown.
        matchData = match;
        JinterSceneManager.LoadSceneAsync(SceneType.ClanWarLobbyScene);
    }

    private static async Task<bool> HasEnoughMembersAsync()
    {
        if (await Servers.Ask(new LoadClanInfo(ClanName), "[ClanControl] LoadClanInformationAsync() response : ") is not { } clan)
            return false;
        if (clan.ClanData.Item1.Count >= Consts.LeastMembersForWar)
            return true;

        JinterUIManager.ShowAlert("", StringsHelper.GetMessage(Message.ClanWarNotice, Consts.LeastMembersForWar));
        return false;
    }

    /// <returns>Null as well when the clan has no opponent today.</returns>
    private async Task<LoadClanWarMatchClanResponse?> MatchClanDataAsync(Action? onRefused = null)
    {
        // A refusal without an opponent gets the notice about the next war; any other is told with
        // its own reason.
        var match = await Servers.Ask(new LoadClanWarMatchClan(ClanName), refused =>
        {
            if (refused.OpponentClanInfoData is null)
                TellUntitled(Message.ClanWarNextNotice, onRefused);
            else
                Prompts.TellRefusal("[ClanWarControl] MatchClanDataAsync() response : ", refused);
        });
        // Done before the check for an opponent, so that the result is kept even if this method
        // returns null. It goes onto the notice stack, which ShowNotice empties in the lobby.
        if (match?.ClanWarResultData is { } before)
            AddNotice(() => Open<ClanWarResultUI>().Setup(before)); // it comes only once, and waits for whoever can't enter now
        // Also true when match is null: the refusal has been told above, and null goes back
        // without a second message.
        if (match is not { OpponentClanInfoData: null })
            return match;

        TellUntitled(Message.ClanWarNextNotice, onRefused);
        return null;
    }

    protected override async Task<WarSight?> MatchMemberDataAsync()
    {
        var match = matchData ?? await MatchClanDataAsync(BackToMain);
        // The pairing serves only once. If it stayed, each refresh after a battle would show the
        // old points of the clans.
        matchData = null;
        if (match is null)
            return null;

        var members = await Servers.Ask(new LoadClanWarMatchMember(), static _ => TellUntitled(Message.ClanWarNextNotice, BackToMain));
        if (members is { OpponentDeckData.Count: 0 })
            Prompts.Tell(Message.ClanWarNextNotice, BackToMain);
        // The opponent can't be null here: a stored pairing and a fresh one both come from
        // MatchClanDataAsync, which returns null when there is none.
        return members is null or { OpponentDeckData.Count: 0 }
            ? null
            : new WarSight(
                new WarSide(match.MyClanInfoData, match.MyClanLevel, match.MyClanMarkIndex),
                new WarSide(match.OpponentClanInfoData!, match.OpponentClanLevel, match.OpponentClanMarkIndex), members.OpponentDeckData, members.CurrentPoint);
    }

    protected override async Task<List<ClanWarUserData>?> ClanMemberContributionDataAsync() =>
        (await Servers.Ask(new LoadClanWarMembersPoint(ClanName), Contributions))?.ClanMemberPoints;

    protected override async Task<(int RandomSeed, long MatchId)?> AskChallengeAsync(string nickname, Action<ICommonResponse> tellRefusal) =>
        await Servers.Ask(new ChallengeClanWar(nickname), refused => tellRefusal(refused)) is { } match ? (match.RandomSeed, match.ClanWarMatchId) : null;

    protected override async Task<WarReport?> FinishAsync(DeckMatch match)
    {
        FinishClanWarResponse? refused = null;
        // A refusal is an answer too, since it carries the reason from which the base class picks
        // its notice. Only when neither an answer nor a refusal has come is the report null.
        var answer = await Servers.AskBeside(new FinishClanWar(match.Id, match.Result, match.BattleEvents), reason => refused = reason) ?? refused;
        return answer is null ? null : new WarReport(answer.Reason, answer.ChangedOpponentDeckData, answer.ChangedPoint);
    }

    public void OpenRewards() => Open<ClanWarRewardUI>().Setup();
}
