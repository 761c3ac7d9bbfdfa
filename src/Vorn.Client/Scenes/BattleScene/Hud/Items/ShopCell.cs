/*
 * Paints the background of a shop slot and switches it between free and taken. In every frame it
 * looks whether its parent slot holds an icon and sets its pictures to match, so nobody has to
 * tell it when an offer comes or goes.
 */
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The ground of an offer. That of the team has a colour of its own.</summary>
public sealed class ShopCell : Node
{
    private static readonly SKPaint Edge = new() { Color = Colours.Outline, IsAntialias = true };
    private static readonly SKPaint Rim = new() { Color = new SKColor(0x58, 0xa9, 0xb8), IsAntialias = true };
    private static readonly SKPaint Ground = new() { Color = new SKColor(0x2f, 0x64, 0x79), IsAntialias = true };

    private readonly bool isOfTeam;
    private readonly Picture full;
    private readonly Picture empty;
    private readonly Picture symbol;

    public ShopCell(bool isOfTeam)
    {
        this.isOfTeam = isOfTeam;
        full = new Picture(Pieces.Ui("row")).Stretched();
        empty = new Picture(Pieces.Ui("panel-inner")).Stretched();
        symbol = Pieces.Icon(isOfTeam ? "friends" : "shop", 40).Centred(0, -2);
        symbol.Alpha = 0.28f;
        Add([empty, full, symbol]);
    }

    /// <summary>Whether somebody has something to sell here.</summary>
    private bool IsTaken => Parent is InventorySlot { } slot && slot.GetItemIcon() is not null;

    protected override void OnEveryFrame()
    {
        var isTaken = IsTaken;
        // A taken cell of the team shows neither picture, because Draw paints its ground.
        full.Active = isTaken && !isOfTeam;
        empty.Active = symbol.Active = !isTaken;
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (!isOfTeam || !IsTaken)
            return;

        // Painted from back to front. Rim and ground both end at Height - 5.5 (2.5 + Height - 8
        // and 5 + Height - 10.5), so the rim shows as a line of 2.5 along the top, while the edge
        // is 2.5 thick at the sides and 5.5 below.
        canvas.DrawRoundRect(0, 0, Width, Height, 16, 16, Edge);
        canvas.DrawRoundRect(2.5f, 2.5f, Width - 5, Height - 8, 13.5f, 13.5f, Rim);
        canvas.DrawRoundRect(2.5f, 5, Width - 5, Height - 10.5f, 12.5f, 12.5f, Ground);
    }
}
