using GameContents.Battle.Units;

namespace GameContents.Battle.AI;

internal static class UnitExtensions
{
    /// <summary>Alive, visible and not charmed by the enemy.</summary>
    public static bool IsFightingForOwnSide(this Unit unit) => !unit.IsDead() && unit.IsTargetable() && !unit.IsFascinated();
}
