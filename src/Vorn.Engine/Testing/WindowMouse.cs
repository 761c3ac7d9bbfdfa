using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Vorn.Engine.Testing;

/// <summary>Clicks in a real window: what it does goes the way of the player's own mouse.</summary>
public sealed unsafe class WindowMouse(Game game)
{
    /// <param name="point">In the units of the game's surface.</param>
    public void Press(Vector2 point)
    {
        var place = Find(point);
        var moved = new SDL_Event { motion = new SDL_MouseMotionEvent { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = place.X, y = place.Y } };
        SDL_PushEvent(&moved);
        Push(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, place);
    }

    /// <inheritdoc cref="Press"/>
    public void Release(Vector2 point) => Push(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, Find(point));

    private static void Push(SDL_EventType type, Vector2 place)
    {
        var clicked = new SDL_Event { button = new SDL_MouseButtonEvent { type = type, button = (byte)SDLButton.SDL_BUTTON_LEFT, clicks = 1, x = place.X, y = place.Y } };
        SDL_PushEvent(&clicked);
    }

    /// <summary>The window counts in other steps than the picture in it.</summary>
    private Vector2 Find(Vector2 point)
    {
        int count, width, height;
        var windows = SDL_GetWindows(&count);
        SDL_GetWindowSize(windows[0], &width, &height);
        SDL_free(windows);
        return (game.Origin + point * game.Scale) * width / game.WindowSize.Width;
    }
}
