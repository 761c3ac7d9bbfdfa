/*
 * Shows the rewards of a match on the left and its rules on the right. Two static tables drive
 * both sides: the constructor lays out a row for each entry, and Setup, which TournamentControl
 * calls after opening the dialog, fills in the texts and the clicks. Tables, labels and buttons
 * are matched by index alone, so they have to keep the same order.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What a match brings, and by which rules.</summary>
[View("Prefabs/Main/Tournament/TournamentDailyRewardUI")]
public sealed class TournamentDailyRewardInfoUI : Dialog
{
    /// <summary>
    /// The last entry is special: it gets the gold button and its own row picture, and leads to the
    /// season's rewards. A further daily reward has to go before it. Box names both the icon and
    /// the button, and in the other rows also the chest to show.
    /// </summary>
    private static readonly (string Box, Message Text)[] Rewards =
    [
        ("TournamentDoneBox", Message.TournamentFirstDoneReward), ("TournamentDailyWinBox", Message.TOurnamentDailyWinReward), ("TournamentDailyLoseBox", Message.TournamentDailyLoseReward),
        ("SeasonRank1Box", Message.TournamentShowSeasonReward),
    ];

    /// <summary>
    /// Numbers are the values put into the message; an empty array is for texts that take none.
    /// </summary>
    private static readonly (string Icon, Message Text, object[] Numbers)[] Rules =
    [
        ("tournament", Message.TournamentDailyDescription2, [Consts.TournamentBaseWinPoint]),
        ("energy", Message.TournamentDailyDescription3, []),
        ("ranking", Message.TournamentDailyDescription5, []),
    ];

    private readonly Label rewards = new Label(Texts.Ink.Sized(24)).At(40, 52, 440, 44);
    private readonly Label rules = new Label(Texts.Ink.Sized(24)).At(592, 52, 400, 44);
    private readonly Label[] rewardTexts = [.. Rewards.Select(static _ => new Label(Texts.Ink.Sized(22)).At(112, 28, 224, 48))];
    private readonly Button[] buttons;
    /// <summary>
    /// Placed on the sheet itself, at y = 116, 266 and 416, while the reward texts are placed
    /// within their rows.
    /// </summary>
    private readonly Label[] ruleTexts = [.. Rules.Select(static (_, i) => new Label(Texts.Ink.Wrapped).At(680, 116 + i * 150, 328, 104))];

    public TournamentDailyRewardInfoUI() : base(1056, 608)
    {
        // The with expression makes a changed copy, so the shared looks keep their own label
        // style.
        buttons = [.. Rewards.Select(static (reward, i) => new Button((i == Rewards.Length - 1 ? Looks.Gold : Looks.Blue) with { Label = Texts.Button.Sized(20) }).At(344, 16, 152, 68).Named(reward.Box))];
        Sheet.Add([Pieces.LightWell(24, 48, 544, 536), Pieces.LightWell(576, 48, 456, 536), rewards, rules]);
        for (var i = 0; i < Rewards.Length; i++)
        {
            // Rows start at 104, 218, 332 and 446. Each is 104 high, which leaves gaps of 10 and
            // ends at 550, within the well that reaches to 584.
            var row = new Picture(Pieces.Ui(i == Rewards.Length - 1 ? "row-light-own" : "row-light")).At(40, 104 + i * 114, 512, 104);
            row.Add([new Picture(AtlasControl.GetCommonIcon(Rewards[i].Box)).At(14, 10, 84, 84), rewardTexts[i], buttons[i]]);
            Sheet.Add(row);
        }

        // The icon of 52 is centred on the plate of 72 by the offset of 10.
        for (var i = 0; i < Rules.Length; i++)
            Sheet.Add([new Picture("ui", "icon-plate").At(596, 132 + i * 150, 72, 72), Pieces.Icon(Rules[i].Icon, 52).At(606, 142 + i * 150), ruleTexts[i]]);
    }

    public void Setup()
    {
        Begin(StringsHelper.GetMessage(Message.TournamentParticipateAndDailyReward));
        rewards.Text = StringsHelper.GetMessage(Message.TournamentRewards);
        rules.Text = StringsHelper.GetMessage(Message.TOurnamentRules);
        for (var i = 0; i < Rules.Length; i++)
            ruleTexts[i].Text = StringsHelper.GetMessage(Rules[i].Text, Rules[i].Numbers);
        for (var i = 0; i < Rewards.Length; i++)
        {
            // Declared inside the loop so that each handler keeps its own row; a handler that used
            // i would see its value after the loop. The choice by i is made at once, outside the
            // lambda.
            var (box, text) = Rewards[i];
            rewardTexts[i].Text = StringsHelper.GetMessage(text);
            buttons[i].Text = StringsHelper.GetMessage(Message.ViewDetails);
            OnClick(buttons[i], i == Rewards.Length - 1 ? TournamentControl.OpenSeasonRewards : () => RewardControl.ShowContents(StringsHelper.GetMessage(text), box));
        }
    }
}
