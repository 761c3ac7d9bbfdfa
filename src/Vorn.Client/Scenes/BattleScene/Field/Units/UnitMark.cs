namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>A mark on the ground under a unit.</summary>
public sealed class UnitMark : FieldObject
{
    /// <summary>From the start of its motion.</summary>
    public void Restart() => throw new NotImplementedException();
}
