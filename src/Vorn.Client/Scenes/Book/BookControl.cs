using Vorn.Client.Framework;

namespace Vorn.Client;

public static class BookControl
{
    public static OpenScreen BookUI { get; } = new();

    public static OpenScreen ItemInformation { get; } = new();

    public static OpenScreen SetEffectInformation { get; } = new();
}
