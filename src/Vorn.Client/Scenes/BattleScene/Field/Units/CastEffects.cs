namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Effects at the caster, each switched by the name of a motion.</summary>
public sealed class CastEffects
{
    public void Clear() => throw new NotImplementedException();

    public void Set(string name, bool isOn) => throw new NotImplementedException();
}
