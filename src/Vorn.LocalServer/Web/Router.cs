using System.Collections.Concurrent;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client;

namespace Vorn.LocalServer.Web;

/// <summary>
/// Finds the way to the answer by the request's name. Handlers are found by themselves: it is enough that the class is
/// there. They are made at their first request, so that none of them delays the start.
/// </summary>
internal sealed class Router(Components components)
{
    private static readonly Dictionary<Type, Type> Handlers = typeof(Router).Assembly.GetTypes()
        .Where(type => type is { IsClass: true, IsAbstract: false, IsGenericTypeDefinition: false })
        .SelectMany(type => type.GetInterfaces()
            .Where(face => face.IsGenericType
                && (face.GetGenericTypeDefinition() == typeof(IHandler<,>) || face.GetGenericTypeDefinition() == typeof(IOpenHandler<,>)))
            .Select(face => (Request: face.GetGenericArguments()[0], Handler: type)))
        .ToDictionary(pair => pair.Request, pair => pair.Handler);

    private readonly ConcurrentDictionary<string, Route?> routes = new(StringComparer.Ordinal);

    /// <summary>None for a name that is no request.</summary>
    public Route? Find(string name) =>
        routes.TryGetValue(name, out var known) ? known
        : FindRequest(name) is { } request ? routes.GetOrAdd(name, _ => Make(request)) // unknown names are not remembered: there is no end of them
        : null;

    private static Type? FindRequest(string name)
    {
        if (!name.All(char.IsAsciiLetter)) // other signs have a meaning in names of types
            return null;
        var type = typeof(WebRecord).Assembly.GetType($"{typeof(WebRecord).Namespace}.{name}");
        return type is not null && ResponseOf(type) is not null ? type : null;
    }

    private static Type? ResponseOf(Type request) => Array.Find(
        request.GetInterfaces(),
        face => face.IsGenericType && face.GetGenericTypeDefinition() == typeof(IWebRequest<>))?.GetGenericArguments()[0];

    private Route? Make(Type request)
    {
        // The client asks for the content address before it loads the tables itself, and all else after that.
        if (request != typeof(RequestCDNAddress))
            JsonLoader.InitializeJsonData();

        var response = ResponseOf(request)!;
        var isCommon = request.IsAssignableTo(typeof(ICommonRequest));
        if (!Handlers.TryGetValue(request, out var type))
        {
            Log.Warn($"There is no handler for {request.Name}");
            if (!isCommon)
                return null;
            type = typeof(NeutralHandler<,>).MakeGenericType(request, response);
        }

        var route = isCommon ? typeof(PlayerRoute<,>) : typeof(OpenRoute<,>);
        return (Route)components.Make(route.MakeGenericType(request, response), components.Make(type));
    }
}
