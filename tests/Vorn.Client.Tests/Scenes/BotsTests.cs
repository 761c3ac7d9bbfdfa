using Vorn.Client.Framework;
using Vorn.LocalServer.Games;

namespace Vorn.Client.Tests.Scenes;

public class BotsTests
{
    [Fact]
    public void Bots_are_watched_while_they_play()
    {
        using var client = new LobbyScreen(games: new LiveGameSettings { HeroPhase = TimeSpan.FromSeconds(1) });
        client.ExpectError(""); // they try everything, and are still playing when the servers stop
        JinterSceneManager.LoadScene(SceneType.DummyClientScene);
        client.Screen.Step(2);

        client.Screen.Click("StartTest");
        client.Screen.WaitUntil(() => client.Screen.Texts.Any(static text => text.StartsWith("Turn ", StringComparison.Ordinal) && text != "Turn 0"), "a battle", seconds: 60);

        client.SavePng("bots");
        client.Screen.Game.Quit(); // the bots leave; else they would look for the servers during the next tests
    }
}
