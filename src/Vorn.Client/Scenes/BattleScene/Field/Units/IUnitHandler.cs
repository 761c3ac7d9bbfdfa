using ClientDataContainer;
using GameContents.Battle.Units;
using Vorn.Client.Scenes.BattleScene.Field.Effects;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>What the battle scene can ask of a unit's figure.</summary>
public interface IUnitHandler
{
    /// <summary>A hidden unit is half transparent.</summary>
    void Hide(bool isActive);

    void SetUnit(Unit unit);

    Unit? GetUnit();

    void SetActiveTurn(bool isActiveTurn);

    void SetTarget(bool isTarget);

    void Idle();

    void BackMove();

    void Move();

    void Damage();

    /// <param name="skillIndex">1 to 10.</param>
    void Skill(int skillIndex);

    void Bleed();

    void Burning();

    void Freezing();

    void Restrict();

    void Sleep();

    void Stun();

    void Death();

    void ChangeLayerOrder(int layerOrder);

    int GetLayerOrder();

    void Revive();

    void SetSpineAnimationHandler(CharactersTemplate charactersTemplate);

    void ChangeCurrentAnimationsSpeed(float speed);

    ISpineAnimationHandler? GetSpineAnimationHandler();

    /// <summary>The point at which skills aim.</summary>
    FieldObject GetEffectTargetTransform();

    IEffectHandler GetEffectHandler();

    void InitUnitSkin();

    void SetUnitSkins(IReadOnlyList<string> skinInfos);

    /// <summary>Where the unit's status bar hangs.</summary>
    FieldObject GetCharacterStatusPosition();
}
