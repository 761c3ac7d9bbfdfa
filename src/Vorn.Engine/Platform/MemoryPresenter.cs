using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vorn.Engine.Platform;

/// <summary>Draws in memory: without a graphics card that is faster than software OpenGL.</summary>
internal sealed unsafe class MemoryPresenter(SDL_Window* window) : IPresenter
{
    /// <summary>PERF: a larger picture takes longer than a frame lasts. It is drawn small and enlarged, which is soft but fluent.</summary>
    private const int MostPixels = 1920 * 1200;

    private readonly BandPainter painter = new();
    private SDL_Surface* small;
    private nint pixels;

    public string Name => "memory surface";

    public SKSizeI Resize(SKSizeI size)
    {
        Forget();
        if (size.Width * size.Height <= MostPixels)
            return size;

        var share = Math.Sqrt(Game.SurfaceWidth * Game.SurfaceHeight / size.Width / size.Height);
        size = new SKSizeI((int)Math.Round(size.Width * share), (int)Math.Round(size.Height * share));
        small = SDL_CreateSurface(size.Width, size.Height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        return size;
    }

    public void Present(Action<SKCanvas> draw)
    {
        var screen = SDL_GetWindowSurface(window);
        if (screen is null)
            return; // it is just being resized

        var target = small is null ? screen : small;
        if (pixels != target->pixels)
        {
            pixels = target->pixels;
            painter.Resize(new SKImageInfo(target->w, target->h, SKColorType.Bgra8888, SKAlphaType.Opaque), pixels, target->pitch);
        }

        painter.Draw(draw);
        if (small is not null)
            SDL_BlitSurfaceScaled(small, null, screen, null, SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
        SDL_UpdateWindowSurface(window);
    }

    private void Forget()
    {
        pixels = 0;
        SDL_DestroySurface(small);
        small = null;
    }

    public void Dispose()
    {
        Forget();
        painter.Dispose();
    }
}
