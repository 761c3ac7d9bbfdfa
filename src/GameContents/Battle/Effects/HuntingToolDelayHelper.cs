using MorvelUtils.Framework;

namespace GameContents.Battle.Effects;

/// <summary>Delays for showing what a hunting tool does, by the tool's name.</summary>
public sealed class HuntingToolDelayHelper : Singleton<HuntingToolDelayHelper>
{
    private IReadOnlyDictionary<string, int>? delays;

    public void Init(IReadOnlyDictionary<string, int>? delays) => this.delays = delays;

    public int GetDelay(string id) => delays?.GetValueOrDefault(id) ?? 0;
}
