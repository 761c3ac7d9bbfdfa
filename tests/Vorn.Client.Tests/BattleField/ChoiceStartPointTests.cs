/*
 * Checks the panel on which players choose the column they start from. A Field supplies the units,
 * MakeGame puts the player's team on the blue or red side, and the panel is shown for a PVP round
 * or one against monsters. Clicks are judged by the UI events they leave in the shared
 * BattleManager, and changes of a teammate by the floor on which its node is found. The game must
 * be set before the panel is shown, and it is deleted at the end.
 */
using GameContents.Battle;
using GameContents.Battle.Party;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Tests.BattleField;

public sealed class ChoiceStartPointTests
{
    /// <summary>Floors count from the left; players know only "back" and "front".</summary>
    [Theory]
    [InlineData(false, true, new[] { 0, 1 }, 0, 1)]
    [InlineData(true, true, new[] { 3, 4 }, 4, 3)]
    [InlineData(true, false, new[] { 0, 1 }, 0, 1)] // against monsters everybody comes from the left
    public void Each_side_chooses_among_its_own_columns(bool isRed, bool isPvpRound, int[] open, int back, int front)
    {
        using var field = new Field(["Fighter", "Archer"]);
        var (player, teammate) = (field.Hero.Unit.Nickname, field.Allies[1].Unit.Nickname);
        BattleManager.Instance.SetGameManager(MakeGame([player, teammate], isRed));
        // Emptied so that the checks below see only events caused by clicks on this panel.
        BattleManager.Instance.ClearInvokedUiEvents();
        var panel = new ChoiceStartPoint();
        field.Screen.Game.Root.Add(panel);
        panel.AddUnit(field.Allies[1]);
        panel.Show(isPvpRound);
        var floors = panel.Children.OfType<ChoiceFloor>().ToArray();

        Assert.Equal(open, Enumerable.Range(0, floors.Length).Where(floor => !floors[floor].IsLock()));
        // The method returns the number of the floor, counted from the left: 4 for red at the
        // back, not 0.
        Assert.Equal(back, panel.GetPlayerInitialXOffset(player));

        // Floor 2 is the middle one and is locked in all three cases. Neither this click nor the
        // next may send an event.
        panel.OnButtonClick(floors[2]); // locked
        panel.OnButtonClick(floors[back]); // there already
        Assert.Empty(BattleManager.Instance.GetInvokedUiEvents());
        panel.OnButtonClick(floors[front]);
        var change = Assert.IsType<ChangedInitiaiXEvent>(Assert.Single(BattleManager.Instance.GetInvokedUiEvents()));
        // The event counts from the back of the own side, so the front is 1 for both teams,
        // although it is floor 1 for blue and floor 3 for red.
        Assert.Equal((player, 1), (change.Nickname, change.InitialXOffset));

        Assert.Equal([back], FloorsOfTeammate());
        // The offset is again counted from the back: for red, 1 moves the teammate from floor 4 to
        // floor 3.
        panel.ChangeInitX(teammate, 1);
        Assert.Equal([front], FloorsOfTeammate());
        // Somebody belongs to the other team and was not added to this panel, so the call must
        // change nothing and must not throw.
        panel.ChangeInitX("Somebody", 0);
        Assert.Equal([front], FloorsOfTeammate());
        field.Screen.Step(30);
        field.SavePng($"start-column-{(isRed ? "red" : "blue")}");
        BattleManager.Instance.DeleteGameManager();

        // Evaluated anew at each call, so it sees the floors as they are after the last change.
        IEnumerable<int> FloorsOfTeammate() => Enumerable.Range(0, floors.Length).Where(floor => floors[floor].Descendants().Any(node => node.Name == teammate));
    }

    private static GameManager MakeGame(string[] team, bool isRed)
    {
        var mine = new PartyMakingInfo(isRed ? Consts.TeamType.Red : Consts.TeamType.Blue, team.Select(static player => LocalPlayers.MakeComputer(player, 1001)));
        var others = new PartyMakingInfo(isRed ? Consts.TeamType.Blue : Consts.TeamType.Red, [LocalPlayers.MakeComputer("Somebody", 1003)]);
        // The blue party comes first, whichever of the two is the player's.
        return new GameManager(
            GameMode.PVP, 1, isRed ? others : mine, isRed ? mine : others, BattleManager.Instance.CreateUnitEventHandler, true, NetworkType.Local, -1, TimeProvider.System);
    }
}
