using ClientDataContainer.Interfaces;

namespace ClientDataContainer;

/// <summary>An effect of a passive skill: something happens in the battle, and the effect answers it.</summary>
public sealed class SkillsPassiveEffectsTemplate : SkillEffectTemplate
{
    /// <summary>What fires the effect.</summary>
    public PassiveActionType Action { get; set; }

    /// <summary>Fires even while its owner cannot act.</summary>
    public bool IsDisabledAction { get; set; }

    /// <summary>Fires even while its owner is dead.</summary>
    public bool IsDeadAction { get; set; }

    /// <summary>Does not fire while its skill cools down.</summary>
    public bool IsInfluencedCoolDown { get; set; }

    public CEffect Effect { get; set; } = new();

    public CTarget Target { get; set; } = new();

    public override SkillEffectType Type() => Effect.Type;

    public override int GetDuration() => Effect.Duration;

    public override string GetSubsection() => Effect.Subsection;

    public override ITarget GetTarget() => Target;

    public override int GetFireDelay(int index) => 0;

    public new sealed class CEffect : SkillEffectTemplate.CEffect
    {
        /// <summary>At most once a turn.</summary>
        public bool Once { get; set; }
    }

    public new sealed class CTarget : SkillEffectTemplate.CTarget
    {
        public PassiveSkillTarget PassiveTarget { get; set; }
    }
}
