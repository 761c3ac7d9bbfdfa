/*
 * Plays the client from the lobby through stages, battles and menus, against servers that a test
 * can stop and start and a clock that it can move. LobbyScreen carries each test: its Screen steps
 * time, clicks and searches, Start opens the client again, and Ask puts a question to the server.
 * The tests read and change the client's state directly through singletons such as UserInfo and
 * BattleManager. Time passes when a test steps or waits, so nearly every action is followed by a
 * wait for the scene or state it leads to.
 */
using ClientDataContainer;
using GameContents.Battle;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.Tests.Scenes;
using Vorn.Engine.Input;

namespace Vorn.Client.JourneyTests;

public sealed class CampaignTests : IDisposable
{
    private readonly MovedClock clock = new();
    private readonly LobbyScreen player;

    /// <summary>
    /// The screen gets the very clock that a test moves later on.
    /// </summary>
    public CampaignTests() => player = new LobbyScreen(clock: clock);

    /// <summary>
    /// A property and not a field, so that each use asks for the instance of that moment, also
    /// after a restart or a change of account.
    /// </summary>
    private static UserInfo User => UserInfo.Instance;

    private static int GradeOfFirstHero => CharacterStatHelper.Instance.GetExternalLevel(User.GetCharacterUpgradedData(User.FirstHeroId)!);

    public void Dispose() => player.Dispose();

    /// <param name="isInterrupted">The game is closed again and again on the way.</param>
    [Theory]
    [InlineData("Fighter", false)]
    [InlineData("Magician", true)]
    [InlineData("Archer", false)]
    public void Whoever_follows_the_finger_wins_three_stages_reads_the_mail_and_raises_a_hero(string hero, bool isInterrupted)
    {
        player.ChooseHero(hero);
        var novice = new NewPlayer(player);
        // The strength that Look saw last; 0 outside the moment that it checks.
        var power = 0;
        novice.PlayUntil(static () => BattleManager.Instance.Battle is not null, Look);
        // By the novice's own count the first battle must be reached within a minute.
        Assert.InRange(novice.Seconds, 0, 60);
        if (!isInterrupted)
        {
            novice.PlayUntil(() => player.Find<PopupSetEffectDetail>() is not null, Look);
            player.Screen.StepSeconds(1); // what was found is still on its way
            Assert.Equal(2, player.Screen.Game.Root.Descendants().OfType<InventorySlot>().Count(IsWorn)); // bought, and found
        }

        for (var stage = 1; stage <= 3; stage++)
        {
            if (isInterrupted)
            {
                // Breaks off in the middle of a fight. Without a battle the comparison with null
                // is false, so the wait goes on until there is one.
                novice.PlayUntil(static () => BattleManager.Instance.Battle?.CurrentTurn > 2, Look);
                StartAgain();
            }

            // Each victory adds an entry, so after stage 2 there must be two.
            novice.PlayUntil(() => User.StageStars.Count == stage, Look);
            Assert.DoesNotContain(novice.Clicks, static what => what.Contains("ConfirmButton", StringComparison.Ordinal)); // no life was lost
            novice.PlayUntil(() => player.Find<StorySceneUI>() is not null, Look);
            // A second interruption, this time between two stages.
            if (isInterrupted)
                StartAgain();
        }

        novice.PlayUntil(static () => GradeOfFirstHero == 2, Look);
        Assert.Empty(User.LocalUserData.UnsentClears);

        void StartAgain()
        {
            // Lets the server hear of every victory first, so that the restart has no stage left
            // to report.
            player.Screen.WaitUntil(static () => User.LocalUserData.UnsentClears.Count == 0);
            player.Start();
            player.WaitFor<MainSceneUI>();
        }

        // Tells worn items from those in other containers by the type of the slot; an icon that is
        // not fully opaque does not count as an item.
        static bool IsWorn(InventorySlot slot) =>
            slot.GetInventorySlotPopupType() == Constants.ItemContainerType.Inventory && slot.GetItemIcon() is { Alpha: 1 };

        void Look(string what)
        {
            // Strength is compared between two looks at the second lesson before its first turn:
            // 120 then 150 passes, 150 then 140 fails. Anywhere else it is 0, which skips the
            // check and makes the next comparison start afresh.
            var now = BattleManager.Instance is { GameManager: { Lesson: 2, Round: 0 }, Battle: { CurrentTurn: 0 } battle } ? battle.GetPlayingUnit()!.GetCurrentTotalPower() : 0;
            Assert.False(now > 0 && now < power, "merging must pay in its lesson");
            power = now;

            // One hero of the three is enough for pictures. The number of clicks leads the name,
            // so they sort in the order of play.
            if (hero == "Archer")
                player.SavePng($"novice/{novice.Clicks.Count:000}-{what}");
        }
    }

    /// <summary>The lessons wait for purchases, and between two tries there is time to spend all.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(Consts.MaxItemSlot)] // nothing more can be worn
    [InlineData(Consts.MaxItemSlot + Consts.MaxItemInWarehouse)] // nothing more can be bought
    public void A_lesson_comes_to_its_end_after_a_lost_round_with_an_empty_purse_and_any_bag(int items)
    {
        player.ChooseHero("Fighter");
        var novice = new NewPlayer(player);
        // Each lesson is lost once in round 0 and must still get to round 1 with the purse and bag
        // made below.
        for (var lesson = 1; lesson <= 3; lesson++)
        {
            // Waits for a fight that is really under way, as TimeOutBattles is there to end a
            // running one.
            novice.PlayUntil(() => BattleManager.Instance is { GameManager: { Round: 0 } game, Battle: { CurrentTurn: > 0, State: BattleState.Playing } } && game.Lesson == lesson);
            BattleManager.Instance.GameManager!.TimeOutBattles();
            // The button shows that the fight is over and the time for purchases has begun.
            novice.PlayUntil(() => player.Screen.Find("Ready") is not null);
            var purse = BattleManager.Instance.Battle!.GetPlayingUnit()!.ItemInfo;
            purse.DecreaseGold(purse.GetGold(), force: true);
            // Emptied first, so that the bag then holds what the loop below adds and nothing from
            // the round before.
            purse.ClearInventoryAndWarehouse();
            BattleManager.Instance.Battle!.GetPlayingUnit()!.GetParty().PushItemToFriendShop(MakeCostlyItem()); // a companion has no use for it
            // Takes different templates, one item of each, up to the number that the case asks
            // for.
            foreach (var other in TemplateContainer<ItemsTemplate>.Values.Where(static item => item.Race != RaceType.Undead).Take(items))
                purse.AddItem(BattleManager.Instance.Battle!.ItemPool.CreateNewItem("", other.Id), forPrecalculation: false);
            // The condition that fails if the lesson waits for a purchase that can no longer be
            // made.
            novice.PlayUntil(static () => BattleManager.Instance.GameManager is { Round: 1 });
        }
    }

    /// <summary>
    /// Picks the template of the highest tier, which takes at least one template to be loaded.
    /// </summary>
    private static ItemData MakeCostlyItem() =>
        NewTutorialProcessor.MakeItem(TemplateContainer<ItemsTemplate>.Values.MaxBy(static item => item.Tier)!.Id);

    [Fact]
    public void Whoever_hides_the_panel_in_a_lesson_is_led_back_to_it()
    {
        player.EnterLobby();
        StoryProcessor.Instance.StartStoryBattle(TemplateContainer<StagesTemplate>.Find(Consts.SecondStageId));
        player.Screen.WaitUntil(() => player.Find<FingerPoint>() is not null);
        // Pressed while the finger is showing, so the way it points out is interrupted. A new
        // player who just follows the finger must still get into the battle.
        player.Screen.Click("arrow-down");
        new NewPlayer(player).PlayUntil(static () => BattleManager.Instance.Battle is { CurrentTurn: > 0 });
    }

    [Fact]
    public void A_look_at_something_else_ends_no_way_but_that_to_another_hero()
    {
        player.EnterLobby();
        // The stage is cleared before the restart, so that the client comes up with it already
        // behind it.
        player.ClearStage(Consts.BaseStageId);
        player.Start();
        player.WaitFor<MainSceneUI>();
        JinterSceneManager.LoadScene(SceneType.StoryScene);
        player.WaitFor<StorySceneUI>();
        // The finger does not appear together with the scene, so it is waited for separately.
        player.Screen.WaitUntil(static () => JinterUIManager.FingerTip is not null);
        var toMail = JinterUIManager.FingerTip;
        ShopControl.Open(ShopPage.Daily);
        player.WaitFor<ShopUI>().Close();
        // Opening and closing the shop must leave the very same finger in place.
        Assert.Equal(toMail, JinterUIManager.FingerTip);

        var hero = User.CharacterUpgradedDatas[0];
        // Both reservations are made before the screen that uses them opens: the hero before the
        // deck, the place to point at before the hero's details.
        DeckControl.ReservedIndicatingHeroId = hero.TemplateId;
        JinterSceneManager.LoadScene(SceneType.DeckSettingScene);
        player.WaitFor<DeckSettingUI>();
        PointIndicator.ReserveStaticPointIndication(nameof(CharacterDetailDataUI), PointIndicationStaticTransform.CharacterDetailUpgrade);
        DeckControl.OpenHero(hero);
        Assert.NotNull(JinterUIManager.FingerTip);
        // The finger was meant for the hero that was open; on the next one it would point at the
        // wrong thing.
        player.Screen.Click("NextHero");
        Assert.Null(JinterUIManager.FingerTip);
    }

    [Fact]
    public void Whoever_needs_no_lessons_can_look_at_sets_in_the_first_stage()
    {
        player.EnterLobby();
        // Experience is raised by hand before the stage starts, so that these heroes count as too
        // far on for lessons.
        User.CharacterUpgradedDatas.ForEach(static hero => hero.IncreasedExp = 2000);
        StoryProcessor.Instance.StartStoryBattle(TemplateContainer<StagesTemplate>.Find(Consts.BaseStageId));
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle is { CurrentTurn: > 0 });
        // The item is given directly, without a purchase; its set must then show up as an icon
        // that can be clicked.
        BattleManager.Instance.Battle!.GetPlayingUnit()!.AcquireItem(NewTutorialProcessor.MakeItem(NewTutorialProcessor.TeamItem));
        player.Screen.WaitUntil(() => player.Find<SetEffectIcon>() is not null);
        player.Screen.Click(player.Find<SetEffectIcon>()!);
        Assert.NotNull(player.Find<PopupSetEffectDetail>());
    }

    [Fact]
    public void A_stage_can_be_lost_after_three_lives_and_fifteen_gems()
    {
        player.EnterLobby();
        // Remembered before the stage, to be compared at the end with both the client and the
        // server.
        var gems = User.UserResourceData.Cash;
        var (companion, other) = (User.CharacterUpgradedDatas[1], User.CharacterUpgradedDatas[2]);
        (StoryProcessor.Instance.Character2, StoryProcessor.Instance.Character3) = (companion, other);
        StoryProcessor.Instance.StartStoryBattle(TemplateContainer<StagesTemplate>.Find(1024));
        var asked = new List<string>();
        // Each round steps the game, loses a fight that is running and clicks whatever leads on,
        // until the story scene is back.
        for (var tries = 0; player.Find<StorySceneUI>() is null; tries++)
        {
            // Ends a game that has got stuck, and shows the texts on its screen as a hint where.
            Assert.True(tries < 2000, string.Join(" | ", player.Screen.Texts));
            player.Screen.StepUnseen(10);
            // Every fight is lost by running out of time as soon as its first turn has begun.
            if (BattleManager.Instance.Battle is { State: BattleState.Playing, CurrentTurn: > 0 })
                BattleManager.Instance.GameManager!.TimeOutBattles();
            if (FindWayOn() is not { } next)
                continue;

            if (player.Find<PopupConfirmAlert>() is not null)
            {
                // Gives the popup time to appear before the picture is taken.
                player.Screen.StepSeconds(0.3);
                player.SavePng("campaign/lost-" + asked.Count);
                // Texts of up to 12 characters are passed over, so that the question itself is
                // noted. The notes also count how often it was asked.
                asked.Add(player.Screen.Texts.Last(static text => text.Length > 12));
            }

            player.Screen.Click(next);
        }

        Assert.Equal(3, asked.Count); // two lives less, then the gems
        Assert.Equal(gems - Consts.StoryReviveGem, User.UserResourceData.Cash);
        // A new login shows that the server took the gems too, and not the client alone.
        Assert.Equal(gems - Consts.StoryReviveGem, player.Ask(new Login(0)).UserData.Cash);
        Assert.Empty(User.StageStars);

        // Takes the first that is there: a skill to choose, a question, the button for the next
        // round, then the end of a battle. Null means that there is nothing to click and the game
        // just has to go on.
        Engine.Node? FindWayOn() => player.Find<SkillCandidateData>() ?? player.Screen.Find("ConfirmButton") ?? player.Screen.Find("Ready")
            ?? player.Screen.Game.Overlay.Descendants().OfType<PopupBattleEnd>().FirstOrDefault(static popup => popup.ActiveInTree);
    }

    /// <summary>Any error that the game logs fails it, too.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Restless_hands_do_no_harm(int seed)
    {
        player.EnterLobby();
        // With seed 1 these are stages 1000 to 1003, so four, which is the 3 + seed expected at
        // the end.
        for (var stage = 1000; stage < 1003 + seed; stage++)
            player.ClearStage(stage);
        player.Start();
        player.WaitFor<MainSceneUI>();
        // A fixed seed gives the same sequence of random numbers again, which helps to repeat a
        // failure.
        var random = new Random(seed);
        for (var visit = 0; visit < 4; visit++)
        {
            JinterSceneManager.LoadScene(SceneType.StoryScene);
            player.WaitFor<StorySceneUI>();
            ClickAround(100);
            (StoryProcessor.Instance.Character2, StoryProcessor.Instance.Character3) = (User.CharacterUpgradedDatas[0], User.CharacterUpgradedDatas[2]);
            StoryProcessor.Instance.StartStoryBattle(TemplateContainer<StagesTemplate>.Find(1002 + visit));
            ClickAround(200);
        }

        player.Start();
        player.WaitFor<MainSceneUI>();
        // Checked after a restart: the clicking must neither have lost a victory nor added one.
        Assert.Equal(3 + seed, User.StageStars.Count);

        void ClickAround(int clicks)
        {
            for (var click = 1; click <= clicks; click++)
            {
                // Leads out of popups in which the clicks might stay caught: twice in 100 clicks,
                // five times in 200.
                if (click % 40 == 0)
                    player.Screen.Press(Key.Escape);
                if (JinterSceneManager.CurrentSceneType == SceneType.MainScene)
                    return; // from there a click or two lead into a live game, which lasts for minutes
                // Logging out would leave the account whose stages are counted at the end.
                var clickables = player.Screen.Clickables.Where(static node => !node.Name.StartsWith("Logout", StringComparison.Ordinal)).ToList();
                // About three clicks in four go to something clickable, the rest anywhere on an
                // area of 1280 by 720.
                if (clickables.Count > 0 && random.Next(4) > 0)
                    player.Screen.ClickUnseen(clickables[random.Next(clickables.Count)]);
                else
                    player.Screen.Click(new System.Numerics.Vector2(random.Next(1280), random.Next(720)));
                player.Screen.StepUnseen(random.Next(12));
            }
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_the_server_could_not_hear_of_waits_while_another_account_plays(bool isLoggedOut)
    {
        player.EnterLobby();
        var name = User.LocalUserData.NickName;
        // Fetched while the servers still run, as it is the key for coming back to this account.
        var wayBack = player.Ask(new RequestRestoreCode()).RestoreCode;
        var other = new Neighbour(player);
        other.Ask(new UpdateFirstHeroId(1000));
        // From here on the two goblins and the victory can be noted by the client alone.
        player.StopServers();
        for (var i = 0; i < 2; i++)
            QuestControl.QuestRefreshAsync(PeriodicQuestType.KillGoblin);
        StoryControl.ReportClear(new StageStars { TemplateId = 1000, Stars = [new() { Completed = true }, new(), new()] });
        // Time for the reports to be tried in vain before the servers return.
        player.Screen.StepSeconds(1);
        player.StartServers();

        // Two ways to another account: logging out and entering as somebody new, or opening the
        // neighbour's account by its code.
        if (isLoggedOut)
        {
            SignIn.OnLogoutFinish();
            player.EnterLobby();
        }
        else
        {
            Open(other.Ask(new RequestRestoreCode()).RestoreCode);
        }

        Assert.NotEqual(name, User.LocalUserData.NickName);
        // The deeds that still wait must not be credited to whoever plays now.
        Assert.Equal((0, 0, 0), CountDeeds());
        Open(wayBack);
        Assert.Equal(name, User.LocalUserData.NickName);
        player.Screen.WaitUntil(static () => User.LocalUserData is { UnsentClears.Count: 0, UnsentQuests.Count: 0 });
        // Back in the first account all is delivered once: a stage, its quest, and two goblins.
        Assert.Equal((1, 1, 2), CountDeeds());

        void Open(string code)
        {
            var isOpen = false;
            SetupControl.RestroeAccountAsync(code, () => isOpen = true);
            // The account is ready when the callback has run; the restart must not come before
            // that.
            player.Screen.WaitUntil(() => isOpen, "the account");
            player.Start();
            player.WaitFor<MainSceneUI>();
        }

        (int Stages, int StoryQuest, int Goblins) CountDeeds()
        {
            // Asks the server afresh instead of reading the client's state, which could be ahead
            // of it.
            var login = player.Ask(new Login(0));
            return (login.StageStars.Count, CountOf(1012), CountOf(1015));

            // The quest must be in the answer even if its count is 0, or this fails.
            int CountOf(int quest) => login.DailyAchievementDatas.Find(known => known.TemplateId == quest)!.Count;
        }
    }

    /// <summary>Quests of the day on which it was done hear of it, too, and no others.</summary>
    [Theory]
    [InlineData(0, 1, 2)]
    [InlineData(1, 0, 0)]
    public void What_the_server_could_not_hear_of_is_told_later(int days, int stages, int goblins)
    {
        player.EnterLobby();
        player.StopServers();
        for (var i = 0; i < 2; i++)
            QuestControl.QuestRefreshAsync(PeriodicQuestType.KillGoblin);
        // The gap in the middle shows whether each star keeps its place, which a mere count of two
        // would not.
        var stars = new StageStars { TemplateId = 1000, Stars = [new() { Completed = true }, new(), new() { Completed = true }] };
        // True although no server can be reached: the victory is accepted and kept for later.
        Assert.True(StoryControl.ReportClear(stars));
        player.Screen.StepSeconds(1);
        // Moved while the servers are down, so the reports arrive on a later day than the deeds.
        clock.Move(TimeSpan.FromDays(days));
        player.StartServers();
        player.Start();
        player.WaitFor<MainSceneUI>();
        // Holds whether or not the report has been delivered yet, since the wait for that comes
        // after.
        Assert.Equal([true, false, true], User.GetStageStars(1000).Stars.Select(static star => star.Completed));
        player.Screen.WaitUntil(static () => User.LocalUserData is { UnsentClears.Count: 0, UnsentQuests.Count: 0 });
        var login = player.Ask(new Login(0));
        Assert.Equal([true, false, true], Assert.Single(login.StageStars).Stars.Select(static star => star.Completed));
        // On the same day the quests count 1 and 2. A day later they belong to a new day and stay
        // at 0, while the stars above arrive in either case.
        Assert.Equal((stages, goblins), (CountOf(1012), CountOf(1015)));

        int CountOf(int quest) => login.DailyAchievementDatas.Find(one => one.TemplateId == quest)!.Count;
    }
}
