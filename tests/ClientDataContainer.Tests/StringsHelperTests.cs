/*
 * Checks the finished texts that players read, built from the loaded string tables. The chosen
 * language is set through a static call and would outlive a test, so the constructor picks English
 * before each test and Dispose goes back to Korean after it. Where a text can't be made, the
 * result is an empty string and a line in the log, which the tests capture and count.
 */
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client;
using Vorn.Client.UI;

namespace ClientDataContainer.Tests;

public sealed class StringsHelperTests : IDisposable
{
    public StringsHelperTests()
    {
        JsonLoader.InitializeJsonData();
        StringsTemplate.SetLanguageType(LanguageType.English);
    }

    public void Dispose() => StringsTemplate.SetLanguageType(LanguageType.Korean);

    [Fact]
    public void A_text_follows_the_language_of_the_moment()
    {
        Assert.Equal("Cancel", StringsHelper.GetMessage(StringsHelper.Message.Cancel));
        StringsTemplate.SetLanguageType(LanguageType.Japanese);
        Assert.Equal("キャンセル", StringsHelper.GetMessage(StringsHelper.Message.Cancel));
        Assert.Equal("", StringsHelper.GetMessage(123456789));
    }

    /// <summary>
    /// The data hold a backslash followed by n as two characters, which become the platform's line
    /// break. A real line feed, as before "three", stays as it is.
    /// </summary>
    [Fact]
    public void Lines_break_where_the_data_say_so() =>
        Assert.Equal($"one{Environment.NewLine}two\nthree", StringsHelper.GetMessage("one\\ntwo\nthree"));

    [Fact]
    public void Missions_and_conditions_name_what_is_missing()
    {
        using var log = LogCapture.Start();

        Assert.Contains("Fighter", StringsHelper.GetStarConditionMessage(StarCondition.UsedHero, 3, StringsHelper.GetHeroString(1000)));
        Assert.NotEmpty(StringsHelper.GetEnterConditionFailureMessage(StageEnterCondition.JoinedClan));
        Assert.Empty(log.Lines);

        // An undefined condition and an unknown hero each give an empty text and one log line,
        // hence two in all.
        Assert.Equal("", StringsHelper.GetStarConditionMessage((StarCondition)99));
        Assert.Equal("", StringsHelper.GetHeroString(5));
        Assert.Equal(2, log.Lines.Count);
    }

    /// <summary>
    /// The number shown is one less than the argument: 4 is announced as round 3.
    /// </summary>
    [Fact]
    public void The_banner_after_a_duel_counts_it_out() =>
        Assert.Equal("Duel won! Round 3 starts in 10 s", StringsTemplate.GetNextPvpRoundString(4, 10, pvpWin: true));

    [Fact]
    public void Every_set_says_what_it_does()
    {
        using var log = LogCapture.Start();
        // The number of values must match the placeholders of the text, or it comes out empty.
        // Giant takes two values here, the other races one.
        for (var race = RaceType.Human; race < RaceType.Max; race++)
            Assert.NotEmpty(StringsTemplate.GetRaceEffectString(race, race == RaceType.Giant ? [1, 2] : [1]));
        for (var material = MaterialType.Glass; material < MaterialType.Max; material++)
            Assert.NotEmpty(StringsTemplate.GetMaterialEffectString(material, material is MaterialType.Light or MaterialType.Bone or MaterialType.Mithril ? [1, 2] : [1]));
        // For Angel the value also selects the text: 1 and 2 have different ones, and 3 has none
        // and is refused.
        Assert.NotEqual(StringsTemplate.GetRaceEffectString(RaceType.Angel, [1]), StringsTemplate.GetRaceEffectString(RaceType.Angel, [2]));
        Assert.Empty(log.Lines);

        Assert.Equal("", StringsTemplate.GetRaceEffectString(RaceType.Angel, [3]));
        Assert.StartsWith("invalid request Angel", Assert.Single(log.Lines).Line);
    }

    [Fact]
    public void A_skill_tells_what_it_does_in_these_hands()
    {
        var punch = TemplateContainer<SkillsTemplate>.Find(1004);
        var damage = punch.GetActiveEffect(0, 0)!.GetDamageTemplate()!;
        // The factor is a percentage of the attack: with 200 attack, a factor of 50 would add 100
        // to the base damage. The magical attack of 999 would spoil the total if it were used by
        // mistake.
        var total = damage.BaseDamage + 200 * damage.HitFactor / 100;

        var text = StringsHelper.GetDescription(new BaseStats { PhysicalAttack = 200, MagicalAttack = 999 }, punch, 0, gold: 0);

        Assert.Equal(StringsTemplate.GetByTemplateId(3004, [total, damage.BaseDamage, damage.HitFactor]), text);
    }

    [Fact]
    public void A_skill_without_known_numbers_stays_silent()
    {
        using var log = LogCapture.Start();

        Assert.Equal("", StringsHelper.GetDescription(new BaseStats(), new SkillsTemplate { Id = 999, SkillCategory = SkillCategoryType.Normal }, 0, gold: 0));
        Assert.StartsWith("cannot find 999", Assert.Single(log.Lines).Line);
    }

    [Fact]
    public void Every_trade_has_a_title_for_the_list_of_what_is_in_force()
    {
        using var log = LogCapture.Start();
        foreach (var type in Enum.GetValues<SpecialTradeType>())
        {
            var trade = new StageSpecialTradesTemplate { Type = type, Value = 20, DescRef = TemplateContainer<StageSpecialTradesTemplate>.Values[0].DescRef };
            // A title is required even of the types that also log a complaint.
            Assert.NotEmpty(StringsHelper.GetStageSpecialTradesBuffStrings(trade).Title);
        }

        Assert.All(log.Lines, line => Assert.StartsWith("invalid template", line.Line)); // those that act at once never last
    }
}
