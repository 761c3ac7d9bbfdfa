/*
 * Binds a skill effect to the records it depends on and hands them out through ISkillEffect.
 * MakeReference resolves the three conditions that are given by key. Join then asks the derived
 * class for its kind and subsection, stores the one payload that matches and checks the target.
 * Type, GetSubsection and GetTarget must therefore be able to answer before Join runs. Bad data is
 * reported through the log, not by a return value.
 */
using ClientDataContainer.Interfaces;
using MorvelUtils.Log;

namespace ClientDataContainer;

/// <summary>What the effects of active and passive skills share: a condition, a target and one payload.</summary>
public abstract class SkillEffectTemplate : TemplateBase, ISkillEffect
{
    /// <summary>
    /// Limits both ends of a target range in either direction: -4 and 4 pass, -5 and 5 are
    /// reported.
    /// </summary>
    private const int FarthestCell = 4;

    public CCondition Condition { get; set; } = new();

    /// <summary>Null unless the effect is of this kind; so are the next three.</summary>
    public SkillsEffectsAbnormalStateTemplate? AbnormalStataRef { get; set; }

    public SkillsEffectsDamageTemplate? DamageRef { get; set; }

    public SkillsEffectsBuffTemplate? BuffRef { get; set; }

    public SkillsEffectsInstantTemplate? InstantRef { get; set; }

    /// <summary>
    /// Splits the targets into those picked within a range and those that need none. It works on
    /// ITarget alone, so it can also check a target outside an effect template.
    /// </summary>
    public static void ValidateTarget(ITarget target)
    {
        switch (target.Type)
        {
            // Both ends may be negative, and they may be equal. A range from -1 to 2 passes; a
            // minimum of 3 with a maximum of 1 lies within the limits but fails the last check.
            case SkillTarget.HighAggro or SkillTarget.HighAggroTwo or SkillTarget.EnemyAll or SkillTarget.AllyAll
                or SkillTarget.LowHpAlly or SkillTarget.HighestAttackAlly or SkillTarget.DeadAllyAll or SkillTarget.RandomAlly
                or SkillTarget.RandomDeadAlly or SkillTarget.RandomEnemy or SkillTarget.DirectiveEnemyAll:
                if (target.TargetableMaxRange is < -FarthestCell or > FarthestCell)
                    Log.AssertAndErrorAndExit($"invalid target range {target.TargetableMaxRange}");
                if (target.TargetableMinRange is < -FarthestCell or > FarthestCell)
                    Log.AssertAndErrorAndExit($"invalid target range {target.TargetableMinRange}");
                if (target.TargetableMaxRange < target.TargetableMinRange)
                    Log.AssertAndErrorAndExit($"invalid target range. min should not be bigger than max {target.TargetableMinRange} -  {target.TargetableMaxRange}");
                break;

            // These pass without a look at the range, so numbers left in it do not matter here.
            case SkillTarget.Me or SkillTarget.PreEffectTargets or SkillTarget.None or SkillTarget.AllyAllExceptMe
                or SkillTarget.EmptyEnemyVorn:
                break;

            // Max and undefined numbers end here, and so does a new SkillTarget until it is added
            // to one of the two groups above.
            default:
                Log.AssertAndErrorAndExit($"cannot identify aggro type {target.Type}");
                break;
        }
    }

    public override void MakeReference()
    {
        // The keys are looked up whatever IsCondition says. Random is absent because it holds a
        // number, not a key.
        Condition.Hit.ValueConditionalRef = Optional<HitConditionTemplate>(Condition.Hit.Value);
        Condition.AbnormalStateType.ValueConditionalRef = Optional<AbnormalStateConditionTemplate>(Condition.AbnormalStateType.Value);
        Condition.WithAlly.ValueConditionalRef = Optional<CharactersTemplate>(Condition.WithAlly.Value);
    }

    /// <summary>
    /// Sets only the reference that belongs to the effect's own kind. The other three stay null,
    /// which is what lets GetDamageType tell a damage effect from the rest.
    /// </summary>
    public override void Join()
    {
        switch (Type())
        {
            case SkillEffectType.Damage:
                DamageRef = FindPayload<SkillsEffectsDamageTemplate>();
                break;
            case SkillEffectType.Buff:
                BuffRef = FindPayload<SkillsEffectsBuffTemplate>();
                break;
            case SkillEffectType.AbnormalState:
                AbnormalStataRef = FindPayload<SkillsEffectsAbnormalStateTemplate>();
                break;
            case SkillEffectType.Instant:
                InstantRef = FindPayload<SkillsEffectsInstantTemplate>();
                break;
            default:
                Log.AssertAndErrorAndExit($"invalid effect type {Type()}");
                break;
        }

        // Comes last, so a missing payload is reported before a wrong range.
        ValidateTarget(GetTarget());
    }

    public abstract SkillEffectType Type();

    public abstract int GetDuration();

    /// <summary>
    /// The key of the payload. It means nothing without Type, which decides the table that Join
    /// searches.
    /// </summary>
    public abstract string GetSubsection();

    public abstract ITarget GetTarget();

    /// <summary>
    /// Active effects have delays for the indexes 0 to 2; passive ones answer 0 for every index.
    /// </summary>
    public abstract int GetFireDelay(int index);

    public SkillsEffectsAbnormalStateTemplate? GetAbnormalStateTemplate() => AbnormalStataRef;

    public SkillsEffectsDamageTemplate? GetDamageTemplate() => DamageRef;

    public SkillsEffectsBuffTemplate? GetBuffTemplate() => BuffRef;

    public SkillsEffectsInstantTemplate? GetInstantTemplate() => InstantRef;

    /// <summary><see cref="DamageType.Max"/> for an effect that deals none.</summary>
    public DamageType GetDamageType() => DamageRef is null || DamageRef.IsInvalid() ? DamageType.Max : DamageRef.Type;

    /// <summary>
    /// T picks the table and GetSubsection the record in it, so the same key can stand in several
    /// tables without a clash.
    /// </summary>
    private T FindPayload<T>() where T : TemplateBase, new()
    {
        var payload = TemplateContainer<T>.FindWhileLoading(GetSubsection());
        // A failed search yields a record marked invalid, not null, so a null test would miss it.
        if (payload.IsInvalid())
            Log.AssertAndErrorAndExit($"cannot find effect {GetSubsection()}");
        return payload;
    }

    /// <summary>
    /// Left open because SkillsPassiveEffectsTemplate derives a class of the same name from it,
    /// which adds Once.
    /// </summary>
    public class CEffect
    {
        public SkillEffectType Type { get; set; }

        /// <summary>The record with the details, in the table of that kind of effect.</summary>
        public string Subsection { get; set; } = "";

        /// <summary>Turns that a buff or state lasts.</summary>
        public int Duration { get; set; }
    }

    /// <summary>
    /// Left open like CEffect: the passive version adds PassiveTarget and still passes through
    /// ValidateTarget as an ITarget.
    /// </summary>
    public class CTarget : ITarget
    {
        public SkillTarget Type { get; set; }

        /// <summary>
        /// For targets with a range it must not exceed TargetableMaxRange.
        /// </summary>
        public int TargetableMinRange { get; set; }

        public int TargetableMaxRange { get; set; }
    }

    /// <summary>
    /// Each of the four parts carries its own IsCondition switch and starts as an object, so
    /// MakeReference can reach into them even when the data sets none.
    /// </summary>
    public sealed class CCondition : ISkillEffectCondition
    {
        public CRandom Random { get; set; } = new();

        public CHit Hit { get; set; } = new();

        public CAbnormalStateType AbnormalStateType { get; set; } = new();

        public CWithAlly WithAlly { get; set; } = new();

        public ICondition<int> GetRandom() => Random;

        public IHitCondition GetHit() => Hit;

        public IAbnormalStateTypeCondition GetAbnormalStateType() => AbnormalStateType;

        public IWithAllyCondition GetWithAlly() => WithAlly;
    }

    public sealed class CRandom : ICondition<int>
    {
        public bool IsCondition { get; set; }

        /// <summary>Percent.</summary>
        public int Value { get; set; }
    }

    public sealed class CHit : IHitCondition
    {
        public bool IsCondition { get; set; }

        public string Value { get; set; } = "";

        /// <summary>
        /// Filled by MakeReference. Until then it gives an invalid record, so readers test
        /// IsInvalid and not null; the other two conditional references below work alike.
        /// </summary>
        public HitConditionTemplate ValueConditionalRef { get => field ?? Invalid<HitConditionTemplate>(); set; }
    }

    public sealed class CAbnormalStateType : IAbnormalStateTypeCondition
    {
        public bool IsCondition { get; set; }

        public string Value { get; set; } = "";

        public AbnormalStateConditionTemplate ValueConditionalRef { get => field ?? Invalid<AbnormalStateConditionTemplate>(); set; }
    }

    /// <summary>Some unit of the caster's party must be this hero.</summary>
    public sealed class CWithAlly : IWithAllyCondition
    {
        public bool IsCondition { get; set; }

        public string Value { get; set; } = "";

        public CharactersTemplate ValueConditionalRef { get => field ?? Invalid<CharactersTemplate>(); set; }
    }
}
