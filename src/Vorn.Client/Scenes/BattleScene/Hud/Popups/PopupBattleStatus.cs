/*
 * Compares the units of both sides in two scrolling columns. AddUnit puts in a row for a unit,
 * OnInitialized fills in the figures at once, and OnEveryFrame then has UpdateBoard renew them
 * about once a second. Each row is held twice, in a Column for display and in a list for the
 * figures, and UpdateGraph works through one such list at a time.
 */
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What everybody has dealt, taken and healed so far. Each side is measured by its own best.</summary>
public sealed class PopupBattleStatus : PopupBase
{
    private const int TitleText = 10084;
    private const double RefreshSeconds = 1;

    private readonly ScrollArea leftCharacterInfoSlots = new();
    private readonly ScrollArea rightCharacterInfoSlots = new();
    private readonly Column left = new(12);
    private readonly Column right = new(12);
    private readonly Button closeButton = new Button(Looks.Close).Named("close");
    private readonly List<BoardGraphInfomation> allies = [];
    private readonly List<BoardGraphInfomation> enemies = [];
    /// <summary>
    /// So far back that the first check in OnEveryFrame passes whatever the clock says.
    /// </summary>
    private double previousTime = double.MinValue;

    protected override Node Build()
    {
        this.At(32, 64, 1216, 624);
        On(closeButton, SoundManager.WithClickLevel2(() => UIManager.ClosePopup(this)));
        leftCharacterInfoSlots.Add(left);
        rightCharacterInfoSlots.Add(right);
        return new Node
        {
            Pieces.Popup(0, 0, 1216, 624),
            new Ribbon(608, -38) { Title = { Text = StringsHelper.GetMessage(TitleText) } },
            new ColourBox(Colours.Team, 6).At(24, 44, 572, 12),
            new ColourBox(Colours.Enemy, 6).At(620, 44, 572, 12),
            leftCharacterInfoSlots.At(24, 64, 572, 528),
            rightCharacterInfoSlots.At(620, 64, 572, 528),
            closeButton.At(1168, -20),
        }.Stretched();
    }

    public void AddUnit(UnitData unitData)
    {
        // The side is settled here, when the unit is added. List and column must get the same row,
        // or it would be shown without ever being updated.
        var row = new BoardGraphInfomation(unitData);
        (unitData.Unit.IsAlly ? allies : enemies).Add(row);
        (unitData.Unit.IsAlly ? left : right).Add(row);
    }

    public void OnInitialized() => UpdateBoard();

    protected override void OnEveryFrame()
    {
        if (Game.Clocks.UnscaledTime - previousTime >= RefreshSeconds)
            UpdateBoard();
    }

    private void UpdateBoard()
    {
        // Set on each update, so the one from OnInitialized also puts off the next by a full
        // second.
        previousTime = Game.Clocks.UnscaledTime;
        UpdateGraph(allies);
        UpdateGraph(enemies);
    }

    private static void UpdateGraph(List<BoardGraphInfomation> side)
    {
        // Max throws on an empty sequence of numbers, so a side without units has to leave here.
        if (side.Count == 0)
            return;

        // The highest totals are needed before any bar can be set. If two allies have dealt 400
        // and 1000, their bars stand at 0.4 and 1, whatever the enemies have dealt.
        var mostDealt = side.Max(static row => row.UnitData.GetTotalDamageDealt());
        var mostTaken = side.Max(static row => row.UnitData.GetTotalDamageTaken());
        var mostHealed = side.Max(static row => row.UnitData.GetTotalHealDone());
        foreach (var row in side)
        {
            row.Refresh();
            row.SetDamageDealt(row.UnitData.GetTotalDamageDealt(), mostDealt);
            row.SetDamageTaken(row.UnitData.GetTotalDamageTaken(), mostTaken);
            row.SetHealDone(row.UnitData.GetTotalHealDone(), mostHealed);
        }
    }

    public override void ReleaseResources()
    {
    }
}
