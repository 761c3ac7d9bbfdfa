using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace ClientDataContainer;

/// <summary>The numbers of the battle rules, from the data or else as they were meant first.</summary>
public sealed class ConstantHelper : Singleton<ConstantHelper>
{
    private static readonly ConstantPair DefenceFactor = new("DefenceFactor", 100);
    private static readonly ConstantPair RandomAttackFactor = new("RandomAttackFactor", 5);
    private static readonly ConstantPair EffectResistMinValue = new("EffectResistMinValue", 15);
    private static readonly ConstantPair BloodSuckingFactor = new("BloodSuckingFactor", 30);

    public static int GetDefenceFactor() => Instance.GetConstant(DefenceFactor);

    /// <summary>Percent by which damage varies.</summary>
    public static int GetRandomAttackFactor() => Instance.GetConstant(RandomAttackFactor);

    /// <summary>The lowest chance in percent to resist a state.</summary>
    public static int GetEffectResistMinValue() => Instance.GetConstant(EffectResistMinValue);

    /// <summary>Percent of the damage that a life-stealing hit heals.</summary>
    public static int GetBloodSuckingFactor() => Instance.GetConstant(BloodSuckingFactor);

    public int GetConstant(ConstantPair constant)
    {
        var record = TemplateContainer<ConstantsTemplate>.Find(constant.Name);
        if (!record.IsInvalid())
            return record.Value;

        Log.Error($"Cannot find {constant.Name}");
        return constant.DefaultValue;
    }
}

public sealed record ConstantPair(string Name, int DefaultValue);
