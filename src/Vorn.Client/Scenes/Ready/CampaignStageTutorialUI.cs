/*
 * Leads through three pages of explanation, each with a text and a finger pointing at what it is
 * about. A click on the notice goes one page on, and the last page stays. Setup must come before
 * the first click, because the texts are empty until then.
 */
using System.Numerics;
using Vorn.Client.Framework;
using Vorn.Engine;
using Vorn.Engine.Views;

namespace Vorn.Client;

/// <summary>Shows a new player around before the first stage: who fights, what for, and where it begins.</summary>
[View("Prefabs/Tutorial/CampaignStageTutorialUI")]
public sealed class CampaignStageTutorialUI : View
{
    /// <summary>Heroes, missions and buttons stay in sight.</summary>
    public static readonly Vector2 BoardOverRounds = new(760, 124);

    /// <summary>
    /// In the order of Step, as Refresh uses the step's number as the index here and in the texts.
    /// A new step needs an entry in both, and StartStep has to stay last.
    /// </summary>
    private static readonly PointIndicationStaticTransform[] Fingers =
        [PointIndicationStaticTransform.ReadyTutorialNextStep1, PointIndicationStaticTransform.ReadyTutorialNextStep2, PointIndicationStaticTransform.ReadyStart];

    private readonly TutorialNotice notice = new();
    private string[] texts = [];
    private Step step;

    public CampaignStageTutorialUI() => this.Stretched();

    public enum Step { HeroListStep, InformatioStep, StartStep }

    protected override Node Build()
    {
        notice.BuildOnce();
        notice.IsVeiled = false;
        notice.OnPointerClickDelegate = OnClick;
        notice.MoveNoticeBoardToPosition(BoardOverRounds);
        return notice;
    }

    public void Setup(string heroList, string information, string start)
    {
        (texts, step) = ([heroList, information, start], Step.HeroListStep);
        Refresh();
    }

    public void OnClick()
    {
        SoundManager.PlayClickLevel2();
        // Keeps the index in range: on the last page a click only draws the same page again.
        if (step < Step.StartStep)
            step++;
        Refresh();
    }

    /// <summary>The last page stays until the player begins.</summary>
    private void Refresh()
    {
        notice.SetText(texts[(int)step]);
        notice.IsAsking = step == Step.StartStep;
        JinterUIManager.CurrentFingerPoint.Setup(Fingers[(int)step]);
    }
}
