using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Party;
using GameContents.Data;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Makes a game out of a stage, the hero whose chapter it is, and the companions that the dice have chosen.</summary>
public sealed class StoryProcessor : PlayerSingleton<StoryProcessor>
{
    private const int Seeds = 10000;

    private CharacterUpgradedData? mainCharacter;
    private (List<RaceType> Races, List<MaterialType> Materials) sets;
    private int accountLevel;

    public CharacterUpgradedData? Character2 { get; set; }

    public CharacterUpgradedData? Character3 { get; set; }

    /// <summary>The one that is played, or was last.</summary>
    public StagesTemplate? StagesTemplate { get; private set; }

    /// <summary>A game of the story runs.</summary>
    public bool IsProcessing { get; private set; }

    private static UserInfo User => UserInfo.Instance;

    // Who plays

    /// <summary>The chapters of the heroes that everybody begins with are played by the one that the player chose.</summary>
    public static int GetMainHeroId(StagesTemplate template)
    {
        var heroes = template.HeroConditionalRef;
        var first = User.FirstHeroId;
        return (heroes.Exists(hero => hero.Id == first) ? heroes[GetFirstHeroIndex(first)] : heroes[0]).Id;
    }

    public static int GetFirstHeroIndex(int templateId) => templateId switch
    {
        1000 => 0,
        1001 => 1,
        _ => 2,
    };

    public static CharacterUpgradedData? FindCharacterUpgradedData(int templateId)
    {
        if (User.GetCharacterUpgradedData(templateId) is { } hero)
            return hero;

        Log.Error($"cannot find {templateId}");
        return User.CharacterUpgradedDatas.FirstOrDefault();
    }

    /// <summary>Those that the player has unlocked; every hero of the story knows them.</summary>
    public static (List<RaceType> Races, List<MaterialType> Materials) GetSets() =>
        Consts.GetSets(User.UserResourceData.HighestTrophyPoint, StageStars.GetStageProgress(User.StageStars));

    /// <summary>The first other heroes of the first deck page take the places that are still empty.</summary>
    public void SetPlayerInfo(int mainCharacterTemplateId)
    {
        foreach (var id in User.DeckInfos[0].Characters)
        {
            if (id == mainCharacterTemplateId || User.GetCharacterUpgradedData(id) is not { } hero || hero == Character2 || hero == Character3)
                continue;

            if (Character2 is null)
                Character2 = hero;
            else
                Character3 ??= hero;
        }
    }

    // The game

    public void StartStoryBattle(StagesTemplate template)
    {
        StagesTemplate = template;
        sets = GetSets();
        accountLevel = AccountLevelHelper.Instance.GetAccountLevel(User.CharacterUpgradedDatas);
        mainCharacter = FindCharacterUpgradedData(GetMainHeroId(template));
        if (mainCharacter is not null && (template.HeroCount == 1 || (Character2 is not null && Character3 is not null)))
            Start(template, mainCharacter);
        else
            Prompts.Tell(Message.StoryCharacterSettingNotCompleted);
    }

    private void Start(StagesTemplate template, CharacterUpgradedData main)
    {
        var hero = CreateInitialChracterDataForBattle(main, isPlayingCharacter: true);
        hero.SetPlayingCharacter();
        List<CharacterDataForBattle> blue = [hero];
        if (template.HeroCount != 1)
        {
            blue.Add(CreateInitialChracterDataForBattle(Character2!, isPlayingCharacter: false));
            blue.Add(CreateInitialChracterDataForBattle(Character3!, isPlayingCharacter: false));
        }

        var session = BattleManager.Instance;
        session.LeaveJoinedGame(); // of a battle that was watched or left before
        session.SetGameManager(new GameManager(
            GameMode.PVEStory, new RandomGenerator().GetRandom(Seeds), new PartyMakingInfo(Consts.TeamType.Blue, blue),
            new PartyMakingInfo(Consts.TeamType.Red, []), session.CreateUnitEventHandler, isClientBattle: true, NetworkType.Local, template.Id,
            TimeControl.Stopwatch));
        BattleAssetData.ResultBattleDataClear();
        IsProcessing = true;
        JinterSceneManager.LoadScene(SceneType.BattleScene);
    }

    /// <summary>The player buys and learns for the main hero; companions look after themselves.</summary>
    private CharacterDataForBattle CreateInitialChracterDataForBattle(CharacterUpgradedData owned, bool isPlayingCharacter)
    {
        var session = BattleManager.Instance;
        return new CharacterDataForBattle(
            isPlayingCharacter ? GetNickname() : GetNicknameOfCompanion(owned), isNpc: false, new CharacterData(owned), new AIActionController(),
            isPlayingCharacter ? session.MakeNewSkillLevelUpController() : new AISkillLevelUpController(),
            isPlayingCharacter ? session.MakeNewItemController() : new AIItemController(), session.CreateUnitEventHandler(),
            new ItemInfo(Consts.StartingGold, [], []), sets.Races, sets.Materials, isAiUser: false, initialXOffset: 0, accountLevel,
            isPlayingCharacter ? User.ClanMemberInfo?.ClanName ?? "" : "", externalOtherData: null);
    }

    /// <summary>By which the game knows the player's hero.</summary>
    public string GetNickname() =>
        User.LocalUserData.NickName is { Length: > 0 } name ? name : StringsHelper.GetHeroString(mainCharacter?.TemplateId ?? 0);

    /// <summary>The game tells its players apart by their names, and a player may be called like a hero.</summary>
    private string GetNicknameOfCompanion(CharacterUpgradedData companion) =>
        StringsHelper.GetHeroString(companion.TemplateId) is var name && name == GetNickname() ? name + " 2" : name;

    public void End()
    {
        IsProcessing = false;
        Character2 = Character3 = null;
        NewTutorialProcessor.Instance.End();
    }

    // News for the lobby

    /// <summary>Announces the first set that a progress between the two points has unlocked.</summary>
    public static void ReserveAcquiredSetPopup(int prevPoint, int newPoint)
    {
        var index = Array.FindIndex(Consts.SetActivationProgress, step => prevPoint < step && step <= newPoint);
        if (index < 0)
            return;

        var races = Consts.AcquirableRaces.Length;
        if (index < races)
        {
            var race = Consts.AcquirableRaces[index];
            Announce(Message.GotNewRaceSetEffect, StringsTemplate.GetRace(race), race.ToString(), StringsHelper.GetRaceSpecMessage(race));
        }
        else if (index - races < Consts.AcquirableMaterials.Length)
        {
            var material = Consts.AcquirableMaterials[index - races];
            Announce(Message.GotNewMaterialSetEffect, StringsTemplate.GetMaterial(material), material.ToString(), StringsHelper.GetMaterialSpecMessage(material));
        }
        else
        {
            Log.Error($"invalid index! {index - races}");
        }

        static void Announce(Message title, string name, string icon, string text)
        {
            var (heading, label) = (StringsHelper.GetMessage(title, name), StringsHelper.GetMessage(Message.Confirm));
            MainControl.AddNotice(() => JinterUIManager.ShowAlert(heading, icon, text, label, null));
        }
    }
}
