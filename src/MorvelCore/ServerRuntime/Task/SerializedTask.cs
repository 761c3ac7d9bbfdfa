namespace MorvelCore.Task;

/// <summary>A plain job that holds its resources until it returns.</summary>
public sealed class SerializedTask(SerializableResource[] resources, Action action) : SerializedTaskBase(resources)
{
    public override void Run()
    {
        try
        {
            action();
        }
        catch (Exception error) when (ExceptionFilter?.Invoke(error) == true)
        {
            // The caller has dealt with it.
        }
        finally
        {
            ReleaseSuccTasks(); // one failed job must not stop all later ones on the same resources
        }
    }
}
