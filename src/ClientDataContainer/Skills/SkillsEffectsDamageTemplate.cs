namespace ClientDataContainer;

/// <summary>Damage: the sum of a flat part and of percentages of the caster's values.</summary>
public sealed class SkillsEffectsDamageTemplate : TemplateBase
{
    public DamageType Type { get; set; }

    public int BaseDamage { get; set; }

    /// <summary>Percent of the physical or magical attack, after the kind of damage.</summary>
    public int HitFactor { get; set; }

    /// <summary>Percent of the maximum.</summary>
    public int HpFactor { get; set; }

    public int PDFactor { get; set; }

    public int MDFactor { get; set; }

    public int SpdFactor { get; set; }

    public int GoldFactor { get; set; }

    public bool DefenceIgnorance { get; set; }

    public bool NoCritical { get; set; }

    /// <summary>Percent of its maximum that the caster pays.</summary>
    public int HpConsume { get; set; }
}
