/*
 * Builds the computer-run side of a battle as a list of CharacterDataForBattle. MakeEnemyNpcDatas
 * picks one of four builders by the kind of round; each turns its template entries into a
 * character, items, skills and levels, and MakeNpc assembles the finished unit from them. The
 * builders for random bosses and ordinary monsters share randomGeneratorForPveNpcCreation, so the
 * number and order of draws for one enemy decide what the next one gets. The stage builder can
 * also set IsBossOfStoryMode.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.AI;
using GameContents.Battle.Items;
using GameContents.Data;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle;

// The computer-made enemies of a round. Their choices come from the round's own generator, their item ids from the pool.
public sealed partial class BattleCommunicator
{
    /// <summary>Enemies of the very first stage drop a little gold and no items: the lesson counts on it.</summary>
    private sealed class NpcDropInfo : INpcDropInfo
    {
        /// <summary>
        /// MakeStageEnemies creates this object without setting anything, so the probability and
        /// the minimum gold are 0 and the maximum is 20.
        /// </summary>
        public int DropProb { get; set; }

        public int MaxDropGold { get; set; } = 20;

        public int MinDropGold { get; set; }
    }

    /// <summary>The enemy side of one battle; every battle gets its own.</summary>
    private List<CharacterDataForBattle> MakeEnemyNpcDatas(
        IRound template, ItemPool itemPool, int offset, StagesEnemiesTemplate? stageEnemies)
    {
        // The first match wins: a stage record goes before a boss of the template, and a boss
        // before the clan dungeon check. Only the two builders that receive offset raise levels by
        // it.
        if (stageEnemies is not null)
            return MakeStageEnemies(stageEnemies, itemPool);
        // A boss of level 0 counts as none, and the round goes on to the monsters below.
        if (template.GetBoss() is { Level: not 0 } boss)
            return MakeRandomBossByTemplate(boss, template.GetNpcDropInfo(), itemPool, offset);
        return template is ClanDungeonStageTemplate floor
            ? MakeClanDungeonMonsterCharacterDataForBattle(floor)
            : MakeNpcCharacterDataForBattle(template.Values(), offset);
    }

    private List<CharacterDataForBattle> MakeStageEnemies(StagesEnemiesTemplate record, ItemPool itemPool)
    {
        var enemies = new List<CharacterDataForBattle>();
        foreach (var entry in record.Boss)
        {
            var character = entry.CharacterConditionalRef;
            if (character.IsInvalid())
                continue;

            var name = character.NameRef.Get();
            // OfType drops null results, so an item that could not be created is left out and the
            // enemy still appears.
            var items = entry.Item
                .Select(item => itemPool.CreateItem(name, item.Tid1, item.Tid2, item.Tid3, item.Tid4))
                .OfType<ItemData>()
                .ToList();
            // Filtered once, before the two conversions below, so that a skill and its level keep
            // the same index. Filtering only one of the lists would give levels to the wrong
            // skills.
            var skills = entry.Skill.FindAll(skill => !skill.NameConditionalRef.IsInvalid());
            var exp = 0;
            // Other characters keep 0 experience. One playable hero among the entries is enough to
            // set the flag, and this method does not set it back.
            if (character.IsPlayableCharacter)
            {
                exp = CharacterStatHelper.Instance.GetTotalIncreasedExp(character.Id, entry.ExternalLevel);
                IsBossOfStoryMode = true;
            }

            // The record counts skill levels from 1 and the battle from 0, hence the minus one: 3
            // becomes 2, 1 becomes 0, and 0 becomes -1, not learnt.
            enemies.Add(MakeNpc(
                character,
                exp,
                skills.ConvertAll(skill => new CharacterSkill(skill.NameConditionalRef.Id, true)),
                new CharacterVariables { SkillLevels = skills.ConvertAll(skill => skill.Level - 1) },
                new ItemInfo(0, [], items),
                Consts.GetAllSets(),
                entry.Level,
                stageNo == Consts.BaseStageId ? new NpcDropInfo() : entry,
                initialXOffset: entry.InitialOffset,
                accountLevel: entry.AccountLevel,
                storyDropInfo: entry));
        }

        return enemies;
    }

    private List<CharacterDataForBattle> MakeRandomBossByTemplate(IBoss boss, INpcDropInfo? dropInfo, ItemPool itemPool, int offset)
    {
        var random = randomGeneratorForPveNpcCreation;
        var bosses = new List<CharacterDataForBattle>();
        for (var i = 0; i < boss.Count; i++)
        {
            // One draw after the other in this order: hero, items, skill levels, equipped skills.
            var character = PlayableCharacterListHolder.Instance.GetRandomPlayableCharacter(random);
            var name = character.NameRef.Get();
            // ToList makes the item draws happen here. Left lazy, the query would draw only when
            // it is read, after the skill levels, and change the sequence.
            var items = boss.GetItems()
                .Where(item => item.Tier != ItemTier.Max)
                .Select(item => itemPool.CreateNpcItemData(item.Tier, item.Level, name, random))
                .OfType<ItemData>()
                .ToList();
            // Rounds up to 10 give 0. Round 15 gives 5, so external level and account level are
            // both 6 unless their caps are lower.
            var depth = Math.Max(0, round - 10);
            // Each step of offset counts double for bosses: level 5 with offset 3 becomes 11.
            var level = boss.Level + (2 * offset);
            // Drawn before the call to MakeNpc on purpose of order: arguments are evaluated from
            // left to right, so inside the call MakeCharacterSkills would draw first.
            var skillLevels = GetRandomSkillLevels(level);

            bosses.Add(MakeNpc(
                character,
                CharacterStatHelper.Instance.GetTotalIncreasedExp(character.Id, Math.Min(depth + 1, Consts.MaxExternalLevel)),
                MakeCharacterSkills(character),
                new CharacterVariables { SkillLevels = skillLevels },
                new ItemInfo(0, [], items),
                Consts.GetSets(round * 100, 0),
                level,
                dropInfo,
                accountLevel: Math.Min(depth + 1, Consts.MaxAccountLevel)));
        }

        return bosses;
    }

    /// <summary>
    /// Invalid entries are skipped before anything is drawn for them. Offset counts once here:
    /// level 3 with offset 2 becomes 5.
    /// </summary>
    private List<CharacterDataForBattle> MakeNpcCharacterDataForBattle(List<ICharacterContainer> entries, int offset)
    {
        var enemies = new List<CharacterDataForBattle>();
        foreach (var entry in entries)
        {
            var character = entry.NameConditionalRef;
            if (character.IsInvalid())
                continue;

            // An entry that does not implement INpcDropInfo turns into null, and the monster then
            // has no drop info.
            enemies.Add(MakeNpc(
                character,
                exp: 0,
                MakeCharacterSkills(character),
                variables: null,
                new ItemInfo(),
                Consts.GetAllSets(),
                entry.Level + offset,
                entry as INpcDropInfo));
        }

        return enemies;
    }

    /// <summary>
    /// The round selects the enemies, and nothing is drawn at random. Each enemy gets its own
    /// ItemInfo, whose items carry InvalidItemId instead of an id from the pool.
    /// </summary>
    private List<CharacterDataForBattle> MakeClanDungeonMonsterCharacterDataForBattle(ClanDungeonStageTemplate stage)
    {
        var enemies = new List<CharacterDataForBattle>();
        foreach (var enemy in stage.GetRoundEnemies(round))
        {
            var monster = enemy.ClanDungeonMonsterTemplate;
            var skills = monster.MonsterSkill.SkillConditionalRef;
            var itemInfo = new ItemInfo();
            foreach (var item in monster.MonsterItem.ItemConditionalRef)
                itemInfo.ItemDatas.TryAdd(new ItemData(Consts.InvalidItemId, item.Id), false);

            // Experience is the last entry of ExpPerLevel, and the level list has one maximum for
            // each skill, so both lists have the same length.
            enemies.Add(MakeNpc(
                monster.CharactersStringIdRef,
                exp: 0,
                skills.ConvertAll(skill => new CharacterSkill(skill.Id, true)),
                new CharacterVariables { Exp = Consts.ExpPerLevel[^1], SkillLevels = skills.ConvertAll(_ => Consts.MaxDefaultSkillLevel) },
                itemInfo,
                Consts.GetAllSets(),
                enemy.Level,
                enemy,
                externalOtherData: new ExternalOtherData { ClanDungeonMonsterTemplate = monster, Magnification = stage.StageLevel }));
        }

        return enemies;
    }

    /// <summary>
    /// Common last step of the four builders. Controllers and event handler are created anew for
    /// each enemy, so no two enemies share them through this method. The level goes into NpcLevel,
    /// not into the character data.
    /// </summary>
    private CharacterDataForBattle MakeNpc(
        CharactersTemplate character,
        int exp,
        List<CharacterSkill> skills,
        CharacterVariables? variables,
        ItemInfo itemInfo,
        (List<RaceType> Races, List<MaterialType> Materials) sets,
        int npcLevel,
        INpcDropInfo? dropInfo,
        int initialXOffset = 0,
        int accountLevel = 1,
        StagesEnemiesTemplate.CBoss? storyDropInfo = null,
        ExternalOtherData? externalOtherData = null)
    {
        var upgraded = new CharacterUpgradedData(character.Id, exp, exp, skills, new SkillAlignmentInfo(character.Id, skills), []);
        // Without variables the one-argument constructor decides the starting values; only
        // ordinary monsters take this way.
        var data = variables is null ? new CharacterData(upgraded) : new CharacterData(upgraded, variables);
        var related = new CharacterRelatedDatas(
            character.NameRef.Get(), data, itemInfo, sets.Races, sets.Materials, initialXOffset, accountLevel, "", []);
        return new CharacterDataForBattle(
            related,
            isNpc: true,
            new AIActionController(),
            new AISkillLevelUpController(),
            new AIItemController(),
            createUnitEventHandler(),
            npcLevel,
            dropInfo,
            storyDropInfo,
            externalOtherData);
    }

    /// <summary>Spreads the level's skill points over six skills; -1 is not learnt yet.</summary>
    private List<int> GetRandomSkillLevels(int level)
    {
        const int levelWithEverything = 17;
        const int maxTries = 100;

        // Returns before any draw, so a high level leaves the generator where it was.
        if (level >= levelWithEverything)
            return [.. Enumerable.Repeat(Consts.MaxDefaultSkillLevel, Consts.MaxSkillCount)];

        // The first skill is learnt from the start, which uses up level 1. The list must be at
        // least MaxSkillCount long, because the drawn slot indexes it.
        List<int> levels = [0, -1, -1, -1, -1, -1];
        // Hands out level - 1 points. Level 4 has three: drawn slots 0, 2 and 2 give 1, -1, 1, -1,
        // -1, -1. Level 1 or lower adds nothing.
        for (var point = 1; point < level; point++)
        {
            var tries = 0;
            int slot;
            // Draws again while the slot is full. The counter rises before the test, so the loop
            // gives up after 101 draws; the point is then logged and lost.
            do
            {
                slot = randomGeneratorForPveNpcCreation.GetRandom(Consts.MaxSkillCount);
                tries++;
            }
            while (levels[slot] >= Consts.MaxDefaultSkillLevel && tries <= maxTries);

            if (levels[slot] < Consts.MaxDefaultSkillLevel)
                levels[slot]++;
            else
                Log.AssertAndError($"invalid runned count {tries}");
        }

        return levels;
    }

    /// <summary>All skills of the character, six of them equipped: a base attack, an ultimate and four others.</summary>
    private List<CharacterSkill> MakeCharacterSkills(CharactersTemplate character)
    {
        // Templates and skills have the same length and order, so one index serves both lists
        // below.
        var templates = character.Skills.FindAll(template => !template.IsInvalid());
        var skills = templates.ConvertAll(template => new CharacterSkill(template.Id, false));

        var equipped = 0;
        // The count of equipped skills is also the slot to fill next. A character without skills
        // never enters the loop, so no draw is made from an empty range.
        while (equipped < Math.Min(Consts.MaxSkillCount, skills.Count) && HasSkillForSlot(equipped))
        {
            var index = randomGeneratorForPveNpcCreation.GetRandom(skills.Count);
            // A rejected draw still moves the generator on, so the number of draws varies from one
            // character to the next.
            if (skills[index].Equipped || !FitsSlot(templates[index], equipped))
                continue;

            skills[index].Equipped = true;
            equipped++;
        }

        // Fewer than the maximum is accepted if every skill is equipped. A character with eight
        // skills but no ultimate stops after the base attack, is logged, and is returned with one
        // equipped.
        if (equipped != Consts.MaxSkillCount && equipped != skills.Count)
            Log.AssertAndError($"invalid skill count.. {equipped}");
        return skills;

        // Without this a character that lacks a kind of skill would be drawn for until the end of time.
        bool HasSkillForSlot(int slot)
        {
            for (var i = 0; i < skills.Count; i++)
            {
                if (!skills[i].Equipped && FitsSlot(templates[i], slot))
                    return true;
            }

            return false;
        }
    }

    /// <summary>
    /// Slots from 2 on take any skill that is neither base attack nor ultimate, so a second base
    /// attack is never equipped.
    /// </summary>
    private static bool FitsSlot(SkillsTemplate skill, int slot) => slot switch
    {
        0 => skill.SkillCategory == SkillCategoryType.BaseAttack,
        1 => skill.SkillCategory == SkillCategoryType.Ultimate,
        _ => skill.SkillCategory is not (SkillCategoryType.BaseAttack or SkillCategoryType.Ultimate),
    };
}
