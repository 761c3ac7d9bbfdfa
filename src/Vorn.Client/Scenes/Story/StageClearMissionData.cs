/*
 * Plays one mission row of a stage that was won. Setup writes the mission and its reward, then
 * SetAnimation fires one of two triggers: MissionOpen leaves the row plain, while MissionComplete
 * waits, brings the star in, throws sparks and fades in the gold row and the tick. The gold row
 * and the star lie over their plain counterparts, so the clips need only change alpha and scale.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Particles;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A mission of the stage that was just won. Its star flies in and turns the row to gold, or its place stays dark.</summary>
public sealed class StageClearMissionData : Node
{
    private const string MissionOpen = "MissionOpen";
    private const string MissionComplete = "MissionComplete";
    private const float StarSize = 66;
    /// <summary>
    /// Both the longest life of a spark and the time after which their node is removed. If the node
    /// went sooner, sparks would vanish in mid-flight.
    /// </summary>
    private const float SparkSeconds = 1;

    private static readonly ParticleStyle Sparks = new()
    {
        Pictures = ["twinkle", "star"], Life = new(0.4f, SparkSeconds), Speed = new(90, 280), Direction = new(0, 360), Gravity = 300, Size = new(12, 30),
        Colour = new(0xff, 0xf0, 0xb8), EndColour = new(0xff, 0xc9, 0x4d, 0), Glows = true,
    };

    private readonly Animator animator;
    private readonly Picture earnedRow = new Picture(Pieces.Ui("row-light-own")).Stretched();
    private readonly Picture star = Pieces.Icon("star-on", StarSize).At(14, 10);
    private readonly Picture tick = Pieces.Icon("check-mark", 40).At(612, -2);
    private readonly Label description = new Label(Texts.Ink.Wrapped.Sized(24) with { SmallestSize = 16 }).At(96, 4, 396, 78);
    private readonly MissionRewardData reward = new MissionRewardData(isOnCream: true).At(504, 14);

    /// <param name="delay">Until its star comes: one after the other.</param>
    public StageClearMissionData(float delay)
    {
        this.Sized(656, 92);
        // The order matters: the gold row has to cover the plain one, and the star its dark place
        // at the same 14, 10.
        Add([new Picture(Pieces.Ui("row-light")).Stretched(), earnedRow, Pieces.Icon("star-off", StarSize).At(14, 10), star, description, reward, tick]);
        animator = new Animator { IsWanted = () => IsAlive };
        animator.State(MissionOpen, Clip.Call(() => ShowEarned(0))).On(MissionOpen);
        // With a delay of 0.8 the star appears at 0.8, has shrunk from three times its size by
        // 1.15, and the row is gold at 1.35. All that is earned is hidden first, or it could be
        // seen during the wait.
        animator.State(MissionComplete, Clip.Sequence(
            Clip.Call(() => ShowEarned(0)), Clip.Wait(delay),
            Clip.Together(star.FadeTo(1, 0.1f), Clip.Value(3, 1, 0.35f, scale => star.Scale = new(scale), Ease.InQuad)),
            Clip.Call(Sparkle),
            Clip.Value(0, 1, 0.2f, alpha => earnedRow.Alpha = tick.Alpha = alpha))).On(MissionComplete);
    }

    public void Setup(StagesTemplate.CStarCondition starCondition)
    {
        description.Text = StoryControl.GetReadyStarConditionString(starCondition);
        reward.MakeReward(starCondition, TemplateContainer<CharactersTemplate>.Find(Network.Player.UserInfo.Instance.FirstHeroId), showsWhosePieces: false);
    }

    public void SetAnimation(bool isComplete) => animator.SetTrigger(isComplete ? MissionComplete : MissionOpen);

    private void Sparkle()
    {
        SoundManager.Instance.SoundPlayer.EquipSkill.Play();
        // The middle of the star: 14 + 33 = 47 and 10 + 33 = 43.
        var sparks = new ParticleNode(Sparks).At(14 + StarSize / 2, 10 + StarSize / 2);
        Add(sparks);
        sparks.AddComponent(new ZandorArenaDestroyTimer(ZandorArenaDestroyTimer.E_DestroyType.Time, SparkSeconds));
        sparks.Emitter.Burst(24);
    }

    private void ShowEarned(float alpha) => star.Alpha = earnedRow.Alpha = tick.Alpha = alpha;
}
