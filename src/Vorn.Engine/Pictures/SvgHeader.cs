using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Vorn.Engine.Pictures;

/// <summary>Fixed edges of a picture that may be stretched, in its own units.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public bool IsEmpty => this == default;
}

/// <summary>Which way a picture with insets may be stretched; the other way it is scaled as a whole.</summary>
public enum Stretch
{
    BothWays,
    Sideways,
    Upwards,
}

/// <summary>What the layout must know of a picture before it is drawn, read from the text of its file without parsing it.</summary>
internal readonly partial record struct SvgHeader(SKRect Box, Insets Insets, Stretch Stretch)
{
    /// <summary>The whole picture, or the square with this id inside it.</summary>
    public static SvgHeader Read(string svg, string? part)
    {
        var view = ViewBox().Match(svg);
        if (!view.Success)
            throw new FormatException("no viewBox");
        var box = SKRect.Create(Number(view, 1), Number(view, 2), Number(view, 3), Number(view, 4));
        if (box.Width <= 0 || box.Height <= 0)
            throw new FormatException("an empty viewBox");

        if (part is not null && Regex.Match(svg, $"""<rect id="{Regex.Escape(part)}"[^>]*>""") is { Success: true } rect)
        {
            box = SKRect.Create(Attribute(rect.Value, "x"), Attribute(rect.Value, "y"), Attribute(rect.Value, "width"), Attribute(rect.Value, "height"));
            if (box.Width <= 0 || box.Height <= 0)
                throw new FormatException($"{part} is empty");
        }

        // The pieces of the interface kit say in their first comment how they may be stretched.
        var note = SliceNote().Match(svg);
        if (!note.Success)
            return new SvgHeader(box, default, Stretch.BothWays);
        var stretch = note.Value.Contains("sideways only", StringComparison.OrdinalIgnoreCase) ? Stretch.Sideways
            : note.Value.Contains("upwards only", StringComparison.OrdinalIgnoreCase) ? Stretch.Upwards
            : Stretch.BothWays;
        return new SvgHeader(box, new Insets(Number(note, 1), Number(note, 2), Number(note, 3), Number(note, 4)), stretch);
    }

    private static float Number(Match match, int group) => float.Parse(match.Groups[group].ValueSpan, CultureInfo.InvariantCulture);

    private static float Attribute(string tag, string name)
    {
        var value = Regex.Match(tag, $"""\s{name}="([-\d.]+)""");
        return value.Success ? Number(value, 1) : 0;
    }

    [GeneratedRegex("""<svg\b[^>]*\bviewBox="\s*([-\d.]+)[\s,]+([-\d.]+)[\s,]+([-\d.]+)[\s,]+([-\d.]+)""")]
    private static partial Regex ViewBox();

    [GeneratedRegex(@"<!--\s*9-slice\D*(\d+)\D+(\d+)\D+(\d+)\D+(\d+)[^>]*-->")]
    private static partial Regex SliceNote();
}
