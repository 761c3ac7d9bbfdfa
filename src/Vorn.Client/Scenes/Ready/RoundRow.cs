/*
 * Lays out the rounds of a stage as icons, in one line or two, with arrows between neighbours.
 * Show takes the kinds from PopupRoundMapInfo and replaces whatever the row held; SetCurrentRound
 * only restyles the icons that Show has kept.
 */
using ClientDataContainer;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>All rounds of a stage, evenly spread.</summary>
/// <param name="iconSize">The last one is a little larger.</param>
/// <param name="mostInLine">More are spread over two lines.</param>
public sealed class RoundRow(float iconSize, int mostInLine = int.MaxValue) : Node
{
    private const float LastScale = 1.14f;

    private readonly List<RoundInfoData> rounds = [];

    public void Show(StagesTemplate stage)
    {
        foreach (var old in Children.ToArray())
            old.Destroy();
        rounds.Clear();
        var kinds = PopupRoundMapInfo.GetRounds(stage).ToList();
        var lines = kinds.Count > mostInLine ? 2 : 1;
        // Rounded up, so that the first line takes the odd one: seven rounds with at most five in
        // a line give lines of four and three.
        var inLine = (kinds.Count + lines - 1) / lines;
        var (step, height) = (Width / inLine, Height / lines);
        foreach (var (round, kind) in kinds.Index())
        {
            var icon = new RoundInfoData();
            icon.SetIcon(kind);
            icon.Scale = new(Math.Min(iconSize, step * 0.8f) / RoundInfoData.IconSize * (round == kinds.Count - 1 ? LastScale : 1));
            rounds.Add(icon);
            var (line, place) = Math.DivRem(round, inLine);
            var middle = (line + 0.5f) * height;
            Add(icon.At((place + 0.5f) * step - icon.Width / 2, middle - icon.Height / 2));
            // Tested by place and not by round, so the second line doesn't begin with an arrow.
            if (place > 0)
                Add(new Picture(Pieces.Ui("arrow-step")).At(place * step - 8, middle - 12, 16, 24));
        }
    }

    /// <summary>Those before it are done.</summary>
    public void SetCurrentRound(int round)
    {
        foreach (var (index, icon) in rounds.Index())
        {
            icon.SetCurrentRound(index == round);
            icon.SetDone(index < round);
        }
    }
}
