/*
 * Gives the checks their access to the data tables: All gathers the records of all tables by
 * reflection, while Of and Find read one table by its type. All needs a class named after each
 * table, with Template at the end, in the ClientDataContainer namespace.
 */
using System.Collections;
using ClientDataContainer;

namespace Runner.Checks;

internal static class Records
{
    /// <summary>Every record of every table.</summary>
    public static IEnumerable<TemplateBase> All() =>
        from table in GeneratedTemplateLoader.TableNames
        let type = typeof(StringsTemplate).Assembly.GetType($"{nameof(ClientDataContainer)}.{table}Template")!
        let values = (IEnumerable)typeof(TemplateContainer<>).MakeGenericType(type).GetProperty("Values")!.GetValue(null)!
        from TemplateBase record in values
        select record;

    public static IReadOnlyList<T> Of<T>() where T : TemplateBase, new() => TemplateContainer<T>.Values;

    /// <summary>
    /// Callers ask IsInvalid of the result to learn whether the record exists.
    /// </summary>
    public static T Find<T>(string name) where T : TemplateBase, new() => TemplateContainer<T>.Find(name);

    public static T Find<T>(int id) where T : TemplateBase, new() => TemplateContainer<T>.Find(id);
}
