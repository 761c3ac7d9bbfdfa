/*
 * Wins a battle in the last round and in the one before it, and checks that the choice of a skill
 * opens only if another round follows.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Hud;

namespace Vorn.Client.Tests.Scenes.Campaign;

public sealed class LastBossTests
{
    /// <summary>
    /// Round 13 has to offer a skill, round 14 must not.
    /// </summary>
    private const int Last = 14;

    [Theory]
    [InlineData(Last - 1)]
    [InlineData(Last)]
    public void A_skill_is_offered_after_a_fight_only_while_others_follow(int round)
    {
        using var player = new LobbyScreen();
        player.EnterLobby();
        var heroes = UserInfo.Instance.CharacterUpgradedDatas;
        (StoryProcessor.Instance.Character2, StoryProcessor.Instance.Character3) = (heroes[0], heroes[2]);
        StoryProcessor.Instance.StartStoryBattle(TemplateContainer<StagesTemplate>.Find(1024));
        BattleManager.Instance.GameManager!.SetRound(round);
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle is { CurrentTurn: > 0 });

        BattleManager.Instance.Battle!.Win();
        // Enough experience is given in both cases, so that the round alone decides whether the
        // popup opens.
        BattleManager.Instance.Battle.GetPlayingUnit()!.IncreaseExp(1000);
        player.Screen.StepSeconds(1);

        Assert.Equal(round != Last, SceneBase.IsOpenPopup<PopupSkillLevelUp>());
    }
}
