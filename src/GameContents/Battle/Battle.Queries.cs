/*
 * Ends a battle, carries out what its players asked for, and answers questions about its units,
 * special trades and prices. A win or a loss first goes out as an event, then End sets State and
 * Winner and may pay the round's gold; the battle's record and its events are meant to be read
 * only after that. Nearly all questions start from the two parties, which GetParty picks by a
 * flag, so a negated flag means the opponents. Modifiers from special trades and from units are
 * whole percentages here, returned as multipliers around 1.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle;

// How a battle ends, and what its units and its owner ask of it.
public sealed partial class Battle
{
    /// <summary>When both sides fall in one turn, the battle is lost.</summary>
    public bool CheckBattleEnded()
    {
        // State is not looked at, so a caller has to stop asking once this returned true: another
        // call would raise the event and pay the gold again.
        if (allies.IsEliminated())
            Lose();
        else if (enemies.IsEliminated())
            Win();
        else
            return false;
        return true;
    }

    public void Win()
    {
        // Goes out before End, so State and Winner still hold their old values when ProcessEvent
        // is called.
        ProcessEvent(new WinEvent(CurrentTurn, GetBattleEventIndex(), CurrentTurn), eventHandler, static (e, handler) => handler.Process(e));
        End(isAllyWin: true);
    }

    public void Lose()
    {
        ProcessEvent(new LoseEvent(CurrentTurn, GetBattleEventIndex(), CurrentTurn), eventHandler, static (e, handler) => handler.Process(e));
        End(isAllyWin: false);
    }

    private void End(bool isAllyWin)
    {
        State = BattleState.Ended;
        Winner = isAllyWin;
        // State and Winner are set by now, so the result can be read even when no gold is paid
        // here.
        if (receiveItemJobsByPacket)
            return;

        // The losers get more, so that they can catch up in the next round.
        var gold = GetRoundClearGold(Round);
        // Each member gets the full amount, not a share: with 10 gold for the round, every winner
        // gains 10 and every loser 20.
        GiveGold(GetParty(isAllyWin), gold);
        GiveGold(GetParty(!isAllyWin), 2 * gold);
    }

    private static void GiveGold(Party.Party party, int gold)
    {
        foreach (var unit in party.Members)
            unit.GainGold(gold);
    }

    /// <summary>
    /// Rounds past the end of the table use its last entry: with 5 entries, round 7 reads index 4.
    /// </summary>
    public int GetRoundClearGold(int round) => Consts.RoundClearGold[Math.Min(Consts.RoundClearGold.Length - 1, round)];

    /// <summary>The turn limit was reached: the healthier side wins, and the allies when both are equal.</summary>
    public void Stop()
    {
        // Sums, not averages, so numbers count: three units at half health (1.5) beat a single
        // unhurt one (1.0).
        if (SumOfHpRates(allies) >= SumOfHpRates(enemies))
            Win();
        else
            Lose();

        static double SumOfHpRates(Party.Party party)
        {
            var sum = 0.0;
            foreach (var unit in party.Units)
                sum += unit.GetCurrentHpRate();
            return sum;
        }
    }

    /// <summary>
    /// Lost whatever the health of both sides, unlike Stop.
    /// </summary>
    public void TimeOut() => Lose();

    public void Pause()
    {
        // Only a running battle can be paused and only a paused one resumed, so this pair cannot
        // bring an ended battle back to life.
        if (State == BattleState.Playing)
            State = BattleState.Paused;
        else
            Log.Warn($"Pause should be called when state is playing. now state {State}");
    }

    public void Resume()
    {
        if (State == BattleState.Paused)
            State = BattleState.Playing;
        else
            Log.Warn($"Resume should be called when state is paused. now state {State}");
    }

    /// <summary>
    /// Breaks the battle off without event, gold or a new Winner. False means that it had ended
    /// already and nothing was changed.
    /// </summary>
    public bool Exit()
    {
        if (State == BattleState.Ended)
            return false;

        State = BattleState.Ended;
        return true;
    }

    public void Initialize() => State = BattleState.Playing;

    /// <summary>Takes the battle's record; from then on the units refuse item requests.</summary>
    public EndedBattleInfos GetEndedBattleInfos()
    {
        ReleasedBattleResources = true;
        return GetEndedBattleInfosAndRelease();
    }

    /// <summary>The record alone. Requests that are still on their way are carried out.</summary>
    public EndedBattleInfos GetEndedBattleInfosAndRelease()
    {
        if (State != BattleState.Ended)
            Log.AssertAndError($"invalid state {State}");
        return new EndedBattleInfos(allies, enemies, Winner);
    }

    public IEnumerable<EventRecord>? GetEventRecords()
    {
        // The records are handed out only after the end; before it the caller gets null.
        if (State == BattleState.Ended)
            return eventRecorder.GetEventRecords();

        Log.AssertAndError("use when all battle ended!");
        return null;
    }

    /// <summary>Between two steps: what players chose to learn, to buy and to move.</summary>
    public void ProcessUserRequests()
    {
        ProcessRequestsOf(allies);
        ProcessRequestsOf(enemies);

        void ProcessRequestsOf(Party.Party party)
        {
            // Counting by index tolerates a list that changes while requests are carried out,
            // where foreach would throw.
            for (var i = 0; i < party.Units.Count; i++)
            {
                var unit = party.Units[i];
                // One unit may learn several skills in a row. The loop ends only when the
                // controller answers -1, so ProcessSkillLevelUp has to use up the choice it
                // carries out.
                while (unit.SkillLevelUpController is { } controller && controller.GetLevelUpSkill(CurrentTurn) != -1)
                    unit.ProcessSkillLevelUp();
                unit.ProcessItemRequests();
            }
        }
    }

    public Unit? GetUnit(string nickname)
    {
        // Allies are searched first and the first match wins, which matters because copies of a
        // unit carry its name.
        return Find(allies.Units) ?? Find(enemies.Units);

        Unit? Find(List<Unit> units)
        {
            foreach (var unit in units)
            {
                if (unit.Nickname == nickname)
                    return unit;
            }

            return null;
        }
    }

    public UnitInfo? GetUnitInfo(string nickname) => GetUnit(nickname)?.GetUnitInfo();

    public Unit? GetUnit(UnitInfo info)
    {
        // UnitIndex counts within one side, so it means nothing without IsAlly.
        if (GetParty(info.IsAlly).GetUnitAtIndex(info.UnitIndex) is { } unit)
            return unit;

        Log.AssertAndError($"character count overflow {info.UnitIndex}");
        return null;
    }

    public Unit? GetSkillUser(UnitInfo info) => GetUnit(info);

    public Party.Party GetParty(bool requestedFromAlly) => requestedFromAlly ? allies : enemies;

    /// <summary>The allies, then the enemies. A new list, like all of these.</summary>
    public List<Unit> GetAllUnitsInBattle() => [.. allies.Units, .. enemies.Units];

    public List<Unit> GetAllAllyUnits() => allies.GetUnits();

    public List<Unit> GetAllEnemyUnits() => enemies.GetUnits();

    public List<Unit> GetAllUnits(bool isAlly) => GetParty(isAlly).GetUnits();

    /// <summary>Who fights for that side now: charmed units fight for the other one.</summary>
    public List<Unit> GetAllAliveTargetableUnits(bool isAlly) =>
        [.. GetParty(isAlly).GetAliveTargetableUnitsOfParty(), .. GetParty(!isAlly).GetFascinatedUnitsOfParty()];

    public List<Unit> GetActionableUnits() => [.. allies.GetActionableUnitsOfParty(), .. enemies.GetActionableUnitsOfParty()];

    /// <summary>
    /// isAlly is the caller's side; the search runs through the other one. Charmed units there are
    /// not left out, unlike in GetAllAliveTargetableUnits.
    /// </summary>
    public Unit? GetAliveTargetableClosestEnemy(Unit caller, bool isAlly)
    {
        Unit? closest = null;
        var shortest = int.MaxValue;
        foreach (var unit in GetParty(!isAlly).Units)
        {
            if (unit.IsDead() || !unit.IsTargetable())
                continue;

            var distance = Math.Abs(caller.Position.GetX() - unit.Position.GetX());
            // Strictly smaller, so of equals the first in the party stays: from cell 2, enemies on
            // 1 and 3 are both 1 away. Null when nobody qualifies.
            if (distance < shortest)
            {
                closest = unit;
                shortest = distance;
            }
        }

        return closest;
    }

    /// <summary>
    /// The sort is stable, so equally fast units keep their order. The list passed in is left as it
    /// is.
    /// </summary>
    public List<Unit> GetOrderedBySpeed(List<Unit> units) => [.. units.OrderByDescending(static unit => unit.GetSpeed())];

    public double GetSpeedProportionOfUnit(Unit caller, IEnumerable<Unit> units)
    {
        var sum = 0;
        var own = 0;
        foreach (var unit in units)
        {
            var speed = unit.GetSpeed();
            sum += speed;
            if (unit == caller)
                own = speed;
        }

        // Speeds 30, 50 and 20 give the first unit 0.3. The test for 0 covers a caller that is
        // missing from the units and keeps an empty list from dividing by zero.
        return own == 0 ? 0 : (double)own / sum;
    }

    /// <summary>
    /// The share is taken among the units of both sides that can act now, so it shifts as units
    /// fall or are disabled.
    /// </summary>
    public double GetTurnAcquirablePerentageOfUnit(Unit unit) =>
        unit.IsActionDisabled() || unit.IsDead() ? 0 : GetSpeedProportionOfUnit(unit, GetActionableUnits());

    /// <summary>
    /// isAlly is the side of the one who moves. Only those fighting for the other side fill a cell,
    /// among them charmed units of the mover's own party; friends never block.
    /// </summary>
    public bool CanGo(int x, bool isAlly)
    {
        if (!Map.CanGo(x))
            return false;

        var standing = 0;
        foreach (var unit in GetAllAliveTargetableUnits(!isAlly))
        {
            if (unit.Position.GetX() == x)
                standing++;
        }

        return standing < MaxUnitsInVorn;
    }

    public BattleStatus GetCurrentBattleStatus()
    {
        var (allyLeader, allyPercentage) = StatusOf(allies);
        var (enemyLeader, enemyPercentage) = StatusOf(enemies);
        return new BattleStatus(allyLeader, allyPercentage, enemyLeader, enemyPercentage);

        static (string Leader, int Percentage) StatusOf(Party.Party party)
        {
            if (party.Units.Count == 0)
                return ("", 0); // every hero of the side was unknown

            var sum = 0;
            // Each rate is cut to a whole percentage before the average, which is cut again: 0.999
            // and 0.5 give 99 + 50 = 149, then 74.
            foreach (var unit in party.Units)
                sum += (int)(unit.GetCurrentHpRate() * 100);
            return (party.Units[0].Nickname, sum / party.Units.Count);
        }
    }

    public Unit? GetPlayingUnit() => playingUnit;

    public void SetPlayingUnit(Unit unit) => playingUnit = unit;

    public IBattleEventHandler GetEventHandler() => eventHandler;

    public void SetBattleEventHandler(IBattleEventHandler handler) => eventHandler = handler;

    public IUnitEventHandler CreateUnitEventHandler() => createUnitEventHandler();

    public bool IsPVP() => GameMode == GameMode.PVP;

    /// <summary>The arena's duel and its team fights, to which everybody comes with what they have. Its other rounds are against monsters.</summary>
    public static bool IsBetweenPlayers(GameMode mode, int round) => mode == GameMode.PVP && round is 2 or >= 6;

    public bool IsLabyrinth() => GameMode == GameMode.PVE;

    public bool IsStory() => GameMode == GameMode.PVEStory;

    public bool IsAutoSetting() => GameMode == GameMode.PVPAutoSetting;

    public bool IsClanDungeon() => GameMode == GameMode.PVEClanDungeon;

    public bool IsAutoSetBattle() => GameMode == GameMode.PVPAutoSetBattle;

    /// <summary>
    /// This is the battle's own list, not a copy, so changes made by a caller would reach the
    /// battle.
    /// </summary>
    public List<StageSpecialTradesTemplate> GetStageSpecialTradesTemplates() => specialTradesInOrder;

    /// <summary>0 when no such trade is in force.</summary>
    public int GetAdditionalStatOfSpecialTrade(SpecialTradeType type) => specialTrades[(int)type]?.Value ?? 0;

    /// <summary>
    /// A trade whose Value is 0 still counts as in force, which GetAdditionalStatOfSpecialTrade
    /// alone could not tell.
    /// </summary>
    private bool IsInForce(SpecialTradeType type) => specialTrades[(int)type] is not null;

    public bool IsRefreshFree() => IsInForce(SpecialTradeType.ThreeRoundRefreshPriceFree);

    /// <summary>
    /// The part of the price that is left to pay: a value of 20 gives 0.8, no trade gives 1.
    /// </summary>
    public double GetDiscount() => (100 - GetAdditionalStatOfSpecialTrade(SpecialTradeType.ThreeRoundDiscount)) / 100.0;

    /// <summary>
    /// A value of 50 gives 1.5. Dividing by 100.0 rather than 100 keeps the fraction.
    /// </summary>
    public double GetGoldIncreaseRate() => (GetAdditionalStatOfSpecialTrade(SpecialTradeType.ThreeRoundAdditionalGold) + 100) / 100.0;

    public double GetIncreasedExpRate() => (GetAdditionalStatOfSpecialTrade(SpecialTradeType.ThreeRoundExpIncrease) + 100) / 100.0;

    public bool IsHighCoolFirst() => IsInForce(SpecialTradeType.ThreeRoundHighCoolFirst);

    /// <summary>Whether a drop comes twice. In the clan dungeon that is drawn.</summary>
    public bool GetDropDoubled()
    {
        if (!IsInForce(SpecialTradeType.ThreeRoundDropBy2Level))
            return false;
        if (!IsClanDungeon())
            return true;

        // Without probabilities for the dungeon nothing is doubled, and no random number is used
        // up.
        if (ItemDropTierProbs is not { } probs)
            return false;
        // Anything but the lowest level counts as doubled, so the odds follow from the width of
        // the range.
        return GetRandom(probs.DropLevelMin, probs.DropLevelMax, RandomGeneratorUsedReason.ClanDungeonProb) != probs.DropLevelMin;
    }

    /// <summary>
    /// The units' reductions add up but stop at 100: 30 and 80 make 110, so the multiplier is 0,
    /// never negative.
    /// </summary>
    public double GetRefreshDiscount(bool isAlly) =>
        (100 - Math.Min(GetParty(isAlly).Units.Sum(static unit => unit.GetRefreshCostReducedPercentage()), 100)) / 100.0;

    public double GetSpecialTradeDiscount(bool isAlly) =>
        Math.Max(0, 100 - GetParty(isAlly).Units.Sum(static unit => unit.GetSpecialTradeReducedPercentage())) / 100.0;

    /// <summary>
    /// Adds up over the side without a cap: 20 and 30 give 1.5.
    /// </summary>
    public double GetDropGoldUpRate(bool isAlly) =>
        (100 + GetParty(isAlly).Units.Sum(static unit => unit.GetMonsterDropGoldIncreasedPercentage())) / 100.0;

    /// <summary>
    /// Every unit of the side gets the whole value; it is not divided among them.
    /// </summary>
    public void IncreasePartyGold(bool isAlly, int value)
    {
        foreach (var unit in GetAllUnits(isAlly))
            unit.ItemInfo.IncreaseGold(value, canIncrease: false);
    }

    public int GetCurrentPlayerRefreshPrice() => playingUnit?.GetCurrentRefreshPrice() ?? 0;

    public bool ReceiveItemJobsByPacket() => receiveItemJobsByPacket;

    /// <summary>
    /// A caller that passes no probabilities relies on ItemTierProbs being set, since the
    /// exclamation mark checks nothing at run time.
    /// </summary>
    public List<ItemData> GetNewItemsUnassigned(string nickname, IItemTierProbs? probs = null) =>
        ItemPool.GetRefreshedItems(nickname, probs ?? ItemTierProbs!);

    public void ReleaseShopItems()
    {
        foreach (var unit in GetAllUnitsInBattle())
        {
            if (!unit.IsNpc)
                unit.ReleaseShopItems();
        }
    }

    /// <summary>False when none of the players fights here.</summary>
    public bool PushItemToFriendShop(List<string> affectedNicknames, ItemData item)
    {
        // The enemies are tried only when no player among the allies matched, so at most one side
        // receives the item.
        return PushTo(allies) || PushTo(enemies);

        bool PushTo(Party.Party party)
        {
            // One matching player is enough, and the item is pushed once for the party however
            // many nicknames match.
            if (!party.Units.Exists(unit => !unit.IsNpc && affectedNicknames.Contains(unit.Nickname)))
                return false;

            party.PushItemToFriendShop(item);
            return true;
        }
    }

    public static (IItemDropTierProbs Drop, IItemTierProbs Shop) GetItemTierProbsFromRound(int round)
    {
        // A round without a valid template takes MaxRound instead, and if that is null too, the
        // result of the failed lookup is kept. One template serves as both halves of the pair.
        var probs = TemplateContainer<PveRoundsTemplate>.Find(ItemPool.RoundBaseId + round);
        if (probs.IsInvalid())
            probs = PveRoundManager.Instance.MaxRound ?? probs;
        return (probs, probs);
    }
}
