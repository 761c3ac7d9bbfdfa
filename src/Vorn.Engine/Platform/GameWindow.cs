using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using MorvelUtils.Log;
using SDL;
using SkiaSharp;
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

    private readonly SDL_Window* window;
    private readonly IPresenter presenter;
    private readonly WindowInput input;
    private readonly Stopwatch watch = Stopwatch.StartNew();
    private GCHandle self;
    private SKSizeI size;
    private double last; // the start of the newest frame
    private bool isFullScreen;
    private bool isReading;
    private bool isMinimised;
    private bool isClosed;
    private volatile bool isClosing;

    public GameWindow(string title)
    {
        // Otherwise SDL shows a memory surface through software OpenGL, which costs more than the whole frame.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException($"There is no screen to play on: {SDL_GetError()}");

        Game = new Game();
        window = CreateWindow(title, out presenter);
        Log.Info($"The picture comes from: {presenter.Name}");
        WindowRoom.Fit(window);
        SDL_SetWindowMinimumSize(window, (int)Game.SurfaceWidth / 4, (int)Game.SurfaceHeight / 4);
        SDL_DisableScreenSaver();
        SDL_SetWindowFullscreen(window, Device.Current.Preferences.GetInt(FullScreenKey) != 0);
        SDL_ShowWindow(window);
        input = new WindowInput(Game, window);
        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(self));
        Device.PreferredLocale = FindLocale;
        Device.SystemClipboard = (SDL_GetClipboardText, static text => SDL_SetClipboardText(text));
        Resize();
        Audio.Open();
        PuppetStore.Prepare();
    }

    public Game Game { get; }

    /// <summary>By a system that shuts down or with Ctrl+C, not by the player at the window.</summary>
    public bool IsToldToEnd { get; private set; }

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

    private static SDL_Window* CreateWindow(string title, out IPresenter presenter)
    {
        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        var (width, height) = WindowRoom.StartSize();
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

    /// <summary>Plays until the game quits or the player closes the window. Then the window is gone, whatever else has to end.</summary>
    public void Run()
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndOnSignal);
        using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndOnSignal);
        var next = last = watch.Elapsed.TotalSeconds;
        while (!Game.IsQuitting)
        {
            ReadEvents();
            if (isClosing)
                Game.Quit();
            MakeFrame();

            // Counted from frame to frame, so that a late one doesn't delay all that follow.
            next = Math.Max(next + FrameSeconds, last);
            if (next - watch.Elapsed.TotalSeconds is > 0 and var left)
                SDL_DelayNS((ulong)(left * 1e9));
        }

        Dispose();
    }

    private void MakeFrame()
    {
        var now = watch.Elapsed.TotalSeconds;
        Game.Step((float)(now - last));
        last = now;
        if (!isMinimised)
            presenter.Present(Game.Draw);
        Game.EndFrame();
        input.FollowCaret();
        if (Icon is { IsReady: true })
            ShowIcon(Icon);
    }

    /// <summary>As the player does it with the window's own button. From any thread.</summary>
    public void Close() => isClosing = true;

    /// <summary>Ctrl+C in the terminal closes the window, too; a second one ends a game that hangs.</summary>
    private void EndOnSignal(PosixSignalContext signal)
    {
        signal.Cancel = !IsToldToEnd;
        IsToldToEnd = true;
        Close();
    }

    private void Resize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        if (size == new SKSizeI(width, height))
            return;

        size = new SKSizeI(width, height);
        var drawn = presenter.Resize(new SKSizeI(Math.Max(1, width), Math.Max(1, height)));
        Game.Resize(drawn.Width, drawn.Height);
        input.PixelsPerPoint = SDL_GetWindowPixelDensity(window) * drawn.Width / Math.Max(1, width);
    }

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

    private void ReadEvents()
    {
        SDL_Event e;
        while (Poll(&e))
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

    private bool Poll(SDL_Event* e)
    {
        isReading = true;
        var isThere = SDL_PollEvent(e);
        isReading = false;
        return isThere;
    }

    /// <summary>
    /// While a player holds the title bar or an edge of the window, Windows and macOS don't come back from reading events. They only
    /// say again and again that there is something to draw.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint self, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 != 0 && GCHandle.FromIntPtr(self).Target is GameWindow { isReading: true } held)
            held.MakeHeldFrame();
        return true;
    }

    private void MakeHeldFrame()
    {
        isReading = false; // what the frame does to the window must not begin another
        try
        {
            Resize();
            MakeFrame();
        }
        catch (Exception error)
        {
            Game.Report(error);
        }

        isReading = true;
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
            case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN:
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                KeepFullScreen(e.Type == SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F11 && !e.key.repeat:
                SDL_SetWindowFullscreen(window, !isFullScreen);
                break;
            default:
                input.Handle(e);
                break;
        }
    }

    /// <summary>For the next start. The system has a button for it, too.</summary>
    private void KeepFullScreen(bool isOn)
    {
        isFullScreen = isOn;
        Device.Current.Preferences.SetInt(FullScreenKey, isOn ? 1 : 0);
    }

    public void Dispose()
    {
        if (isClosed)
            return;

        isClosed = true;
        SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(self));
        self.Free();
        Game.Dispose();
        Device.SystemClipboard = null;
        Audio.Mixer.Close();
        presenter.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}
