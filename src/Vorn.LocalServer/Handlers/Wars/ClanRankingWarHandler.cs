/*
 * Serves the clan ranking war: the tournament tree, the wars in it, the fights of single members
 * and the final places. Requests about the player's own war go through FindWar, which looks up the
 * clan's war in the current round of the season. A fight takes two requests:
 * ChallengeClanRankingWar has the battlefield begin it and leaves it on the player as BegunFight,
 * and FinishClanRankingWar ends it by its id. War.SeenBy puts the clan in question first,
 * whichever side of the war it is on.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Wars;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Wars;

internal sealed class ClanRankingWarHandler(RankingWars wars, WarField battlefield, ClanRegister register) :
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
        // A negative round means that no tournament round is open, so there is no tree to show.
        if (wars.Round < 0)
            return new() { FailReason = FailReasons.NoSeason, Reason = FinishClanWarFailReason.NotOpenSeason };

        var season = wars.LoadSeason();
        // The rounds are stored in playing order, index 0 being the round of 16. A round the
        // season does not hold yet becomes an empty list.
        var answer = new LoadClanRankingWarMatchClanResponse
        {
            Ok = true,
            RoundOf16 = PairsOf(season, 0),
            RoundOf8 = PairsOf(season, 1),
            RoundOf4 = PairsOf(season, 2),
            RoundOf2 = PairsOf(season, 3),
        };
        // The pattern fails on null, so this is the case of a player without a war in this round,
        // who still gets the tree, but no team data.
        if (FindWar(player) is not var (_, war))
            return answer;

        // The player's clan is shown as team 1, the opposing one as team 2.
        var (own, other) = war.SeenBy(player.ClanName);
        (answer.TeamClanData1, answer.TeamClanLevel1, answer.TeamClanMarkIndex1, answer.TeamUserDatas1) = (WarField.Show(war, own.ClanName), own.Level, own.MarkIndex, WithBothDecks(own));
        (answer.TeamClanData2, answer.TeamClanLevel2, answer.TeamClanMarkIndex2, answer.TeamUserDatas2) = (WarField.Show(war, other.ClanName), other.Level, other.MarkIndex, WithBothDecks(other));
        return answer;
    }

    public LoadClanRankingWarMatchClanInfoResponse Handle(Player player, LoadClanRankingWarMatchClanInfo request)
    {
        // Past rounds can be asked for as well as the current one, but none to come. While Round
        // is -1 every index is refused, and the season is not even loaded.
        if (request.TournamentDayIndex < 0 || request.TournamentDayIndex > wars.Round
            || wars.FindWar(wars.LoadSeason(), request.TournamentDayIndex, request.ClanName) is not var (_, war))
        {
            return new() { FailReason = FailReasons.NoSeason, Reason = FinishClanWarFailReason.NotOpenSeason };
        }

        // Seen from the clan asked for, which need not be the player's.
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
            return new() { FailReason = FailReasons.NoSeason, Reason = FinishClanWarFailReason.NotOpenSeason };

        // A player who is not among the fighters of the own side is shown with 0 points.
        var (own, other) = war.SeenBy(player.ClanName);
        return new()
        {
            Ok = true,
            OpponentDeckData = WarField.ShowTargets(other),
            Point = own.Find(player.AccountName)?.Point ?? 0,
            MyClanMatchData = WarField.Show(war, own.ClanName),
            MyClanLevel = own.Level,
            MyClanMarkIndex = own.MarkIndex,
            OpponentMatchData = WarField.Show(war, other.ClanName),
            OpponentClanLevel = other.Level,
            OpponentClanMarkIndex = other.MarkIndex,
        };
    }

    /// <summary>
    /// Shows the contributions of the player's own side only.
    /// </summary>
    public LoadClanRankingWarClanMembersPointResponse Handle(Player player, LoadClanRankingWarClanMembersPoint request) => FindWar(player) is var (_, war)
        ? new() { Ok = true, ClanMemberPoints = WarField.ShowContributions(war.SeenBy(player.ClanName).Own) }
        : new() { FailReason = FailReasons.NoSeason };

    public LoadClanRankingWarResultRankingResponse Handle(Player player, LoadClanRankingWarResultRanking request)
    {
        // Without a result the list is empty, and with fewer than four places the ranks left over
        // get the default value instead of failing.
        var places = wars.LoadResult()?.Places.Select(RankingWars.Show).ToArray() ?? [];
        return new() { Ok = true, Rank1 = places.ElementAtOrDefault(0), Rank2 = places.ElementAtOrDefault(1), Rank3 = places.ElementAtOrDefault(2), Rank4 = places.ElementAtOrDefault(3) };
    }

    public ChallengeClanRankingWarResponse Handle(Player player, ChallengeClanRankingWar request)
    {
        if (FindWar(player) is not var (name, war))
            return new() { FailReason = FailReasons.NoSeason };
        // Challenge returns null when the fight has begun and the reason when it is refused. On
        // success it has set BegunFight, on which the answer relies for the seed and the id.
        return battlefield.Challenge(player, StoredDeckBattle.RankingWar, name, war, request.OpponentNickname) is { } refusal
            ? new() { FailReason = refusal }
            : new() { Ok = true, RandomSeed = player.BegunFight!.Seed, ClanWarMatchId = player.BegunFight.Id };
    }

    /// <summary>
    /// An id for which End finds no fight is answered with Desync. Otherwise Judge is given the
    /// result the client claims, while the opponent's deck and the points come from the fight kept
    /// here.
    /// </summary>
    public FinishClanRankingWarResponse Handle(Player player, FinishClanRankingWar request) => DeckFights.End(player, request.ClanWarMatchId) is { } fight
        ? new()
        {
            Ok = true,
            Reason = fight.Judge(request.BattleResult),
            ChangedOpponentDeckData = fight.Opponent,
            ChangedPoint = fight.Point,
            UpdatedClanPoint = player.ClanPoint,
        }
        : new() { FailReason = FailReasons.Unknown, Reason = FinishClanWarFailReason.Desync };

    /// <summary>
    /// Null stands for three cases: no round is open, the player has no clan, or the clan has no
    /// war in this round. The first two are checked before the season is loaded.
    /// </summary>
    private (string Name, War War)? FindWar(Player player) =>
        wars.Round >= 0 && player.ClanName.Length > 0 ? wars.FindWar(wars.LoadSeason(), wars.Round, player.ClanName) : null;

    /// <summary>
    /// Neighbours in the list of names are opponents: A, B, C, D become (A, B) and (C, D). The
    /// number of names must be even, as the second of each pair is read by index. Show may return
    /// null for an empty place; the exclamation marks only quiet the compiler, and the null goes on
    /// to the client.
    /// </summary>
    private List<(ClanData, ClanData)> PairsOf(RankingWars.Season season, int round) =>
        season.Rounds.ElementAtOrDefault(round) is { } names ? [.. names.Select(name => Show(season, name)).Chunk(2).Select(pair => (pair[0]!, pair[1]!))] : [];

    /// <summary>Null for an empty place, as the client expects it.</summary>
    private ClanData? Show(RankingWars.Season season, string name) => wars.FindClan(season, name) is { } clan ? register.Show(clan) : null;

    /// <summary>
    /// Each fighter's attack deck comes first and the defence deck after it, joined in a new list
    /// so that the stored decks stay apart. The fighters keep the order of ByContribution.
    /// </summary>
    private static List<ClanWarUserData> WithBothDecks(War.Side side) => side.ByContribution.ConvertAll(fighter => WarField.Show(fighter, [.. fighter.Attack, .. fighter.Defence]));
}
