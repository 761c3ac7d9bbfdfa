/*
 * Adds units to the running battle, either from a character template or as a copy of the unit
 * itself. Both ways meet in Join, which strips the summoning skills, packs the rest into the
 * records that a party builds units from, and lets the party create the unit on the summoner's
 * position. Only then is the newcomer marked, told its place in the party and announced with a
 * CreateNewUnitEvent.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.AI;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Data;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Units;

// Units that join the battle while it runs.
public partial class Unit
{
    /// <summary>A helper that leaves its party when it dies, and gives nothing to its killer.</summary>
    public void SummonUnit(int characterId)
    {
        var character = TemplateContainer<CharactersTemplate>.Find(characterId);
        // The true marks the skill as equipped; the constructor's GetEquippedSkills passes over
        // the others. The level list below must have one entry per skill, or GetRemovedSummonSkill
        // rejects the pair.
        var skills = GetSkillsByTemplate(character).ConvertAll(static skill => new CharacterSkill(skill.Id, true));
        var levels = skills.ConvertAll(static _ => 0);
        Join(character, skills, levels, 0, new ItemInfo(), static unit => unit.SetSummonUnit(true));
    }

    /// <summary>A copy of the unit with its items and skills, but without its skins. It counts as a monster, and stays when it dies.</summary>
    public void SummonUnitFromSelf() => Join(
        template, GetAllPreselectedSkills(), GetSkillLevelsForNextBattle(), externalIncreasedExp, ItemInfo.GetItemInfo().DeepCopy(), null);

    private Unit? Join(
        CharactersTemplate character, List<CharacterSkill> skills, List<int> levels, int earnedExp, ItemInfo itemInfo, Action<Unit>? mark)
    {
        // Nobody who was summoned summons in turn.
        if (GetRemovedSummonSkill(skills, levels) is var (kept, keptLevels))
            (skills, levels) = (kept, keptLevels);

        var owned = new CharacterUpgradedData
        {
            TemplateId = character.Id,
            EarnedExp = earnedExp,
            IncreasedExp = earnedExp,
            Skills = skills,
            SkillAlignmentInfo = new SkillAlignmentInfo(character.Id, skills),
        };
        // The new unit gets the complete race and material lists, not those of the summoner.
        var (allRaces, allMaterials) = Consts.GetAllSets();
        var record = new CharacterRelatedDatas(
            character.NameRef.Get(), new CharacterData(owned, new CharacterVariables { Exp = exp, SkillLevels = levels }), itemInfo,
            allRaces, allMaterials, 0, accountLevel, "", []);
        // Computer controllers drive the new unit. Its level is the summoner's without the Leather
        // bonus, because a copy carries the items too and its own GetLevel adds that bonus again.
        var data = new CharacterDataForBattle(
            record, true, new AIActionController(), new AISkillLevelUpController(), new AIItemController(), battle.CreateUnitEventHandler(),
            IsNpc ? npcLevel : CalculateLevelByExp(exp), null, null, null);

        // The party may create no unit; then nothing is marked or announced.
        if (party.CreateUnit(data, Position, this) is not { } unit)
            return null;

        // The mark is set before the event, so whoever handles it can already see a summoned unit.
        // SetUnitInfos needs the index in the party and so has to follow CreateUnit.
        mark?.Invoke(unit);
        unit.SetUnitInfos();
        battle.ProcessEvent(
            new CreateNewUnitEvent(this, unit, unit.GetUnitInfo(), battle.GetBattleEventIndex(), battle.CurrentTurn),
            battle.GetEventHandler(),
            static (e, handler) => handler.Process(e));
        return unit;
    }

    /// <summary>The skills that don't summon, with their levels.</summary>
    public static (List<CharacterSkill> Skills, List<int> Levels)? GetRemovedSummonSkill(List<CharacterSkill> skills, List<int> levels)
    {
        // The lists belong together by position, so different lengths cannot be filtered. With
        // null as the answer, Join goes on with the lists it was given.
        if (skills.Count != levels.Count)
        {
            Log.AssertAndError($"invalid count {skills.Count} vs {levels.Count}");
            return null;
        }

        var kept = (Skills: new List<CharacterSkill>(skills.Count), Levels: new List<int>(skills.Count));
        for (var i = 0; i < skills.Count; i++)
        {
            // The id -1 is tested first, so that no template is looked up for it. Skill and level
            // are dropped together: levels 2, 0, 1 with a summoning second skill become 2, 1.
            if (skills[i].TemplateId == -1 || IsSummoning(TemplateContainer<SkillsTemplate>.Find(skills[i].TemplateId), levels[i]))
                continue;

            kept.Skills.Add(skills[i]);
            kept.Levels.Add(levels[i]);
        }

        return kept;
    }

    /// <summary>
    /// The effects depend on the level, so the same skill may summon at one level and not at
    /// another. No effect list counts as not summoning.
    /// </summary>
    private static bool IsSummoning(SkillsTemplate skill, int level)
    {
        List<ISkillEffect>? effects = skill.Type == SkillType.Active ? skill.GetActiveEffects(level) : skill.GetPassiveSkillEffects(level);
        return effects?.Exists(static effect => effect.GetInstantTemplate()?.Type is InstantType.Summon or InstantType.SummonSelf) ?? false;
    }
}
