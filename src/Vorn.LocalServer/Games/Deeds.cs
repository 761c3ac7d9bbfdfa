using GameContents.Battle.Effects;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Games;

/// <summary>What the heroes of a game have done in the rounds of its result. All players read the same, also those who missed some of it.</summary>
internal sealed class Deeds
{
    private readonly Dictionary<string, HeroDeeds> heroes = [];

    public HeroDeeds Of(string nickname)
    {
        if (!heroes.TryGetValue(nickname, out var deeds))
            heroes.Add(nickname, deeds = new HeroDeeds());
        return deeds;
    }

    /// <summary>What is added by an attacker's sets hurts, but is no deed of its own. Neither is what a skill costs its user.</summary>
    public void AddDamage(Unit attacker, Unit damaged, DamageSet damage)
    {
        if (damage.SkillDamageType == SkillDamageType.Consumed)
            return;

        Of(damaged.Nickname).DamageTaken += damage.GetTotalDamage();
        if (!damage.IsAdditional)
            Of(attacker.Nickname).DamageDealt += damage.GetTotalDamage();
    }

    public void AddHealing(Unit healer, int heal) => Of(healer.Nickname).HealingDone += heal;

    public void Clear() => heroes.Clear();
}
