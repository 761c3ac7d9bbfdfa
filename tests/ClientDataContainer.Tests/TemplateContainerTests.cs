/*
 * Checks how a table is read from JSON, searched by id or name, and linked to other records. Load
 * fills a container that is static for each record type, and MakeReference then turns the names in
 * the loaded records into references. Since that state is shared, each test has a record type of
 * its own and can't see the rows of another.
 */
using System.Text.Json;
using MorvelUtils.Log;

namespace ClientDataContainer.Tests;

public class TemplateContainerTests
{
    [Fact]
    public void For_each_key_on_its_own_the_first_record_wins()
    {
        // Ids and names are indexed separately. The second record loses id 5 but is still found as
        // "green"; the third loses "red" but is found by id 6. Values follows the ids, so weight 2
        // is missing from it.
        TemplateContainer<AppleTemplate>.Load(
            """
            [
              {"Id": 5, "StringId": "red", "Weight": 1, "Unknown": {"Deep": [1, 2]}},
              {"Id": 5, "StringId": "green", "Weight": 2},
              {"Id": 6, "StringId": "red", "Weight": 3},
              {"Id": 7, "Weight": 4}
            ]
            """);

        Assert.Equal(1, TemplateContainer<AppleTemplate>.Find(5).Weight);
        Assert.Equal(2, TemplateContainer<AppleTemplate>.Find("green").Weight);
        Assert.Equal(1, TemplateContainer<AppleTemplate>.Find("red").Weight);
        Assert.Equal([1, 3, 4], TemplateContainer<AppleTemplate>.Values.Select(apple => apple.Weight));
        Assert.Equal([3, 4], TemplateContainer<AppleTemplate>.Find(apple => apple.Weight > 2).Select(apple => apple.Weight));

        var invalid = TemplateContainer<AppleTemplate>.InvalidData;
        // A failed search returns this one shared record, never null. That holds for the empty
        // name too, although the record with id 7 was given no name.
        Assert.Same(invalid, TemplateContainer<AppleTemplate>.Find(""));
        Assert.Same(invalid, TemplateContainer<AppleTemplate>.Find(99));
        TemplateContainer<AppleTemplate>.Clear();
        Assert.Same(invalid, TemplateContainer<AppleTemplate>.Find(5));
        Assert.Empty(TemplateContainer<AppleTemplate>.Find(_ => true));
    }

    [Fact]
    public void Only_a_reference_that_should_be_there_is_reported()
    {
        TemplateContainer<PearTemplate>.Load(
            """
            [
              {"Id": 1, "StringId": "a", "Needed": "b", "Maybe": "", "Parts": [{"Size": 7}], "Many": ["b", "", "nowhere"]},
              {"Id": 2, "StringId": "b", "Needed": "", "Maybe": "nowhere"}
            ]
            """);
        using var log = LogCapture.Start();

        TemplateContainer<PearTemplate>.MakeReference();

        var pear = TemplateContainer<PearTemplate>.Find(1);
        Assert.Equal("b", pear.NeededRef.StringId);
        Assert.Equal(7, Assert.Single(pear.Parts).Size);
        // A name that can't be resolved keeps its place in the list as the invalid record, whose
        // id is -1, so positions still match those in Many.
        Assert.Equal([2, -1, -1], pear.ManyConditionalRef.Select(one => one.Id));
        // The first record adds two lines, for the empty and the unknown name in Many. The second
        // adds one for its empty Needed and one for its unknown Maybe: an optional name is excused
        // only when empty. The end of each line is cut off from the last " (".
        Assert.Equal(
            ["Pear Reference not found!. Id : ", "Pear Reference not found!. Id : nowhere", "Pear Reference not found!. Id : ", "Pear Reference not found!. Id : nowhere"],
            log.Lines.Select(line => line.Line[..line.Line.LastIndexOf(" (", StringComparison.Ordinal)]));
    }

    [Theory]
    [InlineData("""{"Id": 1}""")]
    [InlineData("""[{"Id": 1}, 5]""")]
    [InlineData("""[{"Id": 1}, {"Id": "one"}]""")]
    [InlineData("""[{"Id": 1}, {"Id": 2, "StringId": null}]""")]
    [InlineData("""[{"Id": 1}, {"Id": 2""")]
    [InlineData("")]
    public void A_text_that_is_no_table_adds_nothing(string text)
    {
        // Several texts begin with a good record, which must not stay behind when a later one
        // fails.
        Assert.ThrowsAny<JsonException>(() => TemplateContainer<PlumTemplate>.Load(text));

        Assert.Empty(TemplateContainer<PlumTemplate>.Values);
    }

    public sealed class AppleTemplate : TemplateBase
    {
        public int Weight { get; set; }
    }

    public sealed class PlumTemplate : TemplateBase;

    public sealed class PearTemplate : TemplateBase
    {
        public string Needed { get; set; } = "";

        /// <summary>
        /// Reads as the invalid record until a reference is set, so callers needn't check for null.
        /// </summary>
        public PearTemplate NeededRef { get => field ?? Invalid<PearTemplate>(); set; }

        public string Maybe { get; set; } = "";

        public PearTemplate MaybeConditionalRef { get => field ?? Invalid<PearTemplate>(); set; }

        public List<string> Many { get; set; } = [];

        public List<PearTemplate> ManyConditionalRef { get; set; } = [];

        public List<CPart> Parts { get; set; } = [];

        /// <summary>
        /// Runs when all rows are loaded, so a record can refer to one that comes after it, as the
        /// first does to "b".
        /// </summary>
        public override void MakeReference()
        {
            NeededRef = Required<PearTemplate>(Needed);
            MaybeConditionalRef = Optional<PearTemplate>(Maybe);
            ManyConditionalRef = RequiredList<PearTemplate>(Many);
        }

        public sealed class CPart
        {
            public int Size { get; set; }
        }
    }
}
