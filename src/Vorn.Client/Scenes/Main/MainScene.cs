using System.Collections;
using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>The lobby: every mode is entered from here and comes back to it.</summary>
[Scene(SceneType.MainScene)]
public sealed class MainScene : BaseScene
{
    private JinterCoroutiner? eventNotices;

    public OpenScreen<MainSceneUI> MainSceneUI { get; } = new();

    /// <summary>The player looks at the lobby itself, and waits for nothing.</summary>
    private static bool IsIdle =>
        JinterUIManager.PopupCount == 0 && !JinterUIManager.IsLoading() && JinterUIManager.CurrentUIList is [Vorn.Client.MainSceneUI] && !JinterUIManager.IsScreenCovered;

    protected override void AwakeScene()
    {
        SoundManager.Instance.MusicPlayer.PlayMainBGM();
        MainControl.MainScene = this;
        JinterSceneManager.SetCurrentScene(SceneType.MainScene);
    }

    protected override void ShowScene()
    {
        AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Main_EnterMain);
        MainSceneUI.Current ??= Vorn.Client.MainSceneUI.Instantiate();
        MainSceneUI.Current!.Setup();
        QuestControl.SendDeeds();
        MainControl.ShowNotice();
        ContentsControl.TryReconnectGame();
        eventNotices = JinterCoroutiner.StartCoroutine(ShowEventNotices());
    }

    /// <summary>Adverts wait until the player has read the news and has nothing else open; their pictures often come late anyway.</summary>
    private static IEnumerator ShowEventNotices()
    {
        while (true)
        {
            yield return null;
            if (MainControl.HasEventNotice && IsIdle)
                MainControl.ShowEventNotice();
        }
    }

    protected override void DestroyScene()
    {
        eventNotices?.Dispose();
        ContentsControl.StopPump();
    }
}
