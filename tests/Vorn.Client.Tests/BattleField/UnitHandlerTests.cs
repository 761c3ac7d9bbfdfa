/*
 * Gives orders to the handler of a figure, steps frames and asks which animation plays or where
 * the body is. A blow moves the body, seen in BodyPlace, and leaves the place of the figure in the
 * scene alone, so the two are checked apart. The one to be struck is marked with SetTarget(true)
 * before Skill is called. Motions pass only through Step, which is why loops watch them frame by
 * frame.
 */
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Tests.BattleField;

public sealed class UnitHandlerTests
{
    private static UnitHandler HandlerOf(Field field) => (UnitHandler)field.Hero.GetUnitHandler();

    [Fact]
    public void Whoever_is_stunned_stays_so_whatever_happens_to_it()
    {
        using var field = new Field();
        var (unit, handler) = (field.Hero.Unit, HandlerOf(field));
        // The unit itself carries the stun, so the orders below meet one who is really stunned and
        // not just a figure playing the motion.
        unit.AddAbnormalState(new AbnormalState(
            unit, 1, new SkillsTemplate(), new SkillsEffectsAbnormalStateTemplate { Id = 1, Type = AbnormalStateType.Stun }, 3));

        handler.Stun();
        handler.AddAnimation(handler.GetSpineAnimationHandler()!.GetAnimation(AnimationState.Idle), true, 0); // the stun before has just ended
        handler.Stun();
        handler.Damage();
        handler.Idle();
        field.Step(240);

        Assert.True(handler.IsAnimationPlaying("Stun"));
    }

    [Fact]
    public void A_figure_comes_back_to_rest_after_a_skill_and_falls_only_once()
    {
        using var field = new Field();
        var handler = HandlerOf(field);

        // The name is read from the figure's own animations, so the test doesn't depend on what
        // the motion is called.
        var blow = handler.GetSpineAnimationHandler()!.GetSkillAnimations(SkillAnimation.Skill1)![0].Animation!.Name;

        handler.Skill(1);
        Assert.True(handler.IsAnimationPlaying(blow));
        field.Step(120);
        Assert.False(handler.IsAnimationPlaying(blow));

        handler.Death();
        field.Step(120);
        // The same 120 frames after which the blow had given way must leave the fall in place.
        Assert.True(handler.IsAnimationPlaying("Death"));
    }

    [Fact]
    public void A_skill_without_a_motion_is_told_and_changes_nothing()
    {
        using var field = new Field();
        using var log = LogCapture.Start();

        // The hero has no motion for skill 11: the order must end in a logged error, without an
        // exception and without leaving Stand.
        HandlerOf(field).Skill(11);

        Assert.Contains(log.Lines, static line => line.Level == LogLevel.Error);
        Assert.True(HandlerOf(field).IsAnimationPlaying("Stand"));
    }

    [Fact]
    public void A_blow_brings_the_figure_to_its_target_and_home_again()
    {
        using var field = new Field();
        field.PutHero(0);
        field.PutEnemy(4);
        var handler = HandlerOf(field);
        field.Enemy.GetUnitHandler().SetTarget(true);

        handler.Skill(1);
        // The body is home again at the end, so its farthest point has to be noted on the way.
        var farthest = 0f;
        for (var frame = 0; frame < 120; frame++)
        {
            field.Step();
            farthest = MathF.Max(farthest, handler.GetEffectTargetTransform().ScenePosition.X);
        }

        // It must come close to the enemy on 4 without passing it.
        Assert.InRange(farthest, 2.5f, 4);
        Assert.Equal(0, handler.GetEffectTargetTransform().ScenePosition.X, 0.01f);
        Assert.Equal(0, field.Hero.ObjectInScene.ScenePosition.X);
    }

    [Fact]
    public void Who_stands_behind_friends_is_struck_from_behind_and_thrown_forward()
    {
        using var field = new Field(enemies: ["Warrior", "Priest"]);
        field.PutHero(0);
        // The friend on 2.3 takes the room in front of the enemy on 3, so the hero coming from 0
        // has to strike from the far side.
        field.Enemies[1].ObjectInScene.ScenePosition = new Vector2(2.3f, 1);
        field.PutEnemy(3);
        var (handler, target) = (HandlerOf(field), (UnitHandler)field.Enemy.GetUnitHandler());
        target.SetTarget(true);

        handler.Skill(1);
        // Past 3.5 the body is behind the enemy, and only then does the blow land.
        while (handler.BodyPlace.X < 3.5f)
            field.Step();
        target.Damage();
        field.Step(6);

        Assert.True(handler.Parts.Figure.LooksBack);
        // Struck from behind, the enemy is thrown towards the hero's side, below its own place on
        // 3.
        Assert.True(target.BodyPlace.X < 3);
        field.Step(120);
        Assert.Equal(0, handler.BodyPlace.X, 0.01f);
        Assert.False(handler.Parts.Figure.LooksBack);
    }

    /// <summary>Two who strike at each other one after the other: the second blow begins while the first one is still on the way home.</summary>
    [Fact]
    public void A_blow_follows_an_enemy_who_is_still_on_the_way_home()
    {
        using var field = new Field();
        field.PutHero(0);
        field.PutEnemy(4);
        var (handler, enemy) = (HandlerOf(field), (UnitHandler)field.Enemy.GetUnitHandler());
        handler.SetTarget(true);
        enemy.Skill(1);
        // The first loop waits until the enemy has come near the hero, the second until it has
        // turned back and passed 2 on its way to 4.
        while (enemy.BodyPlace.X > 1.5f)
            field.Step();
        while (enemy.BodyPlace.X < 2)
            field.Step();
        // The mark changes sides before the second blow, so that the hero now goes for the enemy.
        handler.SetTarget(false);
        enemy.SetTarget(true);
        handler.Skill(1);

        var nearest = float.MaxValue;
        for (var frame = 0; frame < 60; frame++)
        {
            field.Step();
            nearest = MathF.Min(nearest, enemy.BodyPlace.X - handler.BodyPlace.X);
        }

        // The smallest gap of all 60 frames: at least 0.7 means that the hero never runs into or
        // past the enemy, at most 1.2 that it does catch up.
        Assert.InRange(nearest, 0.7f, 1.2f);
    }

    [Fact]
    public void Who_turns_around_on_the_way_comes_from_the_same_side()
    {
        using var field = new Field();
        field.PutHero(4);
        var handler = HandlerOf(field);
        // The place stays on 4 while the body starts from 0 and is still on its way after three
        // frames.
        handler.ComeFrom(new Vector2(0, handler.Place.Y));
        field.Step(3);
        Assert.InRange(handler.BodyPlace.X, 0, 3);

        field.Hero.SetDirection(isAlly: false);
        field.Step();

        // Turning must not mirror the way still to go: a body on 1 is 3 short of its place on 4,
        // and mirrored it would jump to 7.
        Assert.InRange(handler.BodyPlace.X, 0, 3.5f);
    }

    [Fact]
    public void A_figure_that_is_missing_takes_all_orders()
    {
        using var field = new Field();
        field.ExpectError("");
        // This second UnitData is never given to MakeCharacter and so has no figure; its handlers
        // must still take each order without an exception.
        var unitData = new UnitData(field.Hero.Unit, false, 0);

        unitData.GetUnitHandler().Skill(1);
        unitData.GetEffectHandler().Hit();
        unitData.Die();

        Assert.False(unitData.ObjectInScene.Active);
    }
}
