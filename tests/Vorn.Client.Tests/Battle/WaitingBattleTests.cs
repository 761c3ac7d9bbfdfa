/*
 * Checks what the waiting scene tells a player whose game cannot go on. The test joins a game
 * without a connection, loads the scene and reads the texts on the screen, once with the game
 * ended and once without.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client.Tests.Battle;

public sealed class WaitingBattleTests
{
    /// <summary>There is no connection in this test, and a finished game matters more.</summary>
    [Theory]
    [InlineData(false, StringsHelper.Message.Disconnect)]
    [InlineData(true, StringsHelper.Message.GameYouWereDoingIsEnded)]
    public void Who_waits_in_vain_is_told_why_once(bool hasGameEnded, StringsHelper.Message reason)
    {
        using var client = new ClientScreen();
        // Set before the scene is loaded, so that the scene finds the ended game from its first
        // frame.
        BattleManager.Instance.JoinGame("Ann").ReceivedEndGame = hasGameEnded;

        JinterSceneManager.LoadScene(SceneType.WaitingBattleScene);
        // Two seconds give a repeated message time to appear, which the count of exactly one would
        // reveal.
        client.Screen.StepSeconds(2);

        Assert.Equal(1, client.Screen.Texts.Count(text => text == StringsHelper.GetMessage(reason)));
        Assert.Contains("round 1", client.Screen.Texts.Last(static text => text.Contains("round", StringComparison.OrdinalIgnoreCase)), StringComparison.OrdinalIgnoreCase);
        client.SavePng("battle/waiting");
        BattleManager.Instance.LeaveJoinedGame();
    }
}
