/*
 * Turns a battle event into text that is the same for equal events, so that the log can hash it
 * and two runs can be compared line by line. Of either takes the event's own serialized string or
 * lists the properties that its type declares, and Value renders each of them by its runtime type,
 * calling itself for tuples and lists. Numbers are written with the invariant culture, so the
 * machine's language does not change the result.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using GameContents.Battle.Effects;
using GameContents.Battle.Events;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace Runner.Simulation;

/// <summary>What happened, as one line of text that never changes without a reason: runs are compared by it.</summary>
internal static class EventText
{
    /// <summary>
    /// Reflection is done once for a type and then looked up, as events are written in great
    /// numbers; a concurrent dictionary lets several threads share it.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, PropertyInfo[]> FieldsOfEvent = [];

    public static string Of(BattleEvent battleEvent) => battleEvent switch
    {
        DamageEvent or CreateNewUnitEvent or AddAbnormalStateEvent or RemoveAbnormalStateEvent or AddBuffEvent or RemoveBuffEvent =>
            battleEvent.GetSerializedString(),
        _ => string.Join(' ', FieldsOf(battleEvent.GetType()).Select(field => $"{field.Name}={Value(field.GetValue(battleEvent))}")),
    };

    /// <summary>
    /// DeclaredOnly leaves out what a type inherits, such as a Turn from its base, which EventLog
    /// writes in a column of its own.
    /// </summary>
    private static PropertyInfo[] FieldsOf(Type type) => FieldsOfEvent.GetOrAdd(type, static type =>
    [
        .. type.GetProperties(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            .OrderBy(property => property.MetadataToken), // the order in which they are declared
    ]);

    public static string Unit(UnitInfo unit) => string.Create(CultureInfo.InvariantCulture, $"{(unit.IsAlly ? 'A' : 'E')}{unit.UnitIndex}");

    /// <summary>
    /// G17 gives enough digits to tell any two different doubles apart, so even a tiny drift
    /// between runs shows in the text.
    /// </summary>
    public static string Gauge(double gauge) => gauge.ToString("G17", CultureInfo.InvariantCulture);

    /// <summary>
    /// The order of the cases matters: a string is also an IEnumerable, an enum also an
    /// IFormattable, and five ints also an ITuple. So (1, 2, 3, 4, 5) becomes 1:2:3:4:5, while (1,
    /// 2) becomes (1,2). An unknown type throws, as its default text could say nothing about its
    /// value.
    /// </summary>
    private static string Value(object? value) => value switch
    {
        null => "none",
        bool flag => flag ? "true" : "false",
        string text => text,
        Enum member => member.ToString("D"),
        double number => Gauge(number),
        UnitInfo unit => Unit(unit),
        Position position => Value(position.GetX()),
        SkillInfo skill => Value(skill.skillId),
        EffectInfo effect => effect.GetTemplateName() + Value(effect.CharacterInfos),
        IEffect effect => effect.GetTemplateName(),
        ItemData item => $"{item.Id}:{item.TID}:{item.TID2}:{item.TID3}:{item.TID32}",
        (int id, int tid, int tid2, int tid3, int tid32) => $"{id}:{tid}:{tid2}:{tid3}:{tid32}",
        ITuple tuple => $"({string.Join(',', Enumerable.Range(0, tuple.Length).Select(i => Value(tuple[i])))})",
        IEnumerable list => $"[{string.Join(',', list.Cast<object?>().Select(Value))}]",
        IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
        _ => throw new InvalidOperationException($"no text form for {value.GetType()}"),
    };
}
