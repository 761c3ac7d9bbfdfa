using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Task;

/// <summary>Builds tasks over one set of resources: <c>TaskBuilder.With(room, player).Build(Leave)</c>.</summary>
public sealed class SerializedTaskBuildHelper(SerializableResource[] serializables)
{
    private Func<Exception, bool>? exceptionFilter;

    public SerializedTaskBuildHelper Guard(Func<Exception, bool> exceptionFilter)
    {
        this.exceptionFilter = exceptionFilter;
        return this;
    }

    public SerializedTask Build(Action action, Action? action2 = null) =>
        TaskBuilder.BuildSerialized(serializables, action, action2, exceptionFilter);

    public AwaitableSerializedTask Build(Func<PoolTask> function, Action? action2 = null) =>
        TaskBuilder.BuildSerialized(serializables, function, action2, exceptionFilter);

    public PoolTask Build(Action action, int milliseconds, Action? action2 = null) =>
        TaskBuilder.BuildSerializedDelayed(serializables, action, milliseconds, action2, exceptionFilter);

    public PoolTask Build(Func<PoolTask> function, int milliseconds, Action? action2 = null) =>
        TaskBuilder.BuildSerializedDelayed(serializables, function, milliseconds, action2, exceptionFilter);

    /// <summary>Only the low 32 bits count: a delay of more than 24 days wraps around.</summary>
    public PoolTask Build(Action action, long milliseconds, Action? action2 = null) =>
        Build(action, unchecked((int)milliseconds), action2);

    /// <inheritdoc cref="Build(Action, long, Action?)"/>
    public PoolTask Build(Func<PoolTask> function, long milliseconds, Action? action2 = null) =>
        Build(function, unchecked((int)milliseconds), action2);
}
