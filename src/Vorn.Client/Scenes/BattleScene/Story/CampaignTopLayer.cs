/*
 * Shows a strip at the top of the battle with a row of hearts and an icon for each special trade
 * of the stage. Initialization reads the running battle, builds the icons and their description
 * rows, sizes everything to the number of trades and makes the strip visible. Afterwards
 * RefreshLifes copies the count of lives from the game, while ShowNoLifes overrides it with zero.
 * Clicking an icon opens or closes the description panel below the strip.
 */
using ClientDataContainer;
using GameContents.Battle;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Lives, and the trades that are in force.</summary>
public sealed class CampaignTopLayer : Node
{
    /// <summary>
    /// Ordered from left to right, 40 apart, which is a heart's own width; ShowLifes relies on this
    /// order.
    /// </summary>
    private readonly CampaignLife[] lifes = [.. Enumerable.Range(0, Consts.MaxStoryLife).Select(static i => new CampaignLife().At(10 + i * 40, 8))];
    /// <summary>
    /// The start is fixed: three hearts end at 130, but a fourth would reach 170 and overlap the
    /// first icon.
    /// </summary>
    private readonly Row gridBuffIcon = new Row(8).At(144, 8);
    private readonly Column verticalBuffIconAndDesc = new Column(4).At(12, 8);
    private readonly Picture details = Pieces.Strip(0, 62, 340, 0);
    private readonly Picture strip = Pieces.Strip(0, 0, 0, 56);

    public CampaignTopLayer()
    {
        this.Sized(0, 56);
        Add(strip);
        Add(lifes);
        Add(gridBuffIcon);
        Add(details.Hidden());
        details.Add(verticalBuffIconAndDesc);
    }

    private static GameManager CurrentGame => BattleManager.Instance.GameManager!;

    public void Initialization()
    {
        RefreshLifes();
        var trades = BattleManager.Instance.Battle!.GetStageSpecialTradesTemplates();
        // Appends to both lists without clearing them, so this is meant to run once per instance.
        trades.ForEach(AddSpecialTradeBuff);
        // Each icon takes 40 plus a gap of 8. Two trades give 248: the last icon ends at 232,
        // leaving 16 at the right.
        var width = trades.Count == 0 ? 140 : 152 + trades.Count * 48;
        this.At((Game.SurfaceWidth - width) / 2, 74, width, 56);
        strip.Sized(width, 56);
        // A row is 36 high with a gap of 4. Two trades give 96: 8 above, 76 of rows, 12 below.
        details.Sized(340, 16 + trades.Count * 40);
        // Relative to the strip, so it turns negative when the strip is narrower than the panel: a
        // width of 248 gives -46, which keeps both centred.
        details.X = (width - 340) / 2;
        Active = true;
    }

    public void RefreshLifes() => ShowLifes(CurrentGame.GetCurrentLifes());

    /// <summary>The game never takes the last one. Who has lost it is revived with it, or loses the stage.</summary>
    public void ShowNoLifes() => ShowLifes(0);

    private void ShowLifes(int left)
    {
        // Hearts go out from the right: with 2 left, indexes 0 and 1 stay alive. Zero darkens them
        // all.
        for (var i = 0; i < lifes.Length; i++)
            lifes[i].SetDead(i >= left);
    }

    private void AddSpecialTradeBuff(StageSpecialTradesTemplate template)
    {
        var icon = new Picture(GetBuffIcon(template.Type)).Sized(40, 40);
        // Every icon toggles the same panel, which lists all trades and not just the one clicked.
        icon.Pointer.Clicked = _ => details.Active = !details.Active;
        gridBuffIcon.Add(icon);

        var (name, amount) = StringsHelper.GetStageSpecialTradesBuffStrings(template);
        // Worked out once, when the row is built; the text doesn't count down by itself.
        var left = StringsHelper.GetMessage(StringsHelper.Message.RoundsLeft, CurrentGame.GetLeftRoundSpecialTradeData(template));
        var text = amount.Length == 0 ? name + left : $"{name} {amount}{left}";
        verticalBuffIconAndDesc.Add(new Node { new Picture(GetBuffIcon(template.Type)).Sized(34, 34), new Label(Texts.Body, text).At(44, 2, 270, 32) }.Sized(316, 36));
    }

    private static Sprite? GetBuffIcon(SpecialTradeType type) => AtlasControl.GetContinuousState(type switch
    {
        SpecialTradeType.ThreeRoundRefreshPriceFree => "ShopFree",
        SpecialTradeType.ThreeRoundDiscount => "Discount",
        SpecialTradeType.ThreeRoundAdditionalGold => "Gold",
        SpecialTradeType.ThreeRoundDropBy2Level => "DropPercent",
        SpecialTradeType.ThreeRoundPhysicalAttackUp => "PhysicalAttack",
        SpecialTradeType.ThreeRoundMagicalAttackUp => "MagicalAttack",
        SpecialTradeType.ThreeRoundHpUp => "HP",
        SpecialTradeType.ThreeRoundPhysicalDefenceUp => "PhysicalDefence",
        SpecialTradeType.ThreeRoundMagicalDefenceUp => "MagicalDefence",
        SpecialTradeType.ThreeRoundHighCoolFirst => "HighCoolFirst",
        SpecialTradeType.ThreeRoundSpeedUp => "Speed",
        SpecialTradeType.ThreeRoundEffectResistanceUp => "EffectResistance",
        SpecialTradeType.ThreeRoundEffectAccuracyUp => "EffectAccuracy",
        SpecialTradeType.ThreeRoundExpIncrease => "EXP",
        _ => "",
    });
}
