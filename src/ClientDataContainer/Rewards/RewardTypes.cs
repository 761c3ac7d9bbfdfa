/*
 * Names the kinds of rewards, goods, prices and trophies that the templates refer to. The values
 * are numbered by position and each enumeration closes with Max, which equals the count of the
 * members before it; a new member in the middle shifts all that follow.
 */
namespace ClientDataContainer;

public enum RewardType
{
    None,
    Gold,
    Cash,
    CardOfPve,
    CharacterExp,
    CharacterSkill,
    CharacterExpOfTier,
    CharacterSkillOfTier,
    Box,
    Premium,
    BattlePass,
    BattlePassOfPve,
    BattlePassOfPveScarecrow,
    BattlePassOfPveDragon,
    BattlePassOfPveGolem,
    CharacterSkin,
    CharacterSkinOfTier,
    CharacterPassiveSkillOfTier,
    CharacterSkillSpecific,
    FirstHeroExp,
    FirstHeroSkin,
    CharacterSkinSpecific,
    Max,
}

public enum GoodsCategoryType
{
    CashGoods,
    GoldGoods,
    BoxGoods,
    PremiumGood,
    BattlePassGood,
    DailyBestGood,
    DailyGoods,
    SkinGoods,
    /// <summary>
    /// GoodsTemplate.IsOnSale decides these by OpenStage and ignores AlwaysSale.
    /// </summary>
    OneTimeLimitedGoods,
    Max,
}

public enum PayAssetType
{
    Gold,
    Cash,
    Money,
    Max,
}

public enum ClanGoodsCategoryType
{
    Gold,
    Box,
    Weekly,
    Monthly,
    Max,
}

/// <summary>
/// Not interchangeable with ClanGoodsCategoryType by a cast: Weekly is 1 here and 2 there.
/// </summary>
public enum ClanGoodsType
{
    Always,
    Weekly,
    Monthly,
    Max,
}

public enum SoloArenaRewardType
{
    FinalRank,
    FinalPercentage,
    Max,
}

public enum TournamentRewardType
{
    FirstParticipate,
    DailyWin,
    DailyLose,
    FinalRank,
    FinalPercentage,
    FirstDone,
    Max,
}

public enum TrophyGrade
{
    Wood,
    Bronze,
    Silver,
    Gold,
    Platinum,
    Diamond,
    Master,
    GrandMaster,
    Max,
}
