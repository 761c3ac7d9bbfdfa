using System.Collections;
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.Effects;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>
/// Shows the skills of a hero. Kinds of heroes whose skills need steps of their own have a class of their own; every other
/// skill follows its recipe in the data of the hero's looks, or shows nothing.
/// </summary>
public class BaseEffectHandler : Component, IEffectHandler
{
    public const int SkillSlots = 10;

    /// <summary>How far the top of an arc lies above the higher of its ends.</summary>
    private const float Height = 0.7f;

    /// <summary>Squared. A shot is gone before its middle reaches the middle of whom it hits.</summary>
    private const float NearEnough = 0.2f;

    private const int SendTime = 260; // milliseconds

    private readonly SkillRecipe?[] recipes = new SkillRecipe?[SkillSlots + 1];
    private JinterCoroutiner? currentCoroutine;
    private ShareEffectHandler shareEffectHandler = new();

    protected Unit? Unit { get; private set; }

    /// <summary>Of the skill being shown, in milliseconds. Shots take that long.</summary>
    protected int FireTime { get; private set; }

    private static float AnimationSpeed => UnitHandler.GetAnimationSpeed();

    /// <summary>Takes the effects that belong to the hero's looks.</summary>
    public virtual void SetEffects(HeroEffects effects)
    {
        shareEffectHandler = effects.Shared;
        for (var slot = 1; slot <= SkillSlots; slot++)
            recipes[slot] = effects.RecipeOf(slot);
    }

    public virtual void Skill(SkillEvent skillEvent, int skillIndex)
    {
        if (GetBaseEffectObject(skillIndex) is { } skillEffect)
            ChangeLayerOrder(LayerOrderOf(skillEvent.UnitData), skillEffect);
        switch (skillIndex)
        {
            case 1: InvokeSkill1(skillEvent); break;
            case 2: InvokeSkill2(skillEvent); break;
            case 3: InvokeSkill3(skillEvent); break;
            case 4: InvokeSkill4(skillEvent); break;
            case 5: InvokeSkill5(skillEvent); break;
            case 6: InvokeSkill6(skillEvent); break;
            case 7: InvokeSkill7(skillEvent); break;
            case 8: InvokeSkill8(skillEvent); break;
            case 9: InvokeSkill9(skillEvent); break;
            case 10: InvokeSkill10(skillEvent); break;
            default: return;
        }

        if (recipes[skillIndex] is not { } recipe)
            return;
        if (!IsDamage(skillEvent))
        {
            if (recipe.Aid is { } aid)
                Strike(aid, skillEvent.UnitData);
        }
        else if (recipe.Landing is { } landing && !IsCost(skillEvent))
        {
            Run(Land(landing, skillEvent.UnitData));
        }
    }

    public virtual void Skill(int skillIndex) => GetBaseEffectObject(skillIndex)?.InvokeEffect();

    public virtual void StopEffect()
    {
        if (currentCoroutine is { CoroutineState: E_CoroutineState.Processing })
            currentCoroutine.Stop();
        currentCoroutine = null;
        for (var slot = 1; slot <= SkillSlots; slot++)
            StopEffect(slot);
    }

    public void StopEffect(int skillIndex) => GetBaseEffectObject(skillIndex)?.Clear();

    public virtual void SetFireTime(int fireTime) => FireTime = fireTime;

    public virtual void SetUnit(Unit unit) => Unit = unit;

    public virtual ShareEffectHandler GetShareEffectHandler() => shareEffectHandler;

    public virtual void Ultimate(FieldObject target) => shareEffectHandler.InvokeEffect(ShareEffectType.Ultimate);

    public virtual void Hit() => shareEffectHandler.InvokeEffect(ShareEffectType.Hit);

    /// <summary>The effect of a skill slot that is stopped and layered with the skill.</summary>
    protected virtual BaseEffectObject? GetBaseEffectObject(int index) => null;

    protected virtual void InvokeSkill1(SkillEvent skillEvent) => Follow(1, skillEvent);

    protected virtual void InvokeSkill2(SkillEvent skillEvent) => Follow(2, skillEvent);

    protected virtual void InvokeSkill3(SkillEvent skillEvent) => Follow(3, skillEvent);

    protected virtual void InvokeSkill4(SkillEvent skillEvent) => Follow(4, skillEvent);

    protected virtual void InvokeSkill5(SkillEvent skillEvent) => Follow(5, skillEvent);

    protected virtual void InvokeSkill6(SkillEvent skillEvent) => Follow(6, skillEvent);

    protected virtual void InvokeSkill7(SkillEvent skillEvent) => Follow(7, skillEvent);

    protected virtual void InvokeSkill8(SkillEvent skillEvent) => Follow(8, skillEvent);

    protected virtual void InvokeSkill9(SkillEvent skillEvent) => Follow(9, skillEvent);

    protected virtual void InvokeSkill10(SkillEvent skillEvent) => Follow(10, skillEvent);

    /// <summary>Shots are in the air for the fire time, and blows show their damage after it. What falls from above starts earlier.</summary>
    private IEnumerator Land(EffectPool landing, UnitData? target)
    {
        var seconds = FireTime / 1000f - landing[0].HitTime;
        if (seconds > 0)
            yield return new JinterCoroutineTime(seconds / AnimationSpeed);
        Strike(landing, target);
    }

    /// <summary>What the hero shows at itself when it lets go.</summary>
    public void ShowSelf(int slot, int layerOrder)
    {
        if (slot is >= 1 and <= SkillSlots && recipes[slot]?.Self is { } self)
            Strike(self, layerOrder, (FieldObject)Node);
    }

    /// <summary>Skills that deal no damage don't come as records, so the figure itself says when it lets go.</summary>
    public void Send(int slot, IUnitHandler target)
    {
        if (slot is < 1 or > SkillSlots || recipes[slot] is not { } recipe || (recipe.Sent is null && recipe.Marks is null))
            return;

        Run(SendTo(recipe, target));
    }

    private IEnumerator SendTo(SkillRecipe recipe, IUnitHandler target)
    {
        if (recipe.Sent?.Next() is { } sent)
        {
            FireTime = SendTime;
            sent.Clear();
            ChangeLayerOrder(target.GetLayerOrder(), sent);
            yield return ProcessProjectileParabolicAttack(sent, target.GetEffectTargetTransform(), 0);
        }

        if (recipe.Marks is { } marks)
            Strike(marks, target.GetLayerOrder(), target.GetBody());
    }

    private void Follow(int slot, SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent) || IsCost(skillEvent) || recipes[slot] is not { Pattern: { } pattern } recipe)
            return;

        var shot = recipe.Shots.Next();
        shot.Clear();
        ChangeLayerOrder(LayerOrderOf(skillEvent.UnitData), shot);
        if (pattern == SkillPattern.Arc)
            Throw(shot, skillEvent.UnitData);
        else
            Shoot(shot, skillEvent.UnitData);
    }

    // What records tell

    protected static bool IsDamage(SkillEvent skillEvent) => skillEvent.BattleEvent is DamageEvent;

    /// <summary>Health that a skill costs its own user: nobody throws a bomb at himself.</summary>
    private static bool IsCost(SkillEvent skillEvent) => skillEvent.BattleEvent is DamageEvent { DamageSet.SkillDamageType: SkillDamageType.Consumed };

    protected static bool IsBaseAttack(SkillEvent skillEvent) =>
        skillEvent.BattleEvent is DamageEvent { DamageSet.SkillsTemplate.SkillCategory: SkillCategoryType.BaseAttack };

    protected static int LayerOrderOf(UnitData? unitData) => unitData?.GetUnitHandler().GetLayerOrder() ?? 0;

    /// <summary>Where the hero stands.</summary>
    protected Vector2 Place => ((FieldObject)Node).ScenePosition;

    protected static Vector2 PositionOf(UnitData? unitData) => unitData?.GetUnitHandler().GetBody().ScenePosition ?? default;

    // The patterns that most skills follow

    /// <summary>A shot at the unit. The next one to be kept replaces it as what can be stopped.</summary>
    protected void Shoot(BaseEffectObject effect, UnitData? target)
    {
        if (target is not null)
            Keep(ProcessProjectileAttack(effect, target.GetUnitHandler().GetEffectTargetTransform(), 0));
    }

    /// <summary>The same in an arc.</summary>
    protected void Throw(BaseEffectObject effect, UnitData? target)
    {
        if (target is not null)
            Keep(ProcessProjectileParabolicAttack(effect, target.GetUnitHandler().GetEffectTargetTransform(), 0));
    }

    /// <summary>The shot before is taken back: there is only one of it.</summary>
    protected void StopAndClear(BaseEffectObject effect)
    {
        StopEffect();
        effect.Clear();
    }

    /// <summary>At the unit, by the next of several copies.</summary>
    protected static void Strike(EffectPool pool, UnitData? target) => Strike(pool, LayerOrderOf(target), target?.GetUnitHandler().GetBody());

    private static void Strike(EffectPool pool, int layerOrder, FieldObject? body)
    {
        var effect = pool.Next();
        ChangeLayerOrder(layerOrder, effect);
        PlaceAt(effect, body);
    }

    /// <summary>At the unit, by the one there is, in the layer it has.</summary>
    protected static void PlaceAt(BaseEffectObject effect, UnitData? target) => PlaceAt(effect, target?.GetUnitHandler().GetBody());

    private static void PlaceAt(BaseEffectObject effect, FieldObject? body)
    {
        effect.Clear();
        effect.Follow(body);
        effect.InvokeEffect();
    }

    protected JinterCoroutiner Run(IEnumerator routine) => Node.Run(routine);

    protected void Keep(IEnumerator routine) => currentCoroutine = Run(routine);

    /// <summary>Whether what was kept last is still under way.</summary>
    protected bool IsKeptRunning => currentCoroutine is { CoroutineState: E_CoroutineState.Processing };

    protected void StopKept() => currentCoroutine?.Stop();

    public static void ChangeLayerOrder(int layerOrder, BaseEffectObject skillEffect) => skillEffect.ChangeLayerOrder(layerOrder);

    // Flights

    /// <summary>Straight to where the target is at the start, in the skill's fire time.</summary>
    public IEnumerator ProcessProjectileAttack(BaseEffectObject skillEffect, FieldObject target, float delay)
    {
        if (delay > 0)
            yield return new JinterCoroutineTime(delay);

        var targetPosition = target.ScenePosition;
        var start = skillEffect.ScenePosition;
        var originalDistance = Vector2.Distance(start, targetPosition);
        skillEffect.InvokeEffect();
        var delta = Game.Clocks.DeltaTime * originalDistance * 1000 / (FireTime + 1) * AnimationSpeed;
        Log.Trace($"delta value is {delta}");
        FaceAlong(skillEffect, start, targetPosition);
        while (true)
        {
            var before = skillEffect.ScenePosition;
            var now = FieldGeometry.MoveTowards(before, targetPosition, delta);
            skillEffect.ScenePosition = now;
            Log.Trace($"moved {Vector2.Distance(before, now) * 1000} - delta {delta * 1000} distance {originalDistance * 1000}");
            if (Vector2.DistanceSquared(now, targetPosition) <= NearEnough || delta <= 0)
                break;
            yield return null;
        }

        skillEffect.Clear();
    }

    /// <summary>In an arc that ends after the skill's fire time where the target was; who meets it earlier is hit earlier.</summary>
    public IEnumerator ProcessProjectileParabolicAttack(BaseEffectObject skillEffect, FieldObject target, float delay)
    {
        if (delay > 0)
            yield return new JinterCoroutineTime(delay);

        skillEffect.InvokeEffect();
        var start = skillEffect.ScenePosition;
        var goal = target.ScenePosition;
        var seconds = FireTime / AnimationSpeed / 1000;
        var top = MathF.Max(start.Y, goal.Y) + Height;
        var (rise, fall) = (top - start.Y, top - goal.Y);

        // From the back of a cell to its front the way down is longer than the way up, and both have to fit into the time.
        var gravity = 2 * MathF.Pow((MathF.Sqrt(rise) + MathF.Sqrt(fall)) / seconds, 2);
        var speed = new Vector2((goal.X - start.X) / seconds, MathF.Sqrt(2 * gravity * rise));
        for (var time = Game.Clocks.DeltaTime; seconds > 0; time += Game.Clocks.DeltaTime)
        {
            var next = start + speed * time - new Vector2(0, gravity * time * time / 2);
            FaceAlong(skillEffect, skillEffect.ScenePosition, next);
            skillEffect.ScenePosition = next;
            if (Vector2.DistanceSquared(next, target.ScenePosition) <= NearEnough || next.Y <= 0 || time >= seconds) // a slow frame carries it past its target
                break;
            yield return null;
        }

        skillEffect.Clear();
    }

    /// <summary>The slope of the way between two points in degrees, -90 to 90, for a picture that is mirrored when it goes to the left.</summary>
    public static float LookAt(Vector2 from, Vector2 to)
    {
        var way = to.X < from.X ? from - to : to - from;
        return MathF.Atan2(way.Y, way.X) * 57.29578f;
    }

    private static void FaceAlong(BaseEffectObject effect, Vector2 from, Vector2 to)
    {
        effect.SetSceneMirrored(to.X < from.X);
        effect.SetSceneRotation(LookAt(from, to));
    }

    /// <summary>For pictures that point down, such as everything that falls from the sky.</summary>
    protected static void PointDownTo(BaseEffectObject effect, Vector2 goal)
    {
        var way = goal - effect.ScenePosition;
        effect.SetSceneRotation(MathF.Atan2(way.Y, way.X) * 57.29578f + 90);
    }
}
