/*
 * Plays two dust effects and one of air together on each event of skill 2, without asking for
 * damage. They are fetched by name in SetEffects; until then the fields show nothing.
 */
using Protocol.GameWebAndClient;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>The order to attack raises dust and pushes the air aside.</summary>
public sealed class CommanderEffectHandler : BaseEffectHandler
{
    private BaseEffectObject dashDust = HeroEffects.None;
    private BaseEffectObject dashDust1 = HeroEffects.None;
    private BaseEffectObject airBarrier = HeroEffects.None;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        dashDust = effects.Get("dashDust");
        dashDust1 = effects.Get("dashDust1");
        airBarrier = effects.Get("airBarrier");
    }

    protected override void InvokeSkill2(SkillEvent skillEvent)
    {
        // Without a unit the effects stay unmirrored.
        var isMirrored = Unit?.Direction == Direction.Left;
        Show(dashDust, isMirrored);
        Show(dashDust1, isMirrored);
        Show(airBarrier, isMirrored);
    }

    private static void Show(BaseEffectObject effect, bool isMirrored)
    {
        // Turned before it starts, so that its first frame already faces the right way.
        effect.SetSceneMirrored(isMirrored);
        effect.InvokeEffect();
    }
}
