using GameContents.Battle.Units;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Everybody who is seen in this battle, both sides in the battle's order.</summary>
public sealed class BattleUnits
{
    public List<UnitData> Allies { get; } = [];

    public List<UnitData> Enemies { get; } = [];

    public IEnumerable<UnitData> All => Allies.Concat(Enemies);

    public List<UnitData> SideOf(Unit unit) => unit.IsAlly ? Allies : Enemies;

    /// <summary>None for who fights in another battle of the round.</summary>
    public UnitData? GetUnitData(Unit? unit) =>
        unit is null ? null : Allies.Find(unitData => unitData.IsMe(unit)) ?? Enemies.Find(unitData => unitData.IsMe(unit));

    /// <summary>The side with which the unit stands at the moment.</summary>
    public static bool IsAlly(UnitData unitData) => unitData.Unit.IsAlly != unitData.StandsWithOthers;
}
