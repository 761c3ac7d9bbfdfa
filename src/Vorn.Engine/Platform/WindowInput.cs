/*
 * Translates SDL events into calls on the game's pointer, keyboard and focused text target. Handle
 * takes one event at a time; mouse positions pass through ToSurface, keys through KeyOf, and
 * written text arrives as events of its own. In the other direction, the focus switches SDL's text
 * input on and off, and FollowCaret tells SDL where the caret is. PixelsPerPoint has to match the
 * window, because both directions convert with it.
 */
using System.Numerics;
using SDL;
using SkiaSharp;
using Vorn.Engine.Input;
using static SDL.SDL3;

namespace Vorn.Engine.Platform;

/// <summary>Hands the game what the player does with mouse and keyboard in its window.</summary>
internal sealed unsafe class WindowInput
{
    private readonly Game game;
    private readonly SDL_Window* window;
    /// <summary>
    /// The area last told to SDL, in the game's units, so that FollowCaret calls it only after a
    /// change.
    /// </summary>
    private SKRect caretArea;

    public WindowInput(Game game, SDL_Window* window)
    {
        this.game = game;
        this.window = window;
        // SDL sends text events only while text input is started, so it runs just as long as
        // something has the focus.
        game.Focus.Changed += () =>
        {
            if (game.Focus.Current is null)
                SDL_StopTextInput(window);
            else
                SDL_StartTextInput(window);
        };
    }

    /// <summary>Drawn pixels for one step of the pointer.</summary>
    public float PixelsPerPoint { get; set; } = 1;

    public void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            // A key or button let go over another window may not be reported here, so a press or
            // Shift would otherwise seem to last.
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                game.Pointer.Cancel();
                game.Keyboard.IsShiftDown = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                game.Pointer.Leave();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                game.Pointer.MoveTo(ToSurface(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                game.Pointer.Press(ToSurface(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                game.Pointer.Release(ToSurface(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // A flipped wheel reports the opposite sign: -1 becomes 1 here, so the game sees
                // one direction under both system settings.
                var isTurned = e.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED;
                game.Pointer.Scroll(ToSurface(e.wheel.mouse_x, e.wheel.mouse_y), isTurned ? -e.wheel.y : e.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                game.Focus.Current?.Type(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                game.Focus.Current?.Compose(e.edit.GetText() ?? "", e.edit.start);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                OnKeyDown(e.key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                // Taken from the modifiers and not from the key, so Shift stays down while the
                // second Shift key is still held.
                game.Keyboard.IsShiftDown = (e.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
                if (KeyOf(e.key) is var key && key != Key.None)
                    game.Keyboard.Release(key);
                break;
        }
    }

    /// <summary>An input method shows its choices beside the text.</summary>
    public void FollowCaret()
    {
        if (game.Focus.Current is not { } target || target.CaretArea is var area && area == caretArea)
            return;

        caretArea = area;
        // From the game's units to pointer steps. With Scale 3, PixelsPerPoint 2 and Origin.X 100,
        // a caret at Left 40 lies at 50 + 40 * 1.5 = 110.
        var scale = game.Scale / PixelsPerPoint;
        var corner = game.Origin / PixelsPerPoint + new Vector2(area.Left, area.Top) * scale;
        // The extra 1 keeps the rectangle at least one step wide, even for a caret without width.
        var rectangle = new SDL_Rect { x = (int)corner.X, y = (int)corner.Y, w = (int)(area.Width * scale) + 1, h = (int)(area.Height * scale) };
        SDL_SetTextInputArea(window, &rectangle, 0);
    }

    private Vector2 ToSurface(float x, float y) => game.ToSurface(x * PixelsPerPoint, y * PixelsPerPoint);

    private void OnKeyDown(SDL_KeyboardEvent e)
    {
        game.Keyboard.IsShiftDown = (e.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
        var key = KeyOf(e);
        if (key == Key.None)
            return;

        // The text target also gets the repeats, so a held Backspace goes on deleting; the game's
        // keyboard hears only the first press.
        game.Focus.Current?.Press(key);
        if (!e.repeat)
            game.Keyboard.Press(key);
    }

    private static Key KeyOf(SDL_KeyboardEvent e)
    {
        // With Ctrl or the system key only the four editing shortcuts count. Others, such as
        // Ctrl+Left, give None and not the plain key.
        if ((e.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0)
        {
            return e.key switch
            {
                SDL_Keycode.SDLK_V => Key.Paste,
                SDL_Keycode.SDLK_C => Key.Copy,
                SDL_Keycode.SDLK_X => Key.Cut,
                SDL_Keycode.SDLK_A => Key.SelectAll,
                _ => Key.None,
            };
        }

        // Letters are missing here because they come as text events, which respect layout and
        // input method.
        return e.key switch
        {
            SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
            SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
            SDL_Keycode.SDLK_TAB => Key.Tab,
            SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
            SDL_Keycode.SDLK_DELETE => Key.Delete,
            SDL_Keycode.SDLK_LEFT => Key.Left,
            SDL_Keycode.SDLK_RIGHT => Key.Right,
            SDL_Keycode.SDLK_UP => Key.Up,
            SDL_Keycode.SDLK_DOWN => Key.Down,
            SDL_Keycode.SDLK_HOME => Key.Home,
            SDL_Keycode.SDLK_END => Key.End,
            SDL_Keycode.SDLK_F12 => Key.F12,
            _ => Key.None,
        };
    }
}
