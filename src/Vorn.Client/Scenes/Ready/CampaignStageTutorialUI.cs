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
    /// <summary>Heroes, missions and buttons stay in sight.</summary>
    public static readonly Vector2 BoardOverRounds = new(760, 124);

    private static readonly (Message Text, PointIndicationStaticTransform Finger)[] Pages =
    [
        (Message.ReadyTutorialText1, PointIndicationStaticTransform.ReadyTutorialNextStep1),
        (Message.ReadyTutorialText2, PointIndicationStaticTransform.ReadyTutorialNextStep2),
        (Message.ReadyTutorialText3, PointIndicationStaticTransform.ReadyStart),
    ];

    private readonly TutorialNotice notice = new();
    private int step;

    public CampaignStageTutorialUI() => this.Stretched();

    protected override Node Build()
    {
        notice.BuildOnce();
        notice.IsVeiled = false;
        notice.OnPointerClickDelegate = OnClick;
        notice.MoveNoticeBoardToPosition(BoardOverRounds);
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

    /// <summary>The last page stays until the player begins. One that says nothing passes by itself.</summary>
    private void Refresh()
    {
        while (step < Pages.Length - 1 && StringsHelper.GetMessage(Pages[step].Text).Length == 0)
            step++;
        var (text, finger) = Pages[Math.Min(step, Pages.Length - 1)];
        notice.SetText(StringsHelper.GetMessage(text));
        notice.IsAsking = step >= Pages.Length - 1;
        JinterUIManager.CurrentFingerPoint.Setup(finger);
    }
}
