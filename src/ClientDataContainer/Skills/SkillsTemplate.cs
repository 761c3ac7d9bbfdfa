/*
 * Ties a skill to its texts, its conditions of use and the effects of each level. MakeReference
 * resolves texts and conditions; Join then looks up the effects in the active or passive table,
 * after Type, and insists on four levels that have some. Every effect list is kept twice, once
 * with its concrete type and once as ISkillEffect, with equal indexes. The getters read these
 * lists, so they find nothing before Join has run.
 */
using ClientDataContainer.Interfaces;
using MorvelUtils.Log;

namespace ClientDataContainer;

/// <summary>A skill of a hero or monster. Its four levels count from 0.</summary>
public sealed class SkillsTemplate : TemplateBase
{
    /// <summary>
    /// Compared with the levels that have effects, not with Level.Count: five entries of which one
    /// is empty also pass.
    /// </summary>
    private const int LevelCount = 4;
    /// <summary>
    /// The one passive skill for which IsNeedAnimation answers true.
    /// </summary>
    private const int AnimatedPassiveSkillId = 1204;

    public string Icon { get; set; } = "";

    public SkillType Type { get; set; }

    /// <summary>Turns until the skill can be used again.</summary>
    public int CoolDown { get; set; }

    public int InitialCool { get; set; }

    public SkillCategoryType SkillCategory { get; set; }

    /// <summary>Milliseconds, like the next two: what the player sees has three stages.</summary>
    public int PrepareTime { get; set; }

    public int FireTime { get; set; }

    public int ProcessTime { get; set; }

    public PrepareSound PrepareSound { get; set; }

    public HitSound HitSound { get; set; }

    public CAvailable Available { get; set; } = new();

    public string Name { get; set; } = "";

    public StringsTemplate NameConditionalRef { get => field ?? Invalid<StringsTemplate>(); set; }

    /// <summary>
    /// Can be longer than the effect lists, since levels without effects are skipped there. With an
    /// empty entry at 1, the effects of entry 2 stand at index 1.
    /// </summary>
    public List<CLevel> Level { get; set; } = [];

    /// <summary>For each level the effects of an active skill.</summary>
    public List<List<ISkillEffect>> Effects { get; set; } = [];

    /// <summary>For each level the effects of a passive skill.</summary>
    public List<List<ISkillEffect>> PassiveEffects { get; set; } = [];

    /// <summary>
    /// The same objects as in Effects, for callers that need members outside the interface, such as
    /// FireDelay.
    /// </summary>
    public List<List<SkillsEffectsTemplate>> ActiveEffectTemplates { get; set; } = [];

    /// <summary>
    /// The counterpart for PassiveEffects; it gives access to Action, Once and the like.
    /// </summary>
    public List<List<SkillsPassiveEffectsTemplate>> PassiveEffectTemplates { get; set; } = [];

    public override void MakeReference()
    {
        // Resolved condition by condition, because all cases of one condition must hold together;
        // a single list would lose that grouping.
        foreach (var condition in Available.Condition)
            condition.CaseConditionalRef = RequiredList<SkillsAvailableTemplate>(condition.Case);
        NameConditionalRef = Optional<StringsTemplate>(Name);
        foreach (var level in Level)
            level.DescriptionConditionalRef = Optional<StringsTemplate>(level.Description);
    }

    public override void Join()
    {
        // Comes before the branch on Type, so that a skill without any level is reported by its Id
        // whatever its type.
        if (Level.Count == 0)
            Log.AssertAndErrorAndExit($"invalid effect! {Id}");

        switch (Type)
        {
            // Fills only the passive pair of lists. The active pair stays empty, so the getters
            // for active effects return null for this skill.
            case SkillType.Passive:
                PassiveEffectTemplates = FindEffects<SkillsPassiveEffectsTemplate>("invalid passive effect! ");
                PassiveEffects = AsInterfaces(PassiveEffectTemplates);
                // Three levels with effects and one without give a count of 3, which is reported.
                if (PassiveEffects.Count != LevelCount)
                    Log.AssertAndErrorAndExit($"invalid passive effect! no count {Id}");
                break;

            case SkillType.Active:
                ActiveEffectTemplates = FindEffects<SkillsEffectsTemplate>("invalid active effect! ");
                Effects = AsInterfaces(ActiveEffectTemplates);
                if (Effects.Count != LevelCount)
                    Log.AssertAndErrorAndExit($"invalid effect count {Id}");
                break;

            default:
                Log.AssertAndErrorAndExit($"invalid skill type {Type}");
                break;
        }
    }

    /// <summary>
    /// Null for a level out of range and for a passive skill.
    /// </summary>
    public List<ISkillEffect>? GetActiveEffects(int level) => At(Effects, level);

    /// <summary>
    /// The outer At accepts the null that the inner one gives for a wrong level, so a wrong level
    /// and a wrong effect index end alike.
    /// </summary>
    public ISkillEffect? GetActiveEffect(int level, int effectIndex) => At(At(Effects, level), effectIndex);

    public List<SkillsEffectsTemplate>? GetActiveEffectTemplates(int level) => At(ActiveEffectTemplates, level);

    /// <summary>
    /// Unlike GetActiveEffect it logs a failed search, but the result can still be null and the
    /// caller has to test it.
    /// </summary>
    public SkillsEffectsTemplate? GetActiveEffectTemplate(int level, int effectIndex)
    {
        var effects = At(ActiveEffectTemplates, level);
        var effect = At(effects, effectIndex);
        // Separates the two failures: only a missing level puts the level into the message.
        if (effects is null)
            Log.AssertAndError($"invalid effect index {effectIndex} {Id} {level}");
        else if (effect is null)
            Log.AssertAndError($"invalid effect index {effectIndex} {Id}");
        return effect;
    }

    public List<ISkillEffect>? GetPassiveSkillEffects(int level) => At(PassiveEffects, level);

    public List<SkillsPassiveEffectsTemplate>? GetPassiveEffectTemplates(int level) => At(PassiveEffectTemplates, level);

    public SkillsPassiveEffectsTemplate? GetPassiveEffectTemplate(int level, int effectIndex) =>
        At(At(PassiveEffectTemplates, level), effectIndex);

    /// <summary>Passive skills work unseen, except for one.</summary>
    public bool IsNeedAnimation() => Id == AnimatedPassiveSkillId || Type != SkillType.Passive;

    /// <summary>
    /// Makes null the answer for a missing list or a bad index, where the list itself would throw.
    /// With four items, 0 to 3 give an item, -1 and 4 give null.
    /// </summary>
    private static TItem? At<TItem>(List<TItem>? list, int index) where TItem : class =>
        list is not null && index >= 0 && index < list.Count ? list[index] : null;

    /// <summary>
    /// A list of lists of T does not convert to one of interfaces, so each level is copied. The
    /// effects are shared, but adding to one list later does not change the other.
    /// </summary>
    private static List<List<ISkillEffect>> AsInterfaces<T>(List<List<T>> levels) where T : ISkillEffect =>
        [.. levels.Select(effects => effects.ConvertAll<ISkillEffect>(effect => effect))];

    // A level without effects is left out, so that the later ones move up.
    private List<List<T>> FindEffects<T>(string message) where T : TemplateBase, new()
    {
        var levels = new List<List<T>>(Level.Count);
        foreach (var level in Level.Where(level => level.Effect.Count > 0))
        {
            var effects = new List<T>(level.Effect.Count);
            foreach (var name in level.Effect)
            {
                // T selects the table. Effects are added in the order of their names, so an effect
                // index matches the position in the level's Effect list.
                var effect = TemplateContainer<T>.FindWhileLoading(name);
                if (effect.IsInvalid())
                    Log.AssertAndErrorAndExit(message + name);
                effects.Add(effect);
            }

            levels.Add(effects);
        }

        return levels;
    }

    /// <summary>The skill can be used when one condition holds, or when there is none.</summary>
    public sealed class CAvailable
    {
        public List<CCondition> Condition { get; set; } = [];
    }

    /// <summary>Holds when all its cases do.</summary>
    public sealed class CCondition
    {
        /// <summary>
        /// Keys that MakeReference turns into CaseConditionalRef; changing them afterwards has no
        /// effect on the resolved list.
        /// </summary>
        public List<string> Case { get; set; } = [];

        public List<SkillsAvailableTemplate> CaseConditionalRef { get; set; } = [];
    }

    public sealed class CLevel
    {
        public string Description { get; set; } = "";

        /// <summary>
        /// Resolved for every entry of Level, including those without effects, so it follows the
        /// index of Level and not that of the effect lists.
        /// </summary>
        public StringsTemplate DescriptionConditionalRef { get => field ?? Invalid<StringsTemplate>(); set; }

        /// <summary>In the order in which they happen.</summary>
        public List<string> Effect { get; set; } = [];
    }
}
