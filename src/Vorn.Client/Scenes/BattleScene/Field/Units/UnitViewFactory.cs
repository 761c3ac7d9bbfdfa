namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Puts the figures of units together from the data of their looks.</summary>
public static class UnitViewFactory
{
    /// <summary>None when there is no such figure.</summary>
    public static FieldObject? Make(string skeletonName) => throw new NotImplementedException();

    /// <summary>A figure that nobody sees and that takes every order.</summary>
    public static FieldObject MakeUnseen() => throw new NotImplementedException();
}
