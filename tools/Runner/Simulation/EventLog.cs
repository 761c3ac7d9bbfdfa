using System.Globalization;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using GameContents.Battle;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace Runner.Simulation;

/// <summary>
/// Writes every event and, after each played turn, the state of all units, and hashes what it writes. Two runs are equal
/// exactly when their last lines are; the first line that differs shows where they part.
/// </summary>
/// <param name="namesBattles">A game says which of its battles the next lines belong to.</param>
internal sealed class EventLog(TextWriter output, bool quiet, bool namesBattles) : RunLog, IDisposable
{
    private readonly IncrementalHash hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
    private IReadOnlyList<Battle> battles = [];
    private int round;
    private Battle? lastNamedBattle;
    private (Battle Battle, int Turn)? playedTurn;

    public override IUnitEventHandler CreateUnitEventHandler() => EventReceiver.Create<IUnitEventHandler>(this, battle: null);

    public override void StartRound(int round, IReadOnlyList<Battle> battles)
    {
        this.round = round;
        this.battles = battles;
        lastNamedBattle = null;
        if (namesBattles)
            WriteLine("round", round, battles.Count);
        foreach (var battle in battles)
            battle.SetBattleEventHandler(EventReceiver.Create<IBattleEventHandler>(this, battle));
    }

    public override void EndStep()
    {
        if (playedTurn is not var (battle, _))
            return;

        playedTurn = null;
        NameBattle(battle);
        WriteLine(["state", battle.CurrentTurn, .. battle.GetAllUnitsInBattle().Select(StateOf)]);
    }

    private void WriteEvent(Battle battle, string unit, BattleEvent battleEvent)
    {
        // The end check belongs to the turn that was played; whatever comes from elsewhere or later comes after its state.
        if (playedTurn is var (playedBattle, turn) && (battle != playedBattle || battleEvent.Turn > turn))
            EndStep();

        NameBattle(battle);
        WriteLine(battleEvent.GetId(), battleEvent.Turn, unit, battleEvent.GetType().Name, EventText.Of(battleEvent));
        if (battleEvent is EndTurnEvent)
            playedTurn = (battle, battleEvent.Turn);
    }

    private void NameBattle(Battle battle)
    {
        if (!namesBattles || battle == lastNamedBattle)
            return;

        lastNamedBattle = battle;
        WriteLine("battle", round, battles.TakeWhile(other => other != battle).Count());
    }

    /// <summary>Does a run and prints it.</summary>
    public static int Print(Options options, bool namesBattles, Action<EventLog> run)
    {
        using var output = new StreamWriter(Console.OpenStandardOutput(), new UTF8Encoding(encoderShouldEmitUTF8Identifier: false), 1 << 16);
        using var log = new EventLog(output, options.Has("--quiet"), namesBattles);
        run(log);
        output.Write($"hash\t{log.TakeHash()}\n");
        return 0;
    }

    private static string StateOf(Unit unit)
    {
        var items = unit.ItemInfo;
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{EventText.Unit(unit.GetUnitInfo())} {unit.GetCurrentHp()} {unit.GetMaxHp()} {EventText.Gauge(unit.GetCurrentActionGauge())} {items.GetGold()} {unit.GetLevel()} {unit.Position.GetX()} {Ids(items.GetItemDatasInInventory())}/{Ids(items.GetItemDatasInWarehouse())}");

        static string Ids(List<ItemData> items) => string.Join(',', items.Select(item => item.Id));
    }

    public void WriteLine(params object[] fields)
    {
        var line = string.Join('\t', fields.Select(field => Convert.ToString(field, CultureInfo.InvariantCulture))) + "\n";
        hash.AppendData(Encoding.UTF8.GetBytes(line));
        if (!quiet)
            output.Write(line);
    }

    public void WriteEnd(GameManager game)
    {
        var stars = game.GetCompletedStarConditions().Select(star => star.Completed ? 1 : 0);
        WriteLine("end", game.Round, game.BlueTeamWins, game.RedTeamWins, string.Join(',', stars));
    }

    /// <summary>Over all lines so far.</summary>
    public string TakeHash() => Convert.ToHexStringLower(hash.GetHashAndReset());

    public void Dispose() => hash.Dispose();

    /// <summary>Stands in for either kind of event handler and hands every event to the log.</summary>
    private class EventReceiver : DispatchProxy
    {
        private EventLog log = null!;
        private Battle? battle; // of a handler that hears a battle; a unit's handler follows its unit from battle to battle
        private Unit? owner;

        public static T Create<T>(EventLog log, Battle? battle)
            where T : class
        {
            var proxy = Create<T, EventReceiver>();
            var receiver = (EventReceiver)(object)proxy;
            receiver.log = log;
            receiver.battle = battle;
            return proxy;
        }

        protected override object? Invoke(MethodInfo? method, object?[]? args)
        {
            switch (args)
            {
                case [BattleEvent battleEvent]:
                    log.WriteEvent(battle ?? owner!.Battle, owner is null ? "-" : EventText.Unit(owner.GetUnitInfo()), battleEvent);
                    return null;
                case [Unit unit]:
                    owner = unit;
                    return null;
                default:
                    return method!.ReturnType == typeof(Unit) ? owner : false;
            }
        }
    }
}
