/*
 * Ties the campaign's extra controls to a battle: the strip of lives and trades, the popup before
 * the next round, and the buttons for leaving and for missions. AddToolsTo and PutLivesBehind
 * place the pieces among nodes owned by others, and Initialization then fills them from the
 * running game. The popup's ready button doesn't start a round itself; it sets a flag that callers
 * read through GetFinishJobs. Leaving pauses the session until the player has answered a
 * confirmation.
 */
using ClientDataContainer;
using GameContents.Battle;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>What only battles of the campaign show: lives, trades in force, missions, and the way to the next round.</summary>
public sealed class CampaignUIManager : Node
{
    private readonly CampaignTopLayer campaignTopLayer = new();
    private readonly ToastCampaignRoundInfo toastRoundInfo = new();
    private readonly Button exitButton = new Button(Looks.RoundRed) { Icon = Pieces.Icon("exit", 40) }.Sized(64, 64).Named("ExitStory");
    private readonly Button battleMissionButton = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("quest", 40) }.Sized(64, 64).Named("Missions");
    /// <summary>
    /// Null until Initialization; ReviveRefreshPriceFreeButton does nothing before that.
    /// </summary>
    private UIInventoryManager? uiInventoryManager;
    /// <summary>
    /// Goes from false to true and is not reset here, so it answers for one round's end per
    /// instance.
    /// </summary>
    private bool finishedJobs;

    public CampaignUIManager()
    {
        // Just the popup becomes a child here. The two buttons and the strip get their parents in
        // AddToolsTo and PutLivesBehind.
        this.Stretched();
        Add(toastRoundInfo.Hidden());
        exitButton.Clicked += OnExitButtonClick;
        battleMissionButton.Clicked += OnBattleMissionClick;
        toastRoundInfo.Ready.Clicked += OnReadyFinishButtonClick;
    }

    private static GameManager CurrentGame => BattleManager.Instance.GameManager!;

    /// <summary>
    /// Looked up anew at each use from the game's stage number, so it needs a running game;
    /// OnBattleMissionClick checks for one first.
    /// </summary>
    private static StagesTemplate Stage => TemplateContainer<StagesTemplate>.Find(BattleManager.Instance.GameManager!.StageNo);

    /// <summary>Leaving and missions come first among the buttons of the battle.</summary>
    public void AddToolsTo(Node tools)
    {
        tools.Add([exitButton, battleMissionButton]);
        // Placed from the front backwards, so that placing the missions button can't push the exit
        // button out of first place.
        exitButton.SiblingIndex = 0;
        battleMissionButton.SiblingIndex = 1;
    }

    /// <summary>The words and numbers of the fight rise in front of the lives.</summary>
    public void PutLivesBehind(Node hud)
    {
        // The hud must already have a parent, since the strip becomes its sibling. It stays hidden
        // until its own Initialization turns it on.
        hud.Parent!.Add(campaignTopLayer.Hidden());
        // Taking over the hud's index puts the strip just before it, and so beneath it when drawn.
        campaignTopLayer.SiblingIndex = hud.SiblingIndex;
    }

    /// <summary>
    /// Needs both the battle and its game manager to exist, as the strip, the stage and the trades
    /// are read from them.
    /// </summary>
    public void Initialization(UIInventoryManager uiInventoryManager)
    {
        this.uiInventoryManager = uiInventoryManager;
        campaignTopLayer.Initialization();
        toastRoundInfo.SetStage(Stage);
        var trades = BattleManager.Instance.Battle!.GetStageSpecialTradesTemplates();
        // The first trade of this type counts; without one the refresh button is left as it is.
        if (trades.Find(static trade => trade.Type == SpecialTradeType.ThreeRoundRefreshPriceFree) is { } free)
            uiInventoryManager.GetCurrentShopLayer().GetRefreshButton().SetSpecialTradeFreePriceRound(CurrentGame.GetLeftRoundSpecialTradeData(free));
    }

    public void ReviveRefreshPriceFreeButton(int reviveChance) =>
        uiInventoryManager?.GetCurrentShopLayer().GetRefreshButton().SetSpecialTradeFreePriceTurn(true, reviveChance);

    public void RefreshLifes() => campaignTopLayer.RefreshLifes();

    /// <inheritdoc cref="CampaignTopLayer.ShowNoLifes"/>
    public void ShowNoLifes() => campaignTopLayer.ShowNoLifes();

    // The way on

    /// <param name="round">That comes, from 0.</param>
    public void ShowNextRoundPopup(string desc, string tip, int round) => toastRoundInfo.Show(desc, tip, round);

    public bool IsNextRoundPopupShow() => toastRoundInfo.Active;

    /// <summary>
    /// Hides the popup and raises the flag together, so after a click IsNextRoundPopupShow is false
    /// and GetFinishJobs is true.
    /// </summary>
    private void OnReadyFinishButtonClick()
    {
        SoundManager.PlayClickLevel2();
        toastRoundInfo.Active = false;
        finishedJobs = true;
    }

    /// <summary>The player wants to go on.</summary>
    public bool GetFinishJobs() => finishedJobs;

    // Buttons

    public void DisableBattleMissionButton() => battleMissionButton.Active = false;

    public void DisableExitButton() => exitButton.Active = false;

    /// <summary>
    /// The button's own active state is the record; there is no separate flag to keep in step.
    /// </summary>
    public bool IsDisableExitButton() => !exitButton.Active;

    private static void OnBattleMissionClick()
    {
        if (BattleManager.Instance.GameManager is null) // it is over, and the next scene on its way
            return;

        SoundManager.PlayClickLevel1();
        var popup = new PopupStoryMissionInfo();
        popup.BuildOnce();
        popup.Setting(Stage, TemplateContainer<CharactersTemplate>.Find(StoryProcessor.GetMainHeroId(Stage)));
        UIManager.SetPopup(popup);
    }

    /// <summary>
    /// Public, so it can be reached without the button. The pause flag doubles as a guard: while
    /// the question is open, another call returns early and no second alert appears.
    /// </summary>
    public void OnExitButtonClick()
    {
        var session = BattleManager.Instance;
        if (session.IsPausedOfStoryMode)
            return;

        SoundManager.PlayClickLevel2();
        session.IsPausedOfStoryMode = true;
        UIManager.ShowConfirmAlert(
            StringsHelper.GetMessage(Message.StoryGamePaused), StringsHelper.GetMessage(Message.QuitBattle), PopupConfirmAlert.PopupType.Leave, alert =>
            {
                // Cleared before the answer is looked at, so the pause ends whether the player
                // stays or leaves. The captured session is the same object that was paused.
                session.IsPausedOfStoryMode = false;
                if (alert.GetPopupResult() != PopupConfirmAlert.PopupResult.Yes)
                    return;

                SceneBase.ReleaseAllPopupResource(); // a skill to choose may have waited for the answer
                StoryProcessor.Instance.End();
                JinterSceneManager.LoadScene(SceneType.StoryScene);
            });
    }
}
