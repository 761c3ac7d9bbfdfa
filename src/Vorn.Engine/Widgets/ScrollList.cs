using System.Numerics;
using SkiaSharp;

namespace Vorn.Engine.Widgets;

/// <summary>Content that is larger than its frame, to be pulled or turned with the wheel.</summary>
public class ScrollArea : Node
{
    private const float WheelStep = 80;
    private static readonly SKPaint BarPaint = new() { IsAntialias = true, Color = new SKColor(0xa9, 0x96, 0xd6, 0xb0) };

    private float speed;
    private bool isPulled;

    public ScrollArea()
    {
        Clips = true;
        BlocksPointer = true;
        Content = new Node { Name = "Content" };
        base.Add(Content);
        Pointer.Scrolled = notches => speed += notches * WheelStep * 8;
        Pointer.DragBegan = _ => isPulled = true;
        Pointer.Dragged = args => Pull(args.Delta);
        Pointer.DragEnded = _ => isPulled = false;
    }

    public bool IsHorizontal { get; set; }

    /// <summary>What is scrolled. Its size decides how far.</summary>
    public Node Content { get; protected init; }

    public float MaxOffset => Math.Max(0, IsHorizontal ? Content.Width - Width : Content.Height - Height);

    /// <summary>How far it is scrolled.</summary>
    public float Offset { get; set; }

    /// <summary>The same from 0 to 1.</summary>
    public float NormalizedOffset
    {
        get => MaxOffset == 0 ? 0 : Offset / MaxOffset;
        set => Offset = value * MaxOffset;
    }

    public new void Add(Node? child)
    {
        if (child is not null)
            Content.Add(child);
    }

    public void ShowPlace(float start, float length)
    {
        var frame = IsHorizontal ? Width : Height;
        if (start < Offset)
            Offset = start;
        else if (start + length > Offset + frame)
            Offset = start + length - frame;
        speed = 0;
    }

    private void Pull(Vector2 delta)
    {
        var moved = IsHorizontal ? delta.X : delta.Y;
        Offset -= Offset < 0 || Offset > MaxOffset ? moved / 3 : moved;
        speed = moved / Math.Max(0.001f, Game.Clocks.UnscaledDeltaTime);
    }

    protected override void OnEveryFrame()
    {
        var seconds = Math.Min(0.05f, Game.Clocks.UnscaledDeltaTime);
        if (!isPulled)
        {
            Offset -= speed * seconds;
            speed *= MathF.Exp(-8 * seconds);
            var inside = Math.Clamp(Offset, 0, MaxOffset);
            if (inside != Offset)
            {
                speed = 0;
                Offset = Math.Abs(inside - Offset) < 0.5f ? inside : Offset + (inside - Offset) * Math.Min(1, 14 * seconds);
            }
        }
    }

    protected override void Arrange() => Content.Position = IsHorizontal ? new Vector2(-MathF.Round(Offset), 0) : new Vector2(0, -MathF.Round(Offset));

    protected override void DrawOver(SKCanvas canvas)
    {
        if (MaxOffset <= 0)
            return;

        var frame = IsHorizontal ? Width : Height;
        var length = Math.Max(32, frame * frame / (frame + MaxOffset));
        var at = (frame - length) * Math.Clamp(NormalizedOffset, 0, 1);
        var bar = IsHorizontal ? SKRect.Create(at, Height - 6, length, 5) : SKRect.Create(Width - 6, at, 5, length);
        canvas.DrawRoundRect(bar, 2.5f, 2.5f, BarPaint);
    }
}

/// <summary>Rows of one kind. Rows that scroll out of sight come back with other contents, so a long list costs no more than a short one.</summary>
public class ScrollList<TRow> : ScrollArea where TRow : Node, new()
{
    private readonly List<(TRow Row, int Index)> shown = [];
    private readonly Stack<TRow> spare = new();
    private int count;
    private Action<TRow, int>? setup;

    public float Gap { get; set; }

    /// <summary>Rows beside each other.</summary>
    public int Columns { get; set; } = 1;

    public Vector2 RowSize { get; set; }

    public int Count => count;

    public IEnumerable<TRow> VisibleRows => shown.Select(entry => entry.Row);

    public void Fill<T>(IReadOnlyList<T> items, Action<TRow, T> setupRow)
    {
        foreach (var (row, _) in shown)
            Release(row);
        shown.Clear();
        count = items.Count;
        setup = (row, index) => setupRow(row, items[index]);
        if (RowSize == default)
        {
            var sample = Take();
            RowSize = sample.Size;
            Release(sample);
        }

        ShowRows();
    }

    private float Step => (IsHorizontal ? RowSize.X : RowSize.Y) + Gap;

    private TRow Take()
    {
        var row = spare.Count > 0 ? spare.Pop() : new TRow();
        row.SetParent(Content);
        row.Active = true;
        return row;
    }

    private void Release(TRow row)
    {
        row.Active = false;
        spare.Push(row);
    }

    private void ShowRows()
    {
        var lines = (count + Columns - 1) / Columns;
        var length = Math.Max(0, lines * Step - Gap);
        Content.Size = IsHorizontal ? new Vector2(length, Height) : new Vector2(Width, length);
        var frame = IsHorizontal ? Width : Height;
        var first = Math.Max(0, (int)(Offset / Step)) * Columns;
        var last = Math.Min(count, ((int)((Math.Max(0, Offset) + frame) / Step) + 1) * Columns);

        for (var i = shown.Count - 1; i >= 0; i--)
        {
            if (shown[i].Index >= first && shown[i].Index < last)
                continue;

            Release(shown[i].Row);
            shown.RemoveAt(i);
        }

        for (var index = first; index < last; index++)
        {
            if (shown.Exists(entry => entry.Index == index))
                continue;

            var row = Take();
            var (line, place) = (index / Columns, index % Columns);
            row.Position = IsHorizontal ? new Vector2(line * Step, place * (RowSize.Y + Gap)) : new Vector2(place * (RowSize.X + Gap), line * Step);
            shown.Add((row, index));
            setup!(row, index);
        }
    }

    protected override void Arrange()
    {
        if (setup is not null)
            ShowRows();
        base.Arrange();
    }
}
