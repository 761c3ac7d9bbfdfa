/*
 * Shows one player's row: portrait, name, rank, trophies, equipment and three statistics. The
 * constructor puts everything in place but leaves the numbers at zero; the bars and numbers move
 * when ShowDeeds is called, which BattleResultTeam does once the row has slid in. Each Statistic
 * keeps its value and the largest one to compare with until then.
 */
using System.Globalization;
using ClientDataContainer;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Vorn.Client.Network;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>What one player did in the game, and wore at its end.</summary>
internal sealed class BattleResultUIItem : Node
{
    private const int RanksWithIcon = 3;
    private const int ItemColumns = 4;
    private const float ItemSize = 43;
    private const float ItemGap = 8; // the marks of its sets stick out of a small item

    private readonly Statistic damageDealt;
    private readonly Statistic damageTaken;
    private readonly Statistic healingDone;

    public BattleResultUIItem(BattleAssetData data, int rank, bool isBlue)
    {
        this.Sized(580, 132);
        // The own row is found by comparing names, and differs in its background and in the colour
        // of the name.
        var isOwn = data.Name == NetworkClientModule.Instance.GetNicknameInCurrentGameSession();
        damageDealt = new Statistic(14, "stat-physical-attack", "enemy", data.DamageDealt, BattleAssetData.GetTopDamageDealt());
        damageTaken = new Statistic(48, "stat-physical-defence", "team", data.DamageTaken, BattleAssetData.GetTopDamageTaken());
        healingDone = new Statistic(82, "stat-health", "player", data.HealingDone, BattleAssetData.GetTopHealingDone());
        Add([
            new Picture(Pieces.Ui(isOwn ? "row-selected" : "row")).Stretched(),
            new HeroPortrait(14, 18, 92, 92) { Colour = isBlue ? Colours.Team : Colours.Enemy, Sprite = data.Portrait },
            new Label(Texts.Outlined.Plain.Sized(20).Coloured(isOwn ? Colours.Gold : Colours.Cream), Unit.GetNicknameForUI(data.Name)).At(114, 12, 90, 36),
            Pieces.Icon("trophy", 28).At(134, 70), new Label(Texts.Value.Coloured(Colours.Lilac).Sized(20), MainControl.ParseProperty(data.TrophyPoint)).At(164, 66, 50, 34),
            MakeItems(data), damageDealt, damageTaken, healingDone,
        ]);
        // Ranks 1 to 3 have icons of their own, found by appending the number to the prefix. From
        // 4 on they share one icon, and the number is written over it below.
        Add(new Picture(AtlasControl.GetCommonIcon(AtlasControl.RANK_ICON + (rank <= RanksWithIcon ? rank.ToString(CultureInfo.InvariantCulture) : AtlasControl.ETC))).At(82, 64, 52, 52));
        if (rank > RanksWithIcon && !data.IsNpc) // what heroes summon has no place of its own
            Add(new Label(Texts.Outlined.Centred.Sized(20), rank.ToString(CultureInfo.InvariantCulture)).At(82, 68, 52, 28));
    }

    private static Grid MakeItems(BattleAssetData data)
    {
        // Four items of 43 with gaps of 8 take 196, so the grid ends at x 413, just before the
        // statistics at 422.
        var items = new Grid(ItemColumns, ItemGap).At(217, 16);
        foreach (var item in data.EquipList)
        {
            var template = TemplateContainer<ItemsTemplate>.Find(item.TID);
            // An item without a valid template is logged and left out. The next one takes its
            // cell, so no hole appears in the grid.
            if (template.IsInvalid())
            {
                Log.Trace($"[BattleResultUIItem] SetInventoryItems() not found item : {item.TID}");
                continue;
            }

            var picture = new ItemPicture(ItemSize) { ShowsRace = true, ShowsMaterial = true };
            picture.Show(template);
            items.Add(picture);
        }

        return items;
    }

    /// <summary>The bars and numbers grow.</summary>
    public void ShowDeeds()
    {
        damageDealt.Run();
        damageTaken.Run();
        healingDone.Run();
    }

    private sealed class Statistic : Node
    {
        private readonly ProgressBar bar;
        private readonly NumberLabel number = new NumberLabel(Texts.Value.Right.Sized(20) with { SmallestSize = 14 }).At(88, -4, 62, 36);
        /// <summary>
        /// Both are kept as double until Run, so that the share for the bar is worked out before
        /// anything is rounded.
        /// </summary>
        private readonly double value;
        private readonly double largest;

        public Statistic(float y, string icon, string fill, double value, double largest)
        {
            this.At(422, y, 152, 28);
            (this.value, this.largest) = (value, largest);
            bar = Pieces.Bar(fill, 32, 4, 54, 20);
            number.Show(0);
            Add([Pieces.Icon(icon, 28), bar, number]);
        }

        public void Run()
        {
            // If nobody achieved anything, largest is 0 and the bar stays empty; dividing 0 by 0
            // would give NaN. Otherwise 150 out of 600 fills a quarter.
            bar.Value = largest > 0 ? (float)(value / largest) : 0;
            // Rounded rather than cut off, so 12.6 counts up to 13. Exact halves go to the even
            // neighbour, as Math.Round does by default.
            number.RunTo((int)Math.Round(value));
        }
    }
}
