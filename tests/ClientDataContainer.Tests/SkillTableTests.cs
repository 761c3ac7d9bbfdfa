/*
 * Checks how hand-built skill, target and effect records behave once their own methods have worked
 * on them. The constructor loads the real tables, from which the tests borrow valid effect names
 * and a damage row. Complaints go to a log rather than being thrown, so each test captures it and
 * checks both the results and the lines written.
 */
using MorvelUtils.Log;
using Vorn.Client;

namespace ClientDataContainer.Tests;

public class SkillTableTests
{
    public SkillTableTests() => JsonLoader.InitializeJsonData();

    [Fact]
    public void A_level_without_effects_moves_the_later_ones_up()
    {
        using var log = LogCapture.Start();
        var effects = TemplateContainer<SkillsTemplate>.Find(1005).Level.ConvertAll(level => level.Effect);
        // Five levels go in, the second one empty. Join drops it, so index 1 answers with
        // effects[1], four levels remain at 0 to 3, and index 4 gives null.
        var skill = new SkillsTemplate { Level = [Level(effects[0]), Level([]), Level(effects[1]), Level(effects[2]), Level(effects[3])] };

        skill.Join();

        Assert.Empty(log.Lines);
        Assert.Equal(effects[1][0], skill.GetActiveEffect(1, 0)?.StringId);
        Assert.Null(skill.GetActiveEffects(4));
        Assert.Null(skill.GetActiveEffect(-1, 0));
        Assert.Null(skill.GetPassiveSkillEffects(0));

        static SkillsTemplate.CLevel Level(List<string> effects) => new() { Effect = effects };
    }

    [Theory]
    [InlineData(SkillTarget.RandomEnemy, 2, 1, "invalid target range. min should not be bigger than max 2 -  1")]
    [InlineData(SkillTarget.RandomEnemy, 0, 5, "invalid target range 5")]
    [InlineData(SkillTarget.Me, 0, 9, null)]
    [InlineData(SkillTarget.Max, 0, 0, "cannot identify aggro type Max")]
    public void A_target_out_of_reach_is_reported(SkillTarget type, int min, int max, string? complaint)
    {
        using var log = LogCapture.Start();

        // The range counts only for some types: RandomEnemy is refused at a maximum of 5, while Me
        // passes with 9.
        SkillEffectTemplate.ValidateTarget(new SkillsEffectsTemplate.CTarget { Type = type, TargetableMinRange = min, TargetableMaxRange = max });

        if (complaint is null)
            Assert.Empty(log.Lines);
        else
            Assert.StartsWith(complaint, Assert.Single(log.Lines).Line);
    }

    [Fact]
    public void An_effect_has_the_payload_of_its_kind_only()
    {
        using var log = LogCapture.Start();
        var damage = TemplateContainer<SkillsEffectsDamageTemplate>.Values[0];
        var effect = new SkillsEffectsTemplate { Effect = { Type = SkillEffectType.Damage, Subsection = damage.StringId }, Target = { Type = SkillTarget.Me } };
        var broken = new SkillsEffectsTemplate { Effect = { Type = SkillEffectType.Damage, Subsection = "nowhere" }, Target = { Type = SkillTarget.Me } };

        effect.Join();
        // The subsection names no damage row, so Join logs one complaint and GetDamageType falls
        // back to Max instead of failing.
        broken.Join();

        Assert.Same(damage, effect.GetDamageTemplate());
        Assert.Null(effect.GetBuffTemplate());
        Assert.Equal(damage.Type, effect.GetDamageType());
        Assert.Equal(DamageType.Max, broken.GetDamageType());
        Assert.StartsWith("cannot find effect nowhere", Assert.Single(log.Lines).Line);
    }
}
