using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One press of the back key goes one step back: what lies on top closes, unless it has a better idea, and only then the scene.</summary>
public static partial class MainControl
{
    public static void Back()
    {
        if (JinterUIManager.IsLoading())
        {
            if (JinterUIManager.LoadingGraphic is MatchLoadingUI search)
                search.OnClickLeave();
            else if (JinterSceneManager.CurrentSceneType == SceneType.MainScene && NetworkClientModule.Instance.IsEnteringGame)
                JinterSceneManager.LoadScene(SceneType.InitScene); // the game's server may be gone
            return;
        }

        if (JinterUIManager.CurrentPopup is { WasSeen: false })
            return; // the key was meant for what lay on top before

        if (JinterUIManager.GoOnWithTutorial() || WayOutOf(JinterSceneManager.CurrentSceneType) is not { } leave)
            return;

        if ((JinterUIManager.CurrentPopup ?? JinterUIManager.TopScreen) is { } top)
            top.GoBack();
        else
            leave();
    }

    /// <summary>Null where the key does nothing, or the scene itself answers it.</summary>
    private static Action? WayOutOf(SceneType scene) => scene switch
    {
        SceneType.MainScene => LeaveLobby,
        SceneType.DeckSettingScene => DeckSettingUI.Leave,
        SceneType.ReadyScene => static () => JinterSceneManager.LoadSceneAsync(SceneType.StoryScene),
        SceneType.StoryScene or SceneType.ClanWarLobbyScene or SceneType.ClanRankWarLobbyScene or SceneType.ClanRankWarScene or SceneType.ClanRankWarResultScene =>
            static () => JinterSceneManager.LoadSceneAsync(SceneType.MainScene),
        _ => null,
    };

    private static void LeaveLobby()
    {
        if (Screen is { IsClan: true } screen)
            screen.SetMain();
        else
            AskToQuit();
    }

    public static void AskToQuit() => JinterUIManager.ShowConfirm(
        StringsHelper.GetMessage(Message.Quit), StringsHelper.GetMessage(Message.QuitGame), StringsHelper.GetMessage(Message.Confirm),
        StringsHelper.GetMessage(Message.Cancel), ApplicationManager.Instance.Quit, isDangerous: true);
}
