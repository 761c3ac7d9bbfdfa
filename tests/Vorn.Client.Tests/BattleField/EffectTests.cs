/*
 * Plays single skills, states and traps on a small Field and checks which effects are visible,
 * where and for how long. Most tests place a hero and an enemy, set a fire time, pass a recorded
 * event to Skill with its slot, and then step frames while reading the scene through ShownBy.
 * RecordOf makes the events for the table of skills. Looping effects are treated as shots in
 * flight and the others as impacts. Positions and fire time have to be set before Skill, which
 * starts the shots.
 */
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.Effects;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Field.Effects;

namespace Vorn.Client.Tests.BattleField;

public sealed class EffectTests
{
    /// <summary>
    /// A row holds the slot being shown and the kind of event recorded during it. "Other damage"
    /// for slot 1 is recorded under slot 2, so it does not belong to the skill shown and those rows
    /// expect nothing.
    /// </summary>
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
    [InlineData("Clown", 3, "other damage", true)]
    [InlineData("Clown", 3, "its own cost", false)]
    public void A_skill_shows_what_it_does(string hero, int slot, string what, bool isShown)
    {
        using var field = new Field([hero]);
        field.PutHero(0);
        field.PutEnemy(4);
        var effects = field.Hero.GetEffectHandler();
        effects.SetFireTime(5000); // so that nothing lands yet

        effects.Skill(RecordOf(field, slot, what), slot);
        field.Step();

        // One frame is enough, as only the presence of an effect counts and not its flight.
        Assert.Equal(isShown, ShownBy(field).Any());
    }

    [Fact]
    public void Whoever_hits_back_during_a_skill_shows_an_effect_of_its_own()
    {
        using var field = new Field(["Succubus"], ["Ranger"]);
        var caster = field.Enemy;
        // The hit comes from slot 5 and names the hero as Source, while the caster is busy with
        // slot 4. FindHitter must go by the event and answer with the hero and 5, not with the
        // caster and 4 it was given.
        var mirrored = new SkillEvent(caster, field.Damage(5).BattleEvent, caster) { Source = field.Hero };

        Assert.Equal((field.Hero, 5), HitShow.FindHitter(mirrored, caster, 4));
    }

    /// <summary>
    /// The texts from the table select the event. Texts without a case of their own, such as "other
    /// damage", reach the default, where slot 1 is replaced by 2 because damage of slot 1 is the
    /// base attack.
    /// </summary>
    private static SkillEvent RecordOf(Field field, int slot, string what)
    {
        var (hero, enemy) = (field.Hero.Unit.GetUnitInfo(), field.Enemy.Unit.GetUnitInfo());
        return what switch
        {
            "base attack" => field.Damage(1),
            "magical damage" => field.Damage(slot, DamageType.Magical),
            "its own cost" => field.Damage(slot, source: SkillDamageType.Consumed),
            "heal" => field.Record(new HealEvent(hero, enemy, 1, 0, 0)),
            "haste" => field.Record(new ReduceAllSkillsCooltimeEvent(hero, 0, 0)),
            "move" => field.Record(new MoveEvent(new Position(1), new Position(2), MoveReason.Moved, 0, 0)),
            _ => field.Damage(slot == 1 ? 2 : slot),
        };
    }

    /// <summary>All that moves or glows because of a skill.</summary>
    private static IEnumerable<SpineEffectHandler> ShownBy(Field field) =>
        field.Hero.ObjectInScene.Descendants().OfType<SpineEffectHandler>().Where(static effect => effect.ActiveInTree);

    /// <summary>
    /// The same skill flies flat at 1.5 and in an arc at 4, so the distance alone decides between
    /// these rows.
    /// </summary>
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
        // The arrow is looked up again in each frame, and the loop ends when no effect is visible
        // or after 40 frames.
        for (var frame = 0; frame < 40 && ShownBy(field).FirstOrDefault() is { } arrow; frame++)
        {
            highest = MathF.Max(highest, arrow.ScenePosition.Y);
            field.Step();
        }

        var chest = field.Enemy.GetUnitHandler().GetEffectTargetTransform().ScenePosition.Y;
        // Half a unit above the chest separates an arc from a flat shot, which may itself start or
        // end a little higher.
        Assert.Equal(isArc, highest > chest + 0.5f);
    }

    /// <summary>
    /// The hero stands at height from and the enemy at height to, so the rows cover a shot upwards,
    /// one on the level and one downwards.
    /// </summary>
    [Theory]
    [InlineData(1.5f, 0.5f)]
    [InlineData(1, 1)]
    [InlineData(0.5f, 1.5f)]
    public void An_arc_ends_at_its_target_however_high_that_stands(float from, float to)
    {
        using var field = new Field(["Archer"]);
        field.Hero.ObjectInScene.ScenePosition = new Vector2(0, from);
        field.Enemy.ObjectInScene.ScenePosition = new Vector2(4, to);
        field.Hero.GetEffectHandler().SetFireTime(600);
        field.Hero.GetEffectHandler().Skill(field.Damage(1), 1);

        var last = Vector2.Zero;
        // Only the looping arrow is followed; an impact that appears at the target must not count
        // as its last place.
        for (var frame = 0; frame < 120 && ShownBy(field).FirstOrDefault(static effect => effect.IsLooping) is { } arrow; frame++)
        {
            last = arrow.ScenePosition;
            field.Step();
        }

        // The last place seen is from the frame before the arrow vanished, so it may fall short of
        // the target by up to 0.8.
        Assert.InRange(Vector2.Distance(last, field.Enemy.GetUnitHandler().GetEffectTargetTransform().ScenePosition), 0, 0.8f);
    }

    [Fact]
    public void An_arrow_never_flies_past_its_target_on_a_slow_machine()
    {
        using var field = new Field(["Archer"]);
        field.PutHero(-3);
        field.PutEnemy(4);
        field.Hero.GetEffectHandler().SetFireTime(300);
        field.Hero.GetEffectHandler().Skill(field.Damage(1), 1);

        while (ShownBy(field).FirstOrDefault(static effect => effect.IsLooping) is { } arrow)
        {
            // The bounds are the places of hero and enemy. A flight of 300 milliseconds takes
            // steps at 85, 170, 255 and 340, and the last would overshoot if the flight were not
            // cut off at its end.
            Assert.InRange(arrow.ScenePosition.X, -3, 4);
            field.Screen.Game.Step(0.085f); // with which one of its places is just behind the target
            // Stepping the game directly allows a frame of this length, so the end of the frame
            // has to be called here as well.
            field.Screen.Game.EndFrame();
        }
    }

    /// <summary>
    /// At 60 frames a second 300 milliseconds are 18 frames, so 22 leave a few to spare. With a
    /// fire time of 0 a single shot may take 2 frames, while skills with several shots get 60 or
    /// 90.
    /// </summary>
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

        // ToArray keeps the shots of this moment. Without it the query would run only after the
        // steps and would miss shots that had already gone.
        var shots = ShownBy(field).Where(effect => effect.IsLooping).ToArray();
        field.Step(mostFrames);

        Assert.DoesNotContain(shots, static shot => shot.ActiveInTree);
    }

    /// <summary>In tenths of a step around the enemy: the shells, and the ice between them. For an enemy on the left all is mirrored.</summary>
    [Theory]
    [InlineData("Sorcerer", 1, "-20,0 -17,10 -5,0 0,-5 0,0 5,10")]
    [InlineData("Sorcerer", -1, "-5,10 0,-5 0,0 5,0 17,10 20,0")]
    [InlineData("Captain", 1, "-14,-6 -8,6 0,0 5,9 9,-8")]
    [InlineData("Captain", -1, "-9,-8 -5,9 0,0 8,6 14,-6")]
    public void A_barrage_covers_the_place_where_the_enemy_stood(string hero, int side, string places)
    {
        using var field = new Field([hero]);
        field.PutHero(0);
        field.PutEnemy(4 * side);
        field.Hero.GetEffectHandler().SetFireTime(300);
        field.Hero.GetEffectHandler().Skill(field.Damage(3), 3);
        // The enemy leaves after the skill has begun, so shells that followed it would land around
        // 0 and not around its old place.
        field.PutEnemy(0);

        // An impact is visible for several frames; the set keeps it once and sorts by X and then
        // Y, the order used in the expected texts.
        var hit = new SortedSet<(int X, int Y)>();
        for (var frame = 0; frame < 120; frame++)
        {
            field.Step();
            // Places are measured from the enemy's old X and from height 1, in tenths: with the
            // enemy at 4, an impact at (2, 1) becomes 10 * (2 - 4) and 0, written "-20,0".
            foreach (var impact in ShownBy(field).Where(static effect => !effect.IsLooping))
                hit.Add(((int)MathF.Round(10 * (impact.ScenePosition.X - 4 * side)), (int)MathF.Round(10 * (impact.ScenePosition.Y - 1))));
        }

        Assert.Equal(places, string.Join(' ', hit.Select(static place => $"{place.X},{place.Y}")));
    }

    [Fact]
    public void The_hook_drags_an_enemy_to_where_it_belongs()
    {
        using var field = new Field(["Berserker"]);
        field.PutHero(0);
        field.PutEnemy(4);
        // The pull carries its goal, (0.8, 1.2), with it; the enemy must end exactly there and not
        // where the hook's flight happens to stop.
        var pull = new MoveImmediatelyEventToVector3(0, 0, 0.8f, 1.2f, MoveReason.Pulled, field.Hero.Unit.GetUnitInfo(), 0, 0);

        field.Hero.GetEffectHandler().Skill(field.Record(pull), 3);
        // Before any frame has passed the hook is the only effect and is still close to the hero
        // who throws it.
        Assert.InRange(Vector2.Distance(field.Hero.GetUnitHandler().GetEffectTargetTransform().ScenePosition, ShownBy(field).Single().ScenePosition), 0, 1.2f);
        field.Step(60);

        Assert.Equal(new Vector2(0.8f, 1.2f), field.Enemy.ObjectInScene.ScenePosition);
        Assert.Empty(ShownBy(field));
    }

    [Fact]
    public void A_skill_for_friends_shows_at_those_it_is_for()
    {
        using var field = new Field(["Knight", "Priest", "Archer"]);
        var (protectedOne, other) = (field.Allies[1], field.Allies[2]);
        // The target is marked before the skill begins, since no recorded event tells the skill
        // whom it is for.
        protectedOne.GetUnitHandler().SetTarget(true);

        field.Hero.GetUnitHandler().Skill(4);
        field.Step(30);

        Assert.True(IsShownAt(protectedOne));
        Assert.False(IsShownAt(other));

        // The effect hangs beneath the caster's node, so it is matched to a unit by its place in
        // the scene and not by its parent.
        bool IsShownAt(UnitData unit) =>
            ShownBy(field).Any(effect => System.Numerics.Vector2.Distance(effect.ScenePosition, unit.ObjectInScene.ScenePosition) < 0.01f);
    }

    [Fact]
    public void States_are_seen_until_they_are_taken_away()
    {
        using var field = new Field();
        var shared = field.Hero.GetEffectHandler().GetShareEffectHandler();

        shared.AddAbnormalStateInvoke(AbnormalStateType.Shield);
        shared.AddBuffInvoke(BuffStatType.Speed);
        field.Step(300);
        // After 300 frames only the shield is left: the effect of the speed buff passes by itself,
        // while a shield stays until it is removed.
        Assert.Equal([shared.FindSpineEffectHandler(ShareEffectType.Shield)], ShownBy(field));

        shared.RemoveAbnormalStateType(AbnormalStateType.Shield);
        Assert.Empty(ShownBy(field));
    }

    [Fact]
    public void A_figure_without_some_effects_shows_the_others()
    {
        using var field = new Field();
        using var log = LogCapture.Start();
        var shield = new SpineEffectHandler(SKColors.White);
        // This figure knows a shield but no burning.
        var shared = new ShareEffectHandler([new SpineEffectHandlerKeyPair("Shield", shield)]);

        shared.AddAbnormalStateInvoke(AbnormalStateType.Burning);
        shared.RemoveAbnormalStateType(AbnormalStateType.Burning);
        shared.AddAbnormalStateInvoke(AbnormalStateType.Shield);

        Assert.True(shield.IsLooping);
        // Exactly one line: adding the missing effect is reported, and removing it must not report
        // it a second time.
        Assert.Single(log.Lines, static line => line.Line.Contains("Burning"));
    }

    [Fact]
    public void A_trap_lies_there_until_somebody_steps_in()
    {
        using var field = new Field(["Magician"]);
        var traps = new FacilityManager();
        traps.SetMainLayer(field.Layer);
        // Reads the layer at each call, so the later checks see the traps that are left and not an
        // earlier list.
        BaseFacility[] Lying() => [.. field.Layer.VornLayer.Children.OfType<BaseFacility>()];

        traps.AddTrap(field.Hero, 7, new Position(3));
        traps.AddTrap(field.Hero, 8, new Position(4));
        field.Step(120);
        // After two seconds without a visitor the first trap is still on its tile, on the enemy's
        // side and in the middle place, 1.
        Assert.Equal(field.Layer.GetTileFormationToVector(3, 1, isAlly: false), Lying()[0].ScenePosition);

        traps.InvokeFacility(7, FacilityType.Trap);
        traps.InvokeHitFacilityEffect(7, field.Enemy);
        field.Step(30);
        traps.RemoveTrap(7);
        // The second removal of the same trap is deliberate: it must neither throw nor take away
        // trap 8.
        traps.RemoveTrap(7);
        Assert.Equal(8, Assert.Single(Lying()).FacilityId);
        // The hit effect must have gone as well, or it would stay behind on the layer after its
        // trap.
        Assert.Empty(field.Layer.VornLayer.Children.OfType<HitFacilityEffect>());
    }
}
