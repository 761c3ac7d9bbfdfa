/*
 * Draws frames with Skia straight into the window's own OpenGL framebuffer. TryCreate builds the
 * chain of GL context and Skia context, or gives null with nothing left open, so that the caller
 * can choose another way. Resize must come before the first Present, since it makes the surface
 * that Present draws on and shows.
 */
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vorn.Engine.Platform;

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
        // No renderer name counts as software too, so the name is known wherever a Skia context
        // gets created.
        var renderer = getString is null ? null : Marshal.PtrToStringUTF8((nint)getString(0x1F01));
        var isSoftware = renderer is null || renderer.Contains("llvmpipe", StringComparison.Ordinal) || renderer.Contains("softpipe", StringComparison.Ordinal);

        // The names of the other system of contexts crash Skia when they are answered here.
        var context = isSoftware ? null : CreateContext();
        if (context is null)
        {
            SDL_GL_DestroyContext(glContext);
            return null;
        }

        // With an interval of 1 a swap waits for the screen's next refresh, which paces Present.
        SDL_GL_SetSwapInterval(1);
        return new GlPresenter(window, glContext, context, renderer!);
    }

    private static GRContext? CreateContext()
    {
        var gl = GRGlInterface.Create(static name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
        return gl is null ? null : GRContext.CreateGl(gl);
    }

    public SKSizeI Resize(SKSizeI size)
    {
        surface?.Dispose();
        target?.Dispose();
        const uint rgba8 = 0x8058;
        // Framebuffer 0 is the window itself. OpenGL counts its rows from below, hence the
        // BottomLeft origin.
        target = new GRBackendRenderTarget(size.Width, size.Height, 0, 8, new GRGlFramebufferInfo(0, rgba8));
        surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        return size;
    }

    public void Present(Action<SKCanvas> draw)
    {
        if (surface is null)
            return;

        draw(surface.Canvas);
        // Drawing is only recorded until it is flushed; a swap before that could show an
        // unfinished frame.
        surface.Canvas.Flush();
        context.Flush();
        SDL_GL_SwapWindow(window);
    }

    public void Dispose()
    {
        // From the inside out: Skia frees its card objects through the GL context, which therefore
        // goes last.
        surface?.Dispose();
        target?.Dispose();
        context.Dispose();
        SDL_GL_DestroyContext(glContext);
    }
}
