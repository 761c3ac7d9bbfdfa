using MorvelCore.ExceptionHelpers;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Task;

/// <summary>
/// Starts server work on the worker pool: now or later, on its own or in the queues of the resources it needs. A
/// failure goes to the caller's filter first (true: dealt with), else to the crash handler and on to the pool task.
/// </summary>
public static class TaskBuilder
{
    public static PoolTask Build(Action action, Func<Exception, bool>? exceptionFilter = null) =>
        PoolTask.Run(() => Guarded(action, exceptionFilter));

    public static PoolTask Build(Func<PoolTask> function, Func<Exception, bool>? exceptionFilter = null) =>
        PoolTask.Run(() => Guarded(function, exceptionFilter));

    public static PoolTask BuildDelayed(Action action, int milliseconds, Func<Exception, bool>? exceptionFilter = null) =>
        PoolTask.Run(async () =>
        {
            await PoolTask.Delay(milliseconds);
            Guarded(action, exceptionFilter);
        });

    public static PoolTask BuildDelayed(Func<PoolTask> function, int milliseconds, Func<Exception, bool>? exceptionFilter = null) =>
        PoolTask.Run(async () =>
        {
            await PoolTask.Delay(milliseconds);
            await Guarded(function, exceptionFilter);
        });

    /// <summary>Runs the job before it returns when all resources are idle.</summary>
    /// <param name="action2">Called just before the task claims its resources.</param>
    /// <param name="exceptionFilter">For a job that runs at once. The failure of one that had to wait goes to the crash handler.</param>
    public static SerializedTask BuildSerialized(
        SerializableResource[] serializables, Action action, Action? action2 = null, Func<Exception, bool>? exceptionFilter = null)
    {
        action2?.Invoke();
        var task = new SerializedTask(serializables, action) { ExceptionFilter = exceptionFilter };
        task.Build();
        return task;
    }

    /// <inheritdoc cref="BuildSerialized(SerializableResource[], Action, Action?, Func{Exception, bool}?)"/>
    public static AwaitableSerializedTask BuildSerialized(
        SerializableResource[] serializables, Func<PoolTask> function, Action? action2 = null, Func<Exception, bool>? exceptionFilter = null)
    {
        action2?.Invoke();
        var task = new AwaitableSerializedTask(serializables, function) { ExceptionFilter = exceptionFilter };
        task.Build();
        return task;
    }

    /// <summary>Claims the resources when the delay ends, not now.</summary>
    public static PoolTask BuildSerializedDelayed(
        SerializableResource[] serializables, Action action, int milliseconds,
        Action? action2 = null, Func<Exception, bool>? exceptionFilter = null) =>
        PoolTask.Run(async () =>
        {
            await PoolTask.Delay(milliseconds);
            action2?.Invoke();
            Guarded(() => BuildSerialized(serializables, action), exceptionFilter);
        });

    /// <inheritdoc cref="BuildSerializedDelayed(SerializableResource[], Action, int, Action?, Func{Exception, bool}?)"/>
    public static PoolTask BuildSerializedDelayed(
        SerializableResource[] serializables, Func<PoolTask> function, int milliseconds,
        Action? action2 = null, Func<Exception, bool>? exceptionFilter = null) =>
        PoolTask.Run(async () =>
        {
            await PoolTask.Delay(milliseconds);
            action2?.Invoke();
            Guarded(() => BuildSerialized(serializables, function, null, exceptionFilter), exceptionFilter);
        });

    public static SerializedTaskBuildHelper With(params SerializableResource[] serializables) => new(serializables);

    public static GuardedTaskBuildHelper Guard(Func<Exception, bool> exceptionFilter) => new(exceptionFilter);

    private static void Guarded(Action action, Func<Exception, bool>? exceptionFilter)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            if (exceptionFilter?.Invoke(error) == true)
                return;
            ExceptionHandler.HandleException(error);
            throw;
        }
    }

    private static async PoolTask Guarded(Func<PoolTask> function, Func<Exception, bool>? exceptionFilter)
    {
        try
        {
            await function();
        }
        catch (Exception error)
        {
            if (exceptionFilter?.Invoke(error) == true)
                return;
            ExceptionHandler.HandleException(error);
            throw;
        }
    }
}
