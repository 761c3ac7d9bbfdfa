using System.Globalization;

namespace Runner.Simulation;

/// <summary>Command line options of the form "--name value" and "--flag".</summary>
internal sealed class Options
{
    private readonly Dictionary<string, string?> given = [];

    private Options()
    {
    }

    /// <summary>Null, with a line on the error output, when a word is none of the known options.</summary>
    public static Options? Parse(string[] args, string[] values, string[] flags)
    {
        var options = new Options();
        for (var i = 0; i < args.Length; i++)
        {
            if (flags.Contains(args[i]))
            {
                options.given[args[i]] = null;
            }
            else if (values.Contains(args[i]) && i + 1 < args.Length)
            {
                options.given[args[i]] = args[++i];
            }
            else
            {
                Console.Error.WriteLine($"cannot read \"{args[i]}\"; options: {string.Join(" ", values.Select(name => name + " VALUE").Concat(flags))}");
                return null;
            }
        }

        return options;
    }

    public bool Has(string name) => given.ContainsKey(name);

    public string? Text(string name) => given.GetValueOrDefault(name);

    public int Number(string name, int otherwise) =>
        Text(name) is { } text ? int.Parse(text, CultureInfo.InvariantCulture) : otherwise;
}
