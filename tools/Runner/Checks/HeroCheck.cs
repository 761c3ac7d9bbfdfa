/*
 * Tests skills, heroes, effects, traps and names for what the battle code and the texts rely on.
 * Run starts with single skills, then takes heroes, shown texts, effects and the pools of states,
 * and ends with names that occur twice. CheckSkill passes texts on to CheckDescriptions, and
 * CheckHero passes playable heroes on to CheckPlayable. Each step only adds to Faults, so later
 * steps also meet rows that earlier ones have reported. CheckShownTexts switches the global
 * language and sets it back at its end. References are followed freely, so the tables must be
 * loaded and ReferenceCheck must have found nothing.
 */
using System.Text.RegularExpressions;
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;

namespace Runner.Checks;

/// <summary>Heroes, monsters and their skills: what the battle takes for granted. Most of these end in a unit that never acts, or in an endless search.</summary>
internal static partial class HeroCheck
{
    /// <summary>
    /// The message in CheckSkill spells this number out, so the two change together.
    /// </summary>
    private const int LevelCount = 4;

    public static void Run(Faults faults)
    {
        foreach (var skill in Records.Of<SkillsTemplate>())
            CheckSkill(skill, faults);
        foreach (var hero in Records.Of<CharactersTemplate>())
            CheckHero(hero, faults);
        CheckShownTexts(faults);
        CheckEffects(faults);
        CheckDispelPools(faults);

        // A monster goes by its name in battle, and units are told apart by it.
        CheckNames(Records.Of<CharactersTemplate>().Select(hero => ((TemplateBase)hero, hero.NameRef)), faults);
        CheckNames(Records.Of<SkillsTemplate>().Select(skill => ((TemplateBase)skill, skill.NameConditionalRef)), faults);
        CheckNames(Records.Of<ItemsTemplate>().Select(item => ((TemplateBase)item, item.NameRef)), faults);
    }

    private static void CheckSkill(SkillsTemplate skill, Faults faults)
    {
        // Equal effect counts collapse into one value, which the pattern below wants to be above
        // zero: 2, 2, 2, 2 passes, while 2, 2, 3, 3 leaves two values and 0, 0, 0, 0 leaves a
        // zero.
        var lengths = skill.Level.Select(level => level.Effect.Count).Distinct().ToList();
        faults.Unless(skill.Level.Count == LevelCount && lengths is [> 0], skill, "Level", "four levels with equally many effects are needed");

        if (skill.SkillCategory == SkillCategoryType.BaseAttack)
        {
            faults.Unless(skill is { Type: SkillType.Active, CoolDown: 0, InitialCool: 0 }, skill, "CoolDown", "a basic attack is always ready");
            faults.Unless(skill.Available.Condition.Count == 0, skill, "Available", "a basic attack has no conditions");
            // When there is no such effect the comparison is with null and therefore false, so a
            // missing first effect is reported too.
            faults.Unless(skill.GetActiveEffect(0, 0)?.GetTarget().TargetableMinRange <= 0, skill, "Level[0].Effect[0]", "a basic attack must reach its own cell");
        }

        foreach (var test in skill.Available.Condition.SelectMany(condition => condition.CaseConditionalRef))
        {
            faults.Unless(test.Stance != SkillStanceType.Trigger, skill, "Available", $"{test.StringId} asks for the state of a trigger, which a use does not have");
            // Passive skills may only ask about the caster; a question about targets needs an
            // active skill.
            faults.Unless(test.Stance == SkillStanceType.Caster || skill.Type == SkillType.Active, skill, "Available", $"{test.StringId} asks for the state of targets, which only active skills have");
        }

        // Move skills are exempt from having texts and an entry in SkillTextNumbers.
        if (skill.SkillCategory != SkillCategoryType.MoveSkill)
            CheckDescriptions(skill, faults);
    }

    private static void CheckDescriptions(SkillsTemplate skill, Faults faults)
    {
        for (var level = 0; level < skill.Level.Count; level++)
        {
            var column = $"Level[{level}].Description";
            // The game finds a description by a key made of skill id and level, not by the
            // reference in the row. Both ways must lead to the same text, or the table would show
            // one thing and the game another.
            var text = Records.Find<StringsTemplate>(StringsTemplate.GetSkillDescriptionKey(skill.Id, level));
            var numbers = SkillTextNumbers.Of(skill, level);
            if (numbers is null)
            {
                // One fault is enough for a skill without an entry, so the remaining levels are
                // skipped.
                faults.Add(skill, column, $"SkillTextNumbers.cs does not say which numbers describe skill {skill.Id}");
                return;
            }

            faults.Unless(!text.IsInvalid() && text == skill.Level[level].DescriptionConditionalRef, skill, column, $"the game shows text {StringsTemplate.GetSkillDescriptionKey(skill.Id, level)} here, not this one");
            // A missing text has just been reported, so the loop does not start for it. Otherwise
            // every language must fit the number of values that the code supplies.
            for (var language = LanguageType.Korean; language < LanguageType.Max && !text.IsInvalid(); language++)
                TextCheck.CheckParams(text, language, numbers.Length, faults);
        }
    }

    // Reads every description as a player would. English shows it best when a number does not fit its sentence.
    private static void CheckShownTexts(Faults faults)
    {
        // The language is shared by the whole program. It is kept here and put back at the end, so
        // that later checks do not run in English by accident.
        var language = StringsTemplate.GetLanguageType();
        StringsTemplate.SetLanguageType(LanguageType.English);
        foreach (var hero in Records.Of<CharactersTemplate>())
        {
            foreach (var skill in hero.Skills)
            {
                // Starts afresh for each skill, so that only levels of the same skill are
                // compared.
                var textBefore = "";
                for (var level = 0; level < skill.Level.Count; level++)
                {
                    // One capture for each level, closed at the end of the turn, so that every
                    // logged line can be pinned to the skill and level whose text caused it.
                    using var log = LogCapture.Start();
                    var text = StringsHelper.GetSkillExplanation(skill, new CharacterUpgradedData { TemplateId = hero.Id }, level);
                    foreach (var (_, line) in log.Lines)
                        faults.Add(skill, $"Level[{level}]", line);
                    if (text.Length == 0 || OddNumber().IsMatch(text))
                        faults.Add(skill, $"Level[{level}].Description", $"reads wrong: \"{text}\"");
                    // Equal texts on neighbouring levels are accepted when the numbers behind them
                    // are equal too, or when the text contains "level" in lower case. Monsters are
                    // left out.
                    if (hero.IsPlayableCharacter && text == textBefore && !text.Contains("level", StringComparison.Ordinal) && !NumberCheck.NumbersOf(skill, level).SequenceEqual(NumberCheck.NumbersOf(skill, level - 1)))
                        faults.Add(skill, $"Level[{level}].Description", $"does something else than the level before, but reads the same: \"{text}\"");
                    textBefore = text;
                }
            }
        }

        StringsTemplate.SetLanguageType(language);
    }

    /// <summary>
    /// Finds a lone zero, or 1 before a plural. "0 damage" and "1 turns" match; "10", "0.5", "11
    /// turns" and "1 turn" do not. The look behind keeps the tail of a longer number from counting
    /// as a number of its own.
    /// </summary>
    [GeneratedRegex(@"(?<![\d.,])(0(?![\d.,]\d|\d)|1 (turns|cells)\b)")]
    private static partial Regex OddNumber();

    private static void CheckHero(CharactersTemplate hero, Faults faults)
    {
        // Skills that miss one of the conditions are dropped first, so a move with a cooldown
        // counts as absent. Sorting makes the order in the table irrelevant, and the comparison
        // then allows exactly one move to the left and one to the right: left, left, right fails.
        var moves = hero.MoveSkillConditionalRef
            .Where(skill => skill is { Type: SkillType.Active, CoolDown: 0, SkillCategory: SkillCategoryType.MoveSkill } && skill.GetActiveEffect(0, 0)?.GetTarget().Type == SkillTarget.Me)
            .Select(skill => skill.GetActiveEffect(0, 0)!.GetInstantTemplate()?.Type)
            .Order();
        faults.Unless(moves.SequenceEqual([InstantType.MoveLeft, InstantType.MoveRight]), hero, "MoveSkill", "one skill for each direction is needed, active, without cooldown, on itself");

        // A category without skills has no entry in the dictionary and counts as 0 below.
        var counts = hero.Skills.CountBy(skill => skill.SkillCategory).ToDictionary();
        var baseAttacks = counts.GetValueOrDefault(SkillCategoryType.BaseAttack);
        var ultimates = counts.GetValueOrDefault(SkillCategoryType.Ultimate);
        var normals = counts.GetValueOrDefault(SkillCategoryType.Normal);
        if (hero.IsPlayableCharacter)
        {
            CheckPlayable(hero, faults);
            // The minimum is 1 + 1 + 4 = 6, the number of places. A hero may have more of each to
            // choose from.
            faults.Unless(baseAttacks >= 1 && ultimates >= 1 && normals >= 4, hero, "Skill", "one basic attack, one ultimate and four others are needed to fill six places");
        }
        else
        {
            // With a single skill that must be the basic attack, and an ultimate is not allowed.
            // With two to six, exactly one is the basic attack and one the ultimate.
            faults.Unless(baseAttacks == 1 && ultimates == (hero.Skills.Count > 1 ? 1 : 0) && hero.Skills.Count <= 6, hero, "Skill", "a monster needs one basic attack, and one ultimate when it has more");
        }

        // Skill holds the hero's own entries with priority and default mark, whereas Skills holds
        // the skills themselves.
        faults.Unless(hero.Skill.All(skill => skill.Priority >= 1), hero, "Skill", "every priority must be 1 or more");
        faults.Unless(hero.Base.Speed > 0, hero, "Base.Speed", "a unit without speed never acts");

        // The record is found by the numeric id and must then carry the same string id, so a row
        // that matches in only one key is reported.
        var animation = Records.Find<CharactersSkillAnimationTemplate>(hero.Id);
        faults.Unless(animation.StringId == hero.StringId && animation.Skills.Count >= 10, hero, "StringId", "CharactersSkillAnimation needs a record with the same two keys and ten entries");
    }

    private static void CheckPlayable(CharactersTemplate hero, Faults faults)
    {
        // FindFault answers null when the set obeys the rules, so the default set is held to the
        // rules for grade 1.
        var first = hero.Skill.Where(skill => skill.Default).Select(skill => skill.NameConditionalRef).ToList();
        faults.Unless(first.Count == Consts.MaxSkillCount && SkillSetRules.FindFault(first, grade: 1) is null, hero, "Skill", "the default skills must be six, with one basic attack, one ultimate and two passive ones");
        faults.Unless(hero.Tier is >= 0 and <= 3, hero, "Tier", "must be 0 to 3");

        var levelUps = Records.Of<CharactersLevelUpTemplate>().Where(levelUp => levelUp.NameRef == hero).Select(levelUp => levelUp.UpLevel);
        // There is no row for level 1, where a hero starts. With a maximum of 10 the range holds
        // nine numbers, 2 to 10.
        faults.Unless(levelUps.SequenceEqual(Enumerable.Range(2, Consts.MaxExternalLevel - 1)), hero, "StringId", $"CharactersLevelUp needs the levels 2 to {Consts.MaxExternalLevel} in their order");

        var recommendations = Records.Of<CharactersRecommendationTemplate>().Where(recommendation => recommendation.CharacterRef == hero).ToList();
        // The number behind Max is taken as the count of real values, so each enum must start at 0
        // without gaps. Distinct keeps a repeated entry from hiding a missing one.
        faults.Unless(
            recommendations is [var one]
            && one.Stat.Select(stat => stat.Type).Distinct().Count() == (int)StatType.Max
            && one.Race.Select(race => race.Type).Distinct().Count() == (int)RaceType.Max
            && one.Material.Select(material => material.Type).Distinct().Count() == (int)MaterialType.Max,
            hero, "StringId", "CharactersRecommendation needs one record with every stat, race and material");

        var skins = Records.Of<SkinsTemplate>().Where(skin => skin.CharacterRef == hero).ToList();
        // Two counts of one are not enough, since the default skin and the skin of tier 0 could be
        // different ones; the last test makes them the same.
        faults.Unless(skins.Count(skin => skin.IsDefault) == 1 && skins.Count(skin => skin.Tier == 0) == 1 && skins.Exists(skin => skin is { IsDefault: true, Tier: 0 }),
            hero, "StringId", "Skins needs exactly one default look, of tier 0");
    }

    /// <summary>
    /// Such a hit sets off the same skill again, its owner's or that of an opponent who has it too. Neither death nor a
    /// condition on hits ends this for certain: a hit can do no damage, and the chance counts only without such a condition.
    /// </summary>
    private static bool AnswersHitsForEver(SkillsPassiveEffectsTemplate effect) =>
        effect.Type() == SkillEffectType.Damage
        && !effect.Effect.Once
        && effect.Action is PassiveActionType.BeforeAttack or PassiveActionType.Attack or PassiveActionType.AllyAttack
            or PassiveActionType.Attacked or PassiveActionType.AllyAttacked
        && (effect.Condition.GetHit().IsCondition || effect.Condition.GetRandom() is not { IsCondition: true, Value: < 100 });

    private static void CheckEffects(Faults faults)
    {
        // Effects are named by string id in the levels. A skill that no hero has still counts as a
        // user.
        var used = Records.Of<SkillsTemplate>().SelectMany(skill => skill.Level).SelectMany(level => level.Effect).ToHashSet();
        foreach (var effect in Records.Of<SkillsEffectsTemplate>().Concat<SkillEffectTemplate>(Records.Of<SkillsPassiveEffectsTemplate>()))
        {
            faults.Unless(used.Contains(effect.StringId), effect, "StringId", "no skill has this effect");
            faults.Unless(effect.Condition.Random.Value <= 100, effect, "Condition.Random", "a chance is 100 at most");

            if (effect.AbnormalStataRef is { } state)
            {
                // A duration of -1 means without end, which is refused for these four states.
                faults.Unless(
                    effect.GetDuration() != -1 || state.Type is not (AbnormalStateType.Poison or AbnormalStateType.Burning or AbnormalStateType.Bleed or AbnormalStateType.Sleep),
                    effect, "Effect.Duration", $"{state.Type} must end some time");
            }

            var target = effect.GetTarget();
            // For the target kinds listed here the range columns are not judged. For the others -1
            // to 2 passes, while 2 to -1 and -5 to 0 fail.
            if (target.Type is not (SkillTarget.None or SkillTarget.Me or SkillTarget.PreEffectTargets or SkillTarget.AllyAllExceptMe or SkillTarget.EmptyEnemyVorn))
            {
                faults.Unless(target is { TargetableMinRange: >= -4, TargetableMaxRange: <= 4 } && target.TargetableMinRange <= target.TargetableMaxRange,
                    effect, "Target", "the range must lie between -4 and 4, the smaller end first");
            }
        }

        // Damage on an attack with a chance of 50 passes. With a chance of 100, without a chance,
        // or with a condition on hits beside it, the same effect is reported, unless it is marked
        // Once.
        foreach (var effect in Records.Of<SkillsPassiveEffectsTemplate>())
            faults.Unless(!AnswersHitsForEver(effect), effect, "Condition.Random", "a hit that answers hits needs a chance below 100, or the answers never end");

        // Each kind of instant effect is asked only for the column it needs, so an empty Trap
        // matters to CreateTrap alone.
        foreach (var instant in Records.Of<SkillsEffectsInstantTemplate>())
        {
            faults.Unless(instant.Type != InstantType.Hide, instant, "Type", "units hide by a state, not by an instant effect");
            faults.Unless(instant.Type != InstantType.CreateTrap || !instant.TrapConditionalRef.IsInvalid(), instant, "Trap", "there is no trap to lay");
            faults.Unless(instant.Type != InstantType.Summon || !instant.CharacterConditionalRef.IsInvalid(), instant, "Character", "there is nobody to summon");
        }

        // Zero fails, and so does anything below -1.
        foreach (var trap in Records.Of<TrapsTemplate>())
            faults.Unless(trap.Life is -1 or >= 1, trap, "Life", "must be 1 or more, or -1 for ever");
    }

    // Some effects add three random states out of these.
    private static void CheckDispelPools(Faults faults)
    {
        var states = Records.Of<SkillsEffectsAbnormalStateTemplate>();
        // One match is enough. Poison, Burning and Bleed count only with a Value of 5, the other
        // bad states with any.
        faults.Unless(
            states.Any(state => state.Type is AbnormalStateType.Stun or AbnormalStateType.Sleep or AbnormalStateType.Restrict or AbnormalStateType.Freezing or AbnormalStateType.Unrecoverable
                || (state.Type is AbnormalStateType.Poison or AbnormalStateType.Burning or AbnormalStateType.Bleed && state.Value == 5)),
            "SkillsEffectsAbnormalState", "there is no bad state to draw");
        // Hide counts as a good state only with a Value of 0.
        faults.Unless(
            states.Any(state => state.Type is AbnormalStateType.Shield or AbnormalStateType.Provoke or AbnormalStateType.Immunity or AbnormalStateType.BloodSuckingHit or AbnormalStateType.CriticalDefence
                || state is { Type: AbnormalStateType.Hide, Value: 0 }),
            "SkillsEffectsAbnormalState", "there is no good state to draw");
    }

    /// <summary>
    /// Names are compared within one language at a time, because two that differ in one language
    /// can coincide in another.
    /// </summary>
    private static void CheckNames(IEnumerable<(TemplateBase Owner, StringsTemplate Name)> names, Faults faults)
    {
        for (var language = LanguageType.Korean; language < LanguageType.Max; language++)
        {
            // A shared name gives one fault for each language, on the last owner and naming the
            // first. With three owners the middle one is not mentioned.
            foreach (var name in names.GroupBy(entry => entry.Name.Get(language)).Where(name => name.Count() > 1))
                faults.Add(name.Last().Owner, "Name", $"{name.First().Owner.StringId} is called {name.Key} as well ({language})");
        }
    }
}
