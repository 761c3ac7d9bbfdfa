/*
 * Plays one campaign stage as a player would: from the lobby over the map and the preparation
 * screen into battle, through its rounds, and back to the map. The test method walks the screens
 * in order and hands over to Play, which steps the game and answers whatever popup or button shows
 * up until the end popup has been clicked away. Pictures are saved on the way.
 */
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Hud;

namespace Vorn.Client.Tests.Scenes.Campaign;

public sealed class CampaignTests : IDisposable
{
    private readonly LobbyScreen player = new();

    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => player.Dispose();

    [Fact]
    public void From_the_lobby_through_a_stage_and_back()
    {
        player.EnterLobby();
        player.Screen.Click("Campaign");
        player.WaitFor<StorySceneUI>();
        player.Screen.StepSeconds(1);
        player.SavePng("campaign/map");
        player.Screen.Click("Stage1");
        player.WaitFor<ReadySceneUI>();
        player.Screen.StepSeconds(1);
        player.SavePng("campaign/ready-1");
        player.Screen.Click(new System.Numerics.Vector2(640, 300));
        player.Screen.StepSeconds(0.5);
        player.SavePng("campaign/ready-2");
        player.Screen.Click(new System.Numerics.Vector2(640, 300));
        player.Screen.StepSeconds(0.5);
        player.SavePng("campaign/ready-3");
        player.Screen.Click("StartGame");
        // The click only starts the loading. Play looks for popups of the battle, so it begins
        // once there is one.
        player.Screen.WaitUntil(() => BattleManager.Instance.Battle is not null);
        player.Screen.StepSeconds(3);
        player.SavePng("campaign/battle");
        Play();
        player.WaitFor<StorySceneUI>();
        player.Screen.StepSeconds(2);
        player.SavePng("campaign/after");
    }

    private void Play()
    {
        var n = 0;
        // 60 * 600 makes 36,000 passes. They bound the loop, so a battle that hangs ends in the
        // exception below and not in an endless run.
        for (var i = 0; i < 60 * 600; i++)
        {
            player.Screen.StepUnseen();
            if (SceneBase.IsOpenPopup<PopupBattleEnd>())
            {
                player.Screen.StepSeconds(1);
                player.SavePng("campaign/end");
                player.Screen.Click(new System.Numerics.Vector2(640, 300));
                return;
            }

            if (SceneBase.IsOpenPopup<PopupSkillLevelUp>())
            {
                player.Screen.StepSeconds(0.5);
                player.Screen.Click(new System.Numerics.Vector2(640, 300));
                player.Screen.StepUnseen(120); // until it has gone: the next click would open a fighter
            }

            if (player.Screen.Find("Ready") is { } ready)
            {
                player.Screen.StepSeconds(0.5);
                // The counter gives each pause between rounds a picture of its own: next-0, next-1
                // and so on.
                player.SavePng("campaign/next-" + n++);
                player.Screen.Click(ready);
            }

            if (player.Screen.Find("ConfirmButton") is { } confirm)
                player.Screen.Click(confirm);
        }

        // The texts on the screen tell what the game was waiting for when the passes ran out.
        throw new TimeoutException(string.Join(" | ", player.Screen.Texts));
    }
}
