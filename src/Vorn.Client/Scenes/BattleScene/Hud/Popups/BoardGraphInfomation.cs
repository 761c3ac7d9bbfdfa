/*
 * Draws one unit's row: face, name, items and three bars for damage dealt, damage taken and
 * healing. The constructor lays everything out once from the UnitData it keeps, Refresh reads the
 * items again, and the three Set methods move the bars. The caller passes each value together with
 * the highest one to measure it by, so a row needs to know nothing of its neighbours.
 */
using System.Globalization;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>One fighter on the statistics board: what it wears and what it has done.</summary>
public sealed class BoardGraphInfomation : Node
{
    private const float ItemSize = 51;
    private const float ItemStep = 57;

    private static readonly SKPaint Edge = new() { Color = new SKColor(0xb9, 0x8d, 0x60), IsAntialias = true };
    private static readonly SKPaint Ground = new() { Color = new SKColor(0xf7, 0xe6, 0xc4), IsAntialias = true };
    private static readonly SKPaint EnemyGround = new() { Color = new SKColor(0xf7, 0xdc, 0xcb), IsAntialias = true };
    private static readonly SKColor EmptyPlace = new(0xe2, 0xc6, 0x98);

    private readonly SimpleItemIcon[] itemInventory = new SimpleItemIcon[Consts.MaxItemSlot];
    private readonly Graph damageDealt = new("gauge", "stat-physical-attack");
    private readonly Graph damageTaken = new("team", "damage-taken");
    private readonly Graph healingDone = new("player", "healing");

    public BoardGraphInfomation(UnitData unitData)
    {
        UnitData = unitData;
        this.Sized(572, 164);
        Add(
        [
            new FacePlate(unitData.IsPlayingCharacter ? Colours.Own : unitData.Unit.IsAlly ? Colours.Team : Colours.Enemy).At(12, 12, 76, 76),
            new Picture(unitData.GetCharacterFacePortrait()).At(18, 18, 64, 64),
            new Label(Texts.Ink.Centred.Plain, unitData.Unit.GetNicknameForUI()).At(6, 92, 88, 34),
            damageDealt.At(104, 66),
            damageTaken.At(104, 96),
            healingDone.At(104, 126),
        ]);
        // Each place gets its backing first and then the icon at the same spot. Places are 57
        // apart and 51 wide, which leaves a gap of 6: the third one starts at 104 + 2 * 57 = 218.
        for (var i = 0; i < itemInventory.Length; i++)
        {
            Add(new ColourBox(EmptyPlace, 10).At(104 + i * ItemStep, 10, ItemSize, ItemSize));
            Add(itemInventory[i] = new SimpleItemIcon(ItemSize).At(104 + i * ItemStep, 10));
        }
    }

    public UnitData UnitData { get; }

    public void Refresh()
    {
        var items = UnitData.Unit.ItemInfo.GetItemDatasInInventory();
        // Runs over the places, not the items, so a place whose item is gone is cleared, and items
        // beyond the last place are not shown.
        for (var i = 0; i < itemInventory.Length; i++)
        {
            if (i < items.Count)
                itemInventory[i].Refresh(items[i]);
            else
                itemInventory[i].Clear();
        }
    }

    public void SetDamageDealt(double damage, double most) => damageDealt.Show(damage, most);

    public void SetDamageTaken(double damage, double most) => damageTaken.Show(damage, most);

    /// <summary>
    /// The whole numbers widen to double on the way into Graph.Show, so the division there keeps
    /// its fraction.
    /// </summary>
    public void SetHealDone(int heal, int most) => healingDone.Show(heal, most);

    protected override void Draw(SKCanvas canvas)
    {
        // The ground is drawn over the edge and inset by 2.5, which leaves a rim of that width all
        // round. Its corner radius is smaller by the same 2.5, so the rim stays even at the
        // corners.
        canvas.DrawRoundRect(0, 0, Width, Height - 2.5f, 18, 18, Edge);
        canvas.DrawRoundRect(2.5f, 2.5f, Width - 5, Height - 7.5f, 15.5f, 15.5f, UnitData.Unit.IsAlly ? Ground : EnemyGround);
    }

    private sealed class Graph : Node
    {
        private readonly ProgressBar bar;
        private readonly Label text = new(Texts.Ink.Right);

        public Graph(string fill, string icon)
        {
            bar = Pieces.Bar(fill, 34, 4, 328, 20);
            Add([Pieces.Icon(icon, 28), bar, text.At(366, -1, 84, 30)]);
        }

        public void Show(double value, double most)
        {
            // Nothing done, or a highest value of zero, gives an empty bar and avoids a division
            // by zero. 250 out of 1000 gives 0.25.
            bar.Value = value > 0 && most > 0 ? (float)(value / most) : 0;
            // The invariant culture keeps the comma between thousands whatever the system's
            // language: 12345 becomes 12,345.
            text.Text = value.ToString("#,##0", CultureInfo.InvariantCulture);
        }
    }
}
