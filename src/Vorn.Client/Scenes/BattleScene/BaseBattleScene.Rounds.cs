/*
 * Ends a battle and hands its outcome to the result scene. PopupEndBattle gathers the data into
 * BattleResultControl and BattleAssetData, then shows the end popup, whose callback loads the
 * result scene and closes the popup once that has opened. SetBattleResultEquipList and SetTeam
 * write through GetResults, which joins units and result entries by nickname, so they only reach
 * units that already have an entry.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>The end of a battle.</summary>
public abstract partial class BaseBattleScene
{
    private bool isEnd;

    protected void PopupEndBattle(bool win)
    {
        // The flag is set as the last step below, so once a battle has been closed in full,
        // another call does nothing.
        if (isEnd)
            return;

        Rounds.RefreshTopLayerScore();
        Hud.CloseAllPopup();
        ReleaseAllPopupResource();
        BattleAssetData.AddBattleData();
        SetBattleResultEquipList();
        SetTeam();
        BattleResultControl.StageNo = CurrentGame?.StageNo ?? -1;
        BattleResultControl.IsWin = win;

        var popup = OpenPopup<PopupBattleEnd>();
        // A missing game counts as PVP, because null matches the pattern too. For a clan dungeon
        // the value is replaced: a win or a timeout gives true, a defeat before the time is up
        // gives false.
        var isPvpMode = CurrentGame?.GameMode is null or GameMode.PVP;
        if (CurrentGame is { GameMode: GameMode.PVEClanDungeon } game)
        {
            BattleResultControl.BattleTime = game.GetSecondToEndGame();
            isPvpMode = game.IsBattleTimeOut() || win;
        }

        popup.Init(win, isPvpMode, () =>
        {
            Hud.Initialize();
            OpenResults(() =>
            {
                popup.Close();
                OnEndBattle();
            });
        });
        popup.Show();
        isEnd = true;
    }

    protected virtual void OpenResults(Action opened) => JinterSceneManager.LoadSceneAsync(SceneType.BattleResultScene, opened);

    protected void SetBattleResultEquipList()
    {
        foreach (var (unitData, result) in GetResults())
        {
            result.EquipSetList = BattleResultControl.GetSetEffectTexts(unitData.Unit);
            result.EquipList = [.. unitData.Unit.ItemInfo.GetItemDatasInInventory()];
        }
    }

    protected void SetTeam()
    {
        // A network game asks the session for the own nickname, any other the playing unit.
        var own = CurrentGame?.GetNetworkType() == GameContents.Battle.NetworkType.Network
            ? NetworkClientModule.Instance.GetNicknameInCurrentGameSession()
            : Session.Battle?.GetPlayingUnit()?.Nickname;
        foreach (var (unitData, result) in GetResults())
        {
            // Without a current game the side comes from the unit itself: whoever is no ally is
            // red.
            result.IsRedTeam = CurrentGame?.IsRedTeamPlayer(unitData.Unit.Nickname) ?? !unitData.Unit.IsAlly;
            if (unitData.Unit.Nickname == own)
                BattleAssetData.IsRedPlayer = result.IsRedTeam;
        }
    }

    private IEnumerable<(UnitData UnitData, BattleAssetData Result)> GetResults()
    {
        foreach (var unitData in Units.All)
        {
            if (BattleAssetData.ResultBattleDataDic.TryGetValue(unitData.Unit.Nickname, out var result))
                yield return (unitData, result);
        }
    }
}
