namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// The steps of the lessons, in their order. What the book says at one stands in the texts, by its number. Numbers between two
/// names are steps at which it only talks on.
/// </summary>
public enum TutorialStep
{
    // The first stage
    FirstStep,
    ActionGaugeShowStep = 2,
    FirstGoblinGaugeShowStep,
    FirstGoblinGaugeTouchStep,
    ProcessUnitsMoveStep,
    GoldIntroductionStep,
    ShopIntroductionStep = 9,
    FirstItemAddStep,
    ClickItemWaitingStep,
    ItemBuyButtonClickWaitingStep,
    AfterItemBoughtStep,
    ItemDropStep,
    SkillLevelupMessageStep,
    SkillLevelupCompleteStep,
    ShowDroppedItemStep,
    ShowDroppedItemMessageStep,
    ShowSetEffectFingerPointStep,
    UndeadSetEffectPopupWaitingStep,
    ShowSetEffectMessageStep,
    ShowSetEffectRemoveStep,
    ShowSetEffectRemoveAndRestoreStep,
    NextRoundStep,
    Round2WinStep,
    FinalRoundStep = 30,
    Round3WinStep,
    FinalStep = 33,

    // The second stage
    Stage2FirstStep = 100,
    Stage2FirstItemFingerStep,
    Stage2TwoLevelItemWaitingStep,
    Stage2TwoLevelItemCompleteStep,
    Stage2SecondItemFingerStep,
    Stage2ThreeLevelItemWaitingStep,
    Stage2NextRoundStep = 108,
    Stage2Win2Step,
    Stage2ClickRoundInfoStep = 111,
    Stage2FinalRoundStep,

    // The third stage
    Stage3FirstStep = 200,
    Stage3CompanionIntroductionStep = 203,
    Stage3SellStep,
    Stage3BuyFingerStep,
    Stage3BuyItemWaitingStep,
    Stage3RefreshButtonStep,
    Stage3WishItem,
    Stage3FarewellStep,
    Stage3NextRoundStep,
}
