using System.Numerics;
using MorvelUtils.Log;
using Vorn.Engine;
using Vorn.Engine.Views;

namespace Vorn.Client.Framework;

/// <summary>Hears that it goes back to the pool.</summary>
public interface IJinterObjectPoolItem
{
    void OnRecycle();
}

/// <summary>
/// Keeps views that were closed or scrolled away and hands them out again. What a view listened to is undone when it comes
/// back, and its place is that of a new one when it goes out.
/// </summary>
public sealed class JinterObjectPool : JinterSingletonWithComponent<JinterObjectPool>
{
    private readonly Dictionary<Type, Stack<JinterObjectPoolItem>> poolObjects = [];
    private readonly Dictionary<View, JinterObjectPoolItem> spawnObjects = [];

    private sealed record JinterObjectPoolItem(View View, Vector2 Position, Vector2 Scale);

    protected override void InternalInit()
    {
        Node.Stretched();
        Node.Active = false;
    }

    /// <summary>Views made ahead have their pictures too, so that a large screen opens at once when it is asked for.</summary>
    public static void CreatePool<T>(int initialPoolSize) where T : View => Instance.Fill(ViewTemplate.Of(typeof(T)), initialPoolSize);

    private void Fill(ViewTemplate template, int size)
    {
        var free = StackOf(template.Type);
        while (free.Count < size)
        {
            var copy = Make(template);
            copy.View.SetParent(Node);
            copy.View.LoadPictures();
            copy.View.Active = false;
            free.Push(copy);
        }
    }

    private Stack<JinterObjectPoolItem> StackOf(Type type)
    {
        if (!poolObjects.TryGetValue(type, out var free))
            poolObjects[type] = free = new Stack<JinterObjectPoolItem>();
        return free;
    }

    private static JinterObjectPoolItem Make(ViewTemplate template)
    {
        var view = template.Make();
        return new JinterObjectPoolItem(view, view.Position, view.Scale);
    }

    public static View Spawn(ViewTemplate template, Node? parent = null) => Instance.Take(template, parent);

    public static T Spawn<T>(Node? parent = null) where T : View => (T)Spawn(ViewTemplate.Of(typeof(T)), parent);

    public static View? Spawn(string resourcePath, Node? parent = null) =>
        JinterResourceCache.Load(resourcePath) is { } template ? Spawn(template, parent) : null;

    private View Take(ViewTemplate template, Node? parent)
    {
        JinterObjectPoolItem? copy = null;
        var free = StackOf(template.Type);
        while (free.Count > 0 && copy is null)
        {
            var parked = free.Pop();
            if (parked.View.IsAlive)
                copy = parked;
        }

        copy ??= Make(template);
        var view = copy.View;
        view.Position = copy.Position;
        view.Scale = copy.Scale;
        view.Alpha = 1;
        view.SetParent(parent);
        view.Active = true;
        spawnObjects[view] = copy;
        return view;
    }

    /// <summary>False when the view was not handed out by the pool, or has come back already.</summary>
    public static bool Recycle(View view) => Exists && Instance.Return(view);

    private bool Return(View view)
    {
        if (!spawnObjects.Remove(view, out var copy))
            return false;
        if (!view.IsAlive)
            return true;

        view.ClearListeners();
        (view as IJinterObjectPoolItem)?.OnRecycle();
        view.Active = false;
        view.SetParent(Node);
        StackOf(view.GetType()).Push(copy);
        return true;
    }

    public static void RecycleAll<T>()
    {
        foreach (var view in Instance.spawnObjects.Keys.Where(static view => view is T).ToArray())
            Recycle(view);
    }

    public static void RecycleAll()
    {
        foreach (var view in Instance.spawnObjects.Keys.ToArray())
            Recycle(view);
    }

    public static bool IsSpawned(View view) => Instance.spawnObjects.ContainsKey(view);

    public static int CountPool<T>() => Instance.poolObjects.GetValueOrDefault(typeof(T))?.Count ?? 0;

    public static int CountSpawn<T>() => Instance.spawnObjects.Keys.Count(static view => view is T);

    public static int CountAllPool() => Instance.poolObjects.Values.Sum(static free => free.Count);

    public static void DestroyPool<T>()
    {
        if (!Instance.poolObjects.TryGetValue(typeof(T), out var free))
            return;

        while (free.Count > 0)
            free.Pop().View.Destroy();
    }

    /// <summary>Those that are in use, too.</summary>
    public static void DestroyAll<T>()
    {
        RecycleAll<T>();
        DestroyPool<T>();
    }
}

/// <summary>Views by the path under which code knows them.</summary>
public static class JinterResourceCache
{
    public static ViewTemplate? Load(string path)
    {
        var template = ViewTemplate.Find(path);
        if (template is null)
            Log.Warn($"[JinterResourceCache] Load() Failed to load : {path}");
        return template;
    }
}
