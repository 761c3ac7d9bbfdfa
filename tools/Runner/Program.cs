using System.Reflection;

namespace Runner;

/// <summary>One thing the developer's tool can do. A new verb is a new class; it is found by itself.</summary>
internal interface IVerb
{
    /// <summary>One or two words, as typed: "battle", "bench frame".</summary>
    string Name { get; }

    string Help { get; }

    /// <summary>Gets the words after the name and answers with the exit code.</summary>
    int Run(string[] args);
}

internal static class Program
{
    private static int Main(string[] args)
    {
        var verbs = Assembly.GetExecutingAssembly().GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IVerb)))
            .Select(type => (IVerb)Activator.CreateInstance(type)!)
            .OrderBy(verb => verb.Name, StringComparer.Ordinal)
            .ToArray();

        foreach (var verb in verbs.Reverse()) // "bench frame" before "bench"
        {
            var words = verb.Name.Split(' ');
            if (args.Take(words.Length).SequenceEqual(words))
                return verb.Run(args[words.Length..]);
        }

        Console.Error.WriteLine("Runner VERB ...");
        foreach (var verb in verbs)
            Console.Error.WriteLine($"  {verb.Name,-16} {verb.Help}");
        return 2;
    }
}
