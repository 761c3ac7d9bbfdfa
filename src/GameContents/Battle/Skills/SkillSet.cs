/*
 * Sorts a unit's skills into overlapping lists for a battle and keeps those lists in step as
 * skills are learned. MakeSkills builds the moves first and then the chosen skills; learned ones
 * go through AddSkill, while unlearned ones wait in ReservedSkills until ActivateOrLevelUp takes
 * them out and adds them. An active skill stands in AllActiveSkills and, unless its category is
 * MoveSkill, in FightSkills as well, so code that walks both lists would meet it twice.
 * OnTurnEnded runs the cooldowns of the added skills only.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Skills;

/// <summary>
/// All skills of one unit. The order of the lists is behaviour: the unit picks among its usable skills by position, and its
/// passive skills fire one after the other.
/// </summary>
public sealed class SkillSet
{
    /// <summary>Unit level from which ultimate skills are offered.</summary>
    public const int UltimateGettableLevel = 6;

    /// <summary>The active skills without the moves.</summary>
    public List<ActiveSkill> FightSkills { get; } = [];

    public List<ActiveSkill> AllActiveSkills { get; } = [];

    public List<PassiveSkill> PassiveSkills { get; } = [];

    /// <summary>Skills that the unit may still learn. They are in none of the other lists and their cooldowns stand still.</summary>
    public List<Skill> ReservedSkills { get; set; } = [];

    public ActiveSkill? BaseAttack { get; set; }

    public ActiveSkill? MoveLeft { get; set; }

    public ActiveSkill? MoveRight { get; set; }

    /// <summary>The passive skill that may act in place of a plain move: of several, the one learned last.</summary>
    public PassiveSkill? MoveSkillOverride { get; set; }

    /// <summary>
    /// The moves go in first, so they stand at the front of AllActiveSkills.
    /// </summary>
    public void MakeSkills(List<SkillData> moveSkills, List<SkillData> skillInfos, Unit master, Battle battle)
    {
        foreach (var move in moveSkills)
            MakeMoveSkill(move, master, battle);

        foreach (var info in skillInfos)
            MakeSkill(info, master, battle);
    }

    private void MakeMoveSkill(SkillData move, Unit master, Battle battle)
    {
        // A move has to be an active skill without cooldown. Any other entry is logged and left
        // out, so MoveLeft or MoveRight can stay null.
        if (move.Template.Type != SkillType.Active || move.Template.CoolDown != 0)
        {
            Log.AssertAndError($"invalid type! {move.Template.Id}");
            return;
        }

        var skill = new ActiveSkill(move.Template, master, battle, move.Level);
        AddSkill(skill);
        // The direction is read from the instant template of the effect at (0, 0). A move that has
        // none, or one of another type, stays in the lists but fills neither slot.
        switch (move.Template.GetActiveEffect(0, 0)?.GetInstantTemplate()?.Type)
        {
            case InstantType.MoveLeft:
                // The first move for a direction keeps the slot; later ones are only listed.
                MoveLeft ??= skill;
                break;
            case InstantType.MoveRight:
                MoveRight ??= skill;
                break;
        }

        skill.SetMoveSkill();
    }

    private void MakeSkill(SkillData info, Unit master, Battle battle)
    {
        // An unlearned skill is created at level 0 instead of -1, so it is a complete skill object
        // while it waits and can be offered as a candidate.
        var isLearned = info.Level != Unit.UnacquiredSkillLevelExpression;
        var level = isLearned ? info.Level : 0;
        Skill skill;
        switch (info.Template.Type)
        {
            case SkillType.Active:
                var active = new ActiveSkill(info.Template, master, battle, level);
                // Unlike the move slots, the last base attack in the list wins.
                if (info.Template.SkillCategory == SkillCategoryType.BaseAttack)
                    BaseAttack = active;
                skill = active;
                break;

            case SkillType.Passive:
                skill = new PassiveSkill(info.Template, master, battle, level);
                break;

            // Skills of other types are dropped without a log entry.
            default:
                return;
        }

        if (isLearned)
            AddSkill(skill);
        else
            ReserveSkill(skill);
    }

    public void AddSkill(Skill? skill)
    {
        if (skill is ActiveSkill active)
            AddActiveSkill(active);
        else if (skill is PassiveSkill passive)
            AddPassiveSkill(passive);
    }

    public void AddActiveSkill(ActiveSkill skill)
    {
        AllActiveSkills.Add(skill);
        if (skill.Template.SkillCategory != SkillCategoryType.MoveSkill)
            FightSkills.Add(skill);
    }

    public void AddPassiveSkill(PassiveSkill skill)
    {
        PassiveSkills.Add(skill);
        // The check uses the level that the skill has at the moment it is added.
        if (IsMoveOverrided(skill.Template, skill.level))
            MoveSkillOverride = skill;
    }

    public void ReserveSkill(Skill skill)
    {
        skill.IsReserved = true;
        ReservedSkills.Add(skill);
    }

    /// <summary>
    /// A level without passive effects (null) counts as no override.
    /// </summary>
    public static bool IsMoveOverrided(SkillsTemplate skillsTemplate, int skillLevel) =>
        skillsTemplate.GetPassiveEffectTemplates(skillLevel)?.Exists(effect => effect.Action == PassiveActionType.MoveOverrided) ?? false;

    /// <summary>The skills that a unit of that level may learn or raise.</summary>
    public List<Skill> GetLevelUpSkillCandidates(int masterLevel) =>
        GetAllPreselectedSkills().FindAll(skill => IsAddableSkill(skill, masterLevel));

    /// <summary>
    /// Uses the learned level without the item set bonus, with the same limit at which LevelUp
    /// refuses. An ultimate skill is refused at unit level 5 and allowed at 6.
    /// </summary>
    public static bool IsAddableSkill(Skill skill, int masterLevel) =>
        skill.level < Consts.MaxDefaultSkillLevel
        && (skill.Template.SkillCategory != SkillCategoryType.Ultimate || masterLevel >= UltimateGettableLevel);

    /// <summary>What the player chose for the hero before the battle, learned or not.</summary>
    public List<Skill> GetAllPreselectedSkills() => [.. FightSkills, .. PassiveSkills, .. ReservedSkills];

    public List<Skill> GetAllSkills() => [.. AllActiveSkills, .. PassiveSkills];

    /// <summary>
    /// Does not look into ReservedSkills. ActivateOrLevelUp depends on that to tell a skill to be
    /// raised from one to be learned.
    /// </summary>
    public Skill? GetSkillById(int id)
    {
        foreach (var skill in AllActiveSkills)
        {
            if (skill.Template.Id == id)
                return skill;
        }

        foreach (var skill in PassiveSkills)
        {
            if (skill.Template.Id == id)
                return skill;
        }

        return null;
    }

    public bool IsReservedSkill(Skill skill) => ReservedSkills.Contains(skill);

    /// <summary>
    /// After this the skill is in no list of the set, so the caller has to pass it to AddSkill or
    /// it is lost to the unit.
    /// </summary>
    public Skill? CheckAndRemoveReservedSkill(int skillTemplateId)
    {
        var skill = ReservedSkills.Find(reserved => reserved.Template.Id == skillTemplateId);
        if (skill is null)
            return null;

        ReservedSkills.Remove(skill);
        skill.IsReserved = false;
        return skill;
    }

    /// <summary>
    /// Walks the live list: a passive skill that adds another one to this set during its Invoke
    /// would make the loop throw.
    /// </summary>
    public void InvokePassiveSkills(Unit trigger, Unit triggered, PassiveActionType type)
    {
        foreach (var skill in PassiveSkills)
            skill.Invoke(trigger, triggered, type);
    }

    public void OnTurnEnded()
    {
        foreach (var skill in AllActiveSkills)
            skill.OnTurnExpired();
        foreach (var skill in PassiveSkills)
            skill.OnTurnExpired();
    }

    public void ActivateOrLevelUp(int skillTemplateId)
    {
        if (GetSkillById(skillTemplateId) is { } known)
        {
            // LevelUp calls OnLevelUp itself, and at the maximum level it only logs.
            known.LevelUp();
            ReservedSkills.Remove(known);
        }
        else if (CheckAndRemoveReservedSkill(skillTemplateId) is { } learned)
        {
            // Learning does not raise the level: a reserved skill starts to work at level 0, and
            // the next call with its id brings it to 1. OnLevelUp is therefore called by hand,
            // after the skill is in its lists.
            AddSkill(learned);
            learned.OnLevelUp();
        }
        else
        {
            Log.Info($"cannot find {skillTemplateId}");
            foreach (var skill in ReservedSkills)
                Log.Info($"Currently reserved {skill.Template.StringId}");
        }
    }
}
