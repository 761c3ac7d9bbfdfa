using GameContents.Battle.Units;

namespace Vorn.Client.Scenes.BattleScene.Field;

public enum FacilityType { Trap, Max }

/// <summary>Shows the traps on the battlefield.</summary>
public sealed class FacilityManager : FieldObject
{
    public void SetMainLayer(MainLayer mainLayer) => throw new NotImplementedException();

    public void AddTrap(UnitData unitData, int trapId, Position trapPosition) => throw new NotImplementedException();

    /// <summary>The trap snaps.</summary>
    public void InvokeFacility(int facilityId, FacilityType facilityType) => throw new NotImplementedException();

    public void InvokeHitFacilityEffect(int facilityId, UnitData targetUnitData) => throw new NotImplementedException();

    public void InvokeRemoveFacility(int facilityId, FacilityType facilityType) => throw new NotImplementedException();

    public void RemoveTrap(int trapId) => throw new NotImplementedException();
}
