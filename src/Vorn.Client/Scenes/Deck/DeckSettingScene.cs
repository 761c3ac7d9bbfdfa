using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>Where the player arranges the decks and looks after the heroes.</summary>
[Scene(SceneType.DeckSettingScene)]
public sealed class DeckSettingScene : BaseScene
{
    private static readonly OpenScreen[] Panels =
    [
        OutGameTutorialControl.OutGameTutorialDeckUI, OutGameTutorialControl.OutGameTutorialCharacterUI, OutGameTutorialControl.OutGameTutorialChangeCharacterUI,
        OutGameTutorialControl.OutGameTutorialChangeSkillUI, SkinControl.SkinUI, DeckControl.CharacterUpgradePopup, DeckControl.SkillAdviceUI,
        DeckControl.CharacterDetailDataUI, DeckControl.DeckSettingUI,
    ];

    protected override void AwakeScene() => JinterSceneManager.SetCurrentScene(SceneType.DeckSettingScene);

    protected override void ShowScene()
    {
        DeckControl.DeckSettingUI.Current ??= DeckSettingUI.Instantiate();
        DeckControl.DeckSettingUI.Current!.Setup();
    }

    protected override void DestroyScene()
    {
        DeckControl.DeckIndexAsync();
        foreach (var panel in Panels)
            panel.Close();
    }
}
