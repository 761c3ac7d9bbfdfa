using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Vorn.Client.Framework;

/// <summary>
/// What one player leaves behind must not reach the next: whenever the boot scene opens, everything is as in a new program.
/// A class that keeps something in static members brings it back to its start in a method <c>public static void Reset()</c>,
/// which is found by itself.
/// </summary>
[ProgramWide]
public static class StartOver
{
    private static readonly Lazy<Action[]> Resets = new(static () =>
    [
        .. typeof(StartOver).Assembly.GetTypes()
            .Where(static type => !type.IsDefined(typeof(ProgramWideAttribute)))
            .Select(static type => IsPlayerSingleton(type.BaseType) ? type.BaseType : type)
            .Select(static type => type.GetMethod("Reset", BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly, []))
            .OfType<MethodInfo>().Select(static reset => reset.CreateDelegate<Action>()),
    ]);

    /// <summary>Counts the beginnings. An answer that was asked for before the last one concerns nobody any more.</summary>
    public static int Count { get; private set; }

    public static void Run()
    {
        Count++;
        foreach (var reset in Resets.Value)
            reset();
    }

    private static bool IsPlayerSingleton([NotNullWhen(true)] Type? type) =>
        type is { IsConstructedGenericType: true } && type.GetGenericTypeDefinition() == typeof(PlayerSingleton<>);
}

/// <summary>Belongs to the program and not to the player: it stays as it is when another account begins.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Property | AttributeTargets.Field, Inherited = false)]
public sealed class ProgramWideAttribute : Attribute;
