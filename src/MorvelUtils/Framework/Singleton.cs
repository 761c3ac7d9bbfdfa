namespace MorvelUtils.Framework;

/// <summary>
/// One instance for the whole process, made on first use, by one thread only. Helpers that take a snapshot of the
/// game data in their constructor must therefore not be touched before the data are loaded.
/// </summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    private static readonly Lazy<T> LazyInstance = new(static () => new T());

    public static T Instance => LazyInstance.Value;
}
