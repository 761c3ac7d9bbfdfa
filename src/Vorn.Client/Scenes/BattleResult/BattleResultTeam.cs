/*
 * Lays out one window with three headings and a scrolling list, and makes a BattleResultUIItem for
 * each player in the order given. Rows start transparent and shifted, then glide in one after the
 * other, and each calls its ShowDeeds when it has arrived.
 */
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A window with the players of one side, best first.</summary>
internal sealed class BattleResultTeam : Node
{
    public const float FullWidth = 616;

    private const float FullHeight = 516;
    private const float RowDelay = 0.03f;
    private const float Slide = 40;

    public BattleResultTeam(float x, IEnumerable<(BattleAssetData Data, int Rank)> players, bool isBlue, Node? banner = null)
    {
        this.At(x, 88, FullWidth, FullHeight);
        var rows = new ScrollArea { FadesInto = Colours.Plum }.At(18, 66, 580, 430);
        Add([
            Pieces.Window(0, 0, FullWidth, FullHeight), MakeHeading(Message.UserInformation, 106), MakeHeading(Message.Item, 332), MakeHeading(Message.BattleGraph, 514), rows,
        ]);
        if (banner is not null)
            Add(banner);

        foreach (var (index, (data, rank)) in players.Index())
        {
            // The index sets the place and the delay, while the rank is merely displayed. The
            // third row lies at y 284 and waits 0.26 seconds. Rows are 132 high, which leaves 10
            // between them.
            var row = new BattleResultUIItem(data, rank, isBlue) { Alpha = 0 }.At(isBlue ? -Slide : Slide, index * 142);
            rows.Add(row);
            row.Play(
                Clip.Sequence(Clip.Wait(0.2f + index * RowDelay), Clip.Together(row.FadeTo(1, 0.2f), row.MoveTo(0, row.Y, 0.2f)), Clip.Call(row.ShowDeeds)), unscaled: true);
        }
    }

    /// <param name="middle">Of the column.</param>
    private static Label MakeHeading(Message text, float middle) =>
        new Label(Texts.Value.Centred.Coloured(Colours.Lilac), StringsHelper.GetMessage(text)).At(middle - 90, 24, 180, 38);
}
