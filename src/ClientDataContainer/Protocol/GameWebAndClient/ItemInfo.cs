using System.Text.Json.Serialization;

namespace Protocol.GameWebAndClient;

/// <summary>One player's items and gold in one game.</summary>
public sealed class ItemInfo
{
    public ItemContainer ItemDatasInShop { get; set; } = new(Consts.MaxItemInShop);
    public ItemContainer ItemDatasInWarehouse { get; set; } = new(Consts.MaxItemInWarehouse);

    /// <summary>The inventory: what the unit wears.</summary>
    public ItemContainer ItemDatas { get; set; } = new(Consts.MaxItemSlot);

    /// <summary>The wish: a template without an id; template -1 while there is none.</summary>
    [JsonInclude]
    public ItemData DesiredItemData { get; private set; } = new(-1, -1);

    public int Gold { get; set; }

    public ItemInfo()
    {
    }

    public ItemInfo(ItemContainer itemContainersInShop, ItemContainer itemContainerOfWarehouse, ItemContainer itemContainer, int gold)
    {
        ItemDatasInShop = itemContainersInShop;
        ItemDatasInWarehouse = itemContainerOfWarehouse;
        ItemDatas = itemContainer;
        Gold = gold;
    }

    /// <summary>Takes as many items as there are slots.</summary>
    public ItemInfo(int gold, IEnumerable<ItemData> itemDatasInWarehouse, IEnumerable<ItemData> itemDatas)
    {
        Gold = gold;
        foreach (var item in itemDatasInWarehouse)
            ItemDatasInWarehouse.TryAdd(item, false);
        foreach (var item in itemDatas)
            ItemDatas.TryAdd(item, false);
    }

    public void SetDesiredItemData(int templateId) => DesiredItemData = new ItemData(-1, templateId);

    /// <summary>Gold never falls below 0: such a change is refused.</summary>
    public bool ModifyGold(int mod)
    {
        if (Gold + mod < 0)
            return false;

        Gold += mod;
        return true;
    }

    /// <summary>What a trial of other items needs: warehouse and inventory without ids, no shop, no gold, no wish.</summary>
    public ItemInfo Copy() => new(new ItemContainer(Consts.MaxItemInShop), ItemDatasInWarehouse.Copy(), ItemDatas.Copy(), 0);

    /// <summary>Everything but the wish.</summary>
    public ItemInfo DeepCopy() => new(ItemDatasInShop.DeepCopy(), ItemDatasInWarehouse.DeepCopy(), ItemDatas.DeepCopy(), Gold);
}
