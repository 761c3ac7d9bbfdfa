/*
 * Edits one line of text with its caret and selection, and shows it through a label inside a
 * clipping frame. Pointer and keys end in MoveCursor or Replace; Replace goes on to Set, which
 * holds the length limit and raises Changed. Text still being composed stays apart from value
 * until Type is called. Arrange joins both for the label and shifts it to keep the caret in sight;
 * DrawOver adds selection, underline and caret, measured in the label's own style.
 */
using SkiaSharp;
using Vorn.Engine.Input;
using Vorn.Engine.Pictures;
using Vorn.Engine.Platform;
using Vorn.Engine.Text;

namespace Vorn.Engine.Widgets;

/// <summary>A line of text to type, also with an input method. Longer texts move along with the caret.</summary>
public class TextInput : Node, ITextTarget
{
    private const float CaretWidth = 2;

    private readonly Sprite? background;
    private readonly Node frame;
    private readonly Label text;
    private readonly Label hint;
    private readonly SKPaint caretPaint = new();
    private readonly SKPaint selectionPaint = new();
    private string value = "";
    /// <summary>
    /// Shown at the cursor but not yet part of value.
    /// </summary>
    private string composition = "";
    private int compositionCursor;
    private int cursor;
    /// <summary>
    /// The end of the selection that stays put while cursor moves; equal to cursor when nothing is
    /// selected. Both count UTF-16 units in value.
    /// </summary>
    private int selectionStart;
    private double lastChange;
    private float offset;

    public TextInput(Sprite? background, TextStyle style, TextStyle hintStyle, float padding = 16)
    {
        this.background = background;
        if (background is not null)
            Size = new(background.Size.Width, background.Size.Height);
        frame = new Node { Clips = true }.Stretched(padding, 0, padding, 0);
        // Left whatever the style says, as Arrange places the label by Align itself.
        text = new Label(style.Plain.Left with { Wraps = false });
        hint = new Label(hintStyle with { Align = style.Align }).Stretched();
        caretPaint.Color = style.Colour;
        selectionPaint.Color = style.Colour.WithAlpha(0x50);
        frame.Add(hint);
        frame.Add(text);
        Add(frame);
        Align = style.Align;
        Pointer.Pressed = args => MoveCursor(IndexAt(args.Position.X, args.Position.Y), Game.Keyboard.IsShiftDown);
        Pointer.Dragged = args => MoveCursor(IndexAt(args.Position.X, args.Position.Y), selects: true);
    }

    /// <summary>Raised exactly when the text changes, from code too.</summary>
    public event Action<string>? Changed;

    public event Action<string>? Submitted;

    /// <summary>In place of the usual background while the field is being typed into.</summary>
    public Sprite? FocusedBackground { get; init; }

    public HorizontalAlign Align { get; set; }

    /// <summary>In UTF-16 units; 0 for no limit.</summary>
    public int MaxLength { get; set; }

    public string Text
    {
        get => value;
        set => Set(value ?? "", notifies: true);
    }

    public string Hint
    {
        get => hint.Text;
        set => hint.Text = value;
    }

    public bool IsFocused { get; private set; }

    /// <summary>Puts the caret into the field, as a click does.</summary>
    public void Focus() => Game.Focus.Set(this);

    /// <summary>Whoever goes on typing does so at its end.</summary>
    public void SetSilently(string newValue)
    {
        Set(newValue, notifies: false);
        cursor = selectionStart = value.Length;
    }

    public void ClearListeners()
    {
        Changed = null;
        Submitted = null;
    }

    private (int Start, int End) Selection => (Math.Min(cursor, selectionStart), Math.Max(cursor, selectionStart));

    private void Set(string newValue, bool notifies)
    {
        newValue = Cut(newValue, MaxLength > 0 ? MaxLength : int.MaxValue);
        // Shortened text mustn't leave the cursor or selection past its end, not even for a
        // handler of Changed.
        cursor = Math.Min(cursor, newValue.Length);
        selectionStart = Math.Min(selectionStart, newValue.Length);
        if (newValue == value)
            return;

        value = newValue;
        if (notifies)
            Changed?.Invoke(value);
    }

    /// <summary>Never in the middle of a character.</summary>
    private static string Cut(string text, int length) =>
        text.Length <= length ? text : text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : Math.Max(0, length))];

    void ITextTarget.Type(string typed)
    {
        composition = "";
        // Control characters are dropped, so a line break in pasted text vanishes and the lines
        // are joined.
        Replace(string.Concat(typed.Where(static c => !char.IsControl(c))));
    }

    private void Replace(string with)
    {
        var (start, end) = Selection;
        // What is replaced frees its room: limit 10, 8 there and 3 of them selected leave 5.
        if (MaxLength > 0)
            with = Cut(with, MaxLength - (value.Length - (end - start)));
        var changed = value[..start] + with + value[end..];
        // Set before the text, so that handlers of Changed find the caret behind what was put in.
        cursor = selectionStart = start + with.Length;
        lastChange = Game.Clocks.UnscaledTime;
        Set(changed, notifies: true);
    }

    void ITextTarget.Compose(string composed, int composedCursor)
    {
        // The first composed text takes the place of the selection, as typing does; an empty one
        // leaves it alone.
        if (composed.Length > 0 && cursor != selectionStart)
            Replace("");
        composition = composed;

        // Counted in whole characters.
        compositionCursor = 0;
        // composedCursor counts whole characters, compositionCursor UTF-16 units: 2 in a text
        // whose second character is a surrogate pair becomes 3.
        foreach (var rune in composed.EnumerateRunes())
        {
            if (composedCursor-- > 0)
                compositionCursor += rune.Utf16SequenceLength;
        }
    }

    void ITextTarget.Press(Key key)
    {
        var (start, end) = Selection;
        var selects = Game.Keyboard.IsShiftDown;
        switch (key)
        {
            case Key.Backspace or Key.Delete:
                // Without a selection the neighbouring character is selected first; at the edge of
                // the text Next stays put and nothing goes.
                if (start == end)
                    selectionStart = Next(key == Key.Delete ? 1 : -1);
                Replace("");
                break;
            case Key.Left:
                // A selection collapses towards the side of the key: with 2 to 5 selected, left
                // goes to 2 and right to 5.
                MoveCursor(start == end || selects ? Next(-1) : start, selects);
                break;
            case Key.Right:
                MoveCursor(start == end || selects ? Next(1) : end, selects);
                break;
            case Key.Home or Key.Up:
                MoveCursor(0, selects);
                break;
            case Key.End or Key.Down:
                MoveCursor(value.Length, selects);
                break;
            case Key.SelectAll:
                MoveCursor(value.Length, selects: false);
                selectionStart = 0;
                break;
            // With nothing selected the case doesn't apply, and the clipboard keeps what it has.
            case Key.Copy or Key.Cut when start < end:
                Device.Current.Clipboard = value[start..end];
                if (key == Key.Cut)
                    Replace("");
                break;
            case Key.Paste:
                ((ITextTarget)this).Type(Device.Current.Clipboard);
                break;
            case Key.Enter:
                Submitted?.Invoke(value);
                break;
        }
    }

    private void MoveCursor(int to, bool selects)
    {
        cursor = to;
        if (!selects)
            selectionStart = to;
        lastChange = Game.Clocks.UnscaledTime;
    }

    /// <summary>The next place of the cursor; never inside a character.</summary>
    private int Next(int by)
    {
        var next = Math.Clamp(cursor + by, 0, value.Length);
        // Landing between the halves of a surrogate pair, it goes one further the same way: with a
        // pair at 1 and 2, from 1 to 3 and from 3 to 1.
        return next > 0 && next < value.Length && char.IsLowSurrogate(value[next]) ? next + by : next;
    }

    private int IndexAt(float x, float y)
    {
        var at = text.FromWorld(new(x, y)).X;
        var index = 0;
        var left = 0f;
        foreach (var rune in value.EnumerateRunes())
        {
            // Whole beginnings are measured, not single characters, so the borders agree with
            // where the caret is drawn. The nearer border wins: with characters 10 wide, 14 falls
            // before the middle at 15 and gives 1.
            var right = WidthOf(value.AsSpan(0, index + rune.Utf16SequenceLength));
            if (at < (left + right) / 2)
                break;
            left = right;
            index += rune.Utf16SequenceLength;
        }

        return index;
    }

    void ITextTarget.SetFocused(bool focused)
    {
        IsFocused = focused;
        composition = "";
        cursor = selectionStart = value.Length;
        lastChange = Game.Clocks.UnscaledTime;
    }

    protected override void OnDisabled()
    {
        // Only its own focus is given up, not that of another target.
        if (IsFocused)
            Game.Focus.Set(null);
    }

    private float WidthOf(ReadOnlySpan<char> part) => TextRuler.Measure(part.ToString(), text.Style);

    /// <summary>
    /// The label gets new text only in Arrange, so until then it can be shorter than the cursor
    /// says.
    /// </summary>
    private float CaretX => text.X + WidthOf(text.Text.AsSpan(0, Math.Min(text.Text.Length, cursor + compositionCursor)));

    SKRect ITextTarget.CaretArea
    {
        get
        {
            var corner = frame.ToWorld(new(CaretX, 0));
            return SKRect.Create(corner.X, corner.Y, CaretWidth, Height);
        }
    }

    protected override void Arrange()
    {
        // Type and SetFocused clear only the composition; a count left over would push the caret
        // too far.
        if (composition.Length == 0)
            compositionCursor = 0;
        text.Text = composition.Length == 0 ? value : value.Insert(cursor, composition);
        hint.Active = text.Text.Length == 0;
        text.ArrangeTree();

        var room = Math.Max(0, frame.Width - CaretWidth);
        var width = text.FullWidth; // with blanks at the end, which the caret stands behind and the label leaves out
        if (width <= room)
        {
            offset = 0;
            text.X = Align switch
            {
                HorizontalAlign.Centre => (room - width) / 2,
                HorizontalAlign.Right => room - width,
                _ => 0,
            };
        }
        else
        {
            var caret = IsFocused ? WidthOf(text.Text.AsSpan(0, cursor + compositionCursor)) : 0;
            // Moves no further than it must: room 100, text 250 and caret 180 take 0 to 80; a
            // caret back at 60 then gives 60. Unfocused, the caret counts as 0 and the beginning
            // shows.
            offset = Math.Clamp(offset, Math.Max(0, caret - room), Math.Min(caret, width - room));
            text.X = -offset;
        }

        text.Y = (frame.Height - text.Height) / 2;
    }

    protected override void Draw(SKCanvas canvas) => (IsFocused && FocusedBackground is not null ? FocusedBackground : background)?.Draw(canvas, SKRect.Create(Width, Height));

    protected override void DrawOver(SKCanvas canvas)
    {
        if (!IsFocused)
            return;

        // These marks are drawn by the field, not by the frame, whose clipping doesn't reach them.
        // After the shift X counts from the frame's left edge, as text.X does.
        canvas.ClipRect(SKRect.Create(frame.X, 0, frame.Width, Height));
        canvas.Translate(frame.X, 0);
        var (top, height) = (text.Y + text.Style.Size * 0.1f, text.Height - text.Style.Size * 0.2f);
        if (composition.Length > 0)
        {
            var (left, right) = (WidthOf(text.Text.AsSpan(0, cursor)), WidthOf(text.Text.AsSpan(0, cursor + composition.Length)));
            canvas.DrawRect(text.X + left, top + height, right - left, 2, caretPaint);
        }
        else if (cursor != selectionStart)
        {
            var (start, end) = Selection;
            var (left, right) = (WidthOf(value.AsSpan(0, start)), WidthOf(value.AsSpan(0, end)));
            canvas.DrawRect(text.X + left, top, right - left, height, selectionPaint);
        }

        // Seen for the first 0.6 of each second since the last change, so it doesn't blink away
        // during typing.
        if ((Game.Clocks.UnscaledTime - lastChange) % 1 < 0.6)
            canvas.DrawRect(CaretX, top, CaretWidth, height, caretPaint);
    }

    protected override void OnDestroyed()
    {
        caretPaint.Dispose();
        selectionPaint.Dispose();
    }
}
