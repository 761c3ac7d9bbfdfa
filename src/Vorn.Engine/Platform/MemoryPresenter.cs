using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vorn.Engine.Platform;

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
