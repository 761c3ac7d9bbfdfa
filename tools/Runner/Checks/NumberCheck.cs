/*
 * Compares the numbers written in the localized texts with the values that the game data and the
 * rule constants hold. Run goes through a fixed table of texts, then the set bonuses, skills,
 * quests, goods and trophy road steps. The comparison runs in two directions: CheckTells starts
 * from a known number and wants it in the text of each language, while CheckSkill starts from the
 * numbers in a description and wants each of them among the values of the skill's effects.
 * Findings go into the Faults that is handed down; nothing is returned.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using ClientDataContainer;
using GameContents.Battle.Items;
using GameContents.Battle.Skills;
using Protocol.GameWebAndClient;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Runner.Checks;

/// <summary>
/// Numbers that players read where no placeholder takes them from the rules. Whoever changes a skill, a reward or a quest
/// is told of the texts that still promise the old one.
/// </summary>
internal static partial class NumberCheck
{
    private const int SecondsPerDay = 86400;

    /// <summary>
    /// Pairs the name of a text with the numbers it must contain in every language. The numbers are
    /// computed from the constants, so a changed constant raises a fault until the text follows.
    /// Divisions cut to whole units (90000 seconds would count as 1 day), and the deck indices are
    /// raised by one, so index 0 is told as 1.
    /// </summary>
    private static readonly (string Text, int[] Numbers)[] Rules =
    [
        ("Battle_DamageUp_20", [Consts.DamageUpTurn[0], Consts.DamageIncreaseRatePerUpTurn[0]]),
        ("Battle_DamageUp_30", [Consts.DamageUpTurn[1]]),
        ("Battle_DamageUp_40", [Consts.DamageUpTurn[2]]),
        ("GoodsDesc_PremiumPass", [Consts.PremiumValidSeconds / SecondsPerDay]),
        ("Tip_07", [Consts.DamageUpTurn[0]]),
        ("Tip_17", [Consts.UltimateDoubleEquippableLevel]),
        ("Tip_18", [Consts.DefaultPostTimeToLive / SecondsPerDay]),
        ("Tip_19", [Consts.ClanDungeonChargeCooltime / 3600, Consts.MaxClanDungeonChance]),
        ("Tip_22", [SkillSet.UltimateGettableLevel]),
        ("Tip_23", [Consts.AcquirableRaces.Length, Consts.AcquirableMaterials.Length]),
        ("Tip_26", [Consts.AutoSettingOffenceDeckIndex + 1, Consts.AutoSettingDefenceDeckIndex + 1]),
        ("Tutorial2_06", [Consts.MaxItemSlot]),
        ("FirstSkillEquipExplanation5", [Consts.UltimateDoubleEquippableLevel]),
        ("CharacterSkillUltimateSkillNotice", [Consts.UltimateDoubleEquippableLevel]),
    ];

    /// <summary>
    /// Max closes the enum and is no language, so it must be gone before a text is asked for its
    /// translation.
    /// </summary>
    private static readonly LanguageType[] Languages = [.. Enum.GetValues<LanguageType>().Where(language => language != LanguageType.Max)];

    public static void Run(Faults faults)
    {
        foreach (var (name, numbers) in Rules)
        {
            foreach (var number in numbers)
                CheckTells(Records.Find<StringsTemplate>(name), number, faults);
        }

        // The enum value serves both as the distance from the first message and as the index into
        // the level table, so the messages must stand in the order of the enum.
        for (var race = RaceType.Human; race < RaceType.Max; race++)
            CheckSet(Message.StartRaceSpecStr + (int)race, ItemInfoForBattle.RaceSetLevelChecker[(int)race], faults);
        for (var material = MaterialType.Glass; material < MaterialType.Max; material++)
            CheckSet(Message.StartMaterialSpecStr + (int)material, ItemInfoForBattle.MaterialSetLevelChecker[(int)material], faults);
        foreach (var skill in Records.Of<SkillsTemplate>())
            CheckSkill(skill, faults);
        // Quests with a mission value of 1 or less are passed over, so their names need not spell
        // out a one.
        foreach (var quest in Records.Of<AchievementsTemplate>().Where(quest => quest.Mission.Value > 1))
            CheckTells(quest.NameConditionalRef, quest.Mission.Value, faults);
        foreach (var good in Records.Of<GoodsTemplate>())
            CheckAmount(good.NameConditionalRef, good.RewardConditionalRef, faults);
        foreach (var good in Records.Of<ClanGoodsTemplate>())
            CheckAmount(good.NameRef, good.RewardConditionalRef, faults);
        // OfType goes by the class of the record, so records of classes derived from
        // TrophyRoadTemplate are taken in too, whichever table holds them.
        foreach (var step in Records.All().OfType<TrophyRoadTemplate>())
        {
            CheckAmount(step.NormalRewards.DescriptionConditionalRef, step.NormalRewards.RewardConditionalRef, faults);
            CheckAmount(step.PremiumRewards.DescriptionConditionalRef, step.PremiumRewards.RewardConditionalRef, faults);
        }
    }

    /// <summary>How many items make each level of the set.</summary>
    private static void CheckSet(Message text, ItemSetInfo[] levels, Faults faults)
    {
        // One text covers the whole set: with levels at 2 and 4 pieces, both 2 and 4 must stand in
        // it.
        foreach (var level in levels)
            CheckTells(Records.Find<StringsTemplate>((int)text), level.MatchCount, faults);
    }

    /// <summary>Turns, cells and percentages must be among the numbers of what the skill does at this level.</summary>
    private static void CheckSkill(SkillsTemplate skill, Faults faults)
    {
        for (var level = 0; level < skill.Level.Count; level++)
        {
            var known = NumbersOf(skill, level).ToHashSet();
            var text = skill.Level[level].DescriptionConditionalRef;
            // The languages are pooled, so a number that is wrong in a single translation is found
            // too, although the fault quotes the English text. Except drops repeats, which gives
            // one fault per number and level. An effect value that the text leaves out is no fault
            // here.
            var told = Languages.SelectMany(language => Measure().Matches(text.Get(language))).Select(match => int.Parse(match.Value, CultureInfo.InvariantCulture));
            foreach (var number in told.Except(known))
                faults.Add(skill, $"Level[{level}]", $"does nothing that measures {number}: {text.English}");
        }
    }

    /// <summary>All that measures what the skill does at this level.</summary>
    public static IEnumerable<int> NumbersOf(SkillsTemplate skill, int level)
    {
        IEnumerable<SkillEffectTemplate> effects = skill.Type == SkillType.Passive ? skill.GetPassiveEffectTemplates(level)! : skill.GetActiveEffectTemplates(level)!;
        // The overload for objects walks the properties by reflection. An int counts without its
        // sign, so an effect of -20 backs a text that says 20. Other templates and nested classes
        // are entered, but a CharactersTemplate is not; lists, texts, enums and nulls yield
        // nothing. No visited parts are remembered, so the walk relies on references that never
        // form a ring.
        return effects.SelectMany(NumbersOf);
    }

    /// <summary>Of the effect itself and of all that it consists of. Kinds are no numbers, and nobody reads of delays.</summary>
    private static IEnumerable<int> NumbersOf(object part) => part.GetType().GetProperties()
        .Where(property => property.Name is not (nameof(TemplateBase.Id) or nameof(SkillsEffectsTemplate.FireDelay)))
        .SelectMany(property => property.GetValue(part) switch
        {
            int number => [Math.Abs(number)],
            TemplateBase other and not CharactersTemplate => NumbersOf(other),
            { } inner when property.PropertyType.IsNested && property.PropertyType.IsClass => NumbersOf(inner),
            _ => [],
        });

    /// <summary>A name may leave out how much there is; when it tells a number, it is this one.</summary>
    private static void CheckAmount(StringsTemplate text, RewardsTemplate reward, Faults faults)
    {
        // Only the English text decides whether a number is told at all; once it has a digit, all
        // languages must tell the amount.
        if (reward.ValueMin > 1 && text.English.Any(char.IsAsciiDigit))
            CheckTells(text, reward.ValueMin, faults);
    }

    private static void CheckTells(StringsTemplate text, int number, Faults faults)
    {
        // Whole numbers are compared as text after the commas are gone: "1,200" satisfies 1200,
        // but "120" does not satisfy 12. A language is silent when none of its numbers is equal.
        var silent = Languages.Where(language => !Number().Matches(text.Get(language)).Select(match => match.Value.Replace(",", "", StringComparison.Ordinal))
            .Contains(number.ToString(CultureInfo.InvariantCulture))).ToList();
        faults.Unless(silent.Count == 0, text, string.Join(", ", silent), $"should tell {number}: {text.English}");
    }

    /// <summary>
    /// Takes digits only when a percent sign or a word for turns or cells follows directly: "20%
    /// for 2 turns" gives 20 and 2, "hits 3 times" gives nothing. A placeholder such as {0}% gives
    /// nothing either, because the brace stands between the digit and the sign.
    /// </summary>
    [GeneratedRegex(@"(?<!\{)\d+(?=%|-turn| turn|턴|ターン|回合| cell|칸|マス|格)")]
    private static partial Regex Measure();

    /// <summary>
    /// Commas belong to the number only before groups of three digits: "1,200" is one number,
    /// "1,20" is two.
    /// </summary>
    [GeneratedRegex(@"\d+(,\d{3})*")]
    private static partial Regex Number();
}
