/*
 * Draws a unit's life, action gauge and level as pictures laid over one another. The constructor
 * fills them once; after that UpdateHp, UpdateActionGauge and UpdateLevel have to be called for a
 * change to be seen. OnEveryFrame moves only the pale bar of lost life, which follows the life bar
 * down.
 */
using System.Globalization;
using GameContents.Battle.Units;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Life, action gauge and level over a unit's head.</summary>
public sealed class UnitBar : Node
{
    public const float FullWidth = BarWidth + 20;
    public const float FullHeight = 30;

    private const float BarWidth = 92;
    private const float LossPerSecond = 0.7f;

    private static readonly SKColor Loss = new(0xff, 0xf3, 0xdc);

    private readonly UnitData unitData;
    private readonly Picture lost = new(Pieces.Ui("bar-fill-gauge")) { Tint = Loss };
    private readonly Picture life;
    private readonly Picture gauge = new(Pieces.Ui("bar-fill-gauge"));
    private readonly Label level = new(Texts.Button with { Size = 18, SmallestSize = 14 });

    public UnitBar(UnitData unitData, bool isOwnSide)
    {
        this.unitData = unitData;
        // The playing character's own colour goes before that of its side.
        life = new Picture(Pieces.Ui(unitData.IsPlayingCharacter ? "bar-fill-player" : isOwnSide ? "bar-fill-team" : "bar-fill-enemy"));
        this.Sized(FullWidth, FullHeight);
        Add(
        [
            new Picture(Pieces.Ui("bar-track")).At(16, 14, BarWidth, 15),
            gauge.At(19, 19, BarWidth - 6, 7),
            new Picture(Pieces.Ui("bar-track")).At(12, 0, BarWidth + 4, 20),
            lost.At(15, 3, BarWidth - 2, 14),
            life.At(15, 3, BarWidth - 2, 14),
            new Picture(Pieces.Ui("level")).At(-2, -4, 28, 28),
            level.At(-2, -4, 28, 27),
        ]);
        UpdateHp();
        UpdateActionGauge();
        UpdateLevel();
        // Only after UpdateHp: a unit that starts with 40% life would otherwise show a loss it
        // never had.
        lost.FillAmount = life.FillAmount;
    }

    private Unit Unit => unitData.Unit;

    public void UpdateHp() => life.FillAmount = Share(Unit.GetCurrentHp(), Unit.GetMaxHp());

    /// <summary>Whoever has just acted shows a full gauge until its turn is over.</summary>
    public void UpdateActionGauge() =>
        gauge.FillAmount = Unit.IsPreviousTurnTakenUnit() ? 1 : Share(Unit.GetCurrentActionGauge(), Unit.GetMaxActionGauge());

    public void UpdateLevel() => level.Text = Unit.GetLevel().ToString(CultureInfo.InvariantCulture);

    /// <summary>What was lost goes on glowing for a moment.</summary>
    protected override void OnEveryFrame()
    {
        // Falling from 1 to 0.3 takes a second. The life bar is the lower limit, so healing lifts
        // this one at once.
        var next = lost.FillAmount - LossPerSecond * Game.Clocks.DeltaTime;
        lost.FillAmount = MathF.Max(life.FillAmount, next);
    }

    /// <summary>
    /// 30 of 120 gives 0.25. A maximum of 0 gives an empty bar instead of a division by zero, and
    /// values beyond the maximum stop at 1.
    /// </summary>
    private static float Share(double value, double most) => most > 0 ? (float)Math.Clamp(value / most, 0, 1) : 0;
}
