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

        player.Screen.Click(dice);
        player.Screen.Click(dice);
        Assert.Equal(2, ReadyControl.GetDiceCount());

        player.Screen.StepSeconds(1);
        player.Screen.Click(dice);
        Assert.Equal(1, ReadyControl.GetDiceCount());
    }
}
