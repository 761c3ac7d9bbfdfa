/*
 * Replaces the whole set of equipped skills of one hero. The request has one entry for each slot,
 * with -1 for an empty one; what remains without the blanks is checked for ownership, repeats and
 * the skill rules before the hero is touched.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Heroes;

internal sealed class EquipCharacterSkillsHandler : IHandler<EquipCharacterSkills, EquipCharacterSkillsResponse>
{
    public EquipCharacterSkillsResponse Handle(Player player, EquipCharacterSkills request)
    {
        if (player.FindHero(request.CharacterTemplateId) is not { } hero)
            return new() { FailReason = FailReasons.NotOwned };

        var set = request.SkillsToEquip.FindAll(id => id != -1);
        if (!set.TrueForAll(id => hero.Skills.Exists(skill => skill.TemplateId == id)))
            return new() { FailReason = FailReasons.NotOwned };
        // The length is checked with the blanks included, so the set can't exceed MaxSkillCount
        // and the padding below never gets a negative count.
        if (request.SkillsToEquip.Count != Consts.MaxSkillCount || set.Distinct().Count() != set.Count
            || SkillSetRules.FindFault(set.ConvertAll(TemplateContainer<SkillsTemplate>.Find), CharacterStatHelper.Instance.GetExternalLevel(hero)) is not null)
        {
            return new() { FailReason = FailReasons.InvalidSkillSet };
        }

        foreach (var skill in hero.Skills)
            skill.Equipped = set.Contains(skill.TemplateId);
        // Blanks move to the end: with four slots, [7, -1, 9, -1] is kept as [7, 9, -1, -1].
        hero.SkillAlignmentInfo = new SkillAlignmentInfo(hero.TemplateId, [.. set, .. Enumerable.Repeat(-1, Consts.MaxSkillCount - set.Count)]);
        return new() { Ok = true, CharacterUpgradedData = hero };
    }
}
