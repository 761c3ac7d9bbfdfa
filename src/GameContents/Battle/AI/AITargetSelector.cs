using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.AI;

/// <summary>
/// Finds the units that an effect hits. Every battle has its own. The lists to fill are passed in and reused, because each
/// unit asks for the targets of all its skills in every turn.
/// </summary>
public sealed class AITargetSelector
{
    /// <summary>The last cell on which targets and landing places are looked for.</summary>
    public const int LastCell = 4;

    private readonly List<int> aggros = [];
    private readonly List<Unit> firstEffectTargets = [];

    /// <summary>The battle sets itself when it is made.</summary>
    public Battle battle = null!;

    /// <summary>For targets that are only looked at: whether a skill can be used, whom a passive effect might hit. The next question overwrites it.</summary>
    internal List<Unit> Candidates { get; } = [];

    public void SetBattle(Battle battle) => this.battle = battle;

    /// <summary>The targets of the skill's first active effect, in a list that the next call overwrites. Empty for a skill without one.</summary>
    internal List<Unit> GetFirstEffectTargets(Skill skill)
    {
        firstEffectTargets.Clear();
        if (skill.Template.GetActiveEffectTemplates(skill.GetLevel()) is [var effect, ..])
            GetActiveEffectTargets(skill.GetMaster(), effect.Target, effect.GetDamageType(), firstEffectTargets, out _);
        return firstEffectTargets;
    }

    /// <param name="targets">Receives the units, in order; what it held before is dropped.</param>
    /// <param name="targetPos">The free cell for the rule that looks for one, else none.</param>
    public void GetActiveEffectTargets(Unit caller, ITarget target, DamageType damageType, List<Unit> targets, out Position? targetPos)
    {
        targets.Clear();
        targetPos = null;
        switch (target.Type)
        {
            case SkillTarget.None:
            case SkillTarget.Max:
                return;

            case SkillTarget.Me:
                targets.Add(caller);
                return;

            case SkillTarget.PreEffectTargets:
                targets.AddRange(caller.GetPreEffectTargets());
                return;

            case SkillTarget.EmptyEnemyVorn:
                targetPos = GetEmptyPos(caller, target);
                return;
        }

        AddUnitsInRange(caller, target, targets);
        if (target.Type is SkillTarget.DeadAllyAll or SkillTarget.RandomDeadAlly)
            targets.RemoveAll(static unit => !unit.IsDead());
        else
            targets.RemoveAll(static unit => unit.IsDead());

        if (targets.Count == 0)
            return;

        switch (target.Type)
        {
            case SkillTarget.HighAggro:
                KeepTargetable(targets);
                KeepHighestAggro(caller, targets, damageType, 1);
                break;

            case SkillTarget.HighAggroTwo:
                KeepTargetable(targets);
                KeepHighestAggro(caller, targets, damageType, 2);
                break;

            case SkillTarget.LowHpAlly:
                KeepLowestHpRate(targets);
                KeepOne(caller, targets, RandomGeneratorUsedReason.SkillTargetLowHpAlly);
                break;

            case SkillTarget.HighestAttackAlly:
                KeepHighestAttack(targets);
                KeepOne(caller, targets, RandomGeneratorUsedReason.SkillTargetHighestAttackAlly);
                break;

            case SkillTarget.RandomDeadAlly:
                KeepOne(caller, targets, RandomGeneratorUsedReason.SkillTargetRandomDeadAlly);
                break;

            case SkillTarget.RandomAlly:
            case SkillTarget.RandomEnemy:
                KeepTargetable(targets);
                KeepOne(caller, targets, RandomGeneratorUsedReason.SkillTargetRandomAlly);
                break;

            case SkillTarget.AllyAllExceptMe:
                KeepOthers(caller, targets);
                break;

            case SkillTarget.DirectiveEnemyAll:
                KeepInDirection(caller, target, targets);
                break;
        }
    }

    /// <inheritdoc cref="GetActiveEffectTargets"/>
    public void GetPassiveEffectTargets(
        Unit caller, Unit trigger, Unit triggered, ITarget target, DamageType damageType, PassiveSkillTarget passiveSkillTarget,
        List<Unit> targets, out Position? targetPos)
    {
        targets.Clear();
        targetPos = null;
        switch (passiveSkillTarget)
        {
            case PassiveSkillTarget.Attacker:
                targets.Add(trigger);
                break;

            case PassiveSkillTarget.Attacked:
                targets.Add(triggered);
                break;

            case PassiveSkillTarget.ActiveTargetRule:
                GetActiveEffectTargets(caller, target, damageType, targets, out targetPos);
                break;
        }
    }

    /// <summary>Adds the units of the side that the rule is about, the fallen among them, that stand within its reach.</summary>
    private static void AddUnitsInRange(Unit caller, ITarget target, List<Unit> targets)
    {
        // A longer reach of the next attack widens only the far end.
        var x = caller.Position.GetX();
        var farthest = target.TargetableMaxRange + caller.GetNextAttackIncreasedRange();
        var (from, to) = caller.IsAlly
            ? (x + target.TargetableMinRange, x + farthest)
            : (x - farthest, x - target.TargetableMinRange);

        // Whoever is charmed takes friends for enemies and enemies for friends.
        var party = IsAboutEnemies(target.Type) != caller.IsFascinated() ? caller.GetEnemyParty() : caller.GetParty();
        foreach (var unit in party.Units)
        {
            var cell = unit.Position.GetX();
            if (from <= cell && cell <= to && !unit.IsFascinated())
                targets.Add(unit);
        }
    }

    private static bool IsAboutEnemies(SkillTarget rule) => rule is SkillTarget.HighAggro or SkillTarget.HighAggroTwo
        or SkillTarget.EnemyAll or SkillTarget.RandomEnemy or SkillTarget.DirectiveEnemyAll;

    private static void KeepTargetable(List<Unit> targets) => targets.RemoveAll(static unit => !unit.IsTargetable());

    /// <summary>By name: copies of a unit carry its name and are left out with it.</summary>
    private static void KeepOthers(Unit caller, List<Unit> targets) => targets.RemoveAll(unit => unit.Nickname == caller.Nickname);

    private static void KeepOne(Unit caller, List<Unit> targets, RandomGeneratorUsedReason reason)
    {
        if (targets.Count == 0)
            return;

        var chosen = targets[caller.GetRandom(targets.Count, reason)];
        targets.Clear();
        targets.Add(chosen);
    }

    private static void KeepLowestHpRate(List<Unit> targets)
    {
        var lowest = double.MaxValue;
        var kept = 0;
        for (var i = 0; i < targets.Count; i++)
        {
            var rate = targets[i].GetCurrentHpRate();
            if (rate > lowest)
                continue;

            if (rate < lowest)
                kept = 0;
            lowest = rate;
            targets[kept++] = targets[i];
        }

        targets.RemoveRange(kept, targets.Count - kept);
    }

    /// <summary>Keeps one unit, of equals the last. All stay when nobody's attack reaches 0.</summary>
    private static void KeepHighestAttack(List<Unit> targets)
    {
        var highest = 0;
        Unit? strongest = null;
        foreach (var unit in targets)
        {
            var attack = Math.Max(unit.GetPhysicalAttack(), unit.GetMagicalAttack());
            if (attack < highest)
                continue;

            highest = attack;
            strongest = unit;
        }

        if (strongest is null)
            return;

        targets.Clear();
        targets.Add(strongest);
    }

    private static void KeepInDirection(Unit caller, ITarget target, List<Unit> targets)
    {
        var x = caller.Position.GetX();
        var (from, to) = caller.Direction == Direction.Right
            ? (x + target.TargetableMinRange, x)
            : (x, x - target.TargetableMinRange);

        targets.RemoveAll(unit => unit.Position.GetX() < from || unit.Position.GetX() > to);
    }

    /// <summary>Keeps the units that draw the most attention, the strongest draw first. Every unit asked about costs one random number.</summary>
    private void KeepHighestAggro(Unit caller, List<Unit> targets, DamageType type, int count)
    {
        aggros.Clear();
        for (var i = 0; i < targets.Count; i++)
        {
            var unit = targets[i];
            var aggro = CalculateAggro(caller, unit, type);

            // Insertion keeps equals in their order.
            var place = i;
            while (place > 0 && aggros[place - 1] < aggro)
                place--;

            aggros.Insert(place, aggro);
            targets.RemoveAt(i);
            targets.Insert(place, unit);
        }

        if (targets.Count > count)
            targets.RemoveRange(count, targets.Count - count);
    }

    /// <summary>How much the target invites an attack of that kind: weak, little defended and wounded units do most.</summary>
    public int CalculateAggro(Unit attacker, Unit target, DamageType type)
    {
        var lostHpPercentage = (int)(Math.Max(Math.Min(1.1 - target.GetCurrentHpRate(), 0.2), 0.1) * 100);
        double defence = type switch
        {
            DamageType.Physical => target.GetPhysicalDefence(),
            DamageType.Magical => target.GetMagicalDefence(),
            _ => 0,
        };

        var factor = (int)(1 / ((defence / (defence + ConstantHelper.GetDefenceFactor())) + 0.1)
            * (500.0 / target.GetMaxHp() * lostHpPercentage));
        if (factor < 0)
            Log.AssertAndError($"invalid final factor {factor}");

        var aggro = (factor * 100) + attacker.GetRandom(factor, RandomGeneratorUsedReason.CalculateAggro);
        if (target.IsOnAbnormalState(AbnormalStateType.Provoke))
            aggro *= 100;
        if (target.IsOnAbnormalState(AbnormalStateType.Sleep))
            aggro /= 10;
        return aggro;
    }

    /// <summary>The farthest cell ahead, within the rule's reach, that holds neither an enemy nor a trap of the caller's own side.</summary>
    public Position? GetEmptyPos(Unit caller, ITarget target)
    {
        var x = caller.Position.GetX();
        var (lowest, highest) = caller.IsAlly
            ? (x + target.TargetableMinRange, x + target.TargetableMaxRange)
            : (x - target.TargetableMaxRange, x - target.TargetableMinRange);

        lowest = Math.Max(0, lowest);
        highest = Math.Min(LastCell, highest);
        if (highest < lowest)
        {
            Log.AssertAndError($"invalid x.. {lowest} > {highest}");
            return null;
        }

        for (var i = 0; i <= highest - lowest; i++)
        {
            var cell = caller.IsAlly ? highest - i : lowest + i;
            if (IsFree(cell, caller))
                return new Position(cell);
        }

        return null;
    }

    private bool IsFree(int cell, Unit caller)
    {
        foreach (var enemy in caller.GetEnemyParty().Units)
        {
            if (enemy.Position.GetX() == cell)
                return false;
        }

        foreach (var trap in battle.Traps)
        {
            if (trap.IsAlly == caller.IsAlly && trap.Position.GetX() == cell)
                return false;
        }

        return true;
    }
}
