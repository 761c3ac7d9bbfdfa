using ClientDataContainer;

namespace GameContents.Battle.ContinuousStates;

/// <summary>A change of one stat, by a flat amount or by a percentage of the unbuffed value.</summary>
public sealed class Buff(int id, SkillsTemplate skillTemplate, BuffStatType statType, SumType sumType, int modifyValue, int duration)
    : ContinuousState(id, duration, skillTemplate)
{
    public BuffStatType StatType { get; } = statType;

    public SumType SumType { get; } = sumType;

    public int ModifyValue { get; } = modifyValue;

    public override string GetName() => StatType.ToString();

    public override bool IsGood() => ModifyValue >= 0;
}
