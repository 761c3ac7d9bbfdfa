using SDL;
using static SDL.SDL3;

namespace Vorn.Engine.Platform;

/// <summary>How large a new window may be, so that all of it is on the screen.</summary>
internal static unsafe class WindowRoom
{
    private const float ScreenShare = 0.9f; // leaves room for title bar and task bar

    /// <summary>The reference size, larger where the system enlarges everything, and never larger than the screen.</summary>
    public static (int Width, int Height) StartSize()
    {
        var display = SDL_GetPrimaryDisplay();
        var scale = Math.Max(1, SDL_GetDisplayContentScale(display));
        SDL_Rect room;
        if (SDL_GetDisplayUsableBounds(display, &room) && (room.w < Game.SurfaceWidth * scale || room.h < Game.SurfaceHeight * scale))
            scale = Math.Min(room.w / Game.SurfaceWidth, room.h / Game.SurfaceHeight) * ScreenShare;
        return ((int)(Game.SurfaceWidth * scale), (int)(Game.SurfaceHeight * scale));
    }

    /// <summary>Makes room for the title bar where the system tells its height and leaves the place to us: on a low screen it would lie above the edge.</summary>
    public static void Fit(SDL_Window* window)
    {
        SDL_Rect room;
        int top, left, bottom, right, width, height;
        if (!SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) || top == 0 || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &room))
            return;

        SDL_GetWindowSize(window, &width, &height);
        var (free, deep) = (room.w - left - right, room.h - top - bottom);
        var share = Math.Min(1, Math.Min((float)free / width, (float)deep / height));
        (width, height) = ((int)(width * share), (int)(height * share));
        SDL_SetWindowSize(window, width, height);
        SDL_SetWindowPosition(window, room.x + left + (free - width) / 2, room.y + top + (deep - height) / 2);
    }
}
