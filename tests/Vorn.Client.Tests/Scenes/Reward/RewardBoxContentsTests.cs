/*
 * Checks what a chest tells about its contents and chances. One test gives numbers straight to
 * GetProbability; the other opens the contents of each chest in the box table through LinesOf,
 * which reads the shown rows back as lists of label texts, and compares them with the templates.
 */
using ClientDataContainer;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes.Reward;

public sealed class RewardBoxContentsTests : IDisposable
{
    private readonly ClientScreen client = new();

    public void Dispose() => client.Dispose();

    /// <summary>
    /// Probabilities are in hundredths of a percent, so 5 reads 0.05. From 100 on only whole
    /// percents are told, and halves go to the even number: 25.5 and 26.5 both become 26.
    /// </summary>
    [Theory]
    [InlineData(5, "0.05")]
    [InlineData(50, "0.5")]
    [InlineData(100, "1")]
    [InlineData(101, "1")]
    [InlineData(2550, "26")]
    [InlineData(2650, "26")]
    [InlineData(10000, "100")]
    public void Chances_are_told_exactly_where_they_are_small(int probability, string text) =>
        Assert.Equal(text, RewardBoxContents.GetProbability(probability));

    [Fact]
    public void Every_chest_says_what_is_in_it()
    {
        foreach (var box in TemplateContainer<BoxesTemplate>.Values)
        {
            var lines = LinesOf(box.StringId);
            Assert.Equal(box.Rewards.Count, lines.Count);
            Assert.All(lines, static line => Assert.NotEmpty(line[0]));
        }

        Assert.Empty(LinesOf("no such chest"));
        // Opened last, so this is the chest in the picture. Its last row holds the description
        // first, then one label for each playable hero of tier 3.
        var legendary = LinesOf("PveBox")[^1];
        client.SavePng("chest-contents");
        Assert.Equal("Pieces of a legendary hero ×2, chance 3%", legendary[0]);
        Assert.Equal(
            TemplateContainer<CharactersTemplate>.Find(static hero => hero is { IsPlayableCharacter: true, Tier: 3 }).Select(static hero => hero.NameRef.Get()),
            legendary.Skip(1));
    }

    private List<List<string>> LinesOf(string box)
    {
        RewardControl.ShowContents("Chest", box);
        client.Screen.StepSeconds(0.3);
        return [.. client.Screen.Game.Root.Descendants().OfType<RewardBoxList>().Where(static line => line.ActiveInTree)
            .Select(static line => line.Children.OfType<Label>().Select(static label => label.Text).ToList())];
    }
}
