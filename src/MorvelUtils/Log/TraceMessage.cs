using System.Runtime.CompilerServices;

namespace MorvelUtils.Log;

/// <summary>The text of <see cref="Log.Trace(ref TraceMessage, string, int)"/>: the compiler fills it in only when it is wanted.</summary>
[InterpolatedStringHandler]
public ref struct TraceMessage
{
    private DefaultInterpolatedStringHandler text;

    public TraceMessage(int literalLength, int formattedCount, out bool isWanted)
    {
        IsWanted = isWanted = Log.IsTracing;
        if (isWanted)
            text = new DefaultInterpolatedStringHandler(literalLength, formattedCount);
    }

    public bool IsWanted { get; }

    public void AppendLiteral(string part) => text.AppendLiteral(part);

    public void AppendFormatted<T>(T value) => text.AppendFormatted(value);

    public void AppendFormatted<T>(T value, string? format) => text.AppendFormatted(value, format);

    public override string ToString() => text.ToStringAndClear();
}
