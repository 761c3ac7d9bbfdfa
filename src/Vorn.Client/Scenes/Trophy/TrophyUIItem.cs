/*
 * Draws one reward card and lets the player take it. Setup fills the card for a step, and its
 * local functions keep that step, road and taken set for later clicks. Refresh derives cover, glow
 * and animation from them; a click that passes the checks goes to TrophyUI.Take, whose callback
 * refreshes the card and stamps the cover.
 */
using ClientDataContainer;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A reward beside the road. One that can be taken now glows and breathes.</summary>
public sealed class TrophyUIItem : View
{
    private const string IS_ACQUIRE = "IsAcquire";

    private readonly bool isPremium;
    private readonly Picture glow = new Picture(Pieces.Ui("reward-card-glow")).At(-7, -5, 150, 178).Hidden();
    private readonly Button reward;
    private readonly Picture icon = new Picture { KeepsAspect = true }.At(22, 14, 92, 92);
    private readonly Label name = new Label(Texts.Caption.Centred.Wrapped.Coloured(Colours.Cream)).At(6, 106, 124, 52);
    private readonly Button rewardInformation = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("info", 26) }.At(88, -12, 56, 56).Named("Information");
    private readonly Picture lockGO = Pieces.Icon("lock", 48).At(-8, -10);
    private readonly DoneCover dimGO = new(64);
    private readonly Animator animator;

    public TrophyUIItem(bool isPremium)
    {
        this.isPremium = isPremium;
        var look = "reward-card-" + (isPremium ? "pass" : "free");
        reward = new Button(new ButtonLook("ui", look, look, look, Texts.Body, 0, 2)).Sized(136, 168).Named(isPremium ? "TakePremium" : "Take");
        animator = new Animator { Unscaled = true, IsWanted = () => IsAlive };
        animator.State("Still", Clip.Call(() => Scale = new(1)));
        // The scale runs from 1 at turn 0 to 1.03 at half a turn and back to 1, so the loop closes
        // without a jump.
        animator.State("Calls", Clip.Value(0, MathF.Tau, 2, turn => Scale = new(1.015f - 0.015f * MathF.Cos(turn)), Ease.Linear), loops: true).When(IS_ACQUIRE);
        // Sets the size back to 1, since the breathing may be cut off at any point of its turn.
        animator.State("Quiet", Clip.Call(() => Scale = new(1))).When(IS_ACQUIRE, false);
    }

    protected override Node Build()
    {
        lockGO.IgnoresPointer = true;
        reward.Add(icon);
        reward.Add(name);
        return new Node { glow, reward, dimGO, lockGO, rewardInformation }.Sized(136, 168);
    }

    /// <summary>A skill looks like the hero who learns it.</summary>
    private static string PictureOf(TrophyRoadTemplate.CRewards promised) => promised.RewardConditionalRef switch
    {
        _ when promised.Reward.Length == 0 => promised.Box,
        { RewardType: RewardType.CharacterSkill } skill => AtlasControl.PIECE + skill.Character,
        _ => promised.Reward,
    };

    /// <summary>
    /// Tells a box from a plain reward by the empty Reward text; only a box gets the information
    /// button, which lists its contents.
    /// </summary>
    public void Setup(TrophyStep step, TrophyRoad road, HashSet<(int, bool)> taken, TrophyUI screen)
    {
        var promised = step.RewardOf(isPremium);
        var isBox = promised.Reward.Length == 0;
        name.Text = promised.DescriptionConditionalRef.Get();
        icon.Sprite = AtlasControl.GetCommonIcon(PictureOf(promised));
        rewardInformation.Active = isBox;
        // Must be set before Refresh, which reads the lock to decide on the glow. Refresh leaves
        // it alone, so a newly bought pass shows only after another Setup.
        lockGO.Active = isPremium && !road.HasPass;
        Refresh();
        On(rewardInformation, SoundManager.WithClickLevel2(() => RewardControl.ShowContents(name.Text, promised.Box)));
        On(reward, OnClickReward);

        void Refresh()
        {
            dimGO.Active = taken.Contains((step.Point, isPremium));
            // With 300 reached, an untaken and unlocked reward at 250 glows, and one at 350 does
            // not. The same flag drives the breathing.
            glow.Active = !dimGO.Active && !lockGO.Active && road.Reached >= step.Point;
            animator.SetBool(IS_ACQUIRE, glow.Active);
        }

        void OnClickReward()
        {
            // Out of reach or locked: the click ends here, without sound or request.
            if (road.Reached < step.Point || lockGO.Active)
                return;

            SoundManager.PlayClickLevel2();
            screen.Take(step, isPremium, () =>
            {
                // Take has already added this reward to the set, so Refresh turns the cover on
                // before it is stamped.
                Refresh();
                dimGO.Stamp();
            });
        }
    }
}
