/*
 * Passes two kinds of traffic through one replaceable controller: requests made by the player, and
 * client events to be shown. Both wait in the controller, if it keeps them at all, until the
 * matching Process method is called, and what is to be shown ends up in
 * BattleManager.InsertUiEvents. The local controller answers requests itself; the network one
 * sends emoticons to the server and leaves other requests to the local logic.
 */
using Vorn.Client.Framework;
using Vorn.Client.Network;

namespace Vorn.Client;

/// <summary>
/// Adding only queues; the Process methods act on what is queued and then empty the queue.
/// </summary>
public interface IClientEventController
{
    List<IRequestClientEvent> GetRequestClientEvents();

    List<IClientEvent> GetClientEvents();

    void AddRequestClientEvent(IRequestClientEvent request);

    void AddClientEvent(IClientEvent clientEvent);

    void ClearRequestClientEvents();

    void ClearClientEvents();

    void ProcessRequestEvents();

    void ProcessClientEvents();
}

/// <summary>Takes requests and events and hands them to the controller of the scene on screen.</summary>
public sealed class ClientEventManager : PlayerSingleton<ClientEventManager>
{
    /// <summary>
    /// Local until SetClientEventController is called, so requests can be added from the start.
    /// </summary>
    private IClientEventController controller = new LocalClientEventController();

    /// <summary>
    /// Whatever the previous controller still holds stays there and is not carried over.
    /// </summary>
    public void SetClientEventController(IClientEventController controller) => this.controller = controller;

    public void AddRequestClientEvent(IRequestClientEvent request) => controller.AddRequestClientEvent(request);

    public void AddClientEvent(IClientEvent clientEvent) => controller.AddClientEvent(clientEvent);

    public List<IClientEvent> GetClientEvents() => controller.GetClientEvents();

    public void ClearClientEvents() => controller.ClearClientEvents();

    public void ClearRequestClientEvent() => controller.ClearRequestClientEvents();

    public void ProcessReqeustEvents() => controller.ProcessRequestEvents();

    public void ProcessClientEvents() => controller.ProcessClientEvents();
}

/// <summary>Without a server every request is granted at once.</summary>
public sealed class LocalClientEventController : IClientEventController
{
    private readonly List<IRequestClientEvent> events = [];

    /// <summary>
    /// Hands out the live queue, not a copy: it empties when the requests are processed or cleared.
    /// </summary>
    public List<IRequestClientEvent> GetRequestClientEvents() => events;

    /// <summary>
    /// A new empty list on each call, so adding to it has no effect.
    /// </summary>
    public List<IClientEvent> GetClientEvents() => [];

    public void AddRequestClientEvent(IRequestClientEvent request) => events.Add(request);

    /// <summary>
    /// Dropped, since ProcessEvent gives its answers straight to BattleManager and nothing waits
    /// here.
    /// </summary>
    public void AddClientEvent(IClientEvent clientEvent)
    {
    }

    public void ClearRequestClientEvents() => events.Clear();

    public void ClearClientEvents()
    {
    }

    public void ProcessRequestEvents()
    {
        // List.ForEach throws if the list changes meanwhile, so handling a request must not add
        // another one to this queue.
        events.ForEach(ProcessEvent);
        // Without this, the next call would grant the same requests again.
        events.Clear();
    }

    public void ProcessClientEvents()
    {
    }

    /// <summary>
    /// Shared with NetworkClientEventController, which uses it for all requests but emoticons.
    /// </summary>
    internal static void ProcessEvent(IRequestClientEvent request)
    {
        // Request types not named here give null and are ignored.
        IClientEvent? answer = request switch
        {
            ReqeustEmoticon emoticon => new EmoticonEvent { Index = (int)emoticon.EmoticonIndex, Nickname = emoticon.Nickname },
            RequestBackButtonEvent => new BackButtonEvent(),
            RequestDoubleSpeedEvent speed => new DoubleSpeedEvent { IsOn = speed.IsOn },
            _ => null,
        };
        if (answer is not null)
            BattleManager.Instance.InsertUiEvents(answer);
    }
}

/// <summary>
/// What others should see goes to the game server, and is shown here too only when it comes back. How fast the player
/// watches is nobody else's business.
/// </summary>
public sealed class NetworkClientEventController : IClientEventController
{
    private readonly List<IRequestClientEvent> requestEvents = [];
    /// <summary>
    /// Filled by AddClientEvent and held until ProcessClientEvents, apart from the requests.
    /// </summary>
    private readonly List<IClientEvent> events = [];

    public List<IRequestClientEvent> GetRequestClientEvents() => requestEvents;

    public List<IClientEvent> GetClientEvents() => events;

    public void AddRequestClientEvent(IRequestClientEvent request) => requestEvents.Add(request);

    public void AddClientEvent(IClientEvent clientEvent) => events.Add(clientEvent);

    public void ClearRequestClientEvents() => requestEvents.Clear();

    public void ClearClientEvents() => events.Clear();

    public void ProcessRequestEvents()
    {
        requestEvents.ForEach(ProcessReqeustEvents);
        requestEvents.Clear();
    }

    /// <summary>
    /// Hands the events over in the order they were added, then forgets them so that none is shown
    /// twice.
    /// </summary>
    public void ProcessClientEvents()
    {
        events.ForEach(BattleManager.Instance.InsertUiEvents);
        events.Clear();
    }

    private static void ProcessReqeustEvents(IRequestClientEvent request)
    {
        // Only the index is sent, not the nickname, and no UI event is inserted here. Back button
        // and double speed take the other branch and are answered at once.
        if (request is ReqeustEmoticon emoticon)
            NetworkClientModule.Instance.SendEmoticon(emoticon.EmoticonIndex);
        else
            LocalClientEventController.ProcessEvent(request);
    }
}
