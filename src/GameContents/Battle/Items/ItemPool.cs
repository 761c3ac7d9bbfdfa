using ClientDataContainer;
using ClientDataContainer.Interfaces;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Items;

/// <summary>
/// Makes every item of one game and numbers them from one counter. Tiers and templates come from the game's generator, so
/// the order of the calls is part of the rules. It also keeps both teams' friend shops from round to round.
/// </summary>
public sealed class ItemPool
{
    /// <summary>Id of the record of round 0; an item set-up draws by the odds of the round that its refresh level names.</summary>
    public const int RoundBaseId = 1000;

    private const int FirstWishedItemId = 1_000_000;
    private const int WishedItemIdsOfPlayer = 100;

    private readonly Dictionary<ItemTier, List<ItemsTemplate>> itemTemplateDictionary = [];
    private readonly RandomGeneratorByFixedSeed randomGenerator;
    private List<string> players = [];
    private int currentItemIndex;
    private int trapId;

    public ItemPool(RandomGeneratorByFixedSeed generator, List<ItemData> alreadyMades)
    {
        for (var tier = ItemTier.One; tier < ItemTier.Max; tier++)
            itemTemplateDictionary.Add(tier, []);
        foreach (var template in TemplateContainer<ItemsTemplate>.Values)
            itemTemplateDictionary[template.Tier].Add(template);

        currentItemIndex = 1 + alreadyMades.Select(item => item.Id).Append(0).Max();
        randomGenerator = generator;
    }

    public ItemContainer? BlueFriendShopItems { get; private set; }

    public ItemContainer? InitialBlueFriendShopItems { get; private set; }

    public ItemContainer? RedFriendShopItems { get; private set; }

    public ItemContainer? InitialRedFriendShopItems { get; private set; }

    /// <summary>All battles of a game share the pool, and so their traps never share a number.</summary>
    public int TakeTrapId() => trapId++;

    public RandomGeneratorByFixedSeed GetRandomGenerator() => randomGenerator;

    public void SetBlueFriendShopItems(ItemContainer items) => BlueFriendShopItems = items;

    public void SetRedFriendShopItems(ItemContainer items) => RedFriendShopItems = items;

    /// <summary>Whoever comes back in the middle of a round plays it from its start, and buys there by the items' ids.</summary>
    public void KeepInitialFriendShops()
    {
        InitialBlueFriendShopItems = BlueFriendShopItems?.DeepCopy();
        InitialRedFriendShopItems = RedFriendShopItems?.DeepCopy();
    }

    /// <summary>Tells the pool who plays. Neither the order of the names nor the battle that somebody fights in counts.</summary>
    public void NumberPlayers(IEnumerable<string> nicknames) => players = [.. nicknames.Order(StringComparer.Ordinal)];

    /// <summary>
    /// Online the server numbers the items. A granted wish is made by every machine alone, so it takes a number that all of them
    /// work out alike and that the server never reaches.
    /// </summary>
    public int GetWishedItemId(string nickname, int copy) =>
        FirstWishedItemId + (players.IndexOf(nickname) * WishedItemIdsOfPlayer) + copy;

    /// <summary>One shop per player, in the order of the players.</summary>
    public List<List<ItemData>> GetInitialShopItemDatasForPlayersOfRound(List<string> players, IItemTierProbs itemTierProbs)
    {
        var tierProbs = GetTierProbs(itemTierProbs);
        return players.ConvertAll(player => GetNewItemsUnassigned(tierProbs, player));
    }

    public List<ItemData> GetRefreshedItems(string nickname, IItemTierProbs itemTierProbs) =>
        GetNewItemsUnassigned(GetTierProbs(itemTierProbs), nickname);

    public static List<int> GetTierProbs(IItemTierProbs probs) =>
        [probs.Tier1Prob, probs.Tier2Prob, probs.Tier3Prob, probs.Tier4Prob, probs.Tier5Prob];

    public static List<int> GetDropTierProbs(IItemDropTierProbs probs) =>
        [probs.DropTier1Prob, probs.DropTier2Prob, probs.DropTier3Prob, probs.DropTier4Prob, probs.DropTier5Prob];

    public List<ItemData> GetNewItemsUnassigned(List<int> tierProbs, string player)
    {
        var items = new List<ItemData>(Consts.MaxItemInShop);
        while (items.Count < Consts.MaxItemInShop)
            items.Add(CreateItem(tierProbs, player));
        return items;
    }

    public ItemData GetNewItemUnassigned(IItemDropTierProbs probs, string player) => CreateItem(GetDropTierProbs(probs), player);

    private ItemData CreateItem(List<int> tierProbs, string owner)
    {
        var item = CreateItem(tierProbs);
        item.Owner = owner;
        return item;
    }

    /// <summary>Two draws: the tier, then the template.</summary>
    public ItemData CreateItem(List<int> tierProbs)
    {
        var roll = randomGenerator.GetRandomPercentage();
        var tier = 0;
        while (tier < tierProbs.Count && roll >= tierProbs[tier])
            roll -= tierProbs[tier++];

        if (tier == tierProbs.Count)
        {
            Log.AssertAndError($"invalid tier probabilities {string.Join(", ", tierProbs)}");
            tier--;
        }

        return CreateItem((ItemTier)tier);
    }

    public ItemData CreateItem(ItemTier tier) => new(TakeId(), PickTemplate(tier, randomGenerator));

    private int PickTemplate(ItemTier tier, RandomGeneratorByFixedSeed random)
    {
        var templates = itemTemplateDictionary[tier];
        return templates[random.GetRandom(templates.Count)].Id;
    }

    private int TakeId() => currentItemIndex++;

    public ItemData CreateNewItem(string nickname, int templateId) => new(TakeId(), templateId) { Owner = nickname };

    /// <summary>A new item like the given one, of level 2 at most.</summary>
    public ItemData CreateNewItemOfSameTID(ItemData item)
    {
        var copy = CreateNewItem(item.Owner, item.TID);
        copy.TID2 = item.TID2;
        return copy;
    }

    /// <summary>An item that a stage gives to its enemy: all its templates are fixed. A mistake in the table costs the item, not the id.</summary>
    public ItemData? CreateItem(string nickname, string? tid1, string? tid2, string? tid3, string? tid4)
    {
        if (string.IsNullOrEmpty(tid1))
            return null;

        var first = TemplateContainer<ItemsTemplate>.Find(tid1);
        if (first.IsInvalid())
        {
            Log.AssertAndError($"invalid template... {tid1}");
            return null;
        }

        var item = CreateNewItem(nickname, first.Id);
        if (!TryFindOfTier(tid2, first.Tier, out var second)
            || !TryFindOfTier(tid3, first.Tier, out var third)
            || !TryFindOfTier(tid4, first.Tier, out var fourth))
        {
            return null;
        }

        if (fourth >= 0 && third < 0)
        {
            Log.AssertAndError($"invalid combination... {tid4}");
            return null;
        }

        item.Set(second, third, fourth);
        return item;
    }

    /// <summary>False only for a template of another tier. A missing template is none, and gives -1.</summary>
    private static bool TryFindOfTier(string? templateId, ItemTier tier, out int id)
    {
        var template = TemplateContainer<ItemsTemplate>.Find(templateId);
        id = template.Id;
        if (template.IsInvalid() || template.Tier == tier)
            return true;

        Log.AssertAndError($"invalid tier... {templateId}");
        return false;
    }

    /// <summary>
    /// An item of a boss. Its templates come from the generator of the round's enemies: bosses must not change what players
    /// find in their shops. The ids are the pool's all the same, one for each level-1 item that went into it.
    /// </summary>
    public ItemData? CreateNpcItemData(ItemTier tier, int level, string nickname, RandomGeneratorByFixedSeed npcGenerator)
    {
        var templateId = PickTemplate(tier, npcGenerator);
        return level switch
        {
            2 => Combine(Single(), Single()),
            3 => Combine(Combine(Single(), Single()), Combine(Single(), Single())),
            _ => Single(),
        };

        ItemData Single() => CreateNewItem(nickname, templateId);

        ItemData? Combine(ItemData? one, ItemData? other) =>
            one is null || other is null ? null : ItemInfoForBattle.GetLevelUpItemByCombination(one, other, npcGenerator);
    }
}
