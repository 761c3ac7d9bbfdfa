using MorvelCore.Config;
using MorvelCore.ExceptionHelpers;
using MorvelUtils.JsonHelper;
using MorvelUtils.Log;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Framework;

/// <summary>The main module of a server program: reads its settings, installs the crash handling, keeps running.</summary>
public abstract class RunnableModule(string name)
{
    private const int ActiveCheckPeriod = 1000;

    protected volatile bool isActive = true;

    public string Name { get; } = name;

    public abstract bool Initialize();

    public abstract bool Run();

    /// <summary>Blocks its caller for as long as the module is active.</summary>
    public virtual PoolTask RunAsync()
    {
        Log.Info(Name + " Started!");
        while (isActive)
            Thread.Sleep(ActiveCheckPeriod);
        return PoolTask.CompletedTask;
    }

    protected static T? LoadConfig<T>(string configPath) => JsonHelper.Load<T>(configPath);

    protected static bool InitializeForCommonServer<T>(T config) where T : ServerConfig
    {
        Log.Initialize();
        ExceptionHandler.Initialize(config.Crash.CrashMailReceivers, crashUnobservedTaskException: true, config.Crash.Mail);
        return true;
    }
}
