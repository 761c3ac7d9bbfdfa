/*
 * Looks for names in the data that lead to no record. Run sends each record through CheckObject,
 * which uses reflection to find the reference that belongs to a column and goes down into nested
 * parts. Then come links whose table depends on a type or that are looked up directly: the effects
 * of skills, the payloads of effects and the monsters of clan dungeon floors. Miss words the
 * faults of the first three.
 */
using System.Collections;
using ClientDataContainer;

namespace Runner.Checks;

/// <summary>
/// Every record that another one names must be there. The classes say what names what: beside a text X stands its
/// record, XRef when it is needed and XConditionalRef when it may be left out.
/// </summary>
internal static class ReferenceCheck
{
    public static void Run(Faults faults)
    {
        // The path starts empty and grows on the way down, so a fault deep inside names its column
        // as in "Part[0].Column".
        foreach (var record in Records.All())
            CheckObject(record, "", (column, reason) => faults.Add(record, column, reason));

        foreach (var skill in TemplateContainer<SkillsTemplate>.Values)
            CheckEffects(skill, faults);
        foreach (var effect in Records.Of<SkillsEffectsTemplate>().Concat<SkillEffectTemplate>(Records.Of<SkillsPassiveEffectsTemplate>()))
            CheckPayload(effect, faults);
        foreach (var floor in TemplateContainer<ClanDungeonStageTemplate>.Values)
        {
            foreach (var monster in floor.Round.SelectMany(round => round.Monster).Where(monster => TemplateContainer<ClanDungeonMonsterTemplate>.Find(monster).IsInvalid()))
                faults.Add(floor, "Round", $"there is no ClanDungeonMonster {monster}");
        }
    }

    /// <summary>
    /// The first case that fits wins, so the list of names has to stand before the general list.
    /// Properties that fit no case, such as numbers, are passed over.
    /// </summary>
    private static void CheckObject(object record, string prefix, Action<string, string> fault)
    {
        var type = record.GetType();
        foreach (var property in type.GetProperties())
        {
            var column = prefix + property.Name;
            switch (property.GetValue(record))
            {
                // A needed reference may not be empty: an empty key that finds no record is a
                // fault too, worded "names no" by Miss.
                case string key when type.GetProperty(property.Name + "Ref")?.GetValue(record) is TemplateBase needed:
                    if (needed.IsInvalid())
                        fault(column, Miss(needed, key));
                    break;

                // An empty key means that the reference was left out, which is allowed here; only
                // a name that finds nothing is a fault.
                case string key when type.GetProperty(property.Name + "ConditionalRef")?.GetValue(record) is TemplateBase optional:
                    if (key.Length > 0 && optional.IsInvalid())
                        fault(column, Miss(optional, key));
                    break;

                // The two lists run in parallel, found[i] being the record for keys[i]. Unlike the
                // single text above, an empty key is not excused if its record is invalid.
                case List<string> keys when type.GetProperty(property.Name + "ConditionalRef")?.GetValue(record) is IList found:
                    for (var i = 0; i < keys.Count; i++)
                    {
                        if (found[i] is TemplateBase { } one && one.IsInvalid())
                            fault($"{column}[{i}]", Miss(one, keys[i]));
                    }

                    break;

                // Only lists whose element type is a part are entered. A type without generic
                // arguments gives null, which IsPart answers with false.
                case IList parts when IsPart(property.PropertyType.GetGenericArguments().FirstOrDefault()):
                    for (var i = 0; i < parts.Count; i++)
                        CheckObject(parts[i]!, $"{column}[{i}].", fault);
                    break;

                case { } part when IsPart(property.PropertyType):
                    CheckObject(part, column + ".", fault);
                    break;
            }
        }
    }

    // The parts of a record are classes inside its class, called C and the name of their column.
    private static bool IsPart(Type? type) => type is { IsNested: true, IsClass: true } && type.Name[0] == 'C';

    private static string Miss(TemplateBase target, string key) =>
        key.Length == 0 ? $"names no {target.TableName}" : $"there is no {target.TableName} \"{key}\"";

    private static void CheckEffects(SkillsTemplate skill, Faults faults)
    {
        for (var level = 0; level < skill.Level.Count; level++)
        {
            for (var i = 0; i < skill.Level[level].Effect.Count; i++)
            {
                var name = skill.Level[level].Effect[i];
                // The type of the skill decides which table its effect names belong to, so the
                // same name may be valid for an active skill and missing for a passive one.
                TemplateBase effect = skill.Type == SkillType.Passive
                    ? TemplateContainer<SkillsPassiveEffectsTemplate>.Find(name)
                    : TemplateContainer<SkillsEffectsTemplate>.Find(name);
                faults.Unless(!effect.IsInvalid(), skill, $"Level[{level}].Effect[{i}]", Miss(effect, name));
            }
        }
    }

    private static void CheckPayload(SkillEffectTemplate effect, Faults faults)
    {
        // The kind of the effect decides which reference must hold; all kinds but the three named
        // ones use InstantRef. A null payload is passed over.
        TemplateBase? payload = effect.Type() switch
        {
            SkillEffectType.Damage => effect.DamageRef,
            SkillEffectType.Buff => effect.BuffRef,
            SkillEffectType.AbnormalState => effect.AbnormalStataRef,
            _ => effect.InstantRef,
        };
        if (payload is { } found && found.IsInvalid())
            faults.Add(effect, "Effect.Subsection", Miss(found, effect.GetSubsection()));
    }
}
