/*
 * Draws the campaign screen for the chapter whose index UserInfo holds, and leads from there to
 * the neighbouring chapters, the quests, the mail and the main scene. StoryScene creates the view
 * if there is none and calls Setup, which fills the bars, runs Refresh and binds the buttons.
 * Refresh turns the chapter index into the static StoryControl.FirstStageId; the arrows, the map,
 * the hero and the pointing finger are worked out from it, so it has to be set before them. A
 * change of chapter writes the new index to the user and runs Refresh again. The nested ChapterMap
 * puts the stage items on a painting.
 */
using System.Numerics;
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Text;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One chapter of the campaign: whose story it is, its five stages, and what waits beside the road.</summary>
[View(PATH)]
public sealed class StorySceneUI : UIItem, IHasNotices
{
    private const string PATH = "Prefabs/Main/Story/StorySceneUI";
    private const string BACKGROUND = "StageHeroBg";

    private readonly MenuFrame frame = new();
    private readonly Label chapterName = new Label(Texts.Ribbon.Sized(32)).At(44, 6, 376, 56);
    private readonly Picture background = new Picture().At(16, 96, 328, 400);
    private readonly LobbyHero hero = new("Fighter", 184, 446, 0.72f);
    private readonly Label description = new Label(Texts.Body.Wrapped with { VerticalAlign = VerticalAlign.Top, SmallestSize = 16 }).At(32, 514, 296, 110);
    private readonly Button quest = new Button(Looks.Blue) { Icon = Pieces.Icon("quest", 46) }.At(16, 640, 160, 68).Named("Quest");
    private readonly Button mail = new Button(Looks.Blue) { Icon = Pieces.Icon("mail", 46) }.At(184, 640, 160, 68).Named("Mail");
    private readonly Badge noticeQuest = new(152, 6);
    private readonly Badge noticeMail = new(152, 6);
    /// <summary>
    /// Each lock has the same place as its arrow button and is switched separately, so where only
    /// the button is off the lock shows that the chapter exists but is still closed.
    /// </summary>
    private readonly Node previousChapterBackground = MakeLockedArrow().At(500, 80);
    private readonly Node nextChapterBackground = MakeLockedArrow().At(1060, 80);
    private readonly Button previousChapter = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("arrow-left", 36) }.At(500, 80, 64, 64).Named("PreviousChapter");
    private readonly Button nextChapter = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("arrow-right", 36) }.At(1060, 80, 64, 64).Named("NextChapter");
    private readonly Badge noticeNextChapter = new(56, 8);
    private readonly ChapterMap map = new ChapterMap().At(372, 124, 880, 562);
    private int mainHeroId;
    private TutorialNotice? advice;

    public StorySceneUI() => FadesOut();

    public UserInformationUI UserInformationUI { get; } = new UserInformationUI().At(112, 6);

    public PropertyUI PropertyUI { get; } = new PropertyUI().At(608, 10);

    private static UserInfo User => UserInfo.Instance;

    private static Node MakeLockedArrow() =>
        new Node { new ColourBox(Colours.Night, 32).Stretched(2), Pieces.Icon("lock", 32).Centred() }.Sized(64, 64);

    /// <summary>
    /// The badges are children of their buttons, so the one for the next chapter can be seen only
    /// while that arrow is active.
    /// </summary>
    protected override Node Build()
    {
        quest.Add(noticeQuest);
        mail.Add(noticeMail);
        nextChapter.Add(noticeNextChapter);
        return new Node
        {
            frame, UserInformationUI, PropertyUI, background, hero, Pieces.Strip(16, 504, 328, 128), description, quest, mail,
            Pieces.Window(360, 112, 904, 592), map, new Picture(Pieces.Ui("ribbon-title")) { chapterName }.At(580, 76, 464, 80),
            previousChapterBackground, nextChapterBackground, previousChapter, nextChapter,
        }.Stretched();
    }

    public static StorySceneUI Instantiate() => JinterUIManager.AddUI<StorySceneUI>();

    /// <summary>
    /// StoryScene stores the view in StorySceneUI.Current before calling this, and UpdateNotices
    /// relies on that when it compares Current with this view.
    /// </summary>
    public void Setup()
    {
        UserInformationUI.Setup();
        PropertyUI.Setup();
        MainControl.ShowNotice();
        Refresh();
        UpdateNotices();
        UpdateMail();
        On(frame.Back, OnClickClose);
        On(quest, OnClickQuest);
        On(mail, OnClickMail);
        // The index is read at the click and not at the binding, so the same two handlers stay
        // right after each change of chapter.
        On(previousChapter, () => GoToChapter(User.GetCurrentChapterIndex() - 1));
        On(nextChapter, () => GoToChapter(User.GetCurrentChapterIndex() + 1));
        ShowFirstStageTutorial();
        ShowFirstReviewExposed();
        // Comes last because it looks at the popups that the steps before may have opened, and
        // gives up if there is one.
        ExposeOneTimeLimitedGoods();
    }

    public override void DisposeUI()
    {
        foreach (var part in new View[] { this, UserInformationUI, PropertyUI })
            part.ClearListeners();
        // The finger belongs to JinterUIManager and not to this view, so it has to be removed
        // explicitly.
        JinterUIManager.RemoveCurrentFingerPoint();
    }

    // The chapter

    public void Refresh()
    {
        SoundManager.Instance.MusicPlayer.PlayMainBGM();
        var chapter = User.GetCurrentChapterIndex();
        StoryControl.FirstStageId = StoryControl.GetFirstStageId(chapter);
        RefreshChapterButtons();
        // Without a first stage the map and the hero keep what they showed before, and only the
        // log tells of it. The arrows have been refreshed already, and the finger still is
        // afterwards.
        if (StoryControl.Exists(StoryControl.FirstStageId))
        {
            map.Show(chapter, StoryControl.FirstStageId);
            ShowHero();
        }
        else
        {
            Log.Error($"cannot find first stage {StoryControl.FirstStageId}");
        }

        RefreshCurrentFinger();
    }

    /// <summary>
    /// Going back needs only a stage one chapter's length earlier. Going on needs a stage one
    /// length later and an open way past the last stage here. With five stages from id 100 on, the
    /// arrow asks about 104, while its badge asks about 105, the first stage of the next chapter.
    /// </summary>
    private void RefreshChapterButtons()
    {
        var first = StoryControl.FirstStageId;
        previousChapter.Active = previousChapterBackground.Active = StoryControl.Exists(first - StoryControl.StageInChapter);
        nextChapterBackground.Active = StoryControl.Exists(first + StoryControl.StageInChapter);
        nextChapter.Active = nextChapterBackground.Active && StoryControl.IsOpenNextChapterOrStage(first + StoryControl.StageInChapter - 1);
        noticeNextChapter.IsOn = !StoryControl.IsOpenNextChapterOrStage(first + StoryControl.StageInChapter); // the road goes on there
    }

    /// <summary>
    /// Needs a FirstStageId that exists, which Refresh has checked, because the hero comes from
    /// that stage's template. The hero's tier completes the sprite name, so tier 2 gives
    /// StageHeroBg2. Chapter indices count from zero, hence the 1 added for the title.
    /// </summary>
    private void ShowHero()
    {
        mainHeroId = StoryProcessor.GetMainHeroId(TemplateContainer<StagesTemplate>.Find(StoryControl.FirstStageId));
        chapterName.Text = StringsHelper.GetMessage(Message.StoryChapter, User.GetCurrentChapterIndex() + 1, StringsHelper.GetHeroString(mainHeroId));
        background.Sprite = AtlasControl.GetCommonIcon(BACKGROUND + TemplateContainer<CharactersTemplate>.Find(mainHeroId).Tier);
        hero.Show(mainHeroId);
        description.Text = StringsHelper.GetHeroDescriptionString(mainHeroId);
    }

    /// <summary>
    /// The index isn't checked here: the bounds are kept by RefreshChapterButtons, which switches
    /// off an arrow that leads nowhere. The slide comes after Refresh so that it moves the new
    /// chapter in.
    /// </summary>
    private void GoToChapter(int index)
    {
        SoundManager.PlayClickLevel2();
        User.SetCurrentChapterIndex(index);
        Refresh();
        map.SlideIn();
    }

    // What waits for the player

    public void UpdateNotices()
    {
        noticeQuest.IsOn = QuestControl.IsNoticeCompleteQuest();
        noticeMail.IsOn = User.UserPostData.Count > 0;
        // The finger is shared by the whole interface, so a view that is covered or no longer
        // current must not move it.
        if (StoryControl.StorySceneUI.Current == this && !JinterUIManager.IsScreenCovered)
            RefreshCurrentFinger(); // the first mail may just have come
    }

    public void UpdateMail()
    {
        Log.Trace("[StorySceneUI] UpdateMail()");
        MailControl.RefreshInBackground();
    }

    /// <summary>A look at something else cancels the way to the mail.</summary>
    public override void OnUncovered() => RefreshCurrentFinger();

    /// <summary>Leads a new player from stage to stage, and between the first two to the mail with the first rewards.</summary>
    public void RefreshCurrentFinger()
    {
        // The finger stays only for a guided stage within this chapter. With five stages from id
        // 100 on, 100 to 104 pass, while 105 or no guided stage at all removes it.
        if (StoryControl.GetGuidedStage() is not { } next || next < StoryControl.FirstStageId || next >= StoryControl.FirstStageId + StoryControl.StageInChapter)
        {
            JinterUIManager.RemoveCurrentFingerPoint();
        }
        else if (next == Consts.SecondStageId && !User.LocalUserData.FirstPostExplanation && User.UserPostData.Count > 0)
        {
            // Taken only while there is mail to collect; with an empty mailbox the finger goes
            // straight to the second stage.
            PointAtMail();
        }
        else
        {
            // The check above keeps the difference between 0 and StageInChapter - 1, as StageAt
            // needs it. The map's own position is added because the finger isn't placed inside the
            // map.
            JinterUIManager.CurrentFingerPoint.Setup(map.Position + map.StageAt(next - StoryControl.FirstStageId).FingerPlace);
        }
    }

    /// <summary>
    /// Sets the finger on the mail button now and reserves a second place under the name of MailUI,
    /// so that the guidance can go on in that window.
    /// </summary>
    public static void PointAtMail()
    {
        JinterUIManager.CurrentFingerPoint.Setup(PointIndicationStaticTransform.StoryPost);
        PointIndicator.ReserveStaticPointIndication(nameof(MailUI), PointIndicationStaticTransform.PostReceiveAll);
    }

    /// <summary>
    /// The advice comes back with each Setup until the first star of the very first stage is
    /// completed. Its node is kept in a field so that the next call can take it away before adding
    /// another.
    /// </summary>
    private void ShowFirstStageTutorial()
    {
        advice?.Destroy(); // it may speak another language now
        advice = null;
        if (!User.GetStageStars(Consts.BaseStageId).Stars[0].Completed)
            Add(advice = TutorialNotice.MakeAdvice(StringsHelper.GetMessage(Message.StageChapterTutorialText), new(812, 236)));
    }

    /// <summary>Whoever has come into the second chapter can tell how the game is.</summary>
    private static void ShowFirstReviewExposed()
    {
        if (User.LocalUserData.FirstReviewExposed || !User.GetStageStars(Consts.BaseStageId + StoryControl.StageInChapter).Stars[0].Completed)
            return;

        // Stored before the window opens, so a later Setup returns early whatever the player does
        // with the question.
        User.SetFirstReviewExposed(true);
        SetupControl.ReviewUI.Current = JinterUIManager.AddAbsoluteUI<ReviewUI>();
        SetupControl.ReviewUI.Current!.Setup();
    }

    /// <summary>One for each visit at most, and never in front of something that was won. What was declined is still in the shop.</summary>
    private static void ExposeOneTimeLimitedGoods()
    {
        // Whoever is still being guided from stage to stage gets no offers.
        if (JinterUIManager.PopupCount > 0 || JinterUIManager.IsScreenCovered || StoryControl.GetGuidedStage() is not null)
            return;

        var progress = Protocol.GameWebAndClient.StageStars.GetStageProgress(User.StageStars);
        var shown = User.LocalUserData;
        (int Id, bool IsExposed, Action<bool> SetExposed)[] offers =
        [
            (1082, shown.FirstNormalGoodExposed, User.SetFirstNormalGoodExposed), (1079, shown.FirstRareGoodExposed, User.SetFirstRareGoodExposed),
            (1080, shown.FirstHeroicGoodExposed, User.SetFirstHeroicGoodExposed), (1081, shown.FirstLegendaryGoodExposed, User.SetFirstLegendaryGoodExposed),
        ];
        // The order of the table decides which offer wins. If 1082 was exposed and 1079 purchased,
        // 1080 is opened, provided the progress has reached its OpenStage; otherwise 1081 is
        // tried.
        foreach (var (id, isExposed, setExposed) in offers)
        {
            if (isExposed || User.IsOneTimeLimitedGoodsPurchased(id) || TemplateContainer<GoodsTemplate>.Find(id).OpenStage > progress)
                continue;

            // Marked before it opens, so this offer is passed over at the next visit even if the
            // player just closes it.
            setExposed(true);
            OneTimeLimitedGoodUI.Open(id);
            return;
        }
    }

    // Buttons

    protected override void OnClickClose() => JinterSceneManager.LoadScene(SceneType.MainScene);

    private static void OnClickQuest()
    {
        SoundManager.PlayClickLevel1();
        QuestControl.Open();
    }

    private static void OnClickMail()
    {
        SoundManager.PlayClickLevel1();
        // The flag is only read here, so each click sends the event until the flag is set.
        if (!User.LocalUserData.FirstPostExplanation)
            AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Campaign_Tuto_Move_Mail);
        MailControl.Open();
    }

    /// <summary>The land of a chapter. Its road was painted with the places of the stages.</summary>
    private sealed class ChapterMap : Node
    {
        /// <summary>
        /// Places are noted in the pixels of a painting, and this factor turns them into those of
        /// the map. A width of 1600 becomes 1235.2, more than the 880 of the map, which therefore
        /// clips.
        /// </summary>
        private const float Zoom = 0.772f;
        /// <summary>
        /// Half of the map's width of 880.
        /// </summary>
        private const float Middle = 440;

        /// <summary>On each painting, and how far it has to be moved for the sake of what is at its edge.</summary>
        private static readonly (float Shift, Vector2[] Stages)[] Paintings =
        [
            (0, [new(290, 580), new(590, 492), new(900, 596), new(1190, 470), new(900, 330)]),
            (0, [new(1290, 596), new(1010, 520), new(720, 600), new(420, 500), new(560, 330)]),
            (-34, [new(256, 420), new(456, 572), new(740, 486), new(990, 584), new(1100, 390)]),
            (0, [new(310, 590), new(560, 430), new(810, 540), new(1110, 560), new(1200, 376)]),
            (0, [new(1290, 590), new(1080, 466), new(800, 540), new(510, 596), new(330, 420)]),
        ];

        private readonly Picture land = new Picture().Sized(1600 * Zoom, 564);
        /// <summary>
        /// Made once and used again for each chapter. Show takes a place for each of them by index,
        /// so a painting needs at least StageInChapter places.
        /// </summary>
        private readonly StageUIItem[] stages = [.. Enumerable.Range(0, StoryControl.StageInChapter).Select(static level => new StageUIItem(level))];
        private readonly Node contents;

        /// <summary>
        /// Land and stages share one inner node, so SlideIn can move them together while the
        /// clipping frame stays where it is.
        /// </summary>
        public ChapterMap()
        {
            Clips = true;
            contents = new Node { land }.Stretched();
            foreach (var stage in stages)
                contents.Add(stage);
            Add(contents);
        }

        public StageUIItem StageAt(int level) => stages[level];

        public void Show(int chapter, int firstStageId)
        {
            // The paintings repeat: with five of them, chapter index 7 takes entry 2, which is
            // campaign-map-3 with a shift of -34.
            var painting = chapter % Paintings.Length;
            land.Sprite = Engine.Pictures.Sprites.Get("backgrounds", $"campaign-map-{painting + 1}");
            var (shift, places) = Paintings[painting];
            // Centres the road, not the painting. On the first one the stages reach from 290 to
            // 1190, so their middle is 740, or 571.28 after zooming, and the left edge lies at 440
            // - 571.28 = -131.28.
            var left = Middle + shift - (places.Min(static place => place.X) + places.Max(static place => place.X)) / 2 * Zoom;
            land.Position = new(left, 0);
            foreach (var (index, stage) in stages.Index())
            {
                // The last vector leads from the painted spot to the item's corner. The first
                // stage of the first painting is at x = -131.28 + 223.88 - 56 = 36.6.
                stage.Position = new Vector2(left, 0) + places[index] * Zoom - new Vector2(56, 40);
                stage.SetMission(firstStageId + index);
            }
        }

        /// <summary>
        /// The start values have to be set first, since the clip only leads back to the resting
        /// state: opaque and at 0, 0.
        /// </summary>
        public void SlideIn()
        {
            contents.Alpha = 0;
            contents.X = 12;
            contents.Play(Clip.Together(contents.FadeTo(1, 0.2f), contents.MoveTo(0, 0, 0.2f)), unscaled: true);
        }
    }
}
