/*
 * Shows up to four rewards of a chest in a row of square slots. The slots are made once; Show then
 * picks three types of reward from the box, fills the slots from the left and switches the others
 * off, so it can be called again with another box. GetIcon finds the picture by type and tier, and
 * the nested slot adds a frame to match.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>The best that can be in a season's chest, side by side.</summary>
internal sealed class SeasonRewardSlots : Node
{
    private const int Count = 4;

    /// <summary>
    /// Indexed by CharacterTier. The length also limits the tiers for which GetIcon looks up a
    /// piece.
    /// </summary>
    private static readonly string[] Scrolls = ["SkillScrollNormal", "SkillScrollRare", "SkillScrollHeroic", "SkillScrollLegendary"];

    private readonly TournamentSeasonRewardSlot[] slots;

    public SeasonRewardSlots(float size, float step)
    {
        slots = [.. Enumerable.Range(0, Count).Select(i => new TournamentSeasonRewardSlot(size).At(i * step, 0))];
        Add(slots);
    }

    public void Show(BoxesTemplate? box)
    {
        // Without a box the list is empty, and all slots are switched off.
        var rewards = (box?.Rewards ?? []).ConvertAll(static entry => entry.NameConditionalRef);
        // The order here is the order on screen, and what exceeds Count is dropped: one gem
        // reward, two skills and two exp show as gem, skill, skill, exp. Other types are left out.
        List<RewardsTemplate> best =
        [
            .. rewards.Where(static one => one.RewardType == RewardType.Cash), .. rewards.Where(static one => one.RewardType == RewardType.CharacterSkillOfTier),
            .. rewards.Where(static one => one.RewardType == RewardType.CharacterExpOfTier),
        ];
        for (var i = 0; i < Count; i++)
        {
            slots[i].Active = i < best.Count;
            if (slots[i].Active)
                slots[i].Show(GetIcon(best[i]), best[i].RewardType == RewardType.Cash ? 1 : best[i].CharacterTier);
        }
    }

    private static Sprite? GetIcon(RewardsTemplate reward)
    {
        var isSkill = reward.RewardType == RewardType.CharacterSkillOfTier;
        if (reward.RewardType == RewardType.Cash)
            return AtlasControl.GetCommonIcon(AtlasControl.ACQUIRE_ICON_GEM);
        if (reward.CharacterTier >= 0 && reward.CharacterTier < Scrolls.Length)
            return AtlasControl.GetCommonIcon(isSkill ? Scrolls[reward.CharacterTier] : AtlasControl.ACQUIRE_ICON_PIECE + reward.CharacterTier);

        // The slot stays visible without an icon, in the plainest frame.
        Log.Error($"cannot identify {(isSkill ? "skill" : "exp")} {reward.CharacterTier}");
        return null;
    }

    private sealed class TournamentSeasonRewardSlot : Node
    {
        private readonly Picture ground = new Picture().Stretched();
        private readonly Picture icon = new Picture().Stretched(8, 8, 8, 8);

        public TournamentSeasonRewardSlot(float size)
        {
            this.Sized(size, size);
            Add([ground, icon]);
        }

        public void Show(Sprite? picture, int tier)
        {
            // Tier 0 or a missing picture gives frame 001, tiers 1 to 3 give 003 to 005. Gems come
            // with tier 1 and so get 003.
            ground.Sprite = Pieces.Ui($"Frame_Base_Item_{(tier == 0 || picture is null ? 1 : tier + 2):000}");
            icon.Sprite = picture;
        }
    }
}
