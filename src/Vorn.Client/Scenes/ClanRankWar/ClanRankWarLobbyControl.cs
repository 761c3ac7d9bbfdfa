/*
 * Plugs the ranking war into the lobby that WarLobbyControl provides. Each overridden request asks
 * the server and turns the answer into the type shared by the wars, with null where there is
 * nothing to go on with.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A match of the ranking war's bracket, fought like a clan war.</summary>
public sealed class ClanRankWarLobbyControl : WarLobbyControl
{
    public static ClanRankWarLobbyControl Instance { get; private set; } = new();

    public override Message Title => Message.ClanMainRankWar;

    protected override SceneType Scene => SceneType.ClanRankWarLobbyScene;

    private static string ClanName => UserInfo.Instance.ClanData?.Name ?? "";

    /// <summary>
    /// Replaces the whole object, so whatever state it held is dropped at once. Read Instance anew
    /// after this, since a kept reference still points to the old one.
    /// </summary>
    public static void Reset() => Instance = new();

    protected override async Task<WarSight?> MatchMemberDataAsync()
    {
        var match = await Servers.Ask(new LoadClanRankingWarMatchClanMember(ClanName), static _ => TellUntitled(Message.ClanRankWarNextNotice, BackToMain));
        // There are two ways to have no match. A refusal is told by the callback above and leaves
        // match null, which this pattern doesn't fit, so the notice isn't given twice. An answer
        // without opponents is told here.
        if (match is { OpponentDeckData.Count: 0 })
            Prompts.Tell(Message.ClanRankWarNextNotice, BackToMain);
        return match is null or { OpponentDeckData.Count: 0 }
            ? null
            : new WarSight(
                new WarSide(match.MyClanMatchData, match.MyClanLevel, match.MyClanMarkIndex),
                new WarSide(match.OpponentMatchData, match.OpponentClanLevel, match.OpponentClanMarkIndex), match.OpponentDeckData, match.Point);
    }

    protected override async Task<List<ClanWarUserData>?> ClanMemberContributionDataAsync() =>
        (await Servers.Ask(new LoadClanRankingWarClanMembersPoint(ClanName), Contributions))?.ClanMemberPoints;

    protected override async Task<(int RandomSeed, long MatchId)?> AskChallengeAsync(string nickname, Action<ICommonResponse> tellRefusal) =>
        await Servers.Ask(new ChallengeClanRankingWar(nickname), refused => tellRefusal(refused)) is { } match
            ? (match.RandomSeed, match.ClanWarMatchId)
            : null;

    protected override async Task<WarReport?> FinishAsync(DeckMatch match)
    {
        FinishClanRankingWarResponse? refused = null;
        // A refusal is kept and stands in for the missing answer, because its reason, deck data
        // and points go into the report as well. Null is left only if neither came.
        var answer = await Servers.AskBeside(new FinishClanRankingWar(match.Id, match.Result, match.BattleEvents), reason => refused = reason) ?? refused;
        return answer is null ? null : new WarReport(answer.Reason, answer.ChangedOpponentDeckData, answer.ChangedPoint);
    }
}
