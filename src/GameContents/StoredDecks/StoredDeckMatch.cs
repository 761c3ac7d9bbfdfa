/*
 * Fights out a match between two decks by computing alone and returns the result as the attacker
 * sees it. Play splits each deck into two teams, and PlayRound sets the teams with the same index
 * against each other. Make builds a new battle for each round, which is then turned over until it
 * ends. Nothing is kept between calls or carried from one round to the next but the seed.
 */
using System.Collections.Concurrent;
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Data;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.StoredDecks;

/// <summary>Two rounds between two stored decks, fought without anybody watching: the client shows the same ones, blow for blow.</summary>
public static class StoredDeckMatch
{
    public const int MapId = 1002;

    /// <summary>From the attacker's view.</summary>
    public static BattleResult Play(int seed, ClanWarUserData attacker, ClanWarUserData defender)
    {
        var ours = StoredDeck.MakeTeamsFromDeck(attacker.Nickname, attacker.AccountLevel, attacker.Deck, isOwn: true, static () => new DummyUnitEventHandler());
        var theirs = StoredDeck.MakeTeamsFromDeck(defender.Nickname, defender.AccountLevel, defender.Deck, isOwn: false, static () => new DummyUnitEventHandler());
        // Both rounds are fought even when the first is lost, as the pair is evaluated whole
        // before it is matched. One win each makes a draw.
        return (PlayRound(seed, ours[0], theirs[0]), PlayRound(seed, ours[1], theirs[1])) switch
        {
            (true, true) => BattleResult.Win,
            (false, false) => BattleResult.Lose,
            _ => BattleResult.Draw,
        };
    }

    private static bool PlayRound(int seed, List<CharacterDataForBattle> ours, List<CharacterDataForBattle> theirs)
    {
        var battle = Make(seed, ours, theirs);
        while (battle.State != BattleState.Ended)
        {
            // A turn can end the battle by itself, so the state is read again before the turn
            // limit is applied. Stop is for a battle that is still going on at the limit.
            battle.RaceTurn();
            if (battle.State != BattleState.Ended && battle.CurrentTurn >= Consts.MaxOneRoundPvpTurn)
                battle.Stop();
        }

        // Play reads true as a win for the first team, which Make enters as Blue.
        return battle.Winner;
    }

    private static Battle.Battle Make(int seed, List<CharacterDataForBattle> ours, List<CharacterDataForBattle> theirs)
    {
        var (dropTiers, shopTiers) = Battle.Battle.GetItemTierProbsFromRound(0);
        // The seed feeds both the item pool and the battle, with a new generator for each round,
        // so equal decks and seed give equal starting conditions.
        return new Battle.Battle(
            new DummyBattleEventHandler(), new PartyMakingInfo(Consts.TeamType.Blue, ours), new PartyMakingInfo(Consts.TeamType.Red, theirs),
            new ItemPool(new RandomGeneratorByFixedSeed(seed), []), TemplateContainer<MapsTemplate>.Find(MapId), seed, EventRecordUsingType.Recorder,
            new ConcurrentQueue<EventRecord>(), new AIActionController(), new AITargetSelector(), new AISkillLevelUpController(), round: 0,
            itemAlreadyAttributed: false, isClientBattle: true, shopTiers, dropTiers, GameMode.PVPAutoSetBattle, [], static () => new DummyUnitEventHandler());
    }
}
