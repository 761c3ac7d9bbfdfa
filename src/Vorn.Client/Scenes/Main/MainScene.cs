using MorvelUtils.Log;
using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>The lobby: every mode is entered from here and comes back to it.</summary>
[Scene(SceneType.MainScene)]
public sealed class MainScene : BaseScene
{
    /// <summary>Screens that go with the lobby. Others stay open over the next scene.</summary>
    private static readonly OpenScreen[] Panels =
    [
        SetupControl.SetupUI, SetupControl.SelectLanguageUI, SetupControl.SelectServerUI, ContentsControl.ContentsUI, UserDataControl.ChangeNicknameUI,
        UserDataControl.UserDataUI, ShopControl.ShopUI, ClanControl.ClanListUI, ClanControl.ClanInformationMiniUI, ClanControl.ClanCreateUI,
        ClanControl.ClanInformationUI, ClanControl.ClanIntroductionUI, ClanControl.ClanSymbolChangeUI, ClanControl.ClanMemberDataUI,
        ClanControl.ClanApprovalUI, ChatControl.ChatUI,
    ];

    public OpenScreen<MainSceneUI> MainSceneUI { get; } = new();

    protected override void AwakeScene()
    {
        Log.Debug("[MainScene] AwakeScene()");
        SoundManager.Instance.MusicPlayer.PlayMainBGM();
        MainControl.MainScene = this;
        JinterSceneManager.SetCurrentScene(SceneType.MainScene);
    }

    protected override void ShowScene()
    {
        Log.Debug("[MainScene] ShowScene()");
        AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Main_EnterMain);
        MainSceneUI.Current ??= Vorn.Client.MainSceneUI.Instantiate();
        MainSceneUI.Current!.Setup();
        MainControl.ShowEventNotice();
        MainControl.ShowNotice();
        ContentsControl.TryReconnectGame();
    }

    protected override void HideScene() => Log.Debug("[MainScene] HideScene()");

    protected override void DestroyScene()
    {
        Log.Debug("[MainScene] DestroyScene()");
        MainSceneUI.Close();
        ContentsControl.StopPump();
        foreach (var panel in Panels)
            panel.Close();
    }
}
