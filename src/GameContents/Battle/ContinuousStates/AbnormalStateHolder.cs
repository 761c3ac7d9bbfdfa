using ClientDataContainer;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.ContinuousStates;

/// <summary>
/// The abnormal states of one unit, by type, the temporary ones apart from those that last the whole battle. Whatever comes
/// or goes is announced to the unit's event handler.
/// </summary>
public sealed class AbnormalStateHolder
{
    private const int MaxTotalCount = 100_000_000; // never reached

    private readonly Battle battle;
    private readonly Func<IUnitEventHandler> getEventHandler;
    private readonly SafeAddList<AbnormalState> permanentAbnormals;
    private readonly SafeAddList<AbnormalState> abnormals;
    private UnitInfo? masterInfo;

    public AbnormalStateHolder(Battle battle, Func<IUnitEventHandler> getEventHandler)
    {
        this.battle = battle;
        this.getEventHandler = getEventHandler;
        permanentAbnormals = new SafeAddList<AbnormalState>((int)AbnormalStateType.Max, MaxTotalCount, GetTotalCount);
        abnormals = new SafeAddList<AbnormalState>((int)AbnormalStateType.Max, MaxTotalCount, GetTotalCount);
    }

    public void SetMasterInfo(Unit master, UnitInfo masterInfo) => this.masterInfo = masterInfo;

    public bool AddOrUpdate(AbnormalState state) => Store(abnormals, state);

    public bool AddPermanent(AbnormalState state) => Store(permanentAbnormals, state);

    /// <summary>A state that doesn't pile up takes the place of an earlier one of its type, even of a stronger or longer one.</summary>
    private bool Store(SafeAddList<AbnormalState> list, AbnormalState state)
    {
        if (!CheckAbnormalValid(state))
            return false;

        var slot = (int)state.Type();
        if (!state.CanDuplicated() && !list.IsEmptyAt(slot))
        {
            var replaced = list.GetListAt(slot)![0];
            list.Remove(slot, replaced);
            AnnounceRemoved(replaced);
        }

        if (!list.Add(slot, state))
            return false;

        battle.ProcessEvent(
            new AddAbnormalStateEvent(state, GetMasterInfo(), battle.GetBattleEventIndex(), battle.CurrentTurn),
            getEventHandler(),
            static (e, handler) => handler.Process(e));
        return true;
    }

    /// <summary>A summoned unit acquires its first states before its party has told it who it is.</summary>
    private UnitInfo GetMasterInfo() => masterInfo ?? getEventHandler().GetOwner().GetUnitInfo();

    public void Remove(AbnormalState state)
    {
        abnormals.Remove((int)state.Type(), state);
        AnnounceRemoved(state);
    }

    private void AnnounceRemoved(AbnormalState state) => battle.ProcessEvent(
        new RemoveAbnormalStateEvent(state, battle.GetBattleEventIndex(), battle.CurrentTurn),
        getEventHandler(),
        static (e, handler) => handler.Process(e));

    /// <summary>Takes out temporary states of one type, picked at random, or all of them when <paramref name="count"/> is 0.</summary>
    public bool Dispel(AbnormalStateType type, int count)
    {
        if (!CheckAbnormalTypeValid(type) || abnormals.IsEmptyAt((int)type))
            return false;

        RemoveSome(abnormals.GetListAt((int)type)!, count);
        return true;
    }

    /// <summary>Takes out good or bad temporary states of any type, picked at random, or all of them when <paramref name="count"/> is 0.</summary>
    public void DispelAbnormalState(bool isGood, int count)
    {
        var candidates = GetAbnormalStates().FindAll(state => state.IsGood() == isGood);
        if (candidates.Count > 0)
            RemoveSome(candidates, count);
    }

    private void RemoveSome(List<AbnormalState> candidates, int count)
    {
        if (count <= 0 || count > candidates.Count)
            count = candidates.Count;

        foreach (var state in battle.GetSomeOfCandidates(count, candidates, RandomGeneratorUsedReason.DispelAbnormalState))
            Remove(state);
    }

    public void WakeUp()
    {
        if (abnormals.IsEmptyAt((int)AbnormalStateType.Sleep))
            return;

        foreach (var sleep in abnormals.GetListAt((int)AbnormalStateType.Sleep)!)
            AnnounceRemoved(sleep);
        abnormals.RemoveAll((int)AbnormalStateType.Sleep);
    }

    /// <summary>One of the unit's turns is over. The result names the types that lost a state, each once.</summary>
    public List<AbnormalStateType> DecreaseTick()
    {
        var endedTypes = new List<AbnormalStateType>();
        for (var slot = 0; slot < abnormals.Max; slot++)
        {
            if (abnormals.IsEmptyAt(slot))
                continue;

            var states = abnormals.GetListAt(slot)!;
            foreach (var state in states)
                state.DecreaseLeftTurn();

            if (!states.Exists(static state => state.IsEnded()))
                continue;

            foreach (var ended in states.FindAll(static state => state.IsEnded()))
                Remove(ended);
            endedTypes.Add((AbnormalStateType)slot);
        }

        return endedTypes;
    }

    public bool IsActivated(AbnormalStateType type) => !abnormals.IsEmptyAt((int)type) || !permanentAbnormals.IsEmptyAt((int)type);

    public bool IsActionDisabled() =>
        IsActivated(AbnormalStateType.Sleep) || IsActivated(AbnormalStateType.Stun) || IsActivated(AbnormalStateType.Freezing);

    public bool IsOnNonTarget() => IsActivated(AbnormalStateType.Hide);

    /// <summary>The temporary states of the type, then the permanent ones.</summary>
    public List<AbnormalState> GetAllAbnormalStates(AbnormalStateType type) =>
        CheckAbnormalTypeValid(type) ? [.. abnormals.GetListAt((int)type)!, .. permanentAbnormals.GetListAt((int)type)!] : [];

    /// <summary>All temporary states, by type and then by age.</summary>
    public List<AbnormalState> GetAbnormalStates()
    {
        var states = new List<AbnormalState>();
        for (var slot = 0; slot < abnormals.Max; slot++)
        {
            if (!abnormals.IsEmptyAt(slot))
                states.AddRange(abnormals.GetListAt(slot)!);
        }

        return states;
    }

    /// <summary>The temporary states of the type.</summary>
    public List<AbnormalState> GetAbnormalStates(AbnormalStateType type) => abnormals.GetListAt((int)type) ?? [];

    public int GetAbnormalTicks(AbnormalStateType type) => GetAllAbnormalStates(type).Sum(state => state.GetLeftTurn());

    public int GetTotalCount() => abnormals.Count();

    public (Unit? Invoker, int Damage) GetPoisonHpAndInvoker(int hp) => GetDamageAndInvoker(AbnormalStateType.Poison, hp);

    public (Unit? Invoker, int Damage) GetBurnDamageAndInvoker(int hp) => GetDamageAndInvoker(AbnormalStateType.Burning, hp);

    public (Unit? Invoker, int Damage) GetBleedDamageAndInvoker(int hp) => GetDamageAndInvoker(AbnormalStateType.Bleed, hp);

    /// <summary>
    /// What the states of the type take from a unit with that many hit points. The damage is credited to whoever caused the
    /// state that lasts longest, or the first one when all of them are permanent: every hit needs an attacker.
    /// </summary>
    private (Unit? Invoker, int Damage) GetDamageAndInvoker(AbnormalStateType type, int hp)
    {
        if (!IsActivated(type))
            return (null, 0);

        var states = GetAllAbnormalStates(type);
        var invoker = states[0].Invoker;
        var longest = 0;
        foreach (var state in states)
        {
            if (state.GetLeftTurn() <= longest)
                continue;

            longest = state.GetLeftTurn();
            invoker = state.Invoker;
        }

        return (invoker, (int)((long)hp * SumOfValues(type) / 100));
    }

    public int GetIncreasedDefenceForMoreEnemies() => SumOfValues(AbnormalStateType.IncreaseDefenceForMoreEnemies);

    public int GetIncreasedMagicAttackForLessEnemies() => SumOfValues(AbnormalStateType.IncreaseMagicAttackForLessEnemies);

    private int SumOfValues(AbnormalStateType type) => SumOfValues(abnormals, type) + SumOfValues(permanentAbnormals, type);

    private static int SumOfValues(SafeAddList<AbnormalState> list, AbnormalStateType type)
    {
        if (list.IsEmptyAt((int)type))
            return 0;

        var sum = 0;
        foreach (var state in list.GetListAt((int)type)!)
            sum += Math.Max(0, state.AbnormalStateTemplate.Value);
        return sum;
    }

    public static bool CheckAbnormalValid(AbnormalState state) => CheckAbnormalTypeValid(state.Type());

    public static bool CheckAbnormalTypeValid(AbnormalStateType type)
    {
        if (type is >= 0 and < AbnormalStateType.Max)
            return true;

        Log.Error($"Invalid abnormal type {type}");
        return false;
    }
}
