/*
 * Gathers the faults of all checks in one list that only grows. Conditions given to Unless state
 * what must hold, and a false one adds a fault. Faults about a whole table have an empty Row,
 * which ContentChecker takes after StructureCheck as a sign to stop.
 */
namespace Runner.Checks;

/// <param name="Row">The string id of the record.</param>
internal sealed record Fault(string Table, string Row, string Column, string Reason)
{
    public override string ToString() => $"{Table} {Row} {Column}: {Reason}";
}

/// <summary>What the checks found, in the order in which they ran.</summary>
internal sealed class Faults
{
    private readonly List<Fault> found = [];

    /// <summary>
    /// A live view: ContentChecker reads it between checks to decide whether to go on.
    /// </summary>
    public IReadOnlyList<Fault> Found => found;

    public void Add(string table, string row, string column, string reason) => found.Add(new Fault(table, row, column, reason));

    public void Add(TemplateBase record, string column, string reason) =>
        Add(record.TableName, record.StringId, column, reason);

    public void Unless(bool condition, TemplateBase record, string column, string reason)
    {
        if (!condition)
            Add(record, column, reason);
    }

    public void Unless(bool condition, string table, string reason)
    {
        if (!condition)
            Add(table, "", "", reason);
    }
}
