/*
 * Checks the tree of nodes: changes of parent, switching and destroying, the layout of rows and
 * columns, fading, and leaving out what is covered. Tests that need layout, drawing or life cycle
 * calls use a Headless screen and step it before they look; the others work on bare nodes. The
 * component Reporter logs the calls it gets, and Painter counts how often it is drawn.
 */
using System.Numerics;
using SkiaSharp;
using Vorn.Engine.Testing;
using Vorn.Engine.Widgets;
using Xunit;

namespace Vorn.Engine.Tests;

public class NodeTests
{
    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, 0)] // enemies stand mirrored
    [InlineData(-0.5, 30)]
    [InlineData(2, 200)]
    public void A_node_that_changes_its_parent_can_keep_its_place_on_the_screen(float scale, float rotation)
    {
        // Only x takes the sign, so a negative scale mirrors the node without turning it upside
        // down.
        var old = new Node { Scale = new Vector2(scale, Math.Abs(scale)), Rotation = rotation }.At(300, 200, 100, 80);
        var next = new Node { Scale = new Vector2(-2, 2), Rotation = 10, Pivot = new Vector2(0, 1) }.At(50, 60, 40, 40);
        var node = new Node { Rotation = 20, Pivot = new Vector2(0.2f, 0.9f) }.At(10, 5, 30, 20);
        old.Add(node);
        // Three corners that are not in one line settle position, turn, scale and mirroring
        // together.
        Vector2[] corners = [default, new(30, 0), new(0, 20)];
        var before = corners.Select(node.ToWorld).ToArray();

        node.SetParent(next, keepWorld: true);
        for (var i = 0; i < corners.Length; i++)
            Assert.True(Vector2.Distance(before[i], node.ToWorld(corners[i])) < 0.01f, $"corner {i} moved");

        // Without keepWorld the node keeps the local values worked out for the other parent, so it
        // lands elsewhere.
        node.SetParent(old);
        Assert.False(Vector2.Distance(before[0], node.ToWorld(default)) < 0.01f);
    }

    [Fact]
    public void Switching_counts_for_everything_below_and_destroying_can_be_asked_for()
    {
        using var screen = new Headless();
        var log = new List<string>();
        var part = new Node { new Node() };
        part.Children[0].AddComponent(new Reporter(log));
        var leaf = part.Children[0];

        screen.Game.Root.Add(part);
        part.Active = false;
        // Switched off while its parent is off, the leaf logs nothing, and it stays silent when
        // the parent comes back, because its own switch is still off.
        leaf.Active = false;
        part.Active = true;
        Assert.Equal(["created", "enabled", "disabled"], log);

        leaf.Active = true;
        // No step has run so far, so "first shown" comes only now, after the second "enabled".
        screen.Step();
        part.Destroy();
        // A second Destroy does nothing: "destroyed" is logged once.
        part.Destroy();
        Assert.Equal(["created", "enabled", "disabled", "enabled", "first shown", "frame", "disabled", "destroyed"], log);
        Assert.Equal((false, false, 0), (part.IsAlive, leaf.IsAlive, screen.Game.Root.Children.Count));
        Assert.Throws<InvalidOperationException>(() => new Node().SetParent(part));
    }

    [Fact]
    public void A_node_cannot_stand_on_itself()
    {
        var outer = new Node { new Node { new Node() } };
        Assert.Throws<InvalidOperationException>(() => outer.SetParent(outer.Children[0].Children[0]));
    }

    [Fact]
    public void Rows_are_as_long_as_what_is_shown_in_them()
    {
        using var screen = new Headless();
        var text = new Label(null, "Some words");
        var hidden = new Node().Sized(500, 500).Hidden();
        var last = new Node().Sized(20, 40);
        var row = new Row(10) { text, hidden, last };
        var column = new Column(5) { new Node().Sized(10, 7), row };
        screen.Game.Root.Add(column);
        screen.Step();

        Assert.True(text.Width > 50);
        // The hidden node takes neither its width of 500 nor a gap, so one gap of 10 lies between
        // the text and the last node.
        Assert.Equal(new Vector2(text.Width + 10, 0), last.Position);
        // Text, gap of 10 and the last node of 20; the height is that of the tallest, 40.
        Assert.Equal(new Vector2(text.Width + 30, 40), row.Size);
        Assert.Equal(new Vector2(row.Width, 7 + 5 + 40), column.Size);

        // The new width of the text has to reach the row within a single step.
        text.Text = "Many, many more words";
        screen.Step();
        Assert.Equal(text.Width + 30, row.Width);
    }

    [Fact]
    public void A_fading_group_lets_the_ground_through_evenly()
    {
        using var screen = new Headless();
        // The boxes overlap from 10 to 40 across and 10 to 30 down. If they were faded singly, the
        // overlap would come out near 191 instead of 128.
        var group = new Node { new ColourBox(SKColors.White).Sized(40, 40), new ColourBox(SKColors.White).At(10, 10, 200, 20) };
        group.Alpha = 0.5f;
        screen.Game.Root.Add(new ColourBox(SKColors.Black).Stretched());
        screen.Game.Root.Add(group.At(100, 100));
        screen.Game.Root.Add(new ColourBox(SKColors.White) { Alpha = 0.5f }.At(400, 100, 40, 40));
        screen.Step();

        using var picture = SKBitmap.FromImage(screen.TakePicture());
        // The points lie on the first box alone, on both, on the second alone, and on the single
        // box that fades by itself. Half white on black is 127.5, hence the narrow range.
        Assert.All([(105, 105), (115, 115), (300, 115), (420, 120)], point => Assert.InRange(picture.GetPixel(point.Item1, point.Item2).Red, 126, 129));
    }

    [Fact]
    public void What_a_screen_covers_whole_is_not_drawn()
    {
        using var screen = new Headless();
        var below = new Painter().Stretched();
        var cover = new ColourBox(SKColors.Red).Stretched();
        // The cover sits two levels down, so its nodes above count too: a change to the outer one
        // must uncover what lies below.
        var above = new Node { new Node { cover }.Stretched(), new Painter().Stretched() }.Stretched();
        screen.Game.Root.Add([below, above]);
        Assert.False(IsDrawn());

        // The actions come in pairs, one that opens a view and one that closes it again, so their
        // order matters. Nearly whole is not enough: a shift by 1 or an alpha of 254 already lets
        // the ground be drawn.
        Action[] openings =
        [
            () => above.Alpha = 0.9f, () => above.Alpha = 1, () => above.X = 1, () => above.X = 0, () => cover.Colour = SKColors.Red.WithAlpha(254),
            () => cover.Colour = SKColors.Red, () => above.Scale = new Vector2(0.9f), () => above.Scale = Vector2.One, () => cover.Active = false, () => cover.Active = true,
        ];
        for (var i = 0; i < openings.Length; i++)
        {
            openings[i]();
            Assert.Equal(i % 2 == 0, IsDrawn());
        }

        bool IsDrawn()
        {
            // Reset first, so that only the draws of this one step count.
            below.Drawn = 0;
            screen.Step();
            return below.Drawn > 0;
        }
    }

    private sealed class Painter : Node
    {
        public int Drawn { get; set; }

        protected override void Draw(SKCanvas canvas) => Drawn++;
    }

    /// <summary>
    /// Hangs on the leaf, so it also shows what a component hears when a node above its own is
    /// switched or destroyed.
    /// </summary>
    private sealed class Reporter(List<string> log) : Component
    {
        protected internal override void Created() => log.Add("created");

        protected internal override void Enabled() => log.Add("enabled");

        protected internal override void FirstShown() => log.Add("first shown");

        protected internal override void EveryFrame() => log.Add("frame");

        protected internal override void Disabled() => log.Add("disabled");

        protected internal override void Destroyed() => log.Add("destroyed");
    }
}
