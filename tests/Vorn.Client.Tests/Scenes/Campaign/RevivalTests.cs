using ClientDataContainer;
using GameContents.Battle;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Hud;

namespace Vorn.Client.Tests.Scenes.Campaign;

public sealed class RevivalTests
{
    [Fact]
    public void Whoever_cannot_be_revived_reads_why_and_is_asked_again()
    {
        const int Stage = 1024;
        using var player = new LobbyScreen();
        player.EnterLobby();
        var heroes = UserInfo.Instance.CharacterUpgradedDatas;
        (StoryProcessor.Instance.Character2, StoryProcessor.Instance.Character3) = (heroes[0], heroes[2]);
        StoryProcessor.Instance.StartStoryBattle(TemplateContainer<StagesTemplate>.Find(Stage));
        var game = BattleManager.Instance.GameManager!;
        while (game.GetCurrentLifes() > 1)
            game.DecreaseCurrentLifeOrChances();
        for (var gems = UserInfo.Instance.UserResourceData.Cash; gems >= Consts.StoryReviveGem; gems -= Consts.StoryReviveGem)
            player.Ask(new ReviveStoryByGem(Stage, 0)); // in another window

        while (player.Find<PopupConfirmAlert>() is null)
        {
            player.Screen.StepUnseen(10);
            if (BattleManager.Instance.Battle is { State: BattleState.Playing, CurrentTurn: > 0 })
                game.TimeOutBattles();
        }

        player.Screen.StepSeconds(0.3);
        player.Screen.Click("ConfirmButton");
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains("Not enough gems."));
        player.Screen.StepSeconds(0.5);
        player.SavePng("campaign/not-revived");
        player.Screen.Click("OK");
        player.Screen.StepSeconds(0.5);

        Assert.Contains($"No lives left. Revive your team for {Consts.StoryReviveGem} gems?", player.Screen.Texts);
        player.StopServers();
        player.Screen.Click("ConfirmButton");
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains("The server can't be reached. Please check your network."));
        player.Screen.Click("OK");
        player.Screen.StepSeconds(0.5);
        Assert.Contains($"No lives left. Revive your team for {Consts.StoryReviveGem} gems?", player.Screen.Texts);
    }
}
