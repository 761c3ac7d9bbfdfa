using ClientDataContainer.Interfaces;
using MorvelUtils.Log;

namespace ClientDataContainer;

/// <summary>An effect of an active skill.</summary>
public sealed class SkillsEffectsTemplate : SkillEffectTemplate
{
    public CFireDelay FireDelay { get; set; } = new();

    public CEffect Effect { get; set; } = new();

    public CTarget Target { get; set; } = new();

    public override SkillEffectType Type() => Effect.Type;

    public override int GetDuration() => Effect.Duration;

    public override string GetSubsection() => Effect.Subsection;

    public override ITarget GetTarget() => Target;

    public override int GetFireDelay(int index)
    {
        switch (index)
        {
            case 0:
                return FireDelay.First;
            case 1:
                return FireDelay.Second;
            case 2:
                return FireDelay.Third;
            default:
                Log.AssertAndError($"[{Id} invalid index {index}");
                return 0;
        }
    }

    /// <summary>Milliseconds until the first, second and third hit are shown.</summary>
    public sealed class CFireDelay
    {
        public int First { get; set; }

        public int Second { get; set; }

        public int Third { get; set; }
    }

    public sealed class CEffect
    {
        public SkillEffectType Type { get; set; }

        /// <summary>The record with the details, in the table of that kind of effect.</summary>
        public string Subsection { get; set; } = "";

        /// <summary>Turns that a buff or state lasts.</summary>
        public int Duration { get; set; }
    }

    public sealed class CTarget : ITarget
    {
        public SkillTarget Type { get; set; }

        public int TargetableMinRange { get; set; }

        public int TargetableMaxRange { get; set; }
    }
}
