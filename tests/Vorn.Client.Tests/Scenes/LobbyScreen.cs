using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Engine;
using Vorn.Engine.Testing;
using Vorn.LocalServer;
using Vorn.LocalServer.Games;

namespace Vorn.Client.Tests.Scenes;

/// <summary>A client on its first start, with real servers of its own that can be stopped and started.</summary>
public sealed class LobbyScreen : IDisposable
{
    private readonly ClientScreen client;
    private readonly string folder = Directory.CreateTempSubdirectory("vorn-server").FullName;
    private readonly LocalServerSettings settings;
    private LocalServers? servers;

    /// <param name="level">Administrators can give themselves what tests need.</param>
    /// <param name="games">How long live games wait for whom.</param>
    /// <param name="matchWait">For other people, before computer players join.</param>
    /// <param name="warRound">Of the clan ranking war, whatever day it is.</param>
    /// <param name="clock">Of the player and the servers.</param>
    public LobbyScreen(
        string language = "English", AccountAdminLevel level = AccountAdminLevel.Normal, LiveGameSettings? games = null, TimeSpan? matchWait = null, int? warRound = null,
        TimeProvider? clock = null)
    {
        settings = new LocalServerSettings
        {
            DataFolder = folder, LevelOfNewAccounts = level, Games = games ?? new(), MatchWait = matchWait ?? TimeSpan.FromMilliseconds(100), RankingWarRound = warRound,
            Clock = clock ?? new MovedClock(), Random = new Luck((ulong)Chance.Seed),
        };
        client = new ClientScreen(language);
        ClientScreen.SetClock(settings.Clock);
        UserInfo.Instance.LocalUserData = new ClientUserData();
        StartServers();
        WebServerClientModule.Instance.Initialize(Constants.GetWebServerClientConfig(Constants.Build.Local));
    }

    public Headless Screen => client.Screen;

    internal LocalServers Servers => servers!;

    public void StartServers()
    {
        servers = Task.Run(() => LocalServers.StartAsync(settings)).Result;
        Constants.UseLocalServers(servers.Address);
    }

    public void StopServers()
    {
        Task.Run(async () => await servers!.DisposeAsync()).Wait();
        servers = null;
    }

    /// <summary>The servers know nobody any more. Not while they run.</summary>
    public void LoseProgress()
    {
        Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);
    }

    /// <summary>As the player starts the program again: nothing is open, and what was saved is read anew.</summary>
    public void Start()
    {
        UserInfo.Instance.LocalUserData = new ClientUserData();
        JinterSceneManager.LoadScene(SceneType.InitScene);
        Screen.Step(3);
    }

    /// <summary>All the way into the lobby, as a player who picks the magician.</summary>
    /// <param name="look">Called on each screen on the way.</param>
    public void EnterLobby(Action? look = null) => ChooseHero("Magician", look);

    /// <inheritdoc cref="EnterLobby"/>
    public void ChooseHero(string hero, Action? look = null)
    {
        Start();
        WaitFor<ServiceAgreementUI>();
        look?.Invoke();
        Screen.Click("agree");
        Screen.Click("start");
        WaitFor<NewFirstHeroSelector>();
        look?.Invoke();
        Screen.StepSeconds(0.5);
        Screen.Click(hero);
        Screen.StepSeconds(0.5);
        WaitFor<MainSceneUI>();

        // Else a test that starts over at once is asked again.
        Assert.True(Screen.StepUntil(static () => UserInfo.Instance.DeckInfos[0].Characters[0] == UserInfo.Instance.FirstHeroId));
    }

    /// <summary>What no click can do.</summary>
    public TResponse Ask<TResponse>(ICommonRequest<TResponse> request) where TResponse : class, ICommonResponse
    {
        var answer = WebServerClientModule.Instance.CommonRequest(request);
        Assert.True(Screen.StepUntil(() => answer.IsCompleted));
        Assert.True(answer.Result.Ok, answer.Result.FailReason);
        return answer.Result.Response!;
    }

    /// <summary>With all its stars.</summary>
    public void ClearStage(int id)
    {
        var stars = new StageStars { TemplateId = id };
        stars.CreateDummyStars();
        for (var i = 0; i < stars.Stars.Count; i++)
            stars.SetStarCompleted(i, true);
        Ask(new ClearStory(stars));
    }

    /// <summary>The player has come behind the last stage that opens a door of the lobby.</summary>
    public void OpenDoors()
    {
        for (var stage = Consts.BaseStageId; stage <= Consts.BaseStageId + Constants.UnlockStageProgress.Max(); stage++)
            ClearStage(stage);
    }

    /// <summary>The first one that takes anybody. The lobby knows it after the next start.</summary>
    public void JoinClan()
    {
        Ask(new GetNewGlobalChats(0, null)); // the residents move in
        Ask(new AutoJoinClan(Ask(new GetRandomClanInfos()).RandomClanDatas.First(static clan => clan.Clan.AutoJoin).Clan.Name));
    }

    /// <summary>Until it can be clicked, too: nothing can be while the client waits for an answer.</summary>
    public T WaitFor<T>() where T : Node
    {
        Screen.WaitUntil(() => Find<T>() is not null && !JinterUIManager.IsLoading(), typeof(T).Name);
        return Find<T>()!;
    }

    public T? Find<T>() where T : Node => Screen.Game.Root.Descendants().OfType<T>().FirstOrDefault(static node => node.ActiveInTree);

    public void ExpectError(string part) => client.ExpectError(part);

    public void SavePng(string name) => client.SavePng("road/" + name);

    public void Dispose()
    {
        if (servers is not null)
            StopServers();
        client.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
