using MorvelCore.Network;
using MorvelUtils.Log;
using Vorn.Client.Dummy;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>For developers: fills the servers with players that the computer plays, and shows how their games stand. It may run for days.</summary>
[Scene(SceneType.DummyClientScene)]
public sealed class DummyClientScene : BaseScene
{
    private const int Count = 6;
    private const int Columns = 3;

    private static readonly TimeSpan ClientDelay = TimeSpan.FromMilliseconds(200);
    private static readonly TimeSpan ReGameDelay = TimeSpan.FromSeconds(10);

    private readonly Button startTest = new Button(Looks.Gold) { Text = "Start", Icon = Pieces.Icon("plus", 32) }.At(1040, 8, 224, 68).Named("StartTest");
    private readonly Grid dummyClientStatuses = new(Columns) { Cell = DummyClientDisplayer.CardSize, Gap = new(16, 8) };

    /// <summary>They are shown from their first game on.</summary>
    private readonly List<DummyClient> newcomers = [];

    public DummyClientScene()
    {
        var statuses = new ScrollArea { FadesInto = Colours.Night }.At(16, 80, 1248, 640);
        statuses.Add(dummyClientStatuses.At(0, 16));
        Add([
            new ColourBox(Colours.Night).Stretched(), statuses, new ColourBox(Colours.Well).At(0, 0, 1280, 80),
            new Label(Texts.ScreenTitle) { Text = "Bots" }.At(24, 16, 400, 48), startTest,
        ]);
    }

    protected override void AwakeScene()
    {
        Constants.InitiateClient(Constants.Build.Local);
        JsonLoader.InitializeJsonData();
        ApplicationManager.Instance.SetLanguage();
        startTest.Clicked += StartTests;
    }

    protected override void OnEveryFrame()
    {
        ThreadSafeMessageExecutor.Run();
        if (newcomers.Find(static bot => bot.Game is not null) is not { } bot)
            return;

        newcomers.Remove(bot);
        dummyClientStatuses.Add(new DummyClientDisplayer(bot));
    }

    /// <summary>Nobody waits for the bots: each of them plays on, also when the scene is gone.</summary>
    private async void StartTests()
    {
        for (var i = 0; i < Count && IsAlive; i++)
        {
            var bot = new DummyClient(Constants.GetDummyClientSettings() with { ProgramRefused = OnProgramRefused });
            Game.Quitting += bot.Leave; // else the servers would wait for them for ever
            newcomers.Add(bot);
            _ = PlayForEver(bot);
            await Task.Delay(ClientDelay);
        }
    }

    /// <summary>Each bot hears it, on a thread of its own.</summary>
    private static void OnProgramRefused(string reason) => ThreadSafeMessageExecutor.Post(() =>
    {
        if (JinterUIManager.PopupCount == 0)
            WebServerClientModule.Instance.HandleResponseFailReason(reason);
    });

    private static async Task PlayForEver(DummyClient bot)
    {
        try
        {
            await bot.CreateAccount().ConfigureAwait(false);
            while (!bot.HasLeft)
            {
                await bot.PlayGame().ConfigureAwait(false);
                await Task.Delay(ReGameDelay).ConfigureAwait(false);
            }
        }
        catch (Exception error) when (error is BotStoppedException || bot.HasLeft)
        {
            // The log says why, or the window was closed.
        }
        catch (Exception error)
        {
            Log.Error($"bot {bot.UserInfo.Index} stops: {error}");
        }
    }
}
