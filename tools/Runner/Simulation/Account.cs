using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Runner.Simulation;

/// <summary>
/// A player's account under the servers' own rules: it asks what the game asks, but without a connection, on a clock that
/// moves when it is told, and with luck that comes from a seed.
/// </summary>
internal sealed class Account : IAsyncDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("account");
    private readonly TurnedClock clock = new();
    private readonly Components components;
    private readonly Router router;
    private readonly PlayerStore store;
    private readonly AuthInfo auth = new() { AccountName = "player" };

    public Account(int seed, int firstHero)
    {
        var settings = new LocalServerSettings { DataFolder = folder.FullName, Clock = clock };
        components = new Components(
            (typeof(LocalServerSettings), settings), (typeof(TimeProvider), clock), (typeof(IRandomGenerator), new RandomGeneratorByFixedSeed(seed)));
        router = new Router(components);
        store = components.Get<PlayerStore>();
        auth.Password = Send(new CreateAccountRandomNickname(auth.AccountName, "", DeviceType.PcType, "")).Password;
        Demand(new Login(0));
        Demand(new UpdateFirstHeroId(firstHero));
    }

    /// <summary>As the servers have it now. What is changed here is lost, except through <see cref="Change"/>.</summary>
    public Player State => store.Transact(() => store.Find(auth.AccountName)!);

    public int Level => AccountLevelHelper.Instance.GetAccountLevel(State.Heroes);

    public DateTimeOffset Now => clock.GetUtcNow();

    /// <summary>The answer may be a refusal.</summary>
    public TResponse Ask<TResponse>(CommonRequest<TResponse> request) where TResponse : ICommonResponse
    {
        request.AuthInfo = auth;
        return Send(request);
    }

    public TResponse Demand<TResponse>(CommonRequest<TResponse> request) where TResponse : ICommonResponse =>
        Ask(request) is { Ok: true } answer ? answer : throw new InvalidOperationException($"refused: {request}");

    /// <summary>For what other servers do to the account.</summary>
    public void Change(Action<Player> change) => store.Transact(() =>
    {
        var player = store.Find(auth.AccountName)!;
        change(player);
        store.Save(player);
    });

    public void Wait(TimeSpan time) => clock.Turn(time);

    /// <summary>Takes the mails, except boxes when the player does without their luck.</summary>
    public void EmptyMailbox(bool withBoxes = true) =>
        Demand(new ReceivePosts([.. State.Mails.Where(mail => withBoxes || mail.Box.Length == 0).Select(mail => mail.Id)]));

    public int GradeOf(int hero) => State.FindHero(hero) is { } owned ? CharacterStatHelper.Instance.GetExternalLevel(owned) : 0;

    /// <summary>Who has to play that stage.</summary>
    public int MainHeroOf(StagesTemplate stage)
    {
        var firstHero = State.FirstHeroId;
        return stage.HeroConditionalRef.Exists(hero => hero.Id == firstHero) ? firstHero : stage.HeroConditionalRef[0].Id;
    }

    /// <summary>False when pieces or gold are short, or there is no higher grade.</summary>
    public bool TryUpgrade(int hero) =>
        State.FindHero(hero) is { } owned
        && CharacterStatHelper.Instance.GetNextIncreasingExpAndGold(owned) is var (pieces, _)
        && Ask(new IncreaseCharacterExp(hero, pieces)).Ok;

    /// <summary>As far as pieces and gold go, the lowest grades first.</summary>
    public void UpgradeHeroes()
    {
        while (State.Heroes.ConvertAll(hero => hero.TemplateId).OrderBy(GradeOf).Any(TryUpgrade))
        {
        }
    }

    public async ValueTask DisposeAsync()
    {
        await components.DisposeAsync();
        folder.Delete(recursive: true);
    }

    private TResponse Send<TResponse>(IWebRequest<TResponse> request) =>
        store.Transact(() => (TResponse)router.Find(request.GetType().Name)!.Answer(request));

    private sealed class TurnedClock : TimeProvider
    {
        private DateTimeOffset now = new(2026, 3, 2, 8, 0, 0, TimeSpan.Zero); // a Monday

        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

        public override DateTimeOffset GetUtcNow() => now;

        public void Turn(TimeSpan time) => now += time;
    }
}
