/*
 * Draws one stage of the map as a button and leads a click to the ready scene. An item is built
 * for a place in the chapter; SetMission then gives it a stage id, lights the earned stars and
 * fades the marker of a closed stage. A click doesn't use that id but adds the level to
 * StoryControl.FirstStageId, which therefore has to match the chapter on show. Except for the base
 * stage, the stage before and the enter condition must both allow it.
 */
using Protocol.GameWebAndClient;
using System.Globalization;
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A stage on the map, with the stars that were earned there.</summary>
public sealed class StageUIItem : Button
{
    private const float StarSize = 40;
    private const float MarkerScale = 0.86f;

    private readonly Picture[] stars;
    private readonly Node marker;

    /// <param name="level">In its chapter, from 0.</param>
    public StageUIItem(int level)
    {
        this.Sized(112, 96).Named($"Stage{level + 1}");
        var isLast = level == StoryControl.StageInChapter - 1;
        var plate = new Picture(Pieces.Ui(isLast ? "stage-marker-last" : "stage-marker"));
        // The drawing of the last one has room for a crown above the plate.
        var (middle, number) = isLast ? (72f, 62f) : (64f, 38f);
        marker = new Node { plate, new Label(Texts.Outlined.Sized(34).Centred with { Colour = new(0x7c, 0x3d, 0x1e), Outline = default }, Write(level + 1)).At(middle - 40, number - 23, 80, 44) };
        marker.Pivot = default;
        marker.Scale = new(MarkerScale);
        // Scaling starts from the corner, so this brings the point (middle, number) to (56, 36) on
        // either drawing. For a common stage x is 56 - 64 * 0.86 = 0.96 and y is 36 - 38 * 0.86 =
        // 3.32.
        marker.Position = new(56 - middle * MarkerScale, 36 - number * MarkerScale);
        stars = new Picture[3];
        Add(marker);
        for (var i = 0; i < stars.Length; i++)
        {
            // The stars begin at x 2, 36 and 70, with the middle one 5 lower.
            var (x, y) = (56 + (i - 1) * 34 - StarSize / 2, i == 1 ? 55 : 50);
            Add(Pieces.Icon("star-off", StarSize).At(x, y));
            Add(stars[i] = Pieces.Icon("star-on", StarSize).At(x, y));
        }

        Clicked += () => OnClickEnterReadyScene(level);
    }

    /// <summary>Where the finger's tip goes: beside the number.</summary>
    public System.Numerics.Vector2 FingerPlace => Position + new System.Numerics.Vector2(74, 46);

    public int StageID { get; private set; }

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);

    public void SetMission(int stageID)
    {
        StageID = stageID;
        var earned = UserInfo.Instance.GetStageStars(stageID);
        // Stars needs at least three entries, one for each picture.
        for (var i = 0; i < stars.Length; i++)
            stars[i].Active = earned.Stars[i].Completed;

        // What can't be entered yet stands back.
        marker.Alpha = stageID == Consts.BaseStageId || StoryControl.IsOpenNextChapterOrStage(stageID - 1) ? 1 : 0.62f;
    }

    public static void OnClickEnterReadyScene(int level)
    {
        SoundManager.PlayClickLevel1();
        // Set ahead of the checks, so it keeps the tapped level even when entry is refused.
        ReadyControl.SelectStageLevel = level;
        var stage = TemplateContainer<StagesTemplate>.Find(StoryControl.FirstStageId + level);
        if (stage.Id != Consts.BaseStageId)
        {
            // Ids run on across chapters, so for the first stage of a chapter this asks about the
            // last one of the chapter before.
            if (!StoryControl.IsOpenNextChapterOrStage(stage.Id - 1))
            {
                Prompts.Tell(Message.ReadyIsPreviousStageComplete);
                return;
            }

            // More than a question: on a refusal CanEnter may also reserve a hero for the finger.
            if (!StoryEnterConditionChecker.Instance.CanEnter(stage).CanEnter)
            {
                EnterConditionFailureUI.Instantiate().Setup(stage);
                return;
            }
        }

        JinterSceneManager.LoadSceneAsync(SceneType.ReadyScene);
    }
}
