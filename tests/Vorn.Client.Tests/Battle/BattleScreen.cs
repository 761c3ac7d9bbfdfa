using GameContents.Battle;
using GameContents.Battle.Events;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;
using Vorn.Engine.Testing;

namespace Vorn.Client.Tests.Battle;

/// <summary>Watches battles without a window.</summary>
public sealed class BattleScreen : IDisposable
{
    private readonly ClientScreen client = new();

    public BattleScreen() => UserInfo.Instance.LocalUserData = new ClientUserData();

    public Headless Screen => client.Screen;

    private static BattleManager Session => BattleManager.Instance;

    public void Launch(params (string Name, string Value)[] arguments) =>
        BattleLauncher.Parse(arguments.ToDictionary(static pair => pair.Name, static pair => pair.Value))!.Launch();

    /// <summary>Frames without their pictures, until the end is announced.</summary>
    /// <param name="eachFrame">Gets the number of the frame.</param>
    public void PlayToTheEnd(Action<int>? eachFrame = null)
    {
        const int mostFrames = 60 * 60 * 15;
        for (var frame = 0; frame < mostFrames; frame++)
        {
            Screen.Game.Step(Headless.FrameSeconds);
            Screen.Game.EndFrame();
            eachFrame?.Invoke(frame);
            if (Vorn.Client.Framework.SceneBase.IsOpenPopup<PopupBattleEnd>())
                return;
        }

        Assert.Fail($"The battle stands still at turn {Session.Battle?.CurrentTurn}, {Session.Battle?.State}");
    }

    public void SavePng(string name) => client.SavePng("battle/" + name);

    public void Dispose() => client.Dispose();
}
