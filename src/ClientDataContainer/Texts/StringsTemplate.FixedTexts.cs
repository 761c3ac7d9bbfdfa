/*
 * Finds texts whose ids are fixed in code, so that callers ask by meaning instead of by number.
 * Most methods add an enum value or skill id to a base number, or use one constant id, and let
 * GetByTemplateId return the text in the current language. Where values are passed, their order is
 * that of the placeholders and their count must match the text. Skill descriptions take a longer
 * way: GetSkillDescriptionKey first works out which level's text applies.
 */
using MorvelUtils.Log;

namespace ClientDataContainer;

/// <summary>Texts that the code asks for by number.</summary>
public sealed partial class StringsTemplate
{
    /// <summary>
    /// Base of the keys in PveRoundsTemplate, not of a text id. Skill names also start at 1000, but
    /// in the table of texts.
    /// </summary>
    private const int FirstRoundId = 1000;
    private const int FirstSkillDescriptionId = 2000;

    public static string GetSkillNameString(int skillId) => GetByTemplateId(1000 + skillId);

    /// <summary>
    /// The enum's number is the offset, so reordering RaceType would fetch other texts. The same
    /// holds for materials and tiers.
    /// </summary>
    public static string GetRace(RaceType raceType) => GetByTemplateId(1100 + (int)raceType);

    public static string GetMaterial(MaterialType materialType) => GetByTemplateId(1200 + (int)materialType);

    /// <summary>
    /// Shares its block with the fixed ids below: a tier numbered 5 would return the text of
    /// GetTier() without arguments.
    /// </summary>
    public static string GetTier(ItemTier tier) => GetByTemplateId(10000 + (int)tier);

    public static string GetTier() => GetByTemplateId(10005);

    public static string GetSellPrice() => GetByTemplateId(10006);

    public static string GetPhysicalAttack() => GetByTemplateId(10007);

    public static string GetMagicalAttack() => GetByTemplateId(10008);

    public static string GetPhysicalDefence() => GetByTemplateId(10009);

    public static string GetMagicalDefence() => GetByTemplateId(10010);

    public static string GetSpeed() => GetByTemplateId(10011);

    public static string GetHp() => GetByTemplateId(10012);

    public static string GetPhysicalDefenceIgnorance() => GetByTemplateId(10013);

    public static string GetMagicalDefenceIgnorance() => GetByTemplateId(10014);

    public static string GetCriticalRate() => GetByTemplateId(10015);

    public static string GetCriticalDamage() => GetByTemplateId(10016);

    public static string GetEffectAccuracy() => GetByTemplateId(10017);

    public static string GetEffectResistance() => GetByTemplateId(10018);

    public static string GetRace() => GetByTemplateId(10019);

    public static string GetMaterial() => GetByTemplateId(10020);

    /// <summary>
    /// setName fills {0} and set fills {1}; swapping them here would swap them in the text of each
    /// language.
    /// </summary>
    public static string GetSetEffectString(string setName, int set) => GetByTemplateId(10021, [setName, set]);

    public static string GetLevelString() => GetByTemplateId(10049);

    public static string GetNextRoundString(int round, int seconds) => GetByTemplateId(10053, [round, seconds]);

    public static string GetLeftTurnString(int turn, int maxTurn) => GetByTemplateId(10056, [turn, maxTurn]);

    public static string GetPlayerLeavedString(string nicknames) => GetByTemplateId(10057, [nicknames]);

    public static string GetRecommendationString() => GetByTemplateId(10070);

    public static string GetHardRecommendationString() => GetByTemplateId(10071);

    public static string GetCombinableString() => GetByTemplateId(10072);

    public static string GetPlayerReconnectedString(string nicknames) => GetByTemplateId(10073, [nicknames]);

    public static string GetOtherPlayersWaitingString(int round) => GetByTemplateId(10074, [round]);

    public static string Get20TurnDamageIncreasing() => GetByTemplateId(10075);

    public static string Get30TurnDamageIncreasing() => GetByTemplateId(10076);

    public static string Get40TurnDamageIncreasing() => GetByTemplateId(10077);

    public static string GetPower() => GetByTemplateId(30018);

    /// <summary>What a set of this race does. Angels have a text for each set level instead of a value in one text.</summary>
    public static string GetRaceEffectString(RaceType raceType, object[] values)
    {
        // The chosen text depends on the race, and for angels also on the first value.
        switch (raceType)
        {
            // Works as a range because the texts follow the enum's order from 10023 on; a race
            // inserted between these two would shift the ids after it.
            case >= RaceType.Human and <= RaceType.Demon:
                return GetByTemplateId(10023 + (int)raceType, values);
            // Matches only a boxed int 1, not a long or the string "1". The value just selects the
            // text and isn't passed on, so no placeholder gets filled.
            case RaceType.Angel when values is [1, ..]:
                return GetByTemplateId(10030);
            case RaceType.Angel when values is [2, ..]:
                return GetByTemplateId(10039);
            default:
                // Angels come here too when the first value is neither 1 nor 2, or when the array
                // is empty.
                Log.AssertAndError($"invalid request {raceType}");
                return "";
        }
    }

    public static string GetMaterialEffectString(MaterialType materialType, object[] values)
    {
        // Checked before the addition, because a number outside the range would fetch an unrelated
        // text.
        if (materialType is >= MaterialType.Glass and <= MaterialType.Mithril)
            return GetByTemplateId(10031 + (int)materialType, values);

        Log.AssertAndError($"invalid request {materialType}");
        return "";
    }

    /// <summary>The banner before the next round of a match between players.</summary>
    public static string GetNextPvpRoundString(int round, int seconds, bool pvpWin) => round switch
    {
        3 => GetByTemplateId(10062, [seconds]),
        7 => GetByTemplateId(10058, [seconds]),
        8 => GetByTemplateId(pvpWin ? 10059 : 10060, [seconds]),
        9 => GetByTemplateId(10061, [seconds]),
        4 => GetByTemplateId(pvpWin ? 10063 : 10053, [3, seconds]),
        _ => GetByTemplateId(10053, [round <= 2 ? round : round - 1, seconds]),
    };

    /// <param name="values">For round 7, whether the player's team won the one before.</param>
    public static string GetRoundString(int round, object[] values) => round switch
    {
        >= 0 and <= 5 => GetByTemplateId(10040 + round),
        7 => GetByTemplateId(values is [var won, ..] && bool.TryParse(won.ToString(), out var isWon) && isWon ? 10046 : 10047, [1]),
        8 => GetByTemplateId(10048),
        _ => "",
    };

    public static string GetPveRoundString(int round)
    {
        var template = TemplateContainer<PveRoundsTemplate>.Find(FirstRoundId + round);
        // A round without a template counts as not normal and gets text 10055, just like one whose
        // boss has a level other than 0.
        var isNormal = !template.IsInvalid() && template.Boss.Level == 0;
        // Rounds count from 0 but are shown from 1: round 0 reads as 1.
        return GetByTemplateId(isNormal ? 10054 : 10055, [round + 1]);
    }

    public static string GetSkillDescriptionString(int skillId, int skillLevel, object[] values)
    {
        var key = GetSkillDescriptionKey(skillId, skillLevel);
        // The key isn't proof that a text exists: the skills with fixed rules and the key without
        // a level are not looked up while it is built.
        var template = TemplateContainer<StringsTemplate>.Find(key);
        if (!template.IsInvalid())
            return template.Get(values);

        Log.AssertAndError($"invalid template! {key}");
        return "";
    }

    /// <summary>Where an effect grows in a way that the numbers in the text don't tell, a level has a text of its own, which holds for the next ones too.</summary>
    public static int GetSkillDescriptionKey(int skillId, int skillLevel)
    {
        var key = FirstSkillDescriptionId + skillId;
        // Skills in the first group have two texts, so level 5 uses that of level 2. Those in the
        // second use the level as it is, and the rest search downward for the nearest text.
        var level = skillId switch
        {
            1018 or 1030 or 1048 or 1054 or 1066 or 1084 or 1089 => Math.Min(skillLevel, 2),
            1102 or 1228 or 1229 or 1233 or 1235 or 1243 or 1264 => skillLevel,
            _ => FindLevelWithText(key, skillLevel),
        };
        // Level 0 means no level has its own text, which leaves the plain key. For skill 1018 that
        // is 3018, while level 2 gives 301801.
        return level < 1 ? key : KeyOfLevel(key, level);
    }

    private static int FindLevelWithText(int key, int level)
    {
        // With texts for levels 1 and 3, level 5 ends at 3 and level 2 at 1. With none, the loop
        // stops at 0.
        while (level > 0 && TemplateContainer<StringsTemplate>.Find(KeyOfLevel(key, level)).IsInvalid())
            level--;
        return level;
    }

    /// <summary>
    /// Leaves room for 100 levels: key 3018 covers 301800 to 301899, and level 101 would land on
    /// level 1 of key 3019.
    /// </summary>
    private static int KeyOfLevel(int key, int level) => key * 100 + level - 1;
}
