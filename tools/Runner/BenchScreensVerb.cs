/*
 * Drives the client against local servers and times every screen it can reach from the lobby.
 * Measure sets up the device, the tables and the servers, then EnterLobby brings a new player to a
 * lobby with stages cleared and a clan joined, and Walk clicks on from there. Walk compares the
 * views before and after each click to learn which screen has opened, and writes its times into
 * the shared dictionary. Run only prints that dictionary, slowest screen first. The set-up has to
 * keep its order, since the client needs its tables and the servers' address before the first
 * scene loads.
 */
using System.Globalization;
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Platform;
using Vorn.Engine.Views;
using Vorn.LocalServer;

namespace Runner;

/// <summary>Clicks through every screen behind the lobby and measures how long each takes to open, and its frames.</summary>
internal sealed class BenchScreensVerb : IVerb
{
    private const int MostClicks = 1500;
    private const int MostKeys = 8;
    private const int LeastScreens = 40;
    private const int FramesToOpen = 12;
    private const int FramesToLook = 20;

    private readonly Dictionary<string, ScreenTimes> times = [];

    public string Name => "bench screens";

    public string Help => "[WIDTH HEIGHT]: how long each screen takes to open, and its frames";

    public int Run(string[] args)
    {
        // Any count of arguments other than two gives 1280 by 720, even a width alone.
        var (width, height) = args.Length == 2 ? (int.Parse(args[0], CultureInfo.InvariantCulture), int.Parse(args[1], CultureInfo.InvariantCulture)) : (1280, 720);
        var folder = Directory.CreateTempSubdirectory("vorn").FullName;
        foreach (var (screen, seen) in Measure(folder, width, height).OrderByDescending(static pair => pair.Value.Opening))
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{screen,-36} opens in {seen.Opening,6:0.0} ms, 95 of 100 frames below {seen.Frame,5:0.0}"));
        Directory.Delete(folder, recursive: true);
        return 0;
    }

    /// <param name="folder">Afterwards it holds a player who has been in the lobby.</param>
    public IReadOnlyDictionary<string, ScreenTimes> Measure(string folder, int width, int height)
    {
        Log.SetNeverExit(true);
        Device.Current = new Device(folder);
        JsonLoader.InitializeJsonData();
        var clock = NoonClock.Start();
        // The start runs on the thread pool, because this thread blocks until the servers are
        // there and couldn't carry on their work meanwhile.
        var servers = Task.Run(() => LocalServers.StartAsync(new LocalServerSettings
        {
            DataFolder = Path.Combine(folder, "server"), LevelOfNewAccounts = AccountAdminLevel.Administrator, MatchWait = TimeSpan.FromHours(1), RankingWarRound = 0,
            Clock = clock,
        })).Result;
        Constants.UseLocalServers(servers.Address);
        using (var screen = new TimedScreen(width, height))
        {
            EnterLobby(screen);
            Walk(screen);
        }

        Task.Run(async () => await servers.DisposeAsync()).Wait();
        // A walk that got stuck early would give fine times for a few screens, so fewer than 40 is
        // an error and not a result.
        return times.Count >= LeastScreens ? times : throw new InvalidOperationException($"Only these screens were found: {string.Join(", ", times.Keys)}");
    }

    private static void EnterLobby(TimedScreen screen)
    {
        UserInfo.Instance.LocalUserData = new ClientUserData(); // of a player before this one
        JinterSceneManager.LoadScene(SceneType.InitScene);
        screen.Click("agree");
        screen.Click("start");
        screen.Click("Magician");
        screen.StepUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.MainScene && !JinterUIManager.IsLoading(), "the lobby");
        // Both ends are included: with a highest unlock progress of 30, the stages from the base
        // number to 30 above it are cleared, each with its first star only.
        for (var stage = Consts.BaseStageId; stage <= Consts.BaseStageId + Constants.UnlockStageProgress.Max(); stage++)
            Ask(screen, new ClearStory(new StageStars { TemplateId = stage, Stars = [new StageStar { Completed = true }, new StageStar(), new StageStar()] }));
        Ask(screen, new GetNewGlobalChats(0, null)); // the residents move in, and found clans
        // The clan has to exist by now, which is why the chat request comes first; without one
        // that takes members by itself, First throws.
        Ask(screen, new AutoJoinClan(Ask(screen, new GetRandomClanInfos()).RandomClanDatas.First(static clan => clan.Clan.AutoJoin).Clan.Name));
        JinterSceneManager.LoadScene(SceneType.InitScene);
        // Waiting for the title first keeps the next wait from being met by the lobby that is
        // being left.
        screen.StepUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.InitScene, "the title");
        screen.StepUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.MainScene && !JinterUIManager.IsLoading(), "the lobby");
    }

    private static TResponse Ask<TResponse>(TimedScreen screen, ICommonRequest<TResponse> request) where TResponse : class, ICommonResponse
    {
        var answer = WebServerClientModule.Instance.CommonRequest(request);
        // The game goes on drawing frames while the request is under way; Result is read only once
        // the answer is there, so it doesn't block.
        screen.StepUntil(() => answer.IsCompleted, request.GetType().Name);
        return answer.Result.Response is { Ok: true } response ? response : throw new InvalidOperationException($"The servers refuse {request.GetType().Name}");
    }

    private void Walk(TimedScreen screen)
    {
        var tour = new Tour();
        screen.StepUntil(() => screen.Reader.Clickables.Any(), "something to click");
        // Ends after 1500 rounds, when the tour is over, or after eight presses of Escape in a
        // row; a click sets that count back to zero.
        for (var (clicks, keys) = (0, 0); clicks < MostClicks && keys < MostKeys && !Tour.IsOver(screen.Reader); clicks++)
        {
            var before = ViewsOf(screen);
            double longest;
            if (tour.FindNext(screen.Reader) is { } next)
            {
                longest = screen.Click(next);
                keys = 0;
            }
            else
            {
                // With nothing left to click, Escape is held for one frame so that the game sees
                // it, which may lead back to a screen with more to click.
                screen.Game.Keyboard.Press(Key.Escape);
                longest = screen.Step();
                screen.Game.Keyboard.Release(Key.Escape);
                keys++;
            }

            screen.StepUntil(static () => !JinterUIManager.IsLoading(), "an answer");
            // The opening time is the longest single frame, not the sum: a click of 18 ms followed
            // by frames of 30 and 9 counts as 30. Frames spent waiting for an answer above are
            // left out.
            for (var i = 0; i < FramesToOpen; i++)
                longest = Math.Max(longest, screen.Step());
            // Only views that weren't there before count as opened, and a screen that opens again
            // keeps its worst time.
            foreach (var opened in ViewsOf(screen).Except(before))
                TimesOf(opened).Opening = Math.Max(TimesOf(opened).Opening, longest);

            // The last view in the reader's order is taken for the one on top, and the next 20
            // frames are credited to it alone.
            if (ViewsOf(screen).LastOrDefault() is { } top)
            {
                for (var i = 0; i < FramesToLook; i++)
                    TimesOf(top).Add(screen.Step());
            }
        }
    }

    /// <summary>
    /// The first question about a view makes its entry, so callers needn't check, but asking also
    /// adds to the count of screens found.
    /// </summary>
    private ScreenTimes TimesOf(string view) => times.TryGetValue(view, out var known) ? known : times[view] = new ScreenTimes();

    /// <summary>Rows and small windows belong to the screen that shows them.</summary>
    private static List<string> ViewsOf(TimedScreen screen) =>
        [.. screen.Reader.Nodes.OfType<View>().Where(static view => view.GetType().IsDefined(typeof(ViewAttribute), inherit: false) && !IsPart(view)).Select(static view => view.GetType().Name)];

    /// <summary>
    /// Looks all the way up, so a view inside a plain panel inside another view is a part as well.
    /// </summary>
    private static bool IsPart(Node node) => node.Parent is { } parent && (parent is View || IsPart(parent));
}
