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

        var blow = handler.GetSpineAnimationHandler()!.GetSkillAnimations(SkillAnimation.Skill1)![0].Animation!.Name;

        handler.Skill(1);
        Assert.True(handler.IsAnimationPlaying(blow));
        field.Step(120);
        Assert.False(handler.IsAnimationPlaying(blow));

        handler.Death();
        field.Step(120);
        Assert.True(handler.IsAnimationPlaying("Death"));
    }

    [Fact]
    public void A_skill_without_a_motion_is_told_and_changes_nothing()
    {
        using var field = new Field();
        using var log = LogCapture.Start();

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
        var farthest = 0f;
        for (var frame = 0; frame < 120; frame++)
        {
            field.Step();
            farthest = MathF.Max(farthest, handler.GetEffectTargetTransform().ScenePosition.X);
        }

        Assert.InRange(farthest, 2.5f, 4);
        Assert.Equal(0, handler.GetEffectTargetTransform().ScenePosition.X, 0.01f);
        Assert.Equal(0, field.Hero.ObjectInScene.ScenePosition.X);
    }

    [Fact]
    public void A_figure_that_is_missing_takes_all_orders()
    {
        using var field = new Field();
        field.ExpectError("");
        var unitData = new UnitData(field.Hero.Unit, false, 0);

        unitData.GetUnitHandler().Skill(1);
        unitData.GetEffectHandler().Hit();
        unitData.Die();

        Assert.False(unitData.ObjectInScene.Active);
    }
}
