/*
 * Works out a hero's upgrade level from the experience paid in, and from that level the upgrade
 * costs and stats. The constructor groups the level-up records by hero once, and the methods then
 * only read that map, so the templates must be loaded before the first use. Most queries go
 * through GetExternalLevel, which gives 0 for a missing or unknown hero, and the methods built on
 * it pass that 0 on as "nothing". The class also sums the stats that skins add and builds skill
 * lists for heroes.
 */
using ClientDataContainer.Interfaces;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace ClientDataContainer;

/// <summary>
/// What a hero's upgrades and skins are worth. The upgrade ("external") level, from 1 to 20, is bought outside battle
/// and has nothing to do with the level that a hero reaches within one.
/// </summary>
public sealed class CharacterStatHelper : Singleton<CharacterStatHelper>
{
    private const int MinLevel = 1;
    private const int MaxLevel = Consts.MaxExternalLevel;

    // By hero; entry i reaches level i + 2.
    private readonly Dictionary<int, List<CharactersLevelUpTemplate>> levelUps = [];

    public CharacterStatHelper()
    {
        // Records whose hero reference is invalid are left out, as they would otherwise gather
        // under the id of the invalid template.
        foreach (var levelUp in TemplateContainer<CharactersLevelUpTemplate>.Values.Where(levelUp => !levelUp.NameRef.IsInvalid()))
        {
            if (!levelUps.TryGetValue(levelUp.NameRef.Id, out var ofHero))
                levelUps.Add(levelUp.NameRef.Id, ofHero = []);
            // Keeps the order of the table. The methods that index this list or add up its costs
            // rely on the records standing in ascending level.
            ofHero.Add(levelUp);
        }

        foreach (var (heroId, ofHero) in levelUps)
        {
            // Level 1 costs nothing and has no record, so levels 1 to 20 need 19 records. Only
            // heroes with at least one record are in the map and get checked here.
            if (ofHero.Count != MaxLevel - MinLevel)
                Log.AssertAndErrorAndExit($"invalid datas! {heroId} - {ofHero.Count}");
        }
    }

    public enum StatisticsType
    {
        HealthPoint,
        Speed,
        PhysicalAttack,
        MagicAttack,
        PhysicalDefense,
        MagicDefense,
        PhysicalPenetration,
        MagicPenetration,
        CriticalRate,
        CriticalDamage,
        CrowdControlHit,
        CrowdControlResistance,
    }

    /// <summary>1 to 20; 0 for a hero that does not exist.</summary>
    public int GetExternalLevel(CharacterUpgradedData? characterUpgradedData)
    {
        if (!Check(characterUpgradedData))
            return 0;

        var level = MinLevel;
        var needed = 0;
        // Costs add up from level 1, and reaching a sum exactly is enough for the level. With
        // costs of 10 and 20, experience 9 gives level 1, 10 to 29 gives level 2, and 30 gives
        // level 3.
        foreach (var levelUp in LevelUpsOf(characterUpgradedData.TemplateId))
        {
            needed += levelUp.NeedExp;
            if (characterUpgradedData.IncreasedExp < needed)
                break;
            level++;
        }

        return level;
    }

    /// <summary>One more than the level, even at the top.</summary>
    public int GetNextExternalLevel(CharacterUpgradedData? characterUpgradedData)
    {
        var level = GetExternalLevel(characterUpgradedData);
        // Level 0 stays 0, so that a hero that does not exist is not taken for one about to reach
        // level 1.
        return level == 0 ? 0 : level + 1;
    }

    /// <summary>The cost of the whole next upgrade, whatever is already paid; 0 at the top.</summary>
    public int GetNeedExpToLevelUp(CharacterUpgradedData? characterUpgradedData) => GetNextLevelUp(characterUpgradedData)?.NeedExp ?? 0;

    public int GetNeedGoldToLevelUp(CharacterUpgradedData? characterUpgradedData) => GetNextLevelUp(characterUpgradedData)?.NeedGold ?? 0;

    public (int NeedExp, int NeedGold)? GetNextIncreasingExpAndGold(CharacterUpgradedData? characterUpgradedData)
    {
        var level = GetExternalLevel(characterUpgradedData);
        // Level 0 means no such hero and the top level has no further upgrade, so both give null.
        // The null test comes after GetExternalLevel, which has already logged the missing data.
        if (characterUpgradedData is null || level is < MinLevel or >= MaxLevel)
            return null;

        var ofHero = LevelUpsOf(characterUpgradedData.TemplateId);
        // Entry 0 leads from level 1 to 2, so the next upgrade from level n is entry n - 1: at
        // level 3 it is entry 2, which reaches level 4. The count test keeps that index inside the
        // list.
        if (ofHero.Count >= level)
            return (ofHero[level - 1].NeedExp, ofHero[level - 1].NeedGold);

        Log.AssertAndError($"what the hell.. {characterUpgradedData.TemplateId}");
        return null;
    }

    /// <summary>What it takes to get from level 1 to this one. Level 0 stands for all upgrades.</summary>
    public int GetTotalIncreasedExp(int characterTemplateId, int level)
    {
        if (!levelUps.TryGetValue(characterTemplateId, out var ofHero))
        {
            Log.Error($"invalid template id {characterTemplateId}");
            return 0;
        }

        // Reaching level n takes n - 1 upgrades: level 3 sums entries 0 and 1, and level 1 sums
        // none. Take stops at the end of the list, so a level above the top gives the full cost.
        return ofHero.Take(level < MinLevel ? ofHero.Count : level - 1).Sum(levelUp => levelUp.NeedExp);
    }

    /// <summary>
    /// Sums levels, not the experience paid into the heroes: two heroes at levels 3 and 5 give 8. A
    /// hero that fails the check adds 0.
    /// </summary>
    public int CalculateUserExpFromCharacters(IReadOnlyList<CharacterUpgradedData> characters) => characters.Sum(GetExternalLevel);

    /// <summary>
    /// The growth counts from level 1, which returns stat unchanged. With stat 100 and levelUpStat
    /// 10, level 5 gives 100 + 10 * 4 = 140.
    /// </summary>
    public int GetStatByLevelUp(int stat, int levelUpStat, int level) => stat + levelUpStat * (level - 1);

    /// <summary>What the upgrades add in all; null for level 1, which adds nothing.</summary>
    public IUnitBaseStats? GetStatByExternalLevel(int characterTemplateId, int externalLevel)
    {
        // Level 2 is the first with a record, at index 0, so level 20 is at index 18. Levels below
        // 2 end in null without an error being logged.
        var index = externalLevel - 2;
        if (index < 0)
            return null;

        if (!levelUps.TryGetValue(characterTemplateId, out var ofHero))
        {
            Log.AssertAndError($"what is this? {characterTemplateId}");
            return null;
        }

        if (index >= ofHero.Count)
        {
            Log.AssertAndError($"what is this level? {index} - {characterTemplateId}");
            return null;
        }

        return ofHero[index];
    }

    public int GetCurrentStatistics(StatisticsType statisticsType, CharacterUpgradedData? characterUpgradedData) =>
        GetStatistics(statisticsType, characterUpgradedData, GetExternalLevel(characterUpgradedData));

    /// <summary>After the next upgrade; 0 when there is none.</summary>
    public int GetNextStatistics(StatisticsType statisticsType, CharacterUpgradedData? characterUpgradedData)
    {
        var level = GetExternalLevel(characterUpgradedData);
        // The top level is excluded before the addition, so the level asked for is never above
        // MaxLevel.
        return level is 0 or MaxLevel ? 0 : GetStatistics(statisticsType, characterUpgradedData, level + 1);
    }

    public int GetBaseStatistics(StatisticsType statisticsType, CharactersTemplate template) => Read(statisticsType, template.Base);

    /// <summary>
    /// A record holds the total gain up to its level, not the gain of one step. Add only the record
    /// of the level in question; adding those of the lower levels too would count their gains
    /// twice.
    /// </summary>
    public int AddStatistics(StatisticsType statisticsType, CharactersLevelUpTemplate template, int stat) => stat + Read(statisticsType, template);

    /// <summary>What the hero's skins add, worn or not.</summary>
    public List<IUnitBaseStats> GetAdditionalStats(CharacterUpgradedData characterUpgradedData) =>
        [.. characterUpgradedData.Skins.Select(skin => TemplateContainer<SkinsTemplate>.Find(skin.TemplateId).Stat)];

    /// <summary>
    /// This sum and those below take the list from GetAdditionalStats, one entry per skin, and give
    /// 0 for an empty list.
    /// </summary>
    public int GetAdditionalHp(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.Hp);

    public int GetAdditionalSpeed(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.Speed);

    public int GetAdditionalPhysicalAttack(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.PhysicalAttack);

    public int GetAdditionalMagicalAttack(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.MagicalAttack);

    public int GetAdditionalPhysicalDefence(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.PhysicalDefence);

    public int GetAdditionalMagicalDefence(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.MagicalDefence);

    public int GetAdditionalCriticalRate(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.CriticalRate);

    public int GetAdditionalCriticalDamage(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.CriticalDamage);

    public int GetAdditionalEffectAccuracy(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.EffectAccuracy);

    public int GetAdditionalEffectResistance(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.EffectResistance);

    public int GetAdditionalPhysicalDefenceIgnorance(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.PhysicalDefenceIgnorance);

    public int GetAdditionalMagicalDefenceIgnorance(IReadOnlyList<IUnitBaseStats> stats) => stats.Sum(stat => stat.MagicalDefenceIgnorance);

    /// <summary>The skills that a newly won hero knows and uses; null for a hero that does not exist.</summary>
    public List<CharacterSkill>? MakeDefaultCharacterSkills(int characterTemplateId)
    {
        if (FindHero(characterTemplateId) is not { } hero)
            return null;

        return [.. hero.Skill
            .Where(skill => skill.Default && !skill.NameConditionalRef.IsInvalid())
            .Select(skill => new CharacterSkill(skill.NameConditionalRef.Id, true))];
    }

    /// <summary>The skills at these places of the hero's list, at most six, each once.</summary>
    public List<CharacterSkill>? MakeCustomCharacterSkills(int characterTemplateId, IReadOnlyList<int> indexes)
    {
        if (FindHero(characterTemplateId) is not { } hero)
            return null;

        // The limit applies to the indexes as passed in, before bad or repeated ones are dropped,
        // so seven indexes are refused even if they name one skill.
        if (indexes.Count > Consts.MaxSkillCount)
        {
            Log.AssertAndError($"skill selection limit exceeded! choose count :  {indexes.Count}");
            return null;
        }

        // Indexes outside the list or at an invalid skill are dropped without a log entry.
        // Distinct works on skill ids, so two places with the same skill also give one entry:
        // indexes 2, 2 and -1 yield one skill if place 2 is valid. The order of the indexes is
        // kept.
        return [.. indexes
            .Where(index => index >= 0 && index < hero.Skills.Count && !hero.Skills[index].IsInvalid())
            .Select(index => hero.Skills[index].Id)
            .Distinct()
            .Select(skillId => new CharacterSkill(skillId, true))];
    }

    /// <summary>
    /// Turns the invalid template that Find gives for an unknown id into a logged null, so callers
    /// need only one null test.
    /// </summary>
    private static CharactersTemplate? FindHero(int characterTemplateId)
    {
        var hero = TemplateContainer<CharactersTemplate>.Find(characterTemplateId);
        if (!hero.IsInvalid())
            return hero;

        Log.AssertAndError($"invalid template id {characterTemplateId}");
        return null;
    }

    /// <summary>
    /// The attribute tells the compiler that the argument is not null after a true result, which
    /// lets GetExternalLevel use it without a further test.
    /// </summary>
    private static bool Check([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] CharacterUpgradedData? characterUpgradedData)
    {
        if (characterUpgradedData is null)
        {
            Log.AssertAndError("characterUpgradedData is null!");
            return false;
        }

        if (TemplateContainer<CharactersTemplate>.Find(characterUpgradedData.TemplateId).IsInvalid())
        {
            Log.AssertAndError($"characterUpgradedData is invalid! {characterUpgradedData.TemplateId}");
            return false;
        }

        return true;
    }

    /// <summary>
    /// The one place where the enum's names meet the stat properties, some of which are named
    /// differently: CrowdControlHit reads EffectAccuracy, and the penetrations read the defence
    /// ignorances. A new enum value without a case here reads as 0.
    /// </summary>
    private static int Read(StatisticsType statisticsType, IUnitBaseStats stats) => statisticsType switch
    {
        StatisticsType.HealthPoint => stats.Hp,
        StatisticsType.Speed => stats.Speed,
        StatisticsType.PhysicalAttack => stats.PhysicalAttack,
        StatisticsType.MagicAttack => stats.MagicalAttack,
        StatisticsType.PhysicalDefense => stats.PhysicalDefence,
        StatisticsType.MagicDefense => stats.MagicalDefence,
        StatisticsType.PhysicalPenetration => stats.PhysicalDefenceIgnorance,
        StatisticsType.MagicPenetration => stats.MagicalDefenceIgnorance,
        StatisticsType.CriticalRate => stats.CriticalRate,
        StatisticsType.CriticalDamage => stats.CriticalDamage,
        StatisticsType.CrowdControlHit => stats.EffectAccuracy,
        StatisticsType.CrowdControlResistance => stats.EffectResistance,
        _ => 0,
    };

    /// <summary>
    /// A hero without records gets a new empty list that is not stored in the map, so loops and
    /// searches over it simply find nothing.
    /// </summary>
    private List<CharactersLevelUpTemplate> LevelUpsOf(int characterTemplateId) => levelUps.GetValueOrDefault(characterTemplateId) ?? [];

    private CharactersLevelUpTemplate? GetNextLevelUp(CharacterUpgradedData? characterUpgradedData)
    {
        var next = GetNextExternalLevel(characterUpgradedData);
        // Searches by UpLevel, not by place in the list. At the top, next is MaxLevel + 1, and
        // when no record has that level the result is null, which the callers turn into a cost of
        // 0.
        return characterUpgradedData is null ? null : LevelUpsOf(characterUpgradedData.TemplateId).Find(levelUp => levelUp.UpLevel == next);
    }

    private int GetStatistics(StatisticsType statisticsType, CharacterUpgradedData? characterUpgradedData, int level)
    {
        if (characterUpgradedData is null || level == 0)
            return 0;

        var stat = GetBaseStatistics(statisticsType, TemplateContainer<CharactersTemplate>.Find(characterUpgradedData.TemplateId));
        // One record is enough, as it carries all gains up to its level. When none matches, as is
        // normal for level 1, the base stat is returned alone.
        var levelUp = LevelUpsOf(characterUpgradedData.TemplateId).Find(candidate => candidate.UpLevel == level);
        return levelUp is null ? stat : AddStatistics(statisticsType, levelUp, stat);
    }
}
