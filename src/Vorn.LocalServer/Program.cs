using System.Runtime;

namespace Vorn.LocalServer;

internal static class Program
{
    /// <param name="args">
    /// The settings file, or nothing for the servers as players have them; "restore-code NICKNAME" helps a player who has
    /// lost the account, and without a name it tells who was here lately.
    /// </param>
    private static async Task<int> Main(string[] args)
    {
        if (args is ["restore-code", .. var rest])
            return await Support.PrintRestoreCodeAsync(rest.FirstOrDefault(""), ServerModule.LoadSettings(rest.ElementAtOrDefault(1)), Console.Out);

        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency; // a full clean-up at once would stop a thousand games for a tenth of a second
        var module = new ServerModule(args.FirstOrDefault());
        if (!module.Initialize() || !module.Run())
            return 1;

        await module.RunAsync(); // until the process is ended: everything that matters is on the disk at any time
        return 0;
    }
}
