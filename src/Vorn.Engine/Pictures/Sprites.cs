using MorvelUtils.Framework;
using Vorn.Engine.Platform;

namespace Vorn.Engine.Pictures;

/// <summary>The pictures of the game, by the folder below content/art and the name of the file without its ending.</summary>
public static class Sprites
{
    public static SpriteStore Store { get; set; } = OpenGameStore();

    public static Sprite Get(string folder, string name) => Store.Get(folder, name);

    /// <summary>A part of a picture: what the rectangle of this id frames ("portrait-box"), or one group of a scenery alone ("front").</summary>
    public static Sprite Get(string folder, string name, string part) => Store.Get(folder, name, part);

    private static SpriteStore OpenGameStore()
    {
        SystemMemory.ReturnFreedPictures();
        LoadQueue.Shared.Add(PixelCache.Shared.RemoveOld);
        return new SpriteStore(ContentFolder.PathOf("art"), PixelCache.Shared, LoadQueue.Shared);
    }
}
