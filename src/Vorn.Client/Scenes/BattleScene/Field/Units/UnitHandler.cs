using ClientDataContainer;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Field.Effects;
using Vorn.Engine;
using Vorn.Engine.Puppets;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Plays the motions of one unit's figure and shows its marks.</summary>
public sealed class UnitHandler : Component, IUnitHandler
{
    private static float animationSpeed = 1;

    private readonly UnitParts parts;
    private Unit? unit;
    private ISpineAnimationHandler? spineAnimationHandler;
    private int layerOrder;

    public UnitHandler(UnitParts parts) => this.parts = parts;

    private PuppetTrack Track => parts.Figure.Puppet.Track;

    /// <summary>The pace of the whole battle. True when it changed.</summary>
    public static bool SetSpeed(float speed)
    {
        if (speed == animationSpeed)
            return false;

        animationSpeed = speed;
        return true;
    }

    public static float GetAnimationSpeed() => animationSpeed;

    public void SetUnit(Unit unit)
    {
        this.unit = unit;
        parts.EffectHandler.SetUnit(unit);
    }

    public Unit? GetUnit() => unit;

    public void Hide(bool isActive) => parts.Figure.Opacity = isActive ? 0.5f : 1;

    public void SetActiveTurn(bool isActiveTurn) => parts.ActiveTurn.Active = isActiveTurn;

    public void SetTarget(bool isTarget)
    {
        if (parts.TargetMark.Active == isTarget)
            return;

        parts.TargetMark.Active = isTarget;
        if (isTarget)
            parts.TargetMark.Restart();
    }

    public void Idle()
    {
        if (IsOnStrongAbnormalState())
            return;

        ClearAnimationEffect();
        AddAnimation(Motion(AnimationState.Idle), true, 0);
    }

    public void Move() => SetUnlessPlaying(Motion(AnimationState.Move));

    public void BackMove() => SetUnlessPlaying(Motion(AnimationState.BackMove) ?? Motion(AnimationState.Move));

    public void Damage()
    {
        if (IsOnStrongAbnormalState())
            return;

        PlayNewAnimation(Motion(AnimationState.Damage), false);
    }

    public void Skill(int skillIndex)
    {
        if (!Enum.TryParse<SkillAnimation>($"Skill{skillIndex}", out var slot) || spineAnimationHandler?.GetSkillAnimations(slot) is not { Count: > 0 } animations)
        {
            Log.Error($"Animation is Null! animation skill Index : {skillIndex}");
            return;
        }

        ClearAnimationEffect();
        SetAnimationEffect(animations[0].Animation?.Name ?? "", true);
        SetAnimation(animations[0].Animation, animations[0].IsLoop);
        if (animations[0].IsLoop)
            return;

        for (var i = 1; i < animations.Count; i++)
            AddAnimation(animations[i].Animation, animations[i].IsLoop, animations[i].Delay);
        AddAnimation(Motion(AnimationState.Idle), true, 0);
    }

    /// <summary>The wound is shown by its effect alone, and so are the flames.</summary>
    public void Bleed()
    {
    }

    public void Burning()
    {
    }

    public void Freezing() => Hold(AnimationState.Freezing);

    public void Restrict() => Hold(AnimationState.Restrict);

    public void Sleep() => Hold(AnimationState.Sleep);

    public void Stun() => Hold(AnimationState.Stun);

    public void Death() => SetAnimation(Motion(AnimationState.Death), false);

    public void Revive() => PlayNewAnimation(Motion(AnimationState.Idle), false);

    public void ChangeLayerOrder(int layerOrder)
    {
        this.layerOrder = layerOrder;
        parts.Figure.SortingOrder = layerOrder;
    }

    public int GetLayerOrder() => layerOrder;

    public void SetSpineAnimationHandler(CharactersTemplate charactersTemplate)
    {
        var template = TemplateContainer<CharactersSkillAnimationTemplate>.Find(charactersTemplate.Id);
        if (template.IsInvalid())
        {
            Log.Error($"CharacterSkillAnimationTemplate is Invalidate! characterTemplate id : {charactersTemplate.Id}");
            return;
        }

        spineAnimationHandler = new SpineAnimationHandler();
        spineAnimationHandler.Initialize(template, parts.Figure.Puppet);
    }

    public ISpineAnimationHandler? GetSpineAnimationHandler() => spineAnimationHandler;

    public void ChangeCurrentAnimationsSpeed(float speed) => parts.Figure.Puppet.TimeScale = speed;

    public FieldObject GetEffectTargetTransform() => parts.EffectTarget;

    public IEffectHandler GetEffectHandler() => parts.EffectHandler;

    public FieldObject GetCharacterStatusPosition() => parts.CharacterStatusTarget;

    public void InitUnitSkin()
    {
        if (unit is null || unit.IsNpc)
            return;
        throw new NotImplementedException();
    }

    public void SetUnitSkins(IReadOnlyList<string> skinInfos)
    {
        foreach (var skin in skinInfos)
            spineAnimationHandler?.SetSkin(skin);
    }

    public void SetAnimation(PuppetMotion? animation, bool loop) => Track.Set(animation, loop);

    public void AddAnimation(PuppetMotion? animation, bool loop, float delay) => Track.Queue(animation, loop, delay);

    public void PlayNewAnimation(PuppetMotion? animation, bool loop)
    {
        SetAnimation(animation, loop);
        if (!loop)
            AddAnimation(Motion(AnimationState.Idle), true, 0);
    }

    public bool IsAnimationPlaying(string name) => Track.IsPlaying(name);

    public bool IsOnStrongAbnormalState() =>
        unit is not null && (unit.IsOnAbnormalState(AbnormalStateType.Stun) || unit.IsOnAbnormalState(AbnormalStateType.Freezing) || unit.IsOnAbnormalState(AbnormalStateType.Sleep));

    public bool IsOnVeryStrongAbnormalState() => IsOnStrongAbnormalState() || (unit?.IsOnAbnormalState(AbnormalStateType.Restrict) ?? false);

    public void ClearAnimationEffect() => parts.CastEffects?.Clear();

    /// <summary>Switches what the figure shows beside the motion of that name.</summary>
    public void SetAnimationEffect(string animationName, bool set) => parts.CastEffects?.Set(animationName, set);

    private PuppetMotion? Motion(AnimationState state) => spineAnimationHandler?.GetAnimation(state);

    private void SetUnlessPlaying(PuppetMotion? animation)
    {
        if (Track.Current?.Motion is not { } playing || playing != animation)
            SetAnimation(animation, true);
    }

    private void Hold(AnimationState state)
    {
        if (Motion(state) is { } motion && !IsAnimationPlaying(motion.Name))
            SetAnimation(motion, true);
    }
}
