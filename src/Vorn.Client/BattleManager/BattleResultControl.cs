/*
 * Keeps the outcome of the last battle in static properties and turns it into figures for display.
 * GetClanDungeonResult reads those properties, so they must be filled before it is called and
 * Reset only afterwards. SetRank works on the entries of BattleAssetData.ResultBattleDataDic
 * instead and writes each rank back into them, while GetSetEffectTexts depends only on the unit it
 * is given.
 */
using ClientDataContainer;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Log;

namespace Vorn.Client;

/// <summary>What a battle leaves for the result screen.</summary>
public static class BattleResultControl
{
    public enum Type { None, Arena, Labyrinth, Story, ClanDungeon }

    /// <summary>Monsters have no place among the players.</summary>
    private const int MonsterRank = 9999;

    public static Type UIType { get; set; }

    public static bool IsWin { get; set; }

    /// <summary>In seconds, of a clan dungeon.</summary>
    public static int BattleTime { get; set; }

    /// <summary>
    /// Key by which GetClanDungeonResult finds the stage template; it must name an existing stage
    /// by then.
    /// </summary>
    public static int StageNo { get; set; }

    public static bool IsTeamLeader { get; set; }

    /// <summary>The player was away for most of a live game: it counts for no clan.</summary>
    public static bool IsUnearned { get; set; }

    public static void Reset()
    {
        UIType = Type.None;
        IsWin = IsTeamLeader = IsUnearned = false;
        BattleTime = StageNo = 0;
    }

    public static void Init() => Log.Trace("[BattleResultControl] Init()");

    /// <summary>
    /// Ranks players from 1 by falling score. The sort is stable, so equal scores keep the
    /// dictionary's order and still get different ranks: 500, 700, 500 become 2, 1, 3.
    /// </summary>
    public static void SetRank()
    {
        Log.Trace("[BattleResultControl] SetRank()");
        var players = new List<(BattleAssetData Data, double Score)>();
        foreach (var data in BattleAssetData.ResultBattleDataDic.Values)
        {
            // Set before the NPC check, so that NPCs keep it and sort behind the players.
            data.Rank = MonsterRank;
            if (data.IsNpc)
                continue;

            var score = GetScore(data.DamageDealt, data.DamageTaken, data.HealingDone);
            Log.Trace($"[BattleResultControl] SetRank() Name : {data.Name} Score : {score}");
            players.Add((data, score));
        }

        foreach (var (index, (data, _)) in players.OrderByDescending(static player => player.Score).Index())
            data.Rank = index + 1;
    }

    /// <summary>
    /// Healing weighs half as much as damage: 100 dealt, 50 taken and 40 healed give 200 + 100 + 40
    /// = 340.
    /// </summary>
    public static double GetScore(double damageDealt, double damageTaken, double healingDone) => 2 * damageDealt + 2 * damageTaken + healingDone;

    /// <summary>The sets of which the unit wears anything, races first.</summary>
    public static List<SetEffectSummary> GetSetEffectTexts(Unit unit)
    {
        var sets = new List<SetEffectSummary>();
        // Max ends both loops and also fills the field that does not apply: a race set carries
        // MaterialType.Max, a material set RaceType.Max.
        for (var race = RaceType.Human; race < RaceType.Max; race++)
            Add(unit.ItemInfo.GetRaceSetInfo(race), race, MaterialType.Max, ItemInfoForBattle.GetCombinationRaceMaxMatchCount(race));
        for (var material = MaterialType.Glass; material < MaterialType.Max; material++)
            Add(unit.ItemInfo.GetMaterialSetInfo(material), RaceType.Max, material, ItemInfoForBattle.GetCombinationMaterialMaxMatchCount(material));
        return sets;

        // A set with some pieces but level 0 is still listed, with its first argument false.
        void Add(ItemSetInfo set, RaceType race, MaterialType material, int maxMatchCount)
        {
            if (set.MatchCount > 0)
                sets.Add(new SetEffectSummary(set.Level > 0, race, material, set.MatchCount, maxMatchCount));
        }
    }

    /// <summary>What the clan gets for the player's run through its dungeon.</summary>
    public static ClanDungeonResult GetClanDungeonResult()
    {
        var stage = TemplateContainer<ClanDungeonStageTemplate>.Find(StageNo);
        // An unearned game yields 0 points of both kinds, though the times and IsWin are still
        // reported.
        var (battle, time) = IsUnearned ? (0, 0) : stage.GetPoints(IsWin, IsTeamLeader, BattleTime);
        // Remaining time stops at 0: with a goal of 300, a battle of 240 leaves 60 and one of 340
        // leaves 0.
        return new ClanDungeonResult(stage.Name, stage.SecondsToClear, BattleTime, battle, Math.Max(0, stage.SecondsToClear - BattleTime), time, IsWin, battle + time);
    }
}

/// <summary>Times in seconds.</summary>
public sealed record ClanDungeonResult(
    string Floor, int GoalTime, int BattleTime, int BattlePoints, int RemainTime, int TimePoints, bool IsWin, int ResultPoints);
