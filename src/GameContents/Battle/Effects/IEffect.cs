using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>What one effect row of a skill does. Made for a single use, invoked once, then dropped.</summary>
public interface IEffect
{
    void Invoke();

    List<Unit> GetTargets();

    /// <summary>The name of the record that the effect carries out: a damage, buff, abnormal-state or instant record.</summary>
    string GetTemplateName();
}
