using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using MorvelUtils.Log;
using SDL;
using SkiaSharp;
using Vorn.Engine.Input;
using Vorn.Engine.Pictures;
using Vorn.Engine.Puppets;
using Vorn.Engine.Sound;
using static SDL.SDL3;

namespace Vorn.Engine.Platform;

/// <summary>Runs a game in a window of its own, 60 frames a second.</summary>
public sealed unsafe class GameWindow : IDisposable
{
    private const double FrameSeconds = 1.0 / 60;
    private const int IconSize = 128;
    private const string FullScreenKey = "FullScreen";
    private const float ScreenShare = 0.9f; // leaves room for title bar and task bar

    private readonly FrameClocks clocks;
    private readonly SDL_Window* window;
    private readonly IPresenter presenter;
    private SKRect caretArea;
    private float pixelsPerPoint = 1; // drawn pixels for one step of the pointer
    private bool isMinimised;
    private bool isClosed;
    private volatile bool isToldToEnd;

    public GameWindow(string title, FrameClocks? clocks = null)
    {
        // Otherwise SDL shows a memory surface through software OpenGL, which costs more than the whole frame.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException($"There is no screen to play on: {SDL_GetError()}");

        this.clocks = clocks ?? new FrameClocks(static () => DateTime.UtcNow);
        Game = new Game(this.clocks);
        window = CreateWindow(title, out presenter);
        Log.Info($"The picture comes from: {presenter.Name}");
        SDL_SetWindowMinimumSize(window, (int)Game.SurfaceWidth / 4, (int)Game.SurfaceHeight / 4);
        SDL_DisableScreenSaver();
        SDL_SetWindowFullscreen(window, IsFullScreen);
        SDL_ShowWindow(window);
        Game.Focus.Changed += () =>
        {
            if (Game.Focus.Current is null)
                SDL_StopTextInput(window);
            else
                SDL_StartTextInput(window);
        };
        Device.PreferredLocale = FindLocale;
        Device.SystemClipboard = (SDL_GetClipboardText, static text => SDL_SetClipboardText(text));
        Resize();
        Audio.Open();
        PuppetStore.Prepare();
    }

    public Game Game { get; }

    /// <summary>Stands for the game in the title bar and the task bar, as soon as it is loaded.</summary>
    public Sprite? Icon
    {
        get;
        set
        {
            field = value;
            value?.Prepare(new SKSize(IconSize, IconSize));
        }
    }

    /// <summary>Remembered for the next start.</summary>
    public bool IsFullScreen
    {
        get => Device.Current.Preferences.GetInt(FullScreenKey) != 0;
        private set
        {
            Device.Current.Preferences.SetInt(FullScreenKey, value ? 1 : 0);
            SDL_SetWindowFullscreen(window, value);
        }
    }

    /// <summary>Raised after the first frame is on the screen.</summary>
    public event Action? FirstFrameShown;

    private static SDL_Window* CreateWindow(string title, out IPresenter presenter)
    {
        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        var (width, height) = StartSize();
        var window = SDL_CreateWindow(title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (window is not null)
        {
            if (GlPresenter.TryCreate(window) is { } graphicsCard)
            {
                presenter = graphicsCard;
                return window;
            }

            SDL_DestroyWindow(window);
        }

        window = SDL_CreateWindow(title, width, height, flags);
        if (window is null)
            throw new InvalidOperationException($"The window cannot be opened: {SDL_GetError()}");
        presenter = new MemoryPresenter(window);
        return window;
    }

    /// <summary>As "ko-KR"; null when the system doesn't tell.</summary>
    private static string? FindLocale()
    {
        int count;
        var locales = SDL_GetPreferredLocales(&count);
        if (locales is null)
            return null;

        var (language, country) = count > 0 ? (Marshal.PtrToStringUTF8((nint)locales[0]->language), Marshal.PtrToStringUTF8((nint)locales[0]->country)) : default;
        SDL_free(locales);
        return country is null ? language : $"{language}-{country}";
    }

    /// <summary>The reference size, larger where the system enlarges everything, and never larger than the screen.</summary>
    private static (int Width, int Height) StartSize()
    {
        var display = SDL_GetPrimaryDisplay();
        var scale = Math.Max(1, SDL_GetDisplayContentScale(display));
        SDL_Rect room;
        if (SDL_GetDisplayUsableBounds(display, &room) && (room.w < Game.SurfaceWidth * scale || room.h < Game.SurfaceHeight * scale))
            scale = Math.Min(room.w / Game.SurfaceWidth, room.h / Game.SurfaceHeight) * ScreenShare;
        return ((int)(Game.SurfaceWidth * scale), (int)(Game.SurfaceHeight * scale));
    }

    /// <summary>Plays until the game quits or the player closes the window. Then the window is gone, whatever else has to end.</summary>
    public void Run()
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndOnSignal);
        using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndOnSignal);
        var watch = Stopwatch.StartNew();
        var (last, next) = (0.0, 0.0);
        var isFirst = true;
        while (!Game.IsQuitting)
        {
            ReadEvents();
            if (isToldToEnd)
                Game.Quit();
            var now = watch.Elapsed.TotalSeconds;
            Game.Step((float)(now - last));
            last = now;
            if (!isMinimised)
                presenter.Present(Game.Draw);
            Game.EndFrame();
            FollowCaret();
            if (Icon is { IsReady: true })
                ShowIcon(Icon);
            if (isFirst)
            {
                isFirst = false;
                FirstFrameShown?.Invoke();
            }

            // Counted from frame to frame, so that a late one doesn't delay all that follow.
            next = Math.Max(next + FrameSeconds, now);
            if (next - watch.Elapsed.TotalSeconds is > 0 and var left)
                SDL_DelayNS((ulong)(left * 1e9));
        }

        Dispose();
    }

    /// <summary>Ctrl+C in the terminal is like the close button; a second one ends a game that hangs.</summary>
    private void EndOnSignal(PosixSignalContext signal)
    {
        signal.Cancel = !isToldToEnd;
        isToldToEnd = true;
    }

    private void Resize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        var drawn = presenter.Resize(new SKSizeI(Math.Max(1, width), Math.Max(1, height)));
        Game.Resize(drawn.Width, drawn.Height);
        pixelsPerPoint = SDL_GetWindowPixelDensity(window) * drawn.Width / Math.Max(1, width);
    }

    private Vector2 ToSurface(float x, float y) => Game.ToSurface(x * pixelsPerPoint, y * pixelsPerPoint);

    private void ShowIcon(Sprite icon)
    {
        using var picture = new SKBitmap(new SKImageInfo(IconSize, IconSize, SKColorType.Bgra8888, SKAlphaType.Premul));
        picture.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(picture);
        icon.Draw(canvas, SKRect.Create(IconSize, IconSize));
        var surface = SDL_CreateSurfaceFrom(IconSize, IconSize, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(window, surface); // takes a copy
        SDL_DestroySurface(surface);
        Icon = null;
    }

    /// <summary>An input method shows its choices beside the text.</summary>
    private void FollowCaret()
    {
        if (Game.Focus.Current is not { } target || target.CaretArea is var area && area == caretArea)
            return;

        caretArea = area;
        var scale = Game.Scale / pixelsPerPoint;
        var corner = Game.Origin / pixelsPerPoint + new Vector2(area.Left, area.Top) * scale;
        var rectangle = new SDL_Rect { x = (int)corner.X, y = (int)corner.Y, w = (int)(area.Width * scale) + 1, h = (int)(area.Height * scale) };
        SDL_SetTextInputArea(window, &rectangle, 0);
    }

    private void ReadEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            try
            {
                Handle(e);
            }
            catch (Exception error)
            {
                Game.Report(error);
            }
        }
    }

    private void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                Game.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                Resize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                isMinimised = true;
                Game.SetPaused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED when isMinimised:
                isMinimised = false;
                Game.SetPaused(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Game.Pointer.Cancel();
                Game.Keyboard.IsShiftDown = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                Game.Pointer.Leave();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Game.Pointer.MoveTo(ToSurface(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Game.Pointer.Press(ToSurface(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Game.Pointer.Release(ToSurface(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                var isTurned = e.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED;
                Game.Pointer.Scroll(ToSurface(e.wheel.mouse_x, e.wheel.mouse_y), isTurned ? -e.wheel.y : e.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Game.Focus.Current?.Type(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Game.Focus.Current?.Compose(e.edit.GetText() ?? "", e.edit.start);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                OnKeyDown(e.key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Game.Keyboard.IsShiftDown = (e.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
                if (KeyOf(e.key) is var key && key != Key.None)
                    Game.Keyboard.Release(key);
                break;
        }
    }

    private void OnKeyDown(SDL_KeyboardEvent e)
    {
        Game.Keyboard.IsShiftDown = (e.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
        var key = KeyOf(e);
        if (key == Key.None)
            return;

        if (key == Key.F11 && !e.repeat)
            IsFullScreen = !IsFullScreen;
        Game.Focus.Current?.Press(key);
        if (!e.repeat)
            Game.Keyboard.Press(key);
    }

    private static Key KeyOf(SDL_KeyboardEvent e)
    {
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
            SDL_Keycode.SDLK_F11 => Key.F11,
            SDL_Keycode.SDLK_F12 => Key.F12,
            _ => Key.None,
        };
    }

    public void Dispose()
    {
        if (isClosed)
            return;

        isClosed = true;
        Game.Dispose();
        Device.SystemClipboard = null;
        Audio.Mixer.Close();
        presenter.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}
