/*
 * Builds the texts for skills, trades and item sets by putting computed numbers into stored
 * strings. A skill's text can start from a unit in battle or from a hero outside it; both ways
 * gather the stats into a BaseStats and meet in the GetDescription that takes stats and gold. That
 * one asks SkillTextNumbers which numbers are wanted, and Calculate works out each from the stats,
 * the template and the level. The texts for range, trades and sets don't go through this path and
 * read their templates or set values directly.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.Items;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using static ClientDataContainer.CharacterStatHelper;

namespace Vorn.Client.UI;

/// <summary>Descriptions whose numbers follow from stats, skills and sets.</summary>
public static partial class StringsHelper
{
    /// <summary>What the skill does in the hands of a unit, as strong as it is now.</summary>
    public static string GetDescription(Unit unit, SkillsTemplate template, int skillLevel)
    {
        // The values are passed by position, in the same order as in GetSkillExplanation, so two
        // swapped lines would still compile and give wrong numbers. Calculate reads only health,
        // speed, the two attacks and the two defences; the other values complete the set.
        var stats = new BaseStats(
            unit.GetMaxHp(),
            unit.GetSpeed(),
            unit.GetPhysicalAttack(),
            unit.GetMagicalAttack(),
            unit.GetPhysicalDefence(),
            unit.GetMagicalDefence(),
            unit.GetCriticalRate(),
            unit.GetCriticalDamage(),
            unit.GetEffectAccuracy(),
            unit.GetEffectResistance(),
            unit.GetPhysicalDefenceIgnorance().Dec,
            unit.GetMagicalDefenceIgnorance().Dec);
        // Gold is no stat and travels apart from them. It is what the unit holds at this moment,
        // so the text of a skill that scales with gold changes as the unit earns and spends.
        return GetDescription(stats, template, skillLevel, unit.ItemInfo.GetGold());
    }

    /// <summary>
    /// Both ways to a skill's text end here. It needs nothing but stats and gold, and so works
    /// without a unit or a battle.
    /// </summary>
    public static string GetDescription(IUnitBaseStats stat, SkillsTemplate template, int skillLevel, int gold)
    {
        // Only null stops here. An empty list goes on and gives a text without numbers.
        if (SkillTextNumbers.Of(template, skillLevel) is not { } numbers)
        {
            // A skill without an entry costs the player its text but doesn't interrupt the screen;
            // the logged id tells which entry to add.
            Log.Error($"cannot find {template.Id}");
            return "";
        }

        // The order of the list is the order of the placeholders. For [Damage, BaseDamage,
        // HitFactor] the first argument is the total, the second its base part and the third the
        // factor.
        return StringsTemplate.GetSkillDescriptionString(
            template.Id, skillLevel, [.. numbers.Select(number => (object)Calculate(number, stat, template, skillLevel, gold))]);
    }

    /// <summary>What the skill does in the hands of a player's hero, outside battle.</summary>
    public static string GetSkillExplanation(SkillsTemplate skillTemplate, CharacterUpgradedData characterData, int skillLevel)
    {
        // Filled by position like the stats of a unit: CrowdControlHit stands where the unit gives
        // its effect accuracy, CrowdControlResistance where it gives its effect resistance, and
        // the penetrations where it gives its defence ignorance.
        var stats = new BaseStats(
            Get(StatisticsType.HealthPoint),
            Get(StatisticsType.Speed),
            Get(StatisticsType.PhysicalAttack),
            Get(StatisticsType.MagicAttack),
            Get(StatisticsType.PhysicalDefense),
            Get(StatisticsType.MagicDefense),
            Get(StatisticsType.CriticalRate),
            Get(StatisticsType.CriticalDamage),
            Get(StatisticsType.CrowdControlHit),
            Get(StatisticsType.CrowdControlResistance),
            Get(StatisticsType.PhysicalPenetration),
            Get(StatisticsType.MagicPenetration));
        // There is no purse to read outside battle, so damage is worked out with 0 gold. The
        // factor for gold comes from the template and is shown all the same.
        return GetDescription(stats, skillTemplate, skillLevel, gold: 0);

        int Get(StatisticsType type) => CharacterStatHelper.Instance.GetCurrentStatistics(type, characterData);
    }

    /// <summary>How far the skill reaches; empty for one that stays on its cell.</summary>
    public static string GetSkillRange(SkillsTemplate skillTemplate, int skillLevel)
    {
        // Passive skills keep their effects in a list of their own; every other type is read as
        // active.
        var effects = skillTemplate.Type == SkillType.Passive
            ? skillTemplate.GetPassiveSkillEffects(skillLevel)
            : skillTemplate.GetActiveEffects(skillLevel);
        // Logged but not fatal: the lines below can deal with both null and an empty list, and the
        // result is then an empty string.
        if (effects is null or [])
            Log.Error($"skills Template effects is Null! {skillTemplate.Id}");

        // The farthest effect counts. The appended 0 keeps Max from throwing on an empty list, and
        // the last 0 stands in when there is no list. Effects that reach 1 and 3 give 3.
        var range = effects?.Select(effect => effect.GetTarget().TargetableMaxRange).Append(0).Max() ?? 0;
        // A range of 3 becomes "(3칸)" in colour, and 0 leaves nothing to show.
        return range == 0 ? "" : $"<color=#ff7f00>({range}칸)</color>";
    }

    /// <summary>A trade in force: its name and how much it gives.</summary>
    public static (string Title, string Amount) GetStageSpecialTradesBuffStrings(StageSpecialTradesTemplate template)
    {
        // The template holds the bare number. Sign and percent mark are added by the case below,
        // so a value of 20 reads "-20%" for a discount, "+20%" for additional gold and "+20" for
        // an attack.
        var value = template.Value;
        switch (template.Type)
        {
            // The title says it all, so the amount stays empty. Callers have to be ready for that,
            // here and for ThreeRoundHighCoolFirst.
            case SpecialTradeType.ThreeRoundRefreshPriceFree:
                return (GetMessage(Message.SpecialTradeBuffRefreshPercentage), "");
            case SpecialTradeType.ThreeRoundDiscount:
                return (GetMessage(Message.SpecialTradeBuffItemPrice), $"-{value}%");
            case SpecialTradeType.ThreeRoundAdditionalGold:
                return (GetMessage(Message.SpecialTradeBuffAdditionalGold), $"+{value}%");
            // The amount is fixed text, so a changed value in the template doesn't show here.
            case SpecialTradeType.ThreeRoundDropBy2Level:
                return (GetMessage(Message.SpecialTradeBuffItemDrop), "x2");
            // From here on the trades that raise a stat borrow the stat's own label as title and
            // show a flat amount, without a percent mark.
            case SpecialTradeType.ThreeRoundPhysicalAttackUp:
                return (GetStatLabel(StatLabelType.PAK), $"+{value}");
            case SpecialTradeType.ThreeRoundMagicalAttackUp:
                return (GetStatLabel(StatLabelType.MAK), $"+{value}");
            case SpecialTradeType.ThreeRoundHpUp:
                return (GetStatLabel(StatLabelType.HP), $"+{value}");
            case SpecialTradeType.ThreeRoundPhysicalDefenceUp:
                return (GetStatLabel(StatLabelType.PDEF), $"+{value}");
            case SpecialTradeType.ThreeRoundMagicalDefenceUp:
                return (GetStatLabel(StatLabelType.MDEF), $"+{value}");
            case SpecialTradeType.ThreeRoundHighCoolFirst:
                return (GetMessage(Message.SpecialTradeBuffHighCool), "");
            case SpecialTradeType.ThreeRoundSpeedUp:
                return (GetStatLabel(StatLabelType.SPD), $"+{value}");
            case SpecialTradeType.ThreeRoundEffectResistanceUp:
                return (GetStatLabel(StatLabelType.CCR), $"+{value}");
            case SpecialTradeType.ThreeRoundEffectAccuracyUp:
                return (GetStatLabel(StatLabelType.CCA), $"+{value}");
            // Unlike the stats above, experience grows by a percentage.
            case SpecialTradeType.ThreeRoundExpIncrease:
                return (GetMessage(Message.SpecialTradeBuffExpIncrease), $"+{value}%");
            default:
                // A trade that acts at once is never in force, but whoever lists it must get something to show.
                Log.Error($"invalid template {template.Id}");
                // The title is taken from the template's own description, and the amount stays
                // empty because the meaning of the value isn't known for such a type.
                return (GetMessage(template.DescRef.Get()), "");
        }
    }

    /// <summary>What a set of this race does at the level that the unit has reached.</summary>
    public static string GetEffectByRaceType(RaceType raceType, ItemSetInfo effect) =>
        StringsTemplate.GetRaceEffectString(raceType, raceType switch
        {
            RaceType.Angel => [effect.Level],
            RaceType.Giant => [effect.Value1, effect.Value2],
            _ => [effect.Value1],
        });

    /// <summary>
    /// Light, Bone and Mithril fill two placeholders, all others one. A material whose text takes a
    /// second number has to be named in the first arm, or else only Value1 is passed.
    /// </summary>
    public static string GetEffectByMaterialType(MaterialType materialType, ItemSetInfo effect) =>
        StringsTemplate.GetMaterialEffectString(materialType, materialType switch
        {
            MaterialType.Light or MaterialType.Bone or MaterialType.Mithril => [effect.Value1, effect.Value2],
            _ => [effect.Value1],
        });

    /// <summary>
    /// Turns one name from SkillTextNumbers into its value. Factors, chances and durations depend
    /// on template and level alone, while the damages also depend on the stats. A name without an
    /// arm throws, so a new member of the enum needs one here before a skill lists it.
    /// </summary>
    private static int Calculate(SkillTextNumber number, IUnitBaseStats stat, SkillsTemplate template, int level, int gold)
    {
        return number switch
        {
            SkillTextNumber.Damage => GetDamage().BaseDamage + GetDamage().Attack,
            SkillTextNumber.FullDamage => GetFullDamage(),
            SkillTextNumber.PhysicalFullDamage => Sum(Skill.GetPhysicalBaseDamageAndAttack(
                stat.PhysicalAttack, stat.Hp, stat.PhysicalDefence, stat.MagicalDefence, stat.Speed, template, level)),
            SkillTextNumber.MagicalFullDamage => Sum(Skill.GetMagicalBaseDamageAndAttack(
                stat.MagicalAttack, stat.Hp, stat.PhysicalDefence, stat.MagicalDefence, stat.Speed, template, level)),
            SkillTextNumber.BaseDamage => GetDamage().BaseDamage,
            SkillTextNumber.HitFactor => Skill.GetHitFactor(template, level),
            SkillTextNumber.HpFactor => Skill.GetHpFactor(template, level),
            SkillTextNumber.PhysicalDefenceFactor => Skill.GetPDFactor(template, level),
            SkillTextNumber.MagicalDefenceFactor => Skill.GetMDFactor(template, level),
            SkillTextNumber.SpeedFactor => Skill.GetSpeedFactor(template, level),
            SkillTextNumber.GoldFactor => Skill.GetGoldFactor(template, level),
            SkillTextNumber.Duration => Skill.GetContinuousStateDuration(template, level),
            SkillTextNumber.PassiveChance => Skill.GetPassiveInvokeProb(template, level),
            SkillTextNumber.ActiveChance => Skill.GetActiveInvokeProb(template, level),
            SkillTextNumber.StateValue => Skill.GetPassiveIncreasedFactor(template, level),
            SkillTextNumber.StateValueDoubled => 2 * Skill.GetPassiveIncreasedFactor(template, level),
            SkillTextNumber.StateValueTripled => 3 * Skill.GetPassiveIncreasedFactor(template, level),
            SkillTextNumber.BuffValue => Skill.GetPassiveBuffIncreasedFactor(template, level),
            SkillTextNumber.BuffValueNegated => -Skill.GetPassiveBuffIncreasedFactor(template, level),
            SkillTextNumber.SecondBuffValue => Skill.GetSecondPassiveBuffIncreasedFactor(template, level),
            SkillTextNumber.FirstOfThreeBuffValues => Skill.GetTriplePassiveBuffIncreasedFactor(template, level).Second,
            SkillTextNumber.SecondOfThreeBuffValues => Skill.GetTriplePassiveBuffIncreasedFactor(template, level).Third,
            SkillTextNumber.ThirdOfThreeBuffValues => Skill.GetTriplePassiveBuffIncreasedFactor(template, level).Fourth,
            SkillTextNumber.InstantValue => Skill.GetInstantValue(template, level),
            SkillTextNumber.TrapDamage => Sum(GetTrapDamage()),
            SkillTextNumber.TrapBaseDamage => GetTrapDamage().BaseDamage,
            SkillTextNumber.TrapHitFactor => Skill.GetTrapHitFactor(template, level),
            SkillTextNumber.TrapSpeedFactor => Skill.GetTrapSpeedFactor(template, level),
            SkillTextNumber.Fifty => 50,
            _ => throw new ArgumentOutOfRangeException(nameof(number), number, null),
        };

        (int BaseDamage, int Attack, int Hp, int PhysicalDefence, int MagicalDefence, int Speed, int Gold) GetDamage() =>
            Skill.GetBaseDamageAndAttack(
                stat.PhysicalAttack, stat.MagicalAttack, stat.Hp, stat.PhysicalDefence, stat.MagicalDefence, stat.Speed, gold, template, level);

        // Adds up all seven parts, where Damage takes the first two. With a base of 100, an attack
        // part of 50, a health part of 30 and nothing else, Damage is 150 and FullDamage 180.
        int GetFullDamage()
        {
            var parts = GetDamage();
            // Sum can't be used here, as its parts have no gold.
            return parts.BaseDamage + parts.Attack + parts.Hp + parts.PhysicalDefence + parts.MagicalDefence + parts.Speed + parts.Gold;
        }

        (int BaseDamage, int Attack, int Hp, int PhysicalDefence, int MagicalDefence, int Speed) GetTrapDamage() =>
            Skill.GetTrapDamageAndAttack(
                stat.PhysicalAttack, stat.MagicalAttack, stat.Hp, stat.PhysicalDefence, stat.MagicalDefence, stat.Speed, template, level);

        // For the results with six parts: the physical, the magical and the trap damage. None of
        // them is given any gold.
        static int Sum((int BaseDamage, int Attack, int Hp, int PhysicalDefence, int MagicalDefence, int Speed) parts) =>
            parts.BaseDamage + parts.Attack + parts.Hp + parts.PhysicalDefence + parts.MagicalDefence + parts.Speed;
    }
}
