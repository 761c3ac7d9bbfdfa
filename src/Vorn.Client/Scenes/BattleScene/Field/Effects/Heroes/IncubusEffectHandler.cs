namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>The dream closes over whoever it takes.</summary>
public sealed class IncubusEffectHandler : SpineEffectObjectHandler
{
    protected override void InvokeSkill5(SkillEvent skillEvent)
    {
        if (IsDamage(skillEvent))
            PlaceAt(Skill5, skillEvent.UnitData);
    }
}
