using Protocol.ClientAndGame;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Dummy;

public enum DummyClientState { Matching, Pickban, Game, Finished }

/// <summary>
/// Plays live games without a window, over the same servers and with the same battles as the game itself: to test the servers,
/// and to see how many players they bear. Any number of them fit into one process.
/// </summary>
public sealed class DummyClient
{
    private readonly DummyClientSettings settings;
    private readonly DummyWebServerClientModule web;
    private readonly DummyNetworkClientModule network;

    /// <param name="userInfo">With an account from another run, or none to make a new one.</param>
    public DummyClient(DummyClientSettings settings, DummyUserInfo? userInfo = null)
    {
        this.settings = settings;
        UserInfo = userInfo ?? new();
        web = new DummyWebServerClientModule(settings, UserInfo);
        network = new DummyNetworkClientModule(settings, UserInfo);
    }

    public DummyUserInfo UserInfo { get; }

    /// <summary>The game that it plays or played last.</summary>
    public DummyCGMessageHandler? Game { get; private set; }

    public DummyClientState State =>
        Game is not { } game ? DummyClientState.Matching
        : game.Ended.IsCompleted ? DummyClientState.Finished
        : game.Replica.Game is null ? DummyClientState.Pickban
        : DummyClientState.Game;

    /// <summary>How often the bot came back into a running game.</summary>
    public int Returns { get; private set; }

    public bool HasLeft { get; private set; }

    /// <summary>Looks at every turn that the bot plays.</summary>
    public StateComparer? Watch { get; init; }

    /// <summary>Looks at what the bot knows in all phases of its games, and of their results.</summary>
    public FieldComparer? Fields { get; init; }

    /// <summary>Told about each connection to a game before anything comes over it.</summary>
    public Action<DummyCGMessageHandler>? Connecting { get; init; }

    public async Task CreateAccount()
    {
        await web.CreateAccount().ConfigureAwait(false);
        await web.GetPriestByTutorialDone().ConfigureAwait(false);
        await Login().ConfigureAwait(false);
    }

    public Task Login() => web.LoginGameWebServer();

    public Task FoundClan(string name) => web.FoundClan(name);

    /// <summary>For good.</summary>
    public void Leave()
    {
        HasLeft = true;
        network.Dispose();
        Game?.BreakLine();
    }

    /// <summary>Searches a game and plays it to its end. None when the bot was away when it ended.</summary>
    public async Task<GCProtocol.EndGame?> PlayGame()
    {
        if (Fields is not null)
            await Login().ConfigureAwait(false); // the test may have changed the account
        else if (Game is not null)
            await web.RecreateOneTimeTokens().ConfigureAwait(false); // the last search has spent its own
        await web.ValidateMatchServerToken().ConfigureAwait(false);
        var match = await network.ConnectMatchServerAndDoJob().ConfigureAwait(false);
        if (HasLeft)
            return null;

        Game = MakeHandler();
        await network.ConnectGameServerAndJoinGame(match.GameServerIp, match.GameId, Game).ConfigureAwait(false);
        while (true)
        {
            if (await Game.Ended.ConfigureAwait(false) is { } end)
            {
                end.AddTo(UserInfo.UserResourceData);
                if (Fields is not null)
                    await CompareResult(Fields, end).ConfigureAwait(false);
                return end;
            }

            if (HasLeft)
                return null;

            await Task.Delay(settings.TimeAway).ConfigureAwait(false);
            await Login().ConfigureAwait(false);
            if (UserInfo.GameToReconnectInfo is not { } game)
                return null;

            UserInfo.RemoveGameToReconnectionInfo();
            Returns++;
            Game = MakeHandler();
            await network.ReconnectGameServerAndJoinGame(game, Game).ConfigureAwait(false);
        }
    }

    private async Task CompareResult(FieldComparer fields, GCProtocol.EndGame end)
    {
        var own = UserInfo.UserResourceData;
        if (settings.Mode == GameMode.PVP)
            (own.Win, own.Lose) = (own.Win + (end.Win && !end.IsUnearned ? 1 : 0), own.Lose + (end.Win ? 0 : 1));
        await Login().ConfigureAwait(false);
        fields.Compare(UserInfo.Nickname, own, UserInfo.UserResourceData);
    }

    private DummyCGMessageHandler MakeHandler()
    {
        var handler = new DummyCGMessageHandler(settings, UserInfo.Nickname)
        {
            Fields = Fields,
            TurnPlayed = Watch is null ? null : replica => Watch.Add(UserInfo.Nickname, replica.Battle!, replica.Game!.Round, replica.Recording),
        };
        if (Fields is not null)
            handler.Replica.Reached = (replica, point) => Fields.Compare(UserInfo.Nickname, replica, point);
        Connecting?.Invoke(handler);
        return handler;
    }
}
