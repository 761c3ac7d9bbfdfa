using GameContents.Battle.Units;
using GameContents.Data;
using Protocol.GameWebAndClient;

namespace GameContents.Battle;

/// <summary>What is left of a battle: its players as they enter the next round, and what lies in the two friend shops.</summary>
public sealed class EndedBattleInfos
{
    public EndedBattleInfos(Party.Party allies, Party.Party enemies, bool isAllyWin)
    {
        AllyCharactersInfo = allies.Units.ConvertAll(unit => MakeNextRoundData(unit, unit.IsNpc));
        EnemyCharactersInfo = [.. enemies.Units.Where(unit => !unit.IsNpc).Select(unit => MakeNextRoundData(unit, isNpc: false))];
        IsAllyWin = isAllyWin;
        AllyFriendShopItems = [.. allies.ItemDatasInFriendShop?.GetValues() ?? []];
        EnemyFriendShopItems = [.. enemies.ItemDatasInFriendShop?.GetValues() ?? []];
    }

    /// <summary>Every ally, dead or alive.</summary>
    public List<CharacterDataForBattle> AllyCharactersInfo { get; }

    /// <summary>The enemies that belong to players, dead or alive.</summary>
    public List<CharacterDataForBattle> EnemyCharactersInfo { get; }

    public bool IsAllyWin { get; }

    public List<ItemData> AllyFriendShopItems { get; }

    public List<ItemData> EnemyFriendShopItems { get; }

    private static CharacterDataForBattle MakeNextRoundData(Unit unit, bool isNpc)
    {
        var data = new CharacterDataForBattle(
            unit.Nickname,
            isNpc,
            new CharacterData(unit.MakeMinimumCharacterUpgradedData(), unit.MakeCharacterVariableForNextBattle()),
            unit.ActionController,
            unit.SkillLevelUpController,
            unit.ItemController,
            unit.GetEventHandler(),
            unit.ItemInfo.GetItemInfo(), // the live record: items and gold go with the hero
            unit.GetRaces(),
            unit.GetMaterials(),
            unit.IsAiUser(),
            unit.GetNextRoundInitialX(),
            unit.GetAccountLevel(),
            unit.ClanName,
            unit.GetExternalOtherData());
        data.SetStatEvents(unit.GetStatEvents());
        return data;
    }
}
