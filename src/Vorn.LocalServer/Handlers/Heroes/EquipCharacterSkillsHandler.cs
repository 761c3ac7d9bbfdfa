using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Heroes;

internal sealed class EquipCharacterSkillsHandler : IHandler<EquipCharacterSkills, EquipCharacterSkillsResponse>
{
    private const int MinPassives = 2;

    public EquipCharacterSkillsResponse Handle(Player player, EquipCharacterSkills request)
    {
        if (player.FindHero(request.CharacterTemplateId) is not { } hero)
            return new() { FailReason = FailReasons.NotOwned };

        var set = request.SkillsToEquip.FindAll(id => id != -1);
        if (!set.TrueForAll(id => hero.Skills.Exists(skill => skill.TemplateId == id)))
            return new() { FailReason = FailReasons.NotOwned };
        if (request.SkillsToEquip.Count != Consts.MaxSkillCount || !GoTogether(hero, set))
            return new() { FailReason = FailReasons.InvalidSkillSet };

        foreach (var skill in hero.Skills)
            skill.Equipped = set.Contains(skill.TemplateId);
        hero.SkillAlignmentInfo = new SkillAlignmentInfo(hero.TemplateId, [.. set, .. Enumerable.Repeat(-1, Consts.MaxSkillCount - set.Count)]);
        return new() { Ok = true, CharacterUpgradedData = hero };
    }

    private static bool GoTogether(CharacterUpgradedData hero, List<int> set)
    {
        var skills = set.ConvertAll(TemplateContainer<SkillsTemplate>.Find);
        var ultimates = skills.Count(skill => skill.SkillCategory == SkillCategoryType.Ultimate);
        var maxUltimates = CharacterStatHelper.Instance.GetExternalLevel(hero) >= Consts.UltimateDoubleEquippableLevel ? 2 : 1;
        return set.Distinct().Count() == set.Count
            && skills.Count(skill => skill.SkillCategory == SkillCategoryType.BaseAttack) == 1
            && skills.Count(skill => skill.Type == SkillType.Passive) >= MinPassives
            && ultimates >= 1 && ultimates <= maxUltimates;
    }
}
