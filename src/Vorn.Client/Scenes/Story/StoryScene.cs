using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>The map of the campaign.</summary>
[Scene(SceneType.StoryScene)]
public sealed class StoryScene : BaseScene
{
    /// <summary>The next stage counts for the quests of the new day.</summary>
    public override bool EndsWithDay => true;

    protected override void AwakeScene() => JinterSceneManager.SetCurrentScene(SceneType.StoryScene);

    protected override void ShowScene()
    {
        StoryControl.StorySceneUI.Current ??= StorySceneUI.Instantiate();
        StoryControl.StorySceneUI.Current!.Setup();
        StoryControl.SendClears();
        QuestControl.SendDeeds();
    }

    protected override void DestroyScene() => OneTimeLimitedGoodUI.UI.Close();
}
