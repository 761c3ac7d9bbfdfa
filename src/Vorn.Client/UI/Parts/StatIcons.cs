/*
 * Turns a stat label into its picture by adding a fixed name to "stat-" and asking Pieces for that
 * icon at the wanted size. PAK, for example, becomes "stat-physical-attack". A label without a
 * line of its own in the switch gets the health picture and no error, so a new stat needs its own
 * line here.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Parts;

/// <summary>The pictures of a hero's values.</summary>
public static class StatIcons
{
    public static Picture Make(StringsHelper.StatLabelType label, float size) => Pieces.Icon("stat-" + NameOf(label), size);

    private static string NameOf(StringsHelper.StatLabelType label) => label switch
    {
        StringsHelper.StatLabelType.PAK => "physical-attack",
        StringsHelper.StatLabelType.PDI => "physical-penetration",
        StringsHelper.StatLabelType.MAK => "magic-attack",
        StringsHelper.StatLabelType.MDI => "magic-penetration",
        StringsHelper.StatLabelType.PDEF => "physical-defence",
        StringsHelper.StatLabelType.MDEF => "magic-defence",
        StringsHelper.StatLabelType.CRIR => "critical-rate",
        StringsHelper.StatLabelType.CRID => "critical-damage",
        StringsHelper.StatLabelType.CCA => "cc-hit",
        StringsHelper.StatLabelType.CCR => "cc-resist",
        StringsHelper.StatLabelType.SPD => "speed",
        _ => "health",
    };
}
