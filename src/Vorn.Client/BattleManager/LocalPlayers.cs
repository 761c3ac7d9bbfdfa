using ClientDataContainer;
using GameContents.Battle.AI;
using GameContents.Battle.Controller;
using GameContents.Data;
using Protocol.GameWebAndClient;

namespace Vorn.Client;

/// <summary>Makes the players of battles without a server.</summary>
public static class LocalPlayers
{
    /// <summary>The player's own hero. It fights by itself, but buys and learns what the player wants.</summary>
    public static CharacterDataForBattle MakePlayingHero(int heroId, int gold, (List<RaceType>, List<MaterialType>)? sets = null)
    {
        var session = BattleManager.Instance;
        var hero = Make(session.NicknameLocal, heroId, gold, session.MakeNewSkillLevelUpController(), session.MakeNewItemController(), sets: sets);
        hero.SetPlayingCharacter();
        return hero;
    }

    public static CharacterDataForBattle MakeComputer(string nickname, int heroId, (List<RaceType>, List<MaterialType>)? sets = null) =>
        Make(nickname, heroId, Consts.StartingGold, new AISkillLevelUpController(), new AIItemController(), sets: sets);

    /// <param name="knowsAllSkills">Has come as far as it takes to learn each once. Else it begins with the base attack.</param>
    /// <param name="sets">Whose items strengthen each other: all unless given.</param>
    public static CharacterDataForBattle Make(
        string nickname, int heroId, int gold, ISkillLevelUpController skillLevelUpController, IItemController itemController, bool knowsAllSkills = false,
        (List<RaceType>, List<MaterialType>)? sets = null)
    {
        var skills = CharacterStatHelper.Instance.MakeDefaultCharacterSkills(heroId) ?? throw new ArgumentException($"There is no hero {heroId}");
        var upgraded = new CharacterUpgradedData(heroId, 0, 0, skills, new SkillAlignmentInfo(heroId, skills), []);
        var variables = knowsAllSkills
            ? new CharacterVariables { Exp = Consts.ExpPerLevel[skills.Count - 2], SkillLevels = skills.ConvertAll(static _ => 0) }
            : new CharacterVariables();
        var (races, materials) = sets ?? Consts.GetAllSets();
        return new CharacterDataForBattle(
            nickname, isNpc: false, new CharacterData(upgraded, variables), new AIActionController(), skillLevelUpController, itemController,
            BattleManager.Instance.CreateUnitEventHandler(), new ItemInfo(gold, [], []), races, materials, isAiUser: true, initialXOffset: 0,
            accountLevel: 1, clanName: "", externalOtherData: null);
    }
}
