/*
 * Opens popups over the battle, closes them by click, key or call, and checks in what order they
 * go and where the dimming node then lies. Open gives every popup a callback that writes its name
 * and result to the closed list, so that list is the record of what closed and when. The tests
 * compare it with sibling indexes, where a higher one lies further in front.
 */
using System.Numerics;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;
using static Vorn.Client.Scenes.BattleScene.Hud.PopupConfirmAlert;

namespace Vorn.Client.Tests.BattleHud;

public sealed class PopupStackTests : IDisposable
{
    private readonly ArenaGame game = new();
    private readonly List<string> closed = [];

    /// <summary>
    /// Looked up at each use, because its place among the siblings changes. Single needs exactly
    /// one such node, also while it is inactive.
    /// </summary>
    private Node Dim => game.Hud.PopupCanvas.Children.Single(static node => node.Name == "popup background");

    public void Dispose() => game.Dispose();

    private PopupConfirmAlert Open(string name, bool isAside = false)
    {
        UIManager.ShowConfirmAlert(name, name, PopupType.YesOrNo, alert => closed.Add($"{name} {alert.GetPopupResult()}"), isAside);
        game.Screen.StepUnseen(30);
        return game.Hud.PopupCanvas.Children.OfType<PopupConfirmAlert>().Last();
    }

    private void ClickBeside()
    {
        game.Screen.Click(new Vector2(4, 400));
        game.Screen.StepUnseen(2);
    }

    [Fact]
    public void A_click_beside_closes_one_after_the_other()
    {
        var first = Open("1");
        Open("2");

        ClickBeside();
        Assert.Equal(["2 No"], closed);
        // The dark now lies over "1", so the next click on that popup hits the dark instead. One
        // opened with isAside leaves it below.
        Assert.True(Dim.Active && Dim.SiblingIndex > first.SiblingIndex);

        game.Screen.Click(first); // in the dark, so this is beside it too
        Assert.Equal(["2 No", "1 No"], closed);
        Assert.False(Dim.Active || UIManager.HasAnyPopup());
    }

    /// <summary>As the panel with which a deck gets its items: a click beside it would lose them all.</summary>
    [Fact]
    public void What_wants_an_answer_still_does_when_something_over_it_has_closed()
    {
        var panel = Open("1");
        panel.DisableClickClose();
        Open("2");

        ClickBeside();
        game.Screen.StepSeconds(0.5);
        ClickBeside();

        // True although nothing closes: the list stays at "2 No" and the panel stays active.
        Assert.True(UIManager.ClosePopupByKey()); // it keeps the key from the battle
        Assert.Equal(["2 No"], closed);
        Assert.True(panel.ActiveInTree);
    }

    [Fact]
    public void After_a_closer_look_the_player_goes_on_below()
    {
        var first = Open("1");
        Open("2", isAside: true);

        ClickBeside();

        Assert.True(Dim.Active && Dim.SiblingIndex < first.SiblingIndex);
    }

    [Fact]
    public void An_older_popup_can_go_before_a_newer_one()
    {
        var first = Open("1");
        var second = Open("2");

        UIManager.ClosePopup(first);
        Assert.True(Dim.Active && Dim.SiblingIndex < second.SiblingIndex);

        // A second call for the same popup must add no second "1 No" to the list.
        UIManager.ClosePopup(first); // is gone already
        UIManager.ClosePopup(second);
        Assert.Equal(["1 No", "2 No"], closed);
        Assert.False(Dim.Active || UIManager.HasAnyPopup());
    }

    [Fact]
    public void All_close_from_the_newest_to_the_oldest()
    {
        Open("1");
        var second = Open("2");
        Open("3");
        // Destroyed without being closed, so its callback never runs and "2" is missing from the
        // list below. Closing all has to get past it.
        second.Destroy();

        UIManager.CloseAllPopup();

        Assert.Equal(["3 No", "1 No"], closed);
        Assert.False(Dim.Active || UIManager.HasAnyPopup());
    }

    /// <summary>As the same panel. What the heroes gain meanwhile is told at once.</summary>
    [Fact]
    public void What_stands_beside_the_battle_hides_nothing_of_it()
    {
        // Only "1" loses its background. "2" covers the field for as long as it is open, and then
        // the exemption of "1" counts again.
        UIManager.SetDisablePopupBackground(Open("1"));
        Assert.False(UIManager.IsFieldCovered);
        Open("2");
        Assert.True(UIManager.IsFieldCovered);
        ClickBeside();
        Assert.False(UIManager.IsFieldCovered);
    }

    [Fact]
    public void Nothing_waits_in_the_next_round()
    {
        Open("1");
        JinterSceneManager.LoadScene(SceneType.BattleScene);
        game.Screen.StepUnseen(2);

        Assert.False(Dim.Active || UIManager.HasAnyPopup());
    }
}
