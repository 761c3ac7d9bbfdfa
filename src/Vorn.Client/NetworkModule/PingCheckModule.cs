using System.Net;
using MorvelCore.Network;
using MorvelUtils.Framework;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Sessions;

namespace Vorn.Client.Network;

/// <summary>Proposes the region of a new player by a race: the match server that answers first wins.</summary>
[ProgramWide]
public sealed class PingCheckModule : Singleton<PingCheckModule>
{
    private readonly List<Connector> connectors = [];
    private NetworkClientConfig config = new();
    private int region = (int)Regions.Max;

    /// <summary><see cref="Regions.Max"/> until a server has answered. The first answer counts for the whole run.</summary>
    public Regions Region => (Regions)Volatile.Read(ref region);

    public bool Initialize(NetworkClientConfig config)
    {
        this.config = config;
        return true;
    }

    /// <summary>Returns at once; <see cref="Region"/> tells when the race is over.</summary>
    public void SelectRegionByPing(IEnumerable<(Regions Region, string Address)> matchServers)
    {
        var server = config.MatchServerConnector;
        foreach (var (candidate, address) in matchServers)
        {
            if (!IPAddress.TryParse(address, out _))
                continue;

            var creator = new SessionCreator(() => JsonSessions.HandledBy(new PongHandler(() => TakeAnswer(candidate))), session =>
            {
                session.StartReceiveJob();
                session.Send(CMMessageFactory.CreatePingOne());
            });
            var connector = new Connector(creator);
            lock (connectors)
                connectors.Add(connector);
            connector.Connect(address, server.Port, server.Count, server.RetryInterval);
        }
    }

    private void TakeAnswer(Regions answered)
    {
        Interlocked.CompareExchange(ref region, (int)answered, (int)Regions.Max);

        // A server that is out of reach would be tried again for as long as the client runs.
        lock (connectors)
        {
            connectors.ForEach(static connector => connector.Dispose());
            connectors.Clear();
        }
    }

    private sealed class PongHandler(Action onPong) : HandlerBinder<PongHandler>
    {
        [HandledOnSocketThread]
        public void Process(MCProtocol.PongOne message)
        {
            onPong();
            Session?.Dispose();
        }
    }
}
