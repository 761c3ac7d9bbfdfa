using System.Collections.Concurrent;
using System.Reflection;

namespace Vorn.LocalServer;

/// <summary>
/// Makes the components of the servers, each once, and gives every one what its constructor asks for. A container from
/// a library does no more for us, but lengthens the start of the game.
/// </summary>
internal sealed class Components : IServiceProvider, IAsyncDisposable
{
    private readonly ConcurrentDictionary<Type, Lazy<object>> made = new();
    private readonly ConcurrentStack<object> toDispose = new();

    public Components(params ReadOnlySpan<(Type Type, object Component)> given)
    {
        foreach (var (type, component) in given)
            made[type] = new Lazy<object>(component);
        made[typeof(Components)] = new Lazy<object>(this);
    }

    public T Get<T>() => (T)Get(typeof(T));

    /// <summary>A component that is not kept, such as a handler, made with the others.</summary>
    public object Make(Type type, params ReadOnlySpan<object> own)
    {
        var constructor = type.GetConstructors().Single();
        var arguments = new List<object>();
        foreach (var parameter in constructor.GetParameters())
            arguments.Add(FindOwn(own, parameter.ParameterType) ?? Get(parameter.ParameterType));
        return constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, [.. arguments], null);
    }

    /// <summary>What is made last is disposed first: it may need the others to its end.</summary>
    public async ValueTask DisposeAsync()
    {
        while (toDispose.TryPop(out var component))
        {
            if (component is IAsyncDisposable slow)
                await slow.DisposeAsync();
            else
                ((IDisposable)component).Dispose();
        }
    }

    /// <summary>For the web server, which asks for things that it can do without.</summary>
    object? IServiceProvider.GetService(Type serviceType) => null;

    private static object? FindOwn(ReadOnlySpan<object> own, Type type)
    {
        foreach (var component in own)
        {
            if (type.IsInstanceOfType(component))
                return component;
        }

        return null;
    }

    private object Get(Type type)
    {
        var component = made.GetOrAdd(type, wanted => new Lazy<object>(() =>
        {
            var component = Make(wanted);
            if (component is IDisposable or IAsyncDisposable)
                toDispose.Push(component);
            return component;
        }));
        try
        {
            return component.Value;
        }
        catch
        {
            made.TryRemove(KeyValuePair.Create(type, component)); // what a full disk prevents goes well when there is room again
            throw;
        }
    }
}
