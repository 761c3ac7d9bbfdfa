using Protocol.GameWebAndClient;
using Runner;
using Vorn.Client.Framework;
using Vorn.Client.Tests.Scenes;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Input;

namespace Vorn.Client.JourneyTests;

/// <summary>An impatient player: clicks anywhere, several times, while screens come and go and the servers have not answered yet.</summary>
public sealed class RandomClicksTests
{
    private const int Actions = 1000;

    private readonly Queue<string> lastActions = [];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Nothing_breaks_under_hasty_clicks(int seed)
    {
        using var player = new LobbyScreen("English", AccountAdminLevel.Administrator);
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
