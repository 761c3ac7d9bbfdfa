using System.Numerics;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>The battlefield: its scenery, where everybody stands on it, and the camera.</summary>
public sealed class MainLayer : Node
{
    /// <summary>Tells the battle scene which unit was tapped.</summary>
    public UnitDataRaycastDetector UnitDataRaycastDetector { get; } = new();

    /// <summary>Everything that stands or flies on the field.</summary>
    public FieldSpace VornLayer { get; } = new();

    public void MakeMap() => throw new NotImplementedException();

    public void MakeCharacters(List<UnitData> allyDatas, List<UnitData> enemyDatas) => throw new NotImplementedException();

    /// <summary>The caller gives the unit its place.</summary>
    public void MakeCharacter(UnitData unitData) => throw new NotImplementedException();

    public void InitializedFormation(List<UnitData> allyDatas, List<UnitData> enemyDatas) => throw new NotImplementedException();

    public TileFormationData? GetTileFormation(int index) => throw new NotImplementedException();

    /// <summary>The place of a slot on a cell.</summary>
    public Vector2 GetTileFormationToVector(int index, int targetOrder, bool isAlly) => throw new NotImplementedException();

    /// <summary>Brings all of them into view.</summary>
    public void SetFocusAction(List<UnitData> allyDatas, List<UnitData> enemyDatas, Action? endCallback) => throw new NotImplementedException();

    /// <summary>Darkens the battlefield for an ultimate skill; times in milliseconds.</summary>
    public void ShowUltimateEffect(int prepareTick, int freezeTick, int postTick) => throw new NotImplementedException();
}
