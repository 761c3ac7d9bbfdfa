using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Between two rounds the player picks the column to start on.</summary>
public sealed class ChoiceStartPoint : Node
{
    public void AddUnit(UnitData unitData) => throw new NotImplementedException();

    public void Show(bool isPvpRound) => throw new NotImplementedException();

    public bool IsInitialize() => throw new NotImplementedException();

    /// <summary>A change that has been accepted.</summary>
    public void ChangeInitX(string nickname, int changedX) => throw new NotImplementedException();
}
