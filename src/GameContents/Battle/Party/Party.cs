/*
 * Keeps the members of one side and does for them what concerns the side as a whole: joining and
 * leaving, advancing the action gauges, firing passive skills, picking out units by state or
 * position, and trading with the team's shop. Units is the list that everything rests on, and
 * Members is an array made from it for walks during which skills may change the list. The battle
 * supplies the other party and the trading conditions, while gold and worn items stay with each
 * unit's ItemInfo.
 */
using ClientDataContainer;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using GameContents.Data;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Party;

/// <summary>
/// One side of a battle. The order of its members decides who goes first on a tie, in which order passive skills fire, and
/// by which number requests and events name a unit.
/// </summary>
public sealed class Party
{
    public const int MaxUnitInParty = 3;

    private readonly Battle battle;
    /// <summary>
    /// The leader from the last GetNextBestGauge call that found a gauge above 0; null before that.
    /// </summary>
    private Unit? cachedFastestUnit;
    /// <summary>
    /// Null means out of date. Whatever changes Units must reset it, as CreateUnit and RemoveUnit
    /// do, or walks go on over the old members.
    /// </summary>
    private Unit[]? members;

    public Party(Battle battle, bool isAlly, Consts.TeamType teamType, ItemPool itemPool)
    {
        this.battle = battle;
        IsAlly = isAlly;
        ItemDatasInFriendShop = GetFriendShop(teamType, itemPool);
    }

    public List<Unit> Units { get; } = [];

    public bool IsAlly { get; }

    /// <summary>Shared by all parties of one colour for the whole game; monsters have none.</summary>
    public ItemContainer? ItemDatasInFriendShop { get; }

    /// <summary>
    /// The first party of a colour creates the shop and leaves it in the pool, so later parties of
    /// that colour get the same container with its contents.
    /// </summary>
    private static ItemContainer? GetFriendShop(Consts.TeamType teamType, ItemPool itemPool)
    {
        switch (teamType)
        {
            case Consts.TeamType.Red:
                if (itemPool.RedFriendShopItems is null)
                    itemPool.SetRedFriendShopItems(new ItemContainer(Consts.MaxItemInFriendShop));
                return itemPool.RedFriendShopItems;
            case Consts.TeamType.Blue:
                if (itemPool.BlueFriendShopItems is null)
                    itemPool.SetBlueFriendShopItems(new ItemContainer(Consts.MaxItemInFriendShop));
                return itemPool.BlueFriendShopItems;
            default:
                return null;
        }
    }

    /// <summary>A copy: members may come and go while it is walked.</summary>
    public List<Unit> GetUnits() => [.. Units];

    /// <summary>The same without a copy for every walk: who comes or goes makes a new array.</summary>
    internal Unit[] Members => members ??= [.. Units];

    /// <summary>
    /// Gives null, and adds nobody, when the template is unknown. A new unit goes to the end of
    /// Units, so the indices of the others stay as they were.
    /// </summary>
    public Unit? CreateUnit(CharacterDataForBattle data, Position initialPosition, Unit? summoner)
    {
        var template = TemplateContainer<CharactersTemplate>.Find(data.BaseData.TemplateId);
        if (template.IsInvalid())
        {
            Log.Error($"Invalid Character Id : {data.BaseData.TemplateId}");
            return null;
        }

        var unit = new Unit(
            data.Nickname, data.IsNpc, template, battle, this, initialPosition, data.ActionController, data.SkillLevelUpController,
            data.ItemController, data.UnitEventHandler, new ItemInfoForBattle(data.ItemInfo, true), IsAlly, data.Races, data.Materials,
            data.BaseData.IncreasedExp, data.BaseData.Skills, data.BaseData.Variables.Exp, data.BaseData.Variables.SkillLevels, data.NpcLevel,
            data.NpcDropInfo, data.IsAiUser, data.AccountLevel, data.StatEvents, data.BaseData.EquippedSkin, data.BaseData.Skins,
            data.BaseData.Variables.LevelUpPoint, data.ClanName, data.StoryDropInfo, data.ExternalOtherData);
        Units.Add(unit);
        members = null;

        if (data.IsPlayingCharacter)
        {
            if (battle.GetPlayingUnit() is not null)
                Log.AssertAndError("playing unit is not null!");
            battle.SetPlayingUnit(unit);
        }

        // The first units get theirs when the battle's first turn begins.
        if (summoner is not null)
            unit.InvokePassiveSkills(unit, unit, PassiveActionType.OnAcquired);
        return unit;
    }

    /// <summary>
    /// Units behind the removed one move down: without the unit at 0, the one at 1 answers to 0. An
    /// index taken earlier may then name somebody else.
    /// </summary>
    public void RemoveUnit(Unit unit)
    {
        Units.Remove(unit);
        members = null;
    }

    /// <summary>Moves every living member's gauge by one tick and remembers who leads.</summary>
    public double GetNextBestGauge(int tickUnit)
    {
        var best = 0.0;
        foreach (var unit in Units)
        {
            if (unit.IsDead())
                continue;

            var gauge = unit.IncreaseAndGetActionGauge(tickUnit);
            // Only a higher gauge takes the lead, so the earlier member wins a tie: with 80, 95
            // and 95 the second unit is kept.
            if (gauge > best)
            {
                cachedFastestUnit = unit;
                best = gauge;
            }
        }

        return best;
    }

    /// <summary>
    /// Looks ahead with the expected gauges and leaves the remembered leader alone. A party without
    /// living members gives 0.
    /// </summary>
    public double GetExpectedNextBestGauge(int tickUnit)
    {
        var best = 0.0;
        foreach (var unit in Units)
        {
            if (!unit.IsDead())
                best = Math.Max(best, unit.GetExpectedNextActionGauge(tickUnit));
        }

        return best;
    }

    public Unit? GetFastestCharacter() => cachedFastestUnit;

    public void InvokePassiveSkills(Unit trigger, Unit target, PassiveActionType type)
    {
        // A passive skill may summon or remove units, and changing Units while it is enumerated
        // would throw. The array stays as it was when the walk began, so a newcomer is not called
        // in this round.
        foreach (var unit in Members)
            unit.InvokePassiveSkills(trigger, target, type);
    }

    public void OnTurnEnded(int currentTurn)
    {
        foreach (var unit in Members)
            unit.ProcessActionsOfTurnEnded();
    }

    public bool IsEliminated() => AllUnitIsDead();

    /// <summary>
    /// A party without any units counts as dead too.
    /// </summary>
    public bool AllUnitIsDead()
    {
        foreach (var unit in Units)
        {
            if (!unit.IsDead())
                return false;
        }

        return true;
    }

    public List<Unit> GetActionableUnitsOfParty() => Units.FindAll(static unit => !unit.IsDead() && !unit.IsActionDisabled());

    /// <summary>
    /// Together with GetFascinatedUnitsOfParty this splits the living, targetable members in two:
    /// nobody is in both lists.
    /// </summary>
    public List<Unit> GetAliveTargetableUnitsOfParty() =>
        Units.FindAll(static unit => !unit.IsDead() && unit.IsTargetable() && !unit.IsFascinated());

    public List<Unit> GetFascinatedUnitsOfParty() =>
        Units.FindAll(static unit => !unit.IsDead() && unit.IsTargetable() && unit.IsFascinated());

    /// <summary>Whoever stands there and was not charmed away, alive or not.</summary>
    public List<Unit> GetTargetableUnitsAtSpecifiedPosition(int xMin, int xMax)
    {
        var units = new List<Unit>();
        foreach (var unit in Units)
        {
            var x = unit.Position.GetX();
            if (x >= xMin && x <= xMax && !unit.IsFascinated())
                units.Add(unit);
        }

        return units;
    }

    /// <summary>The units that a client named, or none when it named one that can't be meant.</summary>
    public List<Unit>? GetUnitsOfSpecifiedIndex(bool myAlly, List<int> indices)
    {
        // The flag is relative to this party. Where IsAlly is false, myAlly true compares to
        // false, which is this party's own side again.
        var members = battle.GetParty(myAlly == IsAlly).Units;
        var units = new List<Unit>();
        foreach (var index in indices)
        {
            // The range test has to come first, because the other two read members[index]. One bad
            // index rejects the whole request: 0, 2, 0 gives null, while an empty list gives an
            // empty result.
            var fault = index < 0 || index >= members.Count ? "client sent invalid index!"
                : units.Contains(members[index]) ? "client sent duplicated index!"
                : !members[index].IsTargetable() ? "client sent invalid target!"
                : null;
            if (fault is not null)
            {
                Log.Error(fault);
                return null;
            }

            units.Add(members[index]);
        }

        return units;
    }

    public int GetUnitIndex(Unit unit) => Units.IndexOf(unit);

    public Unit? GetUnitAtIndex(int index) => index >= 0 && index < Units.Count ? Units[index] : null;

    /// <summary>
    /// Pays the seller and passes the item on, but doesn't take it out of the seller's items; that
    /// is up to the caller. During auto setting the shop gets nothing.
    /// </summary>
    public void SellItemToFriendShop(Unit seller, ItemData item)
    {
        seller.ItemInfo.IncreaseGold(GetFriendPrice(item), canIncrease: false);
        if (!battle.IsAutoSetting())
            PushItemToFriendShop(item);
    }

    public void PushItemToFriendShop(ItemData item)
    {
        if (ItemDatasInFriendShop is not { } shop)
            return;

        // A full shop gives up its first element to make room for the newcomer.
        if (shop.Count() >= Consts.MaxItemInFriendShop)
            shop.RemoveFirstElement();
        if (!shop.TryAdd(item, false))
            Log.AssertAndError("What?");
    }

    /// <summary>
    /// Null stands for every refusal, and a refused purchase leaves gold, owner and shop as they
    /// were.
    /// </summary>
    public (ItemAddedResult Result, ItemData Item)? BuyItemInFriendShop(Unit buyer, int itemId)
    {
        if (ItemDatasInFriendShop is not { } shop)
            return null;

        if (buyer.IsAlly != IsAlly)
        {
            Log.AssertAndError($"Invalid request! {itemId}");
            return null;
        }

        if (shop.Find(itemId) is not { } item)
        {
            Log.Warn($"Invalid request! {itemId} can be ai request...");
            return null;
        }

        // When item jobs arrive by packet, the purchase skips the gold check here, and
        // DecreaseGold is told that it is forced.
        var isForced = battle.ReceiveItemJobsByPacket();
        var price = GetFriendPrice(item);
        if (!isForced && !buyer.ItemInfo.CanDecreaseGold(price))
        {
            Log.Warn($"cannot buy! {itemId} can be ai request...");
            return null;
        }

        if (!buyer.ItemInfo.CanAdd(item))
            return null;

        // The place is read before the removal, so that a failed purchase can restore the order.
        // If b is bought from a, b, c and can't be added, it goes back to index 1. The order
        // matters because a full shop drops its first element.
        var place = shop.GetIndex(item);
        shop.Remove(item);
        var result = buyer.ItemInfo.AddItem(item, forPrecalculation: false);
        if (result == ItemAddedResult.Failure)
        {
            shop.GetValues().Insert(place, item); // nobody has it otherwise
            return null;
        }

        // Owner and gold change only once the buyer really has the item.
        item.Owner = buyer.Nickname;
        buyer.ItemInfo.DecreaseGold(price, isForced);
        Log.Info($"player {buyer.Nickname} bought item {itemId}");
        return (result, item);
    }

    /// <summary>
    /// Selling and buying both use this price, with the battle's current discount.
    /// </summary>
    private int GetFriendPrice(ItemData item) => ItemDataHelper.Instance.GetItemPrice(item, true, battle.GetDiscount());
}
