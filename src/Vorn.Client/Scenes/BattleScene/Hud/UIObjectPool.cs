/*
 * Keeps views made in advance by a factory and hands them out for reuse. Initialized has to come
 * first: until then Pop returns null and Push returns false, each with an error in the log.
 */
using MorvelUtils.Log;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Views that come and go all the time, made before they are needed. It grows rather than refuse one.</summary>
public sealed class UIObjectPool<T> where T : class
{
    private readonly List<T> activeObjects = [];
    private Stack<T>? objectPool;
    private Func<T>? createdFunc;

    public void Initialized(Func<T> created, int maxSize)
    {
        createdFunc = created;
        objectPool = new Stack<T>(maxSize);
        for (var i = 0; i < maxSize; i++)
            objectPool.Push(created());
        activeObjects.Clear();
    }

    public T? Pop()
    {
        if (objectPool is null)
        {
            Log.Error("ObjectPool Not Initialized");
            return null;
        }

        // The size given at the start is no limit: with 3 made in advance, a fourth Pop without a
        // Push makes another, which later joins the stock.
        var view = objectPool.Count > 0 ? objectPool.Pop() : createdFunc!();
        activeObjects.Add(view);
        return view;
    }

    public bool Push(T view)
    {
        if (objectPool is null)
        {
            Log.Error("ObjectPool Not Initialized");
            return false;
        }

        objectPool.Push(view);
        activeObjects.Remove(view);
        return true;
    }
}
