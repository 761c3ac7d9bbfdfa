using System.Numerics;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Views;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Shows a new player around before the first stage: who fights, what for, and where it begins.</summary>
[View("Prefabs/Tutorial/CampaignStageTutorialUI")]
public sealed class CampaignStageTutorialUI : View
{
    private static readonly (Message Text, Vector2 Board, PointIndicationStaticTransform Finger)[] Pages =
    [
        (Message.ReadyTutorialText1, new(688, 376), PointIndicationStaticTransform.ReadyTutorialNextStep1),
        (Message.ReadyTutorialText2, new(660, 540), PointIndicationStaticTransform.ReadyTutorialNextStep2),
        (Message.ReadyTutorialText3, new(900, 440), PointIndicationStaticTransform.ReadyStart),
    ];

    private readonly TutorialNotice notice = new();
    private int step;

    public CampaignStageTutorialUI() => this.Stretched();

    protected override Node Build()
    {
        notice.BuildOnce();
        notice.IsVeiled = false;
        notice.OnPointerClickDelegate = OnClick;
        return notice;
    }

    public void Setup()
    {
        step = 0;
        Refresh();
    }

    public void OnClick()
    {
        SoundManager.PlayClickLevel2();
        step++;
        Refresh();
    }

    /// <summary>The last page keeps no click from the button that it speaks of.</summary>
    private void Refresh()
    {
        var (text, board, finger) = Pages[Math.Min(step, Pages.Length - 1)];
        notice.SetText(StringsHelper.GetMessage(text));
        notice.MoveNoticeBoardToPosition(board);
        notice.IsAsking = step >= Pages.Length - 1;
        JinterUIManager.CurrentFingerPoint.Setup(finger);
    }
}
