/*
 * Carries shop purchases and advertisement rewards between the client and the web server. A
 * purchase names the good but no price, and its answer sets the player's gems and gold to new
 * totals while the granted goods come in Rewards.
 */
namespace Protocol.GameWebAndClient;

public sealed record PurchaseGoods(int TemplateId) : CommonRequest<PurchaseGoodsResponse>;

/// <summary>Gems and gold are the new totals; PvE cards and premium time come inside <see cref="Rewards"/>.</summary>
public sealed record PurchaseGoodsResponse : CommonResponse
{
    public int UpdatedCash { get; set; }
    public int UpdatedGold { get; set; }
    public Rewards Rewards { get; set; } = new();
}

public sealed record PurchaseDailyGoods(int GoodsIndex, int TemplateId) : CommonRequest<PurchaseDailyGoodsResponse>;

/// <inheritdoc cref="PurchaseGoodsResponse"/>
public sealed record PurchaseDailyGoodsResponse : CommonResponse
{
    public int UpdatedCash { get; set; }
    public int UpdatedGold { get; set; }
    /// <summary>
    /// The new state of one daily good only; the others the client got at login stay as they are.
    /// </summary>
    public DailyGoodData UpdatedDailyGoodData { get; set; } = new();
    public Rewards Rewards { get; set; } = new();
}

public enum AdvertisementFailReason
{
    // Spelled as all peers spell it.
    Succecss, TimeHasNotPassed, NotHaveChance, Max,
}

public sealed record GiveAdvertisementReward : CommonRequest<GiveAdvertisementRewardResponse>;

public sealed record GiveAdvertisementRewardResponse : CommonResponse
{
    public Rewards Rewards { get; set; } = new();
    public int ChangedAdvertisementCount { get; set; }
    /// <summary>
    /// Succecss is the zero value, so an answer that never sets a reason reads as a success here.
    /// </summary>
    public AdvertisementFailReason Reason { get; set; }
}
