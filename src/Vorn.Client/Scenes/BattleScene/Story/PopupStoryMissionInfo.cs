/*
 * Shows the three star conditions of a stage in a popup with a close button. The panels exist from
 * construction; Build places them in the frame, and Setting fills them with the conditions and the
 * character of the chapter.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>What there is to earn in the stage that is being played.</summary>
public sealed class PopupStoryMissionInfo : PopupBase
{
    private readonly MissionData[] missionDatas = [.. Enumerable.Range(0, 3).Select(static i => new MissionData(656, isOnCream: true).At(24, 44 + i * 102))];
    private readonly Button closeButton = new Button(Looks.Close).At(660, -26).Named("CloseMissions");

    protected override Node Build()
    {
        this.At(288, 150, 704, 380);
        On(closeButton, OnCloseButtonClick);
        var view = new Node { Pieces.Popup(0, 0, 704, 380), new Ribbon(352, -38) { Title = { Text = StringsHelper.GetMessage(StringsHelper.Message.MissionList) } } }.Stretched();
        view.Add(missionDatas);
        view.Add(closeButton);
        return view;
    }

    public void Setting(StagesTemplate stage, CharactersTemplate chapterCharacter)
    {
        // The number of panels drives the loop, so the stage needs a star condition for each of
        // the three; a shorter list would throw here.
        for (var i = 0; i < missionDatas.Length; i++)
            missionDatas[i].Setting(stage.StarCondition[i], chapterCharacter);
    }

    private void OnCloseButtonClick()
    {
        SoundManager.PlayClickLevel2();
        UIManager.ClosePopup(this);
    }

    public override void ReleaseResources()
    {
    }
}
