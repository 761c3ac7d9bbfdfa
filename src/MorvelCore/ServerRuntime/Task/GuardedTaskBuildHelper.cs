using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Task;

/// <summary>Builds tasks that share one exception filter.</summary>
public sealed class GuardedTaskBuildHelper(Func<Exception, bool> exceptionFilter)
{
    public PoolTask Build(Action action) => TaskBuilder.Build(action, exceptionFilter);

    public PoolTask Build(Func<PoolTask> function) => TaskBuilder.Build(function, exceptionFilter);

    public PoolTask BuildDelayed(Action action, int milliseconds) => TaskBuilder.BuildDelayed(action, milliseconds, exceptionFilter);

    public PoolTask BuildDelayed(Func<PoolTask> function, int milliseconds) => TaskBuilder.BuildDelayed(function, milliseconds, exceptionFilter);
}
