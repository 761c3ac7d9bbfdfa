/*
 * Plays the effects that units have in common, asked for by type, abnormal state or buff. The
 * constructor reads the effect table once, finds each shared row's handler by name in the list it
 * was given, hands it the animations to play and files it by type. After that, states and buffs
 * are translated to a type by the two EffectOf switches and looked up there. A type without a
 * handler is passed over in silence, so callers need not ask first what a figure has.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>
/// The names are data as well: SetAnimations parses the table's StringId into them, so renaming a
/// member here cuts its row off.
/// </summary>
public enum ShareEffectType
{
    Ultimate,
    Hit,
    Bleed,
    BloodSuckingHit,
    Burning,
    CriticalDamageUp,
    CriticalDefenceUp,
    CriticalRateUp,
    Dispel,
    EffectAccuracy,
    EffectResistance,
    Healing,
    Immunity,
    MagicalAttackUp,
    MagicalDefenceIgnorance,
    MagicalDefenceUp,
    PhysicalAttackUp,
    PhysicalDefenceIgnorance,
    PhysicalDefenceUp,
    Poison,
    Purify,
    Shield,
    SpeedUp,
    Unrecoverable,
    Fascinated,
    Max,
}

/// <summary>An effect of a unit's figure, and the name under which others ask for it.</summary>
public sealed record SpineEffectHandlerKeyPair(string Key, SpineEffectHandler SpineEffectHandler);

/// <summary>The effects that look alike on every unit: states, stats, healing.</summary>
public sealed class ShareEffectHandler : Component
{
    private readonly List<SpineEffectHandlerKeyPair> effects;
    private readonly Dictionary<ShareEffectType, SpineEffectHandler> handlerCaches = [];

    public ShareEffectHandler(List<SpineEffectHandlerKeyPair>? effects = null)
    {
        this.effects = effects ?? [];
        // Without a list the table is not read, and requests by type then do nothing.
        if (effects is not null)
            SetAnimations();
    }

    /// <summary>The table says what each effect plays. A row that cannot be used costs only its own effect.</summary>
    private void SetAnimations()
    {
        foreach (var template in TemplateContainer<CharactersSkillEffectAnimationsTemplate>.Values)
        {
            if (template.Type != EffectAnimationType.Share)
                continue;
            if (FindSpineEffectHandler(template.StringId) is not { } effect)
                continue;
            // TryAdd runs only for a name that parses. When a name comes twice the first row wins,
            // and the second never reaches Initialized.
            if (!Enum.TryParse<ShareEffectType>(template.StringId, out var type) || !handlerCaches.TryAdd(type, effect))
            {
                Log.Error($"{template.StringId} is no effect that units share, or is there twice");
                continue;
            }

            // Entries without an animation name are dropped together with their delay: of three
            // entries with the second unnamed, two are left.
            effect.Initialized([.. template.AnimationData
                .Where(static data => data.AnimationName.Length > 0)
                .Select(static data => new SpineEffectData(data.Delay, data.Loop, data.AnimationName))]);
        }
    }

    /// <summary>None, and a line in the log, when the figure lacks it.</summary>
    public SpineEffectHandler? FindSpineEffectHandler(string key)
    {
        foreach (var pair in effects)
        {
            if (pair.Key == key)
                return pair.SpineEffectHandler;
        }

        Log.Error($"Could not find the value of the key! {key}");
        return null;
    }

    /// <summary>
    /// Null when no row of the table has set the type up; unlike the search by name it logs
    /// nothing.
    /// </summary>
    public SpineEffectHandler? FindSpineEffectHandler(ShareEffectType key) => handlerCaches.GetValueOrDefault(key);

    public void InvokeEffect(ShareEffectType type) => FindSpineEffectHandler(type)?.InvokeEffect();

    /// <summary>
    /// Plays the whole list of motions one after the other, where InvokeEffect starts just the
    /// current one.
    /// </summary>
    public void InvokeAllEffect(ShareEffectType type) => FindSpineEffectHandler(type)?.InvokeAllEffect();

    public void Healing() => InvokeEffect(ShareEffectType.Healing);

    public void Dispel() => InvokeEffect(ShareEffectType.Dispel);

    public void Purify() => InvokeEffect(ShareEffectType.Purify);

    /// <summary>States that the figure itself shows by its pose have no effect.</summary>
    public void AddAbnormalStateInvoke(AbnormalStateType abnormalStateType)
    {
        // Asked first, because EffectOf knows this state too and would lead to InvokeEffect, which
        // plays a single entry of the list.
        if (abnormalStateType == AbnormalStateType.Fascinated)
            InvokeAllEffect(ShareEffectType.Fascinated);
        else if (EffectOf(abnormalStateType) is { } effect)
            InvokeEffect(effect);
    }

    /// <summary>The others play once, and are over by themselves.</summary>
    public void RemoveAbnormalStateType(AbnormalStateType abnormalStateType)
    {
        // Each state named here has an entry in EffectOf, which is what makes the Value sure; a
        // state added to this list needs one there as well.
        if (abnormalStateType is AbnormalStateType.Shield or AbnormalStateType.Burning or AbnormalStateType.Immunity or AbnormalStateType.CriticalDefence or AbnormalStateType.Fascinated)
            FindSpineEffectHandler(EffectOf(abnormalStateType)!.Value)?.Clear();
    }

    /// <summary>A shield without anybody in it is nothing to look at.</summary>
    public void EndStates()
    {
        foreach (var effect in handlerCaches.Values)
        {
            // Effects that play once are left to run out.
            if (effect.IsLooping)
                effect.Clear();
        }
    }

    public void AddBuffInvoke(BuffStatType buffStatType)
    {
        if (EffectOf(buffStatType) is { } effect)
            InvokeEffect(effect);
    }

    /// <summary>A buff's effect plays once, so there is nothing to take away.</summary>
    public void RemoveBuffStateType(BuffStatType buffStatType)
    {
    }

    /// <summary>
    /// Null means that nothing is shown. The names do not match throughout: CriticalDefence leads
    /// to CriticalDefenceUp.
    /// </summary>
    private static ShareEffectType? EffectOf(AbnormalStateType type) => type switch
    {
        AbnormalStateType.Poison => ShareEffectType.Poison,
        AbnormalStateType.Shield => ShareEffectType.Shield,
        AbnormalStateType.Burning => ShareEffectType.Burning,
        AbnormalStateType.Bleed => ShareEffectType.Bleed,
        AbnormalStateType.Unrecoverable => ShareEffectType.Unrecoverable,
        AbnormalStateType.Immunity => ShareEffectType.Immunity,
        AbnormalStateType.BloodSuckingHit => ShareEffectType.BloodSuckingHit,
        AbnormalStateType.CriticalDefence => ShareEffectType.CriticalDefenceUp,
        AbnormalStateType.Fascinated => ShareEffectType.Fascinated,
        _ => null,
    };

    private static ShareEffectType? EffectOf(BuffStatType type) => type switch
    {
        BuffStatType.Speed => ShareEffectType.SpeedUp,
        BuffStatType.PhysicalAttack => ShareEffectType.PhysicalAttackUp,
        BuffStatType.MagicalAttack => ShareEffectType.MagicalAttackUp,
        BuffStatType.PhysicalDefence => ShareEffectType.PhysicalDefenceUp,
        BuffStatType.MagicalDefence => ShareEffectType.MagicalDefenceUp,
        BuffStatType.CriticalRate => ShareEffectType.CriticalRateUp,
        BuffStatType.CriticalDamage => ShareEffectType.CriticalDamageUp,
        BuffStatType.PhysicalDefenceIgnorance => ShareEffectType.PhysicalDefenceIgnorance,
        BuffStatType.MagicalDefenceIgnorance => ShareEffectType.MagicalDefenceIgnorance,
        BuffStatType.EffectAccuracy => ShareEffectType.EffectAccuracy,
        BuffStatType.EffectResistance => ShareEffectType.EffectResistance,
        _ => null,
    };
}
