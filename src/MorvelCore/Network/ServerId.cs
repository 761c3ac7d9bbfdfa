namespace MorvelCore.Network;

/// <summary>Tells the objects of one kind apart in this process and its log. The first is number 1.</summary>
public sealed record ServerId<T>
{
    public const long InvalidId = -1;

    private static long baseId;

    public long ID { get; } = Interlocked.Increment(ref baseId);
}
