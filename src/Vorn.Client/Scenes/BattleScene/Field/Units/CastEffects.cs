using System.Numerics;
using Vorn.Client.Scenes.BattleScene.Field.Effects;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>What a unit shows beside the motion of a skill, by the motion's name: light in its hands, the trail of its weapon.</summary>
/// <param name="side">On which they hang.</param>
public sealed class CastEffects(IReadOnlyDictionary<string, SpineEffectHandler> effects, FieldObject side)
{
    private SpineEffectHandler? shown;

    /// <summary>What plays only once runs out by itself.</summary>
    public void Clear()
    {
        if (shown is { IsLooping: true })
            shown.Clear();
        shown = null;
    }

    /// <summary>They turn around with the figure.</summary>
    public void LookBack(bool isLookingBack) => side.Scale = new Vector2(isLookingBack ? -1 : 1, 1);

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
