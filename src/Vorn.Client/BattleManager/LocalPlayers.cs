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
    public static CharacterDataForBattle MakePlayingHero(int heroId, int gold)
    {
        var session = BattleManager.Instance;
        var hero = Make(session.NicknameLocal, heroId, gold, session.MakeNewSkillLevelUpController(), session.MakeNewItemController());
        hero.SetPlayingCharacter();
        return hero;
    }

    public static CharacterDataForBattle MakeComputer(string nickname, int heroId, int gold = Consts.StartingGold) =>
        Make(nickname, heroId, gold, new AISkillLevelUpController(), new AIItemController());

    /// <param name="skillLevels">In the order of the default skills, from 0; none are known when it is left out.</param>
    public static CharacterDataForBattle Make(
        string nickname, int heroId, int gold, ISkillLevelUpController skillLevelUpController, IItemController itemController, int? skillLevels = null)
    {
        var skills = CharacterStatHelper.Instance.MakeDefaultCharacterSkills(heroId) ?? throw new ArgumentException($"There is no hero {heroId}");
        var upgraded = new CharacterUpgradedData(heroId, 0, 0, skills, new SkillAlignmentInfo(heroId, skills), []);
        var variables = new CharacterVariables { SkillLevels = skillLevels is { } level ? skills.ConvertAll(_ => level) : [] };
        var (races, materials) = Consts.GetAllSets();
        return new CharacterDataForBattle(
            nickname, isNpc: false, new CharacterData(upgraded, variables), new AIActionController(), skillLevelUpController, itemController,
            BattleManager.Instance.CreateUnitEventHandler(), new ItemInfo(gold, [], []), races, materials, isAiUser: true, initialXOffset: 0,
            accountLevel: 1, clanName: "", externalOtherData: null);
    }
}
