namespace ClientDataContainer.Interfaces;

/// <summary>When an effect applies. An active hit test decides alone; otherwise every active test must hold.</summary>
public interface ISkillEffectCondition
{
    ICondition<int> GetRandom();

    IHitCondition GetHit();

    IAbnormalStateTypeCondition GetAbnormalStateType();

    IWithAllyCondition GetWithAlly();
}

public interface ICondition<T>
{
    /// <summary>The test is active.</summary>
    bool IsCondition { get; set; }

    T Value { get; set; }
}

public interface IHitCondition : ICondition<string>
{
    HitConditionTemplate ValueConditionalRef { get; set; }
}

public interface IAbnormalStateTypeCondition : ICondition<string>
{
    AbnormalStateConditionTemplate ValueConditionalRef { get; set; }
}

public interface IWithAllyCondition : ICondition<string>
{
    CharactersTemplate ValueConditionalRef { get; set; }
}
