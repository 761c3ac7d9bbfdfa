/*
 * Opens the ready screen, making it only if none is there; Init must come before Setup, which
 * reads the stage and party it prepares.
 */
using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>Between the map and a stage.</summary>
[Scene(SceneType.ReadyScene)]
public sealed class ReadyScene : BaseScene
{
    protected override void AwakeScene() => JinterSceneManager.SetCurrentScene(SceneType.ReadyScene);

    protected override void ShowScene()
    {
        ReadyControl.ReadySceneUI.Current ??= ReadySceneUI.Instantiate();
        ReadyControl.Init();
        ReadyControl.ReadySceneUI.Current!.Setup();
    }
}
