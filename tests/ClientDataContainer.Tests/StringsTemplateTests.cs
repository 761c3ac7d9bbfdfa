/*
 * Checks how a string record fills its placeholders and how the key of a skill's description is
 * worked out. Join must run before a text with values is asked for, because until then the record
 * expects none. A wrong number of values gives an empty string, not an exception.
 */
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace ClientDataContainer.Tests;

public class StringsTemplateTests
{
    [Theory]
    [InlineData("{0} and {1}", new object[] { 1, 2 }, "1 and 2")]
    [InlineData("{0} and {0}", new object[] { 1 }, "1 and 1")]
    [InlineData("{0}, {0:00000} and {1}", new object[] { 1234, 0.25 }, "1,234, 01234 and 0.25")] // a placeholder may have a format of its own
    [InlineData("no values", new object[] { }, "no values")]
    [InlineData("only {1}", new object[] { }, "only {1}")] // no unbroken run from {0}: plain text
    [InlineData("{0} and {1}", new object[] { 1 }, "")]
    [InlineData("{0}", new object[] { }, "")]
    [InlineData("{0}{1}{2}{3}{4}{5}", new object[] { 1, 2, 3, 4, 5, 6 }, "")] // more than five are refused
    public void A_text_appears_only_with_as_many_values_as_placeholders(string text, object[] values, string expected)
    {
        using var log = LogCapture.Start();
        var template = new StringsTemplate { Id = 7, English = text, Korean = "{0}" };
        template.Join();

        Assert.Equal(expected, template.Get(LanguageType.English, values));
        Assert.Equal(expected, template.Get(LanguageType.Max, values)); // English is the language of last resort
        // The Korean text has one placeholder whatever the English one has, so it appears only
        // when exactly one value is given.
        Assert.Equal(values.Length == 1 ? "1" : "", template.GetKorean(values));
    }

    [Fact]
    public void Until_everything_is_loaded_only_texts_without_values_come_out()
    {
        using var log = LogCapture.Start();
        var template = new StringsTemplate { Id = 7, Korean = "{0}" };

        // Join has not run, so the expected count is still 0: the raw text comes out without
        // values, and one value is refused.
        Assert.Equal("{0}", template.Get(LanguageType.Korean));
        Assert.Equal("", template.GetKorean([1]));
        Assert.StartsWith("invalid value count! [7] should be [0] given [1]", Assert.Single(log.Lines).Line);
    }

    /// <summary>
    /// The plain key is the skill id plus 2000. Where a level has its own text, that key is
    /// multiplied by 100 and a step added: 1102 at level 3 gives 3102 * 100 + 2 = 310202.
    /// </summary>
    [Theory]
    [InlineData(1001, 3, 3001)]
    [InlineData(1018, 0, 3018)]
    [InlineData(1018, 3, 301801)] // two texts above the first
    [InlineData(1102, 3, 310202)]
    [InlineData(1228, 3, 322802)]
    public void Some_skills_have_a_text_for_each_level(int skillId, int level, int textId) =>
        Assert.Equal(textId, StringsTemplate.GetSkillDescriptionKey(skillId, level));
}
