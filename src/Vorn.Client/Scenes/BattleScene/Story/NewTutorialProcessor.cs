using ClientDataContainer;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>What the lessons keep while rounds, and with them scenes, come and go; and what they deal the player.</summary>
public sealed class NewTutorialProcessor : PlayerSingleton<NewTutorialProcessor>
{
    private const int Magician = 1001;

    // Both of one race, for a set with what the first goblin leaves.
    private const int Coin = 1001;
    private const int Candle = 1002;

    private const int Sword = 1000;

    private const int Gift = 20;

    private int startGold;

    /// <summary>At which the next round begins.</summary>
    public TutorialStep ReservedCurrentStep { get; set; }

    /// <summary>Not until the first lesson comes to sets.</summary>
    public bool IsShowingSetEffectPopup { get; set; } = true;

    private static Unit Hero => BattleManager.Instance.Battle!.GetPlayingUnit()!;

    public static bool IsMagician => Hero.GetTemplateId() == Magician;

    /// <summary>Which the hero can use.</summary>
    private static int SuitableItem => IsMagician ? Candle : Coin;

    /// <summary>What the companion has sold. The hero can use it, too.</summary>
    public static int TeamItem => IsMagician ? Candle : Sword;

    /// <summary>A shop without choice, and nothing yet to pay with.</summary>
    public void SetTutorial1Stage1RoundDatas()
    {
        startGold = Hero.ItemInfo.GetGold();
        Hero.ItemInfo.DecreaseGold(startGold, force: true);
        OfferCopies();
    }

    /// <summary>The gold comes back, and with it one more copy.</summary>
    public void GiveGold1RoundStage1()
    {
        Hero.ItemInfo.IncreaseGold(startGold, canIncrease: true);
        GiveWhatLacks();
        Hero.ItemInfo.AddItemToShopByTutorial(MakeItem(SuitableItem));
    }

    /// <summary>The gold is enough for exactly the copies that it takes, and none can be sold meanwhile.</summary>
    public static void SetTutorial2Stage1RoundDatas()
    {
        Hero.ItemInfo.IncreaseGold(Gift, canIncrease: false);
        GiveWhatLacks(2 * Gift);
        OfferCopies();
        LoadDice();
    }

    /// <summary>Whoever has lost the round may have spent all before the next try, and the lessons wait for purchases.</summary>
    public static void GiveWhatLacks(int gold = Gift) => Hero.ItemInfo.IncreaseGold(Math.Max(0, gold - Hero.ItemInfo.GetGold()), canIncrease: false);

    public static ItemData MakeItem(int templateId) => BattleManager.Instance.Battle!.ItemPool.CreateNewItem(Hero.Nickname, templateId);

    /// <summary>Alone: what companions sold before a lost round may cost more than the hero has.</summary>
    public static void OfferTeamItem()
    {
        Hero.GetParty().ItemDatasInFriendShop!.Clear();
        Hero.AddItemToFriendShopByTutorial(MakeItem(TeamItem));
    }

    private static void OfferCopies() => Hero.SetShopItems([.. Enumerable.Range(0, Consts.MaxItemInShop).Select(static _ => MakeItem(SuitableItem))]);

    /// <summary>What merging adds is a matter of luck. This once, it suits the hero as well as the copies do.</summary>
    private static void LoadDice()
    {
        var offer = TemplateContainer<ItemsTemplate>.Find(SuitableItem);
        Hero.SetCombineSeedByTutorial(Enumerable.Range(0, int.MaxValue).First(seed =>
        {
            var dice = new RandomGeneratorByFixedSeed(seed);
            return Enumerable.Range(1, Consts.MaxItemInShop - 1).All(_ =>
                ItemInfoForBattle.GetRandomItemsTemplateByTier(offer.Tier, dice) is var added
                && added.PhysicalAttack >= offer.PhysicalAttack && added.MagicalAttack >= offer.MagicalAttack);
        }));
    }

    /// <summary>The stage is over, or was left. The next one begins from the start.</summary>
    public void End() => ReservedCurrentStep = TutorialStep.FirstStep;
}
