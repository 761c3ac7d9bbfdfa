using MorvelUtils.Log;
using Vorn.Client;

namespace ClientDataContainer.Tests;

public class GameDataTests
{
    [Fact]
    public void The_shipped_tables_load_without_a_complaint()
    {
        using var log = LogCapture.Start();

        JsonLoader.InitializeJsonData();

        Assert.True(JsonLoader.IsJsonLoaded);
        Assert.Empty(JsonLoader.Faults);
        Assert.Empty(log.Lines);
        Assert.Equal("Headbutt", TemplateContainer<SkillsTemplate>.Find(1005).NameConditionalRef.English);
    }
}
