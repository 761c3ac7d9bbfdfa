/*
 * Keeps one bar for each unit and a pool of floating texts, both in screen coordinates. The public
 * Show methods choose a look and hand it to the private Show, which takes an idle FloatingText, or
 * makes one, and starts it at the unit's head. OnEveryFrame steps the busy texts, and Arrange
 * moves the bars. All of them find the head through HeadOf, so bars and texts follow both the unit
 * and the camera. The Update methods for a single unit do nothing if it has no bar.
 */
using System.Globalization;
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.Effects;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>What a fight needs to be read: a bar over each unit, and numbers and words that rise from them.</summary>
public sealed class FieldHud : Node
{
    private const float HighestBar = 118; // below the teams at the upper edge
    private const float Spread = 22;
    private const float WordsAbove = -54;
    private const float WordsWidth = 170;
    private const float WordsHeight = 30;

    private readonly MainLayer mainLayer;
    private readonly Dictionary<UnitData, UnitBar> bars = [];
    private readonly Node barLayer = new();
    /// <summary>
    /// An entry whose Unit is null is idle and gets reused; entries are never taken out.
    /// </summary>
    private readonly List<FloatingText> texts = [];
    private int shown;

    public FieldHud(MainLayer mainLayer)
    {
        this.mainLayer = mainLayer;
        IgnoresPointer = true;
        this.Stretched();
        Add(barLayer);
    }

    public void AddUnit(UnitData unitData)
    {
        if (bars.ContainsKey(unitData))
            return;

        // Own is the side of the playing unit; without a battle or such a unit, allies count as
        // own.
        var isOwnSide = unitData.Unit.IsAlly == (BattleManager.Instance.Battle?.GetPlayingUnit()?.IsAlly ?? true);
        var bar = new UnitBar(unitData, isOwnSide);
        bars.Add(unitData, bar);
        barLayer.Add(bar);
    }

    public void RemoveUnit(UnitData unitData)
    {
        if (bars.Remove(unitData, out var bar))
            bar.Destroy();
    }

    public void UpdateHp(UnitData unitData) => bars.GetValueOrDefault(unitData)?.UpdateHp();

    public void UpdateLevel(UnitData unitData) => bars.GetValueOrDefault(unitData)?.UpdateLevel();

    public void UpdateStatus(UnitData unitData) => bars.GetValueOrDefault(unitData)?.UpdateActionGauge();

    public void UpdateActionGauges()
    {
        foreach (var bar in bars.Values)
            bar.UpdateActionGauge();
    }

    /// <param name="delay">In seconds, as everywhere here.</param>
    public void ShowDamage(UnitData unitData, DamageSet damageSet, float delay)
    {
        var look = (damageSet.DamageType, damageSet.IsCritical) switch
        {
            (DamageType.Physical, false) => FloatingTextLook.Physical,
            (DamageType.Physical, true) => FloatingTextLook.CriticalPhysical,
            (DamageType.Magical, false) => FloatingTextLook.Magical,
            (DamageType.Magical, true) => FloatingTextLook.CriticalMagical,
            _ => null,
        };
        // Any other damage type shows no number and leaves the bar as it is.
        if (look is null)
            return;

        if (look.HasStar)
            mainLayer.VornLayer.Camera.Shake(0.6f);
        Show(unitData, damageSet.GetTotalDamage().ToString(CultureInfo.InvariantCulture), look, delay, Spread);
        UpdateHp(unitData);
    }

    public void ShowHeal(UnitData unitData, int heal, float delay)
    {
        Show(unitData, string.Create(CultureInfo.InvariantCulture, $"+{heal}"), FloatingTextLook.Heal, delay, Spread);
        UpdateHp(unitData);
    }

    /// <summary>
    /// A spread of 0 sends the text to the lines for words. The colour goes into a copy of the
    /// look, because Notice is shared.
    /// </summary>
    public void ShowCommonFloatingText(UnitData unitData, string text, float delay, SKColor color) =>
        Show(unitData, text, FloatingTextLook.Notice with { Style = FloatingTextLook.Notice.Style.Coloured(color) }, delay, 0);

    public void ShowSkillName(UnitData unitData, string skillName, bool isActive, SkillCategoryType category, float delay)
    {
        var colour = category == SkillCategoryType.Ultimate ? Colours.Gold : isActive ? Colours.Cream : Colours.Lilac;
        Show(unitData, skillName, FloatingTextLook.SkillName with { Style = FloatingTextLook.SkillName.Style.Coloured(colour) }, delay, 0);
    }

    private void Show(UnitData unitData, string text, FloatingTextLook look, float delay, float spread)
    {
        var free = texts.Find(static text => text.Unit is null);
        if (free is null)
        {
            free = new FloatingText();
            texts.Add(free);
            Add(free);
        }

        // Numbers one after the other to the left and to the right, so that quick hits don't cover each other.
        var side = shown++ % 3 - 1;
        free.SiblingIndex = Children.Count - 1;
        // FindFreeLine runs while this text still has no unit, so it doesn't dodge itself. For
        // numbers, side goes through -1, 0 and 1: 22 to the left, straight, 22 to the right, and
        // 34 below the head.
        free.Show(unitData, text, look, spread > 0 ? new Vector2(side * spread, 34) : new Vector2(0, FindFreeLine(HeadOf(unitData))), delay);
    }

    /// <summary>Words stand above the bars, and above the words of whoever stands beside.</summary>
    private float FindFreeLine(Vector2 head)
    {
        var line = WordsAbove;
        for (var i = 0; i < texts.Count; i++)
        {
            // Idle texts, and those not above their unit's head, are in nobody's way.
            if (texts[i] is not { Unit: { } other, Offset.Y: < 0 } text)
                continue;
            var place = HeadOf(other) + text.Offset;
            // If a word stands at -54 over the same head, the distance is 0, so the line becomes
            // -84 and the search starts again; now the distance is 30, not under 29, and -84 is
            // free. Each restart moves the line up by more than 1, so the search ends.
            if (MathF.Abs(place.X - head.X) < WordsWidth && MathF.Abs(place.Y - head.Y - line) < WordsHeight - 1)
                (line, i) = (place.Y - head.Y - WordsHeight, -1); // and now whether somebody else is there
        }

        return line;
    }

    /// <summary>After everybody has moved.</summary>
    protected override void Arrange()
    {
        foreach (var (unitData, bar) in bars)
        {
            // Only hides the bar, so it can come back; RemoveUnit is what drops it.
            bar.Active = !unitData.IsDead() && unitData.ObjectInScene.ActiveInTree;
            var head = HeadOf(unitData);
            // Screen Y grows downwards, so Max keeps a bar from rising above 118.
            bar.Position = new Vector2(MathF.Round(head.X - bar.Width / 2), MathF.Round(MathF.Max(HighestBar, head.Y - bar.Height - 8)));
        }
    }

    protected override void OnEveryFrame()
    {
        for (var i = 0; i < texts.Count; i++)
        {
            if (texts[i].Unit is { } unit)
                texts[i].Step(Game.Clocks.DeltaTime, HeadOf(unit));
        }
    }

    private Vector2 HeadOf(UnitData unitData) =>
        mainLayer.VornLayer.Camera.ToScreen(unitData.GetUnitHandler().GetCharacterStatusPosition().ScenePosition) + mainLayer.VornLayer.Camera.Offset;
}
