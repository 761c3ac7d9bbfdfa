using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using MorvelUtils.Log;

namespace Vorn.Client.Framework;

/// <summary>
/// The runtime compiles what is called for the first time, and for a whole screen that takes longer than a frame may. Here it is
/// done before the player gets there.
/// </summary>
internal static class FirstCalls
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Beside the game.</summary>
    public static void Prepare() => new Thread(static () => CompileAll()) { IsBackground = true, Priority = ThreadPriority.Lowest }.Start();

    /// <returns>How many methods there are.</returns>
    public static int CompileAll()
    {
        var (watch, count) = (Stopwatch.StartNew(), 0);
        foreach (var type in typeof(FirstCalls).Assembly.GetTypes())
        {
            if (type.ContainsGenericParameters)
                continue;

            foreach (var method in type.GetMembers(Declared).OfType<MethodBase>())
            {
                if (method.IsAbstract || method.ContainsGenericParameters || method.MethodImplementationFlags != MethodImplAttributes.IL)
                    continue;

                RuntimeHelpers.PrepareMethod(method.MethodHandle);
                count++;
            }
        }

        Log.Trace($"{count} methods compiled in {watch.ElapsedMilliseconds} ms");
        return count;
    }
}
