/*
 * Opens the windows of the book and puts the effects of a set into words. Each Open creates a
 * window, keeps it in its OpenScreen and then fills it through Setup. An ItemSet stands for a race
 * or a material: its name, emblem and effects go by Race when there is one and fall back on
 * Material, so one of the two has to be given.
 */
using ClientDataContainer;
using GameContents.Battle.Items;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The item book: every item and every set, to be looked up at leisure.</summary>
public static class BookControl
{
    private const int FewestSteps = 2;
    private const int MostSteps = 3;

    public static OpenScreen<BookUI> BookUI { get; } = new();

    public static OpenScreen<BookUIItemInformationUI> ItemInformation { get; } = new();

    public static OpenScreen<BookUISetEffectInformationUI> SetEffectInformation { get; } = new();

    public static void Open()
    {
        BookUI.Current = Vorn.Client.BookUI.Instantiate();
        BookUI.Current!.Setup();
    }

    public static void Open(ItemsTemplate item)
    {
        // An item can be clicked in the book and in the window of a set, so the information shown
        // before has to go first.
        ItemInformation.Close();
        ItemInformation.Current = BookUIItemInformationUI.Instantiate();
        ItemInformation.Current!.Setup(item);
    }

    public static void Open(ItemSet set)
    {
        SetEffectInformation.Current = BookUISetEffectInformationUI.Instantiate();
        SetEffectInformation.Current!.Setup(set);
    }

    /// <summary>What each number of different items of the set does.</summary>
    public static List<string> Describe(ItemSet set)
    {
        var steps = set.Race is { } race ? ItemInfoForBattle.RaceSetLevelChecker[(int)race] : ItemInfoForBattle.MaterialSetLevelChecker[(int)set.Material!];
        // A table with fewer than two or more than three steps gives an empty list, and the caller
        // shows no lines.
        if (steps.Length is < FewestSteps or > MostSteps)
            return [];

        return [.. steps.OrderBy(static step => step.Level).Select(step => StringsHelper.GetMessage(Message.BookSetDescription, step.MatchCount, set.Describe(step)))];
    }
}

/// <summary>Items that strengthen each other: all of one race, or all of one material.</summary>
public readonly record struct ItemSet(RaceType? Race, MaterialType? Material)
{
    public string Name => Race is { } race ? StringsTemplate.GetRace(race) : StringsTemplate.GetMaterial(Material!.Value);

    public Engine.Pictures.Sprite? Emblem => Race is { } race ? AtlasControl.GetSetEffectIcon(race) : AtlasControl.GetSetEffectIcon(Material!.Value);

    /// <summary>
    /// The side left null matches no item that has a value there: a set of Human and null takes
    /// every Human item, whatever its material.
    /// </summary>
    public bool Contains(ItemsTemplate item) => item.Race == Race || item.Material == Material;

    public string Describe(ItemSetInfo step) => Race is { } race ? StringsHelper.GetEffectByRaceType(race, step) : StringsHelper.GetEffectByMaterialType(Material!.Value, step);
}
