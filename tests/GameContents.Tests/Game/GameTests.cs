/*
 * Takes a GameManager through rounds and checks what carries over between them: wins, lives,
 * stars, friend shops and special trades. Each test gets a game from MakeGame, may jump to a later
 * round with SetRound, and calls CreateRound before it touches a battle. Battles are not fought
 * but settled at once with Win, Lose or TimeOutBattles. RaceTurnOfBattles follows a win or a loss,
 * and GatherEndedBattleInfosAndRelease closes a round before the next is created. xUnit makes a
 * new instance for each test, so the constructor runs before a test reads a table.
 */
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Party;
using GameContents.Tests.Battle;
using Protocol.GameWebAndClient;
using Runner.Simulation;

namespace GameContents.Tests.Game;

public class GameTests
{
    /// <summary>
    /// Round numbers for SetRound in a PVP game: round 2 splits two teams of three into three
    /// battles, and two lost fights from round 6 on decide the game.
    /// </summary>
    private const int DuelRound = 2;
    private const int FirstTeamFight = 6;

    public GameTests() => _ = new TestBattle(new TestBattle.Settings()); // brings the tables into memory

    [Fact]
    public void Red_wins_two_team_fights_and_the_game_with_its_friend_shop_whole()
    {
        var game = MakeGame(GameMode.PVP);
        game.SetRound(FirstTeamFight);
        // Stays null until the first fight has begun, so the item is put in the shop once and the
        // second pass must find the same item again.
        ItemData? sold = null;
        for (var fight = 0; fight < 2; fight++)
        {
            Assert.False(game.AllRoundFinished);
            game.CreateRound(false, []);
            if (sold is null)
                game.PushItemToFriendShop("R0", sold = new ItemData(7, TemplateContainer<ItemsTemplate>.Values[0].Id));

            game.GetFirstBattle()!.Lose();
            game.RaceTurnOfBattles();

            // One defeat leaves the game open, which is null. The second gives a tuple whose false
            // means that Blue has not won, as GetWinner says below.
            Assert.Equal(fight == 0 ? null : Tuple.Create(false), game.CheckAllRoundFinished());
            game.GatherEndedBattleInfosAndRelease();
            Assert.Equal([sold], game.GetRedTeamShopItems());
        }

        Assert.True(game.AllRoundFinished);
        Assert.Equal((0, 2, false), (game.BlueTeamWins, game.RedTeamWins, game.GetWinner()));
    }

    [Fact]
    public void Teammates_in_separate_duels_share_one_friend_shop_and_never_an_item_number()
    {
        var game = MakeGame(GameMode.PVP);
        game.SetRound(DuelRound);
        game.CreateRound(itemAlreadyAttributed: true, []);
        Assert.Equal(3, game.GetBattles().Count);
        var gift = new ItemData(7, TemplateContainer<ItemsTemplate>.Values[0].Id);

        game.PushItemToFriendShop("B0", gift);

        Assert.Equal([gift], game.GetBlueTeamShopItems());
        Assert.Empty(game.GetRedTeamShopItems());

        // Each of the six units, two in each of three duels, is given one item and shows its bag
        // at once. If the battles numbered their items independently, numbers would collide and
        // fewer than six distinct ones would be left.
        var wished = game.GetBattles().SelectMany(static battle => battle.GetAllUnitsInBattle()).SelectMany(static unit =>
        {
            unit.GiveDesiredItem(TemplateContainer<ItemsTemplate>.Values[1].Id, 1);
            return unit.ItemInfo.GetItemDatasInInventory();
        }).ToList();
        Assert.Equal(6, wished.Select(static item => item.Id).Distinct().Count());
    }

    [Fact]
    public void Who_comes_back_finds_the_friend_shop_as_the_round_began()
    {
        var game = MakeGame(GameMode.PVP);
        game.CreateRound(false, []);
        game.PushItemToFriendShop("B0", new ItemData(7, TemplateContainer<ItemsTemplate>.Values[0].Id));
        // The gift came after the round had begun, so the list for those who come back is still
        // empty.
        Assert.Empty(game.GetInitialBlueFriendShopItems());

        game.TimeOutBattles();
        game.GatherEndedBattleInfosAndRelease();
        game.CreateRound(false, []);
        // Emptying the live shop must not touch the initial list. If both were the same list, item
        // 7, carried over from the first round, would be missing below.
        game.GetFirstBattle()!.GetAllAllyUnits()[0].GetParty().ItemDatasInFriendShop!.Clear();

        Assert.Equal(7, Assert.Single(game.GetInitialBlueFriendShopItems()).Id);
    }

    [Fact]
    public void Gems_revive_after_the_last_life_and_not_before()
    {
        var game = MakeGame(GameMode.PVEStory, stage: 1000);
        var left = new List<(int Lives, int Gems)>();
        // The first two defeats take a life each, down to 1. The third spends the gem chance and
        // leaves the life at 1, and the fourth finds nothing more to take.
        for (var defeat = 0; defeat < 4; defeat++)
        {
            game.DecreaseCurrentLifeOrChances();
            left.Add((game.GetCurrentLifes(), game.GetCurrentGemReviveChances()));
        }

        Assert.Equal([(2, 1), (1, 1), (1, 0), (1, 0)], left);
    }

    /// <summary>
    /// The string has one word for each star condition of the stage. At stage 1003 five items of
    /// level 2 fall short and the sixth earns the last star; at stage 1000 a single lost life costs
    /// it.
    /// </summary>
    [Theory]
    [InlineData(1000, 0, 0, 0, "earned - earned")] // no life lost
    [InlineData(1000, 1, 0, 0, "earned - -")]
    [InlineData(1001, 0, 0, 1, "earned earned earned")] // one item of level 3, and a set of giants
    [InlineData(1003, 0, 5, 0, "earned - -")] // six items of level 2
    [InlineData(1003, 0, 6, 0, "earned - earned")]
    [InlineData(1008, 0, 0, 0, "earned - -")] // a grown fighter; this one is not
    public void Stars_are_earned_by_the_way_in_which_the_last_round_is_won(int stage, int lostLives, int twos, int threes, string stars)
    {
        var game = MakeGame(GameMode.PVEStory, stage);
        for (var i = 0; i < lostLives; i++)
            game.DecreaseCurrentLifeOrChances();
        for (var i = 0; i < twos; i++)
            game.IncreaseMadeCountOf2LevelItem();
        for (var i = 0; i < threes; i++)
            game.IncreaseMadeCountOf3LevelItem();
        // Done for each row alike, so it depends on the stage whether a set of giants earns
        // anything.
        game.CompleteRaceSet(RaceType.Giant, 1);
        // Rounds count from 0, so a stage with 10 entries in Enemy ends with round 9. Winning that
        // round finishes the game, though those before it were not played.
        game.SetRound(TemplateContainer<StagesTemplate>.Find(stage).Enemy.Count - 1);
        game.CreateRound(false, []);

        game.GetFirstBattle()!.Win();
        game.RaceTurnOfBattles();

        Assert.Equal(Tuple.Create(true), game.CheckAllRoundFinished());
        Assert.Equal(stars, string.Join(' ', game.GetCompletedStarConditions().Select(static star => star.Completed ? "earned" : "-")));
    }

    [Fact]
    public void What_a_trade_gives_at_once_reaches_every_hero_and_a_wish_only_the_player()
    {
        var game = MakeGame(GameMode.PVEStory, stage: 1000);
        // B1 is the hero at index 1. It gets its controllers before the round is created, and it
        // is the only one to which the wish trade gives something below.
        game.RenewControllers("B1", new AIActionController(), new AISkillLevelUpController(), new AIItemController());
        game.CreateRound(false, []);
        var heroes = game.GetFirstBattle()!.GetAllAllyUnits();
        var wished = TemplateContainer<ItemsTemplate>.Values[1].Id;
        heroes[1].ItemInfo.GetItemInfo().SetDesiredItemData(wished);
        var gold = heroes.ConvertAll(static hero => hero.ItemInfo.GetGold());

        Buy(SpecialTradeType.GiveGoldToHeroImmediately, 45);
        Buy(SpecialTradeType.GiveRandomItemImmediately, (int)ItemTier.Three);
        Buy(SpecialTradeType.LevelUpRandomItemImmediately, 0); // a copy of the only item, and the two merge

        // The gain is exactly 45, so the two item trades neither cost the heroes gold nor bring
        // them any while there is room.
        Assert.Equal(gold.ConvertAll(static before => before + 45), heroes.ConvertAll(static hero => hero.ItemInfo.GetGold()));
        Assert.All(heroes, static hero => Assert.Equal(2, Assert.Single(hero.ItemInfo.GetItemDatasInInventory()).GetLevel()));

        Buy(SpecialTradeType.GiveWishItemImmediately, 2);

        // Only the bag of heroes[1] grows. The wished item lies beside the one already there and
        // comes at level 2, the value of the trade.
        Assert.Equal([1, 2, 1], heroes.ConvertAll(static hero => hero.ItemInfo.GetItemDatasInInventory().Count));
        Assert.Equal((wished, 2), (heroes[1].ItemInfo.GetItemDatasInInventory()[1].TID, heroes[1].ItemInfo.GetItemDatasInInventory()[1].GetLevel()));

        void Buy(SpecialTradeType type, int value) =>
            game.PushOrInvokeSpecialTradeData(new StageSpecialTradesTemplate { Type = type, Value = value }, static _ => { });
    }

    [Fact]
    public void A_gift_without_room_lies_in_the_team_shop_and_is_paid_for()
    {
        var game = MakeGame(GameMode.PVEStory, stage: 1000);
        game.CreateRound(false, []);
        var heroes = game.GetFirstBattle()!.GetAllAllyUnits();
        var bag = heroes[0].ItemInfo;
        // Fills slots and warehouse to the last place. The templates differ, because two items
        // alike could merge and free a place.
        foreach (var (index, template) in TemplateContainer<ItemsTemplate>.Values.Take(Consts.MaxItemSlot + Consts.MaxItemInWarehouse).Index())
            bag.AddItem(new ItemData(1000 + index, template.Id), forPrecalculation: false);
        // ToList keeps the bag as it was, whatever happens later to the list behind it.
        var (held, gold) = (bag.GetItemDatasInInventory().ToList(), bag.GetGold());

        game.PushOrInvokeSpecialTradeData(
            new StageSpecialTradesTemplate { Type = SpecialTradeType.GiveRandomItemImmediately, Value = (int)ItemTier.Five }, static _ => { });

        var gift = Assert.Single(heroes[0].GetParty().ItemDatasInFriendShop!.GetValues()); // the others had room
        // The hero without room is paid the price of the gift in gold, while the gift itself goes
        // to the shop of the party.
        Assert.Equal(gold + ItemDataHelper.Instance.GetItemPrice(gift, true, 1), bag.GetGold());
        Assert.Equal(held, bag.GetItemDatasInInventory());
    }

    [Fact]
    public void A_lasting_trade_holds_for_the_next_three_rounds()
    {
        var game = MakeGame(GameMode.PVEStory, stage: 1024);
        var trade = new StageSpecialTradesTemplate { Id = 7, Type = SpecialTradeType.ThreeRoundDiscount, Value = 20 };
        var rounds = new List<(double Price, int Left)>();
        // The trade is bought in round 0 after the win, so that round keeps the price of 1 and
        // counts 4 rounds left. Rounds 1 to 3 have 1 - 20/100 = 0.8 while the count falls from 3
        // to 1. In round 4 the price is 1 again, and -1 says that the trade is gone.
        for (var round = 0; round < 5; round++)
        {
            game.CreateRound(false, []);
            game.GetFirstBattle()!.Win();
            game.RaceTurnOfBattles();
            if (round == 0)
                game.PushOrInvokeSpecialTradeData(trade, static _ => { });
            rounds.Add((game.GetFirstBattle()!.GetDiscount(), game.GetLeftRoundSpecialTradeData(trade)));
            game.GatherEndedBattleInfosAndRelease();
        }

        Assert.Equal([(1, 4), (0.8, 3), (0.8, 2), (0.8, 1), (1, -1)], rounds);
    }

    /// <summary>
    /// Blue is a team of three with ids from B0 to B2. Red gets the same three, as R0 to R2, in PVP
    /// and nobody in another mode. The stage stays -1 for a game without one.
    /// </summary>
    private static GameManager MakeGame(GameMode mode, int stage = -1)
    {
        var log = new RunLog();
        List<PlayerSpec> team = [new(TestBattle.Fighter), new(TestBattle.Priest), new(TestBattle.Thief)];
        return new GameManager(
            mode, 1, new PartyMakingInfo(Consts.TeamType.Blue, Players.Make(team, "B", 0, log)),
            new PartyMakingInfo(Consts.TeamType.Red, Players.Make(mode == GameMode.PVP ? team : [], "R", 0, log)),
            log.CreateUnitEventHandler, isClientBattle: false, NetworkType.Local, stage, new StandingClock());
    }
}
