/*
 * Passes the battle scene's calls on to the parts of the screen. Changes to a unit's presence,
 * status or health go both to the field's display and to the panel of its team, while levels,
 * gauges and floating texts go to the field's display alone. The speed buttons only send a
 * request; what they show changes when ActiveDoubleSpeed is called.
 */
using ClientDataContainer;
using GameContents.Battle.Effects;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What a fight needs to be read: both teams, a bar over each unit, numbers, and the speed.</summary>
public sealed class BattleHud : Node, IBattleHud
{
    private readonly FieldHud fieldHud;
    private readonly TeamPanel allies = new(isMirrored: false);
    private readonly TeamPanel enemies = new(isMirrored: true);
    private readonly Button doubleSpeedOn = new Button(Looks.RoundGold).Named("double speed on").Hidden();
    private readonly Button doubleSpeedOff = new Button(Looks.RoundBlue).Named("double speed off");

    public BattleHud(MainLayer mainLayer)
    {
        this.Stretched();
        fieldHud = new FieldHud(mainLayer);
        Add(
        [
            fieldHud,
            allies,
            enemies,
        ]);
        // Both buttons lie on the same spot and do the same; which one is visible tells the
        // current speed. At the start it is the off button, in line with IsDoubleSpeed being
        // false.
        foreach (var button in (Button[])[doubleSpeedOff, doubleSpeedOn])
        {
            Add(button.At(1200, 640, 64, 64));
            button.Add(Pieces.Icon("speed", 40).At(12, 9));
            // IsDoubleSpeed is read at the moment of the click, not when the handler is attached,
            // so each click asks for the opposite of the current speed.
            button.Clicked += () => ClientEventManager.Instance.AddRequestClientEvent(new RequestDoubleSpeedEvent { IsOn = !IsDoubleSpeed });
        }
    }

    public bool IsDoubleSpeed { get; private set; }

    public bool IsUIHide { get; set; }

    /// <summary>
    /// Changes the flag and both buttons together, so that one button is visible and the next click
    /// asks for the right speed.
    /// </summary>
    public void ActiveDoubleSpeed(bool isActive)
    {
        IsDoubleSpeed = isActive;
        doubleSpeedOn.Active = isActive;
        doubleSpeedOff.Active = !isActive;
    }

    public void AddUnit(UnitData unitData)
    {
        fieldHud.AddUnit(unitData);
        PanelOf(unitData).AddUnit(unitData);
    }

    /// <summary>
    /// The panel is chosen again from IsAlly, so the unit must still be on the side it had in
    /// AddUnit, or the other panel is asked to remove it.
    /// </summary>
    public void RemoveUnit(UnitData unitData)
    {
        fieldHud.RemoveUnit(unitData);
        PanelOf(unitData).RemoveUnit(unitData);
    }

    public void UpdateStatus(UnitData unitData)
    {
        fieldHud.UpdateStatus(unitData);
        PanelOf(unitData).Refresh(unitData);
    }

    /// <summary>
    /// The panel has no separate update for health and refreshes the unit as it does for a status
    /// change.
    /// </summary>
    public void UpdateHp(UnitData unitData)
    {
        fieldHud.UpdateHp(unitData);
        PanelOf(unitData).Refresh(unitData);
    }

    public void UpdateLevel(UnitData unitData) => fieldHud.UpdateLevel(unitData);

    public void UpdateActionGauges() => fieldHud.UpdateActionGauges();

    public void ShowCommonFloatingText(UnitData unitData, string text, float delay, SKColor color) => fieldHud.ShowCommonFloatingText(unitData, text, delay, color);

    public void ShowDamage(UnitData unitData, DamageSet damageSet, float delay) => fieldHud.ShowDamage(unitData, damageSet, delay);

    public void ShowHeal(UnitData unitData, int heal, float delay) => fieldHud.ShowHeal(unitData, heal, delay);

    public void ShowSkillName(UnitData unitData, string skillName, bool isActive, SkillCategoryType category, float delay) =>
        fieldHud.ShowSkillName(unitData, skillName, isActive, category, delay);

    private TeamPanel PanelOf(UnitData unitData) => unitData.Unit.IsAlly ? allies : enemies;
}
