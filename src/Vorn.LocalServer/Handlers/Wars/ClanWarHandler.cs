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
        if (register.Of(player) is not { } clan)
            return new() { FailReason = FailReasons.NotAllowed, OpponentClanInfoData = null };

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
            return new() { FailReason = FailReasons.NotReached };

        var (own, other) = war.SeenBy(player.ClanName);
        return new()
        {
            Ok = true,
            OpponentDeckData = WarField.ShowTargets(other),
            CurrentPoint = own.Fighters.Find(fighter => fighter.AccountName == player.AccountName)?.Point ?? 0,
        };
    }

    public LoadClanWarMembersPointResponse Handle(Player player, LoadClanWarMembersPoint request) => FindWar(player) is var (_, war)
        ? new() { Ok = true, ClanMemberPoints = war.SeenBy(player.ClanName).Own.ByContribution.ConvertAll(fighter => WarField.Show(fighter, fighter.Attack)) }
        : new() { FailReason = FailReasons.NotReached };

    public LoadClanWarResultResponse Handle(Player player, LoadClanWarResult request)
    {
        if (FindWar(player) is not var (_, war))
            return new() { FailReason = FailReasons.NotReached };

        var (own, other) = war.SeenBy(player.ClanName);
        return new()
        {
            Ok = true,
            MyClanBattleResult = war.ResultFor(own.ClanName),
            MyClanPoint = own.Point,
            OpponentClanPoint = other.Point,
            MyClanOpponentUserData = own.ByContribution.ConvertAll(fighter => WarField.Show(fighter, fighter.Attack)),
            OpponentClanUserData = other.ByContribution.ConvertAll(fighter => WarField.Show(fighter, fighter.Attack)),
        };
    }

    public ChallengeClanWarResponse Handle(Player player, ChallengeClanWar request) =>
        battlefield.Challenge(player, () => FindWar(player), request.OpponentNickname) is { } fight
            ? new() { Ok = true, RandomSeed = fight.Seed, ClanWarMatchId = fight.Id }
            : new() { FailReason = FailReasons.NotAvailable };

    public FinishClanWarResponse Handle(Player player, FinishClanWar request)
    {
        var outcome = battlefield.Finish(player, request.ClanWarMatchId, request.BattleResult);
        return new()
        {
            Ok = outcome.IsCounted,
            Reason = outcome.Reason,
            ChangedOpponentDeckData = outcome.Target,
            ChangedPoint = outcome.Points,
        };
    }

    private (string Name, War War)? FindWar(Player player) =>
        register.Of(player) is { } clan && wars.FindToday(clan) is { } name ? (name, wars.Load(name)) : null;

    /// <summary>Once: the client opens it whenever it comes.</summary>
    private ClanWarResultData? TakeResult(Player player)
    {
        if (wars.TakeNews(player) is not { } war)
            return null;

        var (own, other) = war.SeenBy(player.ClanName);
        return new ClanWarResultData
        {
            BattleResult = war.ResultFor(own.ClanName),
            MyClanName = own.ClanName,
            OpponentClanName = other.ClanName,
            MyClanPoint = own.Point,
            OpponentClanPoint = other.Point,
            MyClanMemberUserData = own.ByContribution.ConvertAll(fighter => WarField.Show(fighter, fighter.Attack)),
            OpponentClanUserData = other.ByContribution.ConvertAll(fighter => WarField.Show(fighter, fighter.Attack)),
        };
    }
}
