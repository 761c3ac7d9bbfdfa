using GameContents.Battle.Units;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>A glow that tells how strong a unit has become.</summary>
public sealed class CombatPowerHandler : Component
{
    public void Refresh(Unit unit) => throw new NotImplementedException();

    public void ShowAura() => throw new NotImplementedException();

    public void HideAura() => throw new NotImplementedException();

    public void DestroyCurrentPaticle() => throw new NotImplementedException();
}
