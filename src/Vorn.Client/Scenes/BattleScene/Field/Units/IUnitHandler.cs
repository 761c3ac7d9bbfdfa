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

    /// <param name="isFriend">By somebody who means it well.</param>
    void SetTarget(bool isTarget, bool isFriend = false);

    void Idle();

    void BackMove();

    void Move();

    /// <param name="weight">1 for a usual blow.</param>
    void Damage(float weight = 1);

    /// <summary>Something flies at the unit: if it has just leapt at an enemy, it does not go home before that has struck.</summary>
    /// <param name="seconds">Until then.</param>
    void AwaitBlow(float seconds);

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

    /// <summary>Where the figure is at the moment; the unit's own place is where it goes back to.</summary>
    FieldObject GetBody();

    /// <summary>The point at which skills aim.</summary>
    FieldObject GetEffectTargetTransform();

    IEffectHandler GetEffectHandler();

    void InitUnitSkin();

    void SetUnitSkins(IReadOnlyList<string> skinInfos);

    /// <summary>Where the unit's status bar hangs.</summary>
    FieldObject GetCharacterStatusPosition();
}
