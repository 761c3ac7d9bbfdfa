/*
 * Covers what happens when the last life of a campaign run is lost: the offer to revive the team
 * for gems, its refusal, and the loss of the stage. LoseLastLife brings the game to that point and
 * lets each test set the gems just before. One test makes the server refuse and then stops it, and
 * the question has to come back each time; the other has too few gems from the start.
 */
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine.Input;

namespace Vorn.Client.Tests.Scenes.Campaign;

public sealed class RevivalTests : IDisposable
{
    private const int Stage = 1024;

    private static readonly string Question = $"No lives left. Revive your team for {Consts.StoryReviveGem} gems?";

    private readonly LobbyScreen player = new();

    public void Dispose() => player.Dispose();

    /// <param name="setGems">Called before the player hears that the last life is gone.</param>
    private void LoseLastLife(Action setGems)
    {
        player.EnterLobby();
        var heroes = UserInfo.Instance.CharacterUpgradedDatas;
        (StoryProcessor.Instance.Character2, StoryProcessor.Instance.Character3) = (heroes[0], heroes[2]);
        StoryProcessor.Instance.StartStoryBattle(TemplateContainer<StagesTemplate>.Find(Stage));
        var game = BattleManager.Instance.GameManager!;
        // One life is left over, so that the next battle lost on time is the last.
        while (game.GetCurrentLifes() > 1)
            game.DecreaseCurrentLifeOrChances();
        setGems();
        // Battles are run out of time until the popup shows. The check for a playing battle with a
        // turn begun skips the moments in which there is none to lose.
        while (player.Find<PopupConfirmAlert>() is null)
        {
            player.Screen.StepUnseen(10);
            if (BattleManager.Instance.Battle is { State: BattleState.Playing, CurrentTurn: > 0 })
                game.TimeOutBattles();
        }

        // The popup needs a moment to open before it is read or clicked.
        player.Screen.StepSeconds(0.6);
    }

    [Fact]
    public void Whoever_cannot_be_revived_reads_why_and_is_asked_again()
    {
        LoseLastLife(() =>
        {
            // Spends on the server until less than one revival is left: at a price of 10, 25 gems
            // would go in two purchases and leave 5. The client still believes in the old amount,
            // so it asks the question and only the server refuses. The count is kept in a local
            // variable for that reason.
            for (var gems = UserInfo.Instance.UserResourceData.Cash; gems >= Consts.StoryReviveGem; gems -= Consts.StoryReviveGem)
                player.Ask(new ReviveStoryByGem(Stage, 0)); // in another window
        });
        player.SavePng("campaign/revival");
        player.Screen.Click(new Vector2(40, 300)); // beside it, and that is no answer
        player.Screen.Click(new Vector2(640, 250));
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        // Neither clicks beside the buttons nor Escape may close the question, as the run can't go
        // on without an answer.
        Assert.Contains(Question, player.Screen.Texts);

        player.Screen.Click("ConfirmButton");
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains("Not enough gems."));
        player.Screen.StepSeconds(0.5);
        player.SavePng("campaign/not-revived");
        player.Screen.Click("OK");
        player.Screen.StepSeconds(0.5);

        Assert.Contains(Question, player.Screen.Texts);
        // With the servers gone, the same button now fails for another reason, and the question
        // must survive that too.
        player.StopServers();
        player.Screen.Click("ConfirmButton");
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains("The server can't be reached. Please check your network."));
        player.Screen.Click("OK");
        player.Screen.StepSeconds(0.5);
        Assert.Contains(Question, player.Screen.Texts);
    }

    [Fact]
    public void Whoever_has_too_few_gems_hears_of_the_revival_before_the_stage_is_lost()
    {
        // Here the client itself knows of the 8 gems, so another text appears in place of the
        // question, and confirming it gives the stage up.
        LoseLastLife(static () => UserInfo.Instance.UserResourceData.Cash = 8);
        player.SavePng("campaign/too-few-gems");
        Assert.Contains($"No lives left. A revival costs {Consts.StoryReviveGem} gems, and you have 8.", player.Screen.Texts);
        player.Screen.Click("ConfirmButton");
        player.Screen.StepSeconds(0.8);
        player.SavePng("campaign/stage-lost");
        Assert.Contains("Stage lost", player.Screen.Texts);
    }
}
