using GameContents.Battle.Units;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Shows the skills of a hero; each kind of hero has a handler of its own.</summary>
public class BaseEffectHandler : Component, IEffectHandler
{
    public void Skill(SkillEvent skillEvent, int skillIndex) => throw new NotImplementedException();

    public void Skill(int skillIndex) => throw new NotImplementedException();

    public void Ultimate(FieldObject target) => throw new NotImplementedException();

    public void Hit() => throw new NotImplementedException();

    public void StopEffect() => throw new NotImplementedException();

    public void SetFireTime(int fireTime) => throw new NotImplementedException();

    public void SetUnit(Unit unit) => throw new NotImplementedException();

    public ShareEffectHandler GetShareEffectHandler() => throw new NotImplementedException();
}
