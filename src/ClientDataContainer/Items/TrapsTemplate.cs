namespace ClientDataContainer;

/// <summary>A trap on a cell, and what it does to the unit that steps on it.</summary>
public sealed class TrapsTemplate : TemplateBase
{
    /// <summary>In turns of the whole battle, counted down at the end of every unit's turn.</summary>
    public int Life { get; set; }

    public string Damage { get; set; } = "";

    public SkillsEffectsDamageTemplate DamageConditionalRef { get => field ?? Invalid<SkillsEffectsDamageTemplate>(); set; }

    public string AbnormalState { get; set; } = "";

    public SkillsEffectsAbnormalStateTemplate AbnormalStateRef { get => field ?? Invalid<SkillsEffectsAbnormalStateTemplate>(); set; }

    /// <summary>Turns that the state lasts.</summary>
    public int Duration { get; set; }

    public override void MakeReference()
    {
        DamageConditionalRef = Optional<SkillsEffectsDamageTemplate>(Damage);
        AbnormalStateRef = Required<SkillsEffectsAbnormalStateTemplate>(AbnormalState);
    }
}
