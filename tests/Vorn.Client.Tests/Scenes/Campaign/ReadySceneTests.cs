/*
 * Covers the dice on the screen where a campaign team is put together: a double click may cost
 * only one die, and the first click on a die has to count even while the explanation is open. Both
 * tests clear the early stages, start the client again and choose the stage through static fields
 * before the scene is loaded, because the scene reads them.
 */
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Tests.Scenes.Campaign;

public sealed class ReadySceneTests
{
    [Fact]
    public void A_double_click_throws_one_die()
    {
        using var player = new LobbyScreen();
        player.EnterLobby();
        player.ClearStage(1000); // before that, the book speaks
        player.Start();
        player.WaitFor<MainSceneUI>();
        UserInfo.Instance.UserResourceData.DiceCount = 3;
        StoryControl.FirstStageId = 1000;
        ReadyControl.SelectStageLevel = 3;
        JinterSceneManager.LoadScene(SceneType.ReadyScene);
        var dice = player.WaitFor<ReadySceneUI>().Descendants().OfType<ParticipationCharacterInfoData>().ElementAt(1).Button;

        // No time passes between the two clicks, so only the first may count: 3 dice become 2, not
        // 1.
        player.Screen.Click(dice);
        player.Screen.Click(dice);
        Assert.Equal(2, ReadyControl.GetDiceCount());

        // After a second the same button takes clicks again, and 2 dice become 1.
        player.Screen.StepSeconds(1);
        player.Screen.Click(dice);
        Assert.Equal(1, ReadyControl.GetDiceCount());
    }

    [Fact]
    public void Whoever_meets_the_dice_first_rolls_them_with_the_first_click()
    {
        using var player = new LobbyScreen();
        player.EnterLobby();
        player.ClearStage(1000);
        player.ClearStage(1001);
        player.Start();
        player.WaitFor<MainSceneUI>();
        StoryControl.FirstStageId = 1000;
        ReadyControl.SelectStageLevel = 2;
        JinterSceneManager.LoadScene(SceneType.ReadyScene);
        var places = player.WaitFor<ReadySceneUI>().Descendants().OfType<ParticipationCharacterInfoData>().ToList();
        player.Screen.StepSeconds(1);
        player.SavePng("campaign/first-dice");
        Assert.True(JinterUIManager.IsExplaining);

        player.Screen.Click(places[2].Button.ToWorld(places[2].Button.Size / 2)); // the finger points at the other one
        Assert.False(JinterUIManager.IsExplaining);
        // -1 marks an empty place. Any other value shows that the click both closed the
        // explanation and rolled a hero.
        Assert.NotEqual(-1, ReadyControl.GetParticipationCharacters()[2]);
    }
}
