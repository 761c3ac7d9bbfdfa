/*
 * Turns what the battle tells of a unit into motions on its puppet's track, movements of its body,
 * and marks. UnitData calls SetUnit, SetSpineAnimationHandler, InitUnitSkin and Idle in that
 * order, as the skin needs both the unit and the motions. States are looked up through
 * SpineAnimationHandler and played by SetAnimation or AddAnimation, which both refuse once the
 * unit has fallen. A skill also creates a SkillAim, which EveryFrame follows until it ends and
 * which is told when the track reports a hit.
 */
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field.Effects;
using Vorn.Client.UI.Style;
using Vorn.Client.Utils;
using Vorn.Engine;
using Vorn.Engine.Puppets;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Plays the motions of one unit's figure and shows its marks.</summary>
public sealed class UnitHandler : Component, IUnitHandler
{
    /// <summary>Seconds for which a blow stops those who strike and are struck.</summary>
    private const float BlowPause = 0.07f;

    /// <summary>
    /// Compared strictly, so a height of exactly 6 is not yet a giant.
    /// </summary>
    private const float GiantHeight = 6;

    private static readonly SKColor TargetColour = new(0xff, 0x4f, 0x66);
    private static readonly SKColor FriendColour = new(0x7c, 0xe0, 0x5a);

    /// <summary>
    /// Shared by all units. SetSpeed only stores it; a figure changes its pace through
    /// ChangeCurrentAnimationsSpeed.
    /// </summary>
    private static float animationSpeed = 1;

    private readonly UnitParts parts;
    private Unit? unit;
    private SpineAnimationHandler? spineAnimationHandler;
    private int layerOrder;
    /// <summary>
    /// Null when no skill is being followed. IsStruckFromBehind also reads it on other units to
    /// find who is striking.
    /// </summary>
    private SkillAim? skill;
    /// <summary>
    /// Set by Death and cleared by Revive; in between, no motion is set or queued.
    /// </summary>
    private bool hasFallen;

    public UnitHandler(UnitParts parts)
    {
        this.parts = parts;
        Track.Hit += OnBlowLands;
    }

    /// <summary>For whoever measures what is seen.</summary>
    internal UnitParts Parts => parts;

    /// <summary>Where the unit stands, and where its figure returns to from wherever it is.</summary>
    internal Vector2 Place => ((FieldObject)Node).ScenePosition;

    /// <summary>
    /// Differs from Place while the body leaps, hops, steps aside or recoils.
    /// </summary>
    internal Vector2 BodyPlace => parts.Body.ScenePosition;

    internal bool IsMirrored => ((FieldObject)Node).Scale.X < 0;

    /// <summary>What the figure covers of the field at the moment.</summary>
    internal SKRect Outline => OutlineAt(BodyPlace);

    /// <summary>The way to somewhere on the field as the figure itself sees it, for which forward is positive on both sides.</summary>
    internal Vector2 WayTo(Vector2 place) => (place - Place) * new Vector2(IsMirrored ? -1 : 1, 1) * UnitViewFactory.ViewUnits;

    /// <summary>Nobody can be seen behind it.</summary>
    internal bool IsGiant => parts.Height > GiantHeight;

    /// <summary>All its enemies stand there: it waits for them with its face, not with its back.</summary>
    internal bool HasEnemiesBehind { get; set; }

    /// <summary>
    /// Two handlers without a unit count as friends, as null equals null; if just one lacks its
    /// unit, they do not.
    /// </summary>
    internal bool IsFriendOf(UnitHandler other) => unit?.IsAlly == other.unit?.IsAlly;

    /// <summary>
    /// Null when the node is no FieldObject or has no space; camera shakes, the search for a
    /// striker and skill aiming are then skipped.
    /// </summary>
    private FieldSpace? Space => (Node as FieldObject)?.Space;

    private PuppetTrack Track => parts.Figure.Puppet.Track;

    public static void Reset() => animationSpeed = 1;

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
        parts.Body.SideColour = unit.IsAlly ? Colours.Team : Colours.Enemy;
        parts.EffectHandler.SetUnit(unit);
    }

    public Unit? GetUnit() => unit;

    public void Hide(bool isActive) => parts.Figure.Opacity = isActive ? 0.5f : 1;

    public void SetActiveTurn(bool isActiveTurn) => parts.ActiveTurn.Active = isActiveTurn;

    public void SetTarget(bool isTarget, bool isFriend = false)
    {
        parts.TargetMark.Colour = isFriend ? FriendColour : TargetColour;
        // The colour is set before this return, so a mark already showing can change sides.
        // Restart comes only when the mark appears, or repeated calls would make it close in again
        // and again.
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

    /// <summary>After a blow on the way.</summary>
    public void WalkOn()
    {
        if (Track.Current?.Motion == Motion(AnimationState.Idle))
            Move();
    }

    /// <summary>
    /// A puppet without a motion for stepping back uses the one for moving.
    /// </summary>
    public void BackMove() => SetUnlessPlaying(Motion(AnimationState.BackMove) ?? Motion(AnimationState.Move));

    public void Damage(float weight = 1)
    {
        // Whoever is pushed is told in every frame that it hurts.
        if (!parts.Body.IsRecoiling)
        {
            // The recoil lasts 0.34 seconds and blocks this branch meanwhile, so calls in every
            // frame give one flash, pause and shake. A weight of 0.5 holds the figure for 0.035
            // seconds and shakes by 0.1.
            parts.Body.Recoil(IsStruckFromBehind());
            parts.Figure.FlashUp();
            parts.Figure.Hold(BlowPause * weight);
            Space?.Camera.Shake(0.2f * weight);
        }

        // A hurt motion younger than 0.1 seconds is left alone, or calls in every frame would keep
        // it at its start. An older one begins anew.
        var isPlaying = Track.Current is { Time: < 0.1 } current && current.Motion == Motion(AnimationState.Damage);
        if (!isPlaying && !IsOnStrongAbnormalState())
            PlayNewAnimation(Motion(AnimationState.Damage), false);
    }

    /// <summary>
    /// An unmirrored unit looks towards greater X. With the striker at 3 and this body at 5, "3
    /// &gt; 5" is false and so is IsMirrored; they agree, so the blow came from behind. Without a
    /// striker the answer is false.
    /// </summary>
    private bool IsStruckFromBehind() =>
        Space?.Units.FirstOrDefault(other => other.skill?.IsBlowAt(this) == true) is { } striker && striker.BodyPlace.X > BodyPlace.X == IsMirrored;

    /// <summary>
    /// Only a body in mid-leap waits; the puppet's own motion runs on.
    /// </summary>
    public void AwaitBlow(float seconds)
    {
        if (parts.Body.IsLeaping)
            parts.Body.Hold(seconds);
    }

    public void Skill(int skillIndex)
    {
        // An index that names no slot, missing motions and an empty list all end here, before
        // anything is cleared, so the current motion and effects stay.
        if (!Enum.TryParse<SkillAnimation>($"Skill{skillIndex}", out var slot) || spineAnimationHandler?.GetSkillAnimations(slot) is not { Count: > 0 } animations)
        {
            Log.Error($"Animation is Null! animation skill Index : {skillIndex}");
            return;
        }

        ClearAnimationEffect();
        // Comes after the clearing, which would otherwise wipe this skill's effects too.
        SetAnimationEffect(animations[0].Animation?.Name ?? "", true);
        SetAnimation(animations[0].Animation, animations[0].IsLoop);
        // Without a space or a motion there is nothing to aim, and the aim of an earlier skill is
        // dropped as well.
        skill = Space is { } space && animations[0].Animation is { } motion ? new SkillAim(this, space, motion, skillIndex) : null;
        // A looping first motion gets no followers, not even idle; it is up to a later call to
        // replace it.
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

    public void Death()
    {
        // Has to come before hasFallen is set, because SetAnimation refuses afterwards.
        SetAnimation(Motion(AnimationState.Death), false);
        hasFallen = true;
        parts.EffectHandler.GetShareEffectHandler().EndStates();
        // Full for 0.8 seconds, then fading for 0.25: gone after 1.05 seconds at normal speed.
        parts.Figure.FadeOut(0.8f, 0.25f);
        Space?.Camera.Shake(0.5f);
    }

    public void Revive()
    {
        // Cleared first, or the idle motion below would be refused.
        hasFallen = false;
        parts.Figure.Appear();
        PlayNewAnimation(Motion(AnimationState.Idle), false);
    }

    /// <summary>
    /// The way is measured from Place, so the unit must already stand on its new place when this is
    /// called.
    /// </summary>
    public void ComeFrom(Vector2 place) => parts.Body.ComeFrom(WayTo(place));

    /// <summary>Comes onto the field.</summary>
    public void Enter()
    {
        SetAnimation(spineAnimationHandler?.GetAnimation("Appear"), false);
        AddAnimation(Motion(AnimationState.Idle), true, 0);
    }

    /// <summary>For the winners, when the fight is over.</summary>
    public void Celebrate()
    {
        if (!IsOnVeryStrongAbnormalState())
            SetAnimation(spineAnimationHandler?.GetAnimation("Victory"), true);
    }

    public void ChangeLayerOrder(int layerOrder)
    {
        this.layerOrder = layerOrder;
        parts.Figure.SortingOrder = layerOrder;
    }

    public int GetLayerOrder() => layerOrder;

    public void SetSpineAnimationHandler(CharactersTemplate charactersTemplate)
    {
        // Without a valid template the handler stays as it was, at first null: states then have no
        // motion and Skill logs an error.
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

    public void ChangeCurrentAnimationsSpeed(float speed)
    {
        // Puppet and body share one pace, so that a leap keeps time with the motion it belongs to.
        parts.Figure.Puppet.TimeScale = speed;
        parts.Body.TimeScale = speed;
    }

    public FieldObject GetBody() => parts.Body;

    public FieldObject GetEffectTargetTransform() => parts.EffectTarget;

    public IEffectHandler GetEffectHandler() => parts.EffectHandler;

    public FieldObject GetCharacterStatusPosition() => parts.CharacterStatusTarget;

    public void InitUnitSkin()
    {
        // Units of the simulation's own side of play, the NPCs, keep the skin their puppet has.
        if (unit is null || unit.IsNpc)
            return;
        if (SkinsManager.Instance.GetSkinsTemplate(unit.GetTemplateId(), unit.GetEquippedSkinTemplateId()) is { } skin)
            SetUnitSkins([skin.SkinName]);
    }

    public void SetUnitSkins(IReadOnlyList<string> skinInfos)
    {
        foreach (var skin in skinInfos)
            spineAnimationHandler?.SetSkin(skin);
    }

    /// <summary>Who has fallen stays down, whatever the rest of the skill does to it.</summary>
    public void SetAnimation(PuppetMotion? animation, bool loop)
    {
        if (!hasFallen)
            Track.Set(animation, loop);
    }

    /// <inheritdoc cref="SetAnimation"/>
    public void AddAnimation(PuppetMotion? animation, bool loop, float delay)
    {
        if (!hasFallen)
            Track.Queue(animation, loop, delay);
    }

    public void PlayNewAnimation(PuppetMotion? animation, bool loop)
    {
        // A motion that plays once is followed by looping idle, so the figure does not end without
        // a motion.
        SetAnimation(animation, loop);
        if (!loop)
            AddAnimation(Motion(AnimationState.Idle), true, 0);
    }

    public bool IsAnimationPlaying(string name) => Track.IsPlaying(name);

    /// <summary>
    /// While this holds, Idle does nothing and a blow plays no hurt motion. Restrict is left out
    /// here and counts only in IsOnVeryStrongAbnormalState, which keeps a unit from celebrating.
    /// </summary>
    public bool IsOnStrongAbnormalState() =>
        unit is not null && (unit.IsOnAbnormalState(AbnormalStateType.Stun) || unit.IsOnAbnormalState(AbnormalStateType.Freezing) || unit.IsOnAbnormalState(AbnormalStateType.Sleep));

    public bool IsOnVeryStrongAbnormalState() => IsOnStrongAbnormalState() || (unit?.IsOnAbnormalState(AbnormalStateType.Restrict) ?? false);

    public void ClearAnimationEffect() => parts.CastEffects.Clear();

    /// <summary>Switches what the figure shows beside the motion of that name.</summary>
    public void SetAnimationEffect(string animationName, bool set) => parts.CastEffects.Set(animationName, set);

    /// <summary>Whether a tap there means the unit.</summary>
    public bool Covers(Vector2 place)
    {
        // A view scaled to zero has no inverse and cannot be tapped.
        if (Node is not FieldObject view || !Matrix3x2.Invert(view.SceneMatrix, out var toView))
            return false;

        // Taking off the body's position makes a leaping unit answer where it is seen, not where
        // it stands.
        var inView = Vector2.Transform(place, toView) - parts.Body.Position;
        // The origin is at the feet: a width of 2 and a height of 3 cover X from -1 to 1 and Y
        // from 0 to 3.
        return MathF.Abs(inView.X) <= parts.Width / 2 && inView.Y >= 0 && inView.Y <= parts.Height;
    }

    protected override void EveryFrame()
    {
        // With no skill the comparison is null against false, which does not match, so only a
        // finished skill is dropped.
        if (skill?.Follow() == false)
            skill = null;
        // A running skill or the move motion keeps the direction it has; otherwise the unit turns
        // to where its enemies are.
        if (skill is null && Track.Current?.Motion != Motion(AnimationState.Move))
            LookBack(HasEnemiesBehind);
    }

    /// <summary>
    /// Figure and cast effects turn together, or the effects would appear on the wrong side.
    /// </summary>
    internal void LookBack(bool isLookingBack)
    {
        parts.Figure.LooksBack = isLookingBack;
        parts.CastEffects.LookBack(isLookingBack);
    }

    internal SKRect OutlineAt(Vector2 feet)
    {
        // Turns the figure's measures into those of the field, with the body's current size. Feet
        // at X 5 and a scaled width of 2 give an outline from 4 to 6, rising from the feet.
        var scale = parts.Body.Scale.X / UnitViewFactory.ViewUnits;
        return SKRect.Create(feet.X - parts.Width * scale / 2, feet.Y, parts.Width * scale, parts.Height * scale);
    }

    private void OnBlowLands()
    {
        // Comes before the check for a leap, so that skills cast from the spot let go as well.
        skill?.LetGo();
        if (!parts.Body.IsLeaping)
            return;

        // Both stop for the same time, or the body would travel on under a frozen figure.
        parts.Figure.Hold(BlowPause);
        parts.Body.Hold(BlowPause);
    }

    private PuppetMotion? Motion(AnimationState state) => spineAnimationHandler?.GetAnimation(state);

    private void SetUnlessPlaying(PuppetMotion? animation)
    {
        // Setting a motion that already plays would start it over, so repeated calls while walking
        // leave it alone.
        if (Track.Current?.Motion is not { } playing || playing != animation)
            SetAnimation(animation, true);
    }

    /// <summary>A pose that another one is about to follow, because the last state has just ended, does not count.</summary>
    private void Hold(AnimationState state)
    {
        // Looks at the last entry of the track, not the current one: if this pose plays but idle
        // is queued behind it, the pose is set anew and lasts. If it is already last, nothing
        // happens, so repeated calls do not restart it.
        if (Motion(state) is { } motion && (Track.Entries is not [.., var last] || last.Motion != motion))
            SetAnimation(motion, true);
    }
}
