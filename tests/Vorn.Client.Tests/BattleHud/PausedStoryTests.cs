/*
 * Plays a story battle from the lobby and checks that a choice of skills stays hidden for as long
 * as the player is being asked whether to leave. If the player then leaves, the choice must not
 * follow into the story scene.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.Tests.Scenes;

namespace Vorn.Client.Tests.BattleHud;

public sealed class PausedStoryTests
{
    [Fact]
    public void A_skill_to_choose_waits_for_the_answer_whether_to_leave_and_stays_behind()
    {
        using var player = new LobbyScreen();
        player.EnterLobby();
        var heroes = UserInfo.Instance.CharacterUpgradedDatas;
        (StoryProcessor.Instance.Character2, StoryProcessor.Instance.Character3) = (heroes[0], heroes[2]);
        StoryProcessor.Instance.StartStoryBattle(TemplateContainer<StagesTemplate>.Find(1024));
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle is { CurrentTurn: > 0 });

        player.Screen.Click("ExitStory");
        // Enough experience to make the game itself offer skills while the question is open.
        BattleManager.Instance.Battle!.GetPlayingUnit()!.IncreaseExp(1000);
        player.Screen.StepSeconds(8);
        // Open but not seen, even after eight seconds.
        Assert.Equal((true, false), (SceneBase.IsOpenPopup<PopupSkillLevelUp>(), SceneBase.IsAnyPopupSeen));

        player.Screen.Click("ConfirmButton");
        player.Screen.StepSeconds(1);
        Assert.Equal((SceneType.StoryScene, false), (JinterSceneManager.CurrentSceneType, SceneBase.IsOpenPopup<PopupSkillLevelUp>()));
    }
}
