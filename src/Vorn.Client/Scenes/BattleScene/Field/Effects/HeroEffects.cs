/*
 * Turns the entries of a hero's looks into effect handlers that hang in the scene below the hero's
 * view. The lookups differ in which entry they read, what they change in it and which parent they
 * choose; Make then builds, places and clears the handler. A pool from Copies gets a resting place
 * of its own, while the pools of a recipe hang directly on the view.
 */
using System.Numerics;
using SkiaSharp;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Makes the effects of one hero's figure from the data of its looks.</summary>
public sealed class HeroEffects(FieldObject view, HeroLooks looks, ShareEffectHandler shared)
{
    private const int Copied = 3; // a skill hits three at most

    /// <summary>Stands for an effect that nobody has made yet, and shows nothing.</summary>
    public static SpineEffectHandler None { get; } = new(SKColors.White);

    public ShareEffectHandler Shared { get; } = shared;

    /// <summary>The effect of a slot; none when the slot shows nothing of its own.</summary>
    public SpineEffectHandler? FindSlot(int slot) => looks.Effects.TryGetValue(NameOf(slot), out var effect) && effect.Play.Length > 0 ? Make(effect, view) : null;

    /// <summary>
    /// An unknown name gives a fresh handler without motions or parent, so callers need no null
    /// check.
    /// </summary>
    public SpineEffectHandler Get(string name) => looks.Effects.TryGetValue(name, out var effect) ? Make(effect, view) : new SpineEffectHandler(SKColors.White);

    public EffectPool Copies(string name, int count)
    {
        // The parent already stands at the entry's place, so the copies drop At; with both, the
        // offset would count twice.
        var parent = ParentOf(name);
        return new EffectPool([.. Enumerable.Range(0, count).Select(_ => looks.Effects.TryGetValue(name, out var effect) ? Make(effect with { At = default }, parent) : new SpineEffectHandler(SKColors.White))]);
    }

    /// <summary>Where the effect rests.</summary>
    public FieldObject ParentOf(string name)
    {
        var parent = new FieldObject { Name = name, Position = looks.Effects.TryGetValue(name, out var effect) ? PlaceOf(effect) : default };
        // Each call hangs one more node on the view, even for a name used before.
        view.Add(parent);
        return parent;
    }

    public SkillRecipe? RecipeOf(int slot)
    {
        if (!looks.Effects.TryGetValue(NameOf(slot), out var effect))
            return null;

        // Of the five pools below only Sends keeps the offset, since it sets out from the hero's
        // own starting point.
        var elsewhere = effect with { At = default };
        return new SkillRecipe(
            effect.How, effect.How is null ? EffectPool.Empty : Copies(NameOf(slot), Copied),
            CopiesOf(elsewhere, effect.Land), CopiesOf(elsewhere, effect.Aid), CopiesOf(effect, effect.Sends), CopiesOf(elsewhere, effect.Marks), CopiesOf(elsewhere, effect.Self));
    }

    private EffectPool? CopiesOf(EffectLooks looks, string motion) => motion.Length == 0
        ? null
        : new EffectPool([.. Enumerable.Range(0, Copied).Select(_ => Make(looks with { Play = [motion] }, view))]);

    private static string NameOf(int slot) => slot.ToString(System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>
    /// The data counts y downwards and the scene upwards: At (50, -120) becomes (50, 120) before
    /// scaling.
    /// </summary>
    private static Vector2 PlaceOf(EffectLooks effect) => new Vector2(effect.At.X, -effect.At.Y) * FieldParticles.Unit * UnitViewFactory.ViewUnits;

    public SpineEffectHandler Make(EffectLooks effect, FieldObject parent)
    {
        var place = PlaceOf(effect);
        var made = new SpineEffectHandler(effect.Colour ?? looks.Colour, effect.Layer) { InitX = place.X, InitY = place.Y, InitScale = effect.Size * UnitViewFactory.ViewUnits };
        made.Initialized([.. effect.Play.Select(static name => new SpineEffectData(0, FieldEffects.Instance.Find(name)?.Loops ?? false, name))]);
        made.Clear();
        parent.Add(made);
        return made;
    }
}
