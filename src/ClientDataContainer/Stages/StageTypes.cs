/*
 * Gives names to the choices that stage and trade data store as their Type: what opens a stage,
 * what earns a star and what a trade brings. Values count implicitly from 0, so inserting or
 * moving a member shifts the number of those after it.
 */
namespace ClientDataContainer;

public enum StageEnterCondition
{
    None,
    HeroOverStar,
    ArenaPlay,
    LabyrinthPlay,
    LabyrinthStageClear,
    ArenaPointOver,
    ChangeNickname,
    JoinedClan,
    EquippedAnySkin,
    EquippedAnySkill,
    TournamentPlayed,
    TournamentFirstDone,
    CurrentHeroOverStar,
}

/// <summary>
/// There is no None here, so a Type left unset reads as Clear.
/// </summary>
public enum StarCondition
{
    Clear,
    UsedHero,
    MadeSet,
    Make2LevelItems,
    Make3LevelItems,
    ClearLastRoundByTurn,
    UsedSpecificSkill,
    LoseNoLife,
}

public enum SpecialTradeType
{
    ThreeRoundRefreshPriceFree,
    ThreeRoundDiscount,
    ThreeRoundAdditionalGold,
    ThreeRoundDropBy2Level,
    ThreeRoundPhysicalAttackUp,
    ThreeRoundMagicalAttackUp,
    ThreeRoundHpUp,
    ThreeRoundPhysicalDefenceUp,
    ThreeRoundMagicalDefenceUp,
    ThreeRoundHighCoolFirst,
    ThreeRoundSpeedUp,
    ThreeRoundEffectResistanceUp,
    ThreeRoundEffectAccuracyUp,
    ThreeRoundExpIncrease,
    GiveRandomItemImmediately,
    LevelUpRandomItemImmediately,
    GiveExpToHeroImmediately,
    GiveGoldToHeroImmediately,
    GiveWishItemImmediately,
}
