/*
 * Turns what happens to one unit into chances for emoticons in Feelings and tallies of damage and
 * healing in Deeds. The owner of the handler is the one struck, healed or killed, or the one that
 * starts a skill; Find gets the other side from the event's UnitInfo. When Find gives null, only
 * what would be credited to that other unit is dropped.
 */
using ClientDataContainer;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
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
        if (Find(e.Attacker) is { } attacker)
            deeds.AddDamage(attacker, GetOwner(), e.DamageSet);
    }

    public override void Process(DieEvent e)
    {
        // Added before the killer is looked up, so it counts even when the killer has left the
        // field.
        feelings.Add(GetOwner(), Consts.EmoticonProbability.Dead);
        if (Find(e.Killer) is { } killer)
            feelings.Add(killer, Consts.EmoticonProbability.Kill);
    }

    public override void Process(HealEvent e)
    {
        // Healing oneself adds no feeling, but still counts as a deed below.
        if (!e.Healer.IsEqual(e.Healed))
            feelings.Add(GetOwner(), Consts.EmoticonProbability.Heal);
        if (Find(e.Healer) is { } healer)
            deeds.AddHealing(healer, e.Heal);
    }

    /// <summary>None when it has left the field meanwhile: poison works on.</summary>
    private Unit? Find(UnitInfo unit) => GetOwner().Battle.GetParty(unit.IsAlly).GetUnitAtIndex(unit.UnitIndex);
}
