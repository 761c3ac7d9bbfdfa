namespace ClientDataContainer.Interfaces;

/// <summary>One effect of an active or passive skill. Of the four payloads it has the one of its kind; the others are null.</summary>
public interface ISkillEffect
{
    string StringId { get; set; }

    SkillEffectType Type();

    SkillsEffectsAbnormalStateTemplate? GetAbnormalStateTemplate();

    SkillsEffectsDamageTemplate? GetDamageTemplate();

    SkillsEffectsBuffTemplate? GetBuffTemplate();

    SkillsEffectsInstantTemplate? GetInstantTemplate();

    int GetDuration();

    string GetSubsection();

    ITarget GetTarget();

    /// <summary>Milliseconds until the presentation shows the effect's first, second or third hit.</summary>
    int GetFireDelay(int index);
}

/// <summary>Cells count from the caster in its walking direction, negative ones lie behind it.</summary>
public interface ITarget
{
    SkillTarget Type { get; set; }

    int TargetableMinRange { get; set; }

    int TargetableMaxRange { get; set; }
}
