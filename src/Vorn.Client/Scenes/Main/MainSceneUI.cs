/*
 * Lays out the lobby's main screen and switches it between the player's own side and the clan's.
 * Build places both sides on top of each other, with the menu, chat and currencies shared by the
 * two. Setup runs on each opening: it fills texts and counts from UserInfo, puts the animator and
 * IsClan back to the main side, binds the clicks and finally settles the locks; DisposeUI takes
 * the listeners off again. SetMain and SetClan trigger the animator, whose clips move the cards
 * and show or hide the sides. The Update methods each renew one part and are also called when data
 * changes.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The lobby's main screen: the menu of the game, and what waits for the player today.</summary>
[View("Prefabs/Main/MainSceneUI")]
public sealed partial class MainSceneUI : UIItem, IHasNotices
{
    // The main view

    private readonly Node mainGO = new Node().Stretched();
    private readonly Button dungeon = new Button(Looks.Gold) { Icon = Pieces.Icon("campaign", 56) }.At(472, 544, 336, 80).Named("Campaign");

    /// <summary>The leader first; the others stand behind, to the left and to the right.</summary>
    private readonly LobbyHero[] heroes = [new("Fighter", 640, 512, 0.82f), new("Magician", 436, 490, 0.6f), new("Archer", 844, 490, -0.6f)];

    private readonly ModeCard arena = new ModeCard("rose", "arena").At(976, 104).Named("Arena");
    private readonly EntryCard labyrinth = new EntryCard("violet", "labyrinth").At(976, 204).Named("Labyrinth");
    private readonly ModeCard editDeck = new ModeCard("ember", "deck").At(976, 304).Named("EditDeck");
    private readonly ModeCard clan = new ModeCard("teal", "clan").At(976, 404).Named("Clan");

    /// <summary>Beside the other modes, because its boss is another one every day.</summary>
    private readonly EntryCard dailyDungeon = new EntryCard("azure", "daily-dungeon", isNarrow: true).At(748, 104).Named("DailyDungeon");

    /// <summary>
    /// Lies under mainGO in the tree and has its own Setup and Refresh; this screen decides when it
    /// is active.
    /// </summary>
    private readonly MainClanUI mainClanUI = new();

    // What both views have

    private readonly TournamentUI tournamentUI = new TournamentUI().At(16, 104);
    private readonly Button adminPageBtn = new Button(Looks.RoundGold) { Icon = Pieces.Icon("settings", 36) }.At(320, 104, 64, 64).Named("AdminPage");

    private readonly Button dungeonReward = new Button(new ButtonLook("ui", "panel-strip", "panel-strip", "panel-strip", Texts.Body, 0, 2)).At(976, 512, 288, 112).Named("Chest");
    private readonly Node dungeonRewardLight = new Node { new Glow(46, 54, 54), new GoldRim() }.Stretched().Hidden();
    private readonly Picture chest = new Picture("common", "ChestHeroic").At(5, 12, 84, 84);
    private readonly Label translationDungeonReward = new Label(Texts.Body.Centred).At(92, 16, 120, 28);
    private readonly ProgressBar dungeonRewardProgressBar = Pieces.Bar("gauge", 94, 50, 116, 32);
    private readonly Label dungeonRewardValue = new Label(Texts.Outlined.Centred).At(94, 50, 116, 30);
    private readonly Button dungeonRewardInformation = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("info", 30) }.At(1196, 536, 60, 60).Named("DungeonRewardInformation");

    private readonly MenuButton shop = new MenuButton("shop").Named("Shop");
    private readonly MenuButton quest = new MenuButton("quest").Named("Quest");
    private readonly MenuButton mail = new MenuButton("mail").Named("Mail");
    private readonly MenuButton reward = new MenuButton("gift").Named("Reward");
    private readonly MenuButton rank = new MenuButton("ranking").Named("Rank");
    private readonly MenuButton duel = new MenuButton("battle").Named("Duel");
    private readonly MenuButton settings = new MenuButton("settings").Named("Settings");

    private readonly Animator middleUIAnimator;
    /// <summary>
    /// These four flags are written by RefreshLockedStates and read by the click handlers. They
    /// also remember the previous state, from which that method tells whether a card has just been
    /// unlocked.
    /// </summary>
    private bool arenaLocked;
    private bool labyrinthLocked;
    private bool deckSettingLocked;
    private bool clanLocked;
    private LobbyHint? campaignTutorial;
    private LobbyHint? firstLabyrinthPieceTutorial;

    public MainSceneUI()
    {
        // Can run here because the cards and mainClanUI come from field initialisers, which finish
        // before the body of the constructor.
        middleUIAnimator = MakeViewSwitch();
        labyrinth.AdditionalPurchase.Named("LabyrinthRefill");
        dailyDungeon.AdditionalPurchase.Named("DungeonRefill");
    }

    public UserInformationUI UserInformationUI { get; } = new UserInformationUI().At(16, 12);

    public MainChatUI MainChatUI { get; } = new MainChatUI().At(16, 560);

    public PropertyUI PropertyUI { get; } = new PropertyUI().At(608, 12);

    /// <summary>The clan's side is shown.</summary>
    public bool IsClan { get; private set; }

    private static UserInfo User => UserInfo.Instance;

    protected override Node Build()
    {
        // The order is the depth: scenery and pedestal first, then the two heroes at the sides,
        // and the leader after them so that he stands in front.
        mainGO.Add([
            new Scenery("lobby", 1.14f, -101), new Shade(96, 0, Colours.Night.WithAlpha(217)), new Picture("ui", "pedestal").At(424, 448, 432, 130),
            heroes[1], heroes[2], heroes[0], dungeon, dailyDungeon, arena, labyrinth, editDeck, clan,
        ]);

        foreach (var part in new Node[] { dungeonRewardLight, chest, translationDungeonReward, dungeonRewardProgressBar, dungeonRewardValue })
            dungeonReward.Add(part);

        var menu = new Picture("ui", "bar-screen") { BlocksPointer = true }.At(0, 640, 1280, 80);
        MenuButton[] parts = [shop, quest, mail, reward, rank, duel, settings];
        for (var i = 0; i < parts.Length; i++)
        {
            // Multiplies before it divides, so that rounding does not add up. With a whole-number
            // width of 1280 and seven buttons they start at 0, 182, 365 and so on up to 1097;
            // adding up rounded widths would put the last at 1092.
            var x = i * Game.SurfaceWidth / parts.Length;
            menu.Add(parts[i].At(x, 0, Game.SurfaceWidth / parts.Length, 80));
            // Draws the divider at the left edge of each button, so the first has none.
            if (i > 0)
                menu.Add(new ColourBox(new(0x74, 0x59, 0xad, 0x80)).At(x - 1, 20, 2, 46));
        }

        return new Node
        {
            mainClanUI, mainGO, UserInformationUI, PropertyUI, tournamentUI, MainChatUI, adminPageBtn, dungeonReward, dungeonRewardInformation, menu,
        }.Stretched();
    }

    /// <summary>The cards of one side slide out to the right, one after the other, and those of the other side come in.</summary>
    private Animator MakeViewSwitch()
    {
        var animator = new Animator { IsWanted = () => IsAlive };
        Node[] mainCards = [arena, labyrinth, editDeck, clan];
        // Jumps to the main side without any motion. It sets both activity and alpha and puts the
        // cards back at 976, because the last visit may have ended on the clan's side with mainGO
        // faded out and its cards beyond the edge.
        animator.State("Main", Clip.Call(() =>
        {
            mainClanUI.Active = false;
            mainGO.Active = true;
            mainGO.Alpha = 1;
            Place(mainCards, 976);
        }));
        animator.State("MenuTransition_MainToClan_Start", Clip.Sequence(
            Clip.Call(() =>
            {
                // The clan's cards go beyond the right edge before their view becomes active;
                // otherwise they would flash up at their resting place and then have nowhere to
                // slide in from.
                Place(mainClanUI.Cards, 1296);
                mainClanUI.Active = true;
            }), Slide(mainCards, 1296), mainGO.FadeTo(0, 0.25f))).On("GoToClan").Then("MenuTransition_MainToClan_End");
        // Takes mainGO out only after the fade in the state before has finished. It lies above the
        // clan's view, so it must be inactive for that side to be reached.
        animator.State("MenuTransition_MainToClan_End", Clip.Sequence(
            Clip.Call(() => mainGO.Active = false), Slide(mainClanUI.Cards, 976)));
        // mainGO has to be active again before it fades in. Its cards still stand at 1296 from the
        // way out, ready for the slide in the next state.
        animator.State("MenuTransition_ClanToMain_Start", Clip.Sequence(
            Slide(mainClanUI.Cards, 1296), Clip.Call(() => mainGO.Active = true), mainGO.FadeTo(1, 0.25f))).On("GoToMain").Then("MenuTransition_ClanToMain_End");
        // The clan's view goes only now, when mainGO has faded in fully and covers it, so no gap
        // appears between the two.
        animator.State("MenuTransition_ClanToMain_End", Clip.Sequence(Clip.Call(() => mainClanUI.Active = false), Slide(mainCards, 976)));
        return animator;

        static void Place(IEnumerable<Node> cards, float x)
        {
            foreach (var card in cards)
                card.X = x;
        }

        // All the cards run side by side, each starting 0.03 after the one before. With four cards
        // the last starts at 0.09 and arrives at 0.25. Y is read while the clip is built, in the
        // constructor, so a card moved up or down later would return to its old height.
        static Clip Slide(IEnumerable<Node> cards, float x) =>
            Clip.Together([.. cards.Select((card, i) => Clip.Sequence(Clip.Wait(i * 0.03f), card.MoveTo(x, card.Y, 0.16f, Ease.OutQuad)))]);
    }

    public static MainSceneUI Instantiate() => JinterUIManager.AddUI<MainSceneUI>();

    public void Setup()
    {
        SetTransition();
        UserInformationUI.Setup();
        ShowHeroes();
        PropertyUI.Setup();
        UpdateLabyrinth();
        UpdateDungeon();
        // The flag and the animator must agree, since SetMain and SetClan judge by the flag
        // whether there is anything to do.
        IsClan = false;
        middleUIAnimator.Play("Main");
        mainClanUI.Setup();
        MainChatUI.Setup();
        // Shows what is already known about quests, mail and shop at once; the request for the
        // mailbox follows.
        UpdateNotices();
        MailControl.RefreshInBackground();
        // Finds its way back to UpdateReward through MainControl.MainScene and its current
        // MainSceneUI. Both must be set before Setup is called, as MainScene does; otherwise the
        // mark on the reward button is not renewed.
        MainControl.UpdateRewardNotice();
        UpdateDungeonReward();
        tournamentUI.Setup();
        adminPageBtn.Active = User.AccountAdminLevel != AccountAdminLevel.Normal;
        BindButtons();
        UpdateCurrentFinger();
        ShowCampaignTutorial();
        ShowFirstLabyrinthPieceTutorial();
        // Needs mainClanUI to be set up if it is to have its pictures loaded, and no step before
        // it in this method depends on the lock flags.
        RefreshLockedStates();
    }

    public override void DisposeUI()
    {
        // Clears the parts as well as the screen itself. Setup binds clicks anew on each opening,
        // also inside the clan and chat parts, so a new part that binds in its own Setup belongs
        // in this list.
        foreach (var part in new View[] { this, UserInformationUI, PropertyUI, mainClanUI, MainChatUI, tournamentUI })
            part.ClearListeners();
        JinterUIManager.RemoveCurrentFingerPoint();
    }

    private void SetTransition()
    {
        Steps.Trace(this, nameof(SetTransition));
        arena.Title.Text = StringsHelper.GetMessage(Message.Arena);
        dungeon.Text = StringsHelper.GetMessage(Message.Campaign);
        labyrinth.Title.Text = StringsHelper.GetMessage(Message.Labyrinth);
        dailyDungeon.Title.Text = ContentsControl.GetTitle(ContentsControl.DailyMode);
        dailyDungeon.Note.Text = StringsHelper.GetMessage(Message.DailyDungeon);
        editDeck.Title.Text = StringsHelper.GetMessage(Message.EditDeck);
        clan.Title.Text = StringsHelper.GetMessage(Message.ChatClan);
        quest.Text = StringsHelper.GetMessage(Message.Quest);
        rank.Text = StringsHelper.GetMessage(Message.Ranking);
        mail.Text = StringsHelper.GetMessage(Message.Postbox);
        reward.Text = StringsHelper.GetMessage(Message.Reward);
        duel.Text = StringsHelper.GetMessage(Message.MainSceneDuel);
        settings.Text = StringsHelper.GetMessage(Message.Settings);
        shop.Text = StringsHelper.GetMessage(Message.Shop);
        translationDungeonReward.Text = StringsHelper.GetMessage(Message.DungeonReward);
        // The days are worked out when the text is written and do not count down while the screen
        // stays open.
        arena.Note.Text = StringsHelper.GetMessage(Message.MainSeasonNotice, TimeControl.GetLeftSeasonSecondsToDay(User.LeftSecondsToArenaSeasonEnd));
        labyrinth.Note.Text = StringsHelper.GetMessage(Message.MainSeasonNotice, TimeControl.GetLeftSeasonSecondsToDay(User.LeftSecondsToLabyrinthSeasonEnd));
    }

    // The two sides

    public void SetMain()
    {
        Steps.Trace(this, nameof(SetMain));
        // IsClan turns true as soon as the slide to the clan begins, so the flag alone would allow
        // a return in the middle of it. The second check ignores the call until that slide is
        // over.
        if (!IsClan || IsSwitching("MenuTransition_MainToClan"))
            return;

        middleUIAnimator.SetTrigger("GoToMain");
        IsClan = false;
    }

    public void SetClan()
    {
        Steps.Trace(this, nameof(SetClan));
        if (clanLocked)
        {
            TellLocked(Message.YouCanUseClanAfter7, Constants.LockedContents.Clan);
            return;
        }

        // The mirror of the check in SetMain: IsClan is already false while the cards are still
        // coming back.
        if (IsClan || IsSwitching("MenuTransition_ClanToMain"))
            return;

        middleUIAnimator.SetTrigger("GoToClan");
        IsClan = true;
        // The finger points at the campaign button, which is about to disappear with the main
        // side.
        JinterUIManager.RemoveCurrentFingerPoint();
        // Membership may have changed since Setup, so the buttons and entries are renewed as the
        // side comes in.
        mainClanUI.Refresh();
    }

    /// <summary>
    /// Joins the name of a way with both of its halves, so the names must match the states in
    /// MakeViewSwitch. A state whose time has reached 1 no longer counts as playing; the animator
    /// may rest in an _End state without blocking the next switch.
    /// </summary>
    private bool IsSwitching(string way) =>
        MainControl.IsAnimatorPlay(middleUIAnimator, way + "_Start") || MainControl.IsAnimatorPlay(middleUIAnimator, way + "_End");

    // What waits for the player

    public void UpdateNotices()
    {
        quest.HasNotice = QuestControl.IsNoticeCompleteQuest();
        UpdateMail();
        UpdateShop();
    }

    private void UpdateMail()
    {
        Steps.Trace(this, nameof(UpdateMail));
        mail.HasNotice = User.UserPostData.Count > 0;
    }

    private void UpdateShop()
    {
        Steps.Trace(this, nameof(UpdateShop));
        // One daily offer not yet bought is enough for the mark. Bought products are ruled out
        // first, which spares them the template lookup.
        shop.HasNotice = User.ProductData.Exists(static product =>
            !product.Bought && TemplateContainer<GoodsTemplate>.Find(product.TemplateId).Category == GoodsCategoryType.DailyGoods);
    }

    /// <summary>
    /// Called by MainControl.UpdateRewardNotice, which sets the mark when at least one trophy road
    /// has something new.
    /// </summary>
    public void UpdateReward(bool isActive) => reward.HasNotice = isActive;

    public void UpdateDungeonReward()
    {
        Steps.Trace(this, nameof(UpdateDungeonReward));
        var cards = User.UserResourceData.PveCards;
        dungeonRewardValue.Text = $"{cards}/{Consts.PveCardOpenCost}";
        // The cast comes before the division, which would otherwise drop the fraction: with a cost
        // of 10, 5 cards give 0.5 and not 0. The light below turns on at exactly the cost.
        dungeonRewardProgressBar.Value = (float)cards / Consts.PveCardOpenCost;
        dungeonRewardLight.Active = cards >= Consts.PveCardOpenCost;
    }

    // Entries into the labyrinth and the dungeon of the day

    public void UpdateLabyrinth()
    {
        Steps.Trace(this, nameof(UpdateLabyrinth));
        Log.Trace($"[MainSceneUI] UpdateLabyrinthRemainCount() : {User.UserResourceData.PveCardChance}");
        // The routine that the card started last time is kept in ContentsControl, not in this
        // screen. It has to end before Show starts the next, or two would work on the same count.
        ContentsControl.LabyrinthCoroutine?.Dispose();
        ContentsControl.LabyrinthCoroutine = labyrinth.Show(User.UserResourceData.PveCardChance, GetMaxLabyrinthRemainCount(), Consts.PveCardRefillCost);
    }

    public void UpdateDungeon()
    {
        Steps.Trace(this, nameof(UpdateDungeon));
        Log.Trace($"[MainSceneUI] UpdateDungeonRemainCount() : {User.UserResourceData.PveDungeonCardChance}");
        // The same exchange as for the labyrinth, with a routine of its own, so renewing one card
        // leaves the other's running.
        ContentsControl.DungeonCoroutine?.Dispose();
        ContentsControl.DungeonCoroutine = dailyDungeon.Show(User.UserResourceData.PveDungeonCardChance, GetMaxDungeonRemainCount(), Consts.PveDungeonCardRefillCost);
    }

    public static int GetMaxLabyrinthRemainCount() => Consts.MaxDailyPveCardChance + SubscriptionBonus;

    public static int GetMaxDungeonRemainCount() => Consts.MaxDailyPveDungeonCardChance + SubscriptionBonus;

    /// <summary>
    /// Looked up on each call, so a subscription bought or run out counts from the next update of
    /// the cards. Both maximums grow by the same number.
    /// </summary>
    private static int SubscriptionBonus => TimeControl.IsPurchaseMonthSubscription(TimeControl.RemainTimeMonthSubscription) ? Consts.PremiumExtraChances : 0;
}
