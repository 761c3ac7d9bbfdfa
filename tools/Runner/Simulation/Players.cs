/*
 * Turns the specs of a team into the data that a battle or a game takes for its players. The list
 * version names each hero by prefix and position, and the private one fills in skills, skins,
 * experience and sets and adds the AI controllers. The nicknames matter beyond the log, because
 * the runs find the first blue hero as B0.
 */
using ClientDataContainer;
using GameContents.Battle.AI;
using GameContents.Data;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Runner.Simulation;

/// <summary>Makes the computer players of a run.</summary>
internal static class Players
{
    /// <param name="prefix">B0, B1, ... or R0, R1, ...</param>
    public static List<CharacterDataForBattle> Make(List<PlayerSpec> team, string prefix, int gold, RunLog log) =>
        [.. team.Select((spec, index) => Make(spec, prefix + index, gold, log))];

    private static CharacterDataForBattle Make(PlayerSpec spec, string nickname, int gold, RunLog log)
    {
        // Skills given in the spec win over the default ones; a hero id for which no default
        // skills are found throws here, before anything else is built.
        var skills = spec.Skills
            ?? CharacterStatHelper.Instance.MakeDefaultCharacterSkills(spec.HeroId)
            ?? throw new ArgumentException($"there is no hero {spec.HeroId}");
        // The default skin is included even when the spec does not own all skins, and it is the
        // one marked as default.
        var skins = TemplateContainer<SkinsTemplate>.Values
            .Where(skin => skin.CharacterRef.Id == spec.HeroId && (skin.IsDefault || spec.OwnsAllSkins))
            .Select(skin => new Skin(skin.Id, skin.IsDefault))
            .ToList();
        // LearnedLevel 0 with six skills gives six zeros, so all are known at level 0; null gives
        // an empty list, and skills are learned during the battle.
        var variables = new CharacterVariables
        {
            Exp = spec.Exp,
            SkillLevels = spec.LearnedLevel is { } level ? skills.ConvertAll(_ => level) : [],
        };
        var upgraded = new CharacterUpgradedData(
            spec.HeroId, spec.IncreasedExp, spec.IncreasedExp, skills, new SkillAlignmentInfo(spec.HeroId, skills), skins);
        // Without sets in the spec, the player gets all races and materials.
        var (races, materials) = spec.Sets ?? Consts.GetAllSets();
        return new CharacterDataForBattle(
            nickname,
            isNpc: false,
            new CharacterData(upgraded, variables),
            new AIActionController(),
            new RepeatableLevelUp(spec.LearningSeed is { } seed ? new RandomGeneratorByFixedSeed(seed) : null),
            new AIItemController(),
            log.CreateUnitEventHandler(),
            new ItemInfo(gold, [], []),
            races,
            materials,
            isAiUser: true,
            spec.Offset,
            spec.AccountLevel,
            clanName: "",
            externalOtherData: null);
    }
}
