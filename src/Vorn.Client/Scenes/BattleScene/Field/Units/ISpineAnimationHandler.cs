using ClientDataContainer;
using Vorn.Engine.Puppets;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>One motion of a skill.</summary>
/// <param name="Delay">Seconds of pause before it.</param>
/// <param name="Animation">None when the figure lacks it.</param>
public sealed record SkillAnimationData(float Delay, bool IsLoop, PuppetMotion? Animation);

/// <summary>Finds the motions of one figure for what the battle asks of it.</summary>
public interface ISpineAnimationHandler
{
    void Initialize(CharactersSkillAnimationTemplate charactersSkillAnimationTemplate, Puppet skeleton);

    /// <summary>Empty for a skill without motions of its own.</summary>
    IReadOnlyList<SkillAnimationData>? GetSkillAnimations(SkillAnimation skill);

    PuppetMotion? GetAnimation(AnimationState state);

    PuppetMotion? GetAnimation(string animationName);

    bool SetSkin(string skinName);
}
