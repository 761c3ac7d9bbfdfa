using System.Security.Cryptography;
using System.Text;
using ClientDataContainer;
using GameContents.Battle;
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine.Testing;

namespace Vorn.Client.Tests.Battle;

/// <summary>Watches battles without a window. Whatever goes wrong while one is shown fails the test.</summary>
public sealed class BattleScreen : IDisposable
{
    private readonly ClientScreen client = new();
    private readonly LogCapture log = LogCapture.Start();

    public BattleScreen()
    {
        UserInfo.Instance.LocalUserData = new ClientUserData();
        UserInfo.Instance.UserQuestData = []; // those of the test before would be told to its servers
    }

    public Headless Screen => client.Screen;

    private static BattleManager Session => BattleManager.Instance;

    /// <summary>Frames without their pictures, until the end is announced.</summary>
    /// <param name="eachFrame">Gets the number of the frame.</param>
    /// <returns>How many frames it took.</returns>
    public int PlayToTheEnd(BattleLauncher battle, Action<int>? eachFrame = null)
    {
        battle.Prepare();
        UserInfo.Instance.LocalUserData.DoubleSpeed = battle.IsDoubleSpeed;
        return PlayOpenScene(eachFrame);
    }

    /// <summary>Whatever the session holds.</summary>
    public int PlayOpenScene(Action<int>? eachFrame = null) => Play(static () => JinterSceneManager.LoadScene(SceneType.BattleScene), eachFrame);

    public int Play(Action openScene, Action<int>? eachFrame = null)
    {
        const int mostFrames = 60 * 60 * 10;
        SceneBase.ReleaseAllPopupResource(); // the end of the battle before
        openScene();
        for (var frame = 1; frame < mostFrames; frame++)
        {
            Screen.StepUnseen();
            eachFrame?.Invoke(frame);
            if (SceneBase.IsOpenPopup<PopupBattleEnd>())
            {
                Assert.DoesNotContain(log.Lines, static line => line.Level >= LogLevel.Error && !line.Line.StartsWith("your nickname is ", StringComparison.Ordinal));
                return frame;
            }
        }

        throw new TimeoutException($"The battle stands still at turn {Session.Battle?.CurrentTurn}, {Session.Battle?.State}");
    }

    /// <summary>Without a picture.</summary>
    public static void Calculate(BattleLauncher battle)
    {
        battle.Prepare();
        while (Session.Battle!.State != BattleState.Ended)
        {
            Session.ProcessLocalRequests();
            Session.RaceTurnOfLocalBattles();
        }

        Session.ProcessLocalRequests(); // what the last blow taught
    }

    /// <summary>Over everything that has happened in the session's last battle.</summary>
    public static string HashOfEvents()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var battleEvent in Session.GetAllInvokedEvents())
            hash.AppendData(Encoding.UTF8.GetBytes($"{battleEvent.GetId()} {battleEvent.Turn} {battleEvent.GetType().Name} {battleEvent.GetSerializedString()}\n"));
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    public void SavePng(string name) => client.SavePng("battle/" + name);

    public void Dispose()
    {
        BattleLauncher.Watched = null;
        log.Dispose();
        client.Dispose();
    }
}
