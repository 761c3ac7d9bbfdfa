/*
 * Keeps the unit's gold and works out what a shop refresh costs. Every change of gold made here
 * goes through ModifyGold, which tells the unit and its item controller. The refresh price comes
 * from the first rule that applies: free refreshes, the item set-up, the clan dungeon, then the
 * normal price list. The two price holders exist only after their Create method was called.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Items;

// Gold and what a new shop costs.
public sealed partial class ItemInfoForBattle
{
    private int currentRefreshFree;
    private PriceHolderForAutoSetting? priceHolderForAutoSetting;
    private PriceHolderForClanDungeon? priceHolderForClanDungeon;

    public int GetGold() => itemInfo.Gold;

    public bool CanDecreaseGold(int amount) => itemInfo.Gold >= amount;

    /// <summary>
    /// Returns the gold left in either case, so the result alone doesn't tell whether the amount
    /// was paid. Without force, too little gold is logged and nothing changes.
    /// </summary>
    public int DecreaseGold(int amount, bool force)
    {
        if (!force && !CanDecreaseGold(amount))
            Log.AssertAndError($"invalid request {amount}");
        else
            ModifyGold(-amount, amount);
        return itemInfo.Gold;
    }

    /// <param name="canIncrease">The unit's gold bonuses apply: for what it earned, not for what it sold.</param>
    public int IncreaseGold(int amount, bool canIncrease)
    {
        if (canIncrease)
        {
            var undead = GetRaceSetInfo(RaceType.Undead);
            // Both bonuses are cut to whole gold, and the second builds on the first: 101 gold
            // with Value1 at 20 becomes 121, and a rate of 1.5 then makes it 181.
            if (undead.Level > 0)
                amount += (int)(amount * undead.Value1 / 100.0);

            var rate = master.GetGoldIncreaseRate();
            if (rate != 1.0)
                amount = (int)(amount * rate);
        }

        ModifyGold(amount, amount);
        return itemInfo.Gold;
    }

    /// <summary>
    /// The change is signed, but the announced amount is passed as positive for spending too. If
    /// ItemInfo reports no change, nobody is told.
    /// </summary>
    private void ModifyGold(int change, int announced)
    {
        if (!itemInfo.ModifyGold(change))
            return;

        master.ProcessRefreshGoldEvent(announced);
        master.ItemController.NoticeInvenChanged();
    }

    public int GetCurrentRefreshPrice(int round)
    {
        if (currentRefreshFree > 0 || master.IsRefreshFree())
            return 0;
        if (priceHolderForAutoSetting is not null)
            return priceHolderForAutoSetting.Price();
        if (priceHolderForClanDungeon is not null)
            return priceHolderForClanDungeon.GetRoundRefreshGold(round);

        // Rounds past the end of the list pay its last price. Only this normal price gets the
        // discount, and the fraction is dropped: 5 at a factor of 0.5 costs 2.
        var step = Math.Clamp(round, 0, Consts.RefreshShopPrice.Length - 1);
        return (int)(Consts.RefreshShopPrice[step] * master.GetRefreshDiscount());
    }

    /// <summary>
    /// Replaces the free refreshes still left; it doesn't add to them.
    /// </summary>
    public void SetCurrentRefreshPriceFree(int freeCount) => currentRefreshFree = freeCount;

    public void DecreaseCurrentRefreshPriceFreeCount() => currentRefreshFree = Math.Max(0, currentRefreshFree - 1);

    /// <summary>Every refresh counts towards the next price step of an item set-up, the free ones too.</summary>
    public void DecreaseRefreshSpecificCount()
    {
        DecreaseCurrentRefreshPriceFreeCount();
        priceHolderForAutoSetting?.DecreaseCount();
    }

    public void CreatePriceHolderForAutoSetting() => priceHolderForAutoSetting = new PriceHolderForAutoSetting();

    /// <summary>
    /// Starts the prices over, but does nothing when no holder was created.
    /// </summary>
    public void InitializePriceHolderForAutoSetting() => priceHolderForAutoSetting?.Initialize();

    public void CreatePriceHolderForClanDungeon() => priceHolderForClanDungeon = new PriceHolderForClanDungeon();

    /// <summary>In an item set-up the offers get better with the price; elsewhere the round decides.</summary>
    public IItemTierProbs? GetItemTierProbsForAutoSetting() =>
        priceHolderForAutoSetting is null
            ? null
            : TemplateContainer<PveRoundsTemplate>.Find(ItemPool.RoundBaseId + priceHolderForAutoSetting.Level);

    /// <summary>Refresh prices of an item set-up: they rise after every third refresh.</summary>
    public sealed class PriceHolderForAutoSetting
    {
        private const int maxAutoSettingRefreshCount = 3;
        private const int AtLastPrice = -1;

        public PriceHolderForAutoSetting() => Initialize();

        /// <summary>Refreshes left at this price; -1 once the last price is reached.</summary>
        public int Count { get; private set; }

        public int Level { get; private set; }

        public void Initialize()
        {
            Count = maxAutoSettingRefreshCount;
            Level = 0;
        }

        public int Price() => Consts.RefreshShopPrice[Level];

        /// <summary>
        /// The third call at a price moves on to the next one. With four prices, calls 3, 6 and 9
        /// raise Level to 1, 2 and 3, and call 12 sets Count to -1; from then on calls change
        /// nothing.
        /// </summary>
        public void DecreaseCount()
        {
            if (Count == AtLastPrice)
                return;

            Count--;
            if (Count == 0)
                IncreaseLevel();
        }

        public void IncreaseLevel()
        {
            // Level stays on the last index, so Price remains valid however many refreshes follow.
            if (Level + 1 == Consts.RefreshShopPrice.Length)
            {
                Count = AtLastPrice;
                return;
            }

            Level++;
            Count = maxAutoSettingRefreshCount;
        }
    }

    /// <summary>Refresh prices of the clan dungeon, one per round.</summary>
    public sealed class PriceHolderForClanDungeon
    {
        /// <summary>
        /// Read once, when the holder is created, in the order of the template container; a round
        /// is an index into this order.
        /// </summary>
        private readonly List<int> refreshPrice =
            [.. TemplateContainer<ClanDungeonRoundProbTemplate>.Values.Select(round => round.RefreshGold)];

        public PriceHolderForClanDungeon()
        {
            if (refreshPrice.Count == 0)
                Log.AssertAndError("RefreshPrice has not been initialized!");
        }

        /// <summary>
        /// The check for an empty list must come first, since Math.Clamp throws when its maximum is
        /// -1. With five entries, round 7 pays the entry at index 4.
        /// </summary>
        public int GetRoundRefreshGold(int round) =>
            refreshPrice.Count == 0 ? 0 : refreshPrice[Math.Clamp(round, 0, refreshPrice.Count - 1)];
    }
}
