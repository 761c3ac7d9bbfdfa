using Vorn.Engine;

namespace Vorn.Client.Framework;

/// <summary>A manager that needs the callbacks of a node. There is one for each game, and it outlives the scenes.</summary>
public abstract class JinterSingletonWithComponent<T> : Component where T : JinterSingletonWithComponent<T>, new()
{
    private static T? instance;

    public static T Instance
    {
        get
        {
            if (instance is { Node.IsAlive: true } known && known.Node.Game == Game.Current)
                return known;

            var adopted = Game.Current.Root.Descendants().Select(static node => node.GetComponent<T>()).FirstOrDefault(static found => found is not null);
            if (adopted is not null)
                return instance = adopted;

            var node = new Node { Name = $"[{typeof(T).FullName}]", IgnoresPointer = true };
            Game.Current.Root.Add(node);
            instance = node.AddComponent<T>();
            instance.InternalInit();
            return instance;
        }
    }

    public static bool Exists => instance is { Node.IsAlive: true } && Game.IsRunning && instance.Node.Game == Game.Current;

    /// <summary>Called by whoever needs the manager ready.</summary>
    public virtual void Init()
    {
    }

    protected virtual void InternalInit()
    {
    }
}
