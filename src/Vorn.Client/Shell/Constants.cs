using MorvelCore.Config;
using MorvelUtils.Log;
using Vorn.Client.Network;
using Vorn.Client.Utils;

namespace Vorn.Client;

/// <summary>What the client must know before it can ask a server.</summary>
public static class Constants
{
    /// <summary>Story progress that opens each of <see cref="LockedContents"/>.</summary>
    public static readonly int[] UnlockStageProgress = [1, 3, 5, 7];

    private static bool initiated;

    /// <summary>The servers on this machine, which start with the client.</summary>
    public static string LocalServer { get; set; } = "http://127.0.0.1:20000/";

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
        var network = GetDummyNetworkConfig();
        NetworkClientModule.Instance.Initialize(network);
        PingCheckModule.Instance.Initialize(network);
        WebServerClientModule.Instance.Initialize(GetWebServerClientConfig(build));
        initiated = true;
    }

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
            Build.Local => LocalServer,
            Build.Live => "https://game.vorn.example:20000/",
            Build.Review => "https://review.vorn.example:20000/",
            _ => "https://dev.vorn.example:20000/",
        },
        "https://vorn.example/store");

    private static ConnectorConfig Connector(ushort port) => new() { Ip = "127.0.0.1", Port = port, Count = 1, RetryInterval = 1000 };
}
