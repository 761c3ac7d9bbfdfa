/*
 * Shows the gold of one hero beside a coin. SetPlayingCharacter only stores whose gold it is; the
 * number follows at the next Refresh, which does nothing until a hero has been set.
 */
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What a hero can spend.</summary>
public sealed class GoldPanel : Node
{
    private readonly NumberLabel goldText = new(Texts.Value.Sized(28).Coloured(Colours.Gold).Right);
    private UnitData? unitData;

    public GoldPanel()
    {
        this.Sized(200, 68);
        Add([Pieces.Well(0, 0, 200, 68), Pieces.Icon("coin", 52).At(6, 6), goldText.At(66, 4, 118, 56)]);
    }

    public void SetPlayingCharacter(UnitData unitData) => this.unitData = unitData;

    public void Refresh()
    {
        if (unitData is not null)
            goldText.RunTo(unitData.Unit.ItemInfo.GetGold());
    }
}
