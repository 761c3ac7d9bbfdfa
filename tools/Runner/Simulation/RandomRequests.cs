/*
 * Makes random item requests for one hero, to exercise the request handling with input that no
 * computer player would choose. Add draws a kind of request and two item ids and files them with
 * the hero's item controller, where they wait until the run processes its requests.
 */
using ClientDataContainer;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Runner.Simulation;

/// <summary>A player who presses anything: requests of every kind over the items in reach, most of them nonsense.</summary>
internal sealed class RandomRequests(int seed)
{
    public const int StepsPerRequest = 20;

    /// <summary>
    /// Has its own generator, so its draws do not shift those of the battle.
    /// </summary>
    private readonly RandomGeneratorByFixedSeed random = new(seed);

    public void Add(Unit hero)
    {
        // The bound itself is not drawn, as with the index in DrawFrom, so only the kinds declared
        // with smaller values come up.
        var type = (ItemRequestType)random.GetRandom((int)ItemRequestType.SynchronizedShopItemDataByServer);
        var ids = type == ItemRequestType.DesiredItem
            ? TemplateContainer<ItemsTemplate>.Values.Select(item => item.Id).ToList()
            : ItemsInReach(hero).Select(item => item.Id).ToList();
        // The two draws are independent and can name the same item.
        var item1 = DrawFrom(ids);
        var item2 = DrawFrom(ids);
        hero.ItemController.AddItemRequest(new ItemRequest(hero.GetCurrentTurn(), type, item1, item2));
    }

    private static IEnumerable<ItemData> ItemsInReach(Unit hero) =>
    [
        .. hero.ItemInfo.GetItemDatasInInventory(),
        .. hero.ItemInfo.GetItemDatasInWarehouse(),
        .. hero.ItemInfo.GetItemDatasInShop(),
        .. hero.GetParty().ItemDatasInFriendShop?.GetValues() ?? [],
    ];

    /// <summary>
    /// An empty list gives -1 and uses up no random number.
    /// </summary>
    private int DrawFrom(List<int> ids) => ids.Count == 0 ? -1 : ids[random.GetRandom(ids.Count)];
}
