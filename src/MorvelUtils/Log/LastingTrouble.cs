using System.Runtime.CompilerServices;

namespace MorvelUtils.Log;

/// <summary>What goes wrong with every try, such as writing to a full disk, is logged once, until it changes or has been over.</summary>
public sealed class LastingTrouble
{
    private volatile string? told;

    public void Tell(string message, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        if (message == told)
            return;

        told = message;
        Log.Error(message, file, line);
    }

    public void End() => told = null;
}
