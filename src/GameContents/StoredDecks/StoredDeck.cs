using ClientDataContainer;
using GameContents.Battle.AI;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using GameContents.Data;
using Protocol.GameWebAndClient;

namespace GameContents.StoredDecks;

/// <summary>
/// Turns a deck that a player has prepared into fighters. It has six heroes: the first three fight the first round, the others
/// the second. Each is moved by the computer and at the top level of a game, whoever owns the deck.
/// </summary>
public static class StoredDeck
{
    public const int Heroes = 2 * Consts.MaxCharacterInTeam;

    private const int LevelOfSkills = 2;

    /// <param name="isOwn">The deck of whoever watches: the picture follows its first hero.</param>
    public static List<List<CharacterDataForBattle>> MakeTeamsFromDeck(
        string nickname, int accountLevel, IReadOnlyList<AutoSettingCharacterData> heroes, bool isOwn, Func<IUnitEventHandler> createUnitEventHandler)
    {
        var teams = new List<List<CharacterDataForBattle>> { new(), new() };
        for (var i = 0; i < Heroes; i++)
        {
            var fighter = CreateCharacterDataForBattle(nickname, accountLevel, heroes[i], i % Consts.MaxCharacterInTeam, setItemIds: true, createUnitEventHandler());
            if (isOwn && i % Consts.MaxCharacterInTeam == 0)
                fighter.SetPlayingCharacter();
            teams[i / Consts.MaxCharacterInTeam].Add(fighter);
        }

        return teams;
    }

    /// <param name="index">The hero's place in the team. The numbers of its items come from there, so that both sides of a check agree on them.</param>
    public static CharacterDataForBattle CreateCharacterDataForBattle(
        string nickname, int accountLevel, AutoSettingCharacterData hero, int index, bool setItemIds, IUnitEventHandler unitEventHandler)
    {
        var character = new CharacterData
        {
            TemplateId = hero.TemplateId,
            EquippedSkin = hero.Skins.Find(static skin => skin.Equipped)?.TemplateId ?? -1,
            IncreasedExp = hero.IncreasedExp,
            Skins = hero.Skins,
            Skills = hero.Skills,
            Variables = new CharacterVariables
            {
                Exp = Consts.ExpPerLevel[^1],
                SkillLevels = [.. hero.Skills.Where(static skill => skill.Equipped).Select(static _ => LevelOfSkills)],
            },
        };
        var (races, materials) = Consts.GetAllSets();
        var name = TemplateContainer<CharactersTemplate>.Find(hero.TemplateId).NameRef.Get();
        var datas = new CharacterRelatedDatas(
            name, character, MakeItemDatas(hero, index, setItemIds), races, materials, 0, accountLevel, nickname, []);
        return new CharacterDataForBattle(
            datas, isNpc: false, new AIActionController(), new AISkillLevelUpController(), new AIItemController(), unitEventHandler,
            npcLevel: 0, npcDropInfo: null, storyDropInfo: null, externalOtherData: null);
    }

    /// <summary>How strong the hero is with its items, outside of any battle.</summary>
    public static int GetCombatPower(int accountLevel, AutoSettingCharacterData hero)
    {
        var fighter = CreateCharacterDataForBattle("", accountLevel, hero, index: 0, setItemIds: false, new DummyUnitEventHandler());
        var data = fighter.BaseData;
        var unit = new Unit(
            "", isNpc: false, TemplateContainer<CharactersTemplate>.Find(data.TemplateId), battle: null, party: null!, new Position(0),
            fighter.ActionController, fighter.SkillLevelUpController, fighter.ItemController, fighter.UnitEventHandler,
            new ItemInfoForBattle(fighter.ItemInfo, false), isAlly: true, fighter.Races, fighter.Materials, data.IncreasedExp, data.Skills,
            data.Variables.Exp, data.Variables.SkillLevels, npcLevel: 0, npcDropInfo: null, isAiUser: false, accountLevel, fighter.StatEvents,
            data.EquippedSkin, data.Skins, levelUpPoint: 0, clanName: "", dropInfo: null, externalOtherData: null);
        return unit.GetCurrentTotalPower();
    }

    private static ItemInfo MakeItemDatas(AutoSettingCharacterData hero, int index, bool setItemIds)
    {
        if (setItemIds)
        {
            SetIds(hero.ItemDatas, 0);
            SetIds(hero.ItemDatasInWarehouse, Consts.MaxItemSlot);
        }

        return new ItemInfo(hero.Gold, hero.ItemDatasInWarehouse.Select(static item => item.ItemData), hero.ItemDatas.Select(static item => item.ItemData));

        void SetIds(List<AutoSettingItemData> items, int first)
        {
            for (var i = 0; i < items.Count; i++)
                items[i].ItemData.Id = Consts.GetItemIdOfAutoSetting(index, first + i);
        }
    }
}
