using ClientDataContainer;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Field.Effects;
using Vorn.Engine;

namespace Vorn.Client.Tests.BattleField;

public sealed class EffectTests
{
    [Theory]
    [InlineData("Archer", 1, "base attack", true)]
    [InlineData("Archer", 1, "other damage", false)]
    [InlineData("Archer", 2, "other damage", true)]
    [InlineData("Archer", 1, "heal", false)]
    [InlineData("Magician", 3, "other damage", true)]
    [InlineData("Captain", 3, "other damage", true)]
    [InlineData("Captain", 3, "magical damage", false)]
    [InlineData("Priest", 9, "heal", true)]
    [InlineData("Priest", 9, "other damage", true)]
    [InlineData("Priest", 9, "move", false)]
    [InlineData("Dancer", 3, "other damage", true)]
    [InlineData("Dancer", 3, "heal", false)]
    [InlineData("Ranger", 2, "other damage", true)]
    [InlineData("Ranger", 2, "heal", false)]
    [InlineData("Bard", 3, "heal", true)]
    [InlineData("Bard", 9, "heal", false)]
    [InlineData("Bard", 9, "haste", true)]
    [InlineData("Sorcerer", 1, "base attack", true)]
    [InlineData("Sorcerer", 1, "other damage", false)]
    [InlineData("Wukong", 5, "other damage", false)]
    public void A_skill_shows_what_it_does(string hero, int slot, string what, bool isShown)
    {
        using var field = new Field([hero]);
        field.PutHero(0);
        field.PutEnemy(4);
        var effects = field.Hero.GetEffectHandler();
        effects.SetFireTime(5000); // so that nothing lands yet

        effects.Skill(RecordOf(field, slot, what), slot);
        field.Step();

        Assert.Equal(isShown, ShownBy(field).Any());
    }

    private static SkillEvent RecordOf(Field field, int slot, string what)
    {
        var (hero, enemy) = (field.Hero.Unit.GetUnitInfo(), field.Enemy.Unit.GetUnitInfo());
        return what switch
        {
            "base attack" => field.Damage(1),
            "magical damage" => field.Damage(slot, DamageType.Magical),
            "heal" => field.Record(new HealEvent(hero, enemy, 1, 0, 0)),
            "haste" => field.Record(new ReduceAllSkillsCooltimeEvent(hero, 0, 0)),
            "move" => field.Record(new MoveEvent(new Position(1), new Position(2), MoveReason.Moved, 0, 0)),
            _ => field.Damage(slot == 1 ? 2 : slot),
        };
    }

    /// <summary>All that moves or glows because of a skill.</summary>
    private static IEnumerable<SpineEffectHandler> ShownBy(Field field) =>
        field.Hero.ObjectInScene.Descendants().OfType<SpineEffectHandler>().Where(static effect => effect.ActiveInTree);

    [Theory]
    [InlineData(1.5f, 1, false)]
    [InlineData(4, 1, true)]
    public void Arrows_fly_in_an_arc_at_those_who_stand_far_away(float distance, int slot, bool isArc)
    {
        using var field = new Field(["Archer"]);
        field.PutHero(0);
        field.PutEnemy(distance);
        field.Hero.GetEffectHandler().SetFireTime(400);
        field.Hero.GetEffectHandler().Skill(field.Damage(slot), slot);

        var highest = 0f;
        for (var frame = 0; frame < 40 && ShownBy(field).FirstOrDefault() is { } arrow; frame++)
        {
            highest = MathF.Max(highest, arrow.ScenePosition.Y);
            field.Step();
        }

        var chest = field.Enemy.GetUnitHandler().GetEffectTargetTransform().ScenePosition.Y;
        Assert.Equal(isArc, highest > chest + 0.5f);
    }

    [Theory]
    [InlineData("Magician", 1, 300, 22)]
    [InlineData("Magician", 1, 0, 2)]
    [InlineData("Magician", 3, 0, 60)]
    [InlineData("Archer", 1, 0, 2)]
    [InlineData("Sorcerer", 3, 0, 90)]
    public void A_shot_arrives_in_its_time_whatever_that_is(string hero, int slot, int fireTime, int mostFrames)
    {
        using var field = new Field([hero]);
        field.PutHero(0);
        field.PutEnemy(4);
        field.Hero.GetEffectHandler().SetFireTime(fireTime);
        field.Hero.GetEffectHandler().Skill(field.Damage(slot), slot);

        var shots = ShownBy(field).Where(effect => effect.IsLooping).ToArray();
        field.Step(mostFrames);

        Assert.DoesNotContain(shots, static shot => shot.ActiveInTree);
    }

    [Fact]
    public void The_hook_drags_an_enemy_to_where_it_belongs()
    {
        using var field = new Field(["Berserker"]);
        field.PutHero(0);
        field.PutEnemy(4);
        var pull = new MoveImmediatelyEventToVector3(0, 0, 0.8f, 1.2f, MoveReason.Pulled, field.Hero.Unit.GetUnitInfo(), 0, 0);

        field.Hero.GetEffectHandler().Skill(field.Record(pull), 3);
        field.Step(60);

        Assert.Equal(new System.Numerics.Vector2(0.8f, 1.2f), field.Enemy.ObjectInScene.ScenePosition);
        Assert.Empty(ShownBy(field));
    }

    [Fact]
    public void A_skill_for_friends_shows_at_those_it_is_for()
    {
        using var field = new Field(["Knight", "Priest", "Archer"]);
        var (protectedOne, other) = (field.Allies[1], field.Allies[2]);
        protectedOne.GetUnitHandler().SetTarget(true);

        field.Hero.GetUnitHandler().Skill(4);
        field.Step(30);

        var places = ShownBy(field).Select(static effect => effect.ScenePosition).ToArray();
        Assert.Contains(protectedOne.ObjectInScene.ScenePosition, places);
        Assert.DoesNotContain(other.ObjectInScene.ScenePosition, places);
    }

    [Fact]
    public void States_are_seen_until_they_are_taken_away()
    {
        using var field = new Field();
        var shared = field.Hero.GetEffectHandler().GetShareEffectHandler();

        shared.AddAbnormalStateInvoke(AbnormalStateType.Shield);
        shared.AddBuffInvoke(BuffStatType.Speed);
        field.Step(300);
        Assert.Equal([shared.FindSpineEffectHandler(ShareEffectType.Shield)], ShownBy(field));

        shared.RemoveAbnormalStateType(AbnormalStateType.Shield);
        Assert.Empty(ShownBy(field));
    }

    [Fact]
    public void A_trap_lies_there_until_somebody_steps_in()
    {
        using var field = new Field(["Magician"]);
        var traps = new FacilityManager();
        traps.SetMainLayer(field.Layer);
        BaseFacility[] Lying() => [.. field.Layer.VornLayer.Children.OfType<BaseFacility>()];

        traps.AddTrap(field.Hero, 7, new Position(3));
        traps.AddTrap(field.Hero, 8, new Position(4));
        field.Step(120);
        Assert.Equal(field.Layer.GetTileFormationToVector(3, 1, isAlly: false), Lying()[0].ScenePosition);

        traps.InvokeFacility(7, FacilityType.Trap);
        traps.InvokeHitFacilityEffect(7, field.Enemy);
        field.Step(30);
        traps.RemoveTrap(7);
        traps.RemoveTrap(7);
        Assert.Equal(8, Assert.Single(Lying()).FacilityId);
        Assert.Empty(field.Layer.VornLayer.Children.OfType<HitFacilityEffect>());
    }
}
