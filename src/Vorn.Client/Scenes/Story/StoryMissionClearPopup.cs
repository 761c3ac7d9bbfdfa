/*
 * Shows how the missions of a stage went, one row each, in a popup. Instantiate has it shown, and
 * Setup must follow: it writes the texts, wires the button and has StoryControl.UpdateMission fill
 * the rows and start their animations. UpdateMission also sends a campaign event, so each call of
 * Setup reports a clear.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The stars that the player has earned in a stage, and those that are left for another time.</summary>
[View("Prefabs/Main/Story/StoryMissionClearPopup")]
public sealed class StoryMissionClearPopup : UIItem
{
    private readonly Ribbon title = new(640, 74, isGold: true);
    private readonly Label missionClear = new Label(Texts.InkHint.Centred.Sized(24)).At(340, 160, 600, 36);
    private readonly Button close = new Button(Looks.Gold) { Icon = Pieces.Icon("check-mark", 52) }.At(520, 512, 240, 84).Named("CloseMissions");
    /// <summary>
    /// The rows lie at y 204, 304 and 404 and wait 0.3, 0.8 and 1.3, so their stars land one by
    /// one. UpdateMission indexes them by the stage's star conditions, of which there may be three
    /// at most.
    /// </summary>
    private readonly StageClearMissionData[] stageClearMissionDatas = [.. Enumerable.Range(0, 3).Select(static i => new StageClearMissionData(0.3f + i * 0.5f).At(312, 204 + i * 100))];

    public StoryMissionClearPopup() => PopsUp();

    protected override Node Build()
    {
        var view = new Node { new Radiance(640, 360, 620), Pieces.Popup(288, 112, 704, 516), title, missionClear }.Stretched();
        view.Add(stageClearMissionDatas);
        view.Add(close);
        return view;
    }

    public static StoryMissionClearPopup Instantiate() => JinterUIManager.ShowPopup<StoryMissionClearPopup>();

    public void Setup(StagesTemplate stagesTemplate, StageStars stageStars)
    {
        title.Title.Text = StringsHelper.GetMessage(Message.StoryClearTitle);
        missionClear.Text = StringsHelper.GetMessage(Message.StoryMissionClear);
        StoryControl.UpdateMission(stagesTemplate, stageStars, stageClearMissionDatas);
        On(close, OnClickClose);
    }

    public override void DisposeUI() => ClearListeners();

    public override void OnDimClick() => OnClickClose();

    /// <summary>
    /// Whichever key it is closes the popup, just as a tap on the dimmed ground does.
    /// </summary>
    public override bool OnKey(Key key)
    {
        OnClickClose();
        return true;
    }
}
