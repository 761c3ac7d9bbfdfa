/*
 * Checks which of a player's orders the game server carries out, refuses or answers by closing the
 * connection. The tests that need a server start the nested Game, which brings up test servers,
 * gets a match filled with computer players and joins the game; they send messages and wait for
 * replies by type. Game keeps the last round start it received in Round, and Own looks the player
 * up in it, so both need a round to have begun. The exchange and feelings tests run without a
 * server and drive HeroDraft and GameManager directly, with FirstOfAll instead of chance.
 */
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Party;
using GameContents.Data;
using GameContents.Live;
using Protocol.ClientAndGame;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;
using Vorn.Client;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Games;

namespace Vorn.LocalServer.Tests.LiveGames;

/// <summary>What a client may want, and what it only tries.</summary>
public class OrderTests
{
    [Fact]
    public async Task Only_what_the_rules_allow_happens_and_the_name_in_a_message_counts_for_nothing()
    {
        await using var game = await Game.Start(GameMode.PVP);
        var offers = game.Own.ItemInfo.ItemDatasInShop.GetValues();
        var foreignOffer = game.Round.AllyDatas.Concat(game.Round.EnemyDatas).First(player => player != game.Own).ItemInfo.ItemDatasInShop.GetValues()[0];
        Assert.Equal((Consts.StartingGold, 4), (game.Own.ItemInfo.Gold, offers.Count)); // enough for two of them

        Request(ItemRequestType.BuyItemInShop, offers[0].Id);
        Request(ItemRequestType.BuyItemInShop, offers[1].Id);
        foreach (var offer in offers.Take(2))
        {
            GCProtocol.ItemRequestBroadcast bought;
            do
            {
                bought = await game.Connection.Receive<GCProtocol.ItemRequestBroadcast>();
            }
            while (bought.Nickname != game.Client.Nickname); // computer players are shopping, too

            // Request signs as "somebody" in turn 99, but the broadcast carries the client's
            // nickname, by which the loop above found it, and turn 0, since no turn has been
            // played yet.
            Assert.Equal((offer.Id, 0), (bought.RelatedItem1Id, bought.Turn));
        }

        (ItemRequestType Type, int Item)[] refused =
        [
            (ItemRequestType.BuyItemInShop, offers[2].Id), // no gold is left
            (ItemRequestType.BuyItemInShop, offers[0].Id),
            (ItemRequestType.BuyItemInShop, foreignOffer.Id),
            (ItemRequestType.SellItemInInventory, foreignOffer.Id),
            (ItemRequestType.SellItemInInventory, 123456),
            (ItemRequestType.RefreshItemShop, -1),
            (ItemRequestType.SynchronizedShopItemDataByServer, -1),
            ((ItemRequestType)77, -1),
        ];
        // Each request waits for its failure before the next is sent, and the failure repeats type
        // and item, so a refusal can't be credited to the wrong case. offers[0] is refused because
        // it has already been bought above.
        foreach (var (type, item) in refused)
        {
            Request(type, item);
            var refusal = await game.Connection.Receive<GCProtocol.ItemRequestFailure>();
            Assert.Equal((type, item), (refusal.Type, refusal.RelatedItem1Id));
        }

        game.Connection.Send(new CGProtocol.SkillLevelUp(game.Client.Nickname, 0, game.Own.CharacterData.Skills[1].TemplateId));
        await game.Connection.Receive<GCProtocol.SkillLevelUpFailure>();

        // Turns that nobody has released can't have been seen.
        game.Connection.Send(new CGProtocol.CompleteTurn(game.Client.Nickname, 40));
        game.Connection.Send(new CGProtocol.StartRoundResponse(game.Client.Nickname, 0));
        // Turn 40 was reported as seen before the round was even confirmed; the first release must
        // be turn 1 all the same.
        Assert.Equal(1, (await game.Connection.Receive<GCProtocol.StartTurn>()).Turn);

        void Request(ItemRequestType type, int item) => game.Connection.Send(new CGProtocol.ItemRequest("somebody", 99, item, -1, type));
    }

    [Fact]
    public async Task A_wish_lasts_from_round_to_round_until_it_is_taken_back()
    {
        await using var game = await Game.Start(GameMode.PVP);
        var offers = game.Own.ItemInfo.ItemDatasInShop.GetValues();

        Wish(offers[0].TID);
        Wish(Consts.InvalidItemId);
        await game.PlayRound();
        // The first wish was withdrawn before a round was played. This one is made in the second
        // round, and the broadcast read after the third has begun must name it and not offers[0].
        Wish(offers[1].TID);
        await game.PlayRound();

        Assert.Equal(offers[1].TID, (await game.Connection.Receive<GCProtocol.DesiredItemBroadcast>()).DesiredItem.TID);

        void Wish(int itemTemplateId) => game.Connection.Send(new CGProtocol.DesiredItemRequest(game.Client.Nickname, itemTemplateId));
    }

    [Fact]
    public async Task Heroes_change_by_dice_and_tomb_until_the_dice_are_spent()
    {
        // With a hero phase given, Start returns without waiting for a round, so the test can
        // still act in that phase. Own and Round aren't filled yet, and the player is looked up in
        // the join response instead.
        await using var game = await Game.Start(GameMode.PVP, heroPhase: TimeSpan.FromMinutes(1));
        var joined = await game.Connection.Receive<GCProtocol.JoinGameServerResponse>();
        var own = joined.PlayerDatas.Find(player => player.Nickname == game.Client.Nickname)!;
        Assert.Equal(3, joined.PlayerDatas.Count);
        // TimeleftToStartTicks is a moment and not a duration: only its distance from the server's
        // current time gives the minute, with a second of leeway.
        Assert.Equal(TimeSpan.FromMinutes(1).TotalSeconds, new TimeSpan(joined.TimeleftToStartTicks - joined.CurrentServerTimeTicks).TotalSeconds, tolerance: 1);

        var held = new List<int> { own.CharacterUpgradedData.TemplateId };
        // The last entry of held is the hero in play, so each roll must name it as abandoned and
        // bring one from the deck that wasn't held before. With RemainDice at 2 the loop runs
        // twice and expects 1, then 0 dice left.
        for (var left = own.RemainDice - 1; left >= 0; left--)
        {
            var rolled = await Roll();
            Assert.Equal((true, held[^1], left), (rolled.Ok, rolled.AbandonedTemplateId, rolled.RemainDice));
            Assert.DoesNotContain(rolled.TemplateId, held);
            Assert.Contains(own.Decks, hero => hero.TemplateId == rolled.TemplateId);
            held.Add(rolled.TemplateId);
        }

        Assert.False((await Roll()).Ok);
        Assert.False((await TakeFromTomb(held[^1])).Ok); // the hero in play lies in no tomb
        Assert.False((await TakeFromTomb(1)).Ok);
        // Taking a hero from the tomb works without dice and puts the hero in play there in
        // exchange. After held[0] is taken it is in play and can't be taken again, while held[^1]
        // now lies in the tomb and can.
        Assert.True((await TakeFromTomb(held[0])).Ok);
        Assert.False((await TakeFromTomb(held[0])).Ok);
        Assert.True((await TakeFromTomb(held[^1])).Ok);

        async Task<GCProtocol.RollDiceResponse> Roll()
        {
            game.Connection.Send(new CGProtocol.RollDice(game.Client.Nickname));
            return await game.Connection.Receive<GCProtocol.RollDiceResponse>();
        }

        async Task<GCProtocol.SelectAbandonCharacterResponse> TakeFromTomb(int hero)
        {
            game.Connection.Send(new CGProtocol.SelectTombCharacter(game.Client.Nickname, hero));
            return await game.Connection.Receive<GCProtocol.SelectAbandonCharacterResponse>();
        }
    }

    [Fact]
    public void Two_players_exchange_heroes_when_each_has_the_others_and_neither_has_changed_since()
    {
        // The players start with the first hero of their decks: A with 1000, B with 1001, C with
        // 1002. A and B each have the other's hero in the deck; C's hero isn't in A's deck, so
        // asking C gives null.
        var players = new[] { Player("A", 1000, 1001), Player("B", 1001, 1000), Player("C", 1002) };
        var draft = new HeroDraft([.. players], new FirstOfAll());

        Assert.Null(draft.AskToExchange(players[0], "C"));
        Assert.Null(draft.AskToExchange(players[0], "A"));
        Assert.NotNull(draft.AskToExchange(players[0], "B"));
        // B's roll changes 1001 for 1000, the only other hero in the deck, and that voids A's open
        // question: the answer is null even though B agrees. Taking 1001 back restores the start,
        // but A has to ask anew.
        Assert.True(draft.RollDice(players[1]).Ok);
        Assert.Null(draft.AnswerExchange(players[1], "A", isAgreed: true));
        Assert.True(draft.TakeFromTomb(players[1], 1001).Ok);

        Assert.NotNull(draft.AskToExchange(players[0], "B"));
        Assert.False(draft.AnswerExchange(players[1], "A", isAgreed: false)!.IsOk);
        draft.AskToExchange(players[0], "B");
        Assert.False(Assert.Single(draft.DeclineAll(players[1])).IsOk);
        draft.AskToExchange(players[0], "B");
        var exchanged = draft.AnswerExchange(players[1], "A", isAgreed: true)!;
        Assert.Equal((true, "A", 1001, "B", 1000), (
            exchanged.IsOk, exchanged.PlayerNickname1, exchanged.CharacterUpgradedData1.TemplateId, exchanged.PlayerNickname2,
            exchanged.CharacterUpgradedData2.TemplateId));

        static GamePlayer Player(string name, params int[] deck) => new(
            new UserGameData(name, "", 0, 0, false, [.. deck.Select(static id => new CharacterUpgradedData(id, 0, 0, []))], 2, 1, "", 0), isBlue: true);
    }

    [Fact]
    public async Task Whoever_has_not_joined_a_game_cannot_play_in_it()
    {
        await using var game = await Game.Start(GameMode.PVP);
        using var stranger = new Connection(game.GamePort);

        stranger.Send(new CGProtocol.CompleteTurn(game.Client.Nickname, 0));

        // There is no assertion: the test passes once the server has closed the connection,
        // because knowing a player's nickname doesn't give a seat.
        await stranger.Closed;
    }

    [Fact]
    public async Task A_seat_stays_in_its_game_and_nobody_orders_without_end()
    {
        await using var game = await Game.Start(GameMode.PVP);
        var other = game.OpenAnother();
        game.Connection.Send(new CGProtocol.JoinGameServer("", game.Client.Nickname, game.Client.State.GameServerOneTimeToken, other.Id, GameMode.PVP));
        game.Connection.Send(new CGProtocol.EmoticonRequest(game.Client.Nickname, Consts.EmoticonIndex.Thank));
        // The second join names a game that was opened for Bea alone. The emoticon coming back
        // under the client's name shows that the connection still plays in its first game.
        Assert.Equal(game.Client.Nickname, (await game.Connection.Receive<GCProtocol.BroadcastEmoticonResponse>()).Nickname);

        for (var i = 0; i < 2000; i++)
        {
            game.Connection.Send(new CGProtocol.DesiredItemRequest(game.Client.Nickname, game.Own.ItemInfo.ItemDatasInShop.GetValues()[i % 2].TID));
            game.Connection.Send(new CGProtocol.EmoticonRequest(game.Client.Nickname, Consts.EmoticonIndex.Thank));
        }

        // The refusal marks the point at which the server has worked through what was sent before,
        // so the counts below aren't taken too early.
        game.Connection.Send(new CGProtocol.ItemRequest("", 0, game.Own.ItemInfo.ItemDatasInShop.GetValues()[0].Id, -1, ItemRequestType.BuyItemInShop));
        await game.Connection.Receive<GCProtocol.ItemRequestFailure>();
        // The loop ran 2000 times. At least 50 broadcasts of each kind must have come, so the
        // flood isn't silenced altogether, and at most 500, so it isn't passed on whole.
        Assert.InRange(game.Connection.CountOf<GCProtocol.ItemRequestBroadcast>(), 50, 500);
        Assert.InRange(game.Connection.CountOf<GCProtocol.BroadcastEmoticonResponse>(), 50, 500);
    }

    [Fact]
    public void A_hero_that_wins_or_falls_shows_a_feeling()
    {
        JsonLoader.InitializeJsonData();
        var feelings = new Feelings(new FirstOfAll());
        var hero = new CharacterDataForBattle(
            "A", isNpc: false, new CharacterData(NewPlayers.MakeHero(1000)), new AIActionController(), new ReceivedActionController(), new ReceivedActionController(), MakeWitness(),
            new ItemInfo(), [], [], isAiUser: true, initialXOffset: 0, accountLevel: 1, clanName: "", externalOtherData: null);
        var game = new GameManager(
            GameMode.PVE, 1, new PartyMakingInfo(Consts.TeamType.Blue, [hero]), new PartyMakingInfo(Consts.TeamType.Red, []), MakeWitness,
            isClientBattle: false, NetworkType.Network, -1, TimeProvider.System);
        game.CreateRound(itemAlreadyAttributed: false, matchedEnemies: []);

        while (!game.IsRoundEnded())
            game.RaceTurnOfBattles();

        // One feeling is due whether the hero has won or fallen, and Take hands it out once.
        Assert.Equal("A", Assert.Single(feelings.Take()).Nickname);
        Assert.Empty(feelings.Take());

        Witness MakeWitness() => new(feelings, new Deeds());
    }

    /// <summary>
    /// Draws the lowest value in place of a random one, so that results can be foretold:
    /// GetRandom(3, 8) gives 3.
    /// </summary>
    private sealed class FirstOfAll : MorvelUtils.Math.IRandomGenerator
    {
        public int GetRandom(int max) => 0;

        public int GetRandom(int min, int max) => min;

        public int GetRandomPercentage() => 0;
    }

    /// <summary>One person with computer players against monsters; the turns come when the test has seen the last one.</summary>
    private sealed class Game : IAsyncDisposable
    {
        private readonly TestServers servers;
        /// <summary>
        /// The StartTurn receive still under way. It is kept across PlayRound calls: when a round
        /// start ends the loop, this receive stays open and is used in the next round. A new one
        /// beside it could lose the first release to the forgotten task.
        /// </summary>
        private Task<GCProtocol.StartTurn>? released;

        private Game(TestServers servers, TestClient client, Connection connection, LiveGame running)
        {
            this.servers = servers;
            Client = client;
            Connection = connection;
            Running = running;
        }

        public TestClient Client { get; }

        public Connection Connection { get; }

        public LiveGame Running { get; }

        public int GamePort => servers.Running.Address.GamePort;

        public GCProtocol.StartRound Round { get; private set; } = null!;

        public CharacterRelatedDatas Own => Round.AllyDatas.Concat(Round.EnemyDatas).First(player => player.Nickname == Client.Nickname);

        public static async Task<Game> Start(GameMode mode, TimeSpan? heroPhase = null)
        {
            var servers = await TestServers.StartAsync(settings => settings with
            {
                MatchWait = TimeSpan.FromMilliseconds(10),
                Games = new LiveGameSettings { HeroPhase = heroPhase ?? TimeSpan.FromMilliseconds(10), RoundPause = TimeSpan.FromMilliseconds(10) },
            });
            LiveGame? running = null;
            // Set before the search begins, since the game opens during it. Start relies on
            // running being filled by the time FinishedMatch arrives.
            servers.Running.Games.Opened = game => running = game;
            var client = await TestClient.CreateAsync(servers);
            using (var match = new Connection(servers.Running.Address.MatchPort))
            {
                match.Send(new CMProtocol.SearchGame(client.Nickname, client.State.MatchServerOneTimeToken, mode, 0));
                await match.Receive<MCProtocol.FinishedMatch>();
            }

            var connection = new Connection(servers.Running.Address.GamePort);
            var game = new Game(servers, client, connection, running!);
            connection.Send(new CGProtocol.JoinGameServer("", client.Nickname, client.State.GameServerOneTimeToken, running!.Id, mode));
            if (heroPhase is null)
                await game.StartRound();
            return game;
        }

        public LiveGame OpenAnother() => servers.Running.Games.Open(GameMode.PVE, -1, [new UserGameData("Bea", "", 0, 0, false, [NewPlayers.MakeHero(1000)], 2, 1, "", 0)], []);

        public async Task StartRound() => Round = await Connection.Receive<GCProtocol.StartRound>();

        /// <summary>Watches it to its end, and is there when the next one starts.</summary>
        public async Task PlayRound()
        {
            // The receive for the next round start is set up before the round is confirmed. In the
            // loop either it or a turn release comes first; each release is answered with its own
            // turn number, without which the next turn would not come.
            var next = StartRound();
            Connection.Send(new CGProtocol.StartRoundResponse(Client.Nickname, 0));
            while (await Task.WhenAny(next, released ??= Connection.Receive<GCProtocol.StartTurn>()) != next)
            {
                Connection.Send(new CGProtocol.CompleteTurn(Client.Nickname, (await released).Turn));
                released = null;
            }
        }

        public async ValueTask DisposeAsync()
        {
            Connection.Dispose();
            await servers.DisposeAsync();
        }
    }
}
