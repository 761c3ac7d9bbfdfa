/*
 * Settles a game with the accounts of its players. Begin stores a provisional note that the game
 * broke off; Write later replaces it with the real outcome, all accounts in one transaction. For
 * each person Write calls Give, which changes the resources and returns the differences as a Gain,
 * and then adds quests, clan dungeon score and history. The gains keep the order of the players,
 * because the messages to the clients are built by pairing the two lists. Tournament games change
 * neither resources nor history here.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using Microsoft.Data.Sqlite;
using MorvelUtils.Log;
using Protocol.ClientAndGame;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Games;

/// <summary>What a finished game leaves with its players: trophies, gold, cards, records, quests and a line in their history.</summary>
internal sealed class GameResults(PlayerStore store, ClanDungeon dungeon, DailyReset dailyReset, TimeProvider clock)
{
    private const int GoldPerClearedRound = 15;
    private const int ClearedRoundsPerCard = 4;
    private const int RememberedGames = 10;

    /// <summary>Should the game break off, with the servers for example, its players read so at the next login.</summary>
    public void Begin(LiveGame game)
    {
        // A disk error costs only the note, and the game begins all the same. Other database
        // errors pass the filter and reach the caller.
        try
        {
            store.Transact(() =>
            {
                foreach (var person in game.People)
                {
                    if (store.FindByNickname(person.Nickname) is not { } account)
                        continue;

                    // All gains are zero and IsShown is false, so this stands as an unseen result
                    // until Write overwrites it.
                    account.LeftGame = new LeftGame(new LeftGameData(game.Mode, false, false, 0, 0, 0, 0, 0) { IsBroken = true }, IsShown: false);
                    store.Save(account);
                }
            });
        }
        catch (SqliteException error) when (Database.IsOfDisk(error))
        {
            Log.Warn($"game {game.Id} begins without a note: {error.Message}");
        }
    }

    /// <param name="clearedRounds">Of a game against monsters: the rounds before the last one. They count for those who were there.</param>
    /// <returns>What to tell each person. Clients add the differences to what they have.</returns>
    public List<(GamePlayer Player, GCProtocol.EndGame End)> Write(
        LiveGame game, List<GamePlayer> players, Deeds deeds, bool isBlueWinner, int clearedRounds, int elapsedSeconds)
    {
        // Yields exactly one gain per player in the same order, which the Zip calls below rely on.
        // An early return must therefore still deliver a Gain.
        var gains = store.Transact(() => players.ConvertAll(player =>
        {
            // Computer players and names without an account keep the points they came with and
            // gain nothing.
            if (!player.IsPerson || store.FindByNickname(Unit.GetNicknameForUI(player.Nickname)) is not { } account)
                return new Gain(player.Data.Point);

            var isWinner = player.IsBlue == isBlueWinner;
            // Returns before Give, so trophies, gold, record and history stay as they are; only
            // the daily quests can move.
            if (game.Tournament is not null) // it keeps its own score, but an arena game it is
            {
                if (player.HasEarned)
                    CountForToday(account, game.Mode, isWinner);
                store.Save(account);
                return new Gain(player.Data.Point);
            }

            if (game.Mode == GameMode.PVEClanDungeon)
                dungeon.AddEntries(account); // before one is used: the wait for another begins with it
            // Must be read before Give, which raises these very values; afterwards the old ones
            // are needed to see what was beaten.
            var (trophies, record) = (account.Resources.HighestTrophyPoint, account.Resources.GetRecord(game.Mode));
            // Only rounds the person saw and that lie below clearedRounds count: with
            // clearedRounds 5, seen rounds 1, 3 and 5 give two.
            var gain = Give(account, game.Mode, isWinner, player.SeenRounds.Count(round => round < clearedRounds), player.HasEarned);
            if (RaisedRoads.Find(game.Mode, trophies, record, account.Resources) is { } road)
                account.MarkedRoads.Add(road);
            // Somebody who saw 2 of 10 rounds has not earned the game (4 < 10), yet two cleared
            // rounds still count for the quest. In the arena Rounds stays 0, so there HasEarned
            // alone decides.
            if (player.HasEarned || gain.Rounds > 0) // the computer may have gone much further down a dungeon
                CountForToday(account, game.Mode, isWinner);
            // Kept from before dungeon.Count, so that the subtraction below gives the points of
            // this game alone.
            var points = account.ClanDungeonScore;
            if (game.Mode == GameMode.PVEClanDungeon && player.HasEarned)
                dungeon.Count(account, player.Data.ClanName, game.StageNo, isWinner, player.Data.IsTeamLeader, elapsedSeconds);
            // Replaces the note from Begin. It counts as shown only if the person is still
            // connected; otherwise it is left unshown.
            account.LeftGame = new LeftGame(
                new LeftGameData(game.Mode, isWinner, player.HasEarned, gain.Rounds, gain.Gold, gain.Trophies, gain.Cards, account.ClanDungeonScore - points)
                {
                    BeatenTrophyPoint = account.Resources.HighestTrophyPoint > trophies ? trophies : null,
                },
                IsShown: player.Connection is not null);
            // The newest game goes to the front, so with an eleventh entry the one at index 10 is
            // the oldest and drops out.
            account.RecentGames.Insert(0, new RecentGame(Describe(game, players), isWinner, clock.GetLocalNow().DateTime));
            if (account.RecentGames.Count > RememberedGames)
                account.RecentGames.RemoveAt(RememberedGames);
            // Saving comes last, since everything above has changed only the account object.
            store.Save(account);
            return gain;
        }));

        // Covers computer players, too. Deeds.Of creates an empty entry for whoever did nothing,
        // so nobody is missing.
        var infos = players.Zip(gains, (player, gain) => new PlayerInfoOfEndGame { Nickname = player.Nickname, TrophyPoint = gain.TrophyPoint, Deeds = deeds.Of(player.Nickname) }).ToList();
        var isDungeon = IsDungeon(game.Mode);
        return
        [
            .. players.Zip(gains).Where(static entry => entry.First.IsPerson).Select(entry => (entry.First, new GCProtocol.EndGame(
                entry.First.IsBlue == isBlueWinner, game.Id, entry.Second.Trophies, entry.Second.Cards, entry.Second.LabyrinthChances,
                entry.Second.DungeonChances, entry.Second.Gold, entry.Second.ClanDungeonChances, infos, isDungeon ? game.Mode : GameMode.PVP,
                entry.Second.Rounds, elapsedSeconds, entry.First.Data.IsTeamLeader) { IsUnearned = game.Tournament is null && !entry.First.HasEarned })),
        ];
    }

    private void CountForToday(Player account, GameMode mode, bool isWinner)
    {
        dailyReset.Apply(account); // the login that will show it may be the first one of the day on which the game has ended
        CountForQuests(account, mode, isWinner);
    }

    /// <summary>
    /// One game can count twice: a won arena game moves both DoArena and WinArena. A clan dungeon
    /// moves neither, and every other mode counts as a labyrinth.
    /// </summary>
    internal static void CountForQuests(Player account, GameMode mode, bool isWinner)
    {
        if (mode != GameMode.PVEClanDungeon)
            DailyQuests.Count(account, mode == GameMode.PVP ? PeriodicQuestType.DoArena : PeriodicQuestType.DoLabyrinth);
        if (mode == GameMode.PVP && isWinner)
            DailyQuests.Count(account, PeriodicQuestType.WinArena);
    }

    /// <summary>
    /// The clan dungeon is not among them, so Write reports PVP as its mode to the clients.
    /// </summary>
    private static bool IsDungeon(GameMode mode) => mode is GameMode.PVE or GameMode.PVEScarecrow or GameMode.PVEDragon or GameMode.PVEGolem;

    /// <param name="isEarned">Or the computer has played for the person. Then only a loss counts.</param>
    internal static Gain Give(Player account, GameMode mode, bool isWinner, int clearedRounds, bool isEarned = true)
    {
        var resources = account.Resources;
        // Starts with unchanged points and zeros; each case fills in only what its mode changes.
        var gain = new Gain(resources.TrophyPoint);
        switch (mode)
        {
            case GameMode.PVP:
                // Looked up with the points before the game, so the gold belongs to the step on
                // which the game was played.
                var step = TrophyHelper.Instance.GetTrophiesTemplateAtPoint(resources.TrophyPoint);
                // A loss cannot push the points below zero: with 5 points and a down point of -8,
                // Max(-5, -8) takes only 5. An unearned win brings 0, while an unearned loss costs
                // as much as any other.
                var trophies = !isWinner ? Math.Max(-resources.TrophyPoint, TrophyHelper.Instance.GetCurrentDownPoint(resources.TrophyPoint))
                    : isEarned ? TrophyHelper.Instance.GetCurrentUpPoint(resources.TrophyPoint)
                    : 0;
                var gold = !isEarned ? 0 : isWinner ? step.WinningGold : step.LosingGold;
                gain = gain with { TrophyPoint = resources.TrophyPoint + trophies, Trophies = trophies, Gold = gold };
                resources.TrophyPoint = gain.TrophyPoint;
                resources.HighestTrophyPoint = Math.Max(resources.HighestTrophyPoint, gain.TrophyPoint);
                // An unearned win is counted neither as a win nor as a loss.
                if (!isWinner)
                    resources.Lose++;
                else if (isEarned)
                    resources.Win++;
                break;

            case GameMode.PVEClanDungeon:
                // Chances are negative differences: -1 if one is left, 0 if none is, so the stock
                // does not fall below zero.
                gain = gain with { ClanDungeonChances = -Math.Min(1, resources.ClanDungeonChance) };
                resources.ClanDungeonChance += gain.ClanDungeonChances;
                break;

            case GameMode.PVE:
                // Nine cleared rounds give 1 + 9 / 4 = 3 cards, up to the cap, and 15 * 9 = 135
                // gold. With no cleared round an earned game still brings one card, an unearned
                // one none.
                gain = gain with
                {
                    LabyrinthChances = -Math.Min(1, resources.PveCardChance),
                    Rounds = clearedRounds,
                    Cards = isEarned || clearedRounds > 0 ? Math.Min(Consts.PveCardOpenCost, 1 + (clearedRounds / ClearedRoundsPerCard)) : 0,
                    Gold = GoldPerClearedRound * clearedRounds,
                };
                resources.PveCardChance += gain.LabyrinthChances;
                resources.PveCards += gain.Cards;
                resources.HighestPveRecord = Math.Max(resources.HighestPveRecord, clearedRounds);
                break;

            // Takes the modes not named above. They share one stock of chances and pay the same
            // gold per round as the labyrinth, but bring no cards.
            default:
                gain = gain with { DungeonChances = -Math.Min(1, resources.PveDungeonCardChance), Rounds = clearedRounds, Gold = GoldPerClearedRound * clearedRounds };
                resources.PveDungeonCardChance += gain.DungeonChances;
                RaiseDungeonRecord(resources, mode, clearedRounds);
                break;
        }

        // The only place where gold is added, for all modes; a case that added it itself would pay
        // twice.
        resources.Gold += gain.Gold;
        return gain;
    }

    /// <summary>
    /// Each dungeon keeps its own record, which can only rise. A mode without a case here leaves
    /// the records alone.
    /// </summary>
    private static void RaiseDungeonRecord(UserData records, GameMode mode, int clearedRounds)
    {
        switch (mode)
        {
            case GameMode.PVEScarecrow:
                records.HighestPveScarecrowRecord = Math.Max(records.HighestPveScarecrowRecord, clearedRounds);
                break;
            case GameMode.PVEDragon:
                records.HighestPveDragonRecord = Math.Max(records.HighestPveDragonRecord, clearedRounds);
                break;
            case GameMode.PVEGolem:
                records.HighestPveGolemRecord = Math.Max(records.HighestPveGolemRecord, clearedRounds);
                break;
        }
    }

    /// <summary>The history shows who played which hero, and no more.</summary>
    private static BattleModel Describe(LiveGame game, List<GamePlayer> players)
    {
        return new BattleModel(game.Id, game.Mode, Describe(isBlue: true), Describe(isBlue: false));

        // Splits the players by team; against the computer the red list may be empty. Only the
        // hero's id is filled in, the rest stays blank.
        List<PlayerModel> Describe(bool isBlue) => players.FindAll(player => player.IsBlue == isBlue).ConvertAll(static player => new PlayerModel(
            player.Nickname, player.Data.Point, !player.IsPerson, new CharacterData { TemplateId = player.Hero.TemplateId }, [], [], [], []));
    }

    /// <param name="TrophyPoint">After the game.</param>
    internal sealed record Gain(int TrophyPoint)
    {
        /// <summary>
        /// The difference, not the total: negative after a loss.
        /// </summary>
        public int Trophies { get; init; }

        public int Gold { get; init; }

        /// <summary>Of a dungeon, for its record.</summary>
        public int Rounds { get; init; }

        public int Cards { get; init; }

        public int LabyrinthChances { get; init; }

        public int DungeonChances { get; init; }

        public int ClanDungeonChances { get; init; }
    }
}
