/*
 * Shows the deck editor, making its screen only if there is none yet, and on leaving asks the
 * servers to save the open page, as changes of heroes are saved one by one before.
 */
using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>Where the player arranges the decks and looks after the heroes.</summary>
[Scene(SceneType.DeckSettingScene)]
public sealed class DeckSettingScene : BaseScene
{
    protected override void AwakeScene() => JinterSceneManager.SetCurrentScene(SceneType.DeckSettingScene);

    protected override void ShowScene()
    {
        DeckControl.DeckSettingUI.Current ??= DeckSettingUI.Instantiate();
        DeckControl.DeckSettingUI.Current!.Setup();
    }

    protected override void DestroyScene()
    {
        DeckControl.DeckIndexAsync();
        DeckControl.CharacterUpgradePopup.Close();
    }
}
