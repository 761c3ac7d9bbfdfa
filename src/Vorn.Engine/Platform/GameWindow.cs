using System.Diagnostics;
using System.Numerics;
using MorvelUtils.Log;
using SDL;
using SkiaSharp;
using Vorn.Engine.Input;
using Vorn.Engine.Puppets;
using Vorn.Engine.Sound;
using static SDL.SDL3;

namespace Vorn.Engine.Platform;

/// <summary>Runs a game in a window of its own, 60 frames a second.</summary>
public sealed unsafe class GameWindow : IDisposable
{
    private const double FrameSeconds = 1.0 / 60;

    private readonly Game game;
    private readonly SDL_Window* window;
    private IPresenter presenter;
    private bool isFullScreen;

    public GameWindow(string title, FrameClocks? clocks = null)
    {
        // Otherwise SDL shows a memory surface through software OpenGL, which costs more than the whole frame.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException($"There is no screen to play on: {SDL_GetError()}");

        this.clocks = clocks ?? new FrameClocks(static () => DateTime.UtcNow);
        game = new Game(this.clocks);
        window = CreateWindow(title, out presenter);
        SDL_DisableScreenSaver();
        game.Focus.Changed += () =>
        {
            if (game.Focus.Current is null)
                SDL_StopTextInput(window);
            else
                SDL_StartTextInput(window);
        };
        Resize();
        Audio.Open();
        PuppetStore.Prepare();
    }

    private readonly FrameClocks clocks;

    public Game Game => game;

    /// <summary>How the picture reaches the screen, for the log.</summary>
    public string Presenter => presenter.Name;

    /// <summary>Raised after the first frame is on the screen.</summary>
    public event Action? FirstFrameShown;

    private static SDL_Window* CreateWindow(string title, out IPresenter presenter)
    {
        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        var window = SDL_CreateWindow(title, (int)Game.SurfaceWidth, (int)Game.SurfaceHeight, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (window is not null)
        {
            if (GlPresenter.TryCreate(window) is { } graphicsCard)
            {
                presenter = graphicsCard;
                return window;
            }

            SDL_DestroyWindow(window);
        }

        window = SDL_CreateWindow(title, (int)Game.SurfaceWidth, (int)Game.SurfaceHeight, flags);
        if (window is null)
            throw new InvalidOperationException($"The window cannot be opened: {SDL_GetError()}");
        presenter = new MemoryPresenter(window);
        return window;
    }

    public void Run()
    {
        var watch = Stopwatch.StartNew();
        var last = watch.Elapsed.TotalSeconds;
        var isFirst = true;
        while (!game.IsQuitting)
        {
            ReadEvents();
            var now = watch.Elapsed.TotalSeconds;
            game.Step((float)(now - last));
            last = now;
            presenter.Present(game.Draw);
            if (isFirst)
            {
                isFirst = false;
                FirstFrameShown?.Invoke();
            }

            var left = FrameSeconds - (watch.Elapsed.TotalSeconds - now);
            if (left > 0)
                SDL_DelayPrecise((ulong)(left * 1e9));
        }
    }

    private void Resize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        game.Resize(Math.Max(1, width), Math.Max(1, height));
        presenter.Resize(game.WindowSize);
    }

    private Vector2 ToSurface(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(window);
        return game.ToSurface(x * density, y * density);
    }

    private void ReadEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            switch (e.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT:
                case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                    game.Quit();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                case SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                    Resize();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                    game.SetPaused(true);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                    game.SetPaused(false);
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
                    game.Pointer.Scroll(ToSurface(e.wheel.mouse_x, e.wheel.mouse_y), e.wheel.y);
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
                case SDL_EventType.SDL_EVENT_KEY_UP when KeyOf(e.key) is var key && key != Key.None:
                    game.Keyboard.Release(key);
                    break;
            }
        }
    }

    private void OnKeyDown(SDL_KeyboardEvent e)
    {
        var key = KeyOf(e);
        if (key == Key.None)
            return;

        if (key == Key.F11)
            SDL_SetWindowFullscreen(window, isFullScreen = !isFullScreen);
        if (key == Key.Paste)
            game.Focus.Current?.Type(SDL_GetClipboardText() ?? "");
        else
            game.Focus.Current?.Press(key);
        if (!e.repeat)
            game.Keyboard.Press(key);
    }

    private static Key KeyOf(SDL_KeyboardEvent e)
    {
        var isShortcut = (e.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        return e.key switch
        {
            SDL_Keycode.SDLK_V when isShortcut => Key.Paste,
            SDL_Keycode.SDLK_C when isShortcut => Key.Copy,
            SDL_Keycode.SDLK_ESCAPE => Key.Escape,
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
        presenter.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}

/// <summary>Brings a drawn frame to the window.</summary>
internal interface IPresenter : IDisposable
{
    string Name { get; }

    void Resize(SKSizeI size);

    void Present(Action<SKCanvas> draw);
}

/// <summary>Draws in memory: without a graphics card that is faster than software OpenGL.</summary>
internal sealed unsafe class MemoryPresenter(SDL_Window* window) : IPresenter
{
    private SKSurface? surface;
    private nint pixels;

    public string Name => "memory surface";

    public void Resize(SKSizeI size)
    {
        surface?.Dispose();
        surface = null;
    }

    public void Present(Action<SKCanvas> draw)
    {
        var target = SDL_GetWindowSurface(window);
        if (target is null)
            return; // minimised

        if (surface is null || pixels != target->pixels)
        {
            surface?.Dispose();
            pixels = target->pixels;
            var info = new SKImageInfo(target->w, target->h, SKColorType.Bgra8888, SKAlphaType.Opaque);
            surface = SKSurface.Create(info, pixels, target->pitch);
        }

        draw(surface.Canvas);
        surface.Canvas.Flush();
        SDL_UpdateWindowSurface(window);
    }

    public void Dispose() => surface?.Dispose();
}

/// <summary>Draws on the graphics card.</summary>
internal sealed unsafe class GlPresenter : IPresenter
{
    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* glContext;
    private readonly GRContext context;
    private GRBackendRenderTarget? target;
    private SKSurface? surface;

    private GlPresenter(SDL_Window* window, SDL_GLContextState* glContext, GRContext context, string name)
    {
        this.window = window;
        this.glContext = glContext;
        this.context = context;
        Name = name;
    }

    public string Name { get; }

    /// <summary>Null when there is no card, or only a driver that calculates everything itself.</summary>
    public static GlPresenter? TryCreate(SDL_Window* window)
    {
        var glContext = SDL_GL_CreateContext(window);
        if (glContext is null)
            return null;

        var getString = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString"u8);
        var renderer = getString is null ? null : System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)getString(0x1F01));
        var isSoftware = renderer is null || renderer.Contains("llvmpipe", StringComparison.Ordinal) || renderer.Contains("softpipe", StringComparison.Ordinal);

        // The names of the other system of contexts crash Skia when they are answered here.
        var context = isSoftware ? null : CreateContext();
        if (context is null)
        {
            SDL_GL_DestroyContext(glContext);
            return null;
        }

        SDL_GL_SetSwapInterval(1);
        return new GlPresenter(window, glContext, context, renderer!);
    }

    private static GRContext? CreateContext()
    {
        var gl = GRGlInterface.Create(static name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
        return gl is null ? null : GRContext.CreateGl(gl);
    }

    public void Resize(SKSizeI size)
    {
        surface?.Dispose();
        target?.Dispose();
        const uint rgba8 = 0x8058;
        target = new GRBackendRenderTarget(size.Width, size.Height, 0, 8, new GRGlFramebufferInfo(0, rgba8));
        surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    public void Present(Action<SKCanvas> draw)
    {
        if (surface is null)
            return;

        draw(surface.Canvas);
        surface.Canvas.Flush();
        context.Flush();
        SDL_GL_SwapWindow(window);
    }

    public void Dispose()
    {
        surface?.Dispose();
        target?.Dispose();
        context.Dispose();
        SDL_GL_DestroyContext(glContext);
    }
}
