/*
 * Tests the loading and the checking of the game's tables, with the game's own data and with
 * spoilt copies. The fixture has a single folder for copies, and each MakeCopy writes the game's
 * files over it, so a test starts from good tables whatever the one before did to them. Loaded
 * tables sit in static containers that the whole process shares. That is why the class belongs to
 * a collection that runs beside no other.
 */
using MorvelUtils.Log;
using Runner.Checks;
using Vorn.Client;

namespace ClientDataContainer.Tests;

[Collection(nameof(OtherData))]
public class GameDataTests(OtherData otherData)
{
    [Fact]
    public void The_game_s_own_content_has_no_fault()
    {
        var (tables, records, faults, isComplete) = ContentChecker.Run(OtherData.OwnFolder);

        // The count of tables is exact and changes with every table added, while the records have
        // only a lower bound. Both keep a run that read nothing from passing as one without
        // faults.
        Assert.Equal(51, tables);
        Assert.True(records > 6000);
        Assert.Empty(faults);
        Assert.True(isComplete);
    }

    [Fact]
    public void The_shipped_tables_load_without_a_complaint()
    {
        using var log = LogCapture.Start();

        JsonLoader.RefreshJsonData();

        Assert.True(JsonLoader.IsJsonLoaded);
        Assert.Empty(JsonLoader.Faults);
        // The text has just 16 characters, so what follows it in the line may vary. Comparing
        // whole lists also proves that nothing else was logged.
        Assert.Equal(["JosnData Refresh"], log.Lines.Select(line => line.Line[..16]));
    }

    /// <summary>
    /// Where the wrong text only adds a 9, the digit lands in front of the number that is there: 20
    /// would become 920.
    /// </summary>
    [Theory]
    [InlineData("Items", "\"Name\": \"Name_Item_Orc_Gold_Ring\"", "\"Name\": \"Nothing\"", "Items Item_Orc_Gold_Ring Name: there is no Strings \"Nothing\"")]
    [InlineData("Skills", "\"Effect\": [\"Fighter_", "\"Effect\": [\"Nobody_", "Skills Fighter_")]
    [InlineData("Stages", "\"Id\": 1001", "\"Idd\": 1001", "Stages Stage_1001 Id: -1 is missing, negative or stands twice")]
    [InlineData("Strings", "\"Korean\": \"적 하나에게 {0}의", "\"Korean\": \"적 하나에게 {7}의", "Strings SkillDesc_3004 Korean: needs the placeholders")]
    [InlineData("SkillsPassiveEffects", "\"Value\": 25", "\"Value\": 100", "SkillsPassiveEffects Fighter_HitBack_1_1 Condition.Random: a hit that answers hits")]
    [InlineData("Maps", "\"MaxX\": 5", "\"MaxX\": 6", "Maps ")]
    [InlineData("Goods", "\"Value\": ", "\"Value\": -", "Goods Gold_1 Asset.Value: -")]
    [InlineData("Stages", "\"Type\": 12, \"Character\": \"\", \"Value\": ", "\"Type\": 12, \"Character\": \"\", \"Value\": 9", "Stages Stage_1003 EnterCondition: nobody gets beyond ")]
    [InlineData("Achievements", "\"Type\": 0, \"Value\": ", "\"Type\": 0, \"Value\": 9", "Strings Quest_DoArena Korean, English, ")]
    [InlineData("SkillsEffectsAbnormalState", "\"Type\": 7, \"Value\": ", "\"Type\": 7, \"Value\": 9", "Skills Priest_GuardianRing Level[0]: does nothing that measures ")]
    [InlineData("Strings", "taunts the others for 3", "taunts the others for 2", "Skills Fighter_Headbutt Level[1].Description: does something else than the level before")]
    public void The_checker_names_the_spot(string table, string right, string wrong, string report)
    {
        var folder = otherData.MakeCopy();
        var file = Path.Combine(folder, table + ".json");
        var text = File.ReadAllText(file);
        // Only the first occurrence is spoilt. If the text is no longer in the table, the index is
        // -1 and cutting the string throws, so an outdated row fails instead of testing nothing.
        var spot = text.IndexOf(right, StringComparison.Ordinal);
        File.WriteAllText(file, text[..spot] + wrong + text[(spot + right.Length)..]);

        var faults = ContentChecker.Run(folder).Faults;

        Assert.Contains(faults, fault => fault.ToString().StartsWith(report, StringComparison.Ordinal));
    }

    [Fact]
    public void A_missing_table_is_told_and_the_others_load()
    {
        var folder = otherData.MakeCopy();
        File.Delete(Path.Combine(folder, "Maps.json"));
        File.WriteAllText(Path.Combine(folder, "Traps.json"), "[{\n]");
        using var log = LogCapture.Start();

        var faults = GeneratedTemplateLoader.Reload(folder);

        Assert.Equal(["Maps", "Traps"], faults.Select(fault => fault.Table));
        Assert.Empty(TemplateContainer<MapsTemplate>.Values);
        Assert.NotEmpty(TemplateContainer<ItemsTemplate>.Values);
        Assert.Contains(log.Lines, line => line.Line.StartsWith("StoryRounds Reference not found!. Id : ", StringComparison.Ordinal));
    }

    [Fact]
    public async Task Readers_never_meet_a_table_half_full_while_the_data_are_loaded_again()
    {
        // An earlier test may have left the tables of a spoilt copy loaded, and the count below
        // must be that of the full table.
        JsonLoader.RefreshJsonData();
        var complete = TemplateContainer<StringsTemplate>.Values.Count;
        var reload = Task.Run(() => GeneratedTemplateLoader.Reload(OtherData.OwnFolder));

        while (!reload.IsCompleted)
        {
            Assert.Equal(complete, TemplateContainer<StringsTemplate>.Values.Count);
            Assert.NotNull(TemplateContainer<SkillsTemplate>.Find(1005).GetActiveEffects(3));
        }

        // Awaiting also brings up an exception thrown during the reload.
        Assert.Empty(await reload);
    }
}
