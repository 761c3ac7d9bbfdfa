/*
 * Turns a skill's record and a level into the figures of its description: base damage, the part
 * each stat adds, trap figures, chances, buff values and durations. Lookups find a row among the
 * level's effects, factor getters read one percentage from it, and the getters ending in Increased
 * take that share of a stat the caller passes in. The tuple methods gather these parts side by
 * side without adding them up. The methods are static and work from their arguments, so no skill
 * in a battle is needed, and a missing row mostly becomes 0.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using MorvelUtils.Log;

namespace GameContents.Battle.Skills;

// The numbers that a skill's description shows, read from the skill's record at a level counted from 0.
public abstract partial class Skill
{
    public static ISkillEffect? GetDamageEffect(SkillsTemplate template, int level) => FindEffect(template, level, SkillEffectType.Damage);

    public static ISkillEffect? GetInstantEffect(SkillsTemplate template, int level) => FindEffect(template, level, SkillEffectType.Instant);

    /// <summary>
    /// Active effects are searched first and passive ones only when no active row matches, so a
    /// skill with both shows the active one. The first match in the record's order wins; a level
    /// without either list gives null.
    /// </summary>
    private static ISkillEffect? FindEffect(SkillsTemplate template, int level, SkillEffectType type) =>
        template.GetActiveEffects(level)?.Find(effect => effect.Type() == type)
        ?? template.GetPassiveSkillEffects(level)?.Find(effect => effect.Type() == type);

    /// <summary>
    /// The null of a skill without a damage row passes through here, and the factor getters below
    /// turn it into 0.
    /// </summary>
    private static SkillsEffectsDamageTemplate? GetDamageTemplate(SkillsTemplate template, int level) =>
        GetDamageEffect(template, level)?.GetDamageTemplate();

    /// <summary>
    /// A result of 0 can mean a factor of 0 or no damage row at all; callers can't tell the two
    /// apart.
    /// </summary>
    public static int GetHitFactor(SkillsTemplate template, int level) => GetDamageTemplate(template, level)?.HitFactor ?? 0;

    public static int GetHpFactor(SkillsTemplate template, int level) => GetDamageTemplate(template, level)?.HpFactor ?? 0;

    public static int GetPDFactor(SkillsTemplate template, int level) => GetDamageTemplate(template, level)?.PDFactor ?? 0;

    public static int GetMDFactor(SkillsTemplate template, int level) => GetDamageTemplate(template, level)?.MDFactor ?? 0;

    public static int GetSpeedFactor(SkillsTemplate template, int level) => GetDamageTemplate(template, level)?.SpdFactor ?? 0;

    public static int GetGoldFactor(SkillsTemplate template, int level) => GetDamageTemplate(template, level)?.GoldFactor ?? 0;

    /// <summary>
    /// The factor is a percentage, and the fraction is dropped rather than rounded: 1999 health
    /// with a factor of 10 gives 199.9, shown as 199. Share multiplies as double, so a large stat
    /// times its factor doesn't overflow an int on the way.
    /// </summary>
    public static int GetHpFactorIncreased(int maxHp, SkillsTemplate template, int skillLevel) =>
        Share(maxHp, GetHpFactor(template, skillLevel));

    public static int GetPDFactorIncreased(int physicalDefence, SkillsTemplate template, int skillLevel) =>
        Share(physicalDefence, GetPDFactor(template, skillLevel));

    public static int GetMDFactorIncreased(int magicalDefence, SkillsTemplate template, int skillLevel) =>
        Share(magicalDefence, GetMDFactor(template, skillLevel));

    public static int GetSpeedFactorIncreased(int speed, SkillsTemplate template, int skillLevel) =>
        Share(speed, GetSpeedFactor(template, skillLevel));

    /// <summary>
    /// Takes the gold the caller passes in as if it were a stat: 250 gold with a factor of 20 gives
    /// 50.
    /// </summary>
    public static int GetGoldFactorIncreased(int gold, SkillsTemplate template, int skillLevel) =>
        Share(gold, GetGoldFactor(template, skillLevel));

    /// <summary>
    /// Unlike the factor getters, this treats a missing damage row as an error and logs it, so call
    /// it only for skills that deal damage. The fallback of 0 physical damage keeps the tuple
    /// methods working after the log entry.
    /// </summary>
    public static (int BaseDamage, DamageType Type) GetBaseDamageAndType(SkillsTemplate template, int level)
    {
        if (GetDamageTemplate(template, level) is { } damage)
            return (damage.BaseDamage, damage.Type);

        Log.AssertAndError($"invalid damage effect! {template.Id}");
        return (0, DamageType.Physical);
    }

    /// <summary>
    /// Only one of the two attack stats counts, chosen by the damage type; whatever isn't magical
    /// uses the physical one. For a magical skill with a hit factor of 120, a physical attack of
    /// 250 and a magical attack of 400, Attack is 480. BaseDamage comes straight from the record,
    /// unscaled.
    /// </summary>
    public static (int BaseDamage, int Attack, int Hp, int PhysicalDefence, int MagicalDefence, int Speed, int Gold) GetBaseDamageAndAttack(
        int physicalAttack, int magicalAttack, int maxhp, int physicalDefence, int magicalDefence, int speed, int gold, SkillsTemplate template, int level)
    {
        var (baseDamage, type) = GetBaseDamageAndType(template, level);
        return (
            baseDamage,
            Share(type == DamageType.Magical ? magicalAttack : physicalAttack, GetHitFactor(template, level)),
            GetHpFactorIncreased(maxhp, template, level),
            GetPDFactorIncreased(physicalDefence, template, level),
            GetMDFactorIncreased(magicalDefence, template, level),
            GetSpeedFactorIncreased(speed, template, level),
            GetGoldFactorIncreased(gold, template, level));
    }

    /// <summary>
    /// For a caller that already knows which attack applies. The skill's own damage type is not
    /// checked against that choice.
    /// </summary>
    public static (int BaseDamage, int Attack, int Hp, int PhysicalDefence, int MagicalDefence, int Speed) GetPhysicalBaseDamageAndAttack(
        int physicalAttack, int maxhp, int physicalDefence, int magicalDefence, int speed, SkillsTemplate template, int level) =>
        GetBaseDamageAndOneAttack(physicalAttack, maxhp, physicalDefence, magicalDefence, speed, template, level);

    public static (int BaseDamage, int Attack, int Hp, int PhysicalDefence, int MagicalDefence, int Speed) GetMagicalBaseDamageAndAttack(
        int magicalAttack, int maxhp, int physicalDefence, int magicalDefence, int speed, SkillsTemplate template, int level) =>
        GetBaseDamageAndOneAttack(magicalAttack, maxhp, physicalDefence, magicalDefence, speed, template, level);

    private static (int, int, int, int, int, int) GetBaseDamageAndOneAttack(
        int attack, int maxhp, int physicalDefence, int magicalDefence, int speed, SkillsTemplate template, int level)
    {
        // Passing the same attack twice makes the choice by damage type irrelevant. Gold goes in
        // as 0 and its part is left out of the result, so these callers don't see a gold share.
        var parts = GetBaseDamageAndAttack(attack, attack, maxhp, physicalDefence, magicalDefence, speed, 0, template, level);
        return (parts.BaseDamage, parts.Attack, parts.Hp, parts.PhysicalDefence, parts.MagicalDefence, parts.Speed);
    }

    /// <summary>What the trap that the skill lays does to whoever steps on it; none for a skill without a trap.</summary>
    private static SkillsEffectsDamageTemplate? GetTrapDamageTemplate(SkillsTemplate template, int level) =>
        GetTrapTemplate(template, level)?.DamageConditionalRef;

    /// <summary>
    /// Looks only at the first passive effect of the level, so a trap laid by an active effect or
    /// by a later passive row is not found and the trap getters give 0.
    /// </summary>
    private static TrapsTemplate? GetTrapTemplate(SkillsTemplate template, int level) =>
        template.GetPassiveEffectTemplate(level, 0)?.InstantRef?.TrapConditionalRef;

    /// <summary>
    /// A skill without a trap, or a trap without damage, gives 0 physical damage with no log entry,
    /// unlike GetBaseDamageAndType.
    /// </summary>
    public static (int BaseDamage, DamageType Type) GetTrapDamageAndType(SkillsTemplate template, int level) =>
        GetTrapDamageTemplate(template, level) is { } damage ? (damage.BaseDamage, damage.Type) : (0, DamageType.Physical);

    public static int GetTrapHitFactor(SkillsTemplate template, int level) => GetTrapDamageTemplate(template, level)?.HitFactor ?? 0;

    public static int GetTrapHpFactor(SkillsTemplate template, int level) => GetTrapDamageTemplate(template, level)?.HpFactor ?? 0;

    public static int GetTrapPDFactor(SkillsTemplate template, int level) => GetTrapDamageTemplate(template, level)?.PDFactor ?? 0;

    public static int GetTrapMDFactor(SkillsTemplate template, int level) => GetTrapDamageTemplate(template, level)?.MDFactor ?? 0;

    public static int GetTrapSpeedFactor(SkillsTemplate template, int level) => GetTrapDamageTemplate(template, level)?.SpdFactor ?? 0;

    public static int GetTrapHpFactorIncreased(int maxHp, SkillsTemplate template, int skillLevel) =>
        Share(maxHp, GetTrapHpFactor(template, skillLevel));

    public static int GetTrapPDFactorIncreased(int physicalDefence, SkillsTemplate template, int skillLevel) =>
        Share(physicalDefence, GetTrapPDFactor(template, skillLevel));

    public static int GetTrapMDFactorIncreased(int magicalDefence, SkillsTemplate template, int skillLevel) =>
        Share(magicalDefence, GetTrapMDFactor(template, skillLevel));

    public static int GetTrapSpeedFactorIncreased(int speed, SkillsTemplate template, int skillLevel) =>
        Share(speed, GetTrapSpeedFactor(template, skillLevel));

    /// <summary>
    /// The trap's counterpart of GetBaseDamageAndAttack: the stats passed in are scaled by the
    /// factors of the trap's damage record, not by those of the skill's own damage row. It has no
    /// gold part.
    /// </summary>
    public static (int BaseDamage, int Attack, int Hp, int PhysicalDefence, int MagicalDefence, int Speed) GetTrapDamageAndAttack(
        int physicalAttack, int magicalAttack, int maxhp, int physicalDefence, int magicalDefence, int speed, SkillsTemplate template, int level)
    {
        var (baseDamage, type) = GetTrapDamageAndType(template, level);
        return (
            baseDamage,
            Share(type == DamageType.Magical ? magicalAttack : physicalAttack, GetTrapHitFactor(template, level)),
            GetTrapHpFactorIncreased(maxhp, template, level),
            GetTrapPDFactorIncreased(physicalDefence, template, level),
            GetTrapMDFactorIncreased(magicalDefence, template, level),
            GetTrapSpeedFactorIncreased(speed, template, level));
    }

    public static int GetTrapLife(SkillsTemplate template, int level) => GetTrapTemplate(template, level)?.Life ?? 0;

    public static int GetActiveInvokeProb(SkillsTemplate template, int level) =>
        GetInvokeProb(template, template.GetActiveEffectTemplates(level)?.ConvertAll(effect => effect.Condition.Random.Value));

    public static int GetPassiveInvokeProb(SkillsTemplate template, int level) =>
        GetInvokeProb(template, template.GetPassiveEffectTemplates(level)?.ConvertAll(effect => effect.Condition.Random.Value));

    /// <summary>
    /// Takes one chance per effect row and returns the first that isn't 0: chances of 0, 35 and 50
    /// give 35. A null or empty list quietly gives 0, so the active getter can be asked about a
    /// skill without active effects.
    /// </summary>
    private static int GetInvokeProb(SkillsTemplate template, List<int>? chances)
    {
        if (chances is null or [])
            return 0;

        // Find returns 0, the default of int, when nothing matches, so 0 here means that the level
        // has rows but none with a chance.
        var prob = chances.Find(chance => chance != 0);
        if (prob == 0)
            Log.AssertAndError($"cannot find prob.. {template.Id}");
        return prob;
    }

    /// <summary>
    /// Reads the abnormal state of the first passive row only. An absent or invalid reference gives
    /// 0.
    /// </summary>
    public static int GetPassiveIncreasedFactor(SkillsTemplate template, int level) =>
        template.GetPassiveEffectTemplate(level, 0)?.AbnormalStataRef is { } state && !state.IsInvalid() ? state.Value : 0;

    public static int GetPassiveBuffIncreasedFactor(SkillsTemplate template, int level) => GetPassiveBuffValue(template, level, 0);

    public static int GetSecondPassiveBuffIncreasedFactor(SkillsTemplate template, int level) => GetPassiveBuffValue(template, level, 1);

    /// <summary>
    /// Answers only for a level with exactly four passive rows and reads the second to fourth, at
    /// indexes 1 to 3. With three or five rows all parts are 0.
    /// </summary>
    public static (int Second, int Third, int Fourth) GetTriplePassiveBuffIncreasedFactor(SkillsTemplate template, int level) =>
        template.GetPassiveEffectTemplates(level) is { Count: 4 }
            ? (GetPassiveBuffValue(template, level, 1), GetPassiveBuffValue(template, level, 2), GetPassiveBuffValue(template, level, 3))
            : (0, 0, 0);

    /// <summary>
    /// The index counts passive rows from 0, whatever their kind; a row that isn't a buff keeps its
    /// index and gives 0.
    /// </summary>
    private static int GetPassiveBuffValue(SkillsTemplate template, int level, int index) =>
        template.GetPassiveEffectTemplate(level, index)?.BuffRef is { } buff && !buff.IsInvalid() ? buff.Value : 0;

    public static int GetInstantValue(SkillsTemplate template, int level) => GetInstantEffect(template, level)?.GetInstantTemplate()?.Value ?? 0;

    /// <summary>
    /// The fallback to passive effects depends on finding a row, not on its duration: an active
    /// buff that lasts 0 turns gives 0 even if a passive one lasts 3.
    /// </summary>
    public static int GetContinuousStateDuration(SkillsTemplate template, int level) =>
        (template.GetActiveEffects(level)?.Find(Lasts) ?? template.GetPassiveSkillEffects(level)?.Find(Lasts))?.GetDuration() ?? 0;

    /// <summary>
    /// Damage and instant rows are skipped, so a skill that deals damage and then stuns shows the
    /// length of the stun.
    /// </summary>
    private static bool Lasts(ISkillEffect effect) => effect.Type() is SkillEffectType.Buff or SkillEffectType.AbnormalState;

    /// <summary>A percentage of a stat, cut to a whole number.</summary>
    private static int Share(int stat, int factor) => (int)((double)stat * factor / 100);
}
