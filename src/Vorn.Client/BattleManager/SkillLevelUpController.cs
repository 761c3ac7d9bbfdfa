/*
 * Holds one chosen skill and a flag that a choice is under way. AskLevelUp hands the candidates to
 * AskLevelUpFunc; the answer arrives through SetLevelUpSkill and can be read any number of times
 * until ResetLevelUpSkill clears it. The turn plays no part here: a second choice simply replaces
 * the first.
 */
using GameContents.Battle.Controller;
using GameContents.Battle.Skills;
using MorvelUtils.Log;

namespace Vorn.Client;

public delegate void AskLevelEventHandler(List<Skill> candidates);

/// <summary>Lets the player choose the skill that the own hero learns.</summary>
public sealed class SkillLevelUpController : ISkillLevelUpController
{
    private const int NoSkill = -1;

    private bool askedPopup;
    private int selectedSkill = NoSkill;

    /// <summary>How the candidates are shown; the battle scene says so.</summary>
    public AskLevelEventHandler? AskLevelUpFunc { get; set; }

    public void AskLevelUp(List<Skill> candidates)
    {
        Log.Trace($"skill level up controller popup called. {string.Join(',', candidates.Select(static skill => skill.GetTemplateId()))}");
        AskLevelUpFunc?.Invoke(candidates);
    }

    public int GetLevelUpSkill(int turn)
    {
        if (selectedSkill != NoSkill)
            Log.Trace($"returned skill {selectedSkill}");
        return selectedSkill;
    }

    public void SetLevelUpSkill(int skill, int turn)
    {
        if (skill == NoSkill)
            return;

        // Raised here as well, so IsChoosingSkill also holds while a chosen skill waits to be
        // taken, unless SetAskedPopup lowers it.
        askedPopup = true;
        selectedSkill = skill;
    }

    public void ResetLevelUpSkill(int skill, int turn)
    {
        askedPopup = false;
        selectedSkill = NoSkill;
    }

    public bool IsChoosingSkill() => askedPopup;

    public void SetAskedPopup(bool isAsked)
    {
        Log.Trace($"popup set to {isAsked}");
        askedPopup = isAsked;
    }
}
