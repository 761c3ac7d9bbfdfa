/*
 * Draws one row of a stage's missions: a star, the mission's text and, at the right end, what it
 * gives. Setting fills the row and takes the dark cover off; MissionDone puts the cover on, so it
 * has to come after Setting. MissionRewardData draws the reward, and its answer decides whether a
 * text is shown instead.
 */
using ClientDataContainer;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A mission that can still be won, with what it gives; dark once it is done.</summary>
public sealed class MissionData : Node
{
    private readonly Label textMissionDesc;
    private readonly MissionRewardData reward;
    private readonly Label textRewardDesc;
    private readonly Node dim;

    /// <param name="isOnCream">On a popup; else on the ground of a menu.</param>
    public MissionData(float width, bool isOnCream)
    {
        var height = isOnCream ? 92f : 82f;
        this.Sized(width, height);
        var ink = isOnCream ? Texts.Ink.Sized(24) : Texts.CardTitle;
        textMissionDesc = new Label(ink.Wrapped with { SmallestSize = 16 }).At(isOnCream ? 96 : 80, 4, width - (isOnCream ? 300 : 290), height - 14);
        // The text and the reward box share the right end, both stopping 16 short of it, so only
        // one of them may show.
        textRewardDesc = new Label(ink.Right.Sized(20)).At(width - 200, 0, 184, height - 6);
        // 58 is the height of the reward box: on cream it lies at (92 - 6 - 58) / 2 = 14, else at
        // 9.
        reward = new MissionRewardData(isOnCream).At(width - 152, (height - 6 - 58) / 2);
        dim = new Node
        {
            new ColourBox(Colours.Night.WithAlpha(isOnCream ? (byte)0x90 : (byte)0xa0), 16).Stretched(), Pieces.Icon("check-mark", 56).At(width - 214, (height - 60) / 2),
        }.Stretched();
        var row = new Picture(Pieces.Ui(isOnCream ? "row-light" : "row")).Stretched();
        Add([row, Pieces.Icon("star-on", isOnCream ? 66 : 48).At(isOnCream ? 14 : 16, (height - 6 - (isOnCream ? 66 : 48)) / 2), textMissionDesc, reward, textRewardDesc, dim]);
    }

    public void Setting(StagesTemplate.CStarCondition starCondition, CharactersTemplate chapterCharacter)
    {
        textMissionDesc.Text = StoryControl.GetReadyStarConditionString(starCondition);
        // MakeReward hides its own box when it answers false, which leaves the place to the text.
        textRewardDesc.Text = reward.MakeReward(starCondition, chapterCharacter) ? "" : starCondition.RewardDescRef.Get();
        dim.Active = false;
    }

    public void MissionDone() => dim.Active = true;
}
