using Protocol.GameWebAndClient;

namespace ClientDataContainer;

/// <summary>What is wrong with the skills that a hero would take into battle.</summary>
public enum SkillSetFault { BaseAttacks, Passives, Ultimates }

/// <summary>Which skills go together: for the screen where players choose them, and for the servers.</summary>
public static class SkillSetRules
{
    private const int LeastPassives = 2;

    /// <param name="grade">Of the hero: a great one masters two ultimates.</param>
    /// <returns>Null when the hero can fight with them.</returns>
    public static SkillSetFault? FindFault(IReadOnlyCollection<SkillsTemplate> skills, int grade)
    {
        if (skills.Count(static skill => skill.SkillCategory == SkillCategoryType.BaseAttack) != 1)
            return SkillSetFault.BaseAttacks;
        if (skills.Count(static skill => skill.Type == SkillType.Passive) < LeastPassives)
            return SkillSetFault.Passives;

        var mostUltimates = grade < Consts.UltimateDoubleEquippableLevel ? 1 : 2;
        var ultimates = skills.Count(static skill => skill.SkillCategory == SkillCategoryType.Ultimate);
        return ultimates < 1 || ultimates > mostUltimates ? SkillSetFault.Ultimates : null;
    }
}
