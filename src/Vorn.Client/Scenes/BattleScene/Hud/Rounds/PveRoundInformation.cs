using ClientDataContainer;
using Vorn.Client.UI;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The header of rounds against monsters. Only a stage of the story knows what is to come.</summary>
public sealed class PveRoundInformation : RoundHeader
{
    private const float BelowLives = 136;

    private readonly PopupRoundMapInfo popupRoundMapInfo;
    private readonly Button roundMapInfoButton;
    private bool isStoryMode;

    public PveRoundInformation(ToastTimer timer)
    {
        popupRoundMapInfo = new PopupRoundMapInfo(BelowLives, timer);
        roundMapInfoButton = AddMapButton();
        roundMapInfoButton.Clicked += () =>
        {
            SoundManager.PlayClickLevel1();
            if (isStoryMode)
                OnRoundMapInfoClick();
            else
                OnLabyrinthRoundMapClick();
        };
        Add(popupRoundMapInfo);
    }

    public bool IsMapOpen => popupRoundMapInfo.Active;

    public void CloseMap() => popupRoundMapInfo.Active = false;

    /// <summary>Before the header is first shown.</summary>
    public void SetStoryMode(StagesTemplate stagesTemplate)
    {
        popupRoundMapInfo.Init(stagesTemplate);
        isStoryMode = true;
    }

    /// <summary>A single battle has no rounds to show.</summary>
    public override void Show()
    {
        base.Show();
        roundMapInfoButton.Active = BattleManager.Instance.GameManager is not null;
    }

    public override void SetRound(int round)
    {
        if (isStoryMode)
            popupRoundMapInfo.SetRound(round);
    }

    public void OnRoundMapInfoClick() => popupRoundMapInfo.Active = !popupRoundMapInfo.Active;

    /// <summary>Until the next round: what is said between two of them shows the rounds itself, in the same place.</summary>
    public void HideRoundMap() => roundMapInfoButton.Active = popupRoundMapInfo.Active = false;

    public static void OnLabyrinthRoundMapClick() => UIManager.ShowConfirmAlert(
        StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.ToastOfLabyrinthMessage), PopupConfirmAlert.PopupType.Confirm);
}
