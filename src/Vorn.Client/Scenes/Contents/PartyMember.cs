/*
 * Draws one seat of a party as two layers: a faint figure that stays, and over it the player's row
 * with figure and name, hidden while the seat is free. The constructor builds both for the seat
 * number, and setting Nickname switches the upper layer.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A seat at the party's table. The leader has the first.</summary>
public sealed class PartyMember : Node
{
    private const float FullWidth = 264;
    private const float FullHeight = 184;

    private readonly Node playersGO;
    private readonly Picture figure;
    private readonly Label players = new Label(Texts.Value.Centred.Plain).At(20, 128, FullWidth - 40, 40);

    public PartyMember(int seat)
    {
        this.Sized(FullWidth, FullHeight);
        var isLeader = seat == 0;
        // Seat 0 uses the plain name, and the others count from 2: seat 1 gets person-2.
        var person = seat == 0 ? "person" : $"person-{seat + 1}";
        figure = Pieces.Icon(person, 88).At((FullWidth - 88) / 2, 26);
        playersGO = new Node { new Picture(Pieces.Ui(isLeader ? "row-selected" : "row")).Stretched(), figure }.Stretched().Hidden();
        if (isLeader)
            playersGO.Add(Pieces.Icon("crown", 56).At((FullWidth - 56) / 2, -12));
        playersGO.Add(new ColourBox(Colours.Well.WithAlpha(200), 10).At(16, 128, FullWidth - 32, 40));
        playersGO.Add(players);
        var absent = Pieces.Icon(person, 72).At((FullWidth - 72) / 2, 44);
        absent.Alpha = 0.25f;
        Add([new Picture(Pieces.Ui("panel-inner")).Stretched(), absent, playersGO]);
    }

    /// <summary>Null for a seat that is free.</summary>
    public string? Nickname
    {
        set
        {
            // Looks at Active before it is changed below, so the figure pops up when a free seat
            // is taken, but not when the name of a seated player is set again.
            if (value is not null && !playersGO.Active)
            {
                figure.Scale = new(0.6f);
                figure.Play(figure.ScaleTo(1, 0.3f, Ease.OutBack), unscaled: true);
            }

            playersGO.Active = value is not null;
            players.Text = value ?? "";
        }
    }
}
