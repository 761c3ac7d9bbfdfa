using Vorn.Engine.Pictures;

namespace Vorn.Client;

/// <summary>What one fighter did in a round or in a whole game.</summary>
public sealed class BattleAssetData
{
    /// <summary>Of this round, by nickname; a monster's has its index behind it.</summary>
    public static Dictionary<string, BattleAssetData> RoundBattleDataDic { get; } = [];

    public Sprite? Portrait { get; set; }

    public string Name { get; set; } = "";

    public bool IsAlly { get; set; }

    public bool IsNpc { get; set; }

    public double DamageDealt { get; set; }

    public double TrueDamageDealt { get; set; }

    public double DamageTaken { get; set; }

    public int HealingDone { get; set; }

    /// <summary>None until the state of the other battles was shown.</summary>
    public (int Turn, List<BattleStatusData> Statuses)? LatestBattleStatuses { get; set; }

    public static BattleAssetData GetRoundBattleData(string key)
    {
        if (!RoundBattleDataDic.TryGetValue(key, out var data))
            RoundBattleDataDic[key] = data = new BattleAssetData();
        return data;
    }
}
