/*
 * Checks which node hears of a press, click, hold, drag or drop, and which clicks are left out as
 * double or as aimed at something too new. Nodes made by Taker write their name into the log when
 * clicked, and the tests compare that log with the expected order. The log is a field, but xUnit
 * makes a new object for each test case, so it begins empty. Time passes only through steps, so
 * the waits between clicks are part of what is tested.
 */
using System.Numerics;
using Vorn.Engine.Testing;
using Vorn.Engine.Widgets;
using Xunit;

namespace Vorn.Engine.Tests.Input;

public class PointerTests
{
    private readonly List<string> log = [];

    private Node Taker(string name)
    {
        var node = new Node { Name = name };
        node.Pointer.Clicked = _ => log.Add(name);
        return node;
    }

    [Fact]
    public void A_click_goes_to_the_topmost_taker_or_up_to_a_parent_that_takes_it()
    {
        using var screen = new Headless();
        var popup = Taker("popup").At(100, 100, 400, 300);
        var button = Taker("button").At(50, 50, 100, 50);
        popup.Add(new Node { BlocksPointer = true }.At(200, 50, 100, 50)); // only ground
        popup.Add(button);
        screen.Game.Root.Add(Taker("scenery").Stretched());
        screen.Game.Root.Add(popup);
        screen.Game.Root.Add(new Node { BlocksPointer = true }.At(900, 0, 100, 100)); // keeps clicks from the scenery

        // The popup covers 100 to 500 across and the button 150 to 250. The first point hits the
        // button, the second the blocking node, whose click goes up to the popup, and the third
        // the scenery. The last one hits a blocker with no taker above it and logs nothing.
        foreach (var point in (Vector2[])[new(160, 160), new(310, 160), new(600, 600), new(950, 50)])
            screen.Click(point);
        popup.IgnoresPointer = true;
        // An ignored popup takes its button with it, so the click reaches the scenery.
        screen.Click(new Vector2(160, 160));
        popup.IgnoresPointer = false;
        screen.StepSeconds(0.3); // or it would be a double click
        // Mirrored around its middle at 300, the button lies from 350 to 450: 160 now finds only
        // the popup and 440 the button.
        popup.Scale = new Vector2(-1, 1); // the button is on the other side now
        screen.Click(new Vector2(160, 160));
        screen.Click(new Vector2(440, 160));
        popup.Alpha = 0; // nobody clicks what can't be seen
        screen.StepSeconds(0.3);
        screen.Click(new Vector2(440, 160));

        Assert.Equal(["button", "popup", "scenery", "scenery", "popup", "button", "scenery"], log);
    }

    [Fact]
    public void A_click_needs_both_ends_on_the_same_node()
    {
        using var screen = new Headless();
        var button = new Button().At(0, 0, 100, 50);
        button.Clicked += () => log.Add("click");
        screen.Game.Root.Add(button);

        // Three halves of clicks follow: pressed inside and released outside, the other way round,
        // and pressed but cancelled.
        screen.Game.Pointer.Press(new Vector2(10, 10));
        Assert.True(button.IsDown);
        screen.Game.Pointer.Release(new Vector2(300, 10));
        screen.Game.Pointer.Press(new Vector2(300, 10));
        screen.Game.Pointer.Release(new Vector2(10, 10));
        screen.Game.Pointer.Press(new Vector2(10, 10));
        screen.Game.Pointer.Cancel(); // another window came to the front

        Assert.False(button.IsDown);
        Assert.Empty(log);
    }

    [Fact]
    public void What_is_dragged_is_dropped_first_and_then_the_drag_ends()
    {
        using var screen = new Headless();
        var item = new Node().At(0, 0, 50, 50);
        item.Pointer.Clicked = _ => log.Add("click");
        item.Pointer.DragBegan = _ => log.Add("begin");
        item.Pointer.Dragged = args => item.Position += args.Delta; // it lies under the pointer all the time
        item.Pointer.DragEnded = _ => log.Add("end");
        var slot = new Node { Name = "slot" }.At(400, 300, 60, 60);
        slot.Pointer.Dropped = args => log.Add(args.Source == item ? "drop" : "?");
        // The item comes last and so lies above the slot; the drop must look past the dragged node
        // to find the slot under it.
        screen.Game.Root.Add([slot, item]);

        screen.Drag(item, slot);
        Assert.Equal(["begin", "drop", "end"], log);
        // The drag goes from the middle of the item, (25, 25), to that of the slot, (430, 330),
        // which moves the item by (405, 305).
        Assert.True(Vector2.Distance(item.Position, new Vector2(405, 305)) < 1);

        log.Clear();
        screen.Game.Pointer.Press(item.Position + new Vector2(5));
        screen.Game.Pointer.MoveTo(new Vector2(100, 100));
        // A node destroyed during its drag gets no end, and the slot gets no drop.
        item.Destroy(); // sold meanwhile
        screen.Game.Pointer.Release(slot.Position + new Vector2(5));
        Assert.Equal(["begin"], log);
    }

    [Fact]
    public void Holding_is_no_click()
    {
        using var screen = new Headless();
        var icon = Taker("click").Sized(50, 50);
        icon.Pointer.Held = _ => log.Add("hold");
        screen.Game.Root.Add(icon);

        screen.Game.Pointer.Press(new Vector2(10, 10));
        // A second is long enough for a hold, and the release after it must not click. The short
        // click that follows counts again.
        screen.StepSeconds(1);
        screen.Game.Pointer.Release(new Vector2(10, 10));
        screen.Click(icon);

        Assert.Equal(["hold", "click"], log);
    }

    [Theory]
    [InlineData(0.35, 6, 6)] // a buyer in a hurry
    [InlineData(0.2, 7, 4)] // in a great hurry: every second click counts
    public void Of_a_double_click_only_the_first_half_counts_and_steady_clicks_go_on(double interval, int clicks, int counted)
    {
        using var screen = new Headless();
        screen.Game.Root.Add(Taker("price").Sized(100, 100));

        for (var i = 0; i < clicks; i++)
        {
            screen.Click(new Vector2(50 + i % 2 * 5, 50)); // no hand is quite still
            // A click itself takes two frames, which are taken off here so that the clicks start
            // one interval apart.
            screen.StepSeconds(interval - 2 * Headless.FrameSeconds);
        }

        // At 0.2 seconds the clicks 1, 3, 5 and 7 count. A click that was left out does not begin
        // a new pair, otherwise the third would be lost as well.
        Assert.Equal(counted, log.Count);
    }

    /// <summary>The first click opens a question that covers everything; the second one falls into it.</summary>
    [Theory]
    [InlineData(0.4, 0, false, false)] // the slow half of a double click
    [InlineData(0.55, 0, false, true)]
    [InlineData(0.1, 100, false, false)] // aimed at something that was there before
    [InlineData(0.25, 100, false, true)] // a quick player who knows the question
    [InlineData(0.4, 100, true, false)]
    [InlineData(0.55, 100, true, true)]
    public void What_has_just_come_up_is_not_clicked_by_mistake(double delay, float distance, bool isUnasked, bool isMeant)
    {
        // On the spot of the last click, 0.4 seconds are too soon and 0.55 are enough. At 100
        // away, 0.25 are enough if the question was asked for; if it came unasked, the distance
        // does not help and 0.4 are still too soon.
        using var screen = new Headless();
        var question = Taker("question").Sized(400, 400);
        question.Active = false;
        screen.Game.Root.Add([Taker("price").Sized(400, 400), question]);

        screen.Click(new Vector2(50, 50));
        question.Active = true;
        // The question must be active and introduced before the time runs, since the delay counts
        // from here.
        screen.Game.Pointer.Introduce(question, isUnasked);
        screen.StepSeconds(delay);
        var place = new Vector2(50 + distance, 50);
        Assert.Equal(isMeant, !screen.Game.Pointer.IsTooNew(place));
        screen.Click(place);
        // A refused click is lost altogether: it does not fall through to the price beneath.
        Assert.Equal(isMeant ? ["price", "question"] : ["price"], log);

        screen.Click(question); // looks first, as long as it takes
        Assert.Equal("question", log[^1]);
    }

    [Fact]
    public void On_a_slow_machine_it_takes_a_frame_more_to_notice_it()
    {
        using var screen = new Headless();
        var question = Taker("question").Sized(400, 400);
        screen.Game.Root.Add(question);
        screen.Click(new Vector2(50, 50));

        screen.Game.Pointer.Introduce(question, isUnasked: false);
        // Four frames of 0.15 make 0.6 seconds, more than the 0.55 that suffice at normal speed,
        // and yet the question is still too new. Long frames do not count in full.
        for (var frame = 0; frame < 4; frame++)
            screen.Game.Step(0.15f);

        Assert.True(screen.Game.Pointer.IsTooNew(new Vector2(50, 50)));
    }

    [Fact]
    public void What_the_first_half_of_a_double_click_opens_does_not_hear_of_the_second()
    {
        using var screen = new Headless();
        var door = Taker("door").Sized(100, 100);
        var other = Taker("other").At(200, 0, 100, 100);
        var hero = new Node { Active = false }.Sized(100, 100);
        // Added to the handler of Taker, not put in its place, so the door still logs its clicks.
        door.Pointer.Clicked += _ => hero.Active = true;
        hero.Pointer.Pressed = _ =>
        {
            log.Add("hero");
            hero.Active = false;
        };
        hero.Pointer.Dragged = _ => log.Add("drag");
        screen.Game.Root.Add([door, other, hero]);

        screen.Click(door);
        // The hero now lies over the door, but this is the second half of a double click on that
        // spot: neither of the two hears it.
        screen.Click(door);
        screen.Click(other); // elsewhere it is a click of its own
        Assert.Equal(["door", "other"], log);

        screen.Click(hero); // answers when it is pressed, and is gone
        // The hero vanished on the press, so this click falls on the door; it is again a second
        // half and is not logged.
        screen.Click(door);
        Assert.Equal(["door", "other", "hero"], log);

        hero.Active = true;
        // The hero has to hear the drag although it begins with a second half. Its press handler
        // would switch it off, so that handler must stay silent here.
        screen.Drag(hero, other); // touchpads drag with the second half
        Assert.Equal("drag", log[^1]);
    }
}
