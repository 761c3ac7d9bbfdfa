/*
 * Shows what one mission gives as a small box with an icon and an amount. MakeReward reads the
 * mission's two possible rewards, shows or hides this node, and has GetRewardIcon choose the
 * picture. Its answer lets a caller put something else in the place, as MissionData does with a
 * text.
 */
using ClientDataContainer;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>What a star is worth: a picture and how much of it.</summary>
public sealed class MissionRewardData : Node
{
    private static readonly SKColor OnCream = new(0x5a, 0x3f, 0xae);

    private readonly Picture rewardIcon = new Picture { KeepsAspect = true }.At(8, 7, 44, 44);
    private readonly Label rewardValue = new Label(Texts.Outlined.Sized(24).Right).At(54, 0, 74, 56);

    public MissionRewardData(bool isOnCream)
    {
        this.Sized(136, 58);
        // The second box is inset by 2.5, so on cream the first shows around it as a rim.
        Add([new ColourBox(isOnCream ? Colours.Outline : Colours.Well, 14).Stretched(), new ColourBox(isOnCream ? OnCream : Colours.Well, 12).Stretched(2.5f), rewardIcon, rewardValue]);
    }

    /// <param name="mainHero">Whose pieces the first hero's are.</param>
    /// <param name="showsWhosePieces">Else one picture stands for those of all other heroes.</param>
    /// <returns>Whether there is anything to be had.</returns>
    public bool MakeReward(StagesTemplate.CStarCondition mission, CharactersTemplate mainHero, bool showsWhosePieces = true)
    {
        var (reward, box) = (mission.RewardConditionalRef, mission.RewardBoxConditionalRef);
        // A valid box goes before the plain reward, here as in the icon and the amount.
        Active = !box.IsInvalid() || reward.RewardType != RewardType.None;
        rewardIcon.Sprite = GetRewardIcon(reward, box, mainHero, showsWhosePieces);
        // A box counts as 1, whatever ValueMax the plain reward has.
        rewardValue.Text = "x" + MainControl.ParseProperty(box.IsInvalid() ? reward.ValueMax : 1);
        return Active;
    }

    /// <summary>
    /// Only FirstHeroExp looks at mainHero. CharacterExp shows its own hero's pieces if
    /// showsWhosePieces is set and the reward has a valid hero; otherwise the guard fails and the
    /// next arm gives the common picture. Types without an arm ask for an empty name.
    /// </summary>
    private static Sprite? GetRewardIcon(RewardsTemplate reward, BoxesTemplate box, CharactersTemplate mainHero, bool showsWhosePieces) => AtlasControl.GetCommonIcon(!box.IsInvalid()
        ? box.StringId
        : reward.RewardType switch
        {
            RewardType.FirstHeroExp => AtlasControl.PIECE + mainHero.StringId,
            RewardType.CharacterExp when showsWhosePieces && !reward.CharacterConditionalRef.IsInvalid() => AtlasControl.PIECE + reward.CharacterConditionalRef.StringId,
            RewardType.CharacterExp or RewardType.CharacterExpOfTier => AtlasControl.ACQUIRE_ICON_PIECE,
            RewardType.Gold => AtlasControl.ACQUIRE_ICON_GOLD,
            RewardType.Cash => AtlasControl.ACQUIRE_ICON_GEM,
            RewardType.CharacterSkill or RewardType.CharacterSkillOfTier or RewardType.CharacterPassiveSkillOfTier => AtlasControl.ACQUIRE_ICON_SKILL,
            RewardType.CharacterSkin or RewardType.CharacterSkinOfTier => "SkinCoupon",
            _ => "",
        });
}
