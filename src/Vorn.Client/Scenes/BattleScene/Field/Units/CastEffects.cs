using Vorn.Client.Scenes.BattleScene.Field.Effects;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>What a unit shows beside the motion of a skill, by the motion's name: light in its hands, the trail of its weapon.</summary>
public sealed class CastEffects(IReadOnlyDictionary<string, SpineEffectHandler> effects)
{
    private SpineEffectHandler? shown;

    /// <summary>What plays only once runs out by itself.</summary>
    public void Clear()
    {
        if (shown is { IsLooping: true })
            shown.Clear();
        shown = null;
    }

    public void Set(string name, bool isOn)
    {
        if (!effects.TryGetValue(name, out var effect))
            return;

        effect.Clear();
        if (!isOn)
            return;

        effect.InvokeEffect();
        shown = effect;
    }
}
