/*
 * Answers the web requests of a player about the war the player's clan fights today. FindWar leads
 * from player to clan to war, and SeenBy then splits the war into the player's own side and the
 * other one, from which the answers are filled. A fight takes two requests: ChallengeClanWar
 * leaves a begun fight on the player and sends its id and seed, and FinishClanWar ends it by that
 * id. The result of an ended war travels separately, with the answer to LoadClanWarMatchClan.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Wars;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Wars;

internal sealed class ClanWarHandler(ClanWars wars, WarField battlefield, ClanRegister register) :
    IHandler<LoadClanWarMatchClan, LoadClanWarMatchClanResponse>,
    IHandler<LoadClanWarMatchMember, LoadClanWarMatchMemberResponse>,
    IHandler<LoadClanWarMembersPoint, LoadClanWarMembersPointResponse>,
    IHandler<LoadClanWarResult, LoadClanWarResultResponse>,
    IHandler<ChallengeClanWar, ChallengeClanWarResponse>,
    IHandler<FinishClanWar, FinishClanWarResponse>
{
    public LoadClanWarMatchClanResponse Handle(Player player, LoadClanWarMatchClan request)
    {
        // Leaves before TakeResult, so a player without a clan doesn't use up the news of an ended
        // war.
        if (register.Of(player) is not { } clan)
            return new() { FailReason = FailReasons.NotAllowed, OpponentClanInfoData = null };

        // Taken before today's war is looked for: the result of the last war arrives even when
        // there is no new one, and the answer is then Ok without any clan data.
        var answer = new LoadClanWarMatchClanResponse { Ok = true, ClanWarResultData = TakeResult(player) };
        if (FindWar(player) is not var (_, war))
            return answer;

        var (own, other) = war.SeenBy(clan.Name);
        (answer.MyClanInfoData, answer.MyClanLevel, answer.MyClanMarkIndex) = (WarField.Show(war, own.ClanName), own.Level, own.MarkIndex);
        (answer.OpponentClanInfoData, answer.OpponentClanLevel, answer.OpponentClanMarkIndex) = (WarField.Show(war, other.ClanName), other.Level, other.MarkIndex);
        return answer;
    }

    public LoadClanWarMatchMemberResponse Handle(Player player, LoadClanWarMatchMember request)
    {
        if (FindWar(player) is not var (_, war))
            return new() { FailReason = FailReasons.NoOpponent };

        var (own, other) = war.SeenBy(player.ClanName);
        // A player who is not listed on the own side, so that Find gives null, has 0 points.
        return new()
        {
            Ok = true,
            OpponentDeckData = WarField.ShowTargets(other),
            CurrentPoint = own.Find(player.AccountName)?.Point ?? 0,
        };
    }

    /// <summary>
    /// The pattern matches only when FindWar gives a war, so the second branch covers null. Only
    /// the own side's contributions are shown here; LoadClanWarResult shows both.
    /// </summary>
    public LoadClanWarMembersPointResponse Handle(Player player, LoadClanWarMembersPoint request) => FindWar(player) is var (_, war)
        ? new() { Ok = true, ClanMemberPoints = WarField.ShowContributions(war.SeenBy(player.ClanName).Own) }
        : new() { FailReason = FailReasons.NoOpponent };

    public LoadClanWarResultResponse Handle(Player player, LoadClanWarResult request)
    {
        if (FindWar(player) is not var (_, war))
            return new() { FailReason = FailReasons.NoOpponent };

        var (own, other) = war.SeenBy(player.ClanName);
        return new()
        {
            Ok = true,
            MyClanBattleResult = war.ResultFor(own.ClanName),
            MyClanPoint = own.Point,
            OpponentClanPoint = other.Point,
            MyClanOpponentUserData = WarField.ShowContributions(own),
            OpponentClanUserData = WarField.ShowContributions(other),
        };
    }

    public ChallengeClanWarResponse Handle(Player player, ChallengeClanWar request)
    {
        if (FindWar(player) is not var (name, war))
            return new() { FailReason = FailReasons.NoOpponent };
        // Null from Challenge means success, and BegunFight is read only then: the answer relies
        // on Challenge having set it.
        return battlefield.Challenge(player, StoredDeckBattle.ClanWar, name, war, request.OpponentNickname) is { } refusal
            ? new() { FailReason = refusal }
            : new() { Ok = true, RandomSeed = player.BegunFight!.Seed, ClanWarMatchId = player.BegunFight.Id };
    }

    /// <summary>
    /// End gives null when it finds no fight for this id, which is answered as Desync. Initializers
    /// run in written order, so Judge has run before Opponent and Point are read.
    /// </summary>
    public FinishClanWarResponse Handle(Player player, FinishClanWar request) => DeckFights.End(player, request.ClanWarMatchId) is { } fight
        ? new()
        {
            Ok = true,
            Reason = fight.Judge(request.BattleResult),
            ChangedOpponentDeckData = fight.Opponent,
            ChangedPoint = fight.Point,
        }
        : new() { FailReason = FailReasons.Unknown, Reason = FinishClanWarFailReason.Desync };

    /// <summary>
    /// Stops at the first step that gives null, so callers can't tell a missing clan from a missing
    /// war. The name comes along because Challenge needs it beside the war.
    /// </summary>
    private (string Name, War War)? FindWar(Player player) =>
        register.Of(player) is { } clan && wars.FindToday(clan) is { } name && battlefield.Load(name) is { } war ? (name, war) : null;

    /// <summary>Once: the client opens it whenever it comes.</summary>
    private ClanWarResultData? TakeResult(Player player)
    {
        if (wars.TakeNews(player) is not { } ended)
            return null;

        // The sides are seen from the clan named in the news, not from the player's present clan.
        var (own, other) = ended.War.SeenBy(ended.ClanName);
        return new ClanWarResultData
        {
            BattleResult = ended.War.ResultFor(own.ClanName),
            MyClanName = own.ClanName,
            OpponentClanName = other.ClanName,
            MyClanPoint = own.Point,
            OpponentClanPoint = other.Point,
            MyClanMemberUserData = WarField.ShowContributions(own),
            OpponentClanUserData = WarField.ShowContributions(other),
        };
    }
}
