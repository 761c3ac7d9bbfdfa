using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A quest: how far it is, and its reward on the button that takes it.</summary>
public sealed class QuestRewardItem : View
{
    private readonly Rim completeBarGO = new(Colours.Good, 14.5f);
    private readonly Picture checkGO = Pieces.Icon("check-mark", 46).At(21, 19);
    private readonly Label description = new Label(Texts.Body).At(80, 12, 556, 32);
    private readonly ProgressBar progressBar = Pieces.Bar("experience", 80, 48, 460, 24);
    private readonly Label progress = new Label(Texts.Body).At(556, 44, 90, 32);
    private readonly Button reward = new Button(Looks.Green).At(652, 10, 172, 66).Named("TakeReward");
    private readonly Amount gold = new("coin");
    private readonly Amount cash = new("gem");
    private readonly Row rewards = new Row(12) { Along = 0.5f }.Stretched();
    private readonly ColourBox completeGO = new ColourBox(Colours.Well, 16).At(652, 15, 172, 54);
    private readonly Label compete = new Label(Texts.Value.Coloured(Colours.Good)).At(66, 8, 100, 38);
    private AchievementData quest = new();

    protected override Node Build()
    {
        rewards.Add([gold, cash]);
        reward.Add(rewards);
        completeGO.Add([Pieces.Icon("check-mark", 34).At(26, 10), compete]);
        return new Node
        {
            new Picture(Pieces.Ui("row")).Stretched(), completeBarGO, new ColourBox(Colours.Well, 25).At(19, 17, 50, 50), checkGO, description, progressBar,
            progress, reward, completeGO,
        }.Sized(840, 88);
    }

    public void Setup(AchievementData data)
    {
        quest = data;
        var template = TemplateContainer<AchievementsTemplate>.Find(data.TemplateId);
        compete.Text = StringsHelper.GetMessage(Message.AcquireComplete);
        description.Text = template.NameConditionalRef.Get();
        progressBar.Value = 0;
        progressBar.Finish();
        progressBar.Value = (float)data.Count / template.Mission.Value;
        progress.Text = $"{data.Count}/{template.Mission.Value}";
        SetReward(template.RewardConditionalRef);
        Refresh();
        On(reward, OnClickReward);
    }

    private void SetReward(List<RewardsTemplate> promised)
    {
        gold.Value = cash.Value = 0;
        foreach (var one in promised)
        {
            if (one.RewardType == RewardType.Gold)
                gold.Value = one.ValueMax;
            else if (one.RewardType == RewardType.Cash)
                cash.Value = one.ValueMax;
            else
                Log.Trace($"[QuestRewardItem] SetReward() RewardType : {one.RewardType}");
        }
    }

    private void Refresh()
    {
        var isTaken = quest.State == AchievementState.Rewarded;
        var canTake = QuestControl.CanTake(quest);
        checkGO.Active = completeGO.Active = isTaken;
        reward.Active = !isTaken;
        reward.Enabled = completeBarGO.Active = canTake;
        progressBar.Fill = Pieces.Ui(canTake || isTaken ? "bar-fill-player" : "bar-fill-experience");
        progress.Style = progress.Style with { Colour = canTake || isTaken ? Colours.Good : Colours.Lilac };
        description.Style = description.Style with { Colour = isTaken ? Colours.Muted : Colours.Cream };
    }

    private void OnClickReward()
    {
        SoundManager.PlayClickLevel2();
        if (!reward.Enabled)
        {
            Prompts.Tell(Message.QuestNotCompleted);
            return;
        }

        QuestControl.RewardAsync(quest, () =>
        {
            Refresh();
            checkGO.Scale = new(2.4f);
            checkGO.Play(checkGO.ScaleTo(1, 0.26f, Ease.OutBack), unscaled: true);
        });
    }

    /// <summary>A currency and how much of it.</summary>
    private sealed class Amount : Row
    {
        private readonly Label amount = new(Texts.Button);

        public Amount(string icon) : base(6) => Add([Pieces.Icon(icon, 38), amount]);

        public int Value
        {
            get;
            set
            {
                field = value;
                Active = value > 0;
                amount.Text = MainControl.ParseProperty(value);
            }
        }
    }
}
