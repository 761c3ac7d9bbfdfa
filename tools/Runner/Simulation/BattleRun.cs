/*
 * Plays a single battle to its end without a game around it and returns it for the caller to read.
 * Play has Build make the battle from the settings, then repeats one fixed step: race a turn, tell
 * the log, stop at the turn limit, let the computer players shop, add a random request, process
 * what was asked. The step counter alone decides when shopping and requests come, and the seed
 * goes to the battle, the item pool and the random requests alike.
 */
using System.Collections.Concurrent;
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Runner.Simulation;

/// <summary>What a single battle is fought with.</summary>
internal sealed record BattleSettings
{
    public required int Seed { get; init; }

    public required List<PlayerSpec> Blue { get; init; }

    public required List<PlayerSpec> Red { get; init; }

    public int Round { get; init; }

    public int MapId { get; init; } = 1000;

    /// <summary>
    /// Play calls Stop after the step in which CurrentTurn reaches this number, so a battle that
    /// nobody wins still ends.
    /// </summary>
    public int Turns { get; init; } = 50;

    public GameMode Mode { get; init; } = GameMode.PVP;

    public int Gold { get; init; }

    /// <summary>Everybody buys items with the gold.</summary>
    public bool Shopping { get; init; }

    public bool Requests { get; init; }
}

/// <summary>Fights one battle between two teams of computer players.</summary>
internal static class BattleRun
{
    public static Battle Play(BattleSettings settings, RunLog log)
    {
        var battle = Build(settings, log);
        // Comes before the first turn, because an EventLog puts its own battle handler in place of
        // the dummy one here; events raised earlier would not reach it.
        log.StartRound(settings.Round, [battle]);
        var requests = settings.Requests ? new RandomRequests(settings.Seed) : null;

        for (var step = 1; battle.State != BattleState.Ended; step++)
        {
            battle.RaceTurn();
            log.EndStep();
            if (battle.State != BattleState.Ended && battle.CurrentTurn >= settings.Turns)
                battle.Stop();

            // Steps count from 1, so the first decision falls after step 50 and the next after
            // step 100.
            if (settings.Shopping && step % GameRun.StepsPerDecision == 0)
                GameRun.Decide(battle);
            // B0 is the nickname that Players.Make gives the first blue hero; when the battle has
            // no such unit, the request is left out.
            if (step % RandomRequests.StepsPerRequest == 0 && battle.GetUnit("B0") is { } hero)
                requests?.Add(hero);
            battle.ProcessUserRequests();
        }

        return battle;
    }

    private static Battle Build(BattleSettings settings, RunLog log)
    {
        // The odds come as drop, then shop, while the constructor below takes shop, then drop;
        // swapping the names here would swap the tables.
        var (dropOdds, shopOdds) = Battle.GetItemTierProbsFromRound(settings.Round);
        return new Battle(
            new DummyBattleEventHandler(),
            new PartyMakingInfo(Consts.TeamType.Blue, Players.Make(settings.Blue, "B", settings.Gold, log)),
            new PartyMakingInfo(Consts.TeamType.Red, Players.Make(settings.Red, "R", settings.Gold, log)),
            new ItemPool(new RandomGeneratorByFixedSeed(settings.Seed), []),
            TemplateContainer<MapsTemplate>.Find(settings.MapId),
            settings.Seed,
            EventRecordUsingType.Recorder,
            new ConcurrentQueue<EventRecord>(),
            new AIActionController(),
            new AITargetSelector(),
            new AISkillLevelUpController(),
            settings.Round,
            itemAlreadyAttributed: false,
            isClientBattle: false,
            shopOdds,
            dropOdds,
            settings.Mode,
            [],
            log.CreateUnitEventHandler);
    }
}
