namespace ClientDataContainer;

/// <summary>A test on the state of a unit.</summary>
public sealed class AbnormalStateConditionTemplate : TemplateBase
{
    /// <summary>Whose state is tested.</summary>
    public HItConditionStanceType Stance { get; set; }

    public AbnormalStateType AbnormalStateType { get; set; }
}
