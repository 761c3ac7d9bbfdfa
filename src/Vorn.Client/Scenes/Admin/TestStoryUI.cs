/*
 * Shows the stages of one chapter and starts whichever is picked. The chapter's index is kept in
 * UserInfo and the id of its first stage in StoryControl, so both outlive the dialog. Refresh
 * brings the second in line with the first and redraws, and FindStage counts from it. Entering a
 * stage checks the conditions, closes the dialog, fills the level and companions, and then starts
 * the battle.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Any stage of the story, without the way there.</summary>
[View("Prefabs/Main/Story/TestStoryUI")]
public sealed class TestStoryUI : Dialog
{
    private readonly Button prevChapter = new Button(Looks.Blue) { Icon = Pieces.Icon("arrow-left", 36) }.At(24, 44, 72, 64).Named("PrevChapter");
    private readonly Button nextChapter = new Button(Looks.Blue) { Icon = Pieces.Icon("arrow-right", 36) }.At(520, 44, 72, 64).Named("NextChapter");
    private readonly Label realName = new Label(Texts.Ink.Centred.Sized(24)).At(108, 38, 400, 34);
    private readonly Label description = new Label(Texts.InkHint.Centred.Wrapped with { SmallestSize = 14 }).At(108, 70, 400, 50);
    /// <summary>
    /// One row for each stage of a chapter. Five rows would end at 126 + 4 * 92 + 84 = 578 of the
    /// sheet's 608, and a sixth would not fit.
    /// </summary>
    private readonly StageRow[] stages = [.. Enumerable.Range(0, StoryControl.StageInChapter).Select(static i => new StageRow(i).At(24, 126 + i * 92))];

    public TestStoryUI() : base(616, 608)
    {
        Sheet.Add([prevChapter, nextChapter, realName, description]);
        Sheet.Add(stages);
    }

    private static UserInfo User => UserInfo.Instance;

    public void Setup()
    {
        Begin("");
        Refresh();
        for (var i = 0; i < stages.Length; i++)
        {
            // A copy for the lambdas, since i itself would stand at the length of the array by the
            // time of a click. The stage is looked up on the click, so the handlers stay right
            // when the chapter changes.
            var level = i;
            OnClick(stages[i].Enter, () => EnterStage(level));
            OnClick(stages[i].StarInfo, () => ShowStarConditions(FindStage(level)));
        }

        // The index isn't checked here. Refresh hides an arrow when there is no chapter on that
        // side.
        OnClick(prevChapter, () => GoToChapter(User.GetCurrentChapterIndex() - 1));
        OnClick(nextChapter, () => GoToChapter(User.GetCurrentChapterIndex() + 1));
    }

    private void GoToChapter(int index)
    {
        User.SetCurrentChapterIndex(index);
        Refresh();
    }

    private void Refresh()
    {
        var chapter = User.GetCurrentChapterIndex();
        // Also stores the id for FindStage, so it has to come before the stages are looked up. Ids
        // within a chapter follow one another: level 2 is first + 2, and the neighbouring chapters
        // lie StageInChapter away on either side.
        var first = StoryControl.FirstStageId = StoryControl.GetFirstStageId(chapter);
        prevChapter.Active = StoryControl.Exists(first - StoryControl.StageInChapter);
        nextChapter.Active = StoryControl.Exists(first + StoryControl.StageInChapter);
        // The arrows are set by now, so a way back to an existing chapter stays open. Rows and
        // texts keep what they showed before.
        if (!StoryControl.Exists(first))
        {
            Log.Error($"cannot find first stage {first}");
            return;
        }

        for (var i = 0; i < stages.Length; i++)
            stages[i].Stars.Setup(User.GetStageStars(first + i));
        var hero = StoryProcessor.GetMainHeroId(FindStage(0));
        // Asks about the last stage of the chapter: with five stages, first + 4. Until it's
        // beaten, realName shows question marks.
        var isBeaten = StoryControl.IsOpenNextChapterOrStage(first + StoryControl.StageInChapter - 1);
        Title = StringsHelper.GetHeroString(hero);
        realName.Text = isBeaten ? StringsHelper.GetHeroString(hero) : "????";
        description.Text = StringsHelper.GetHeroDescriptionString(hero);
    }

    private static StagesTemplate FindStage(int level) => TemplateContainer<StagesTemplate>.Find(StoryControl.FirstStageId + level);

    private static void EnterStage(int level)
    {
        var stage = FindStage(level);
        // Matches a refusal alone and takes its reason along. The dialog then stays open for
        // another choice.
        if (StoryEnterConditionChecker.Instance.CanEnter(stage) is (false, var failure))
        {
            Prompts.Tell(failure);
            return;
        }

        AdminControl.TestStoryUI.Close();
        // Level and companions go into shared state, so they are written before the battle is
        // started.
        ReadyControl.SelectStageLevel = level;
        ChooseCompanions(StoryProcessor.GetMainHeroId(stage));
        StoryProcessor.Instance.StartStoryBattle(stage);
    }

    /// <summary>Here nobody has thrown the dice for them.</summary>
    private static void ChooseCompanions(int mainHeroId)
    {
        // The main hero can't be a companion too. The first two others in the player's list are
        // taken: with 1000, 1001 and 1002 and main hero 1000, these are 1001 and 1002. With fewer
        // heroes the places left over become null, which also clears companions of an earlier
        // stage.
        var others = User.CharacterUpgradedDatas.FindAll(hero => hero.TemplateId != mainHeroId);
        StoryProcessor.Instance.Character2 = others.ElementAtOrDefault(0);
        StoryProcessor.Instance.Character3 = others.ElementAtOrDefault(1);
    }

    /// <summary>
    /// Two lines for each condition, what to do and what it brings, joined into one message.
    /// </summary>
    private static void ShowStarConditions(StagesTemplate stage) => JinterUIManager.ShowAlert(StringsHelper.GetMessage(Message.MissionList), string.Concat(
        stage.StarCondition.Select(static condition =>
            $"{StoryControl.GetReadyStarConditionString(condition)}\n{StringsHelper.GetMessage(Message.Reward)} - {condition.RewardDescRef.Get()}\n")));

    private sealed class StageRow : Node
    {
        public StageRow(int level)
        {
            this.Sized(568, 84);
            Enter = new Button(Looks.Blue, $"Stage {level + 1}").At(8, 6, 200, 68).Named("StartGame");
            // Stars and StarInfo are ready here, as property initialisers run before the
            // constructor's body. Enter is made in the body because its text needs the level.
            Add([new Picture("ui", "row-light").Stretched(), Enter, Stars, StarInfo]);
        }

        public Button Enter { get; }

        public StarHolder Stars { get; } = new StarHolder().At(228, 12);

        public Button StarInfo { get; } = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("info", 34) }.At(496, 8, 62, 62);
    }

    /// <summary>As many stars as were earned.</summary>
    private sealed class StarHolder : Row
    {
        private const float StarSize = 52;

        public StarHolder() : base(6) => Add([Pieces.Icon("star-on", StarSize), Pieces.Icon("star-on", StarSize), Pieces.Icon("star-on", StarSize)]);

        public void Setup(Protocol.GameWebAndClient.StageStars earned)
        {
            // Each icon stands for its own condition, so stars can be missing in the middle. A
            // list shorter than the three icons hides the rest: one completed star and nothing
            // more shows the first icon alone.
            for (var i = 0; i < Children.Count; i++)
                Children[i].Active = i < earned.Stars.Count && earned.Stars[i].Completed;
        }
    }
}
