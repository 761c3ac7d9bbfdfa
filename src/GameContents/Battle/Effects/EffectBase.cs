using ClientDataContainer;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Effects;

/// <param name="master">The unit whose skill causes the effect; all random numbers are drawn through it.</param>
public abstract class EffectBase(Unit master, List<Unit> targets) : IEffect
{
    protected readonly Unit master = master;
    protected readonly List<Unit> targets = targets;

    public abstract void Invoke();

    public abstract string GetTemplateName();

    public virtual List<Unit> GetTargets() => targets;

    /// <summary>Whether a state takes hold: always on the own side, by a roll on the other.</summary>
    protected bool CanInvokeContinuousState(Unit target) => target.IsAlly == master.IsAlly || CanHitStateEffect(master, target);

    /// <summary>
    /// The roll of an effect against the target's resistance. However accurate the master is, some effects miss; an immune
    /// target resists without a roll.
    /// </summary>
    public static bool CanHitStateEffect(Unit master, Unit target)
    {
        if (target.IsOnAbnormalState(AbnormalStateType.Immunity))
        {
            CreateStatResistanceEvent(target);
            return false;
        }

        var threshold = Math.Max(target.GetEffectResistance() - master.GetEffectAccuracy(), ConstantHelper.GetEffectResistMinValue());
        if (master.GetRandomPercentage(RandomGeneratorUsedReason.CanHitStateEffect) < threshold)
        {
            CreateStatResistanceEvent(target);
            return false;
        }

        CreateStatHitEvent(master);
        CreateStatBeatenEvent(target);
        return true;
    }

    private static void CreateStatHitEvent(Unit unit) => unit.IncreaseStatEvent(StatEventType.EffectHit);

    private static void CreateStatBeatenEvent(Unit unit) => unit.IncreaseStatEvent(StatEventType.EffectBeaten);

    private static void CreateStatResistanceEvent(Unit unit) => unit.IncreaseStatEvent(StatEventType.EffectResistance);
}
