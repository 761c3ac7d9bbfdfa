/*
 * Looks up the puppet's motions once and keeps them by battle state and by skill slot, so that
 * UnitHandler can ask for them by number. Initialize has to run first, since it stores the puppet
 * and fills both tables. Until then lookups give null and SetSkin logs an error.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Engine.Puppets;

namespace Vorn.Client.Scenes.BattleScene.Field;

public sealed class SpineAnimationHandler : ISpineAnimationHandler
{
    private const int SkillSlots = 10;

    /// <summary>
    /// Indexed by the number of the state; null where no motion was found.
    /// </summary>
    private readonly PuppetMotion?[] stateToAnimations = new PuppetMotion?[(int)AnimationState.Max];
    private readonly List<SkillAnimationData>[] skillToAnimations = new List<SkillAnimationData>[SkillSlots];
    private Puppet? skeleton;

    public void Initialize(CharactersSkillAnimationTemplate charactersSkillAnimationTemplate, Puppet skeleton)
    {
        // Stored before the loops, because GetAnimation searches this puppet.
        this.skeleton = skeleton;
        for (var state = AnimationState.Idle; state < AnimationState.Max; state++)
            stateToAnimations[(int)state] = GetAnimation(NameOf(state));

        for (var slot = 0; slot < SkillSlots; slot++)
        {
            // A slot that the template lacks still gets an empty list, so after Initialize a valid
            // slot never yields null.
            var animations = skillToAnimations[slot] = [];
            if (slot >= charactersSkillAnimationTemplate.Skills.Count)
                continue;
            foreach (var data in charactersSkillAnimationTemplate.Skills[slot].AnimationData)
            {
                // A delay of 1500 becomes 1.5 and one below 1 becomes 0; entries without a name
                // are left out.
                if (data.AnimationName.Length > 0)
                    animations.Add(new SkillAnimationData(data.Delay < 1 ? 0 : data.Delay / 1000f, data.Loop, GetAnimation(data.AnimationName)));
            }
        }
    }

    public PuppetMotion? GetAnimation(string animationName) => skeleton?.FindMotion(animationName);

    public PuppetMotion? GetAnimation(AnimationState state) => state is >= 0 and < AnimationState.Max ? stateToAnimations[(int)state] : null;

    public IReadOnlyList<SkillAnimationData>? GetSkillAnimations(SkillAnimation skill) =>
        skill is >= 0 and <= SkillAnimation.Skill10 ? skillToAnimations[(int)skill] : null;

    public bool SetSkin(string skinName)
    {
        if (skeleton is not null && skeleton.SetSkin(skinName))
            return true;

        Log.Error($"Not found skin! skin name : {skinName}");
        return false;
    }

    private static string NameOf(AnimationState state) => state switch
    {
        AnimationState.Idle => "Stand",
        AnimationState.Damage => "Hit",
        AnimationState.BackMove => "1",
        _ => state.ToString(),
    };
}
