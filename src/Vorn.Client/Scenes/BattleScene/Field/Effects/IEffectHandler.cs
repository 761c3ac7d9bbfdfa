using GameContents.Battle.Units;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Shows the skills of one hero.</summary>
public interface IEffectHandler
{
    /// <summary>Shows the skill on whom the record tells of.</summary>
    /// <param name="skillIndex">The skill's place in the hero's list, from 1.</param>
    void Skill(SkillEvent skillEvent, int skillIndex);

    void Skill(int skillIndex);

    void Ultimate(FieldObject target);

    void Hit();

    void StopEffect();

    /// <param name="fireTime">Of the skill to be shown next, in milliseconds.</param>
    void SetFireTime(int fireTime);

    void SetUnit(Unit unit);

    ShareEffectHandler GetShareEffectHandler();
}
