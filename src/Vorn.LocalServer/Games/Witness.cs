using ClientDataContainer;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Events.UnitEvents;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Games;

/// <summary>Sees what happens to one unit of a game, for those who make something of it.</summary>
internal sealed class Witness(Feelings feelings, Deeds deeds) : DummyUnitEventHandler
{
    public override void Process(StartSkillEvent e)
    {
        if (TemplateContainer<SkillsTemplate>.Find(e.Skill.skillId).SkillCategory == SkillCategoryType.Ultimate)
            feelings.Add(GetOwner(), Consts.EmoticonProbability.Ultimate);
    }

    public override void Process(DamageEvent e)
    {
        if (GetOwner().Battle.GetUnit(e.Attacker) is { } attacker)
            deeds.AddDamage(attacker, GetOwner(), e.DamageSet);
    }

    public override void Process(DieEvent e)
    {
        feelings.Add(GetOwner(), Consts.EmoticonProbability.Dead);
        if (GetOwner().Battle.GetUnit(e.Killer) is { } killer)
            feelings.Add(killer, Consts.EmoticonProbability.Kill);
    }

    public override void Process(HealEvent e)
    {
        if (!e.Healer.IsEqual(e.Healed))
            feelings.Add(GetOwner(), Consts.EmoticonProbability.Heal);
        if (GetOwner().Battle.GetUnit(e.Healer) is { } healer)
            deeds.AddHealing(healer, e.Heal);
    }
}
