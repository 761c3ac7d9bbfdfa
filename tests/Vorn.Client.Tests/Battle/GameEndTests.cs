/*
 * Checks that an arena win with more trophies than before announces the newly opened Giant set,
 * unless a won story stage has opened it already. GameEnd.Process takes in the server's result and
 * MainControl.ShowNotice then brings the news to the screen.
 */
using ClientDataContainer;
using Protocol.ClientAndGame;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client.Tests.Battle;

public sealed class GameEndTests
{
    /// <summary>Trophies open sets of items, and so do the story's stages. What is open already is no news.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void More_trophies_than_ever_tell_of_the_set_that_they_have_opened(bool hasWonFirstStage)
    {
        using var client = new ClientScreen();
        if (hasWonFirstStage)
            UserInfo.Instance.StageStars.Add(new StageStars { TemplateId = 1000 });
        var session = BattleManager.Instance;

        GameEnd.Process(new GCProtocol.EndGame(true, 1, 25, 0, 0, 0, 0, 0, [], GameMode.PVP, 0, 100, false), session.JoinGame("Ann"), session);
        MainControl.ShowNotice();
        client.Screen.StepSeconds(1);

        var news = StringsHelper.GetMessage(StringsHelper.Message.GotNewRaceSetEffect, StringsTemplate.GetRace(RaceType.Giant));
        // With stage 1000 among the stars the text must be missing, without it the text must be
        // shown.
        Assert.Equal(!hasWonFirstStage, client.Screen.Texts.Contains(news));
        session.LeaveJoinedGame();
    }
}
