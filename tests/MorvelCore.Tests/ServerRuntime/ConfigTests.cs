/*
 * Checks how settings are read from a JSON file and how Unix time converts to DateTime and back.
 * The settings are static state of BaseConfig for its type argument, so the private ChatConfig
 * keeps them apart from other tests.
 */
using MorvelCore.Config;
using MorvelUtils.ConfigHelper;
using MorvelUtils.Time;

namespace MorvelCore.Tests.ServerRuntime;

public class ConfigTests
{
    private sealed class ChatConfig : ServerConfig
    {
        public DBConfig? Db { get; set; }
    }

    private sealed class Settings : BaseConfig<ChatConfig>;

    [Fact]
    public void Settings_are_read_from_their_file_with_defaults_for_what_it_lacks()
    {
        var folder = Directory.CreateTempSubdirectory("config");
        try
        {
            File.WriteAllText(Path.Combine(folder.FullName, "config.json"), """{ "Network": { "Port": 15000, "AcceptCount": 4 }, "Unknown": 1 }""");
            // Has to come before SetPath, which replaces the default folder.
            Assert.Equal(".\\\\config.json", Settings.GetFilePath(Settings.Path, Settings.ConfigFileName));

            Settings.SetPath(folder.FullName);
            var config = Settings.Get()!;
            Assert.Equal((15000, 4, 0), (config.Network.Port, config.Network.AcceptCount, config.Network.BacklogCount));
            Assert.Null(config.Crash.CrashMailReceivers);
            Assert.Null(config.Db);
            // Get keeps the first result, so the file is not read again.
            Assert.Same(config, Settings.Get());
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    [Fact]
    public void Seconds_since_1970_know_no_time_zone()
    {
        Assert.Equal(new DateTime(1970, 1, 2, 0, 0, 0, DateTimeKind.Utc), TimeHelper.UnixTimeToDateTime(86400, DateTimeKind.Utc));
        var local = TimeHelper.UnixTimeToDateTime(0, DateTimeKind.Local);
        // DateTime equality ignores the kind, so the kind is compared separately.
        Assert.Equal((new DateTime(1970, 1, 1), DateTimeKind.Local), (local, local.Kind));
        // One day is 86400 seconds, and the 999 milliseconds are cut off.
        Assert.Equal(86400, TimeHelper.DateTimeToUnixTime(local.AddDays(1).AddMilliseconds(999)));
        // A second has 10,000,000 ticks, so this is -1.5 seconds, cut towards zero.
        Assert.Equal(-1, TimeHelper.GetSecondFromTick(-15_000_000));
    }
}
