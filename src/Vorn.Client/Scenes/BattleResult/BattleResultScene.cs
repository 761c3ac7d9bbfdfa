/*
 * Runs the scene after a battle: waking stops the music and calls SetRank, showing creates the UI
 * and fills it through Setup, and destroying closes the UI before the result data is cleared.
 * Setup sorts by Rank, so SetRank has to come first.
 */
using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>Who did what in the game that has just ended.</summary>
[Scene(SceneType.BattleResultScene)]
public sealed class BattleResultScene : BaseScene
{
    private readonly OpenScreen<BattleResultSceneUI> battleResultSceneUI = new();

    protected override void AwakeScene()
    {
        SoundManager.Instance.MusicPlayer.StopBGM();
        JinterSceneManager.SetCurrentScene(SceneType.BattleResultScene);
        BattleResultControl.SetRank();
    }

    protected override void ShowScene()
    {
        battleResultSceneUI.Current = BattleResultSceneUI.Instantiate();
        battleResultSceneUI.Current.Setup();
    }

    protected override void DestroyScene()
    {
        battleResultSceneUI.Close();
        BattleAssetData.ResultBattleDataClear();
    }
}
