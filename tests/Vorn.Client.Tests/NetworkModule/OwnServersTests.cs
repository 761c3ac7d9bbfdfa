/*
 * Leads one new player from no account to a running game, using the real client modules and the
 * local servers. Each step gives the next what it needs: the created account brings the password
 * and the match servers, pinging picks a region, and the login brings the tokens for the search.
 * The test then runs the main thread's queue until the game server's join response arrives at the
 * shell. At the end the captured log is searched for secrets.
 */
using ClientDataContainer;
using MorvelCore.Config;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.ClientAndGame;
using Protocol.GameWebAndClient;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.LocalServer;

namespace Vorn.Client.Tests.NetworkModule;

/// <summary>The client and the servers of this machine, with nothing pretended between them.</summary>
[Collection(nameof(MainThread))]
public sealed class OwnServersTests : IDisposable
{
    private readonly FakeShell shell = new();

    public void Dispose() => shell.Dispose();

    [Fact]
    public async Task A_new_player_gets_an_account_and_finds_a_game()
    {
        // Started before the servers, so that the check at the end covers their start, too.
        using var log = LogCapture.Start();
        // With no waiting time for a match, the search of a single player is enough to get a game.
        // The servers keep their data in the shell's folder and stop at the end of the method,
        // before Dispose deletes it.
        await using var servers = await LocalServers.StartAsync(new LocalServerSettings
        {
            DataFolder = shell.DataFolder,
            MatchWait = TimeSpan.Zero,
        });
        var user = new UserInfo(shell);
        var web = new WebServerClientModule(user, shell);
        web.Initialize(new WebServerClientConfig(servers.Address.Web));
        var config = new NetworkClientConfig
        {
            MatchServerConnector = new ConnectorConfig { Port = (ushort)servers.Address.MatchPort, Count = 1, RetryInterval = 100 },
            GameServerConnector = new ConnectorConfig { Port = (ushort)servers.Address.GamePort, Count = 1, RetryInterval = 100 },
        };
        var module = new Network.NetworkClientModule(user, web, shell) { WaitBeforeJoining = TimeSpan.Zero, JoinGame = _ => shell };
        module.Initialize(config);
        var ping = new PingCheckModule();
        ping.Initialize(config);

        var name = user.GetGuestAccount();
        var account = (await web.Request(new CreateAccountRandomNickname(name, UserInfo.GetMail(name), DeviceType.Max, shell.DeviceId)))!;
        Assert.Equal(CreateAccountResult.Success, account.Result);
        ping.SelectRegionByPing(account.AllMatchServers);
        // Region stays at Regions.Max until a server has answered.
        Assert.True(SpinWait.SpinUntil(() => ping.Region != Regions.Max, 10_000));

        // The password is known only from the answer that created the account, and the login below
        // needs it.
        user.LocalUserData = new ClientUserData { AccountName = name, Password = account.Password, NickName = account.Nickname };
        var login = await web.LoginGameWebServer(name, account.Password, null);
        user.SetUser(login!);
        Assert.Equal(account.Nickname, user.LocalUserData.NickName);
        Assert.NotEmpty(user.CharacterUpgradedDatas);

        await module.ConnectMatchServerAndDoJob(MatchServerJobType.SearchGame, user.MatchServerAddress, GameMode.PVP);
        object? joined = null;
        // The response is handled through the queue, so the wait has to run it.
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                ThreadSafeMessageExecutor.Run();
                return shell.FromGameServer.TryTake(out joined);
            },
            10_000));
        Assert.Equal(GameMode.PVP, Assert.IsType<GCProtocol.JoinGameServerResponse>(joined).GameMode);

        module.DisposeCGSession();
        // Neither the password nor the token for the game server may appear in any line logged on
        // the way.
        Assert.DoesNotContain(log.Lines, line => line.Line.Contains(account.Password) || line.Line.Contains(login!.GameServerOneTimeToken));
    }
}
