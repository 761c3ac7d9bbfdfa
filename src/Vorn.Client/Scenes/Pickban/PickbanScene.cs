using MorvelCore.Network;
using MorvelUtils.Math;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>
/// Before a live game the players of a team settle who plays what. The game server decides every change: nothing happens here
/// until its answer has come. Its first round ends the scene.
/// </summary>
[Scene(SceneType.PickbanScene)]
public sealed partial class PickbanScene : SceneBase
{
    private const double SecondsUntilIdle = 3;

    /// <summary>Out of 10000, in each frame of an idle player.</summary>
    private const int ActiveAnimationPercentage = 3000;

    /// <summary>From here on the time is short.</summary>
    private const double HurrySeconds = 10;

    /// <summary>So much later than announced the game doesn't come any more.</summary>
    private const double LongestDelay = 4;

    private readonly Label titleText = new Label(Texts.Outlined.Sized(28)).At(392, 12, 300, 44);
    private readonly Label remainTimeText = new Label(Texts.Outlined.Right.Sized(28)).At(788, 12, 100, 44);
    private readonly ProgressBar remainTimeGauge = Pieces.Bar("gauge", 392, 56, 496, 22);
    private readonly JoinedGame? game = BattleManager.Instance.JoinedGame;
    private readonly TutorialPickban? tutorialPickban;
    private long sceneStart;
    private long previousTicks;
    private long lastFrame;
    private double delay;
    private bool isOver;
    private bool isAlert;

    public PickbanScene()
    {
        if (game?.AllyPlayers.Find(static player => player.Nickname == OwnNickname) is not { } own)
            return; // there is no such game: the start scene follows

        heroPanel = new PickbanHeroPanel(own);
        var backgroundButton = new Scenery("pick-phase", 1.25f, -180);
        backgroundButton.Pointer.Clicked = _ => AnimationMotion();
        Add([
            backgroundButton, new Picture(Pieces.Ui("pedestal")) { IgnoresPointer = true }.At(450, 488, 400, 120), heroPanel, Pieces.Strip(368, 8, 544, 80), titleText, Pieces.Icon("clock", 36).At(774, 14), remainTimeText, remainTimeGauge,
            Pieces.Window(928, 96, 336, 448), Pieces.Well(944, 132, 304, 392), tomb, Pieces.Icon("tomb", 72).At(1060, 60),
        ]);
        MakeRows(game.AllyPlayers);
        Add([popupExchange.Hidden(), popupPlayerExchange.Hidden()]);
        if (!UserInfo.Instance.IsTutorialPickbanDone())
            Add(tutorialPickban = new TutorialPickban(TutorialDone));

        titleText.Text = StringsHelper.GetMessage((int)TextId.Title);
        heroPanel.DiceButton.Clicked += OnClickDice;
        popupExchange.ConfirmButton.Clicked += () => AnswerExchange(true);
        popupExchange.CancelButton.Clicked += () => AnswerExchange(false);
    }

    /// <summary>Texts of this scene alone.</summary>
    private enum TextId { Title = 30085, Swap = 30088 }

    private static string OwnNickname => Network.GetNicknameInCurrentGameSession();

    private static NetworkClientModule Network => NetworkClientModule.Instance;

    private static long Now => TimeControl.Stopwatch.GetLocalNow().Ticks;

    protected override void OnFirstShown()
    {
        if (heroPanel is null)
        {
            JinterSceneManager.LoadScene(SceneType.InitScene);
            return;
        }

        JinterSceneManager.SetCurrentScene(SceneType.PickbanScene);
        SoundManager.Instance.MusicPlayer.PlayPickBGM();
        sceneStart = previousTicks = lastFrame = Now;
    }

    protected override void OnEveryFrame()
    {
        ThreadSafeMessageExecutor.Run();
        if (heroPanel is null || isOver)
            return;

        if (Game.Keyboard.WasPressed(Key.Escape) && !isAlert)
        {
            isAlert = true;
            Prompts.Tell(Message.ArenaBackButtonMessage, () => isAlert = false);
        }

        foreach (var clientEvent in ClientEventManager.Instance.GetClientEvents())
            ProcessEvent(clientEvent);
        ClientEventManager.Instance.ClearClientEvents();

        if (new TimeSpan(Now - previousTicks).TotalSeconds > SecondsUntilIdle && new RandomGenerator().GetRandom(10000) < ActiveAnimationPercentage)
            AnimationMotion();
        CountDown();
    }

    private void AnimationMotion()
    {
        if (heroPanel!.AnimationMotion())
            previousTicks = Now;
    }

    /// <summary>By the game server's clock; its first round may come a little late.</summary>
    private void CountDown()
    {
        var now = Now;
        var frame = new TimeSpan(now - lastFrame).TotalSeconds;
        lastFrame = now;
        var total = Math.Truncate(new TimeSpan(game!.TimeleftToStartTicks - game.ServerTimeTicks).TotalSeconds);
        var left = total - new TimeSpan(now - sceneStart).TotalSeconds;
        if (left >= 0)
        {
            remainTimeText.Text = $"{(int)left / 60:00}:{(int)left % 60 + 1:00}"; // the last second is 1, and a minute begins with 60
            remainTimeText.Style = remainTimeText.Style.Coloured(left < HurrySeconds ? Colours.Bad : Colours.Cream);
            remainTimeGauge.Value = (float)(left / Math.Max(1, total));
        }
        else
        {
            delay += Math.Min(frame, FrameClocks.LongestFrame); // a window that has stood still has yet to read what came meanwhile
            if (delay > LongestDelay)
                GiveUp();
        }
    }

    private void GiveUp()
    {
        isOver = true;
        Network.DisposeCGSession();
        Prompts.Tell(Message.Disconnect, static () => JinterSceneManager.LoadScene(SceneType.InitScene));
    }

    private void ProcessEvent(IClientEvent clientEvent)
    {
        switch (clientEvent)
        {
            case RollToDiceEvent roll:
                if (roll.Nickname == OwnNickname)
                    heroPanel!.CatchDice();
                if (!roll.IsSuccess)
                    break;

                ChangeCharacter(roll.Nickname, roll.ChangeCharacterTemplateId, roll.RemainDice);
                MakeTombDeck(roll.AbandonedCharacterTemplateId);
                tutorialPickban?.OnDiceButtonClick();
                break;
            case SendSelectTombCharacterEvent { IsSuccess: true } choice:
                ChangeCharacter(choice.Nickname, choice.SelectCharacterTemplateId, heroPanel!.RemainDice);
                MakeTombDeck(choice.PreviousCharacterTemplateId);
                RemoveTombDeck(choice.SelectCharacterTemplateId);
                tutorialPickban?.OnTumbButtonClick();
                break;
            case ExchangeCharacterRequestEvent request:
                if (request.Nickname == OwnNickname)
                    ShowExchangePopup(request.Requester, request.RequesterCharacterTemplateId);
                if (request.Requester == OwnNickname)
                    ShowPlayerExchangePopup(request.ExchangeCharacterTemplateId);
                break;
            case ExchangeCharacterEvent exchange:
                if (exchange.IsOk)
                    ExchangeCharacter(exchange);
                popupPlayerExchange.Active = false;
                break;
        }
    }

    private void TutorialDone()
    {
        tutorialPickban!.Active = false;
        if (UserInfo.Instance.IsTutorialPickbanDone())
            return;

        UserInfo.Instance.SetTutorialPickbanDone(true);
        UserInfo.Instance.SaveUserData();
    }
}
