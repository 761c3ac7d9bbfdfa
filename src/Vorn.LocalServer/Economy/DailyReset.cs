using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Economy;

/// <summary>
/// A new day brings new quests, offers and chances. It begins for a player with the first login after midnight: in a
/// running session the client still shows, and may still use, what it has.
/// </summary>
internal sealed class DailyReset(TimeProvider clock, IRandomGenerator random)
{
    private const int FreePieces = 10;
    private const int DaysToRemember = 30;

    // By tier: rarer heroes come in smaller portions.
    private static readonly (string Goods, int Pieces)[] PieceGoods =
        [("DailyPieceNormal", 30), ("DailyPieceRare", 20), ("DailyPieceHeroic", 10), ("DailyPieceLegendary", 5)];

    public void Apply(Player player)
    {
        var today = DateOnly.FromDateTime(clock.GetLocalNow().DateTime);
        if (player.Day == today || !TryBegin(player.DaysBegun, today))
            return;

        player.Day = today;
        player.Quests = [.. TemplateContainer<AchievementsTemplate>.Values.Select(quest => new AchievementData { TemplateId = quest.Id })];
        player.DailyGoods = MakeOffers(player);
        player.AdvertisementsLeft = Consts.MaxAdvertisementCount;
        player.LimitedChats.Clear();

        var extra = player.PremiumUntil > clock.GetUtcNow() ? Consts.PremiumExtraChances : 0;
        player.Resources.PveCardChance = Math.Max(player.Resources.PveCardChance, Consts.MaxDailyPveCardChance + extra); // bought ones stay
        player.Resources.PveDungeonCardChance = Math.Max(player.Resources.PveDungeonCardChance, Consts.MaxDailyPveDungeonCardChance + extra);
    }

    /// <summary>
    /// Each day begins once, whichever way the clock is turned. One before all others brings nothing, but the next one
    /// does: nobody has to wait until a clock that was wrong is right again.
    /// </summary>
    private static bool TryBegin(List<DateOnly> begun, DateOnly today)
    {
        if (begun.Contains(today))
            return false;

        var isEarlier = begun.Count > 0 && today < begun[0];
        begun.Add(today);
        begun.Sort();
        if (begun.Count > DaysToRemember)
            begun.RemoveAt(isEarlier ? 1 : 0); // the oldest but today
        return !isEarlier;
    }

    private List<DailyGoodData> MakeOffers(Player player)
    {
        var heroes = new List<int>();
        var offers = new DailyGoodData[(int)Consts.DailyGoodsIndex.Max];
        offers[(int)Consts.DailyGoodsIndex.BestGood] = Offer("Gold500", -1, 1);
        offers[(int)Consts.DailyGoodsIndex.FreeGood] = Offer("Cash20", -1, 1);
        offers[(int)Consts.DailyGoodsIndex.NormalGood1] = Offer("DailyPieceFree", AnotherHero(0), FreePieces);
        offers[(int)Consts.DailyGoodsIndex.NormalToRareGood1] = Pieces(0, 1);
        offers[(int)Consts.DailyGoodsIndex.NormalToRareGood2] = Pieces(0, 1);
        offers[(int)Consts.DailyGoodsIndex.RareToHeroicGood1] = Pieces(1, 2);
        offers[(int)Consts.DailyGoodsIndex.RareToLegendaryGood1] = Pieces(1, 3);
        for (var i = 0; i < offers.Length; i++)
            offers[i].Index = i;
        return [.. offers];

        DailyGoodData Pieces(int lowestTier, int highestTier)
        {
            var tier = random.GetRandom(lowestTier, highestTier + 1);
            return Offer(PieceGoods[tier].Goods, AnotherHero(tier), PieceGoods[tier].Pieces);
        }

        int AnotherHero(int tier)
        {
            var others = TemplateContainer<CharactersTemplate>.Find(hero => hero.IsPlayableCharacter && hero.Tier == tier && !heroes.Contains(hero.Id));
            var best = others.GroupBy(hero => GetUse(player.FindHero(hero.Id))).MaxBy(static group => group.Key)!.ToArray();
            heroes.Add(best[random.GetRandom(best.Length)].Id);
            return heroes[^1];
        }
    }

    /// <summary>
    /// Rather pieces for somebody whom the player can upgrade with them: new heroes are met on the road, not bought by the piece,
    /// and who has all that the last grade takes needs no more.
    /// </summary>
    private static int GetUse(CharacterUpgradedData? hero) =>
        hero is null ? 1 : hero.EarnedExp < CharacterStatHelper.Instance.GetTotalIncreasedExp(hero.TemplateId, Consts.CharacterLimitGrade) ? 2 : 0;

    private static DailyGoodData Offer(string goods, int heroId, int amount)
    {
        var offer = new DailyGoodData();
        offer.SetDailyGoodTemplates(TemplateContainer<GoodsTemplate>.Find(goods).Id, heroId, amount);
        return offer;
    }
}
