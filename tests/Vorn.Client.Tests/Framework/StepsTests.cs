/*
 * Checks which steps a view leaves in the log while a player uses it. The test opens ProbeUI,
 * clicks its controls one after the other and compares the names in the lines marked [ProbeUI],
 * from Instantiate() to DisposeUI().
 */
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Framework;

public sealed class StepsTests : IDisposable
{
    private readonly ClientScreen client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_log_can_follow_the_player_from_screen_to_screen()
    {
        using var log = LogCapture.Start();
        var view = JinterUIManager.ShowPopup<ProbeUI>();
        view.Setup();
        client.Screen.StepSeconds(0.5);
        client.Screen.Click("Daily");
        client.Screen.Click("Weekly");
        client.Screen.Click("Gold");
        // The box was given no name to click by, so it is found by its type.
        client.Screen.Click(view.Descendants().OfType<ColourBox>().First());
        client.Screen.Click("Close");
        client.Screen.StepSeconds(0.5);

        // The second word of a line is the step: "[ProbeUI] Setup()" gives "Setup()".
        Assert.Equal(
            ["Instantiate()", "Setup()", "OnClickToday()", "OnClickWeekly()", "OnClickGold()", "OnClickColourBox()", "OnClickClose()", "DisposeUI()"],
            log.Lines.Where(static entry => entry.Line.StartsWith("[ProbeUI] ", StringComparison.Ordinal)).Select(static entry => entry.Line.Split(' ')[1]));
    }

    private sealed class ProbeUI : UIItem
    {
        private readonly Button daily = new Button().At(100, 100, 100, 50).Named("Daily");
        private readonly Button weekly = new Button().At(300, 100, 100, 50).Named("Weekly");
        private readonly Button close = new Button().At(500, 100, 100, 50).Named("Close");
        private readonly Toggle[] pages = [new Toggle().At(100, 300, 100, 50).Named("Skins"), new Toggle().At(300, 300, 100, 50).Named("Gold")];
        private readonly ColourBox ground = new ColourBox(default) { BlocksPointer = true }.At(100, 500, 100, 50);

        protected override Node Build() => new Node { daily, weekly, close, pages, ground }.Stretched();

        public void Setup()
        {
            // A named handler gives the step its name even through the wrapper, hence
            // OnClickToday() and not OnClickDaily(). The lambdas below have no such name, so the
            // control's counts, or its type where it has none: OnClickWeekly(),
            // OnClickColourBox().
            On(daily, SoundManager.WithClickLevel1(OnClickToday));
            On(weekly, static () => { });
            On(close, OnClickClose);
            On(ground, static () => { });
            var group = new ToggleGroup();
            foreach (var page in pages)
            {
                page.Group = group;
                On(page, static _ => { });
            }

            // Skins has to be on for the click on Gold to turn it off. The log must then show
            // OnClickGold() alone, with no step for Skins.
            pages[0].SetSilently(true); // a click on the other one turns it off
        }

        private static void OnClickToday()
        {
        }
    }
}
