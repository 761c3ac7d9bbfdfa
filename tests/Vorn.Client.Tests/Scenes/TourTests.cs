/*
 * Walks through the client without a fixed route. The loop lets the screen settle, has Look
 * collect pictures and faults, and clicks the first thing whose KeyOf is new; when nothing is new,
 * it goes back with Escape until the game asks whether to quit. Faults are gathered on the way and
 * asserted only after the walk, so one bad text doesn't hide the screens behind it.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes;

/// <summary>
/// Clicks everything that can be reached from the lobby, in each language, and reads what is on the screen. New screens are found
/// by themselves; their pictures lie in artifacts/tour.
/// </summary>
public sealed class TourTests
{
    /// <summary>
    /// A bound for a walk that never comes to its end, for instance when keys keep changing. The
    /// last assertion then fails and tells where it stood.
    /// </summary>
    private const int MostClicks = 1500;

    /// <summary>
    /// The test framework makes a new instance for each language, so each walk begins with empty
    /// sets.
    /// </summary>
    private readonly HashSet<string> clicked = [];
    private readonly HashSet<Type> seen = [];
    private readonly SortedSet<string> faults = [];

    [Theory]
    [InlineData("English")]
    [InlineData("Korean")]
    [InlineData("Japanese")]
    [InlineData("ChineseSimplified")]
    [InlineData("ChineseTraditional")]
    public void Every_text_can_be_read(string language)
    {
        using var player = new LobbyScreen(language, AccountAdminLevel.Administrator);
        player.EnterLobby();
        // Stages 1000 to 1007 are cleared and money is given before the start, so that the login
        // brings a client with more to open.
        foreach (var stage in Enumerable.Range(1000, 8))
            player.ClearStage(stage);
        player.Ask(new CreateCashByAdmin(100_000));
        player.Ask(new CreateGoldByAdmin(1_000_000));
        player.Start();
        player.WaitFor<MainSceneUI>();

        for (var clicks = 0; clicks < MostClicks; clicks++)
        {
            player.Screen.StepUntil(static () => !JinterUIManager.IsLoading());
            player.Screen.StepUnseen(60);
            Look(player, language);
            if (IsAskedToQuit(player))
                break;
            // The sort is stable: the reversed order stays, but Back and Close move to the end, so
            // a screen is used up before it is left.
            var ways = player.Screen.Clickables.Where(static node => node is not Dim).Reverse().OrderBy(static node => node.Name is "Back" or "Close");
            // Add has a side effect, yet FirstOrDefault stops at the first new key, so only the
            // node that is clicked gets marked.
            if (ways.FirstOrDefault(node => clicked.Add(KeyOf(node))) is { } next)
            {
                Console.WriteLine("CLICK " + KeyOf(next));
                player.Screen.ClickUnseen(next);
            }
            else
                player.Screen.Press(Key.Escape);
        }

        Console.WriteLine("SEEN " + string.Join(' ', seen.Select(static type => type.Name)));
        Console.WriteLine("UNSEEN " + string.Join(' ', typeof(UIItem).Assembly.GetTypes().Where(type => type.IsDefined(typeof(ViewAttribute), inherit: false) && !seen.Contains(type)).Select(static type => type.Name)));
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.True(IsAskedToQuit(player), "There is no way out of " + string.Join(" | ", player.Screen.Texts));
    }

    private static bool IsAskedToQuit(LobbyScreen player) => player.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.QuitGame));

    /// <summary>Rows of a list do the same, and so do questions that ask the same.</summary>
    private static string KeyOf(Node clickable)
    {
        Node? owner = clickable;
        // Climbs to the nearest node of a type from the client itself; buttons and labels of the
        // engine are no owners.
        while (owner is not null && owner.GetType().Assembly != typeof(UIItem).Assembly)
            owner = owner.Parent;
        if (owner is null)
            return "";

        // The place is the number of buttons and toggles before it within the owner, so the same
        // button in each row of a list has the same place.
        var place = owner.Descendants().TakeWhile(node => node != clickable).Count(static node => node is Button or Toggle);
        var said = owner is Confirm or Alert ? owner : clickable;
        // Only letters count, up to 40, so "Buy 3" and "Buy 5" are the same. A question is known
        // by its whole text, since its buttons say the same everywhere.
        var text = string.Concat(said.Descendants().OfType<Label>().SelectMany(static label => label.Text.Where(char.IsLetter)).Take(40));
        return $"{owner.GetType().FullName} {place} {(clickable is Button || said == owner ? text : "")}";
    }

    private void Look(LobbyScreen player, string language)
    {
        foreach (var view in player.Screen.Game.Root.Descendants().OfType<View>().Where(static view => view.ActiveInTree && view.GetType().IsDefined(typeof(ViewAttribute), inherit: false)))
        {
            // A picture is taken the first time a type is seen, but texts are searched at each
            // look, as a known screen may show new ones.
            if (seen.Add(view.GetType()))
                player.SavePng($"../tour/{view.GetType().Name}-{language}");
        }

        faults.UnionWith(TextFaults.Find(player.Screen));
    }
}
