/*
 * Counts down the seconds a clan dungeon stage allows: the limit is read from the stage's template
 * when the header is first shown, and each frame takes the elapsed seconds off it.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The header of the clan dungeon, where time counts instead of turns.</summary>
public sealed class ClanDungeonRoundInformation : RoundHeader
{
    private int limitTime;
    /// <summary>
    /// The time left is never below 0, so -1 differs from it and the first frame writes the text.
    /// </summary>
    private int shownTime = -1;

    protected override void OnFirstShown()
    {
        var stage = TemplateContainer<ClanDungeonStageTemplate>.Find(BattleManager.Instance.GameManager?.StageNo ?? -1);
        if (stage.IsInvalid())
            Log.Error($"There is no floor {BattleManager.Instance.GameManager?.StageNo}");
        limitTime = stage.SecondsToClear;
    }

    protected override void OnEveryFrame()
    {
        if (BattleManager.Instance.GameManager is not { GameMode: GameMode.PVEClanDungeon } game)
            return;

        var left = Math.Max(0, limitTime - game.GetCurrentGameElapsedSecond());
        if (left == shownTime)
            return;

        shownTime = left;
        SetTurnText(TimeControl.GetHMS(left));
    }
}
