/*
 * Plays a game of several rounds through GameManager, with computer players on both sides or
 * against what the mode brings. Play repeats PlayRound until the rounds are used up or the game is
 * finished; PlayRound creates the battles, drives them with Step, and then prepares the next
 * round, tries the lost one again or ends. Buying goes through Decide, which only makes the item
 * controllers file requests, so ProcessUserRequests has to follow before anything is bought. The
 * settings, the log and the game are fixed in the constructor and shared by all steps.
 */
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Party;
using GameContents.Battle.SpecialTrade;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Runner.Simulation;

/// <summary>What a whole game is played with.</summary>
internal sealed record GameSettings
{
    public required GameMode Mode { get; init; }

    public required int Seed { get; init; }

    public required List<PlayerSpec> Blue { get; init; }

    public List<PlayerSpec> Red { get; init; } = [];

    /// <summary>
    /// Stays -1 in modes that Default gives no stage.
    /// </summary>
    public int StageNo { get; init; } = -1;

    /// <summary>Rounds that are played at most, replayed ones included.</summary>
    public int Rounds { get; init; } = 20;

    /// <summary>
    /// Once a running battle reaches this turn, Step times out the battles of the round.
    /// </summary>
    public int Turns { get; init; } = 200;

    public bool Trades { get; init; }

    public bool Retry { get; init; }

    public bool Requests { get; init; }

    /// <summary>
    /// Takes the first three playable heroes for blue and, in PVP only, the next three for red. The
    /// ranges throw when the list is shorter, so it must hold three heroes, or six for PVP.
    /// </summary>
    public static GameSettings Default(GameMode mode, int seed)
    {
        var heroes = PlayableCharacterListHolder.Instance.PlayableCharacters.ConvertAll(hero => new PlayerSpec(hero.Id));
        return new GameSettings
        {
            Mode = mode,
            Seed = seed,
            Blue = heroes[..3],
            Red = mode == GameMode.PVP ? heroes[3..6] : [],
            StageNo = mode switch
            {
                GameMode.PVEStory => 1000,
                GameMode.PVEClanDungeon => 1001,
                _ => -1,
            },
            Rounds = mode == GameMode.PVPAutoSetting ? 1 : 20,
        };
    }
}

/// <summary>
/// Plays a whole game with computer players. Steps, decisions and requests follow one fixed pattern, so a seed gives one game.
/// </summary>
internal sealed class GameRun
{
    /// <summary>
    /// BattleRun uses the same number, so computer players shop at the same pace in a single battle
    /// and in a game.
    /// </summary>
    public const int StepsPerDecision = 50;

    private const int DecisionsBetweenRounds = 20;
    /// <summary>
    /// An upper bound for the set-up loop, which otherwise ends only when every hero reports that
    /// it is finished.
    /// </summary>
    private const int MaxSetUpDecisions = 400;

    private readonly GameSettings settings;
    private readonly RunLog log;
    private readonly GameManager game;
    private readonly RandomRequests? requests;

    public GameRun(GameSettings settings, RunLog log)
    {
        this.settings = settings;
        this.log = log;
        if (settings.Requests)
            requests = new RandomRequests(settings.Seed);

        // Both teams start with the same gold, and the amount depends on the mode alone.
        var gold = settings.Mode switch
        {
            GameMode.PVPAutoSetting => Consts.AutoSettingStartingGold,
            GameMode.PVEClanDungeon => Consts.ClanDungeonStartGold,
            _ => Consts.StartingGold,
        };
        game = new GameManager(
            settings.Mode,
            settings.Seed,
            new PartyMakingInfo(Consts.TeamType.Blue, Players.Make(settings.Blue, "B", gold, log)),
            new PartyMakingInfo(Consts.TeamType.Red, Players.Make(settings.Red, "R", gold, log)),
            log.CreateUnitEventHandler,
            isClientBattle: false,
            NetworkType.Local,
            settings.StageNo,
            new StandingClock());
    }

    public GameManager Play()
    {
        // A retried round passes through here as well and uses up one of the Rounds, so a game
        // that is lost again and again still ends.
        for (var played = 0; played < settings.Rounds && !game.AllRoundFinished; played++)
            PlayRound();
        return game;
    }

    private void PlayRound()
    {
        // B0 is the first blue hero, named by Players.Make; the random requests are made in its
        // name too.
        game.GetPlayer("B0")?.SetPlayingCharacter();
        game.CreateRound(itemAlreadyAttributed: false, matchedEnemies: []);
        // Has to follow CreateRound, which makes the battles that the log attaches itself to, and
        // precede the first turn.
        log.StartRound(game.Round, game.GetBattles());

        if (settings.Mode == GameMode.PVPAutoSetting)
        {
            // In this mode the heroes are set up before the fight: each pass lets them ask and
            // then carries the requests out, until all are finished or the bound is reached.
            for (var i = 0; i < MaxSetUpDecisions && !game.GetBattles().All(HeroesAreFinished); i++)
                DecideAndProcess();
        }

        for (var step = 1; !game.IsRoundEnded(); step++)
            Step(step);

        // Null means that the game goes on to another round; otherwise Item1 being false is what
        // opens the way to a retry.
        var result = game.CheckAllRoundFinished();
        if (result is null)
        {
            game.StartWaitingNextRound();
            // Trades come before the ordinary decisions, so the heroes pay for them first and shop
            // with the gold that is left.
            if (settings.Trades)
                BuySpecialTrades();
            DecideBetweenRounds();
        }
        else if (settings.Retry && !result.Item1 && CanRetry())
        {
            // A retry is paid for first, then the free refreshes and assets are handed out, and
            // only then do the heroes decide, so that they can use them. Their decisions reach the
            // units through the battles of the round, hence before the release.
            game.DecreaseCurrentLifeOrChances();
            game.SetRefreshPriceFree(3);
            game.GiveAssetsForRetrying();
            DecideBetweenRounds();
            game.GatherEndedBattleInfosAndRelease();
            game.RetryRound();
            // Leaves here because the battles have already been gathered and released above.
            return;
        }

        game.GatherEndedBattleInfosAndRelease();
    }

    private void Step(int step)
    {
        game.RaceTurnOfBattles();
        log.EndStep();
        if (step % StepsPerDecision == 0)
            Decide();
        // The hero is looked up anew each time, since the battle it fights in can change from
        // round to round; without a battle or a unit no request is made.
        if (requests is not null && step % RandomRequests.StepsPerRequest == 0 && game.GetRelatedBattle("B0")?.GetUnit("B0") is { } hero)
            requests.Add(hero);
        game.ProcessUserRequests();

        // One battle over the limit is enough to time out the round, which then lets the loop in
        // PlayRound end.
        if (game.GetBattles().Any(battle => battle.State != BattleState.Ended && battle.CurrentTurn >= settings.Turns))
            game.TimeOutBattles();
    }

    /// <summary>
    /// NPCs count as finished, as only the heroes are waited for.
    /// </summary>
    private static bool HeroesAreFinished(Battle battle) => battle.GetAllUnitsInBattle().TrueForAll(unit => unit.IsNpc || unit.IsAiFinished());

    /// <summary>
    /// The last life is not spent on a retry: with one life left, only a remaining gem revive
    /// allows it.
    /// </summary>
    private bool CanRetry() =>
        settings.Mode == GameMode.PVEStory && (game.GetCurrentLifes() > 1 || game.GetCurrentGemReviveChances() > 0);

    private void DecideBetweenRounds()
    {
        for (var i = 0; i < DecisionsBetweenRounds; i++)
            DecideAndProcess();
    }

    private void DecideAndProcess()
    {
        Decide();
        game.ProcessUserRequests();
    }

    private void Decide()
    {
        foreach (var battle in game.GetBattles())
            Decide(battle);
    }

    /// <summary>
    /// Only files requests; the caller must have them processed. Units with another kind of item
    /// controller are passed over.
    /// </summary>
    public static void Decide(Battle battle)
    {
        foreach (var unit in battle.GetAllUnitsInBattle())
            (unit.ItemController as AIItemController)?.DecideAIItemRequests();
    }

    /// <summary>After a won boss round every hero that can pay buys the offer it is shown.</summary>
    private void BuySpecialTrades()
    {
        if (settings.Mode != GameMode.PVEStory || !game.IsBossRoundOfStory() || game.IsLastRoundOfStory() || game.GetFirstBattle() is not { } battle)
            return;

        var heroes = battle.GetAllAllyUnits().FindAll(unit => !unit.IsSetSummonUnit());
        // The offers are made for the coming round and drawn from a generator of their own: with
        // seed 7 after round 5 it starts from 12. Using it leaves other random sequences of the
        // run untouched.
        var offers = SpecialTradeFactory.Instance.CreateSpecialTradeData(
            game.Round + 1, new RandomGeneratorByFixedSeed(settings.Seed + game.Round), heroes.Count);
        // Pairs heroes and offers by position and stops at the shorter list; null offers mean that
        // nothing is bought.
        foreach (var (hero, offer) in heroes.Zip(offers ?? []))
        {
            if (!hero.ItemInfo.CanDecreaseGold(offer.Cost))
                continue;

            // The price is taken here, after the check above, and the offer is then handed to the
            // game with a callback that does nothing.
            hero.ItemInfo.DecreaseGold(offer.Cost, force: true);
            game.PushOrInvokeSpecialTradeData(offer, _ => { });
        }
    }
}
