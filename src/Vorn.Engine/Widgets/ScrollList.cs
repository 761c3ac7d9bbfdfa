using System.Numerics;
using Vorn.Engine.Views;

namespace Vorn.Engine.Widgets;

/// <summary>Rows of one kind. Rows that scroll out of sight come back with other contents, so a long list costs no more than a short one.</summary>
public class ScrollList<TRow> : ScrollArea where TRow : Node, new()
{
    private readonly Stack<TRow> spare = new();
    private TRow?[] rows = [];
    private int first;
    private int last;
    private Action<TRow, int>? setup;
    private Array items = Array.Empty<object>();

    public float Gap { get; set; }

    /// <summary>Rows beside each other.</summary>
    public int Columns { get; set; } = 1;

    /// <summary>Without one the row's own size holds.</summary>
    public Vector2 RowSize { get; set; }

    public int Count => rows.Length;

    /// <summary>Those on the screen, in their order.</summary>
    public IEnumerable<TRow> VisibleRows => rows.OfType<TRow>();

    /// <summary>
    /// Shows these items in place of what was there. The list stays where it is scrolled to, as far as it reaches. When others
    /// have come under the pointer so, they take no click that was meant for those before.
    /// </summary>
    public void Fill<T>(IEnumerable<T> newItems, Action<TRow, T> setupRow)
    {
        var shown = newItems.ToArray(); // rows are set up later too, when they scroll into sight
        if (items.Length > 0 && !(items is T[] before && before.SequenceEqual(shown)))
            Game.Pointer.Introduce(this, isUnasked: false);
        Clear();
        items = shown;
        rows = new TRow?[shown.Length];
        setup = (row, index) => setupRow(row, shown[index]);
        if (RowSize == default && shown.Length > 0)
        {
            var sample = Take();
            RowSize = sample.Size;
            Release(sample);
        }

        MeasureContent();
        Offset = Math.Clamp(Offset, 0, MaxOffset);
        ShowRows();
    }

    public void Clear()
    {
        for (var i = first; i < last; i++)
            Release(i);
        rows = [];
        items = Array.Empty<object>();
        first = last = 0;
    }

    /// <summary>Scrolls until that item is seen.</summary>
    public void Show(int index)
    {
        MeasureContent();
        ShowPlace(index / Columns * Step, IsHorizontal ? RowSize.X : RowSize.Y);
    }

    private float Step => (IsHorizontal ? RowSize.X : RowSize.Y) + Gap;

    private TRow Take()
    {
        if (!spare.TryPop(out var row))
        {
            row = new TRow();
            (row as View)?.BuildOnce();
            Content.Add(row);
        }

        row.Active = true;
        return row;
    }

    private void Release(TRow row)
    {
        row.Active = false;
        (row as View)?.ClearListeners();
        spare.Push(row);
    }

    private void Release(int index)
    {
        if (rows[index] is not { } row)
            return;

        rows[index] = null;
        Release(row);
    }

    private void MeasureContent()
    {
        var lines = (rows.Length + Columns - 1) / Columns;
        var length = Math.Max(0, lines * Step - Gap);
        Content.Size = IsHorizontal ? new Vector2(length, Height) : new Vector2(Width, length);
    }

    private void ShowRows()
    {
        var frame = IsHorizontal ? Width : Height;
        var newFirst = Math.Min(rows.Length, Math.Max(0, (int)(Offset / Step)) * Columns);
        var newLast = Math.Clamp(((int)((Math.Max(0, Offset) + frame) / Step) + 1) * Columns, newFirst, rows.Length);
        for (var i = first; i < last; i++)
        {
            if (i < newFirst || i >= newLast)
                Release(i);
        }

        (first, last) = (newFirst, newLast);
        for (var i = first; i < last; i++)
        {
            if (rows[i] is not null)
                continue;

            var row = Take();
            var (line, place) = (i / Columns, i % Columns);
            row.Position = IsHorizontal ? new Vector2(line * Step, place * (RowSize.Y + Gap)) : new Vector2(place * (RowSize.X + Gap), line * Step);
            rows[i] = row;
            setup!(row, i);
            row.ArrangeTree();
        }
    }

    protected override void Arrange()
    {
        if (rows.Length > 0)
        {
            MeasureContent();
            ShowRows();
        }

        base.Arrange();
    }
}
