/*
 * Shows a player two messages, a level reached and a request without an answer, and saves a
 * picture of both. The user model and the web module share one ClientShell, and their messages
 * appear on the simulated screen, where the test reads and clicks them.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.LocalServer;

namespace Vorn.Client.Tests.NetworkModule;

public sealed class ClientShellTests : IDisposable
{
    private readonly ClientScreen client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_player_reads_what_was_reached_and_what_went_wrong()
    {
        var shell = new ClientShell();
        var user = new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = shell.DeviceId + "20260101120000000", Password = "secret" } };
        user.AddCharacterUpgradedData(new CharacterUpgradedData { TemplateId = 1002, IncreasedExp = 1_000_000 });
        user.CheckLevelUp();
        client.Screen.StepSeconds(0.5);
        client.SavePng("network-level-up");
        client.Screen.Click("OK");
        Assert.True(user.Level > 1);

        var web = new WebServerClientModule(user, shell);
        web.Initialize(new WebServerClientConfig("http://127.0.0.1:1/")); // nobody listens there
        Constants.UseLocalServers(new LocalServerAddress("http://127.0.0.1:1/", 1, 1));
        UserInfo.Instance.LocalUserData = user.LocalUserData;
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);

        var answer = web.CommonRequest(new EquipCharacterSkills(1002, [1, 2, 3, 4, 5, 6]));
        // The task is polled and not awaited, which keeps the test on the thread of its screen.
        client.Screen.WaitUntil(() => answer.IsCompleted);
        client.Screen.StepSeconds(0.5);

        Assert.Contains(client.Screen.Texts, static text => text.Contains("EquipCharacterSkills"));
        // The password is part of the account that the user model holds. The message names the
        // request that failed but must not show it.
        Assert.DoesNotContain(client.Screen.Texts, text => text.Contains("secret"));
        client.SavePng("network-no-answer");
        client.Screen.Click("OK"); // the game begins anew
        // This wait is the check itself: the message has to go once the game has begun anew.
        client.Screen.WaitUntil(() => !client.Screen.Texts.Any(static text => text.Contains("EquipCharacterSkills")));
    }
}
