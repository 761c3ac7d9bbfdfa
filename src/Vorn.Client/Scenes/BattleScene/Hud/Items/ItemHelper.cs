/*
 * Turns an item template into the list of stats worth showing. GetItemSpecWithoutZeroValue walks
 * the values of StatLabelType, asks GetSpecValue for each and keeps what isn't zero, so the enum's
 * values set the order of the rows. An invalid template is logged and gives an empty list, never
 * null.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.UI;

namespace Vorn.Client.Scenes.BattleScene.Hud;

public static class ItemHelper
{
    /// <summary>What the item adds to its wearer, by name.</summary>
    public static List<(string Label, int Value)> GetItemSpecWithoutZeroValue(ItemsTemplate template)
    {
        var specs = new List<(string, int)>();
        if (template.IsInvalid())
        {
            Log.Error($"item template is invalid template id : {template.Id}");
            return specs;
        }

        foreach (var label in Enum.GetValues<StringsHelper.StatLabelType>())
        {
            // Only zero is dropped, so negative values stay: Hp 50, Speed 0 and CriticalRate -5
            // give two entries.
            if (GetSpecValue(label, template) is var value && value != 0)
                specs.Add((StringsHelper.GetStatLabel(label), value));
        }

        return specs;
    }

    /// <summary>
    /// A label without an arm gives 0 and so drops out of the list without an error. A new stat
    /// needs an arm here as well as its enum value.
    /// </summary>
    public static int GetSpecValue(StringsHelper.StatLabelType label, ItemsTemplate template) => label switch
    {
        StringsHelper.StatLabelType.HP => template.Hp,
        StringsHelper.StatLabelType.PAK => template.PhysicalAttack,
        StringsHelper.StatLabelType.PDI => template.PhysicalDefenceIgnorance,
        StringsHelper.StatLabelType.MAK => template.MagicalAttack,
        StringsHelper.StatLabelType.MDI => template.MagicalDefenceIgnorance,
        StringsHelper.StatLabelType.PDEF => template.PhysicalDefence,
        StringsHelper.StatLabelType.MDEF => template.MagicalDefence,
        StringsHelper.StatLabelType.CRIR => template.CriticalRate,
        StringsHelper.StatLabelType.CRID => template.CriticalDamage,
        StringsHelper.StatLabelType.CCA => template.EffectAccuracy,
        StringsHelper.StatLabelType.CCR => template.EffectResistance,
        StringsHelper.StatLabelType.SPD => template.Speed,
        _ => 0,
    };
}
