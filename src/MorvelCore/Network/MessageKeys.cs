namespace MorvelCore.Network;

/// <summary>
/// A protocol is a class that holds its messages as nested records. The number of a message on the wire is its place
/// among them.
/// </summary>
public static class MessageKeys
{
    // The tokens follow the source; the order in which types are listed is no promise.
    public static Type[] MessagesOf(Type protocol) => [.. protocol.GetNestedTypes().OrderBy(static type => type.MetadataToken)];

    public static ushort KeyOf<TMessage>() => Key<TMessage>.Value;

    private static class Key<TMessage>
    {
        public static readonly ushort Value = (ushort)Array.IndexOf(
            MessagesOf(typeof(TMessage).DeclaringType ?? throw new ArgumentException($"{typeof(TMessage)} belongs to no protocol")),
            typeof(TMessage));
    }
}
