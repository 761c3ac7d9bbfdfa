/*
 * Lays a face over a rim whose picture follows from the tier; the public ways to fill it meet in
 * the private Show, which sets both.
 */
using ClientDataContainer;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A face in a frame that tells how rare it is.</summary>
public sealed class Portrait : Node
{
    private static readonly string[] Rarities = ["normal", "rare", "heroic", "legendary"];

    private readonly Picture rim = new();
    private readonly Picture face = new();

    public Portrait(float size)
    {
        Size = new(size, size);
        // In proportion to the size: 56 gives an inset of 5 and a face of 46.
        var inset = size * 5 / 56;
        Add([rim.Sized(size, size), face.At(inset, inset, size - 2 * inset, size - 2 * inset)]);
    }

    public Portrait(Sprite? face, int tier, float size) : this(size) => Show(face, tier);

    public void Show(CharactersTemplate hero, int skinId = SkinControl.NoSkin) => Show(AtlasControl.GetCharacterFacePortrait(hero, skinId), hero.Tier);

    private void Show(Sprite? sprite, int tier)
    {
        // Tiers outside the list take the nearest end: -1 gives normal, 7 gives legendary.
        rim.Sprite = Pieces.Ui("portrait-" + Rarities[Math.Clamp(tier, 0, Rarities.Length - 1)]);
        face.Sprite = sprite;
    }
}
