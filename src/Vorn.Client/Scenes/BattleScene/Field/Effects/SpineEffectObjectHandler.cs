/*
 * Keeps a hero's effects by slot number for derived handlers: SetEffects looks them up, and the
 * properties hand them out.
 */
namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>A handler with one effect for each skill slot.</summary>
public class SpineEffectObjectHandler : BaseEffectHandler
{
    /// <summary>
    /// One longer than the number of slots, so that a slot is its own index; 0 stays empty.
    /// </summary>
    private readonly SpineEffectHandler?[] skills = new SpineEffectHandler?[SkillSlots + 1];

    protected SpineEffectHandler Skill1 => Of(1);

    protected SpineEffectHandler Skill2 => Of(2);

    protected SpineEffectHandler Skill3 => Of(3);

    protected SpineEffectHandler Skill5 => Of(5);

    protected SpineEffectHandler Skill7 => Of(7);

    protected SpineEffectHandler Skill8 => Of(8);

    protected SpineEffectHandler Skill9 => Of(9);

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        for (var slot = 1; slot <= SkillSlots; slot++)
            skills[slot] = effects.FindSlot(slot);
    }

    protected override BaseEffectObject? GetBaseEffectObject(int index) => index is >= 1 and <= SkillSlots ? skills[index] : null;

    /// <summary>
    /// A slot without an effect gets one that has nothing to play, which is kept, so callers need
    /// no check for null.
    /// </summary>
    private SpineEffectHandler Of(int slot) => skills[slot] ??= new SpineEffectHandler(default);
}
