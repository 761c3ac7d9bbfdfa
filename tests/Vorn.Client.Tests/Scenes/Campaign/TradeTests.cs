/*
 * Plays a campaign battle against a boss, takes the trades offered after the victory and checks
 * that they hold in the next battle. OfferOnly first turns each possible offer into the type under
 * test, because the choice is random. These offers are shared objects, so each change leaves an
 * undo step in putBackOffers, which Dispose runs before it closes the client. LearnSkills clears
 * away the skill cards that come up in between.
 */
using ClientDataContainer;
using GameContents.Battle.SpecialTrade;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;

namespace Vorn.Client.Tests.Scenes.Campaign;

public sealed class TradeTests : IDisposable
{
    /// <summary>
    /// SetRound takes this number as it is, while the offers are asked for with one more.
    /// </summary>
    private const int Boss = 2;

    private readonly LobbyScreen player = new();
    /// <summary>
    /// Begins as an empty action, so that Dispose can call it even when a test fails before any
    /// offer was changed.
    /// </summary>
    private Action putBackOffers = static () => { };

    public void Dispose()
    {
        putBackOffers();
        player.Dispose();
    }

    /// <summary>Which ones come is a matter of luck, so there are no others.</summary>
    private void OfferOnly(SpecialTradeType type)
    {
        var offers = SpecialTradeFactory.Instance.CreateSpecialTradeData(Boss + 1, new RandomGenerator(), 11)!;
        var example = offers.Find(offer => offer.Type == type)!;
        foreach (var offer in offers)
        {
            // The old values are copied into locals of this pass. A closure that read them from
            // the offer later would find the changed ones.
            var (ownType, value, text) = (offer.Type, offer.Value, offer.DescRef);
            putBackOffers += () => (offer.Type, offer.Value, offer.DescRef) = (ownType, value, text);
            (offer.Type, offer.Value, offer.DescRef) = (type, example.Value, example.DescRef);
        }
    }

    [Theory]
    [InlineData(SpecialTradeType.ThreeRoundDiscount)]
    [InlineData(SpecialTradeType.GiveWishItemImmediately)] // for a full bag
    public void A_beaten_boss_offers_trades_that_hold_for_the_next_rounds(SpecialTradeType type)
    {
        player.EnterLobby();
        OfferOnly(type);
        // The heroes have to be strong enough to beat the boss without help, or the test fails
        // further down.
        foreach (var hero in UserInfo.Instance.CharacterUpgradedDatas)
            hero.IncreasedExp = 1_000_000;
        (StoryProcessor.Instance.Character2, StoryProcessor.Instance.Character3) = (UserInfo.Instance.CharacterUpgradedDatas[0], UserInfo.Instance.CharacterUpgradedDatas[2]);
        StoryProcessor.Instance.StartStoryBattle(TemplateContainer<StagesTemplate>.Find(1024));
        var game = BattleManager.Instance.GameManager!;
        game.SetRound(Boss);
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle is not null);
        player.Screen.StepSeconds(1);
        player.SavePng("campaign/boss");

        player.Screen.Click("ExitStory");
        player.Screen.StepSeconds(0.5);
        player.SavePng("campaign/exit");
        // The pictures of the exit question and the missions are taken in passing; both are closed
        // again so that the battle goes on.
        player.Screen.Click("CancelButton");
        player.Screen.Click("Missions");
        player.Screen.StepSeconds(0.5);
        player.SavePng("campaign/missions");
        player.Screen.Click("CloseMissions");
        while (player.Find<SpecialTradeSelector>() is null)
        {
            player.Screen.StepUnseen(10);
            // This button shows up when the battle was lost. Failing here names the cause, where
            // the loop would otherwise run on.
            if (player.Screen.Find("ConfirmButton") is not null)
                Assert.Fail("The boss was not beaten");
            LearnSkills();
        }

        var trades = player.Find<SpecialTradeSelector>()!.Descendants().OfType<SpecialTrade>().Where(static trade => trade.ActiveInTree).ToList();
        var bag = BattleManager.Instance.Battle!.GetPlayingUnit()!.ItemInfo;
        // Fills the bag and the warehouse to the last place, with ids from 1000 upwards so that no
        // two items share one. An item given by a trade then finds no room.
        foreach (var (index, template) in TemplateContainer<ItemsTemplate>.Values.Take(Consts.MaxItemSlot + Consts.MaxItemInWarehouse).Index())
            bag.AddItem(new ItemData(1000 + index, template.Id), forPrecalculation: false);
        // The selector has only just appeared, so a click in this moment must not buy anything.
        // After half a second, clicks count.
        player.Screen.Click(trades[0].ToWorld(trades[0].Size / 2)); // was meant for the battle
        Assert.DoesNotContain("Traded", player.Screen.Texts);
        player.Screen.StepSeconds(0.5);
        foreach (var trade in trades)
            player.Screen.Click(trade);
        player.Screen.StepSeconds(0.6);
        player.SavePng("campaign/trades-" + type);
        // Each of the three trades gives an item, and each one is sold for want of room.
        if (type == SpecialTradeType.GiveWishItemImmediately)
            Assert.Equal(3, player.Screen.Texts.Count(static text => text.StartsWith("No room for it: sold for ", StringComparison.Ordinal)));
        player.Screen.StepUnseen(30);
        // The cards lie over the selector and would catch the click on done.
        LearnSkills();
        player.Screen.Click("done");
        player.Screen.WaitUntil(() => player.Screen.Find("Ready") is not null);
        player.Screen.StepSeconds(0.5);
        player.SavePng("campaign/next-of-15");
        // Kept to tell the battles apart: the old one may still be there for a while after the
        // click, with its turn above 0.
        var before = BattleManager.Instance.Battle;
        player.Screen.Click("Ready");
        player.Screen.WaitUntil(() => BattleManager.Instance.Battle is { CurrentTurn: > 0 } next && next != before);
        if (player.Find<CampaignTopLayer>()!.Descendants().FirstOrDefault(static node => node is Engine.Widgets.Picture { Width: 40 }) is { } buff)
            player.Screen.Click(buff);
        player.Screen.StepSeconds(0.5);
        player.SavePng("campaign/buffs");
        // All the offers clicked were discounts, yet the factor stays at 0.8 and isn't multiplied
        // to 0.8 * 0.8 = 0.64.
        Assert.Equal(type == SpecialTradeType.ThreeRoundDiscount ? 0.8 : 1, BattleManager.Instance.Battle!.GetDiscount());
        // The round that has just begun doesn't count as used, so three are left.
        Assert.All(BattleManager.Instance.Battle!.GetStageSpecialTradesTemplates(), trade => Assert.Equal(3, game.GetLeftRoundSpecialTradeData(trade)));

        void LearnSkills()
        {
            // Asks anew after each click, since one choice may be followed by the next. The 70
            // steps let the chosen card go, so that it isn't clicked twice.
            while (player.Screen.Game.Overlay.Descendants().OfType<SkillCandidateData>().FirstOrDefault(static card => card.ActiveInTree) is { } skill)
            {
                player.Screen.ClickUnseen(skill);
                player.Screen.StepUnseen(70);
            }
        }
    }
}
