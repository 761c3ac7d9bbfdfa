/*
 * Plays one round of a match between stored decks and moves on when it ends. The match in
 * Session.DeckMatch outlives the scene: while it isn't over, the battle scene is loaded again and
 * picks up the same match for its next round. After the last one the match is reported and its
 * result shown.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Hud;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>One of the two battles against a stored deck. Everybody fights with what they were given: the player only watches.</summary>
public sealed class OneRoundBattleScene : LocalBattleScene
{
    /// <summary>
    /// Must be set before the scene is made. Held here because the session's reference is cleared
    /// before the report and the result still need it.
    /// </summary>
    private readonly DeckMatch match = Session.DeckMatch!;

    protected override void PrepareRound()
    {
        match.StartBattle(Session);
        base.PrepareRound();
        Hud.SetOneRoundBattleUIs();
        Hud.HideInventoryAndshop();
    }

    protected override int GetRound() => match.Round;

    protected override void ProcessLocalOneBattleEndRoundJobs()
    {
        match.EndBattle(HasPlayerWon, Session.GetAllInvokedEvents());
        Session.EndBattle();
        if (!match.IsOver)
        {
            JinterSceneManager.LoadScene(SceneType.BattleScene);
            return;
        }

        Session.DeckMatch = null;
        match.Report(match);
        ShowResult(match.Result);
    }

    private void ShowResult(BattleResult result)
    {
        UIManager.CloseAllPopup();
        var popup = OpenPopup<PopupBattleEnd>();
        popup.Init(result, isPvpMode: true, () =>
        {
            UIManager.Initialize();
            JinterSceneManager.LoadSceneAsync(match.ReturnTo, popup.Close);
        });
        popup.Show();
    }
}
