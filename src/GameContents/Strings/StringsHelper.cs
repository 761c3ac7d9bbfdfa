/*
 * Turns message numbers, conditions, hero ids and stat labels into text for display. Numbered
 * messages are looked up through StringsTemplate and end in the GetMessage overload that takes a
 * string, which replaces a written backslash-n with a real line break. Conditions and heroes are
 * looked up in TemplateContainer instead, where an invalid result is logged and becomes an empty
 * text. Hero texts and stat labels are returned without the line break step.
 */
using ClientDataContainer;
using MorvelUtils.Log;

namespace Vorn.Client.UI;

/// <summary>Gives the screens their texts, in the language of the moment.</summary>
public static partial class StringsHelper
{
    /// <summary>
    /// A condition's text id is this base plus its enum value, so value 3 reads 121003. Values must
    /// stay below 1000, or they run into the enter conditions.
    /// </summary>
    private const int FirstStarConditionId = 121000;
    private const int FirstEnterConditionId = 122000;

    public enum StatLabelType
    {
        Level,
        HP,
        MaxHp,
        PAK,
        PDI,
        MAK,
        MDI,
        PDEF,
        MDEF,
        CRIR,
        CRID,
        CCA,
        CCR,
        SPD,
        Power,
        Max,
    }

    public static string GetMessage(Message message) => GetMessage((int)message);

    public static string GetMessage(Message message, params object[] parameters) => GetMessage((int)message, parameters);

    public static string GetMessage(int index) => GetMessage(StringsTemplate.GetByTemplateId(index));

    /// <summary>
    /// Line breaks are replaced last, so a backslash-n that a parameter brings into the text is
    /// replaced too.
    /// </summary>
    public static string GetMessage(int index, params object[] parameters) => GetMessage(StringsTemplate.GetByTemplateId(index, parameters));

    /// <summary>
    /// Tutorial messages share the number space of Message, as both are cast to an id for the same
    /// lookup.
    /// </summary>
    public static string GetTutorialMessage(TutorialMessage message) => GetMessage((int)message);

    /// <summary>Breaks the lines of a text where its data say so.</summary>
    public static string GetMessage(string text) => text.Replace("\\n", Environment.NewLine, StringComparison.Ordinal);

    public static string GetStarConditionMessage(StarCondition condition, params object[] parameters) =>
        GetConditionMessage(FirstStarConditionId + (int)condition, parameters, $"cannot find star condition {condition}");

    public static string GetEnterConditionFailureMessage(StageEnterCondition condition, params object[] parameters) =>
        GetConditionMessage(FirstEnterConditionId + (int)condition, parameters, $"cannot find enter condition {condition}");

    public static string GetHeroString(int characterTemplateId) => FindHero(characterTemplateId)?.NameRef.Get() ?? "";

    public static string GetHeroDescriptionString(int characterTemplateId) =>
        FindHero(characterTemplateId)?.DescriptionConditionalRef.Get() ?? "";

    /// <summary>
    /// The texts must lie in the order of the enum's values: value 2 reads the id two after
    /// StartRaceSpecStr.
    /// </summary>
    public static string GetRaceSpecMessage(RaceType raceType) => GetMessage((int)Message.StartRaceSpecStr + (int)raceType);

    public static string GetMaterialSpecMessage(MaterialType materialType) => GetMessage((int)Message.StartMaterialSpecStr + (int)materialType);

    /// <summary>
    /// A value without an arm, such as Max, gives an empty text and no exception or log entry.
    /// </summary>
    public static string GetStatLabel(StatLabelType label) => label switch
    {
        StatLabelType.Level => "Level",
        StatLabelType.HP => StringsTemplate.GetHp(),
        StatLabelType.PAK => StringsTemplate.GetPhysicalAttack(),
        StatLabelType.PDI => StringsTemplate.GetPhysicalDefenceIgnorance(),
        StatLabelType.MAK => StringsTemplate.GetMagicalAttack(),
        StatLabelType.MDI => StringsTemplate.GetMagicalDefenceIgnorance(),
        StatLabelType.PDEF => StringsTemplate.GetPhysicalDefence(),
        StatLabelType.MDEF => StringsTemplate.GetMagicalDefence(),
        StatLabelType.CRIR => StringsTemplate.GetCriticalRate(),
        StatLabelType.CRID => StringsTemplate.GetCriticalDamage(),
        StatLabelType.CCA => StringsTemplate.GetEffectAccuracy(),
        StatLabelType.CCR => StringsTemplate.GetEffectResistance(),
        StatLabelType.SPD => StringsTemplate.GetSpeed(),
        StatLabelType.Power => StringsTemplate.GetPower(),
        _ => "",
    };

    private static string GetConditionMessage(int id, object[] parameters, string complaint)
    {
        var template = TemplateContainer<StringsTemplate>.Find(id);
        if (!template.IsInvalid())
            return GetMessage(template.Get(parameters));

        Log.Error(complaint);
        return "";
    }

    /// <summary>
    /// Logs the failure itself, so callers only have to replace null.
    /// </summary>
    private static CharactersTemplate? FindHero(int characterTemplateId)
    {
        var hero = TemplateContainer<CharactersTemplate>.Find(characterTemplateId);
        if (!hero.IsInvalid())
            return hero;

        Log.Error($"cannot find template id {characterTemplateId}");
        return null;
    }
}
