/*
 * Walks the client's lobby by machine and gathers complaints about its texts. Enter prepares an
 * account whose name and riches put long texts on the screen, then Walk alternates between Look,
 * which collects faults and pictures, and one click or key press, until the tour reports that it
 * is over. The fields are shared by these steps: tour picks the next thing to click, seen holds
 * the view types already pictured, and faults gathers messages that the tests assert to be empty
 * only at the end. A separate test feeds TextFaults a screen with known mistakes, to show that the
 * search finds them.
 */
using Protocol.GameWebAndClient;
using Runner;
using Vorn.Client.Framework;
using Vorn.Client.Tests;
using Vorn.Client.Tests.Scenes;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Text;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client.JourneyTests;

/// <summary>
/// Clicks everything that can be reached from the first start on, in each language, and reads what is on the screen. New screens
/// are found by themselves; their pictures lie in artifacts/tour.
/// </summary>
public sealed class TourTests
{
    /// <summary>
    /// Bounds the turns of the loop in Walk, so presses of Escape use it up as well as clicks.
    /// </summary>
    private const int MostClicks = 1500;
    /// <summary>
    /// The eighth Escape in a row without anything new to click fails the walk; seven are allowed.
    /// </summary>
    private const int MostKeys = 8;

    /// <summary>A click in the chat joins the party of somebody who would soon begin to play.</summary>
    private static readonly TimeSpan NoGames = TimeSpan.FromHours(1);

    /// <summary>There is none that takes more room.</summary>
    private static readonly string WidestName = new('龍', Consts.MaxNicknameLength);

    /// <summary>
    /// xUnit makes a new instance for each test and each language, so these three start empty every
    /// time and last for all walks within one test.
    /// </summary>
    private readonly Tour tour = new();
    private readonly HashSet<Type> seen = [];
    private readonly SortedSet<string> faults = [];

    [Theory]
    [ClassData(typeof(Languages))]
    public void Every_text_can_be_read(string language)
    {
        using var player = new LobbyScreen(language, AccountAdminLevel.Administrator, matchWait: NoGames, warRound: 0);
        Enter(player, language);
        Walk(player, language);
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Screens are used again, and so might their texts be.</summary>
    [Fact]
    public void Another_language_reaches_every_screen_that_was_open_before()
    {
        using var player = new LobbyScreen("English", AccountAdminLevel.Administrator, matchWait: NoGames);
        Enter(player, "English");
        Walk(player, "English");
        // Only the tour begins anew. What seen and faults hold is kept, so the second walk takes
        // pictures only of views the first did not meet, and the assertion at the end covers both
        // languages.
        tour.BeginAgain();
        ApplicationManager.KeepLanguage(LanguageType.Korean);
        player.Start();
        player.WaitFor<MainSceneUI>();
        Walk(player, "Korean");
        faults.RemoveWhere(static fault => fault.EndsWith(nameof(MailUIItem), StringComparison.Ordinal)); // a letter stays as it was written
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private void Enter(LobbyScreen player, string language)
    {
        // Look is handed in as a callback, so the screens on the way to the lobby are read too and
        // not only those that Walk reaches.
        player.EnterLobby(() => Look(player, language));
        player.OpenDoors();
        player.JoinClan();
        player.Ask(new ChangeNickname(WidestName));
        player.Ask(new CreateCashByAdmin(100_000));
        player.Ask(new CreateGoldByAdmin(1_000_000));
        player.Start();
        player.WaitFor<MainSceneUI>();
    }

    /// <summary>
    /// Each turn looks before it acts, so the screen left by the last click is still read when the
    /// tour is over. Escape is pressed only when the tour finds nothing more to click here, and a
    /// click sets the count of presses back to zero.
    /// </summary>
    private void Walk(LobbyScreen player, string language)
    {
        var keys = 0;
        for (var clicks = 0; clicks < MostClicks; clicks++)
        {
            Look(player, language);
            if (Tour.IsOver(player.Screen.Reader))
                return;

            if (tour.FindNext(player.Screen.Reader) is { } next)
            {
                player.Screen.ClickUnseen(next);
                keys = 0;
            }
            else
            {
                player.Screen.Press(Key.Escape);
                Assert.True(++keys < MostKeys, "There is no way out of " + string.Join(" | ", player.Screen.Texts));
            }
        }
    }

    [Fact]
    public void What_can_not_be_read_is_noticed()
    {
        using var client = new ClientScreen();
        client.Screen.Game.Root.Add([
            new Label(null, "far too long for its little box").At(100, 100, 60, 24), new Label(null, "here").At(400, 100), new Label(null, "there").At(410, 105),
            new Label(null, "outside").At(1240, 300), new Label(null, "won {0}").At(600, 400), new Label(null, "hidden").At(800, 400),
            new ColourBox(new(0, 0, 0)).At(790, 390, 200, 100),
        ]);
        client.Screen.Step();
        // Only the first five characters are compared, and they are sorted, so the order of
        // discovery does not matter. The lists must match exactly: a fifth fault would fail the
        // test as surely as a missing one.
        Assert.Equal(["cut: ", "not f", "on to", "over "], TextFaults.Find(client.Screen).Select(static fault => fault[..5]).Order());

        // The labels stay as they are; with the script alone changed, a plain "here" becomes a
        // fault.
        Fonts.Script = Script.Korean;
        Assert.Contains(TextFaults.Find(client.Screen), static fault => fault.StartsWith("still in English: \"here\"", StringComparison.Ordinal));
    }

    /// <summary>The lobby shows only the beginning of what somebody has said.</summary>
    private static bool IsCutOnPurpose(string fault) => fault.StartsWith("cut", StringComparison.Ordinal) && fault.EndsWith(nameof(MainChatUI), StringComparison.Ordinal);

    /// <summary>
    /// Faults end with the name of the view they were found in, which is what these filters go by.
    /// </summary>
    private static bool IsForDevelopers(string fault) => fault.EndsWith(nameof(AdminPage), StringComparison.Ordinal) || fault.EndsWith(nameof(OldDecksUI), StringComparison.Ordinal);

    private void Look(LobbyScreen player, string language)
    {
        player.Screen.StepUntil(static () => !JinterUIManager.IsLoading());
        player.Screen.StepUnseen(60);
        // The attribute must stand on the type itself, since inherited ones do not count.
        foreach (var view in player.Screen.Game.Root.Descendants().OfType<View>().Where(static view => view.ActiveInTree && view.GetType().IsDefined(typeof(ViewAttribute), inherit: false)))
        {
            if (seen.Add(view.GetType()))
                player.SavePng($"../tour/{view.GetType().Name}-{language}");
        }

        faults.UnionWith(TextFaults.Find(player.Screen).Where(static fault => !IsCutOnPurpose(fault) && !IsForDevelopers(fault)));
    }
}
