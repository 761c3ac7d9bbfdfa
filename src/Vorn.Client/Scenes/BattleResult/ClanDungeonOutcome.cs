/*
 * Shows the outcome of a clan dungeon battle in a single window, built entirely in the
 * constructor. At the top are the floor and a ribbon for success or defeat, then three lines with
 * times, two of them with points, and at the bottom the total. An unearned result gets a notice in
 * place of the total.
 */
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>How the stage went, and what the clan gets for it.</summary>
internal sealed class ClanDungeonOutcome : Node
{
    private const float FullWidth = 616;

    public ClanDungeonOutcome(float x, ClanDungeonResult result)
    {
        this.At(x, 88, FullWidth, 516);
        Add(Pieces.Window(0, 0, FullWidth, 516));
        if (result.IsWin)
        {
            // Clips the glow, which would otherwise spill over the window's frame. Its x of 616 /
            // 2 - 14 = 294 is the middle of this node, which is 588 wide.
            var inside = new Node { Clips = true }.At(14, 14, FullWidth - 28, 202);
            inside.Add(new Radiance(FullWidth / 2 - 14, 126, 290) { Alpha = 0.6f });
            Add(inside);
        }

        // A defeat has two texts: one if the battle time is 0, the other if some time was left or
        // spent, that is, for any other value.
        var outcome = result.IsWin ? Message.BattleResultClanDungeanSuccess
            : BattleResultControl.BattleTime == 0 ? Message.BattleResultClanDungeanFailed : Message.BattleResultClanDungeanDie;
        Add([
            new Label(Texts.Outlined.Centred.Sized(26), StringsHelper.GetMessage(Message.BattleResultClanDungeonFloor, result.Floor)).At(60, 32, FullWidth - 120, 44),
            new Picture(Pieces.Ui(result.IsWin ? "ribbon-gold" : "ribbon-rose")).At(96, 88, 424, 104),
            new Label(Texts.Outlined.Centred.Sized(44), StringsHelper.GetMessage(outcome)).At(150, 90, 316, 84), Pieces.Well(28, 220, 560, 176),
        ]);
        // The goal brings no points, so null leaves its last column empty. A value of 0 would
        // still be printed.
        AddLine(0, Message.BattleResultClanDungeonChallengeGoal, result.GoalTime, null);
        AddLine(1, Message.BattleResultClanDungeonBattleTime, result.BattleTime, result.BattlePoints);
        AddLine(2, Message.BattleResultClanDungeonRemainTime, result.RemainTime, result.TimePoints);

        // Ends the constructor early. The three lines above have been added by then and remain
        // visible.
        if (BattleResultControl.IsUnearned)
        {
            Add(new Label(Texts.Body.Centred.Coloured(Colours.Gold), StringsHelper.GetMessage(Message.LeftGameUnearned)).At(38, 424, 540, 56));
            return;
        }

        var points = new NumberLabel(Texts.Outlined.Right.Sized(44).Coloured(Colours.Gold)).At(300, 412, 272, 72);
        points.Show(result.ResultPoints);
        Add([new Label(Texts.Outlined.Sized(30), StringsHelper.GetMessage(Message.BattleResultClanDungeonResult)).At(52, 416, 240, 64), points]);
    }

    /// <param name="points">Null for a line that brings none.</param>
    private void AddLine(int index, Message name, int seconds, int? points)
    {
        // The lines start at y 230, 282 and 334. The last ends at 384, still inside the well,
        // which reaches down to 396. Even lines get a darker box behind them, so that neighbours
        // can be told apart.
        var line = new Node().At(38, 230 + index * 52, 540, 50);
        if (index % 2 == 0)
            line.Add(new ColourBox(Colours.Plum, 10).Stretched());
        line.Add([
            Pieces.Icon("clock", 32).At(14, 9), new Label(Texts.Value.Coloured(Colours.Lilac), StringsHelper.GetMessage(name)).At(58, 0, 190, 50),
            new Label(Texts.Value.Centred, TimeControl.GetHMS(seconds)).At(248, 0, 120, 50),
            new Label(Texts.Value.Right.Coloured(Colours.Good), points is { } gained ? MainControl.ParseProperty(gained) : "").At(380, 0, 142, 50),
        ]);
        Add(line);
    }
}
