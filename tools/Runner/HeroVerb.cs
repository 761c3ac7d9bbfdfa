/*
 * Prints a hero's name, description, stats and skill texts for one upgrade level and language. Run
 * checks the words, loads the templates, sets the language and turns the level into the experience
 * that the stat and text helpers work from. Print then writes each skill with a line for each of
 * its levels. Malformed words give exit code 2, an unknown id gives 1.
 */
using System.Globalization;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client;
using Vorn.Client.UI;

namespace Runner;

internal sealed class HeroVerb : IVerb
{
    /// <summary>
    /// The order here is the order of printing, and each label must stand beside the statistic it
    /// names.
    /// </summary>
    private static readonly (StringsHelper.StatLabelType Label, CharacterStatHelper.StatisticsType Type)[] Stats =
    [
        (StringsHelper.StatLabelType.HP, CharacterStatHelper.StatisticsType.HealthPoint),
        (StringsHelper.StatLabelType.SPD, CharacterStatHelper.StatisticsType.Speed),
        (StringsHelper.StatLabelType.PAK, CharacterStatHelper.StatisticsType.PhysicalAttack),
        (StringsHelper.StatLabelType.MAK, CharacterStatHelper.StatisticsType.MagicAttack),
        (StringsHelper.StatLabelType.PDEF, CharacterStatHelper.StatisticsType.PhysicalDefense),
        (StringsHelper.StatLabelType.MDEF, CharacterStatHelper.StatisticsType.MagicDefense),
        (StringsHelper.StatLabelType.PDI, CharacterStatHelper.StatisticsType.PhysicalPenetration),
        (StringsHelper.StatLabelType.MDI, CharacterStatHelper.StatisticsType.MagicPenetration),
        (StringsHelper.StatLabelType.CRIR, CharacterStatHelper.StatisticsType.CriticalRate),
        (StringsHelper.StatLabelType.CRID, CharacterStatHelper.StatisticsType.CriticalDamage),
        (StringsHelper.StatLabelType.CCA, CharacterStatHelper.StatisticsType.CrowdControlHit),
        (StringsHelper.StatLabelType.CCR, CharacterStatHelper.StatisticsType.CrowdControlResistance),
    ];

    public string Name => "hero";

    public string Help => "ID LEVEL [LANGUAGE]: stats at that upgrade level, and all skills as players read them";

    public int Run(string[] args)
    {
        var language = LanguageType.English;
        // The count of words is checked first, because the later conditions index into them.
        // Without a third word the language stays English.
        if (args is not ([_, _] or [_, _, _])
            || !int.TryParse(args[0], CultureInfo.InvariantCulture, out var id)
            || !int.TryParse(args[1], CultureInfo.InvariantCulture, out var level)
            || level is < 1 or > Consts.MaxExternalLevel
            || (args.Length == 3 && !Enum.TryParse(args[2], ignoreCase: true, out language)))
        {
            Console.Error.WriteLine($"Runner {Name} {Help}");
            return 2;
        }

        // The data has to be loaded before the hero is sought, and the language set before texts
        // are fetched.
        JsonLoader.InitializeJsonData();
        StringsTemplate.SetLanguageType(language);
        var hero = TemplateContainer<CharactersTemplate>.Find(id);
        if (hero.IsInvalid())
        {
            Console.Error.WriteLine($"there is no hero {id}; heroes: {string.Join(", ", PlayableCharacterListHolder.Instance.PlayableCharacters.Select(one => $"{one.Id} {one.StringId}"))}");
            return 1;
        }

        // Monsters have no upgrades to pay for.
        var exp = hero.IsPlayableCharacter ? CharacterStatHelper.Instance.GetTotalIncreasedExp(id, level) : 0;
        // The upgrade level itself is not stored here, only the total experience that reaches it.
        var data = new CharacterUpgradedData { TemplateId = id, IncreasedExp = exp };

        Console.WriteLine($"{StringsHelper.GetHeroString(id)}. {StringsHelper.GetMessage(StringsHelper.GetHeroDescriptionString(id))}");
        foreach (var (label, type) in Stats)
            Console.WriteLine($"  {CharacterStatHelper.Instance.GetCurrentStatistics(type, data),5}  {StringsHelper.GetStatLabel(label)}");
        foreach (var skill in hero.Skills)
            Print(skill, data);
        return 0;
    }

    private static void Print(SkillsTemplate skill, CharacterUpgradedData data)
    {
        var kind = skill.SkillCategory == SkillCategoryType.Normal ? skill.Type.ToString() : $"{skill.Type} {skill.SkillCategory}";
        Console.WriteLine();
        Console.WriteLine($"{skill.NameConditionalRef.Get()} ({skill.Id}, {kind}, cooldown {skill.CoolDown})");
        // These are the skill's own levels, counted from 0 in the data and printed from 1. They do
        // not depend on the typed LEVEL, which reaches the text only through the hero's data.
        for (var level = 0; level < skill.Level.Count; level++)
            Console.WriteLine($"  {level + 1}  {StringsHelper.GetMessage(StringsHelper.GetSkillExplanation(skill, data, level))}");
    }
}
