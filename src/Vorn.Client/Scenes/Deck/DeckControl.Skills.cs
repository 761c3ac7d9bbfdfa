using ClientDataContainer;
using Protocol.GameWebAndClient;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Which six skills go together.</summary>
public static partial class DeckControl
{
    private const int SKILL_SLOT_LIMIT = 6;
    private const int SKILL_BASE_ATTACK_LIMIT = 1;
    private const int SKILL_ULTIMATE_LIMIT = 1;
    private const int SKILL_LIMIT = 2;
    private const int SKILL_PASSIVE_FORCE_STANDARD = 2;
    private const int Empty = -1;

    /// <summary>A skill that the hero knows goes into a place of its set, and what was there leaves it.</summary>
    /// <param name="onComplete">The hero uses it.</param>
    public static async void DropSkillItem(CharacterUpgradedData hero, SkillsTemplate skill, int slotIndex, Action onComplete)
    {
        var set = GetSet(hero);
        if (FindFault(hero, set, skill.Id, slotIndex) is { } fault)
        {
            Prompts.Tell(fault);
            return;
        }

        set[slotIndex] = skill.Id;
        if (await Servers.Ask(new EquipCharacterSkills(hero.TemplateId, set), "[DeckControl] OnDropItemAsync() request : ") is not { } answer)
            return;

        SoundManager.Instance.SoundPlayer.EquipSkill.Play();
        if (User.GetCharacterUpgradedData(answer.CharacterUpgradedData.TemplateId) is { } owned)
        {
            owned.Skills = answer.CharacterUpgradedData.Skills;
            owned.SkillAlignmentInfo = answer.CharacterUpgradedData.SkillAlignmentInfo;
        }

        OutGameTutorialControl.CloseTutorialChangeSkill();
        RefreshHeroes();
        onComplete();
    }

    /// <summary>What is wrong with the set that would result; null when the hero can fight with it.</summary>
    public static Message? FindFault(CharacterUpgradedData hero, IReadOnlyList<int> set, int skill, int slotIndex)
    {
        if (hero.Skills.Count < SKILL_SLOT_LIMIT)
            return Message.CharacterSkillSlotNotice;
        if (set.Contains(skill))
            return Message.CharacterSkillAlreadyNotice;

        var skills = set.Select((id, slot) => slot == slotIndex ? skill : id).Where(static id => id != Empty).Select(TemplateContainer<SkillsTemplate>.Find).ToList();
        if (skills.Count(static one => one.SkillCategory == SkillCategoryType.BaseAttack) != SKILL_BASE_ATTACK_LIMIT)
            return Message.CharacterSkillBaseSkillNotice;
        if (skills.Count(static one => one.Type == SkillType.Passive) < SKILL_PASSIVE_FORCE_STANDARD)
            return Message.CharacterSkillPassiveNotice;

        var limit = CharacterStatHelper.Instance.GetExternalLevel(hero) < Consts.UltimateDoubleEquippableLevel ? SKILL_ULTIMATE_LIMIT : SKILL_LIMIT;
        var ultimates = skills.Count(static one => one.SkillCategory == SkillCategoryType.Ultimate);
        return ultimates < 1 || ultimates > limit ? Message.CharacterSkillUltimateSkillNotice : null;
    }

    /// <summary>All six places, whether they are filled or not.</summary>
    private static List<int> GetSet(CharacterUpgradedData hero) =>
        [.. hero.SkillAlignmentInfo.SkillTemplateIds.Concat(Enumerable.Repeat(Empty, SKILL_SLOT_LIMIT)).Take(SKILL_SLOT_LIMIT)];

    /// <summary>Whether the hero knows a skill that could replace another one.</summary>
    public static bool IsEquippableSkill(CharacterUpgradedData hero)
    {
        var set = GetSet(hero);
        return hero.Skills.Exists(skill => Enumerable.Range(0, SKILL_SLOT_LIMIT).Any(slot => FindFault(hero, set, skill.TemplateId, slot) is null));
    }
}
