/*
 * Derives each text style by copying an earlier one, so a change to Body reaches those that don't
 * override it. Static fields are set from top to bottom: a style must stand below the one it
 * copies.
 */
using Vorn.Engine.Text;

namespace Vorn.Client.UI.Style;

/// <summary>The texts of the interface, by their role. Those on buttons, ribbons and scenery have an outline.</summary>
public static class Texts
{
    public static readonly TextStyle Body = new() { Size = 20, Colour = Colours.Cream };

    public static readonly TextStyle Caption = Body with { Size = 18, Colour = Colours.Lilac };

    public static readonly TextStyle Hint = Body with { Size = 18, Colour = Colours.Muted };

    public static readonly TextStyle Value = Body with { Size = 22 };

    public static readonly TextStyle CardTitle = Body with { Size = 24 };

    public static readonly TextStyle Outlined = Body with { Outline = Colours.Outline };

    public static readonly TextStyle ScreenTitle = Outlined with { Size = 32 };

    /// <summary>
    /// A larger size also widens the ribbon, which measures its title, but not its fixed height of
    /// 72.
    /// </summary>
    public static readonly TextStyle Ribbon = Outlined with { Size = 30, Align = HorizontalAlign.Centre };

    public static readonly TextStyle Button = Outlined with { Size = 24, Align = HorizontalAlign.Centre };

    /// <summary>
    /// Outline and centring come through Button, the cream from Body.
    /// </summary>
    public static readonly TextStyle MainButton = Button with { Size = 30 };

    public static readonly TextStyle Ink = Body with { Colour = Colours.Ink };

    public static readonly TextStyle InkHint = Ink with { Size = 18, Colour = Colours.InkHint };
}
