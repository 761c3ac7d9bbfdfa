/*
 * Shows one row for each number of arena wins that SocialControl.Achievements lists. The rows are
 * built once with the dialog; Setup hands each of them the same list of won achievements and the
 * win count so far, and each row picks out its own entry by the wins it needs.
 */
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What the player has won in the arena and when, or how far it is.</summary>
[View("Prefabs/Main/Set/AchievementsUI")]
public sealed class AchievementsUI : Dialog
{
    /// <summary>
    /// Rows are 80 high and 88 apart, which leaves a gap of 8: the first is at 52, the second at
    /// 140. The dialog's height is fixed, so a longer list of achievements needs a taller one.
    /// </summary>
    private readonly Line[] lines = [.. SocialControl.Achievements.Select(static (wins, i) => new Line(wins).At(24, 52 + i * 88))];

    public AchievementsUI() : base(640, 344) => Sheet.Add(lines);

    /// <param name="won">By the wins that each takes.</param>
    /// <param name="wins">So far.</param>
    public void Setup(List<(int Wins, DateTime Time)> won, int wins)
    {
        Begin(StringsHelper.GetMessage(Message.SetupAchievement));
        foreach (var line in lines)
            line.Setup(won, wins);
    }

    private sealed class Line : Node
    {
        /// <summary>
        /// Both the key that finds this row's entry in the won list and the goal shown in its
        /// progress.
        /// </summary>
        private readonly int needed;
        private readonly Picture trophy = Pieces.Icon("trophy", 56).At(14, 9);
        private readonly Label title = new Label(Texts.Ink.Sized(22)).At(84, 18, 336, 40);
        private readonly Label state = new Label(Texts.Ink.Right).At(424, 18, 152, 40);

        public Line(int needed)
        {
            this.needed = needed;
            Size = new(592, 80);
            Add([Pieces.LightRow(0, 0, 592, 80), trophy, title, state]);
        }

        public void Setup(List<(int Wins, DateTime Time)> won, int wins)
        {
            // Find gives a default tuple when nothing matches, so an unset time means not won yet.
            var time = won.Find(achievement => achievement.Wins == needed).Time;
            var isWon = time != default;
            trophy.IsGrey = !isWon;
            title.Text = StringsHelper.GetMessage(Message.WinArenaGames, needed);
            // Capped at the goal: 12 wins towards 10 read 10/10 as long as the list has no entry
            // for it.
            state.Text = isWon ? TimeControl.GetYMD(time.Ticks) : $"{Math.Min(wins, needed)}/{needed}";
            state.Style = state.Style with { Colour = isWon ? Colours.InkGood : Colours.InkHint };
        }
    }
}
