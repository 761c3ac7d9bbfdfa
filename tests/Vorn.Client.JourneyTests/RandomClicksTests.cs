/*
 * Clicks at random through the client for a thousand actions per seed, and fails on any exception
 * or on a refusal by the server that shows on the screen. Each round lets Act click or press
 * Escape, then lets Disturb now and then end the day, restart the game, change the servers or
 * alter the clan. In the far run, MoveAway puts a SlowLine between the client and the web server.
 * Act and Disturb draw from the same Random, so an added or removed draw changes everything that
 * follows for a seed.
 */
using Protocol.GameWebAndClient;
using Runner;
using Vorn.Client.Dummy;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Tests.Scenes;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.LocalServer;
using Vorn.LocalServer.Clans;

namespace Vorn.Client.JourneyTests;

/// <summary>
/// An impatient player: clicks anywhere, several times, while screens come and go and the servers have not answered yet. Days end
/// meanwhile, the game is started again, other servers take over, and clans throw the player out and take them in.
/// </summary>
public sealed class RandomClicksTests : IDisposable
{
    private const int Actions = 1000;

    /// <summary>
    /// Entries are added before the action itself, so the one that breaks something is already in
    /// the message of the failure.
    /// </summary>
    private readonly Queue<string> lastActions = [];
    private readonly MovedClock clock = new();
    /// <summary>
    /// Stays null in the near run. MoveAway replaces it, and Dispose closes the last one.
    /// </summary>
    private SlowLine? line;

    public void Dispose() => line?.Dispose();

    /// <param name="isFar">While an answer is on its way, there is time for many clicks.</param>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void Nothing_breaks_under_hasty_clicks(int seed, bool isFar)
    {
        using var player = new LobbyScreen("English", AccountAdminLevel.Administrator, clock: clock);
        player.EnterLobby();
        player.OpenDoors();
        player.JoinClan();
        // Has to come before the start, so that the login already goes over the slow line.
        if (isFar)
            MoveAway(player);
        player.Start();
        player.WaitFor<MainSceneUI>();

        var random = new Random(seed);
        for (var action = 0; action < Actions; action++)
        {
            try
            {
                Act(player, random);
                Disturb(player, random);

                // Nothing is offered that the servers then refuse.
                if (player.Screen.Texts.FirstOrDefault(static text => text.StartsWith(StringsHelper.GetMessage(StringsHelper.Message.ServerRequestErrorEtc), StringComparison.Ordinal)) is { } refusal)
                    Assert.Fail(refusal);
            }
            catch (Exception error)
            {
                // Wraps refusals as well as exceptions, adding the last clicks to the message and
                // keeping the first error inside.
                throw new InvalidOperationException($"{error.Message} The last clicks were on: {string.Join(", ", lastActions)}", error);
            }
        }
    }

    private void MoveAway(LobbyScreen player)
    {
        line?.Dispose();
        var web = new UriBuilder(player.Servers.Address.Web);
        line = new SlowLine(web.Port) { Delay = TimeSpan.FromMilliseconds(20) }; // a second of the game or more
        // Only the port of the web address changes. If the servers listen on 5000 and the line on
        // 6000, the client is sent to 6000, and the other addresses stay as they are.
        web.Port = line.Port;
        Constants.UseLocalServers(player.Servers.Address with { Web = web.ToString() });
    }

    private void Act(LobbyScreen player, Random random)
    {
        var buttons = player.Screen.Clickables.Where(static node => !Tour.BreaksOff(node)).ToList();
        // Escape is pressed when there is nothing to click, in about one of six other cases, and
        // whenever the game asks whether to quit, because a random click there could end it.
        if (buttons.Count == 0 || random.Next(6) == 0 || player.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.QuitGame)))
        {
            player.Screen.Press(Key.Escape);
        }
        else
        {
            var button = buttons[random.Next(buttons.Count)];
            Remember(button);
            // Clicks one to three times, but stops as soon as the button is no longer active, as
            // the first click may have closed its screen.
            for (var clicks = random.Next(1, 4); clicks > 0 && button.ActiveInTree; clicks--)
                player.Screen.ClickUnseen(button);
        }

        // Runs only 0 to 11 steps, so the next action often meets a screen that is still changing.
        // One time in ten, loading gets up to a second to finish, and it doesn't matter if it
        // doesn't.
        player.Screen.StepUnseen(random.Next(12));
        if (random.Next(10) == 0)
            player.Screen.StepUntil(static () => !JinterUIManager.IsLoading(), seconds: 1);
    }

    private void Disturb(LobbyScreen player, Random random)
    {
        // Six of 150 numbers do something. Over 1000 actions that makes about 13 midnights, 7
        // starts, 7 changes of servers and 13 changes of clan.
        switch (random.Next(150))
        {
            case 0 or 1:
                lastActions.Enqueue("midnight");
                var now = clock.GetLocalNow().DateTime;
                clock.Move(now.Date.AddDays(1) - now);
                break;
            case 2:
                lastActions.Enqueue("another start");
                player.Start();
                break;
            case 3:
                lastActions.Enqueue("other servers");
                player.Screen.StepUntil(static () => !InitControl.IsDataComing); // a start that is cut off tells so, and ends the game
                player.StopServers();
                player.StartServers();
                // The line still leads to the servers that were stopped, so it is built again for
                // the new address.
                if (line is not null)
                    MoveAway(player);
                break;
            case 4 or 5:
                lastActions.Enqueue("the clan");
                ChangeClan(player.Servers);
                break;
        }
    }

    /// <summary>The leader throws the player out, or takes them in.</summary>
    private static void ChangeClan(LocalServers servers) => servers.Players.Transact(() =>
    {
        // Leaders are left alone, and so is a player whose account these servers don't know.
        if (servers.Players.FindByNickname(UserInfo.Instance.LocalUserData.NickName) is not { ClanClass: not ClanClass.Leader } account)
            return;

        if (account.ClanName.Length > 0)
            ClanRegister.Leave(account);
        else
            servers.Get<ClanRegister>().Join(servers.Get<ClanStore>().Pick(1)[0], account, ClanClass.Member);
        // Set in the same transaction as the change of clan, so both are saved together.
        account.NeedsLogin = true;
        servers.Players.Save(account);
    });

    private void Remember(Node button)
    {
        // Climbs to the nearest UIItem, which may be the button itself, to tell on which screen it
        // was. Without one, the entry names no screen.
        Node? screen = button;
        while (screen is not (null or UIItem))
            screen = screen.Parent;
        lastActions.Enqueue($"{button.GetType().Name} {button.Name} of {screen}");
        if (lastActions.Count > 12)
            lastActions.Dequeue();
    }
}
