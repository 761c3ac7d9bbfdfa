using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Wars;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Wars;

internal sealed class ClanRankingWarHandler(RankingWars wars, WarField battlefield, ClanStore clans, ClanRegister register) :
    IHandler<LoadClanRankingWarMatchClan, LoadClanRankingWarMatchClanResponse>,
    IHandler<LoadClanRankingWarMatchClanInfo, LoadClanRankingWarMatchClanInfoResponse>,
    IHandler<LoadClanRankingWarMatchClanMember, LoadClanRankingMatchClanMemeberResponse>,
    IHandler<LoadClanRankingWarClanMembersPoint, LoadClanRankingWarClanMembersPointResponse>,
    IHandler<LoadClanRankingWarResultRanking, LoadClanRankingWarResultRankingResponse>,
    IHandler<ChallengeClanRankingWar, ChallengeClanRankingWarResponse>,
    IHandler<FinishClanRankingWar, FinishClanRankingWarResponse>
{
    public LoadClanRankingWarMatchClanResponse Handle(Player player, LoadClanRankingWarMatchClan request)
    {
        if (wars.RoundToday < 0)
            return new() { FailReason = FailReasons.NotReached, Reason = FinishClanWarFailReason.NotOpenSeason };

        var season = wars.LoadSeason();
        var answer = new LoadClanRankingWarMatchClanResponse
        {
            Ok = true,
            RoundOf16 = PairsOf(season, 0),
            RoundOf8 = PairsOf(season, 1),
            RoundOf4 = PairsOf(season, 2),
            RoundOf2 = PairsOf(season, 3),
        };
        if (FindWar(player) is not var (_, war))
            return answer;

        var (own, other) = war.SeenBy(player.ClanName);
        (answer.TeamClanData1, answer.TeamClanLevel1, answer.TeamClanMarkIndex1, answer.TeamUserDatas1) = (WarField.Show(war, own.ClanName), own.Level, own.MarkIndex, WithBothDecks(own));
        (answer.TeamClanData2, answer.TeamClanLevel2, answer.TeamClanMarkIndex2, answer.TeamUserDatas2) = (WarField.Show(war, other.ClanName), other.Level, other.MarkIndex, WithBothDecks(other));
        return answer;
    }

    public LoadClanRankingWarMatchClanInfoResponse Handle(Player player, LoadClanRankingWarMatchClanInfo request)
    {
        if (request.TournamentDayIndex < 0 || request.TournamentDayIndex > wars.RoundToday
            || wars.FindWar(wars.LoadSeason(), request.TournamentDayIndex, request.ClanName) is not var (_, war))
        {
            return new() { FailReason = FailReasons.Unknown, Reason = FinishClanWarFailReason.NotOpenSeason };
        }

        var (own, other) = war.SeenBy(request.ClanName);
        return new()
        {
            Ok = true,
            TeamClanName1 = own.ClanName,
            TeamClanMarkIndex1 = own.MarkIndex,
            TeamUserDatas1 = WithBothDecks(own),
            TeamClanName2 = other.ClanName,
            TeamClanMarkIndex2 = other.MarkIndex,
            TeamUserDatas2 = WithBothDecks(other),
        };
    }

    public LoadClanRankingMatchClanMemeberResponse Handle(Player player, LoadClanRankingWarMatchClanMember request)
    {
        if (FindWar(player) is not var (_, war))
            return new() { FailReason = FailReasons.NotReached, Reason = FinishClanWarFailReason.NotOpenSeason };

        var (own, other) = war.SeenBy(player.ClanName);
        return new()
        {
            Ok = true,
            OpponentDeckData = WarField.ShowTargets(other),
            Point = own.Fighters.Find(fighter => fighter.AccountName == player.AccountName)?.Point ?? 0,
            MyClanMatchData = WarField.Show(war, own.ClanName),
            MyClanLevel = own.Level,
            MyClanMarkIndex = own.MarkIndex,
            OpponentMatchData = WarField.Show(war, other.ClanName),
            OpponentClanLevel = other.Level,
            OpponentClanMarkIndex = other.MarkIndex,
        };
    }

    public LoadClanRankingWarClanMembersPointResponse Handle(Player player, LoadClanRankingWarClanMembersPoint request) => FindWar(player) is var (_, war)
        ? new() { Ok = true, ClanMemberPoints = war.SeenBy(player.ClanName).Own.ByContribution.ConvertAll(fighter => WarField.Show(fighter, fighter.Attack)) }
        : new() { FailReason = FailReasons.NotReached };

    public LoadClanRankingWarResultRankingResponse Handle(Player player, LoadClanRankingWarResultRanking request)
    {
        wars.EndLastSeason(player);
        var places = wars.LoadResult()?.Places.Select(RankingWars.Show).ToArray() ?? [];
        return new() { Ok = true, Rank1 = places.ElementAtOrDefault(0), Rank2 = places.ElementAtOrDefault(1), Rank3 = places.ElementAtOrDefault(2), Rank4 = places.ElementAtOrDefault(3) };
    }

    public ChallengeClanRankingWarResponse Handle(Player player, ChallengeClanRankingWar request) =>
        battlefield.Challenge(player, () => FindWar(player), request.OpponentNickname) is { } fight
            ? new() { Ok = true, RandomSeed = fight.Seed, ClanWarMatchId = fight.Id }
            : new() { FailReason = FailReasons.NotAvailable };

    public FinishClanRankingWarResponse Handle(Player player, FinishClanRankingWar request)
    {
        var outcome = battlefield.Finish(player, request.ClanWarMatchId, request.BattleResult);
        return new()
        {
            Ok = outcome.IsCounted,
            Reason = outcome.Reason,
            ChangedOpponentDeckData = outcome.Target,
            ChangedPoint = outcome.Points,
            UpdatedClanPoint = player.ClanPoint,
        };
    }

    private (string Name, War War)? FindWar(Player player) =>
        wars.RoundToday >= 0 && player.ClanName.Length > 0 ? wars.FindWar(wars.LoadSeason(), wars.RoundToday, player.ClanName) : null;

    private List<(ClanData, ClanData)> PairsOf(RankingWars.Season season, int round) =>
        season.Rounds.ElementAtOrDefault(round) is { } names ? [.. names.Select(Find).Chunk(2).Select(pair => (pair[0]!, pair[1]!))] : [];

    /// <summary>Null for an empty place, as the client expects it.</summary>
    private ClanData? Find(string name) => clans.Find(name) is { } clan ? register.Show(clan) : null;

    private static List<ClanWarUserData> WithBothDecks(War.Side side) => side.ByContribution.ConvertAll(fighter => WarField.Show(fighter, [.. fighter.Attack, .. fighter.Defence]));
}
