using ClientDataContainer;
using Protocol.GameWebAndClient;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Which six skills go together.</summary>
public static partial class DeckControl
{
    /// <summary>In place of a skill, where the hero has none.</summary>
    public const int Empty = -1;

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
        if (hero.Skills.Count < Consts.MaxSkillCount)
            return Message.CharacterSkillSlotNotice;
        if (set.Contains(skill))
            return Message.CharacterSkillAlreadyNotice;

        var skills = set.Select((id, slot) => slot == slotIndex ? skill : id).Where(static id => id != Empty).Select(TemplateContainer<SkillsTemplate>.Find).ToList();
        return SkillSetRules.FindFault(skills, CharacterStatHelper.Instance.GetExternalLevel(hero)) switch
        {
            SkillSetFault.BaseAttacks => Message.CharacterSkillBaseSkillNotice,
            SkillSetFault.Passives => Message.CharacterSkillPassiveNotice,
            SkillSetFault.Ultimates => Message.CharacterSkillUltimateSkillNotice,
            _ => null,
        };
    }

    /// <summary>All six places, whether they are filled or not.</summary>
    private static List<int> GetSet(CharacterUpgradedData hero) =>
        [.. hero.SkillAlignmentInfo.SkillTemplateIds.Concat(Enumerable.Repeat(Empty, Consts.MaxSkillCount)).Take(Consts.MaxSkillCount)];

    /// <summary>Whether the hero knows a skill that could replace another one.</summary>
    public static bool IsEquippableSkill(CharacterUpgradedData hero)
    {
        var set = GetSet(hero);
        return hero.Skills.Exists(skill => Enumerable.Range(0, Consts.MaxSkillCount).Any(slot => FindFault(hero, set, skill.TemplateId, slot) is null));
    }
}
