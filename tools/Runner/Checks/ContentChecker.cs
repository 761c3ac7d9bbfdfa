using ClientDataContainer;
using MorvelUtils.Log;

namespace Runner.Checks;

/// <summary>Checks the whole content of the game.</summary>
internal static class ContentChecker
{
    /// <param name="folder">With the tables; they stay loaded.</param>
    /// <returns>Not complete: what was found keeps other checks from running.</returns>
    public static (int Tables, int Records, IReadOnlyList<Fault> Faults, bool IsComplete) Run(string folder)
    {
        var faults = new Faults();
        var records = StructureCheck.Run(folder, faults);
        var tables = GeneratedTemplateLoader.TableNames.Count;
        if (faults.Found.Any(fault => fault.Row.Length == 0)) // a table that cannot be read would make everything look wrong
            return (tables, records, faults.Found, false);

        using (LogCapture.Start()) // the checks say more than the loader's lines
            GeneratedTemplateLoader.Reload(folder);
        ReferenceCheck.Run(faults);
        var isComplete = faults.Found.Count == 0;
        if (isComplete) // the other checks follow the references
        {
            HeroCheck.Run(faults);
            RoundCheck.Run(faults);
            EconomyCheck.Run(faults);
            AssetCheck.Run(faults);
            PictureCheck.Run(faults);
            NumberCheck.Run(faults);
        }

        TextCheck.Run(faults);
        return (tables, records, faults.Found, isComplete);
    }
}
