/*
 * Serves the solo arena, where a player's attack deck meets the defence deck another player has
 * prepared. A duel takes two requests: ChallengeSoloArena begins the fight and writes a match
 * record, and FinishSoloArena ends it and finds that record by the fight's id. The points change
 * in Count, which is handed to the fight as a callback. The remaining requests show decks,
 * rankings and records or, in one case, store a deck.
 */
using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Wars;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.SoloArena;

internal sealed class SoloArenaHandler(PlayerStore players, RankingBoards ranking, DeckFights fights, IRandomGenerator random, TimeProvider clock) :
    IHandler<RequestCurrentSoloArenaStatus, RequestCurrentSoloArenaStatusResponse>,
    IHandler<RequestSetUpAutoSettingItems, RequestSetUpAutoSettingItemsResponse>,
    IHandler<RequestSoloArenaOpponents, RequestSoloArenaOpponentsResponse>,
    IHandler<RequestSoloArenaOpponentDeck, RequestSoloArenaOpponentDeckResponse>,
    IHandler<RequestSoloArenaRankers, RequestSoloArenaRankersResponse>,
    IHandler<RequestSoloArenaMatchRecords, RequestSoloArenaMatchRecordsResponse>,
    IHandler<ChallengeSoloArena, ChallengeSoloArenaResponse>,
    IHandler<FinishSoloArena, FinishSoloArenaResponse>
{
    /// <summary>
    /// The ranking is asked for one more than this, as the player may be among those near and is
    /// then dropped. Players without a defence deck are dropped too, so fewer than six may be
    /// shown.
    /// </summary>
    private const int Opponents = 6;
    private const int Rankers = 50;
    private const int MatchesToRemember = 20;
    private const int PointsOfWin = 20;
    private const int PointsOfLoss = 10;

    public RequestCurrentSoloArenaStatusResponse Handle(Player player, RequestCurrentSoloArenaStatus request)
    {
        // Both decks must be prepared before the arena opens to the player; with either one empty
        // the answer is InvalidDeck and the left battle is not taken.
        var (attack, defence) = (PreparedDecks.AttackOf(player), PreparedDecks.DefenceOf(player));
        return attack.Count == 0 || defence.Count == 0
            ? new() { FailReason = FailReasons.InvalidDeck }
            : new() { Ok = true, MyData = Show(player), OffenceDatas = attack, DefenceDatas = defence, LeftBattle = DeckFights.TakeLeft(player) };
    }

    public RequestSetUpAutoSettingItemsResponse Handle(Player player, RequestSetUpAutoSettingItems request) =>
        PreparedDecks.TryPrepare(player, request.AutoSettingCharacterDatas, request.IsOffense) ? new() { Ok = true } : new() { FailReason = FailReasons.InvalidDeck };

    /// <summary>The next ones above the player and below.</summary>
    public RequestSoloArenaOpponentsResponse Handle(Player player, RequestSoloArenaOpponents request) => new()
    {
        Ok = true,
        SoloArenaUserDatas =
        [
            .. ranking.Near(Board.SoloArena, player.SoloArenaPoint, Opponents + 1)
                .Where(other => other.AccountName != player.AccountName && PreparedDecks.DefenceOf(other).Count > 0)
                .Take(Opponents)
                .Select(Show),
        ],
    };

    /// <summary>
    /// A missing defence deck is no reason to refuse here, unlike in a challenge: the opponent is
    /// then shown with an empty one.
    /// </summary>
    public RequestSoloArenaOpponentDeckResponse Handle(Player player, RequestSoloArenaOpponentDeck request) =>
        players.FindByNickname(request.OpponentNickname) is { } opponent
            ? new() { Ok = true, UserData = Show(opponent), Deck = PreparedDecks.DefenceOf(opponent) }
            : new() { FailReason = FailReasons.Unknown };

    public RequestSoloArenaRankersResponse Handle(Player player, RequestSoloArenaRankers request) =>
        new() { Ok = true, SoloArenaUserDatas = ranking.Top(Board.SoloArena, Rankers).ConvertAll(Show) };

    public RequestSoloArenaMatchRecordsResponse Handle(Player player, RequestSoloArenaMatchRecords request) =>
        new() { Ok = true, SoloArenaMatchRecords = player.SoloArenaMatches };

    public ChallengeSoloArenaResponse Handle(Player player, ChallengeSoloArena request)
    {
        // Refused are an unknown nickname, the player's own account and a duel in which either
        // side has no deck. The patterns also bind opponent, attack and defence for use below.
        if (players.FindByNickname(request.Opponent) is not { } opponent || opponent.AccountName == player.AccountName
            || PreparedDecks.AttackOf(player) is not { Count: > 0 } attack || PreparedDecks.DefenceOf(opponent) is not { Count: > 0 } defence)
        {
            return new() { FailReason = FailReasons.Unknown };
        }

        // Count changes the points of the challenger only. The client gets the seed the fight was
        // begun with, and the id by which it must finish the duel.
        var fight = fights.Begin(player, StoredDeckBattle.Duel, random.GetRandom(int.MaxValue), Fighter(player, attack), Fighter(opponent, defence), result => Count(player, result));
        Remember(player, opponent, fight);
        return new() { Ok = true, RandomSeed = fight.Seed, SoloArenaMatchId = fight.Id };

        // Account level is worked out from the heroes of the deck's owner, so the same helper
        // serves both sides.
        static ClanWarUserData Fighter(Player owner, List<AutoSettingCharacterData> deck) =>
            new() { Nickname = owner.Nickname, AccountLevel = AccountLevelHelper.Instance.GetAccountLevel(owner.Heroes), Deck = deck };
    }

    /// <summary>What the client says about the end is not needed: the match record tells it how the duel has gone.</summary>
    public FinishSoloArenaResponse Handle(Player player, FinishSoloArena request) =>
        DeckFights.End(player, request.SoloArenaMatchId) is { } fight && player.SoloArenaMatches.Find(match => match.Id == fight.Id) is { } record
            ? new() { Ok = true, MatchRecord = record, MyData = Show(player) }
            : new() { FailReason = FailReasons.Unknown, MyData = Show(player) };

    /// <summary>
    /// Returns the change really made, not the nominal one. Points stop at 0, so a loss at 4 points
    /// gives -4, while a loss at 50 gives -10; a win gives 20, and any other result gives 0.
    /// </summary>
    private static int Count(Player player, BattleResult result)
    {
        var before = player.SoloArenaPoint;
        player.SoloArenaPoint = Math.Max(0, before + (result switch { BattleResult.Win => PointsOfWin, BattleResult.Lose => -PointsOfLoss, _ => 0 }));
        return player.SoloArenaPoint - before;
    }

    /// <summary>
    /// Reads the outcome from the fight, so it must run after Begin, when the duel is decided and
    /// the points are counted.
    /// </summary>
    private void Remember(Player player, Player opponent, BegunFight fight)
    {
        // Point is the player's new total and Inc the change that led to it: after a win at 100
        // they are 120 and 20. The opponent gets no Inc, since being challenged does not change
        // that player's points.
        var (own, other) = (
            new SoloArenaMatchRecordUserInfo { Nickname = player.Nickname, Point = player.SoloArenaPoint, Inc = fight.Point },
            new SoloArenaMatchRecordUserInfo { Nickname = opponent.Nickname, Point = opponent.SoloArenaPoint });
        // The state kept on the opponent is the result from the player's view, so Lose means that
        // the player has lost. With every other state the player is entered as the winner.
        var isLost = fight.Opponent.State == BattleResult.Lose;
        // The newest record goes to the front, which leaves the oldest at the end for the trimming
        // below.
        player.SoloArenaMatches.Insert(0, new SoloArenaMatchRecord
        {
            Id = fight.Id,
            Winner = isLost ? other : own,
            Loser = isLost ? own : other,
            CreatedTick = clock.GetUtcNow().UtcTicks,
        });
        // One record is added at a time, so removing the one at index 20 is enough to bring 21
        // back to 20.
        if (player.SoloArenaMatches.Count > MatchesToRemember)
            player.SoloArenaMatches.RemoveAt(MatchesToRemember);
    }

    /// <summary>
    /// The rank follows from the points alone, so players with equal points are shown with the same
    /// rank.
    /// </summary>
    private SoloArenaUserData Show(Player player) => new()
    {
        ClanName = player.ClanName,
        Nickname = player.Nickname,
        AccountLevel = AccountLevelHelper.Instance.GetAccountLevel(player.Heroes),
        Point = player.SoloArenaPoint,
        Rank = ranking.RankOf(Board.SoloArena, player.SoloArenaPoint),
    };
}
