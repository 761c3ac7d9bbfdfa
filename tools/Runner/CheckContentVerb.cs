/*
 * Checks the game's content in the folder given, or in the default data folder, and prints each
 * fault that ContentChecker finds, then the totals.
 */
using MorvelUtils.Framework;
using Runner.Checks;

namespace Runner;

internal sealed class CheckContentVerb : IVerb
{
    public string Name => "check-content";

    public string Help => "[FOLDER]: all tables, texts, pictures and sounds; exit code 1 when anything is wrong";

    public int Run(string[] args)
    {
        var (tables, records, faults, isComplete) = ContentChecker.Run(args.FirstOrDefault() ?? ContentFolder.PathOf("data"));
        foreach (var fault in faults)
            Console.WriteLine(fault);
        // An incomplete check says so, since mending these faults may bring up others.
        Console.WriteLine($"{tables} tables, {records} records, {faults.Count} faults{(isComplete ? "" : "; more checks run once these are mended")}");
        return faults.Count == 0 ? 0 : 1;
    }
}
