using MorvelCore.Config;
using MorvelUtils.Log;
using Vorn.Client.Dummy;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Utils;
using Vorn.LocalServer;

namespace Vorn.Client;

/// <summary>What the client must know before it can ask a server.</summary>
[ProgramWide]
public static class Constants
{
    /// <summary>Where the game is to be had, and praised. Without a store the game's own pages say what to do.</summary>
    public static string StorePage { get; set; } = "";

    /// <summary>Where players write to. Without an address the game's own page tells them how to help themselves.</summary>
    public static string SupportMail { get; set; } = "";

    /// <summary>Story progress that opens each of <see cref="LockedContents"/>.</summary>
    public static readonly int[] UnlockStageProgress = [1, 3, 5, 7];

    private static readonly NetworkClientConfig Network = GetDummyNetworkConfig();

    private static bool initiated;
    private static bool canServersStart = true;
    private static string localServer = "http://127.0.0.1:1/"; // nobody answers there, and whoever asks waits for the servers

    /// <summary>Which servers the client talks to.</summary>
    public enum Build { Local, Dev, Live, Review, Max }

    public enum LockedContents { DeckSetting, Arena, Labyrinth, Clan, Max }

    /// <summary>Where an item's picture stands.</summary>
    public enum ItemContainerType
    {
        Inventory, Warehouse, Shop, FriendShop, Dropped, DesiredItem, PopupInventory, PopupWarehouse, CharacterDetailInformation, Max,
    }

    public enum PopupArrowAlignment { Left, Center, Right, Max }

    public enum ObjectPosition { Left, Center, Right, Max }

    /// <summary>Once for the process; later calls change nothing.</summary>
    public static void InitiateClient(Build build)
    {
        if (initiated)
            return;

        DebugTraceListener.Activate();
        Log.SetNeverExit(true);
        ClientDataLoader.Instance.IsLoaded = true;
        NetworkClientModule.Instance.Initialize(Network);
        PingCheckModule.Instance.Initialize(Network);
        WebServerClientModule.Instance.Initialize(GetWebServerClientConfig(build));
        initiated = true;
    }

    /// <summary>The servers on this machine. They move when the window that has them closes and another takes over.</summary>
    public static void UseLocalServers(LocalServerAddress servers)
    {
        canServersStart = true;
        localServer = servers.Web;
        Network.MatchServerConnector.Port = (ushort)servers.MatchPort;
        Network.GameServerConnector.Port = (ushort)servers.GamePort;
        if (initiated)
            WebServerClientModule.Instance.Initialize(GetWebServerClientConfig(Build.Local));
    }

    /// <summary>There are none on this machine, because their folder cannot be written.</summary>
    public static void MissLocalServers()
    {
        canServersStart = false;
        if (initiated)
            WebServerClientModule.Instance.Initialize(GetWebServerClientConfig(Build.Local));
    }

    /// <summary>For players that the computer plays on the servers of this machine.</summary>
    public static DummyClientSettings GetDummyClientSettings() =>
        new(localServer, Network.MatchServerConnector.Port, Network.GameServerConnector.Port);

    /// <summary>The addresses come from the servers' answers; these are the ports.</summary>
    public static NetworkClientConfig GetDummyNetworkConfig() => new()
    {
        ChatServerConnector = Connector(12000),
        GameServerConnector = Connector(15000),
        MatchServerConnector = Connector(16000),
    };

    /// <summary>Only the player's own machine is spoken to without encryption.</summary>
    public static WebServerClientConfig GetWebServerClientConfig(Build build) => new(
        build switch
        {
            Build.Local => localServer,
            Build.Live => "https://game.vorn.example:20000/",
            Build.Review => "https://review.vorn.example:20000/",
            _ => "https://dev.vorn.example:20000/",
        })
    {
        Patience = TimeSpan.FromSeconds(build != Build.Local ? 0 : canServersStart ? 5 : 1), // another window needs a moment to take over
        ProgressFolder = new LocalServerSettings().DataFolder,
        IsWaitingForFolder = build == Build.Local && !canServersStart,
    };

    private static ConnectorConfig Connector(ushort port) => new() { Ip = "127.0.0.1", Port = port, Count = 1, RetryInterval = 1000 };
}
