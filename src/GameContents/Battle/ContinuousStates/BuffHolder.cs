/*
 * Keeps a unit's stat buffs in two tables with one slot per BuffStatType, the temporary ones in
 * buffs and the lasting ones in permanentBuffs. AddOrUpdate and AddPermanent first remove what the
 * new buff replaces, then store it, and additions and removals go through battle.ProcessEvent to
 * the unit's handler. DecreaseTick counts down the temporary table alone and removes what has run
 * out. AdjustBuff and GetBuffPercentageStat read both tables afresh at each call, so no computed
 * stat has to be kept up to date.
 */
using ClientDataContainer;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.ContinuousStates;

/// <summary>
/// The stat buffs of one unit. A stat has one temporary buff at a time, the newest, and one permanent buff from each skill.
/// Whatever comes or goes is announced to the unit's event handler.
/// </summary>
public sealed class BuffHolder
{
    private const int MaxTotalCount = 100_000_000; // never reached

    private readonly Battle battle;
    private readonly Func<IUnitEventHandler> getEventHandler;
    private readonly SafeAddList<Buff> permanentBuffs;
    private readonly SafeAddList<Buff> buffs;
    private UnitInfo? masterInfo;

    public BuffHolder(Battle battle, Func<IUnitEventHandler> getEventHandler)
    {
        this.battle = battle;
        this.getEventHandler = getEventHandler;
        // Each table is capped by its own count. The counting methods read fields that are still
        // unset here, which works because SafeAddList calls them only in Add.
        permanentBuffs = new SafeAddList<Buff>((int)BuffStatType.Max, MaxTotalCount, GetTotalPermanentCount);
        buffs = new SafeAddList<Buff>((int)BuffStatType.Max, MaxTotalCount, GetTotalCount);
    }

    public void SetMasterInfo(Unit master, UnitInfo masterInfo) => this.masterInfo = masterInfo;

    /// <summary>Replaces the stat's temporary buff, whatever it was worth.</summary>
    public bool AddOrUpdate(Buff buff)
    {
        if (!CheckStatValid(buff.StatType))
            return false;

        // The old buff goes first, so its removal is announced before the addition. Taking element
        // 0 is enough, since this method leaves at most one buff in a slot.
        if (!buffs.IsEmptyAt((int)buff.StatType))
            Remove(buffs.GetListAt((int)buff.StatType)![0]);

        if (!buffs.Add((int)buff.StatType, buff))
            return false;

        AnnounceAdded(buff);
        return true;
    }

    public bool AddPermanent(Buff buff)
    {
        if (!CheckStatValid(buff.StatType))
            return false;

        // Matching on the skill's template id lets a skill replace its own earlier buff, while
        // those of other skills stay and add up. FindAll returns a new list, so RemovePermanent
        // can shrink the slot during the loop.
        foreach (var earlier in permanentBuffs.GetListAt((int)buff.StatType)!.FindAll(other => other.SkillTemplate.Id == buff.SkillTemplate.Id))
            RemovePermanent(earlier);

        if (permanentBuffs.Add((int)buff.StatType, buff))
            AnnounceAdded(buff);
        return true;
    }

    public void Remove(Buff buff)
    {
        buffs.Remove((int)buff.StatType, buff);
        AnnounceRemoved(buff);
    }

    public void RemovePermanent(Buff buff)
    {
        permanentBuffs.Remove((int)buff.StatType, buff);
        AnnounceRemoved(buff);
    }

    public bool DispelAll()
    {
        // GetBuffs returns a fresh list, so Remove can change the slots meanwhile. Permanent buffs
        // stay.
        foreach (var buff in GetBuffs())
            Remove(buff);
        return true;
    }

    private void AnnounceAdded(Buff buff) => battle.ProcessEvent(
        new AddBuffEvent(buff, GetMasterInfo(), battle.GetBattleEventIndex(), battle.CurrentTurn),
        getEventHandler(),
        static (e, handler) => handler.Process(e));

    /// <summary>A summoned unit acquires its first buffs before its party has told it who it is.</summary>
    private UnitInfo GetMasterInfo() => masterInfo ?? getEventHandler().GetOwner().GetUnitInfo();

    private void AnnounceRemoved(Buff buff) => battle.ProcessEvent(
        new RemoveBuffEvent(buff, battle.GetBattleEventIndex(), battle.CurrentTurn),
        getEventHandler(),
        static (e, handler) => handler.Process(e));

    /// <summary>The stat with its buffs. Percentages count from the unbuffed value and nothing is cut off at 0.</summary>
    public int AdjustBuff(BuffStatType stat, int value)
    {
        if (permanentBuffs.IsEmptyAt((int)stat) && buffs.IsEmptyAt((int)stat))
            return value;

        // The order of the four sums is part of the result: they are doubles.
        var sum = 0.0;
        AddSumValues(permanentBuffs, stat, SumType.Normal, value, ref sum);
        AddSumValues(buffs, stat, SumType.Normal, value, ref sum);
        AddSumValues(permanentBuffs, stat, SumType.PercentageMultiplied, value, ref sum);
        AddSumValues(buffs, stat, SumType.PercentageMultiplied, value, ref sum);
        // With a value of 55, a flat 30 and 10 percent, the sum is 30 + 5.5 and the total of 90.5
        // is cut to 90; the percentage doesn't see the flat 30.
        return sum == 0 ? value : (int)(sum + value);
    }

    private static void AddSumValues(SafeAddList<Buff> list, BuffStatType stat, SumType sumType, int value, ref double sum)
    {
        if (list.IsEmptyAt((int)stat))
            return;

        foreach (var buff in list.GetListAt((int)stat)!)
        {
            if (buff.SumType == sumType)
                sum += GetSumValue(buff, value);
        }
    }

    /// <summary>What one buff adds to the unbuffed value.</summary>
    public static double GetSumValue(Buff buff, int value)
    {
        switch (buff.SumType)
        {
            case SumType.Normal:
                return buff.ModifyValue;

            case SumType.PercentageMultiplied:
                return value * buff.ModifyValue / 100.0;

            // AdjustBuff doesn't get here, as AddSumValues passes on only buffs of the sum type it
            // was asked for.
            default:
                Log.Error($"permanent buff type invalid! {buff.SumType}");
                return 0;
        }
    }

    /// <summary>The percentage buffs of the stat added up.</summary>
    public int GetBuffPercentageStat(BuffStatType stat) => SumOfPercentages(permanentBuffs, stat) + SumOfPercentages(buffs, stat);

    /// <summary>
    /// Flat buffs are left out and signs count: 20 and -5 percent give 15.
    /// </summary>
    private static int SumOfPercentages(SafeAddList<Buff> list, BuffStatType stat)
    {
        if (list.IsEmptyAt((int)stat))
            return 0;

        var sum = 0;
        foreach (var buff in list.GetListAt((int)stat)!)
        {
            if (buff.SumType == SumType.PercentageMultiplied)
                sum += buff.ModifyValue;
        }

        return sum;
    }

    /// <summary>One of the unit's turns is over.</summary>
    public void DecreaseTick()
    {
        for (var slot = 0; slot < buffs.Max; slot++)
        {
            if (buffs.IsEmptyAt(slot))
                continue;

            var held = buffs.GetListAt(slot)!;
            // The whole slot is counted down before anything is removed. IsEnded holds below 1, so
            // a duration of 3 ends at the third call.
            foreach (var buff in held)
                buff.DecreaseLeftTurn();

            if (!held.Exists(static buff => buff.IsEnded()))
                continue;

            // FindAll copies the ended buffs, because held is the slot's own list and Remove
            // shrinks it.
            foreach (var ended in held.FindAll(static buff => buff.IsEnded()))
                Remove(ended);
        }
    }

    /// <summary>
    /// The validity check must come first, since GetListAt gives null for a bad index. A buff of
    /// exactly 0 counts as good.
    /// </summary>
    public bool IsOnBuff(BuffStatType stat, bool isGood) =>
        CheckStatValid(stat)
        && (permanentBuffs.GetListAt((int)stat)!.Exists(buff => buff.IsGood() == isGood)
            || buffs.GetListAt((int)stat)!.Exists(buff => buff.IsGood() == isGood));

    /// <summary>All temporary buffs, by stat.</summary>
    public List<Buff> GetBuffs()
    {
        var all = new List<Buff>();
        for (var slot = 0; slot < buffs.Max; slot++)
        {
            if (!buffs.IsEmptyAt(slot))
                all.AddRange(buffs.GetListAt(slot)!);
        }

        return all;
    }

    /// <summary>
    /// Hands out the live table, so a change made through it is not announced.
    /// </summary>
    public SafeAddList<Buff> Buffs() => buffs;

    public int GetTotalCount() => buffs.Count();

    public int GetTotalPermanentCount() => permanentBuffs.Count();

    /// <summary>
    /// Max is the number of slots, not a stat, so it is rejected along with negative values.
    /// </summary>
    private static bool CheckStatValid(BuffStatType stat)
    {
        if (stat is >= 0 and < BuffStatType.Max)
            return true;

        Log.Error($"Invalid buff stat type {stat}");
        return false;
    }
}
