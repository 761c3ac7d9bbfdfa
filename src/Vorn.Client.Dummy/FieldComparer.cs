using System.Collections.Concurrent;
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.Units;
using GameContents.Live;
using MorvelUtils.Log;
using Protocol.ClientAndGame;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Dummy;

/// <summary>
/// Compares by name what the players of a live game see and what decides what they may do: when a round begins, after each order,
/// at its end and in the break. <see cref="StateComparer"/> looks closer, but at fights only.
/// </summary>
public sealed class FieldComparer
{
    /// <summary>Bots are a little behind the server.</summary>
    private const int KeptRounds = 2;

    private static readonly (string Name, Func<GameManager, object> Read)[] GameFields =
    [
        ("mode", static game => game.GameMode),
        ("stage", static game => game.StageNo),
        ("break runs", static game => game.WaitingStartedTick != -1),
        ("length of the break", static game => game.GetCurrentRoundWaitTime()),
        ("score", static game => $"{game.BlueTeamWins}:{game.RedTeamWins}"),
        ("result", static game => game.CheckAllRoundFinished()?.Item1.ToString() ?? ""),
        ("blue friend shop", static game => Describe(game.GetBlueTeamShopItems())),
        ("red friend shop", static game => Describe(game.GetRedTeamShopItems())),
    ];

    /// <summary>Players of one team trade with each other wherever they fight.</summary>
    private static readonly (string Name, Func<Unit, object> Read)[] Things =
    [
        ("gold", static hero => hero.ItemInfo.GetGold()),
        ("inventory", static hero => Describe(hero.ItemInfo.GetItemDatasInInventory())),
        ("warehouse", static hero => Describe(hero.ItemInfo.GetItemDatasInWarehouse())),
        ("shop", static hero => Describe(hero.ItemInfo.GetItemDatasInShop())),
        ("prices", static hero => string.Join(' ', hero.ItemInfo.GetItemDatasInShop().ConvertAll(item => ItemDataHelper.Instance.GetItemPrice(item, false, hero.GetDiscount())))),
        ("refresh price", static hero => hero.GetCurrentRefreshPrice()),
        ("wish", static hero => Wishes.Of(hero)),
    ];

    /// <summary>These grow in the fight, and nobody sees the heroes of other fights.</summary>
    private static readonly (string Name, Func<Unit, object> Read)[] Growth =
    [
        ("health", static hero => $"{hero.GetCurrentHp()}/{hero.GetMaxHp()}"),
        ("experience", static hero => hero.MakeCharacterVariableForNextBattle().Exp),
        ("skills", static hero => string.Join(' ', hero.GetSkillLevelsForNextBattle())),
        ("skills to choose", static hero => hero.IsHaveLevelUpPoint() ? string.Join(' ', hero.GetProperSkillSet().GetLevelUpSkillCandidates(hero.GetLevel()).ConvertAll(static skill => skill.Template.Id)) : ""),
    ];

    private readonly ConcurrentDictionary<(int Seed, int Round), ConcurrentDictionary<int, Snapshot>> rounds = new();
    private readonly ConcurrentDictionary<string, int> compared = new();
    private readonly ConcurrentDictionary<string, (int Count, string First)> differences = new();

    /// <summary>How often, for each mode and phase.</summary>
    public IReadOnlyDictionary<string, int> Compared => compared;

    /// <summary>One line for each field that ever differed.</summary>
    public IEnumerable<string> Differences => differences.OrderBy(static entry => entry.Key, StringComparer.Ordinal).Select(static entry => $"{entry.Key}, {entry.Value.Count} times, first {entry.Value.First}");

    /// <summary>What the server has, before it tells anybody.</summary>
    public void Add(GameManager game, int point)
    {
        rounds.GetOrAdd((game.GetRandomSeed(), game.Round), static _ => new())[point] = new Snapshot(game);
        rounds.TryRemove((game.GetRandomSeed(), game.Round - KeptRounds), out _);
    }

    public void Compare(string nickname, GameReplica replica, int point)
    {
        var game = replica.Game!;
        if (!rounds.TryGetValue((game.GetRandomSeed(), game.Round), out var round) || !round.TryGetValue(point, out var server))
            return; // the server was in the middle of something

        var client = new Snapshot(game);
        var phase = point == 0 ? "start" : point == GameReplica.RoundEnd ? "end" : replica.IsRoundEnded ? "break" : "fight";
        var isSameTurn = server.TurnOf(nickname) == client.TurnOf(nickname); // other fights go on meanwhile
        compared.AddOrUpdate($"{game.GameMode} {phase}", 1, static (_, count) => count + 1);
        foreach (var ((owner, field), value) in server.Values)
        {
            var isElsewhere = owner.Length > 0 && replica.Battle!.GetUnit(owner) is null;
            if (isElsewhere ? !IsThing(field) || field is "gold" or "refresh price" : !isSameTurn)
                continue; // what heroes learn in other fights is not known here, and some learn to get new offers for less
            if (field == "wish" && point == 0)
                continue; // wishes follow the round's start
            if (client.Values[(owner, field)] != value)
                AddDifference($"{game.GameMode} {phase}: {field}", $"of {(owner.Length > 0 ? owner : "the game")} in round {game.Round}: {value} for the server, {client.Values[(owner, field)]} for {nickname}");
        }
    }

    /// <summary>Whom the client believes to be in its team when the heroes are settled, and who fights.</summary>
    public void Compare(string nickname, Dictionary<string, int> heroes, GCProtocol.StartRound round)
    {
        foreach (var fighter in round.AllyDatas.Concat(round.EnemyDatas))
        {
            if (!heroes.TryGetValue(fighter.Nickname, out var hero))
                continue;

            compared.AddOrUpdate("hero phase", 1, static (_, count) => count + 1);
            if (hero != fighter.CharacterData.TemplateId)
                AddDifference("hero phase: hero", $"of {fighter.Nickname}: {fighter.CharacterData.TemplateId} for the server, {hero} for {nickname}");
        }
    }

    /// <summary>What the client makes of a game's result, and what the next login says.</summary>
    public void Compare(string nickname, UserData client, UserData server)
    {
        compared.AddOrUpdate("result", 1, static (_, count) => count + 1);
        foreach (var property in typeof(UserData).GetProperties().Where(static property => property.Name != nameof(UserData.RemainChargeClanDungeonChanceSecond)))
        {
            if (property.GetValue(client) is var mine && !Equals(mine, property.GetValue(server)))
                AddDifference($"result: {property.Name}", $"{property.GetValue(server)} for the server, {mine} for {nickname}");
        }
    }

    private void AddDifference(string field, string text)
    {
        if (differences.AddOrUpdate(field, (1, text), static (_, known) => (known.Count + 1, known.First)).Count == 1)
            Log.Error($"{field} {text}");
    }

    private static bool IsThing(string field) => Array.Exists(Things, thing => thing.Name == field);

    private static string Describe(List<ItemData> items) => string.Join(' ', items.ConvertAll(static item => $"{item.Id}:{item.TID}/{item.TID2}/{item.TID3}/{item.TID32}"));

    private sealed class Snapshot
    {
        public Snapshot(GameManager game)
        {
            foreach (var (name, read) in GameFields)
                Values[("", name)] = read(game).ToString()!;
            foreach (var hero in game.GetBattles().SelectMany(static battle => battle.GetAllUnitsInBattle()).Where(static unit => !unit.IsNpc))
            {
                Turns[hero.Nickname] = hero.Battle.CurrentTurn;
                foreach (var (name, read) in Things.Concat(Growth))
                    Values[(hero.Nickname, name)] = read(hero).ToString()!;
            }
        }

        public Dictionary<(string Owner, string Field), string> Values { get; } = [];

        private Dictionary<string, int> Turns { get; } = [];

        public int TurnOf(string nickname) => Turns[nickname];
    }
}
