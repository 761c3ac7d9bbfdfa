using System.Reflection;
using MorvelUtils.Log;

namespace MorvelCore.Network;

/// <summary>The message is handled at once on the thread of the socket: for answers whose delay is being measured.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HandledOnSocketThreadAttribute : Attribute;

/// <summary>
/// Handles the messages of one protocol. A handler has one public method <c>Process</c> for each of them, with the
/// message as its parameter; they are found by themselves. Messages are read and checked on the thread of the socket
/// and handled on the main thread.
/// </summary>
public abstract class HandlerBinder<THandler> : ISessionComponent, IJsonHandler
    where THandler : HandlerBinder<THandler>
{
    private static readonly Action<THandler, JsonMessage>?[] Handlers = MakeHandlers();

    private static int registered;

    protected Session? Session { get; private set; }

    /// <summary>Checks at start-up, not at the first message, that every message has its method.</summary>
    public static bool RegisterHandlers()
    {
        if (Interlocked.Exchange(ref registered, 1) != 0)
        {
            Log.Warn("RegisterHandler called twice!");
            return false;
        }

        var missing = Array.IndexOf(Handlers, null);
        if (missing >= 0)
            Log.Error($"Function not set! Index : {missing}");
        return missing < 0;
    }

    public virtual void SetSession(Session session) => Session = session;

    public virtual void Process(ushort protocolKey, JsonMessage message)
    {
        if (protocolKey < Handlers.Length && Handlers[protocolKey] is { } handler)
            handler((THandler)this, message);
        else
            Log.Error($"Invalid protocol {protocolKey}");
    }

    public virtual void Dispose()
    {
    }

    /// <summary>Brings the handling to the thread where it belongs. Keeps the order.</summary>
    protected virtual void Post(Action job) => ThreadSafeMessageExecutor.Post(job);

    private static Action<THandler, JsonMessage>?[] MakeHandlers()
    {
        var methods = typeof(THandler).GetMethods()
            .Where(static method => method.Name == nameof(Process) && method.GetParameters().Length == 1)
            .ToDictionary(static method => method.GetParameters()[0].ParameterType);
        var protocol = methods.Keys.First().DeclaringType!;
        return [.. MessageKeys.MessagesOf(protocol).Select(message => methods.GetValueOrDefault(message) is { } method ? MakeHandler(method, message) : null)];
    }

    private static Action<THandler, JsonMessage> MakeHandler(MethodInfo method, Type message) =>
        (Action<THandler, JsonMessage>)typeof(HandlerBinder<THandler>)
            .GetMethod(nameof(MakeTypedHandler), BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(message)
            .Invoke(null, [method])!;

    private static Action<THandler, JsonMessage> MakeTypedHandler<TMessage>(MethodInfo method) where TMessage : class
    {
        var process = method.CreateDelegate<Action<THandler, TMessage>>();
        var atOnce = method.IsDefined(typeof(HandledOnSocketThreadAttribute));
        var hasToken = typeof(TMessage).GetProperty("OneTimeToken") is not null; // nobody gets in with what a log says
        return (handler, message) =>
        {
            if (!TryRead<TMessage>(message, out var packet))
            {
                handler.Session?.Dispose();
                return;
            }

            Log.Trace($"{(hasToken ? typeof(TMessage).Name : (object)packet)}");
            if (atOnce)
                process(handler, packet);
            else
                handler.Post(() => process(handler, packet));
        };
    }

    private static bool TryRead<TMessage>(JsonMessage message, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out TMessage? packet)
        where TMessage : class
    {
        packet = message.GetObjectFromJson<TMessage>();
        if (packet is null)
        {
            Log.Warn($"Packet {typeof(TMessage).Name} is null");
            return false;
        }

        if (MissingParts.FindIn(packet) is { } missing)
        {
            Log.Warn($"Parameter {missing} of packet {typeof(TMessage).Name} is null");
            return false;
        }

        return true;
    }
}
