/*
 * Puts widgets under the root of a Headless screen, sends them pointer and key input, lets frames
 * pass with Step and then reads their state. Step is needed wherever rows, shown texts or movement
 * are checked, since these follow with the frames and not with the call. Events are written to log
 * in the order in which they arrive, so one comparison proves both that they came and that no
 * others did. ListRow is the row that the list tests fill and click.
 */
using System.Numerics;
using Vorn.Engine.Input;
using Vorn.Engine.Pictures;
using Vorn.Engine.Platform;
using Vorn.Engine.Testing;
using Vorn.Engine.Text;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Xunit;

namespace Vorn.Engine.Tests.Widgets;

public class WidgetTests
{
    private readonly List<string> log = [];

    [Fact]
    public void Code_that_sets_a_value_is_heard_exactly_when_it_changes()
    {
        var group = new ToggleGroup();
        var (first, second) = (new Toggle { Group = group }, new Toggle { Group = group });
        first.Changed += value => log.Add($"first {value}");
        second.Changed += value => log.Add($"second {value}");
        first.IsOn = true;
        first.IsOn = true;
        // Turning on the second switches the first off, and the first is heard before the second.
        second.IsOn = true;
        second.Click(); // one stays chosen
        // The silent call still moves the choice within the group: first is on and second off
        // afterwards, with nothing added to the log.
        first.SetSilently(true);
        Assert.Equal(["first True", "first False", "second True"], log);
        Assert.Equal((true, false), (first.IsOn, second.IsOn));

        log.Clear();
        var sprite = Sprites.Get("ui", "slider-track");
        var slider = new Slider(sprite, sprite, sprite) { Max = 10, WholeNumbers = true };
        slider.Changed += value => log.Add($"{value}");
        // 3.2 is rounded to 3 and heard. 3.4 gives 3 again and is not, 99 is held at Max, and the
        // silent 5 is left out.
        slider.Value = 3.2f;
        slider.Value = 3.4f;
        slider.Value = 99;
        slider.SetSilently(5);
        Assert.Equal(["3", "10"], log);
    }

    [Fact]
    public void A_slider_follows_the_pointer_and_does_not_jump_when_its_handle_is_grasped()
    {
        using var screen = new Headless();
        var slider = new Slider(Sprites.Get("ui", "slider-track"), Sprites.Get("ui", "slider-fill"), Sprites.Get("ui", "slider-handle")).At(100, 100, 456, 56);
        screen.Game.Root.Add(slider);
        slider.Value = 0.5f;

        // At 0.5 the middle of the handle is at 100 + 228 = 328. The press is 15 to the right of
        // it, still on the handle, and that distance must be kept during the drag.
        screen.Game.Pointer.Press(new Vector2(100 + 228 + 15, 128));
        Assert.Equal(0.5f, slider.Value);
        screen.Game.Pointer.MoveTo(new Vector2(100 + 228 + 15 + 100, 128));
        // The handle is 56 wide, so it travels 456 - 56 = 400, and a move by 100 adds 0.25.
        Assert.Equal(0.75f, slider.Value, 0.001f);
        // The drag goes on outside the slider, and the value stops at 1.
        screen.Game.Pointer.MoveTo(new Vector2(9000, 128));
        screen.Game.Pointer.Release(new Vector2(9000, 128));
        Assert.Equal(1, slider.Value);

        // A press on the track brings the middle of the handle to the pointer: (128 - 28) / 400 =
        // 0.25.
        screen.Click(new Vector2(100 + 128, 128)); // on the track
        Assert.Equal(0.25f, slider.Value, 0.001f);
    }

    [Fact]
    public void A_field_is_typed_into_as_everywhere_else()
    {
        // Current is static, so a device that another test has already set is kept.
        Device.Current ??= new Device(Path.Combine(AppContext.BaseDirectory, "data"));
        using var screen = new Headless();
        var input = new TextInput(null, new TextStyle(), new TextStyle()) { MaxLength = 8 }.At(0, 0, 300, 50);
        input.Changed += log.Add;
        input.Submitted += text => log.Add("! " + text);
        screen.Game.Root.Add(input);

        // No field has the focus yet, so this text must leave no entry in the log.
        screen.Type("nobody listens");
        screen.Click(input);
        screen.Type("영웅🐉x");
        screen.Press(Key.Backspace);
        screen.Press(Key.Backspace); // one character, though it counts as two
        screen.Press(Key.Home);
        // The line break is neither kept in the text nor taken as Enter: the log shows "ab영웅" and
        // no submission.
        screen.Type("ab\n");
        screen.Press(Key.SelectAll);
        screen.Press(Key.Cut);
        screen.Press(Key.Paste);
        // The second paste fills the field to exactly its MaxLength of 8, so the dragon after it
        // changes nothing and raises no event.
        screen.Press(Key.Paste);
        screen.Type("🐉"); // would not fit whole
        screen.Press(Key.Enter);
        Assert.Equal(["영웅🐉x", "영웅🐉", "영웅", "ab영웅", "", "ab영웅", "ab영웅ab영웅", "! ab영웅ab영웅"], log);

        log.Clear();
        screen.Press(Key.Backspace);
        // Text in composition is shown at the caret but is not part of Text, and MaxLength does
        // not hold it back: nine characters are on the screen. Typing then replaces it.
        screen.Game.Focus.Current!.Compose("にほ", 2);
        screen.Step();
        Assert.Contains("ab영웅ab영にほ", screen.Texts);
        Assert.Equal("ab영웅ab영", input.Text); // not typed yet
        screen.Type("日");
        Assert.Equal("ab영웅ab영日", input.Text);

        screen.Click(new Vector2(600, 600));
        Assert.Null(screen.Game.Focus.Current);
    }

    [Fact]
    public void The_caret_stays_in_the_field_behind_a_blank_at_the_end()
    {
        using var screen = new Headless();
        var input = new TextInput(null, new TextStyle(), new TextStyle()).At(100, 100, 120, 40);
        screen.Game.Root.Add(input);
        input.Focus();

        screen.Type("more words than fit into it ");

        // The field ends at 220. The text is wider than the field, so it has to scroll, and the
        // caret must stay within the last 20 units although a blank comes before it.
        Assert.InRange(((ITextTarget)input).CaretArea.Left, 200, 220);
    }

    [Fact]
    public void A_long_list_needs_only_the_rows_that_are_seen()
    {
        using var screen = new Headless();
        var list = new ScrollList<ListRow> { Gap = 10 }.At(0, 0, 300, 200);
        screen.Game.Root.Add(list);
        list.Fill(Enumerable.Range(0, 1000), static (row, number) => row.Setup(number));
        screen.Step();
        // A row of 50 and a gap of 10 make 60, so rows start at 0, 60, 120 and 180, and the fourth
        // is just seen within a height of 200.
        Assert.Equal(["0", "1", "2", "3"], list.VisibleRows.Select(static row => row.Text.Text));

        list.Show(500);
        screen.Step();
        Assert.Contains("500", list.VisibleRows.Select(static row => row.Text.Text));
        // After a jump over hundreds of rows there are still only a few nodes, because rows are
        // used again for other numbers.
        Assert.InRange(list.Content.Children.Count, 4, 6);

        var whole = list.VisibleRows.Skip(1).ToArray();
        foreach (var row in whole)
            screen.Click(row.Button);
        Assert.All(whole, static row => Assert.Equal(1, row.Clicks)); // listeners of earlier contents are gone

        for (var i = 0; i < 40; i++)
        {
            screen.Game.Pointer.Scroll(new Vector2(100, 100), -20);
            screen.Step(5);
        }

        Assert.Equal("999", list.VisibleRows.Last().Text.Text);
        // The list stood at its far end. With one row left the offset has to return to 0, and a
        // second is given for that.
        list.Fill(["only"], static (row, _) => row.Setup(7));
        screen.StepSeconds(1);
        Assert.Equal((0, "7"), (list.Offset, list.VisibleRows.Single().Text.Text));
    }

    /// <summary>The second half of a slow double click.</summary>
    [Theory]
    [InlineData(new[] { 2, 3 }, 0)]
    [InlineData(new[] { 1, 2, 3 }, 1)] // nothing else has come there
    public void What_moves_up_in_a_list_takes_no_click_that_was_meant_for_the_row_before(int[] left, int clicks)
    {
        using var screen = new Headless();
        var list = new ScrollList<ListRow>().At(0, 0, 300, 200);
        screen.Game.Root.Add(list);
        Fill(1, 2, 3);
        screen.Step();
        screen.Click(new Vector2(20, 20));
        // Every Setup sets Clicks back to 0, so the first click is no longer counted. If row 1 is
        // gone, row 2 now lies under the pointer and must ignore a click 0.4 seconds later; if row
        // 1 is still there, the click counts.
        Fill(left);
        screen.StepSeconds(0.4);
        screen.Click(new Vector2(20, 20));
        Assert.Equal(clicks, list.VisibleRows.First().Clicks);

        // A second after the change the row takes clicks again, whatever stood there before.
        screen.StepSeconds(0.6);
        screen.Click(new Vector2(20, 20));
        Assert.Equal(clicks + 1, list.VisibleRows.First().Clicks);

        void Fill(params int[] numbers) => list.Fill(numbers, static (row, number) => row.Setup(number));
    }

    [Fact]
    public void A_thrown_list_stays_where_it_is_sent_next()
    {
        using var screen = new Headless();
        var area = new ScrollArea { new Node().Sized(300, 5000) }.At(0, 0, 300, 200);
        screen.Game.Root.Add(area);
        screen.Step();

        // Five moves of 30, a frame apart, give the list speed when it is let go. GlideTo must end
        // that movement, or the offset would drift away from 500.
        screen.Game.Pointer.Press(new Vector2(100, 190));
        for (var y = 160; y > 20; y -= 30)
        {
            screen.Game.Pointer.MoveTo(new Vector2(100, y));
            screen.Step();
        }

        screen.Game.Pointer.Release(new Vector2(100, 20));
        screen.Step(3);
        area.GlideTo(500);
        screen.StepSeconds(2);
        Assert.Equal(500, area.Offset);
    }

    private sealed class ListRow : View
    {
        public Label Text { get; } = new();

        public Button Button { get; } = new Button().At(0, 0, 50, 40);

        public int Clicks { get; private set; }

        protected override Node Build() => new Node { Text, Button }.Sized(300, 50);

        /// <summary>
        /// Runs again each time the row gets new content. On must replace the listener of the Setup
        /// before, or one click would count several times.
        /// </summary>
        public void Setup(int number)
        {
            Text.Text = $"{number}";
            Clicks = 0;
            On(Button, () => Clicks++);
        }
    }
}
