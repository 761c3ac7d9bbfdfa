namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

public enum SkillPattern
{
    /// <summary>Flies straight to whoever is damaged.</summary>
    Shot,

    /// <summary>The same in an arc.</summary>
    Arc,
}

/// <summary>What the data of a hero's looks say of one skill slot.</summary>
/// <param name="Pattern">None when the hero's handler knows the way, or nothing flies.</param>
/// <param name="Landing">Seen at whoever is damaged, when the shot or the blow lands.</param>
/// <param name="Aid">Seen at whoever is healed, moved, called or hastened.</param>
/// <param name="Sent">Flies to whom a skill is aimed at that deals no damage.</param>
/// <param name="Marks">Seen there in the end.</param>
/// <param name="Self">Seen at the hero itself, when it lets go.</param>
public sealed record SkillRecipe(SkillPattern? Pattern, EffectPool Shots, EffectPool? Landing, EffectPool? Aid, EffectPool? Sent, EffectPool? Marks, EffectPool? Self);

/// <summary>Copies of one effect, used in turn: one may still be seen when the next is needed.</summary>
public sealed class EffectPool(IReadOnlyList<SpineEffectHandler> copies)
{
    /// <summary>Until the hero's looks have given the real one.</summary>
    public static EffectPool Empty { get; } = new([]);

    public int Count => copies.Count;

    public int Index { get; private set; }

    public SpineEffectHandler this[int index] => copies[index];

    public SpineEffectHandler Next()
    {
        var next = copies[Index];
        Index = (Index + 1) % copies.Count;
        return next;
    }
}
