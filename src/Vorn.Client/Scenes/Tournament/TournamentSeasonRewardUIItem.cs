using ClientDataContainer;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A reward of the season: its chest, and the best that can be in it.</summary>
[View("Prefabs/Main/Tournament/TournamentSeasonRewardUIItem")]
public sealed class TournamentSeasonRewardUIItem : View
{
    private const int Slots = 4;

    private static readonly string[] Scrolls = ["SkillScrollNormal", "SkillScrollRare", "SkillScrollHeroic", "SkillScrollLegendary"];

    private readonly Picture ground = new Picture().Sized(728, 92);
    private readonly Picture box = new Picture().At(14, 6, 78, 78);
    private readonly Label name = new Label(Texts.Ink.Sized(22)).At(104, 24, 184, 44);
    private readonly Slot[] slots = [.. Enumerable.Range(0, Slots).Select(static i => new Slot().At(296 + i * 68, 15))];
    private readonly Button more = new Button(Looks.Blue with { Label = Texts.Button.Sized(20) }).At(580, 13, 132, 66).Named("Details");

    protected override Node Build()
    {
        ground.Add([box, name, more]);
        ground.Add(slots);
        return ground;
    }

    public void Setup(TournamentControl.SeasonReward reward, bool isOwn)
    {
        ground.Sprite = Pieces.Ui(isOwn ? "row-light-own" : "row-light");
        name.Text = reward.Name;
        more.Text = StringsHelper.GetMessage(Message.TournamentSeeMore);
        more.Active = reward.Box is not null;
        box.Sprite = reward.Box is null ? null : AtlasControl.GetCommonIcon(reward.Box.StringId);
        var rewards = (reward.Box?.Rewards ?? []).ConvertAll(static entry => entry.NameConditionalRef);
        List<RewardsTemplate> best =
        [
            .. rewards.Where(static one => one.RewardType == RewardType.Cash), .. rewards.Where(static one => one.RewardType == RewardType.CharacterSkillOfTier),
            .. rewards.Where(static one => one.RewardType == RewardType.CharacterExpOfTier),
        ];
        for (var i = 0; i < Slots; i++)
        {
            slots[i].Active = i < best.Count;
            if (slots[i].Active)
                slots[i].Show(GetIcon(best[i]), best[i].RewardType == RewardType.Cash ? 1 : best[i].CharacterTier);
        }

        On(more, SoundManager.WithClickLevel2(() => RewardControl.ShowContents(reward.Box!.DescriptionRef.Get(), reward.Box.StringId)));
    }

    private static Sprite? GetIcon(RewardsTemplate reward) => AtlasControl.GetCommonIcon(reward.RewardType switch
    {
        RewardType.Cash => AtlasControl.ACQUIRE_ICON_GEM,
        RewardType.CharacterSkillOfTier => Scrolls[Math.Clamp(reward.CharacterTier, 0, Scrolls.Length - 1)],
        _ => AtlasControl.ACQUIRE_ICON_PIECE + reward.CharacterTier,
    });

    private sealed class Slot : Node
    {
        private readonly Picture ground = new Picture().Stretched();
        private readonly Picture icon = new Picture().Stretched(8, 8, 8, 8);

        public Slot()
        {
            this.Sized(60, 60);
            Add([ground, icon]);
        }

        public void Show(Sprite? picture, int tier)
        {
            ground.Sprite = Pieces.Ui($"Frame_Base_Item_{(tier == 0 ? 1 : tier + 2):000}");
            icon.Sprite = picture;
        }
    }
}
