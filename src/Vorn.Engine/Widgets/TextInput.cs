using SkiaSharp;
using Vorn.Engine.Input;
using Vorn.Engine.Pictures;
using Vorn.Engine.Text;

namespace Vorn.Engine.Widgets;

/// <summary>A line of text to type, also with an input method.</summary>
public class TextInput : Node, ITextTarget
{
    private readonly Sprite? background;
    private readonly Label text;
    private readonly Label hint;
    private readonly ColourBox caret;
    private string composition = "";
    private string value = "";
    private int cursor;
    private bool isFocused;

    public TextInput(Sprite? background, TextStyle style, TextStyle hintStyle, float padding = 16)
    {
        this.background = background;
        BlocksPointer = true;
        Clips = true;
        text = new Label(style).Stretched(padding, 0, padding, 0);
        hint = new Label(hintStyle).Stretched(padding, 0, padding, 0);
        caret = new ColourBox(style.Colour) { Active = false }.Sized(2, style.Size * 1.2f);
        Add(hint);
        Add(text);
        Add(caret);
    }

    /// <summary>Raised exactly when the text changes, from code too.</summary>
    public event Action<string>? Changed;

    public event Action<string>? Submitted;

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

    public bool IsFocused => isFocused;

    public void SetSilently(string newValue) => Set(newValue, notifies: false);

    public void ClearListeners()
    {
        Changed = null;
        Submitted = null;
    }

    private void Set(string newValue, bool notifies)
    {
        if (MaxLength > 0 && newValue.Length > MaxLength)
            newValue = newValue[..(char.IsHighSurrogate(newValue[MaxLength - 1]) ? MaxLength - 1 : MaxLength)];
        cursor = Math.Min(cursor, newValue.Length);
        if (newValue == value)
            return;

        value = newValue;
        if (notifies)
            Changed?.Invoke(value);
    }

    void ITextTarget.Type(string typed)
    {
        var clean = string.Concat(typed.Where(static c => !char.IsControl(c)));
        if (MaxLength > 0 && value.Length + clean.Length > MaxLength)
            clean = clean[..Math.Max(0, MaxLength - value.Length)];
        var at = cursor;
        cursor += clean.Length;
        composition = "";
        Set(value.Insert(at, clean), notifies: true);
    }

    void ITextTarget.Compose(string composed, int composedCursor) => composition = composed;

    void ITextTarget.Press(Key key)
    {
        switch (key)
        {
            case Key.Backspace when cursor > 0:
                var before = cursor - Step(-1);
                cursor -= before;
                Set(value.Remove(cursor, before), notifies: true);
                break;
            case Key.Delete when cursor < value.Length:
                Set(value.Remove(cursor, Step(1) - cursor), notifies: true);
                break;
            case Key.Left:
                cursor = Step(-1);
                break;
            case Key.Right:
                cursor = Step(1);
                break;
            case Key.Home:
                cursor = 0;
                break;
            case Key.End:
                cursor = value.Length;
                break;
            case Key.Enter:
                Submitted?.Invoke(value);
                break;
        }
    }

    /// <summary>The next place of the cursor; never inside a character.</summary>
    private int Step(int by)
    {
        var next = Math.Clamp(cursor + by, 0, value.Length);
        return next > 0 && next < value.Length && char.IsLowSurrogate(value[next]) ? next + by : next;
    }

    void ITextTarget.SetFocused(bool focused)
    {
        isFocused = focused;
        composition = "";
        cursor = value.Length;
    }

    protected override void OnDisabled()
    {
        if (isFocused)
            Game.Focus.Set(null);
    }

    protected override void OnEveryFrame()
    {
        text.Text = composition.Length == 0 ? value : value.Insert(cursor, composition);
        hint.Active = text.Text.Length == 0 && !isFocused;
        caret.Active = isFocused && Game.Clocks.UnscaledTime % 1 < 0.6;
        if (!isFocused)
            return;

        var before = value[..cursor] + composition;
        using var font = new SKFont(Fonts.Face, text.Style.Size);
        caret.Position = new(text.X + Math.Min(font.MeasureText(before), text.Width), (Height - caret.Height) / 2);
    }

    protected override void Draw(SKCanvas canvas) => background?.Draw(canvas, SKRect.Create(Width, Height));
}
