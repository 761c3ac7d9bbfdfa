namespace GameContents.Battle;

/// <summary>Sums up what decides how a battle goes on. Every value counts, and so does its place; the same on every machine.</summary>
internal struct StateHasher()
{
    private const ulong Prime = 0x100000001B3;

    public ulong Value { get; private set; } = 0xCBF29CE484222325;

    public void Add(long value)
    {
        Value = (Value ^ (ulong)value) * Prime;
        Value ^= Value >> 32; // the high bits of one value must reach the low ones of the next
    }

    public void Add(double value) => Add(BitConverter.DoubleToInt64Bits(value));

    public void Add(bool value) => Add(value ? 1 : 0);
}
