using GameContents.Battle.Units;
using Vorn.Client.Scenes.BattleScene.Field.Effects;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>One strength of the aura.</summary>
/// <param name="CombatPower">From which on it is shown.</param>
/// <param name="Effect">None for a unit that is not yet worth a glow.</param>
public sealed record CombatPowerPrefab(int CombatPower, string Effect);

/// <summary>A glow that tells how strong a unit has become.</summary>
public sealed class CombatPowerHandler(FieldObject combatPowerAuraTransform, IReadOnlyList<CombatPowerPrefab> combatPowerList, Func<string, SpineEffectHandler> make) : Component
{
    private int previousIndex;
    private SpineEffectHandler? currentPaticleSystem;

    public void Refresh(Unit unit)
    {
        var power = unit.GetCurrentTotalPower();
        var index = 0;
        while (index + 1 < combatPowerList.Count && power >= combatPowerList[index + 1].CombatPower)
            index++;
        if (index == previousIndex)
            return;

        previousIndex = index;
        DestroyCurrentPaticle();
        if (combatPowerList[index].Effect.Length == 0)
            return;

        currentPaticleSystem = make(combatPowerList[index].Effect);
        combatPowerAuraTransform.Add(currentPaticleSystem);
        currentPaticleSystem.InvokeEffect();
    }

    public void ShowAura() => combatPowerAuraTransform.Active = true;

    public void HideAura() => combatPowerAuraTransform.Active = false;

    public void DestroyCurrentPaticle()
    {
        currentPaticleSystem?.Destroy();
        currentPaticleSystem = null;
    }
}
