using SkiaSharp;

namespace Vorn.Engine.Input;

/// <summary>The keys that mean something to the game. Letters come as text.</summary>
public enum Key { None, Escape, Enter, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, F12, Paste, Copy, Cut, SelectAll }

/// <summary>Which keys went down or up in this frame.</summary>
public sealed class Keyboard
{
    private readonly HashSet<Key> pressed = [];
    private readonly HashSet<Key> released = [];

    public bool IsShiftDown { get; set; }

    public bool WasPressed(Key key) => pressed.Contains(key);

    public bool WasReleased(Key key) => released.Contains(key);

    public void Press(Key key) => pressed.Add(key);

    public void Release(Key key) => released.Add(key);

    internal void EndFrame()
    {
        pressed.Clear();
        released.Clear();
    }
}

/// <summary>Takes what is typed.</summary>
public interface ITextTarget
{
    void Type(string text);

    /// <summary>Text that an input method is still putting together; empty when it is done.</summary>
    void Compose(string text, int cursor);

    void Press(Key key);

    void SetFocused(bool isFocused);

    /// <summary>Where the next letter comes, on the surface: an input method shows its choices there.</summary>
    SKRect CaretArea { get; }
}

/// <summary>Which field is being typed into.</summary>
public sealed class TextFocus
{
    public ITextTarget? Current { get; private set; }

    /// <summary>Raised when a field gets or loses the keyboard; the window starts and stops its text input.</summary>
    public event Action? Changed;

    public void Set(ITextTarget? target)
    {
        if (Current == target)
            return;

        Current?.SetFocused(false);
        Current = target;
        Current?.SetFocused(true);
        Changed?.Invoke();
    }

    internal void OnPressed(Node? hit)
    {
        if (hit as ITextTarget != Current)
            Set(hit as ITextTarget);
    }
}
