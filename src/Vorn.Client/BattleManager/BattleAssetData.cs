using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Engine.Pictures;

namespace Vorn.Client;

/// <summary>What one fighter did in a round, or in a whole game.</summary>
public sealed class BattleAssetData
{
    private static readonly OrderedDictionary<string, BattleAssetData> RoundTable = [];
    private static readonly OrderedDictionary<string, BattleAssetData> ResultTable = [];
    private static IReadOnlyList<PlayerInfoOfEndGame> ends = [];

    /// <summary>Of this round, by nickname; a monster's has its index behind it.</summary>
    public static IReadOnlyDictionary<string, BattleAssetData> RoundBattleDataDic => RoundTable;

    /// <summary>Of the game, in the order in which the fighters first appeared.</summary>
    public static IReadOnlyDictionary<string, BattleAssetData> ResultBattleDataDic => ResultTable;

    /// <summary>Of a labyrinth game.</summary>
    public static int Round { get; set; }

    /// <summary>This round already counts in the game's table.</summary>
    public static bool IsReturn { get; set; }

    /// <summary>The player fights on the red team.</summary>
    public static bool IsRedPlayer { get; set; }

    public int Rank { get; set; }

    public Sprite? Portrait { get; set; }

    public string Name { get; set; } = "";

    public int TrophyPoint { get; set; }

    public bool IsAlly { get; set; }

    public bool IsNpc { get; set; }

    /// <summary>Where two teams fight, the allies are the blue one.</summary>
    public bool IsRedTeam { get; set; }

    /// <summary>Set effects at the battle's end.</summary>
    public List<SetEffectSummary> EquipSetList { get; set; } = [];

    public List<ItemData> EquipList { get; set; } = [];

    public double DamageDealt { get; set; }

    public double TrueDamageDealt { get; set; }

    public double DamageTaken { get; set; }

    public int HealingDone { get; set; }

    /// <summary>None until the state of the other battles was shown.</summary>
    public (int Turn, List<BattleStatusData> Statuses)? LatestBattleStatuses { get; set; }

    public static BattleAssetData GetRoundBattleData(string key)
    {
        if (!RoundTable.TryGetValue(key, out var data))
            RoundTable.Add(key, data = new BattleAssetData());
        return data;
    }

    public static BattleAssetData? GetResultBattleData(string key)
    {
        if (ResultTable.TryGetValue(key, out var data))
            return data;

        Log.Trace($"[BattleAssetData] GetResultBattleData() ResultBattleDataDic not found key : {key}");
        return null;
    }

    public static void Reset()
    {
        RoundBattleDataClear();
        ResultBattleDataClear();
        Round = 0;
        IsReturn = IsRedPlayer = false;
    }

    public static void RoundBattleDataClear() => RoundTable.Clear();

    public static void ResultBattleDataClear()
    {
        ResultTable.Clear();
        ends = [];
    }

    /// <summary>How the game server ends a live game. It has seen all rounds; whoever was away has not.</summary>
    public static void TakeEnds(IReadOnlyList<PlayerInfoOfEndGame> players) => ends = players;

    /// <summary>Adds the round to the game's table, once however often it is asked for.</summary>
    public static void AddBattleData()
    {
        foreach (var (name, data) in RoundTable)
        {
            // Somebody who was not seen in this round has no name here.
            if (!IsReturn && data.Name.Length > 0)
            {
                if (!ResultTable.TryGetValue(name, out var result))
                    ResultTable.Add(name, result = new BattleAssetData { Name = name, Portrait = data.Portrait, IsAlly = data.IsAlly, IsNpc = data.IsNpc, IsRedTeam = !data.IsAlly });
                result.AddData(data);
            }
        }

        foreach (var end in ends)
        {
            if (!ResultTable.TryGetValue(end.Nickname, out var player))
                continue;

            player.TrophyPoint = end.TrophyPoint;
            if (end.Deeds is { } deeds)
                (player.DamageDealt, player.DamageTaken, player.HealingDone) = (deeds.DamageDealt, deeds.DamageTaken, deeds.HealingDone);
        }

        IsReturn = true;
    }

    public void AddData(BattleAssetData data)
    {
        DamageDealt += data.DamageDealt;
        TrueDamageDealt += data.TrueDamageDealt;
        DamageTaken += data.DamageTaken;
        HealingDone += data.HealingDone;
    }

    public static double GetTopDamageDealt() => ResultTable.Values.Max(static data => data.DamageDealt);

    public static double GetTopDamageTaken() => ResultTable.Values.Max(static data => data.DamageTaken);

    public static double GetTopHealingDone() => ResultTable.Values.Max(static data => data.HealingDone);
}

/// <summary>How far a fighter came with a set of items.</summary>
/// <param name="Race"><see cref="RaceType.Max"/> for a material's set.</param>
/// <param name="Material"><see cref="MaterialType.Max"/> for a race's set.</param>
public sealed record SetEffectSummary(bool IsActive, RaceType Race, MaterialType Material, int MatchCount, int MaxMatchCount);
