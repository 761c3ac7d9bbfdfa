using MorvelCore.ExceptionHelpers;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Task;

/// <summary>A job that holds its resources until the task it returned has completed.</summary>
public sealed class AwaitableSerializedTask(SerializableResource[] resources, Func<PoolTask> action) : SerializedTaskBase(resources)
{
    public override void Run() => _ = RunInternal();

    private async PoolTask RunInternal()
    {
        try
        {
            await action();
        }
        catch (Exception error) when (ExceptionFilter?.Invoke(error) == true)
        {
            // The caller has dealt with it.
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            throw;
        }
        finally
        {
            ReleaseSuccTasks();
        }
    }
}
