/*
 * Checks skills from learning and levels through cooldowns, conditions and targets to passive
 * answers, the choices of the computer player and the numbers in descriptions. Most tests build
 * templates with SkillMaker, give them to a unit of a small duel, act, and compare the text from
 * duel.Tell, which covers what happened since the previous call. Random draws come in a fixed
 * sequence, so an added or removed draw shifts the results expected after it.
 */
using ClientDataContainer;
using GameContents.Battle.AI;
using GameContents.Battle.Effects;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using GameContents.Tests.Battle;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using static GameContents.Tests.Skills.SkillMaker;

namespace GameContents.Tests.Skills;

public class SkillTests
{
    private readonly Duel duel = new();
    private readonly Unit unit;
    private readonly Unit enemy;

    /// <summary>
    /// xunit makes a new instance per test, so each starts with a fresh duel: one ally at 0 and one
    /// enemy at 1.
    /// </summary>
    public SkillTests()
    {
        unit = duel.AddAlly(0);
        enemy = duel.AddEnemy(1);
    }

    /// <summary>
    /// An effect that gives 5 speed for two turns to targets up to four places away on either side.
    /// The name labels the effect in the told text, as in "(First, +Speed, )".
    /// </summary>
    private static SkillsEffectsTemplate Buff(SkillTarget target, string name = "Buff") => new()
    {
        Id = 1,
        Effect = { Type = SkillEffectType.Buff, Duration = 2 },
        Target = { Type = target, TargetableMinRange = -4, TargetableMaxRange = 4 },
        BuffRef = new() { Id = 1, StringId = name, Type = BuffStatType.Speed, Value = 5 },
    };

    /// <summary>
    /// The passive counterpart of Buff: the action says which event triggers it, and the passive
    /// target picks the attacker or the attacked from the two units passed to Invoke.
    /// </summary>
    private static SkillsPassiveEffectsTemplate Answer(PassiveActionType action, PassiveSkillTarget target, string name = "Buff") => new()
    {
        Id = 1,
        Action = action,
        Effect = { Type = SkillEffectType.Buff, Duration = 2 },
        Target = { PassiveTarget = target, Type = SkillTarget.Me },
        BuffRef = new() { Id = 1, StringId = name, Type = BuffStatType.Speed, Value = 5 },
    };

    /// <summary>
    /// Takes the first items of the race in table order, whatever their kind; 0 pieces give an
    /// empty list.
    /// </summary>
    private static List<ItemData> Wear(RaceType race, int pieces) => TemplateContainer<ItemsTemplate>.Values
        .Where(item => item.Race == race)
        .Take(pieces)
        .Select(static (item, index) => new ItemData(index, item.Id))
        .ToList();

    /// <summary>
    /// Both skills are given at level 1, so an expected 2 means that the set adds one level.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(3, 2, 1)] // the first step of the set raises active skills only
    [InlineData(6, 2, 2)]
    public void The_angel_set_raises_skills(int pieces, int activeLevel, int passiveLevel)
    {
        var angel = duel.Add(isAlly: true, 0, items: Wear(RaceType.Angel, pieces));

        Assert.Equal(activeLevel, angel.Give<ActiveSkill>(Active(Buff(SkillTarget.Me)), level: 1).GetLevel());
        Assert.Equal(passiveLevel, angel.Give<PassiveSkill>(Passive(Answer(PassiveActionType.Dead, 0)), level: 1).GetLevel());
    }

    [Fact]
    public void A_cooldown_counts_own_turns_and_the_demon_set_hides_some_of_them()
    {
        // Both units share this template, so any difference between their waits comes from the
        // demon's items.
        var template = Active(Buff(SkillTarget.Me));
        template.CoolDown = 2;
        template.InitialCool = 1;
        var demon = duel.Add(isAlly: true, 0, items: Wear(RaceType.Demon, 3));
        var (skill, quickSkill) = (unit.Give<ActiveSkill>(template), demon.Give<ActiveSkill>(template));
        // The initial cooldown of 1 blocks the skill until one own turn has ended.
        Assert.False(skill.CanUse(checkCoolTime: true));
        unit.OnMyTurnEnded();
        demon.OnMyTurnEnded();

        skill.Start(adjustCoolTime: true, SkillDamageType.ActiveAttackSkill);
        quickSkill.Start(adjustCoolTime: true, SkillDamageType.ActiveAttackSkill);

        // With a cooldown of 2 the count reads 3 right after the start, because the end of the
        // current turn is counted as well. The demon's count reads two less and stops at 0.
        Assert.Equal([3, 2, 1, 0], Enumerable.Range(0, 4).Select(_ => Wait(unit, skill)));
        Assert.Equal([1, 0, 0, 0], Enumerable.Range(0, 4).Select(_ => Wait(demon, quickSkill)));

        // Reads the count before ending the turn, and checks at each step that the skill is usable
        // exactly when the count is 0.
        static int Wait(Unit owner, ActiveSkill skill)
        {
            var turns = skill.GetCoolDownTurns();
            Assert.Equal(turns == 0, skill.CanUse(checkCoolTime: true));
            owner.OnMyTurnEnded();
            return turns;
        }
    }

    [Fact]
    public void A_skill_is_learned_once_raised_twice_and_no_more()
    {
        using var log = LogCapture.Start();
        var skills = unit.GetProperSkillSet();
        unit.Give<ActiveSkill>(Active(Buff(SkillTarget.Me)));
        var reserved = unit.Give<PassiveSkill>(Passive(Answer(PassiveActionType.OnAcquired, PassiveSkillTarget.Attacked)), level: -1);
        var ultimate = unit.Give<ActiveSkill>(Active(Buff(SkillTarget.Me)), level: -1);
        // The category is changed after the skill was given, yet the candidates below follow it,
        // so it is read from the template at each query. An ultimate is offered from 6 on, not at
        // 5.
        ultimate.Template.SkillCategory = SkillCategoryType.Ultimate;
        Assert.DoesNotContain(ultimate, skills.GetLevelUpSkillCandidates(5));
        Assert.Contains(ultimate, skills.GetLevelUpSkillCandidates(6));
        // A skill still to be learned cannot be found by its id.
        Assert.Null(skills.GetSkillById(reserved.Template.Id));
        // Drops what was told so far, so that the count of buffs below starts from nothing.
        duel.Tell();

        // The level goes from -1 to 0, 1 and 2; the fourth call changes nothing and only logs the
        // invalid call.
        for (var i = 0; i < 4; i++)
            skills.ActivateOrLevelUp(reserved.Template.Id);

        Assert.Equal((2, false), (reserved.level, reserved.IsReserved));
        // Splitting at a text that occurs three times gives four pieces, hence the minus one.
        Assert.Equal(3, duel.Tell().Split("+Speed").Length - 1); // it acts each time
        Assert.Contains(log.Lines, static line => line.Line.StartsWith("invalid call!", StringComparison.Ordinal));
        Assert.DoesNotContain(reserved, skills.GetLevelUpSkillCandidates(6));

        skills.ActivateOrLevelUp(ultimate.Template.Id);
        Assert.Same(ultimate, skills.AllActiveSkills[^1]);
    }

    [Fact]
    public void The_effects_of_a_skill_follow_each_other_and_those_without_a_target_are_left_out()
    {
        var unlikely = Buff(SkillTarget.EnemyAll, "Unlikely");
        // A draw must be below the value to pass: 24 fails, and so does 11 against 11. Each of the
        // two enemies gets its own draw.
        unlikely.Condition.Random = new() { IsCondition = true, Value = 11 }; // the draws are 24 and 11
        duel.AddEnemy(2);
        var skill = unit.Give<ActiveSkill>(Active(Buff(SkillTarget.Me, "First"), unlikely, Buff(SkillTarget.PreEffectTargets, "Last"), Buff(SkillTarget.DeadAllyAll)));

        unit.UseSkill(skill);

        // "Last" reaches two units: the enemies targeted by the effect before it, although their
        // draws failed. The effect on dead allies finds nobody and leaves no trace, not even an
        // empty group.
        Assert.Equal("StartSkill, (First, +Speed, ), ?SkillCondition, ?SkillCondition, (Last, +Speed, +Speed, ), EndSkill", duel.Tell());
    }

    [Fact]
    public void Conditions_on_hits_decide_alone()
    {
        var answer = Buff(SkillTarget.EnemyAll);
        // No draw is below 0, so this condition alone could never pass. The target is accepted all
        // the same once its last hit matches, and the empty text at the end shows that nothing was
        // drawn.
        answer.Condition.Random = new() { IsCondition = true, Value = 0 };
        answer.Condition.Hit = new()
        {
            IsCondition = true,
            ValueConditionalRef = new() { Id = 1, Stance = HItConditionStanceType.Target, Criteria = HitConditionCriteriaType.Beat, HitType = [HitType.MagicalNormal] },
        };
        var skill = unit.Give<ActiveSkill>(Active(answer));

        Assert.Empty(skill.GetSatisfiedTargets([enemy], answer));
        enemy.SetLastBeatenSkillHitType(HitType.MagicalNormal);
        Assert.Equal([enemy], skill.GetSatisfiedTargets([enemy], answer));
        // A disabled skill has no satisfied targets, even where the hit condition still holds.
        skill.Enable(false);
        Assert.Empty(skill.GetSatisfiedTargets([enemy], answer));
        Assert.Equal("", duel.Tell());
    }

    [Theory]
    [InlineData(AvailableStateType.AbnormalStateType, 0, true)]
    [InlineData(AvailableStateType.HpUnder, 30, false)] // it has exactly 30 percent
    [InlineData(AvailableStateType.HpUnder, 31, true)]
    [InlineData(AvailableStateType.CanMoveLeft, 1, true)]
    [InlineData(AvailableStateType.CanMoveLeft, 2, false)]
    [InlineData(AvailableStateType.CanMoveLeft, 0, true)]
    [InlineData(AvailableStateType.CanMoveRight, 3, true)]
    [InlineData(AvailableStateType.CanMoveMyDirection, 4, false)]
    [InlineData(AvailableStateType.EnemyExistsOnSameVorn, 0, true)]
    [InlineData(AvailableStateType.AllyAhead, 0, false)]
    [InlineData(AvailableStateType.EnemyNotFullOnVorn, 0, false)] // the fallen keep their place
    [InlineData(AvailableStateType.AllyNotFullOnVorn, 0, true)]
    [InlineData(AvailableStateType.Max, 0, false)]
    public void Situations(AvailableStateType state, int value, bool isGiven)
    {
        // From 1 there is room for one step to the left but not two, and for three steps forward
        // but not four.
        unit.Position = new Position(1);
        // The unit takes 700 of its 1000 health. 300 left is exactly 30 percent, which "under 30"
        // excludes and "under 31" includes.
        unit.Hit(enemy, 700);
        unit.Put(AbnormalStateType.Burning);
        // This enemy dies at once but still counts, so together with the first one and the next
        // the enemies fill the place.
        duel.AddEnemy(1).Hit(unit, 10_000);
        duel.AddEnemy(1);
        // One state of the list is enough: the unit burns but is not stunned.
        var test = new SkillsAvailableTemplate { Id = 1, State = state, Value = value, Ref = [AbnormalStateType.Stun, AbnormalStateType.Burning] };
        var skill = unit.Give<ActiveSkill>(Active(Buff(SkillTarget.Me)));

        Assert.Equal(isGiven, skill.CheckSkillAvailable(test));
        // With a unit to test, inverting flips each result, even that of Max, which otherwise
        // never holds.
        test.IsComplement = true;
        Assert.Equal(!isGiven, skill.CheckSkillAvailable(test));
    }

    [Fact]
    public void One_alternative_suffices_and_a_test_without_units_fails_even_when_inverted()
    {
        // Full health is 100 percent and thus under 101, so the first test holds; Max never does.
        var (holds, fails) = (new SkillsAvailableTemplate { State = AvailableStateType.HpUnder, Value = 101 }, new SkillsAvailableTemplate { State = AvailableStateType.Max });
        // Inverted, Max would hold for any unit, but here there is no reference target to test,
        // and that counts as a failure.
        var nobody = new SkillsAvailableTemplate { Stance = SkillStanceType.RefTarget, State = AvailableStateType.Max, IsComplement = true };
        var skill = unit.Give<ActiveSkill>(Active(Buff(SkillTarget.DeadAllyAll)));

        // Without any alternative the skill is available.
        Assert.True(IsAvailable());
        Assert.True(IsAvailable([holds, fails], [holds]));
        // The first alternative fails because all of its tests must hold, the second because it
        // has nobody to test.
        Assert.False(IsAvailable([holds, fails], [nobody]));

        // Each list becomes one alternative. The template is changed in place before each check,
        // which works because the skill reads its conditions anew.
        bool IsAvailable(params List<SkillsAvailableTemplate>[] alternatives)
        {
            skill.Template.Available.Condition = [.. alternatives.Select(static tests => new SkillsTemplate.CCondition { CaseConditionalRef = tests })];
            return skill.CheckSkillAvailable();
        }
    }

    [Fact]
    public void A_passive_skill_announces_itself_once_for_all_its_answers()
    {
        var once = Answer(PassiveActionType.Attacked, PassiveSkillTarget.Attacker, "Once");
        once.Effect.Once = true;
        // The answer to Dead sits between the two others to show that an action that does not
        // match is passed over without ending the skill.
        var skill = unit.Give<PassiveSkill>(Passive(once, Answer(PassiveActionType.Dead, 0), Answer(PassiveActionType.Attacked, PassiveSkillTarget.Attacked, "Always")));

        Assert.True(skill.Invoke(enemy, unit, PassiveActionType.Attacked));
        Assert.Equal($"[{skill.Template.Id}, (Once, +Speed, ), (Always, +Speed, ), ]", duel.Tell());
        // The enemy is the attacker and gets the buff of "Once", the unit that of "Always": 100 +
        // 5 for each.
        Assert.Equal((105, 105), (enemy.GetSpeed(), unit.GetSpeed()));

        Assert.True(skill.Invoke(enemy, unit, PassiveActionType.Attacked));
        // "Once" is used up. "Always" acts again but replaces its own buff, so the old one goes
        // before the new one comes and speed does not add up.
        Assert.Equal($"[{skill.Template.Id}, (Always, -Speed, +Speed, ), ]", duel.Tell());

        // No answer fits the end of a turn, so Invoke returns false and the skill does not even
        // announce its id.
        Assert.False(skill.Invoke(enemy, unit, PassiveActionType.TurnEnd));
        Assert.Equal("", duel.Tell());
    }

    [Fact]
    public void The_unable_and_the_dead_answer_only_where_their_skill_says_so()
    {
        var (plain, stubborn) = (Answer(PassiveActionType.Attacked, PassiveSkillTarget.Attacker), Answer(PassiveActionType.Attacked, PassiveSkillTarget.Attacker));
        stubborn.IsDisabledAction = true;
        stubborn.IsDeadAction = true;
        var (first, second) = (unit.Give<PassiveSkill>(Passive(plain)), unit.Give<PassiveSkill>(Passive(stubborn)));

        unit.Put(AbnormalStateType.Freezing);
        Assert.Equal((false, true), (Answers(first), Answers(second)));
        // Three own turns pass before the deadly hit, giving the freezing time to run out, so that
        // the second check is about death.
        unit.OnMyTurnEnded();
        unit.OnMyTurnEnded();
        unit.OnMyTurnEnded();
        unit.Hit(enemy, 10_000);
        Assert.Equal((false, true), (Answers(first), Answers(second)));

        bool Answers(PassiveSkill skill) => skill.Invoke(enemy, unit, PassiveActionType.Attacked);
    }

    [Fact]
    public void Units_choose_among_what_they_can_use()
    {
        var brain = new AIActionController();
        Assert.Null(Choose()); // it cannot even walk

        var only = unit.Give<ActiveSkill>(Active(Buff(SkillTarget.Me)));
        // There are no dead allies, so this skill has no target and is never chosen. With one
        // usable skill left, the choice needs no draw.
        unit.Give<ActiveSkill>(Active(Buff(SkillTarget.DeadAllyAll)));
        Assert.Same(only, Choose());
        Assert.Equal("", duel.Tell());

        var (second, third) = (unit.Give<ActiveSkill>(Active(Buff(SkillTarget.Me))), unit.Give<ActiveSkill>(Active(Buff(SkillTarget.Me))));
        // Three usable skills share 100 equally: 24 and 11 fall in the first third, 46 and 65 in
        // the second, 77 in the last.
        Assert.Equal([only, only, second, third, second], Enumerable.Range(0, 5).Select(_ => Choose())); // 24, 11, 46, 77, 65 of 100
        duel.Tell();

        // The preferred skill is drawn for first: 43 is below 44, so one draw settles it. With a
        // probability of 0 the 35 fails, and a second draw of 94 picks the third skill from the
        // equal shares.
        var preference = unit.GetCharactersTemplate().ChooseSkillOnUsable;
        (preference.NameConditionalRef, preference.Prob) = (third.Template, 44); // 43, then 35 and 94
        Assert.Same(third, Choose());
        Assert.Equal("?AIActionSelectActiveSkillUsable", duel.Tell());
        preference.Prob = 0;
        Assert.Same(third, Choose());
        Assert.Equal("?AIActionSelectActiveSkillUsable, ?AIActionSelectActiveSkill", duel.Tell());

        preference.NameConditionalRef = new SkillsTemplate();
        unit.SetLongCooltimeFirst();
        Assert.Null(Choose()); // nothing has a cooldown
        (second.Template.CoolDown, third.Template.CoolDown) = (3, 3);
        // Equal cooldowns go to the skill that was given first, again without a draw.
        Assert.Same(second, Choose());
        Assert.Equal("", duel.Tell());

        ActiveSkill? Choose() => brain.GetUnitActionAtCurrentTurn(unit, unit.GetActiveSkills());
    }

    [Fact]
    public void Who_has_nothing_to_do_walks_to_the_nearest_enemy()
    {
        var hero = new TestBattle(new TestBattle.Settings { Allies = [TestBattle.Knight], Enemies = [TestBattle.Knight] });
        hero.Log.Take();

        // Only the walking skills are offered, so the brain has nothing to decide but the
        // direction, and the enemy stands to the right.
        var move = new AIActionController().GetUnitActionAtCurrentTurn(hero.Ally(), hero.Ally().GetActiveSkills().FindAll(static skill => skill.IsMoveSkill));

        Assert.Same(hero.Ally().GetProperSkillSet().MoveRight, move);
    }

    [Fact]
    public void A_computer_player_picks_a_skill_at_once()
    {
        using var log = LogCapture.Start();
        var controller = new AISkillLevelUpController();
        Assert.Equal(-1, controller.GetLevelUpSkill(3));

        var skill = unit.Give<ActiveSkill>(Active(Buff(SkillTarget.Me)));
        controller.AskLevelUp([skill]);
        // The computer has already picked when asked, so this later choice of another id does not
        // replace its pick.
        controller.SetLevelUpSkill(12, 3);
        Assert.Equal(skill.Template.Id, controller.GetLevelUpSkill(3));

        // Taking back the pick brings the answer to -1 again, the value for no choice.
        controller.ResetLevelUpSkill(skill.Template.Id, 3);
        Assert.Equal(-1, controller.GetLevelUpSkill(3));
    }

    [Fact]
    public void Descriptions_tell_whole_numbers()
    {
        var damage = new SkillsEffectsDamageTemplate
        {
            Id = 1,
            Type = DamageType.Magical,
            BaseDamage = 20,
            HitFactor = 110,
            HpFactor = 3,
            PDFactor = 50,
            MDFactor = 33,
            SpdFactor = 9,
            GoldFactor = 33,
        };
        // The chance stands in the second effect and the duration in the first, so the lookups
        // below must search all effects of a level.
        var hit = Active(Buff(SkillTarget.Me), new SkillsEffectsTemplate { Id = 1, DamageRef = damage, Condition = { Random = { Value = 40 } } });
        var trap = Passive(new SkillsPassiveEffectsTemplate
        {
            Id = 1,
            Effect = { Type = SkillEffectType.Instant },
            InstantRef = new() { Id = 1, Value = 7, TrapConditionalRef = new() { Id = 1, Life = 12, DamageConditionalRef = damage } },
        });

        // Each factor is a percentage, and fractions are cut off: 110% of 200 is 220, 3% of 1000
        // is 30, 50% of 50 is 25, 33% of 100 is 33, 9% of 99 is 8.91 and becomes 8, 33% of 10 is
        // 3.3 and becomes 3.
        Assert.Equal((20, 220, 30, 25, 33, 8, 3), Skill.GetBaseDamageAndAttack(100, 200, 1000, 50, 100, 99, 10, hit, 0));
        // The physical variant takes a single attack value: 110% of 100 is 110.
        Assert.Equal((20, 110, 30, 25, 33, 8), Skill.GetPhysicalBaseDamageAndAttack(100, 1000, 50, 100, 99, hit, 0));
        // The damage is reached through the trap of the instant effect, and level index 3 gives
        // the same numbers because all levels share their effects.
        Assert.Equal((20, 220, 30, 25, 33, 8), Skill.GetTrapDamageAndAttack(100, 200, 1000, 50, 100, 99, trap, 3));
        Assert.Equal((40, 2), (Skill.GetActiveInvokeProb(hit, 1), Skill.GetContinuousStateDuration(hit, 1)));
        Assert.Equal((7, 12), (Skill.GetInstantValue(trap, 0), Skill.GetTrapLife(trap, 0)));
        // The trap's damage does not count as the skill's own, so the hit factor is 0; without a
        // buff the three factors are 0 as well.
        Assert.Equal(0, Skill.GetHitFactor(trap, 0));
        Assert.Equal((0, 0, 0), Skill.GetTriplePassiveBuffIncreasedFactor(trap, 0));
    }

    [Fact]
    public void The_walk_is_replaced_by_the_skill_that_was_learned_last()
    {
        var skills = new SkillSet();
        var (cloudRide, pathfinder) = (TemplateContainer<SkillsTemplate>.Find("Wukong_CloudRide"), TemplateContainer<SkillsTemplate>.Find("Ranger_Pathfinder"));
        // Both skills start unlearned, so neither replaces the walk yet.
        skills.MakeSkills([], [new(cloudRide, -1), new(pathfinder, -1)], unit, duel.Battle);
        Assert.Null(skills.MoveSkillOverride);

        skills.ActivateOrLevelUp(pathfinder.Id);
        skills.ActivateOrLevelUp(cloudRide.Id);
        skills.ActivateOrLevelUp(pathfinder.Id); // raised, not learned anew

        // Going by the last call would give the pathfinder; raising a known skill leaves the
        // override alone.
        Assert.Same(cloudRide, skills.MoveSkillOverride!.Template);
    }

    [Fact]
    public void Fine_print_makes_monsters_leave_more_gold_and_a_higher_level_takes_the_place_of_the_lower()
    {
        duel.AddEnemy(3);
        duel.AddEnemy(3);
        // Index pairs each rate with its position, so the rates belong to levels 0 to 3.
        foreach (var (level, rate) in new[] { 1.2, 1.3, 1.4, 1.5 }.Index())
        {
            // Each time another monster may be meant.
            new PassiveSkill(TemplateContainer<SkillsTemplate>.Find("Merchant_FinePrint"), unit, duel.Battle, level).Invoke(unit, unit, PassiveActionType.OnAcquired);

            // The rates replace each other: after level 1 it is 1.3, not 1.2 and 1.3 combined.
            // Only the enemy side changes; the allies stay at 1.0.
            Assert.Equal((1.0, rate), (duel.Battle.GetDropGoldUpRate(isAlly: true), duel.Battle.GetDropGoldUpRate(isAlly: false)));
        }
    }
}
