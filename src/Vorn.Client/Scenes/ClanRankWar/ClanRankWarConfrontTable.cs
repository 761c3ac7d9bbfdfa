/*
 * Draws the bracket in two layers: dim lines that stay as they are, and contents, which Setup
 * empties and fills anew. Setup adds the lit ways, the empty places and the clans, then plays one
 * sequence in which the ways fade in round by round and the clans of the current round pop up
 * together. Clan items hand their name to the select callback when clicked. Mark finds them again
 * by that name to highlight two of them.
 */
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>The drawing of the bracket. The ways of the clans that are still in light up, round by round.</summary>
public sealed class ClanRankWarConfrontTable : Node
{
    private const float SecondsOfRound = 0.2f;

    /// <summary>
    /// Kept apart from the dim lines, so that ClearClanData can destroy all its children and leave
    /// those lines standing.
    /// </summary>
    private readonly Node contents = new Node().Stretched();

    public ClanRankWarConfrontTable()
    {
        this.Stretched();
        // Gives 16 + 8 + 4 = 28 places. The last round is left out because a way is drawn to the
        // place's Next, and there is no position for a round after the last.
        var all = Enumerable.Range(0, BracketPlace.Rounds - 1).SelectMany(static round => Enumerable.Range(0, 16 >> round).Select(slot => new BracketPlace(round, slot)));
        Add([new Ways([.. all], isOn: false), contents]);
    }

    /// <param name="day">The round that is fought now.</param>
    /// <param name="ownClan">Name of the player's clan.</param>
    /// <param name="select">A click on a clan of that round.</param>
    public void Setup(Bracket bracket, int day, string ownClan, Action<string> select)
    {
        ClearClanData();
        var steps = new List<Clip>();
        for (var round = 0; round < BracketPlace.Rounds - 1; round++)
        {
            // Starts invisible and waits for its step. A round without ways still gets one, so the
            // clans begin to pop after 3 × 0.2 = 0.6 seconds whatever the bracket holds.
            var ways = new Ways(bracket.Ways.FindAll(way => way.Round == round), isOn: true) { Alpha = 0 };
            contents.Add(ways);
            steps.Add(ways.FadeTo(1, SecondsOfRound));
        }

        for (var round = 0; round < BracketPlace.Rounds; round++)
        {
            for (var slot = 0; slot < new BracketPlace(round, 0).Slots; slot++)
            {
                var place = new BracketPlace(round, slot);
                // A place is empty only if no clan stands there and none has passed through. The
                // places passed through get their dot from the lit ways.
                if (!bracket.Ways.Contains(place) && !bracket.Clans.Exists(entry => entry.Place == place))
                    contents.Add(new Picture("ui", "bracket-node-empty").At(place.Position.X - 27, place.Position.Y - 27));
            }
        }

        var pops = new List<Clip>();
        foreach (var (clan, place) in bracket.Clans)
        {
            var item = new ClanRankWarConfrontTableItem(clan, place, isInPlay: place.Round == day, isOwn: clan.Name == ownClan, select);
            contents.Add(item);
            if (place.Round != day)
                continue;

            // Only clans of the current round start small and grow to full size; the others stand
            // at their usual scale from the beginning.
            item.Scale = new(0.4f);
            pops.Add(item.ScaleTo(1, SecondsOfRound, Ease.OutBack));
        }

        this.Play(Clip.Sequence([.. steps, Clip.Together([.. pops])]), unscaled: true);
    }

    /// <summary>The two clans whose members stand beside the bracket.</summary>
    public void Mark(string one, string other)
    {
        foreach (var item in contents.Children.OfType<ClanRankWarConfrontTableItem>())
            item.IsShown = item.ClanName == one || item.ClanName == other;
    }

    public void ClearClanData()
    {
        // Walks over a copy, because destroying a child may change the collection that is being
        // read.
        foreach (var old in contents.Children.ToArray())
            old.Destroy();
    }

    /// <summary>From places to the next round.</summary>
    private sealed class Ways : Node
    {
        private const float Corner = 6;
        private static readonly SKColor Gold = new(0xff, 0xc9, 0x4d);

        /// <summary>
        /// Built once in the constructor, as the places don't change afterwards; drawing only
        /// strokes it.
        /// </summary>
        private readonly SKPath path;
        private readonly List<BracketPlace> places;
        private readonly bool isOn;
        /// <summary>
        /// Wider than the line that is drawn over it, so an outline stays visible: (9 - 4) / 2 =
        /// 2.5 on each side, or 2.25 beside a lit line.
        /// </summary>
        private readonly SKPaint edge = new() { Color = Colours.Outline, IsStroke = true, StrokeWidth = 9, IsAntialias = true };
        private readonly SKPaint line = new() { Color = new SKColor(0x6b, 0x53, 0xa3), IsStroke = true, StrokeWidth = 4, IsAntialias = true };
        private readonly SKPaint dotEdge = new() { Color = Colours.Outline, IsAntialias = true };
        private readonly SKPaint dot = new() { Color = Gold, IsAntialias = true };

        public Ways(List<BracketPlace> places, bool isOn)
        {
            this.Stretched();
            IgnoresPointer = true;
            (this.places, this.isOn) = (places, isOn);
            if (isOn)
                (line.Color, line.StrokeWidth) = (Gold, 4.5f);
            using var builder = new SKPathBuilder();
            foreach (var place in places)
                Draw(builder, place);
            path = builder.Detach();
        }

        private static void Draw(SKPathBuilder builder, BracketPlace place)
        {
            var (from, to) = (place.Position, place.Next.Position);
            // side is 1 on the left half and -1 on the right, and down is -1 where the way goes
            // up. Round 0, slot 1 runs from (388, 230) to (456, 201): middle is 422, so the line
            // goes to (416, 230), bends to (422, 224), rises to (422, 201) and ends at (456, 201).
            var (middle, side, down) = ((from.X + to.X) / 2, Math.Sign(to.X - from.X), Math.Sign(to.Y - from.Y));
            builder.MoveTo(from.X, from.Y);
            if (down != 0)
            {
                builder.LineTo(middle - side * Corner, from.Y);
                builder.QuadTo(middle, from.Y, middle, from.Y + down * Corner);
                builder.LineTo(middle, to.Y);
            }

            builder.LineTo(to.X, to.Y);
        }

        protected override bool CanFade => true;

        protected override void Draw(SKCanvas canvas)
        {
            var alpha = (byte)(DrawnAlpha * 255);
            // The alpha is replaced, not multiplied, so drawing again and again doesn't make the
            // colours fainter. The paints belong to this node alone, which lets it change them.
            foreach (var paint in (ReadOnlySpan<SKPaint>)[edge, line, dot, dotEdge])
                paint.Color = paint.Color.WithAlpha(alpha);
            canvas.DrawPath(path, edge);
            canvas.DrawPath(path, line);
            if (!isOn)
                return;

            foreach (var place in places)
            {
                canvas.DrawCircle(place.Position.X, place.Position.Y, 9, dotEdge);
                canvas.DrawCircle(place.Position.X, place.Position.Y, 5.5f, dot);
            }
        }

        protected override void OnDestroyed()
        {
            // The path and the paints hold native Skia memory and are owned by this node, so they
            // go with it.
            path.Dispose();
            edge.Dispose();
            line.Dispose();
            dot.Dispose();
            dotEdge.Dispose();
        }
    }
}

/// <summary>A clan in the bracket. Only those that fight today are large, and answer a click.</summary>
public sealed class ClanRankWarConfrontTableItem : Node
{
    private const float UsualSize = 54;

    private readonly Picture rim;
    private readonly string usualRim;

    public ClanRankWarConfrontTableItem(ClanData clan, BracketPlace place, bool isInPlay, bool isOwn, Action<string> select)
    {
        ClanName = clan.Name;
        Name = clan.Name;
        // Being the own clan outweighs being in play. IsShown leaves that rim alone and returns
        // the others to this one when it is set to false.
        usualRim = isOwn ? "own" : isInPlay ? "in" : "out";
        var size = isInPlay && place.Round > 0 ? 64 : UsualSize; // sixteen large ones have no room
        this.At(place.Position.X - size / 2, place.Position.Y - size / 2, size, size);
        rim = new Picture("ui", "bracket-node-" + usualRim).Stretched();
        // The inset grows with the node: 7 at the size of 54, about 8.3 at 64.
        var symbol = new Picture(AtlasControl.GetCommonIcon(AtlasControl.CLAN_SYMBOL + clan.MarkIndex)).Stretched(size * 7 / UsualSize);
        // Clans that are not in play are dimmed, except the player's own.
        symbol.Alpha = isInPlay || isOwn ? 1 : 0.35f;
        Add([rim, symbol]);
        if (!isInPlay)
            return;

        BlocksPointer = true;
        Pointer.Clicked = _ =>
        {
            SoundManager.PlayClickLevel2();
            select(ClanName);
        };
    }

    public string ClanName { get; }

    public bool IsShown
    {
        set => rim.Sprite = Pieces.Ui("bracket-node-" + (value && usualRim != "own" ? "shown" : usualRim));
    }
}
