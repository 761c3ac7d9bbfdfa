/*
 * Lists the battle log and follows it as it grows. OnInitialized keeps the caller's own list, and
 * OnEveryFrame compares its length with index, the length at the last fill, so the rows are filled
 * again only when lines have come in. LogLine is the row, and gets its line and its number through
 * Show.
 */
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Every blow so far. New ones come in at the bottom while it is open.</summary>
public sealed class PopupBattleLog : PopupBase
{
    private const int TitleText = 10085;
    private const string HealMark = "<color=green>";

    private readonly ScrollList<LogLine> lines = new ScrollList<LogLine> { FadesInto = new SKColor(0xea, 0xd0, 0xa6) }.At(28, 50, 716, 536);
    private List<string> battleLog = [];
    private int index;

    protected override Node Build()
    {
        this.At(240, 64, 800, 624);
        return new Node
        {
            Pieces.Popup(0, 0, 800, 624),
            new Ribbon(400, -38) { Title = { Text = StringsHelper.GetMessage(TitleText) } },
            Pieces.LightWell(24, 44, 752, 548),
            lines,
            Pieces.ScrollBar(lines, 752, 56, 524),
        }.Stretched();
    }

    /// <param name="battleLog">The list itself, which goes on growing.</param>
    public void OnInitialized(List<string> battleLog)
    {
        this.battleLog = battleLog;
        ShowNewLines();
    }

    protected override void OnEveryFrame()
    {
        // Length is the only sign of change, so lines must be appended: one altered in place would
        // go unnoticed until the next arrives.
        if (battleLog.Count > index)
            ShowNewLines();
    }

    private void ShowNewLines()
    {
        index = battleLog.Count;
        lines.Fill(battleLog.Index(), static (row, line) => row.Show(line.Index, line.Item));
        // index is a count, so the last row is one less. An empty log has no row to scroll to.
        if (index > 0)
            lines.Show(index - 1);
    }

    public override void ReleaseResources()
    {
    }

    private sealed class LogLine : Node
    {
        private readonly ColourBox ground = new(new SKColor(0xf7, 0xe6, 0xc4), 10);
        private readonly Picture icon = new();
        private readonly Label text = new(Texts.Ink.Wrapped with { LineHeight = 1.15f });

        public LogLine()
        {
            this.Sized(704, 44);
            Add([ground.Stretched(), icon.At(14, 7, 30, 30), text.At(58, 0, 636, 44)]);
        }

        public void Show(int number, string line)
        {
            // A heal is known only by the tag at the very start of its line.
            var isHeal = line.StartsWith(HealMark, StringComparison.Ordinal);
            // Rows 0, 2, 4 and so on have a ground. It is set either way, so a row given another
            // line does not keep its old look.
            ground.Active = number % 2 == 0;
            icon.Sprite = Pieces.Ui(isHeal ? "icon-healing" : "icon-stat-physical-attack");
            text.Text = isHeal ? line.Replace(HealMark, "<color=#2d7a33ff>", StringComparison.Ordinal) : line;
        }
    }
}
