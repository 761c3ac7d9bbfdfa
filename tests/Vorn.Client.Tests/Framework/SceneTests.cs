/*
 * Loads scenes in the place of others or adds them beside, and reads from the children of the root
 * which ones are there. Added scenes stay until the next load, which leaves only its own.
 */
using Vorn.Client.Framework;

namespace Vorn.Client.Tests.Framework;

public sealed class SceneTests
{
    [Fact]
    public void Scenes_beside_another_lie_over_it_until_the_next_one_is_loaded()
    {
        using var client = new ClientScreen();
        client.ExpectError("There is no scene SampleTeamScene");
        var told = 0;

        JinterSceneManager.LoadScene(SceneType.DummyClientScene);
        foreach (var scene in (SceneType[])[SceneType.WaitingBattleScene, SceneType.SampleTeamScene, SceneType.DummyClientScene])
            JinterSceneManager.AddSceneAsync(scene, () => told++);
        client.Screen.StepUnseen(3);
        // The missing scene calls back too, so three are told although only two were added.
        Assert.Equal((3, "DummyClientScene WaitingBattleScene DummyClientScene"), (told, Scenes()));

        JinterSceneManager.LoadScene(SceneType.WaitingBattleScene);
        client.Screen.StepUnseen(3);
        Assert.Equal("WaitingBattleScene", Scenes());

        string Scenes() => string.Join(' ', client.Screen.Game.Root.Children.OfType<BaseScene>().Select(static scene => scene.Name));
    }
}
