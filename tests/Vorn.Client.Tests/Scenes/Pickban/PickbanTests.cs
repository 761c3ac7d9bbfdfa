/*
 * Puts three allies into the pickban scene and feeds it the events of a game server by hand, with
 * no server behind them. Each test calls Begin first, which creates the client and loads the
 * scene; Tell then queues one event and steps the screen once, so that the checks after it see the
 * outcome. Rows, Tomb and IsAsked read the state anew from the node tree and the texts at each
 * use.
 */
using ClientDataContainer;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Tests.Scenes.Pickban;

/// <summary>What the game server tells a team that settles who plays what.</summary>
public sealed class PickbanTests : IDisposable
{
    private const int Fighter = 1000, Magician = 1001, Priest = 1002, Archer = 1003;

    private ClientScreen client = null!;

    /// <summary>Ann can swap with Bob, but not with Cleo, who doesn't have the fighter.</summary>
    private void Begin(string language = "English", bool isNew = false)
    {
        // Created here and not with the field, because the language differs from test to test.
        // Dispose relies on it, so a test that leaves out Begin would end in a null reference.
        client = new ClientScreen(language);
        UserInfo.Instance.LocalUserData = new ClientUserData { NickName = "Ann", TutorialPickbanDone = !isNew };
        var start = TimeControl.Clock.GetUtcNow().UtcTicks;
        // Bob, Ann and Cleo are handed over in an order that isn't that of their trophies, so the
        // rows have something to sort. The limit lies 75 seconds after the start, both in UTC
        // ticks of the game's own clock, which makes the countdown begin at 01:15.
        BattleManager.Instance.JoinGame("Ann").SetAllyPlayers(
            [Player("Bob", 1200, Magician, Fighter), Player("Ann", 12345, Fighter, Magician, Archer), Player("Cleo", 1500, Archer, Priest)],
            start + TimeSpan.FromSeconds(75).Ticks, start);
        ClientEventManager.Instance.SetClientEventController(new NetworkClientEventController());
        JinterSceneManager.LoadScene(SceneType.PickbanScene);
        client.Screen.Step(3);
    }

    private IEnumerable<PickbanPlayer> Rows => client.Screen.Game.Root.Descendants().OfType<PickbanPlayer>();

    private IEnumerable<PickbanTombDeck> Tomb => client.Screen.Game.Root.Descendants().OfType<PickbanTombDeck>();

    private bool IsAsked => client.Screen.Texts.Contains(StringsHelper.GetMessage(Message.PickbanAccept));

    public void Dispose() => client.Dispose();

    [Theory]
    [ClassData(typeof(Languages))]
    public void Who_is_new_is_shown_the_dice_and_then_the_tomb(string language)
    {
        Begin(language, isNew: true);
        Look(Message.TutorialDice);
        // Bob's roll is enough to move Ann's tour on from the dice to the tomb, and his choice
        // from the tomb ends it and marks it as done.
        Tell(new RollToDiceEvent(true, "Bob", Fighter, Magician, 1));
        Look(Message.TutorialTomb);
        Tell(new SendSelectTombCharacterEvent(true, "Bob", Fighter, Magician));
        Assert.True(UserInfo.Instance.IsTutorialPickbanDone());

        void Look(Message hint)
        {
            // Gives the hint time to appear before the picture is taken and the texts are searched
            // for faults in this language.
            client.Screen.StepSeconds(0.7);
            client.SavePng($"tour/{hint}-{language}");
            Assert.Contains(StringsHelper.GetMessage(hint), client.Screen.Texts);
            Assert.Empty(TextFaults.Find(client.Screen));
        }
    }

    [Fact]
    public void Only_players_who_have_each_others_heroes_can_swap()
    {
        Begin();
        Assert.Equal(["Ann", "Cleo", "Bob"], Rows.Select(static row => row.Nickname)); // the most trophies first
        Assert.Contains("12,345", client.Screen.Texts);
        // Ann's own row is skipped. Cleo's button is off, because her deck is Archer and Priest
        // and lacks Ann's Fighter; Bob's is on, because he has the Fighter and Ann has his
        // Magician.
        Assert.Equal([false, true], Rows.Skip(1).Select(static row => row.ExchangeButton.Enabled));

        // The first hero is the one that comes, the second the one given up. Bob now plays the
        // Priest, whom Ann doesn't have, so his button goes off too.
        Tell(new RollToDiceEvent(true, "Bob", Priest, Magician, 1));
        Assert.Equal([false, false], Rows.Skip(1).Select(static row => row.ExchangeButton.Enabled));
        Tell(new RollToDiceEvent(true, "Cleo", Fighter, Priest, 1));
        Tell(new RollToDiceEvent(false, "Cleo", Archer, Fighter, 0));
        // The two rolls with true have left Magician and Priest in the tomb, while the one with
        // false has added nothing. Only the Magician can be taken, since Ann's deck has no Priest.
        Assert.Equal([(Magician, true), (Priest, false)], Tomb.Select(static entry => (entry.CharactersTemplate.Id, entry.ExchangeButton.Enabled)));

        // Ann takes the Magician out and lays her Fighter down, who joins at the end: Magician,
        // Priest becomes Priest, Fighter.
        Tell(new SendSelectTombCharacterEvent(true, "Ann", Fighter, Magician));
        Assert.Equal([Priest, Fighter], Tomb.Select(static entry => entry.CharactersTemplate.Id));
        Assert.Equal(Magician, client.Screen.Game.Root.Descendants().OfType<PickbanHeroPanel>().Single().CharacterUpgradedData.TemplateId);
    }

    [Fact]
    public void Dice_stay_in_the_air_until_the_game_server_has_answered()
    {
        Begin();
        var panel = client.Screen.Game.Root.Descendants().OfType<PickbanHeroPanel>().Single();

        panel.ThrowDice();
        client.Screen.StepSeconds(2);
        // An answer to somebody else's throw comes first and must not bring Ann's dice down.
        Tell(new RollToDiceEvent(true, "Bob", Fighter, Magician, 1));
        Assert.False(panel.CanThrowDice);

        // Her own answer ends the throw even though the hero is the same as before.
        Tell(new RollToDiceEvent(false, "Ann", Fighter, Fighter, 2));
        Assert.True(panel.CanThrowDice);
    }

    [Fact]
    public void An_offer_stands_until_it_is_answered_or_somebody_changes()
    {
        Begin();
        // Two offers are made, yet a single Decline has to leave no question on the screen.
        Offer("Bob", Magician);
        Offer("Cleo", Archer);
        client.Screen.StepSeconds(0.5);
        client.SavePng("road/pickban-offer");
        Assert.True(IsAsked);
        client.Screen.Click("Decline");
        client.Screen.Step();
        Assert.False(IsAsked);

        Offer("Bob", Magician);
        // Cleo has no part in Bob's offer, but her change alone withdraws it.
        Tell(new RollToDiceEvent(true, "Cleo", Priest, Archer, 1));
        Assert.False(IsAsked);

        Tell(new ExchangeCharacterRequestEvent("Ann", "Bob", Fighter, Magician));
        client.Screen.StepSeconds(0.5);
        client.SavePng("road/pickban-waiting");
        // Each hero goes to the player named in the same place: the Magician to Ann, the Fighter
        // to Bob. In the order of the rows, with Cleo's Priest from the roll before, that makes
        // Magician, Priest, Fighter.
        Tell(new ExchangeCharacterEvent(true, "Ann", "Bob", Hero(Magician), Hero(Fighter)));
        Assert.Equal([Magician, Priest, Fighter], Rows.Select(static row => row.CharactersTemplate!.Id));
        Assert.DoesNotContain(client.Screen.Game.Root.Descendants().OfType<PickbanPopupExchange>(), static popup => popup.ActiveInTree);
    }

    [Fact]
    public void A_hero_whom_the_player_has_not_brought_comes_as_the_other_had_it()
    {
        Begin();
        var priest = Hero(Priest);
        // Skins 1 and 2 are both marked as equipped, and the later of them counts.
        priest.Skins = [new Skin(1, true), new Skin(2, true), new Skin(3, false)];
        Assert.Equal(2, PickbanHeroPanel.GetEquippedSkin(priest));

        priest.Skins = [];
        // The Priest isn't in Ann's deck, so there is no data of her own to show, and the panel
        // must hold the very object that came with the event.
        Tell(new ExchangeCharacterEvent(true, "Cleo", "Ann", Hero(Fighter), priest));
        Assert.Same(priest, client.Screen.Game.Root.Descendants().OfType<PickbanHeroPanel>().Single().CharacterUpgradedData);
    }

    [Fact]
    public void The_time_to_choose_runs_on_whatever_happens_to_the_clock()
    {
        Begin();
        var clock = (ScreenClock)TimeControl.Clock;
        // The clock is first set eight hours ahead and then eight hours behind, with ten seconds
        // played after each. Only those count: 75 less 20 leaves 55.
        foreach (var leap in new[] { 8, -8 })
        {
            clock.Leap = TimeSpan.FromHours(leap);
            client.Screen.StepSeconds(10);
        }

        Assert.Contains("00:55", client.Screen.Texts);
    }

    [Fact]
    public void A_game_that_does_not_begin_is_given_up_once()
    {
        Begin();
        var lost = StringsHelper.GetMessage(Message.Disconnect);
        Assert.Contains("01:15", client.Screen.Texts);
        client.Screen.StepSeconds(15.5);
        // 59.5 seconds are left, which are rounded up and written as 00:60, not as 01:00.
        Assert.Contains("00:60", client.Screen.Texts);
        // 78.5 seconds have passed by now, 3.5 more than the limit, and the game still waits. The
        // message is due within the next two seconds.
        client.Screen.StepSeconds(63);
        Assert.DoesNotContain(lost, client.Screen.Texts);
        client.Screen.StepSeconds(2);
        Assert.Contains(lost, client.Screen.Texts);
        Assert.Contains(StringsHelper.GetMessage(Message.Notice), client.Screen.Texts);
        Assert.Equal(1, JinterUIManager.PopupCount);
    }

    private void Offer(string requester, int hero) => Tell(new ExchangeCharacterRequestEvent(requester, "Ann", hero, Fighter));

    private void Tell(IClientEvent news)
    {
        ClientEventManager.Instance.AddClientEvent(news);
        client.Screen.Step();
    }

    private static CharacterUpgradedData Hero(int id) => new(id, 0, 0, CharacterStatHelper.Instance.MakeDefaultCharacterSkills(id)!);

    private static PlayerGameData Player(string name, int trophies, params int[] deck) => new(name, Hero(deck[0]), [.. deck.Select(Hero)], true, 2, trophies);
}
