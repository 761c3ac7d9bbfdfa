/*
 * Holds the shared colours as fixed, opaque values that widgets and text styles read directly.
 * Where a see-through shade is needed, the user derives it with WithAlpha, as SkillPicture does
 * for its shadow.
 */
using SkiaSharp;

namespace Vorn.Client.UI.Style;

/// <summary>The colours of the interface, by their role.</summary>
public static class Colours
{
    public static readonly SKColor Outline = new(0x2a, 0x1a, 0x3a);
    public static readonly SKColor Night = new(0x1b, 0x15, 0x30);
    public static readonly SKColor Well = new(0x2a, 0x1d, 0x47);
    /// <summary>
    /// Ink copies this value when the class is initialised. Static fields are set in the order they
    /// are written, so this one has to stay above Ink.
    /// </summary>
    public static readonly SKColor Plum = new(0x3b, 0x2a, 0x5c);
    public static readonly SKColor Row = new(0x4b, 0x36, 0x79);
    public static readonly SKColor Violet = new(0x6a, 0x4b, 0xc4);
    public static readonly SKColor VioletLight = new(0x9a, 0x80, 0xf0);

    /// <summary>Main text; never pure white.</summary>
    public static readonly SKColor Cream = new(0xff, 0xf3, 0xdc);

    public static readonly SKColor Lilac = new(0xcd, 0xbd, 0xf0);
    public static readonly SKColor Muted = new(0xa9, 0x96, 0xd6);
    public static readonly SKColor Gold = new(0xff, 0xe4, 0x8c);
    public static readonly SKColor Good = new(0xb9, 0xf2, 0x85);
    public static readonly SKColor Bad = new(0xff, 0xa3, 0xa8);
    public static readonly SKColor Own = new(0x5c, 0xcf, 0x46);
    public static readonly SKColor Team = new(0x3f, 0xa7, 0xff);
    public static readonly SKColor Enemy = new(0xff, 0x4f, 0x66);

    /// <summary>On cream popups.</summary>
    public static readonly SKColor Ink = Plum;

    public static readonly SKColor InkHint = new(0x8a, 0x5a, 0x3c);
    /// <summary>Every other line of a list.</summary>
    public static readonly SKColor LightRow = new(0xf7, 0xe6, 0xc4);

    public static readonly SKColor InkGood = new(0x2d, 0x7a, 0x33);

    /// <summary>
    /// Four entries, so only indices 0 to 3 are valid. The array is readonly but its elements are
    /// not: writing to one would change it for everybody.
    /// </summary>
    public static readonly SKColor[] Rarity = [new(0x9f, 0xb0, 0xc8), new(0x3f, 0xa7, 0xff), new(0xb0, 0x6b, 0xff), new(0xff, 0xb0, 0x2e)];
}
