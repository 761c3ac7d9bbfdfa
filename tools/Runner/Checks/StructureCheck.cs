/*
 * Holds the JSON file of each known table against its template class and reports columns, enum
 * numbers and sizes that do not fit. Run goes over the table names, CheckTable tests the keys of
 * the rows, and CheckObject and CheckValue call each other down through nested objects and lists.
 * Faults travel up through a callback: CheckTable binds the table and the row's name to it, and
 * the methods below add just the column path and the reason.
 */
using System.Text.Json;
using ClientDataContainer;

namespace Runner.Checks;

/// <summary>
/// Compares the files with the record classes. The game skips what it does not know, so a misspelt column would
/// silently read as 0.
/// </summary>
internal static class StructureCheck
{
    // These say "none" with the count of their kind.
    private static readonly HashSet<(string Class, string Property)> MayBeMax =
    [
        ("CStarCondition", "Race"),
        ("CStarCondition", "Material"),
        ("CItem", "Tier"),
    ];

    /// <summary>
    /// The class is the one that holds the property, not the table: a nested object is looked up
    /// under its own class, such as CTarget.
    /// </summary>
    private static readonly HashSet<(string Class, string Property)> MayBeNegative =
    [
        ("CTarget", "TargetableMinRange"),
        ("CTarget", "TargetableMaxRange"),
        ("CEffect", "Duration"),
        ("SkillsEffectsBuffTemplate", "Value"),
        ("SkillsEffectsInstantTemplate", "Value"),
        ("TrapsTemplate", "Life"),
        ("TrophiesTemplate", "Lose"),
    ];

    // A price that was forgotten, a quest that is done before it begins, a unit that is dead at once.
    private static readonly HashSet<(string Class, string Property)> NeedsNumber =
    [
        ("AccountLevelUpTemplate", "ToNextExp"),
        ("CBase", "Hp"),
        ("CharactersLevelUpTemplate", "NeedExp"),
        ("CharactersLevelUpTemplate", "NeedGold"),
        ("ClanDungeonStageTemplate", "StageClearTime"),
        ("ClanGoodsTemplate", "ClanPoint"),
        ("ClanGoodsTemplate", "NeedClanLevel"),
        ("CMission", "Value"),
        ("ConstantsTemplate", "Value"),
        ("RewardsTemplate", "ValueMin"),
        ("StageSpecialTradesTemplate", "Cost"),
    ];

    /// <returns>The number of records.</returns>
    public static int Run(string folder, Faults faults)
    {
        var records = 0;
        foreach (var table in GeneratedTemplateLoader.TableNames)
        {
            var file = Path.Combine(folder, table + ".json");
            if (!File.Exists(file))
            {
                faults.Add(table, "", "", "the file is missing");
                continue;
            }

            // Broken JSON, a root that is no array or a value of the wrong kind ends the check of
            // this table and not of the others. Its rows are counted before they are checked, so
            // they stay in the sum.
            try
            {
                using var json = JsonDocument.Parse(File.ReadAllBytes(file));
                records += json.RootElement.GetArrayLength();
                CheckTable(table, json.RootElement, faults);
            }
            catch (Exception exception) when (exception is JsonException or InvalidOperationException)
            {
                faults.Add(table, "", "", exception.Message);
            }
        }

        // The other direction: a file that no table name asks for would otherwise go unnoticed.
        foreach (var file in Directory.GetFiles(folder, "*.json").Select(Path.GetFileNameWithoutExtension))
            faults.Unless(GeneratedTemplateLoader.TableNames.Contains(file), file!, "no such table is known");
        return records;
    }

    private static void CheckTable(string table, JsonElement rows, Faults faults)
    {
        // The table "Strings" leads to ClientDataContainer.StringsTemplate, so a table and its
        // class have to keep matching names.
        var type = typeof(StringsTemplate).Assembly.GetType($"{nameof(ClientDataContainer)}.{table}Template")!;
        var ids = new HashSet<int>();
        var names = new HashSet<string>();
        foreach (var row in rows.EnumerateArray())
        {
            var name = row.TryGetProperty("StringId", out var stringId) ? stringId.GetString() ?? "" : "";
            var id = row.TryGetProperty("Id", out var number) ? number.GetInt32() : TemplateBase.InvalidDataId;
            if (id < 0 || !ids.Add(id))
                faults.Add(table, name, "Id", $"{id} is missing, negative or stands twice");
            if (name.Length == 0 || !names.Add(name))
                faults.Add(table, name, "StringId", "is missing or stands twice");
            CheckObject(row, type, "", (column, reason) => faults.Add(table, name, column, reason));
        }
    }

    private static void CheckValue(JsonElement value, Type type, string column, Action<string, string> fault)
    {
        if (value.ValueKind == JsonValueKind.Object)
        {
            CheckObject(value, type, column + ".", fault);
        }
        else if (value.ValueKind == JsonValueKind.Array)
        {
            var index = 0;
            // The element type is the first generic argument, so a column with a list needs a
            // property like List<T>. The index goes into the path: a fault in the second element
            // reads "Column[1].Value".
            foreach (var element in value.EnumerateArray())
                CheckValue(element, type.GetGenericArguments()[0], $"{column}[{index++}]", fault);
        }
        else if (type.IsEnum && !IsMember(type, value.GetInt32()))
        {
            fault(column, $"{value.GetInt32()} is no {type.Name}");
        }
    }

    private static void CheckObject(JsonElement record, Type type, string prefix, Action<string, string> fault)
    {
        foreach (var field in record.EnumerateObject())
        {
            // Names have to match in upper and lower case, too. The loop follows the record and
            // not the class, so a property that the file leaves out is no fault here.
            var property = type.GetProperty(field.Name);
            if (property is null)
                fault(prefix + field.Name, "no such column is known");
            else if (!MayBeMax.Contains((type.Name, property.Name)) || !property.PropertyType.IsEnum)
                CheckValue(field.Value, property.PropertyType, prefix + field.Name, fault);
            if (property is not null && field.Value.ValueKind == JsonValueKind.Number && !property.PropertyType.IsEnum)
                CheckSize(field.Value.GetDouble(), (type.Name, property.Name), reason => fault(prefix + field.Name, reason));
        }
    }

    private static void CheckSize(double number, (string Class, string Property) column, Action<string> fault)
    {
        // Zero passes unless the column is in NeedsNumber: a CBase with Hp 0 is reported, while a
        // TrophiesTemplate with Lose -5 passes.
        if (number < 0 && !MayBeNegative.Contains(column))
            fault($"{number} is below 0");
        if (number == 0 && NeedsNumber.Contains(column))
            fault("must not be 0");
    }

    /// <summary>
    /// Max is a defined member but marks the end of the enum, so being defined is not enough.
    /// IsDefined accepts an int just for enums that are based on int.
    /// </summary>
    private static bool IsMember(Type type, int value) => Enum.IsDefined(type, value) && Enum.GetName(type, value) != "Max";
}
