/*
 * Builds the node tree of one battlefield unit from two data tables, heroes and casts, which are
 * loaded on first use and then shared by all figures. The public Make looks a name up and hands
 * its looks to the private Make, which creates the body, the marks and the aim points, connects
 * the effect handlers, and at the end gives the parts to a UnitHandler. MakePlaceholder takes the
 * same path with default looks, so its figure has the same components as a real one. Each call
 * makes new nodes; only the tables are kept.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field.Effects;
using Vorn.Engine.Puppets;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Puts the figures of units together from the data of their looks.</summary>
public static class UnitViewFactory
{
    /// <summary>A figure is built this much larger than it stands on the field.</summary>
    public const float ViewUnits = 3;

    /// <summary>One unit of a puppet's drawing on the field.</summary>
    private const float PuppetUnit = 0.0035f;

    private const string Chest = "chest";

    private static readonly SKColor TurnColour = new(0xff, 0xc9, 0x4d);

    /// <summary>
    /// Keyed by skeleton name. The load runs once, on the first access to Value, and a load that
    /// throws will throw again on each later access.
    /// </summary>
    private static readonly Lazy<Dictionary<string, HeroLooks>> Looks = new(static () => FieldData.Load<Dictionary<string, HeroLooks>>("heroes"));
    /// <summary>
    /// Keyed by motion name. Make goes through the whole table, so a figure gets an effect for each
    /// motion listed here.
    /// </summary>
    private static readonly Lazy<Dictionary<string, CastLooks>> Casts = new(static () => FieldData.Load<Dictionary<string, CastLooks>>("casts"));

    /// <summary>
    /// A view of the table's own keys, not a copy; reading it first triggers the load.
    /// </summary>
    public static IReadOnlyCollection<string> Names => Looks.Value.Keys;

    /// <summary>None when there is no such figure.</summary>
    public static FieldObject? Make(string skeletonName) => Looks.Value.TryGetValue(skeletonName, out var looks) ? Make(skeletonName, looks) : null;

    /// <summary>Takes every order, and shows that the real one is missing.</summary>
    public static FieldObject MakePlaceholder() => Make("", new HeroLooks());

    /// <summary>How far that motion itself carries the figure forward, in steps of the field.</summary>
    internal static float OwnStride(string motion) => Casts.Value.TryGetValue(motion, out var cast) ? cast.Stride : 0;

    /// <summary>
    /// The order matters: shared effects need the view and the body to hang on, HeroEffects needs
    /// the shared handler, and UnitHandler needs the finished parts.
    /// </summary>
    private static FieldObject Make(string skeletonName, HeroLooks looks)
    {
        // Turns lengths of the drawing into the figure's own units. With a Scale of 1 this is
        // 0.0035 * 3 = 0.0105, so a puppet 200 units high becomes 2.1 high.
        var size = PuppetUnit * ViewUnits * looks.Scale;
        var puppet = new Puppet(skeletonName);
        var body = new UnitBody(looks.Width * size);
        var figure = new UnitFigure(puppet, size);
        // Skills aim at 40 % of the height, but no higher than 0.55 * 3 = 1.65: a figure 3 high is
        // aimed at 1.2, one 5 high at 1.65 instead of 2.
        var effectTarget = new FieldObject { Name = Chest, Position = new Vector2(0, MathF.Min(0.55f * ViewUnits, looks.Height * size * 0.4f)) };
        var statusTarget = new FieldObject { Position = new Vector2(0, looks.Height * size) };
        var activeTurn = new UnitMark(TurnColour, looks.Width * size * 1.15f);
        var targetMark = new UnitMark(TurnColour, looks.Width * size * 1.25f);
        var aura = new FieldObject();
        var castSide = new FieldObject();
        // The marks hang on the view beside the body, not in it, so they stay where they are when
        // the body moves within the view.
        var view = new FieldObject { activeTurn, targetMark, body };
        body.Add(aura);
        body.Add(figure);
        body.Add(castSide);
        body.Add(effectTarget);
        body.Add(statusTarget);

        var shared = new ShareEffectHandler(MakeShared(view, body, looks));
        var effects = new HeroEffects(view, looks, shared);
        var effectHandler = MakeHandler(looks.Handler);
        view.AddComponent(shared);
        view.AddComponent(effectHandler);
        // The handler is made without arguments and knows no effects before this call, so it comes
        // before UnitHandler receives the handler.
        effectHandler.SetEffects(effects);
        // The cast effects are all made now, one for each entry of the cast table, with castSide
        // as their parent. NeedsTouch is passed as a function instead, because its answer depends
        // on the motion the puppet is playing at the moment of the question.
        view.AddComponent(new UnitHandler(new UnitParts
        {
            Body = body,
            Figure = figure,
            ActiveTurn = activeTurn,
            TargetMark = targetMark,
            EffectTarget = effectTarget,
            CharacterStatusTarget = statusTarget,
            EffectHandler = effectHandler,
            CastEffects = new CastEffects(Casts.Value.ToDictionary(static cast => cast.Key, cast => effects.Make(LooksOf(cast.Key, cast.Value), castSide)), castSide),
            Width = looks.Width * size,
            Height = looks.Height * size,
            NeedsTouch = slot => IsBlow(puppet, looks, slot),
        }));
        // Gets a function instead of finished effects: a combat power's effect is made under the
        // aura only when the handler asks for it by name.
        view.AddComponent(new CombatPowerHandler(aura, FieldSettings.Instance.CombatPowers, name => effects.Make(new EffectLooks { Play = [name], Layer = 0 }, aura)));
        return view;

        // A hero's own entry replaces the usual effect as a whole. Only Play is set on the new
        // looks, so no other setting of the usual effect carries over.
        EffectLooks LooksOf(string motion, CastLooks usual) => looks.Casts.TryGetValue(motion, out var own) ? new EffectLooks { Play = [own] } : usual.Effect;
    }

    /// <summary>A blow whose skill throws nothing.</summary>
    private static bool IsBlow(Puppet puppet, HeroLooks looks, int slot) =>
        puppet.Track.Current?.Motion is { } motion && Casts.Value.TryGetValue(motion.Name, out var cast) && cast.IsBlow
        && !(looks.Effects.TryGetValue(slot.ToString(CultureInfo.InvariantCulture), out var effect) && (effect.IsThrown || effect.How is SkillPattern.Shot or SkillPattern.Arc));

    /// <summary>
    /// Makes one cleared effect for each shared type, already placed in the tree, and pairs it with
    /// the enum member's name as its key. Renaming a member therefore changes the key.
    /// </summary>
    private static List<SpineEffectHandlerKeyPair> MakeShared(FieldObject view, FieldObject body, HeroLooks looks)
    {
        var pairs = new List<SpineEffectHandlerKeyPair>();
        // Counts through the enum, so the values from Ultimate to Max must follow one another
        // without gaps. Max is only the end mark and gets no effect.
        for (var type = ShareEffectType.Ultimate; type < ShareEffectType.Max; type++)
        {
            var effect = new SpineEffectHandler(looks.Colour) { InitScale = ViewUnits };
            effect.Clear();
            (type == ShareEffectType.Ultimate ? view : body).Add(effect); // its circle stays on the ground
            pairs.Add(new SpineEffectHandlerKeyPair(type.ToString(), effect));
        }

        return pairs;
    }

    /// <summary>
    /// Returns a new handler on each call, since a handler is given the effects of a single unit.
    /// An unknown name throws instead of falling back to the general handler, so a wrong entry in
    /// the data shows as soon as the figure is made. A new handler class needs its own line here.
    /// </summary>
    private static BaseEffectHandler MakeHandler(string name) => name switch
    {
        "" => new SpineEffectObjectHandler(),
        "Archer" => new ArcherEffectHandler(),
        "Bard" => new BardEffectHandler(),
        "Butcher" => new ButcherEffectHandler(),
        "Captain" => new CaptainEffectHandler(),
        "Commander" => new CommanderEffectHandler(),
        "Dancer" => new DancerEffectHandler(),
        "Golem" => new GolemEffectHandler(),
        "Incubus" => new IncubusEffectHandler(),
        "Knight" => new KnightEffectHandler(),
        "Lich" => new LichEffectHandler(),
        "Magician" => new MagicianEffectHandler(),
        "Merchant" => new MerchantEffectHandler(),
        "Ninja" => new NinjaEffectHandler(),
        "Priest" => new PriestEffectHandler(),
        "Ranger" => new RangerEffectHandler(),
        "Scarecrow" => new ScarecrowEffectHandler(),
        "Sorcerer" => new SorcererEffectHandler(),
        "Succubus" => new SuccubusEffectHandler(),
        "Witch" => new WitchEffectHandler(),
        "Wukong" => new WukongEffectHandler(),
        _ => throw new InvalidDataException($"There is no effect handler {name}"),
    };

    /// <param name="Effect">What the caster shows with that motion.</param>
    /// <param name="IsBlow">Close enough to touch: the caster leaps at its enemy.</param>
    /// <param name="Stride">How far the motion itself goes forward, in steps of the field.</param>
    private sealed record CastLooks(EffectLooks Effect, bool IsBlow = false, float Stride = 0);
}
