/*
 * Reports the course of skills in a battle. Active skills, passive skills and the effects of both
 * have a start event and an end event with the same kind of data, while resistance and cooltime
 * reduction are single events. The classes only hold what they are given.
 */
using GameContents.Battle.Effects;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Events.UnitEvents;

public sealed class StartSkillEvent(SkillInfo skill, int skillIndex, int id, int turn) : BattleEvent(id, turn)
{
    public SkillInfo Skill { get; } = skill;
    public int SkillIndex { get; } = skillIndex;
}

/// <summary>
/// Nothing here ties it to its StartSkillEvent, so the code that raises both has to pass the same
/// skill and index.
/// </summary>
public sealed class EndSkillEvent(SkillInfo skill, int skillIndex, int id, int turn) : BattleEvent(id, turn)
{
    public SkillInfo Skill { get; } = skill;
    public int SkillIndex { get; } = skillIndex;
}

public sealed class StartSkillEffectEvent(EffectInfo effect, int id, int turn) : BattleEvent(id, turn)
{
    public EffectInfo Effect { get; } = effect;
}

public sealed class EndSkillEffectEvent(EffectInfo effect, int id, int turn) : BattleEvent(id, turn)
{
    public EffectInfo Effect { get; } = effect;
}

public sealed class StartPassiveSkillEvent(SkillInfo skill, int id, int turn) : BattleEvent(id, turn)
{
    public SkillInfo Skill { get; } = skill;
}

public sealed class EndPassiveSkillEvent(SkillInfo skill, int id, int turn) : BattleEvent(id, turn)
{
    public SkillInfo Skill { get; } = skill;
}

public sealed class StartPassiveSkillEffectEvent(EffectInfo effect, int id, int turn) : BattleEvent(id, turn)
{
    public EffectInfo Effect { get; } = effect;
}

public sealed class EndPassiveSkillEffectEvent(EffectInfo effect, int id, int turn) : BattleEvent(id, turn)
{
    public EffectInfo Effect { get; } = effect;
}

/// <summary>The unit shook off an effect.</summary>
public sealed class EffectResistanceEvent(IEffect effect, UnitInfo unitInfo, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo UnitInfo { get; } = unitInfo;
    /// <summary>
    /// The effect object itself, not an EffectInfo as in the events above: if it changes after the
    /// event was raised, the change is seen here too.
    /// </summary>
    public IEffect Effect { get; } = effect;
}

public sealed class ReduceAllSkillsCooltimeEvent(UnitInfo master, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo Master { get; } = master;
}
