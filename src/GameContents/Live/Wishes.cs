using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Live;

/// <summary>The item that a player hopes for. It lies with the hero's things on every machine, and outlives the round.</summary>
public static class Wishes
{
    public static int Of(Unit hero) => hero.ItemInfo.GetItemInfo().DesiredItemData.TID;

    /// <param name="itemTemplateId">-1 for none.</param>
    public static void Set(Unit hero, int itemTemplateId) => hero.ItemInfo.GetItemInfo().SetDesiredItemData(itemTemplateId);

    public static void ForgetFulfilled(Unit hero)
    {
        if (hero.ItemInfo.HaveThreeLevelItem(Of(hero)))
            Set(hero, Consts.InvalidItemId);
    }
}
