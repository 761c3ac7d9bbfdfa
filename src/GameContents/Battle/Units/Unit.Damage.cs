/*
 * Applies damage, healing, revival, shields, states and dispels to the unit and announces the
 * results as events. Damage runs through the shield first, then the hit points, and OnDamaged then
 * either lets the unit die or wakes it. Die leads to OnDead, which raises the death event, fires
 * passive skills and hands out experience, gold or items to the killer's side. Damage, Heal,
 * Revive and Assassinate raise their event before they change the hit points.
 */
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Effects;
using GameContents.Battle.Events.UnitEvents;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Units;

// What others do to the unit. It is dead exactly while its hit points are 0.
public partial class Unit
{
    private const int GoldOfKillersAlly = 100;

    /// <summary>
    /// Hits pile up here until the matching Clear method is called. Duplicates do no harm, as the
    /// lists are only asked whether they contain a type.
    /// </summary>
    private readonly List<HitType> lastSkillHits = [];
    private readonly List<HitType> lastBeatenSkillHits = [];

    public void Damage(Unit attacker, DamageSet damageSet)
    {
        // A dead unit takes no further hits, so one death does not pay its rewards again through
        // later damage.
        if (IsDead())
            return;

        var total = damageSet.GetTotalDamage();
        var shield = stats.CheckShield(total);
        // When a hit of 100 leaves 70 after the shield, the set is rebuilt with 70 as its first
        // amount and 0 as its second. The types, the critical flag and the skill are carried over,
        // so the event and the hit points both work with what got through.
        if (shield.LeftDamage != total)
        {
            damageSet = new DamageSet(
                shield.LeftDamage, 0, damageSet.SkillDamageType, damageSet.DamageType, damageSet.SkillsTemplate, damageSet.IsCritical,
                damageSet.AdditionalHitType);
            // The state has to go together with the used-up shield, or the unit would still count
            // as shielded.
            if (shield.ShieldDamagedResult == UnitStats.ShieldDamagedResult.DamageReducedAndBroken)
                abnormalStateHolder.Dispel(AbnormalStateType.Shield, 0);
            total = damageSet.GetTotalDamage();
        }

        // Raised before the hit points drop, so the damage event comes ahead of the death event
        // that it may cause.
        Raise(
            new DamageEvent(
                attacker.GetUnitInfo(), GetUnitInfo(), damageSet, shield.ReducedDamage + (int)damageSet.ReducedDamage, shield.ShieldDamagedResult,
                battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
        stats.Hp.Modify(-total);
        OnDamaged(attacker, damageSet);
    }

    public void OnDamaged(Unit attacker, DamageSet damageSet)
    {
        // Only a survivor is woken, and a hit that the shield took completely wakes it as well.
        if (IsDead())
            Die(attacker);
        else
            abnormalStateHolder.WakeUp();
    }

    private void Die(Unit attacker)
    {
        // Comes before the removal, because the rewards and passive skills in OnDead still work
        // with the unit as a member. Units that were not summoned stay in the party when dead,
        // where Revive can reach them.
        OnDead(attacker);
        if (isSummonUnit)
            party.RemoveUnit(this);
    }

    public void OnDead(Unit attacker)
    {
        Raise(
            new DieEvent(attacker.GetUnitInfo(), battle.GetBattleEventIndex(), battle.CurrentTurn), static (e, handler) => handler.Process(e));
        // A summoned unit dies without setting off passive skills. For others the order is fixed:
        // the victim's own, the killer's, those of the victim's party, then those of the opposing
        // party.
        if (!isSummonUnit)
        {
            InvokePassiveSkills(attacker, this, PassiveActionType.Dead);
            attacker.InvokePassiveSkills(attacker, this, PassiveActionType.KillEnemy);
            party.InvokePassiveSkills(attacker, this, PassiveActionType.AllyDead);
            GetEnemyParty().InvokePassiveSkills(attacker, this, PassiveActionType.EnemyDead);
        }

        // An NPC killer earns nothing. Past this point a fallen NPC gives experience and items, a
        // fallen player unit experience and gold.
        if (attacker.IsNpc)
            return;

        if (IsNpc)
        {
            GiveExpToAttackerParty(attacker, GetExpOfNpc());
            DropItems(attacker);
            return;
        }

        GiveExpToAttackerParty(attacker, GetLevel() * Consts.KillUserExpPerLevel);
        // Experience is already given at this point; only the gold below is left out in this mode.
        if (battle.ReceiveItemJobsByPacket())
            return;

        // The killer gets KillUserGold and each other member of its party 100.
        foreach (var winner in attacker.party.Members)
            winner.GainGold(winner == attacker ? Consts.KillUserGold : GoldOfKillersAlly);
    }

    private int GetExpOfNpc()
    {
        // Story drop info takes precedence over the template. Without it a playable character is
        // worth 50 per level, so 350 at level 7, and other NPCs the fixed value of their template.
        if (storyDropInfo is not null)
            return storyDropInfo.Exp;
        return template.IsPlayableCharacter ? GetLevel() * 100 / 2 : template.Exp;
    }

    private static void GiveExpToAttackerParty(Unit attacker, int exp)
    {
        foreach (var unit in attacker.party.Members)
            unit.IncreaseExp(exp);
    }

    /// <summary>Gold that was earned: the unit's bonuses apply, and the event tells what came out.</summary>
    internal void GainGold(int amount)
    {
        // While spoils are being collected, the gold is only noted with its receiver: no bonus is
        // applied and no event is raised yet.
        if (battle.Spoils is { } spoils)
        {
            spoils.Gold.Add((this, amount));
            return;
        }

        var before = ItemInfo.GetGold();
        var after = ItemInfo.IncreaseGold(amount, canIncrease: true);
        Raise(
            new DropGoldEvent(GetUnitInfo(), after - before, battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
    }

    /// <summary>
    /// Kills outright: the shield is not consulted and no damage event is raised. Expects a living
    /// unit, since Die runs on every call.
    /// </summary>
    public void Assassinate(Unit attacker)
    {
        Raise(
            new AssassinateEvent(attacker.GetUnitInfo(), battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
        stats.Hp.Set(0);
        Die(attacker);
    }

    public void Heal(Unit healer, int heal)
    {
        // Without the check for death, a heal would lift the hit points above 0 and bring the unit
        // back without a ReviveEvent.
        if (IsDead() || IsOnAbnormalState(AbnormalStateType.Unrecoverable))
            return;

        Raise(
            new HealEvent(healer.GetUnitInfo(), GetUnitInfo(), heal, battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
        stats.Hp.Modify(heal);
    }

    /// <summary>States, buffs and cooldowns are as they were.</summary>
    public void Revive(Unit reviver, int reviveHp)
    {
        if (!IsDead())
            return;

        Raise(
            new ReviveEvent(reviver.GetUnitInfo(), reviveHp, battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
        // The unit is at 0 here, so adding amounts to setting; a reviveHp of 0 would leave it
        // dead.
        stats.Hp.Modify(reviveHp);
    }

    public bool IsTargetable() => !abnormalStateHolder.IsOnNonTarget();

    public void RemoveHide() => abnormalStateHolder.Dispel(AbnormalStateType.Hide, 0);

    public void AddBuff(Buff buff)
    {
        if (IsDead())
            return;

        if (buff.IsPermanent())
            buffHolder.AddPermanent(buff);
        else
            buffHolder.AddOrUpdate(buff);
    }

    /// <summary>
    /// The shield gets its strength only when the holder's AddOrUpdate returns true for a Shield
    /// state. OnAddedAbnormalState is called for a living unit whatever the holder returned.
    /// </summary>
    public void AddAbnormalState(AbnormalState state)
    {
        if (IsDead())
            return;

        if (state.IsPermanent())
            abnormalStateHolder.AddPermanent(state);
        else if (abnormalStateHolder.AddOrUpdate(state) && state.Type() == AbnormalStateType.Shield)
            SetShield(state.GetShield());
        OnAddedAbnormalState(state);
    }

    public virtual void OnAddedAbnormalState(AbnormalState state)
    {
    }

    /// <param name="percentage">Of the maximum hit points.</param>
    public void SetShield(int percentage) => stats.SetShield(percentage);

    public int GetShield() => stats.GetShield();

    public void RemoveShield() => SetShield(0);

    /// <summary>
    /// For callers that have already taken states off the holder: the shield points are kept in
    /// stats and have to be cleared separately.
    /// </summary>
    public void ProcessRemoveAbnormalStateResult(List<AbnormalStateType> removed)
    {
        if (removed.Contains(AbnormalStateType.Shield))
            RemoveShield();
    }

    /// <param name="count">0 takes all of them.</param>
    public void DispelBuffOrAbnormalState(bool isGood, int count)
    {
        // Buffs and states go into one new list, so the draw is made across both kinds, and
        // removing from the holders does not disturb the loop.
        List<ContinuousState> candidates = [.. GetBuffs().FindAll(buff => buff.IsGood() == isGood)];
        candidates.AddRange(GetAbnormalStates().FindAll(state => state.IsGood() == isGood));
        if (candidates.Count == 0)
            return;

        // With 3 candidates, a count of 0 or 5 becomes 3 and a count of 2 stays.
        if (count == 0 || count > candidates.Count)
            count = candidates.Count;

        // The holder announces each removal, and the unit does so once more.
        foreach (var picked in battle.GetSomeOfCandidates(count, candidates, RandomGeneratorUsedReason.DispelBuffOrAbnormalState))
        {
            switch (picked)
            {
                case Buff buff:
                    buffHolder.Remove(buff);
                    Raise(new RemoveBuffEvent(buff, battle.GetBattleEventIndex(), battle.CurrentTurn), static (e, handler) => handler.Process(e));
                    break;

                case AbnormalState state:
                    abnormalStateHolder.Remove(state);
                    Raise(
                        new RemoveAbnormalStateEvent(state, battle.GetBattleEventIndex(), battle.CurrentTurn),
                        static (e, handler) => handler.Process(e));
                    if (state.Type() == AbnormalStateType.Shield)
                        RemoveShield();
                    break;
            }
        }
    }

    /// <summary>
    /// The result stops at 0. Passive and reserved skills are left alone, and so is initialCool, so
    /// a skill still waiting for its first use is not released earlier.
    /// </summary>
    public void ReduceAllSkillsCooltime(Unit master, int reduce)
    {
        foreach (var skill in characterSkillSet.AllActiveSkills)
            skill.coolDownTurns = Math.Max(0, skill.GetCoolDownTurns() - reduce);
        Raise(
            new ReduceAllSkillsCooltimeEvent(master.GetUnitInfo(), battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
    }

    public void InvokeEffectResistanceEvent(IEffect effect) => Raise(
        new EffectResistanceEvent(effect, GetUnitInfo(), battle.GetBattleEventIndex(), battle.CurrentTurn),
        static (e, handler) => handler.Process(e));

    /// <summary>A hit that the unit dealt with its current skill; conditions of later effects ask for it.</summary>
    public void SetLastSkillHitType(HitType type) => lastSkillHits.Add(type);

    public void SetLastBeatenSkillHitType(HitType type) => lastBeatenSkillHits.Add(type);

    public void ClearLastSkillHitType() => lastSkillHits.Clear();

    public void ClearLastBeatenSkillHitType() => lastBeatenSkillHits.Clear();

    public bool IsInLastSkilIHitType(HitType type) => lastSkillHits.Contains(type);

    public bool IsInLastBeatenSkillHitType(HitType type) => lastBeatenSkillHits.Contains(type);

    /// <summary>
    /// Adds up what each learned passive skill reports for the type; reserved skills do not count,
    /// and without passive skills the sum is 0.
    /// </summary>
    public int GetPassiveSkillDamageUpByAbnormalStates(AbnormalStateType type)
    {
        var sum = 0;
        foreach (var skill in characterSkillSet.PassiveSkills)
            sum += skill.GetPassiveSkillDamageUpByAbnormalState(type);
        return sum;
    }

    public int GetPassiveSkillDamageUpByMyAbnormalStates(AbnormalStateType type)
    {
        var sum = 0;
        foreach (var skill in characterSkillSet.PassiveSkills)
            sum += skill.GetPassiveSkillDamageUpByMyAbnormalState(type);
        return sum;
    }
}
