/*
 * Reuses views instead of making new ones. Each type has a stack of parked views, and a dictionary
 * holds those handed out. Spawn takes a living view from the stack or makes one, restores its
 * place and notes it as in use; Recycle clears it, parks it under the pool's inactive node and
 * pushes it back. The static methods go through the one Instance, and the extensions only forward
 * to them. JinterResourceCache finds templates by path for callers that have no type at hand.
 */
using System.Numerics;
using MorvelUtils.Log;
using Vorn.Engine;
using Vorn.Engine.Views;

namespace Vorn.Client.Framework;

/// <summary>Hears that it goes back to the pool.</summary>
public interface IJinterObjectPoolItem
{
    /// <summary>
    /// Called after the view's listeners are cleared and before it is deactivated and moved to the
    /// pool.
    /// </summary>
    void OnRecycle();
}

/// <summary>
/// Keeps views that were closed or scrolled away and hands them out again. What a view listened to is undone when it comes
/// back, and its place is that of a new one when it goes out.
/// </summary>
public sealed class JinterObjectPool : JinterSingletonWithComponent<JinterObjectPool>
{
    private readonly Dictionary<Type, Stack<JinterObjectPoolItem>> poolObjects = [];
    /// <summary>
    /// Views in use, each with the record that goes back on its stack. A view is here or parked,
    /// not both.
    /// </summary>
    private readonly Dictionary<View, JinterObjectPoolItem> spawnObjects = [];

    /// <summary>
    /// Position and Scale are those the view had when made, not those it has now.
    /// </summary>
    private sealed record JinterObjectPoolItem(View View, Vector2 Position, Vector2 Scale);

    protected override void InternalInit()
    {
        Node.Stretched();
        // Parked views hang below this node, so they are inactive through it as well as by
        // themselves.
        Node.Active = false;
    }

    /// <summary>Views made ahead have their pictures too, so that a large screen opens at once when it is asked for.</summary>
    public static void CreatePool<T>(int initialPoolSize) where T : View => CreatePool(ViewTemplate.Of(typeof(T)), initialPoolSize);

    public static void CreatePool(ViewTemplate template, int initialPoolSize) => Instance.Fill(template, initialPoolSize);

    private void Fill(ViewTemplate template, int size)
    {
        var free = StackOf(template.Type);
        // Fills up to the size instead of adding that many: with 3 parked and a size of 5 it makes
        // 2, with 5 or more none. Views in use do not count.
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
        // Read right after making, before anybody can move or scale the view.
        return new JinterObjectPoolItem(view, view.Position, view.Scale);
    }

    public static View Spawn(ViewTemplate template, Node? parent = null) => Instance.Take(template, parent);

    public static T Spawn<T>(Node? parent = null) where T : View => (T)Spawn(ViewTemplate.Of(typeof(T)), parent);

    /// <summary>
    /// Null when no view is known under the path; the cache has then logged a warning.
    /// </summary>
    public static View? Spawn(string resourcePath, Node? parent = null) =>
        JinterResourceCache.Load(resourcePath) is { } template ? Spawn(template, parent) : null;

    private View Take(ViewTemplate template, Node? parent)
    {
        JinterObjectPoolItem? copy = null;
        var free = StackOf(template.Type);
        // A parked view may have been destroyed meanwhile. Such views are dropped on the way, and
        // the search ends at the first living one or an empty stack.
        while (free.Count > 0 && copy is null)
        {
            var parked = free.Pop();
            if (parked.View.IsAlive)
                copy = parked;
        }

        copy ??= Make(template);
        var view = copy.View;
        // The last user may have moved, scaled or faded the view. These are restored here, not in
        // Return, so changes made while it was parked are undone too.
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
        // Removing is also the test: a second Recycle finds nothing and cannot push the same view
        // twice, which would hand it to two users.
        if (!spawnObjects.Remove(view, out var copy))
            return false;
        // A destroyed view is struck off but not parked. It was in use until now, so the answer is
        // still true.
        if (!view.IsAlive)
            return true;

        // Cleared before OnRecycle, so the old user's listeners do not hear what the view changes
        // there.
        view.ClearListeners();
        (view as IJinterObjectPoolItem)?.OnRecycle();
        view.Active = false;
        view.SetParent(Node);
        // Filed under the view's actual type, the key by which Take searches with the template's
        // type.
        StackOf(view.GetType()).Push(copy);
        return true;
    }

    public static void RecycleAll<T>() => RecycleAll(ViewTemplate.Of(typeof(T)));

    public static void RecycleAll(ViewTemplate template)
    {
        // Copied to an array first, because Recycle removes entries from the dictionary that is
        // being walked through.
        foreach (var view in Instance.spawnObjects.Keys.Where(view => view.GetType() == template.Type).ToArray())
            Recycle(view);
    }

    public static void RecycleAll()
    {
        // The copy is needed here for the same reason.
        foreach (var view in Instance.spawnObjects.Keys.ToArray())
            Recycle(view);
    }

    public static bool IsSpawned(View view) => Instance.spawnObjects.ContainsKey(view);

    public static int CountPool<T>() => CountPool(ViewTemplate.Of(typeof(T)));

    /// <summary>
    /// Counts without creating a stack for a type that has none.
    /// </summary>
    public static int CountPool(ViewTemplate template) => Instance.poolObjects.GetValueOrDefault(template.Type)?.Count ?? 0;

    public static int CountSpawn<T>() => CountSpawn(ViewTemplate.Of(typeof(T)));

    public static int CountSpawn(ViewTemplate template) => Instance.spawnObjects.Keys.Count(view => view.GetType() == template.Type);

    public static int CountAllPool() => Instance.poolObjects.Values.Sum(static free => free.Count);

    public static void DestroyPool<T>() => DestroyPool(ViewTemplate.Of(typeof(T)));

    public static void DestroyPool(ViewTemplate template)
    {
        if (!Instance.poolObjects.TryGetValue(template.Type, out var free))
            return;

        // Only parked views are destroyed; those in use stay, and the emptied stack serves again
        // when they return.
        while (free.Count > 0)
            free.Pop().View.Destroy();
    }

    /// <summary>Those that are in use, too.</summary>
    public static void DestroyAll<T>() => DestroyAll(ViewTemplate.Of(typeof(T)));

    /// <inheritdoc cref="DestroyAll{T}"/>
    public static void DestroyAll(ViewTemplate template)
    {
        // The order matters: views in use must be parked first, or DestroyPool would miss them and
        // they would end up in the pool afterwards.
        RecycleAll(template);
        DestroyPool(template);
    }
}

/// <summary>The pool's operations, asked of a template or of one of its views.</summary>
public static class ObjectPoolExtensions
{
    /// <summary>
    /// With the default of 0 no view is made; the type only gets its empty stack.
    /// </summary>
    public static void CreatePool(this ViewTemplate source, int initialPoolSize = 0) => JinterObjectPool.CreatePool(source, initialPoolSize);

    public static View Spawn(this ViewTemplate source, Node? parent = null) => JinterObjectPool.Spawn(source, parent);

    /// <summary>
    /// Drops the answer, so a view that the pool does not know is passed over silently.
    /// </summary>
    public static void Recycle(this View copy) => JinterObjectPool.Recycle(copy);

    public static void RecycleAll(this ViewTemplate source) => JinterObjectPool.RecycleAll(source);

    public static int CountPool(this ViewTemplate source) => JinterObjectPool.CountPool(source);

    public static int CountSpawn(this ViewTemplate source) => JinterObjectPool.CountSpawn(source);

    public static void DestroyPool(this ViewTemplate source) => JinterObjectPool.DestroyPool(source);

    public static void DestroyAll(this ViewTemplate source) => JinterObjectPool.DestroyAll(source);
}

/// <summary>Views by the path under which code knows them.</summary>
public static class JinterResourceCache
{
    /// <summary>
    /// An unknown path gives a warning and null, which the caller has to handle.
    /// </summary>
    public static ViewTemplate? Load(string path)
    {
        var template = ViewTemplate.Find(path);
        if (template is null)
            Log.Warn($"[JinterResourceCache] Load() Failed to load : {path}");
        return template;
    }

    /// <summary>Who opens the view next gets a new one.</summary>
    public static void UnLoad(string path) => ViewTemplate.Find(path)?.DestroyPool();
}
