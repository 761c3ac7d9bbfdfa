/*
 * Follows a text through its three stages: TaggedText.Read turns a string into letters with
 * colours, LineBreaking.Break divides the letters into lines, and TextLayout fits the whole into a
 * given room. The first two are checked letter by letter. Layouts are checked against widths
 * measured in the same test or against ranges, so that the tests need no exact letter widths.
 * Fonts.Script is static and keeps its value after a test has set it.
 */
using Vorn.Engine.Text;
using Xunit;

namespace Vorn.Engine.Tests.Text;

public class TextLayoutTests
{
    /// <summary>
    /// The room behaves as if counted in wide letters: the four of 勝った！ fill a room of 4, while six
    /// Latin letters such as "incomp" fit into the same room. A bar in the expected text stands for
    /// a line break.
    /// </summary>
    [Theory]
    [InlineData(Script.English, "one two three", 4.5f, "one two|three")]
    [InlineData(Script.English, "one  two", 2.5f, "one|two")] // blanks hang over the edge
    [InlineData(Script.English, "incomprehensible", 4, "incomp|rehens|ible")] // no line is long enough for it
    [InlineData(Script.English, "a\n\nb", 9, "a||b")]
    [InlineData(Script.Korean, "우리는 함께 싸운다", 4, "우리는|함께|싸운다")] // between words, not inside them
    [InlineData(Script.Korean, "적 하나에게 피해를 줍니다. (35 + 공격력의 105%)", 13, "적 하나에게 피해를 줍니다.|(35 + 공격력의 105%)")] // nor inside brackets
    [InlineData(Script.Japanese, "今日は、雨が降る。", 3, "今日|は、|雨が|降る。")] // no line begins with a comma
    [InlineData(Script.Japanese, "勝った！　次へ", 4, "勝った！|次へ")] // nor with the wide blank after a mark
    [InlineData(Script.Japanese, "仲間の装備を確認する", 8, "仲間の装備を|確認する")] // between phrases
    [InlineData(Script.ChineseSimplified, "战斗就开始了", 4.5f, "战斗就|开始了")]
    [InlineData(Script.ChineseSimplified, "每击中一名敌人", 6, "每击中|一名敌人")] // the game has its own words
    [InlineData(Script.ChineseSimplified, "（30＋80%物理攻击＋50%物理防御）", 10, "（30＋80%物理攻击|＋50%物理防御）")] // a sum is read part by part
    [InlineData(Script.ChineseSimplified, "他说（再见）了", 3, "他说|（再|见）了")] // nor ends with an opening bracket
    public void Lines_break_as_their_language_wants(Script script, string text, float room, string expected)
    {
        // The script has to be set before Break, since it decides where a line may end.
        Fonts.Script = script;
        var (letters, lines) = (new List<Letter>(), new List<TextLine>());
        TaggedText.Read(text, new TextStyle(), letters);
        LineBreaking.Break(letters, room, lines);

        // Start and End leave out the blanks at a break, so both blanks of "one  two" are in
        // neither line. An empty line has Start equal to End and shows as nothing between two
        // bars.
        Assert.Equal(expected, string.Join('|', lines.Select(line => string.Concat(letters[line.Start..line.End].Select(letter => char.ConvertFromUtf32(letter.Codepoint))))));
        Assert.All(lines, line => Assert.InRange(line.Width, 0, room));
    }

    /// <summary>
    /// Tags give red, green, blue and then alpha, but the expected values have alpha first:
    /// #00000080 becomes 80000000. Six digits mean full alpha, a closing tag returns to the colour
    /// outside it, and one closing tag too many is swallowed without effect.
    /// </summary>
    [Theory]
    [InlineData("a<color=#00ff00ff>b</color>c", "a:ffffffff b:ff00ff00 c:ffffffff")]
    [InlineData("<color=#ff7f00>a<color=#00000080>b</color></color></color>c", "a:ffff7f00 b:80000000 c:ffffffff")]
    [InlineData("a<b 3<4>", "a:ffffffff <:ffffffff b:ffffffff  :ffffffff 3:ffffffff <:ffffffff 4:ffffffff >:ffffffff")]
    [InlineData("x{half}y", "x:ffffffff \ufffd:ffffffff y:ffffffff")] // of a careless peer
    public void Tags_colour_and_everything_else_is_text(string text, string expected)
    {
        var letters = new List<Letter>();
        // Half of a surrogate pair does not survive in an attribute's string, so it is put in
        // here. Read must turn it into U+FFFD, because ConvertFromUtf32 throws on a lone
        // surrogate.
        TaggedText.Read(text.Replace("{half}", "\ud83d"), new TextStyle(), letters);
        Assert.Equal(expected, string.Join(' ', letters.Select(letter => $"{char.ConvertFromUtf32(letter.Codepoint)}:{(uint)letter.Colour:x8}")));
    }

    [Fact]
    public void A_name_can_not_colour_the_question_it_stands_in()
    {
        // The name holds a colour tag, an unknown tag and a closing tag. After Quote all three
        // must come out as letters, while the size tags around them still work as tags.
        const string Name = "<color=red><b>Ann</color>";
        var letters = new List<Letter>();
        TaggedText.Read($"<size=40>Promote {TaggedText.Quote(Name)}?</size>", new TextStyle(), letters);
        Assert.Equal($"Promote {Name}?", string.Concat(letters.Select(static letter => char.ConvertFromUtf32(letter.Codepoint))));
        Assert.Single(letters.Select(static letter => letter.Colour).Distinct());
    }

    [Fact]
    public void A_text_gets_smaller_then_narrower_and_only_then_is_cut()
    {
        var style = new TextStyle { Size = 30, SmallestSize = 18, Narrowest = 0.85f };
        // A room of 0 sets no limit, so this gives the natural width at size 30.
        using var full = new TextLayout("Tournament ranking", style, 0, 0);
        var width = full.Size.Width;

        // 0.7 of the width needs size 30 * 0.7 = 21, which is above the smallest size, so
        // shrinking alone is enough.
        using var smaller = new TextLayout("Tournament ranking", style, width * 0.7f, 40);
        Assert.InRange(smaller.FontSize, 20, 22);
        Assert.InRange(smaller.Size.Width, width * 0.6f, width * 0.7f + 1);

        // 0.55 would need size 16.5, so the size stops at 18, where the text takes 0.6 of the
        // width. Narrowing to 0.55 / 0.6 = 0.92 does the rest and stays above 0.85.
        using var narrower = new TextLayout("Tournament ranking", style, width * 0.55f, 40);
        Assert.Equal(18, narrower.FontSize);
        Assert.Equal(width * 0.55f, narrower.Size.Width, 1f);

        // Size 18 narrowed to 0.85 still takes 0.51 of the width, so here letters have to go.
        using var cut = new TextLayout("Tournament ranking", style, width * 0.3f, 40);
        Assert.InRange(cut.Size.Width, width * 0.2f, width * 0.3f + 1);

        using var block = new TextLayout(string.Concat(Enumerable.Repeat("many words ", 60)), style.Wrapped, 200, 100);
        Assert.InRange(block.Size.Height, 60, 110);
    }

    [Fact]
    public void Letters_are_hardly_smaller_when_that_keeps_a_bracket_whole()
    {
        const string text = "Deals 855 damage (30 + 62% of attack) to one enemy";
        var style = new TextStyle { Size = 20 }.Wrapped;
        // Measures the bracket alone at size 20. Four units more than that keep the size, and four
        // units less make the text shrink to 18 or 19 instead of breaking inside the bracket.
        using var whole = new TextLayout("(30 + 62% of attack)", style, 0, 0);
        using var roomy = new TextLayout(text, style, whole.Size.Width + 4, 0);
        using var tight = new TextLayout(text, style, whole.Size.Width - 4, 0);
        Assert.Equal(20, roomy.FontSize);
        Assert.InRange(tight.FontSize, 18, 19);
    }

    [Fact]
    public void Centred_lines_are_of_about_the_same_length()
    {
        const string text = "You can enter the arena after the third stage of the first land";
        var style = new TextStyle().Wrapped;
        using var ragged = new TextLayout(text, style, 400, 0);
        using var centred = new TextLayout(text, style.Centred, 400, 0);
        // Equal heights mean that balancing adds no line. The widest line gets shorter because its
        // words move down: lines of 380 and 150 would become two of about 265.
        Assert.Equal(ragged.Size.Height, centred.Size.Height);
        Assert.InRange(centred.Size.Width, ragged.Size.Width * 0.5f, ragged.Size.Width * 0.85f);
    }
}
