/*
 * Fills in what SkillEffectTemplate leaves open, answering from the nested Effect, Target and
 * FireDelay objects. The inherited Join reads the kind, subsection and target through these
 * overrides, so the objects must hold their data before it runs.
 */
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

    /// <summary>
    /// The index counts hits from 0, so 2 gives the delay of the third.
    /// </summary>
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
            // A wrong index is logged and, if the program goes on, the hit is shown without delay.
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
}
