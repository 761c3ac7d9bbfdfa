using ClientDataContainer;
using GameContents.Battle.Events;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.ContinuousStates;

/// <summary>Something that stays on a unit for a number of the unit's own turns, or for the whole battle.</summary>
/// <param name="id">The running number that the unit which caused the state gave it.</param>
/// <param name="duration">Turns, or <see cref="Consts.PermanentTurnExpression"/>.</param>
public abstract class ContinuousState(int id, int duration, SkillsTemplate skillTemplate) : IIncremental
{
    public readonly int id = id;
    public int leftTurn = duration;

    public SkillsTemplate SkillTemplate { get; } = skillTemplate;

    public virtual int GetId() => id;

    public abstract string GetName();

    public abstract bool IsGood();

    public bool IsPermanent() => leftTurn == Consts.PermanentTurnExpression;

    public void DecreaseLeftTurn() => leftTurn--;

    public bool IsEnded() => leftTurn < 1;

    public int GetLeftTurn() => leftTurn;
}
