using MorvelUtils.Framework;

namespace GameContents.Battle.Effects;

/// <summary>Delays for showing the effects of a skill, by the skill's name. The battle itself applies every effect at once.</summary>
public sealed class EffectDelayHelper : Singleton<EffectDelayHelper>
{
    private IReadOnlyDictionary<string, int>? delays;

    public void Init(IReadOnlyDictionary<string, int>? delays) => this.delays = delays;

    public int GetDelay(string id) => delays?.GetValueOrDefault(id) ?? 0;
}
