namespace Vorn.Client.Framework;

/// <summary>One instance for as long as one account plays: after the client has started over there is a new one.</summary>
[ProgramWide]
public abstract class PlayerSingleton<T> where T : PlayerSingleton<T>, new()
{
    private static T? instance;

    public static T Instance => instance ??= new T();

    public static void Reset() => instance = null;
}
