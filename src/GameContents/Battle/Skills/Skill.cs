using ClientDataContainer;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Skills;

/// <summary>One entry of a unit's skill set: the skill's record bound to its owner, with its learned level and its cooldowns.</summary>
public abstract partial class Skill(SkillsTemplate template, Unit master, Battle battle, int level)
{
    protected readonly Unit master = master;
    protected readonly Battle battle = battle;

    /// <summary>Own turns until the skill can be used again.</summary>
    public int coolDownTurns;

    /// <summary>Own turns until the skill can be used for the first time.</summary>
    public int initialCool = template.InitialCool;

    /// <summary>The learned level, counted from 0.</summary>
    public int level = level;

    public SkillsTemplate Template { get; } = template;

    public bool IsDisabled { get; set; }

    public bool IsMoveSkill { get; set; }

    /// <summary>Held back: the unit has not learned the skill yet.</summary>
    public bool IsReserved { get; set; }

    /// <summary>The skill was learned or raised.</summary>
    public virtual void OnLevelUp()
    {
    }

    /// <summary>
    /// The level at which the skill works. The Angel set raises it, active skills from its first step on, passive ones from
    /// its second, to at most one level more than can be learned.
    /// </summary>
    public int GetLevel()
    {
        var angels = master.ItemInfo.GetRaceSetInfo(RaceType.Angel);
        if (angels.Level < 1 || (angels.Level == 1 && this is PassiveSkill))
            return level;

        return Math.Min(Consts.MaxSetAdjustedSkillLevel, level + angels.Value1);
    }

    public int GetLevelNotAdjustedItemSet() => level;

    /// <summary>The cooldown as it counts for the owner: the Demon set hides some turns of it but leaves the counter alone.</summary>
    public int GetCoolDownTurns()
    {
        if (coolDownTurns == 0)
            return 0;

        var demons = master.ItemInfo.GetRaceSetInfo(RaceType.Demon);
        return demons.Level < 1 ? coolDownTurns : Math.Max(0, coolDownTurns - demons.Value1);
    }

    public int GetBaseCoolDownTurns() => Template.CoolDown;

    public int GetInitialCool() => initialCool;

    public bool IsInCoolDownTurns() => initialCool > 0 || GetCoolDownTurns() > 0;

    public void LevelUp()
    {
        if (level >= Consts.MaxDefaultSkillLevel)
        {
            Log.AssertAndError("invalid call!");
            return;
        }

        level++;
        OnLevelUp();
    }

    public void OnTurnExpired() => ReduceCoolTime();

    public void ReduceCoolTime()
    {
        if (coolDownTurns > 0)
            coolDownTurns--;
        if (initialCool > 0)
            initialCool--;
    }

    public void Enable(bool toEnable) => IsDisabled = !toEnable;

    public int GetTemplateId() => Template.Id;

    public string GetTemplateStringId() => Template.StringId;

    public Unit GetMaster() => master;
}
