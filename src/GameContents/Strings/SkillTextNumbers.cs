/*
 * Decides by skill id and level which numbers a description needs, without working out any of
 * them. Of sends base attacks to one table and all other skills to a second one. The answer is a
 * list of names, which StringsHelper.GetDescription turns one by one into values through Calculate
 * and hands to the text in the same order. An empty list means a text without numbers, while null
 * means that the skill is unknown, and the caller then logs an error.
 */
using ClientDataContainer;
using static Vorn.Client.UI.SkillTextNumber;

namespace Vorn.Client.UI;

/// <summary>A number that the description of a skill can tell.</summary>
public enum SkillTextNumber
{
    /// <summary>
    /// The base part plus the attack part only. What a skill gains from health, defence, speed or
    /// gold is left out, so a skill that scales with those lists FullDamage instead.
    /// </summary>
    Damage,
    FullDamage,
    /// <summary>
    /// Counted from physical attack alone, and the next one from magical attack alone, so that a
    /// skill can show two separate totals. Neither has a part for gold.
    /// </summary>
    PhysicalFullDamage,
    MagicalFullDamage,
    BaseDamage,
    HitFactor,
    HpFactor,
    PhysicalDefenceFactor,
    MagicalDefenceFactor,
    SpeedFactor,
    GoldFactor,
    Duration,
    PassiveChance,
    ActiveChance,
    StateValue,
    /// <summary>
    /// Twice the StateValue of the same skill and level, and the next one three times: a StateValue
    /// of 10 gives 20 and 30.
    /// </summary>
    StateValueDoubled,
    StateValueTripled,
    BuffValue,
    /// <summary>
    /// BuffValue with its sign turned, so 15 is shown as -15.
    /// </summary>
    BuffValueNegated,
    SecondBuffValue,
    /// <summary>
    /// These three are read from the members Second, Third and Fourth of one result, so their names
    /// are one step behind the members they come from.
    /// </summary>
    FirstOfThreeBuffValues,
    SecondOfThreeBuffValues,
    ThirdOfThreeBuffValues,
    InstantValue,
    TrapDamage,
    TrapBaseDamage,
    TrapHitFactor,
    TrapSpeedFactor,
    /// <summary>
    /// The same for every skill and level, as no template is read for it.
    /// </summary>
    Fifty,
}

/// <summary>
/// Which numbers go into the description of each skill, in the order of its placeholders. A skill that is new here
/// needs an entry, or else players see no text.
/// </summary>
public static class SkillTextNumbers
{
    /// <returns>Null for a skill without an entry.</returns>
    public static SkillTextNumber[]? Of(SkillsTemplate template, int skillLevel) =>
        template.SkillCategory == SkillCategoryType.BaseAttack ? OfBaseAttack(template.Id) : OfOther(template.Id, skillLevel);

    /// <summary>
    /// Has an answer for every id: a base attack that is not named here gets the three usual
    /// numbers, so it can't come out as unknown. The ids named here stand in the other table too
    /// with the same lists, and a change to one list may be needed in both.
    /// </summary>
    private static SkillTextNumber[] OfBaseAttack(int skillId) => skillId switch
    {
        1142 => [Damage, BaseDamage, HitFactor, InstantValue],
        1145 or 1151 or 1154 or 1172 or 1175 or 1213 => [Damage, BaseDamage, HitFactor, ActiveChance],
        1160 => [PhysicalFullDamage, BaseDamage, HitFactor, MagicalFullDamage],
        _ => [Damage, BaseDamage, HitFactor],
    };

    /// <summary>
    /// The text is looked up by level as well, so the list has to fit the text of that level. Skill
    /// 1048 has three numbers at level 0 and gains Duration from level 1 on; 1235 shows Duration at
    /// levels 0 to 2 and nothing at others; 1233 shows its chance only at levels 1 to 3. Levels
    /// count from 0 here. An id may stand in one arm only, and one that is in none falls through to
    /// null.
    /// </summary>
    private static SkillTextNumber[]? OfOther(int skillId, int skillLevel) => skillId switch
    {
        1054 or (>= 1076 and <= 1081) or 1102 or 1114 or (>= 1187 and <= 1190) or 1192 or 1197 or 1228 or 1229 or 1243 => [],

        1023 or 1024 or 1030 or 1036 or 1041 or 1090 or 1134 or 1150 or 1184 or 1186 or 1191 or (>= 1193 and <= 1196) or 1225 or 1241
            or 1259 => [Damage, BaseDamage, HitFactor],
        1006 or 1011 or 1012 or 1042 or 1047 or 1065 or 1066 or 1071 or 1072 or 1113 or 1183 or 1202 or 1215
            or 1223 => [Damage, BaseDamage, HitFactor, Duration],
        1048 => skillLevel == 0 ? [Damage, BaseDamage, HitFactor] : [Damage, BaseDamage, HitFactor, Duration],
        1059 or 1142 => [Damage, BaseDamage, HitFactor, InstantValue],
        1145 or 1151 or 1154 or 1172 or 1175 or 1213 => [Damage, BaseDamage, HitFactor, ActiveChance],
        1205 or 1214 => [Damage, BaseDamage, HitFactor, PassiveChance],
        1160 => [PhysicalFullDamage, BaseDamage, HitFactor, MagicalFullDamage],

        1083 or 1168 or 1232 => [FullDamage, BaseDamage, HitFactor, HpFactor],
        1107 or 1108 => [FullDamage, BaseDamage, HitFactor, SpeedFactor],
        1250 => [FullDamage, BaseDamage, HitFactor, GoldFactor],
        1095 => [FullDamage, BaseDamage, HitFactor, PhysicalDefenceFactor, Duration],
        1101 => [FullDamage, BaseDamage, HitFactor, MagicalDefenceFactor, Duration],
        1138 => [FullDamage, BaseDamage, HitFactor, MagicalDefenceFactor, InstantValue],
        1159 => [FullDamage, BaseDamage, HpFactor],
        1174 => [FullDamage, BaseDamage, PhysicalDefenceFactor],

        1218 or 1219 or 1220 => [TrapDamage, TrapBaseDamage, TrapHitFactor],
        1221 => [TrapDamage, TrapBaseDamage, TrapHitFactor, TrapSpeedFactor],

        1005 or 1029 or 1035 or 1053 or 1060 or 1096 or 1097 or 1144 or 1164 or 1171 or 1226 or 1234 or 1246
            or (>= 1260 and <= 1263) => [Duration],
        1084 or 1089 => skillLevel == 0 ? [] : [Duration],
        1235 => skillLevel is >= 0 and <= 2 ? [Duration] : [],

        1007 or 1009 or 1013 or 1015 or (>= 1019 and <= 1021) or 1025 or 1026 or (>= 1031 and <= 1033) or (>= 1037 and <= 1039) or 1044
            or 1045 or 1050 or 1051 or (>= 1055 and <= 1057) or (>= 1061 and <= 1063) or 1067 or 1068 or (>= 1073 and <= 1075) or 1093
            or 1099 or 1104 or 1130 or 1131 or 1140 or 1147 or 1155 or 1162 or 1167 or 1169 or 1170 or 1180 or 1182 or 1201 or 1203
            or 1204 or 1211 or 1224 or 1227 or 1230 or 1244 or 1247 or 1248 or 1265 => [PassiveChance],
        1233 => skillLevel is >= 1 and <= 3 ? [PassiveChance] : [],
        1264 => skillLevel >= 1 ? [PassiveChance] : [],
        1043 or 1049 or 1086 or 1105 or (>= 1109 and <= 1111) or 1115 or 1116 or 1132 or 1165 => [PassiveChance, Duration],
        1069 or 1092 or 1161 => [PassiveChance, InstantValue],
        1210 => [ActiveChance, Duration],

        1008 or 1014 or 1143 or 1149 or 1153 or 1177 or 1199 or 1208 => [StateValue],
        1117 => [StateValue, StateValueDoubled],
        1098 => [StateValue, StateValueTripled],

        1017 or 1085 or 1206 or 1212 or 1242 or (>= 1251 and <= 1257) or 1266 => [InstantValue],
        1156 => [InstantValue, Duration],

        1027 or 1087 or 1091 or 1103 or 1135 or 1137 or 1141 or 1146 or 1152 or 1166 or 1173 or 1176 or 1179 or 1236 or 1238
            or 1245 => [BuffValue],
        1217 => [SecondBuffValue],
        1158 => [BuffValueNegated, PassiveChance],
        1200 or 1209 or 1237 or 1239 => [BuffValue, SecondBuffValue],
        1216 => [FirstOfThreeBuffValues, SecondOfThreeBuffValues, ThirdOfThreeBuffValues],

        1018 => skillLevel == 0 ? [] : [Fifty],
        _ => null,
    };
}
