/*
 * Plays the wars between clans and the duels through the client's own screens, against a lobby
 * started for each test. A test first calls EnterLobby or JoinClan, which create the player that
 * all other helpers use, and then mostly opens a war with EnterWar or the duels with OpenDuels.
 * Fight follows a match of two rounds to its end, while other tests leave early, report an
 * invented result or set up items. Clicks take effect over several frames, so steps wait for a
 * view or a state before they go on, and pictures are saved on the way.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.Tests.Scenes;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;

namespace Vorn.Client.JourneyTests;

/// <summary>By mouse and with real servers, which fight every battle once more by themselves.</summary>
public sealed class WarTests : IDisposable
{
    /// <summary>
    /// Set by EnterLobby, which each test reaches first, directly or through JoinClan; Dispose
    /// relies on it.
    /// </summary>
    private LobbyScreen player = null!;

    public void Dispose() => player.Dispose();

    private void EnterLobby(int? warRound, TimeProvider? clock)
    {
        player = new LobbyScreen(level: AccountAdminLevel.Administrator, warRound: warRound, clock: clock);
        player.EnterLobby();
        player.Ask(new GetNewGlobalChats(0, null)); // the residents move in
        player.OpenDoors();
    }

    /// <summary>
    /// The clan is joined before Start, so the client that starts afterwards finds itself a member.
    /// Leaves the main scene still to be awaited, which EnterWar does.
    /// </summary>
    private void JoinClan(int? warRound = null, TimeProvider? clock = null)
    {
        EnterLobby(warRound, clock);
        player.JoinClan();
        player.Start();
    }

    /// <summary>
    /// Expects a client that has just been started, and clicks through the clan's page to the war
    /// of that name. For "ClanWar" it returns once an opponent's deck is there; for "RankWar"
    /// callers wait themselves, because either the table or last season's result may come up.
    /// </summary>
    private void EnterWar(string war = "ClanWar")
    {
        player.WaitFor<MainSceneUI>();
        TimeControl.SetContentsResetSeconds(2 * TimeControl.HOUR); // in the last one it is closed
        player.Screen.Click("Clan");
        player.Screen.StepSeconds(1);
        player.Screen.Click(war);
        if (war == "ClanWar")
            player.WaitFor<ClanWarLobbyOpponentDeckItem>();
        player.Screen.StepSeconds(1);
    }

    [Fact]
    public void A_member_of_the_other_clan_is_attacked_and_the_next_day_tells_who_has_won()
    {
        // The servers take their time from this clock, so the next day can be reached by moving
        // it.
        var clock = new MovedClock();
        JoinClan(clock: clock);
        EnterWar();
        player.SavePng("clan-war");
        foreach (var window in (string[])["Contribution", "Reward"])
        {
            player.Screen.Click(window);
            // Exactly one popup must be open, so the window before has to be closed, and given
            // time to go, before the next one is clicked.
            player.Screen.WaitUntil(static () => JinterUIManager.PopupCount == 1);
            player.Screen.StepSeconds(0.5);
            player.SavePng("clan-war-" + window);
            player.Screen.Click("Close");
            player.Screen.StepSeconds(0.5);
        }

        player.Screen.Click("ChallengeNext");
        Fight("clan-war");
        player.WaitFor<Alert>();
        player.Screen.StepSeconds(1);
        player.SavePng("clan-war-result");

        clock.Move(TimeSpan.FromDays(1));
        // The client is started again after the clock has moved, so that it loads the state of the
        // new day.
        player.Start();
        EnterWar();
        player.WaitFor<ClanWarResultUI>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("clan-war-yesterday");
    }

    /// <summary>
    /// Ends both rounds of a match in the client without fighting them and reports that as a
    /// victory. The client must show the message about a result out of step, and the points must be
    /// those of the servers: between 1 and 999, where a victory would bring more.
    /// </summary>
    [Fact]
    public void A_made_up_victory_counts_as_the_servers_saw_it()
    {
        JoinClan(warRound: 0);
        EnterWar("RankWar");
        player.WaitFor<ClanRankWarConfrontTableItem>();
        player.Screen.Click("Enter");
        player.WaitFor<ClanWarLobbyOpponentDeckItem>();
        player.Screen.Click("ChallengeNext");
        player.Screen.WaitUntil(static () => BattleManager.Instance.DeckMatch is not null);
        var match = BattleManager.Instance.DeckMatch!;
        // Once for each of the two rounds of a match.
        match.EndBattle(isWinner: true, []); // with heroes who have no items yet
        match.EndBattle(isWinner: true, []);
        match.Report(match);
        JinterSceneManager.LoadScene(match.ReturnTo);
        player.WaitFor<Alert>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("rank-war-made-up");
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.ClanWarErrorNoticeSync), player.Screen.Texts);
        // Asked from the server anew, so the label below is compared with what is stored there and
        // not with what the client believes.
        var points = player.Ask(new LoadClanRankingWarMatchClanMember(UserInfo.Instance.ClanData!.Name)).Point;
        Assert.InRange(points, 1, 999); // a victory brings more
        Assert.Equal(points.ToString(), Assert.Single(player.Find<ClanRankWarLobbyUI>()!.Descendants().OfType<NumberLabel>()).Text);
    }

    [Fact]
    public void An_opponent_whom_somebody_else_has_fought_meanwhile_is_shown_as_beaten()
    {
        JoinClan();
        EnterWar();
        // The first in the server's list is taken to be the one whom "ChallengeNext" will choose.
        // The request goes past the client's screens, which therefore still offer this opponent.
        var next = player.Ask(new LoadClanWarMatchMember()).OpponentDeckData[0];
        player.Ask(new ChallengeClanWar(next.Nickname)); // from another window
        player.Screen.Click("ChallengeNext");
        player.WaitFor<Alert>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("clan-war-too-late");
        Assert.Contains("Somebody has fought this deck already.", player.Screen.Texts);
        // The refusal must be told in its own words and not as the general message for failed
        // requests.
        Assert.DoesNotContain(player.Screen.Texts, static text => text.Contains(StringsHelper.GetMessage(StringsHelper.Message.ServerRequestErrorEtc), StringComparison.Ordinal));
        Assert.NotEqual("0", Assert.Single(player.Find<ClanWarLobbyUI>()!.Descendants().OfType<NumberLabel>()).Text);
    }

    [Fact]
    public void Who_leaves_a_battle_is_told_how_it_went_on()
    {
        JoinClan();
        EnterWar();
        player.Screen.Click("ChallengeNext");
        // While there is no battle yet the comparison with null is false, so this waits for the
        // battle to appear and then for its fourth turn.
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle?.CurrentTurn > 3);
        // Starting the client again in the middle of a battle is how the player leaves it.
        player.Start();
        ExpectNews("clan-war-left");

        OpenDuels();
        player.Screen.Click("ShowOpponents");
        player.WaitFor<SoloArenaOpponentListUI>();
        player.Screen.Click("Challenge");
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle?.CurrentTurn > 3);
        player.Start();
        ExpectNews("solo-arena-left");

        // Waits for the news shown after the new start, checks it and confirms it, so that no
        // alert lies over the screens the test opens next.
        void ExpectNews(string picture)
        {
            player.WaitFor<Alert>();
            player.Screen.StepSeconds(0.5);
            player.SavePng(picture);
            Assert.Contains(player.Screen.Texts, static text => text.Contains("went on without you", StringComparison.Ordinal));
            player.Find<Alert>()!.OnClickConfirm();
            player.Screen.StepSeconds(0.5);
        }
    }

    [Fact]
    public void A_duel_leads_back_to_the_duels()
    {
        EnterLobby(null, null);
        player.Start();
        player.WaitFor<MainSceneUI>();
        player.Screen.Click("Duel");
        player.Screen.StepSeconds(0.5);
        // The ordinary button leads only to a notice so far, which Escape closes before the duels
        // are opened the other way.
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.WillBeUpdated), player.Screen.Texts);
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        OpenDuels();
        player.Screen.StepSeconds(0.5);
        player.SavePng("solo-arena");
        // Read before the fight, as the comparison at the end needs the old value.
        var point = OneRoundBattleManager.Instance.MyData.Point;
        player.Screen.Click("ShowOpponents");
        player.WaitFor<SoloArenaOpponentListUI>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("solo-arena-opponents");
        player.Screen.Click("Challenge");
        Fight("solo-arena");
        player.WaitFor<SoloArenaUI>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("solo-arena-after");
        // The account is new, so its one duel must be the only record.
        var duel = Assert.Single(player.Ask(new RequestSoloArenaMatchRecords()).SoloArenaMatchRecords);
        // The player may have won or lost, so the own side is found by nickname. With 1000 points
        // before and an Inc of 12, the client must now hold 1012.
        var own = duel.Winner.Nickname == OneRoundBattleManager.Nickname ? duel.Winner : duel.Loser;
        Assert.Equal(point + own.Inc, OneRoundBattleManager.Instance.MyData.Point); // a draw brings nothing
    }

    /// <summary>So far only administrators find them.</summary>
    private void OpenDuels()
    {
        // Single throws unless exactly one button of the page bears this text.
        AdminControl.Open();
        player.Screen.Click(player.WaitFor<AdminPage>().Descendants().OfType<Button>().Single(static tool => tool.Text == "Solo arena"));
        player.WaitFor<SoloArenaUI>();
    }

    /// <summary>
    /// Expects a match that has just been challenged and follows it through rounds 0 and 1. Returns
    /// after clicking the popup at the end, without waiting for the scene that comes next; that is
    /// left to the caller.
    /// </summary>
    private void Fight(string picture)
    {
        for (var round = 0; round < 2; round++)
        {
            // The round is compared as well as the turn, because the battle of the round before
            // may still be there with a turn above 3.
            player.Screen.WaitUntil(() => BattleManager.Instance.DeckMatch?.Round == round && BattleManager.Instance.Battle?.CurrentTurn > 3, "battle " + round);
            player.SavePng($"{picture}-battle-{round}");
        }

        player.Screen.WaitUntil(static () => SceneBase.IsOpenPopup<PopupBattleEnd>(), "the end", 60);
        player.Screen.StepSeconds(1);
        player.SavePng(picture + "-end");
        // The popup lies in the overlay and not below the root, so it is looked up there.
        player.Screen.Click(player.Screen.Game.Overlay.Descendants().OfType<PopupBattleEnd>().Single());
    }

    [Fact]
    public void Items_are_chosen_by_hand_and_by_the_computer()
    {
        JoinClan();
        EnterWar();
        // Find gives one of the player's own decks, and its Set button opens the choice of items.
        player.Screen.Click(player.Find<ClanWarLobbyDeckItem>()!.Set);
        player.WaitFor<AutoSettingHeroSelector>();
        player.Screen.StepSeconds(1);
        player.SavePng("item-setup");

        // By hand: what is bought belongs to the chosen hero.
        player.Screen.Click("Hero1");
        // Names count from zero, so "Hero1" is the second hero, at index 1. The next assertions
        // check that the battle and the status bars agree on who is chosen.
        var chosen = Battle.GetPlayingUnit()!;
        Assert.Equal(Battle.GetAllAllyUnits()[1], chosen);
        Assert.Equal([chosen], player.Screen.Reader.Nodes.OfType<CharacterStatus>().Where(static bar => bar.UnitData.IsPlayingCharacter).Select(static bar => bar.UnitData.Unit));
        player.Screen.Click(player.Find<BuyButton>()!);
        player.Screen.StepSeconds(0.5);
        // One item for the second hero and none for the other two.
        Assert.Equal([0, 1, 0], Battle.GetAllAllyUnits().Select(static hero => hero.ItemInfo.GetItemDatasInInventory().Count));
        player.SavePng("item-setup-hand");
        player.Screen.Click("ManageToAi");
        // A few frames let the computer begin, so that the reset falls into its work.
        player.Screen.Step(10);
        player.Screen.Click("Reset"); // while the computer is busy
        player.Screen.Step(3);
        // Each hero is back at the start: 2000 gold, nothing in the inventory and 4 items in the
        // shop. Whatever the computer was still doing must not leave a purchase behind.
        Assert.All(Battle.GetAllAllyUnits(), static hero => Assert.Equal((2000, 0, 4), (hero.ItemInfo.GetGold(), hero.ItemInfo.GetItemDatasInInventory().Count, hero.ItemInfo.GetItemDatasInShop().Count)));

        // The computer buys for all of them, and nobody may interfere.
        player.Screen.Click("ManageToAi");
        LetTheComputerChoose();
        player.SavePng("item-setup-ai");
        // A purchase by hand is now answered with an alert, which has to be confirmed before
        // "Save" can be clicked.
        player.Screen.Click(player.Find<BuyButton>()!);
        player.Screen.StepSeconds(0.5);
        player.Find<Alert>()!.OnClickConfirm();
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("Save");
        // Saving the first round leads on to the second, numbered 1, which needs items of its own;
        // only the save after that one ends the setup.
        player.Screen.WaitUntil(static () => AutoSettingArenaProcessor.Current!.CurrentRound == 1);
        player.Screen.StepSeconds(1);
        player.Screen.Click("ManageToAi");
        LetTheComputerChoose();
        player.Screen.Click("Save");
        player.WaitFor<Alert>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("item-setup-done");
        player.Find<Alert>()!.OnClickConfirm();
        player.WaitFor<ClanWarLobbyOpponentDeckItem>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("clan-war-with-items");
        // Items belong to the deck they were chosen for.
        Assert.All(OneRoundBattleManager.Instance.OffenseDeck, static hero => Assert.NotEmpty(hero.ItemDatas));
        Assert.All(OneRoundBattleManager.Instance.DefenseDeck, static hero => Assert.Empty(hero.ItemDatas)); // though its heroes are the same
    }

    /// <summary>
    /// The number is handed to the lobby as the day of the rank war to start in. On each of them
    /// the table must appear, and a click on its last clan must bring up that clan's name.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(3)]
    public void The_bracket_of_each_day_shows_its_matches(int round)
    {
        JoinClan(round);
        EnterWar("RankWar");
        player.WaitFor<ClanRankWarConfrontTableItem>();
        player.Screen.StepSeconds(1.5);
        player.SavePng("rank-war-" + round);
        var clan = player.Screen.Game.Root.Descendants().OfType<ClanRankWarConfrontTableItem>().Last();
        player.Screen.Click(clan);
        player.Screen.StepUntil(() => player.Screen.Texts.Contains(clan.ClanName));
        player.Screen.StepSeconds(0.5);
        player.SavePng($"rank-war-{round}-other");
    }

    [Fact]
    public void Between_two_seasons_the_last_one_is_remembered()
    {
        var clock = new MovedClock();
        JoinClan(clock: clock);
        // Counts the weekdays from Monday as 0 and goes to the Sunday that ends the following
        // week. On a Wednesday this is 7 - 2 + 6 = 11 days, on a Monday 13 and on a Sunday 7, so
        // at least a full week always passes.
        clock.Move(TimeSpan.FromDays(7 - ((int)clock.GetLocalNow().DayOfWeek + 6) % 7 + 6)); // a Sunday
        // The answer is not used; the request makes the server deal with the war on that Sunday,
        // before the clock goes on to Monday.
        player.Ask(new LoadClanRankingWarMatchClan());
        clock.Move(TimeSpan.FromDays(1));
        player.Start();
        EnterWar("RankWar");
        player.WaitFor<ClanRankWarResultUI>();
        player.Screen.StepSeconds(1);
        player.SavePng("rank-war-result");
        player.Screen.Click("Right");
        player.Screen.StepSeconds(1);
        player.SavePng("rank-war-result-2");
    }

    /// <summary>
    /// Null until a battle has been loaded, so tests wait for its screen before they use this.
    /// </summary>
    private static GameContents.Battle.Battle Battle => BattleManager.Instance.Battle!;

    /// <summary>
    /// Waits until the computer is done with all heroes of the own side, not only the chosen one,
    /// and gives the screen another second to follow.
    /// </summary>
    private void LetTheComputerChoose()
    {
        player.Screen.WaitUntil(static () => Battle.GetAllAllyUnits().TrueForAll(static hero => hero.IsAiFinished()), "the computer's choice", 60);
        player.Screen.StepSeconds(1);
    }
}
