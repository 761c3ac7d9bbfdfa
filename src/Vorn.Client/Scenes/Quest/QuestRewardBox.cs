using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A gift of the day.</summary>
public sealed class QuestRewardBox : View
{
    private readonly Picture icon = new Picture().At(52, 22, 144, 144);
    private readonly Button reward = new Button(Looks.Gold).At(16, 180, 216, 70).Named("TakeGift");
    private readonly DoneCover dimGO = new(104);

    protected override Node Build() => new Node { new Picture(Pieces.Ui("tile-gift")).Stretched(), icon, reward, dimGO }.Sized(248, 264);

    public void Setup(AchievementData quest)
    {
        icon.Sprite = AtlasControl.GetCommonIcon(TemplateContainer<AchievementsTemplate>.Find(quest.TemplateId).StringId);
        reward.Text = StringsHelper.GetMessage(StringsHelper.Message.MainShopShowAdsCash);
        dimGO.Active = quest.State == AchievementState.Rewarded;
        On(reward, SoundManager.WithClickLevel2(() => QuestControl.RewardAsync(quest, dimGO.Stamp)));
    }
}
