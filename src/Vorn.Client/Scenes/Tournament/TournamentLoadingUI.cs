using System.Collections;
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The last minute before the day's match.</summary>
[View("Prefabs/Common/TournamentLoadingUI")]
public sealed class TournamentLoadingUI : View
{
    private const float TIP_DELAY = 7;
    private const float SECOND_DELAY = 1;

    private readonly Ribbon match = new(640, 86);
    private readonly Label timer = new Label(Texts.Outlined.Centred.Sized(26)).At(540, 372, 200, 44);
    private readonly Label search = new Label(Texts.Value.Centred).At(400, 448, 480, 44);
    private readonly Label tip = new Label(Texts.Caption.Centred.Wrapped.Sized(20)).At(416, 504, 448, 72);
    private JinterCoroutine? tipCoroutine;
    private JinterCoroutine? timerCoroutine;

    public TournamentLoadingUI() => this.Stretched();

    protected override Node Build() => new Node
    {
        Pieces.Window(376, 120, 528, 480), Pieces.Icon("tournament", 176).At(552, 190), timer, match, search, new ColourBox(Colours.Violet).At(400, 498, 480, 2), tip,
    }.Stretched();

    protected override void OnEnabled()
    {
        if (JinterSceneManager.CurrentSceneType == SceneType.InitScene)
            return;

        match.Title.Text = StringsHelper.GetMessage(Message.TournamentPreparingMessage);
        search.Text = StringsHelper.GetMessage(Message.TournamentWaitingMessage);
        tipCoroutine = JinterCoroutiner.StartCoroutine(TipStart());
        timerCoroutine = JinterCoroutiner.StartCoroutine(TimerStart());
    }

    protected override void OnDisabled()
    {
        tipCoroutine?.Dispose();
        timerCoroutine?.Dispose();
        (tipCoroutine, timerCoroutine) = (null, null);
    }

    private IEnumerator TipStart()
    {
        while (true)
        {
            tip.Text = StringsHelper.GetMessage(TipHolder.Instance.GetRandomTip());
            yield return new JinterCoroutineTime(TIP_DELAY);
        }
    }

    private IEnumerator TimerStart()
    {
        for (var seconds = TournamentControl.GetTournamentLeftSeconds(); ; seconds--)
        {
            timer.Text = seconds > 0 ? seconds + StringsHelper.GetMessage(Message.Second) : "";
            if (seconds <= 0)
            {
                match.Title.Text = StringsHelper.GetMessage(Message.TournamentReadyMessage);
                search.Text = StringsHelper.GetMessage(Message.TournamentWaitingOthersMessage);
            }

            yield return new JinterCoroutineTime(SECOND_DELAY);
        }
    }
}
