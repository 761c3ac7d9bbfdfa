/*
 * Collects the texts whose id lies in the tip range once, when the holder is created, and hands
 * out a random one on request, or an empty text when there are none.
 */
using MorvelUtils.Framework;
using MorvelUtils.Math;

namespace ClientDataContainer;

/// <summary>The tips that loading screens show.</summary>
public sealed class TipHolder : Singleton<TipHolder>
{
    private const int FirstId = 70000;
    private const int LastId = 79999;

    private readonly List<StringsTemplate> tips =
        [.. TemplateContainer<StringsTemplate>.Values.Where(text => text.Id is >= FirstId and <= LastId)];

    public string GetRandomTip() => tips.Count == 0 ? "" : tips[new RandomGenerator().GetIndexRange(tips.Count)].Get();
}
