using GameContents.Battle.Skills;

namespace GameContents.Battle.Controller;

/// <summary>Chooses which skill a unit learns or raises.</summary>
public interface ISkillLevelUpController
{
    /// <summary>Offers the skills; the choice comes later, through <see cref="GetLevelUpSkill"/>.</summary>
    void AskLevelUp(List<Skill> candidates);

    /// <summary>The template id of the skill chosen for that turn, -1 for none.</summary>
    int GetLevelUpSkill(int turn);

    /// <summary>The choice was carried out.</summary>
    void ResetLevelUpSkill(int skill, int turn);

    void SetLevelUpSkill(int skill, int turn);

    /// <summary>While a choice is open nothing new is offered.</summary>
    bool IsChoosingSkill();
}
