/*
 * Keeps a returning player on a waiting screen, and ends the wait when the battle is over or the
 * connection is gone. ShowScene creates the UI if there is none and calls SetUp, which writes the
 * number of the coming round and arms the checks in OnEveryFrame. Each frame turns the spinner,
 * runs the pending messages and only then looks for an end. Stop disarms the checks and leads to
 * InitScene through an alert.
 */
using ClientDataContainer;
using MorvelCore.Network;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>A player who has come back to a live game waits here until the next round begins.</summary>
[Scene(SceneType.WaitingBattleScene)]
public sealed class WaitingBattleScene : BaseScene
{
    public OpenScreen<WaitingBattleUI> WaitingBattleSceneUI { get; } = new();

    protected override void ShowScene()
    {
        JinterUIManager.ClosePopup();
        WaitingBattleSceneUI.Current ??= WaitingBattleUI.Instantiate();
        AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.WaitingBattle_Enter);
        WaitingBattleSceneUI.Current!.SetUp();
    }

    protected override void DestroyScene()
    {
        JinterUIManager.HideLoading();
        WaitingBattleSceneUI.Close();
    }
}

[View("Prefabs/WaitingBattle/WaitingBattleUI")]
public sealed class WaitingBattleUI : UIItem
{
    private readonly Label text = new(Texts.Outlined.Sized(28).Centred);
    private readonly Picture spinner = new(Pieces.Ui("spinner"));
    private bool stopped = true; // nothing to wait for before it is set up

    public WaitingBattleUI()
    {
        TransitionEase = Ease.Linear;
        TransitionDuration = 0.5f;
        IsUseDimClick = true;
    }

    protected override Node Build() => new Node
    {
        new UI.Style.Scenery("battle-arena"),
        Pieces.Cover(),
        spinner.Sized(96, 96).Centred(0, -56),
        text.Sized(900, 48).Centred(0, 40),
    }.Stretched();

    public static WaitingBattleUI Instantiate() => JinterUIManager.AddUI<WaitingBattleUI>();

    public void SetUp()
    {
        // Without a GameManager the round counts as 0 and the text names round 1; in round 4 it
        // names round 5.
        text.Text = StringsTemplate.GetOtherPlayersWaitingString((BattleManager.Instance.GameManager?.Round ?? 0) + 1);
        stopped = false;
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        spinner.Rotation += 180 * Game.Clocks.UnscaledDeltaTime;

        // The next round comes with a message of the game server, and its job leaves this scene.
        ThreadSafeMessageExecutor.Run();
        // Tested after the messages have run, so that what they changed counts in this very frame.
        // A game the player gave up isn't watched for its end.
        if (stopped || BattleManager.Instance.JoinedGame?.IsGivenUp == true)
            return;

        // The end goes before the connection: when both are true, the player reads that the game
        // is over and not that the line broke.
        if (BattleManager.Instance.GetReceivedEndGame())
        {
            NetworkClientModule.Instance.DisposeCGSession();
            Stop(Message.GameYouWereDoingIsEnded);
        }
        else if (!NetworkClientModule.Instance.IsCgSessionEnabled())
        {
            Stop(Message.Disconnect);
        }
    }

    private void Stop(Message reason)
    {
        // Frames go on behind the alert; without this flag each of them would raise another one.
        stopped = true;
        JinterUIManager.ShowAlert("", StringsHelper.GetMessage(reason), static () => JinterSceneManager.LoadScene(SceneType.InitScene));
    }
}
