namespace ClientDataContainer;

/// <summary>A test on the hits that a unit just dealt or took.</summary>
public sealed class HitConditionTemplate : TemplateBase
{
    public List<HitType> HitType { get; set; } = [];

    /// <summary>Whose hits are tested.</summary>
    public HItConditionStanceType Stance { get; set; }

    public HitConditionCriteriaType Criteria { get; set; }
}
