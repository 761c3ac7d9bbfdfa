using Protocol.GameWebAndClient;
using Runner;
using Vorn.Client.Framework;
using Vorn.Client.Tests.Scenes;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Input;

namespace Vorn.Client.JourneyTests;

/// <summary>
/// An impatient player: clicks anywhere, several times, while screens come and go and the servers have not answered yet. Days end
/// meanwhile, the game is started again, and other servers take over.
/// </summary>
public sealed class RandomClicksTests
{
    private const int Actions = 1000;

    private readonly Queue<string> lastActions = [];
    private readonly MovedClock clock = new();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Nothing_breaks_under_hasty_clicks(int seed)
    {
        using var player = new LobbyScreen("English", AccountAdminLevel.Administrator, clock: clock);
        player.EnterLobby();
        foreach (var stage in Enumerable.Range(1000, 8))
            player.ClearStage(stage);
        player.JoinClan();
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
                throw new InvalidOperationException($"{error.Message} The last clicks were on: {string.Join(", ", lastActions)}", error);
            }
        }
    }

    private void Act(LobbyScreen player, Random random)
    {
        var buttons = player.Screen.Clickables.Where(static node => !Tour.BreaksOff(node)).ToList();
        if (buttons.Count == 0 || random.Next(6) == 0 || player.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.QuitGame)))
        {
            player.Screen.Press(Key.Escape);
        }
        else
        {
            var button = buttons[random.Next(buttons.Count)];
            Remember(button);
            for (var clicks = random.Next(1, 4); clicks > 0 && button.ActiveInTree; clicks--)
                player.Screen.ClickUnseen(button);
        }

        player.Screen.StepUnseen(random.Next(12));
        if (random.Next(10) == 0)
            player.Screen.StepUntil(static () => !JinterUIManager.IsLoading(), seconds: 1);
    }

    private void Disturb(LobbyScreen player, Random random)
    {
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
                break;
        }
    }

    private void Remember(Node button)
    {
        Node? screen = button;
        while (screen is not (null or UIItem))
            screen = screen.Parent;
        lastActions.Enqueue($"{button.GetType().Name} {button.Name} of {screen}");
        if (lastActions.Count > 12)
            lastActions.Dequeue();
    }
}
