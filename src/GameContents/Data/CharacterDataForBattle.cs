/*
 * Holds the mutable state of one unit and the objects that act for it. Both constructors reach
 * Init(CharacterData), which pairs the live character data with a copy and fills CurrentHp; the
 * one for a record gets there through Init(CharacterRelatedDatas), which pairs the items in the
 * same way. Later calls replace single parts: the controllers, the hit points, the starting offset
 * or the shop of the initial items. The shop must be dealt before SetInitialItemDatasInShop runs,
 * because that call copies what lies there at that moment.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.Controller;
using GameContents.Battle.EventHandlers;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Data;

/// <summary>
/// One hero or monster as it enters a battle. The battle changes the live data; the initial copies keep what a client needs
/// that joins the round later and has to play it from its start.
/// </summary>
public sealed class CharacterDataForBattle
{
    /// <summary>From the record that the game server sends to every client.</summary>
    public CharacterDataForBattle(
        CharacterRelatedDatas datas, bool isNpc, IActionController actionController, ISkillLevelUpController? skillLevelUpController,
        IItemController itemController, IUnitEventHandler unitEventHandler, int npcLevel, INpcDropInfo? npcDropInfo,
        StagesEnemiesTemplate.CBoss? storyDropInfo, ExternalOtherData? externalOtherData)
    {
        ItemInfo = datas.ItemInfo;
        InitialItemInfo = datas.ItemInfo;
        Races = datas.Races;
        Materials = datas.Materials;
        BaseData = datas.CharacterData;
        InitialBaseData = datas.CharacterData;
        // Has to follow the assignments above. Until here the initial properties point to the same
        // objects as the live ones, and Init replaces them with copies; in the reverse order the
        // initial state would change along with the battle.
        Init(datas);
        IsNpc = isNpc;
        ActionController = actionController;
        SkillLevelUpController = skillLevelUpController;
        ItemController = itemController;
        UnitEventHandler = unitEventHandler;
        NpcLevel = npcLevel;
        NpcDropInfo = npcDropInfo;
        StoryDropInfo = storyDropInfo;
        ExternalOtherData = externalOtherData;
    }

    /// <summary>
    /// From separate values instead of a record. No parameter fills NpcLevel, StatEvents or the
    /// drop infos, so they stay 0, empty and null.
    /// </summary>
    public CharacterDataForBattle(
        string nickname, bool isNpc, CharacterData characterData, IActionController actionController,
        ISkillLevelUpController? skillLevelUpController, IItemController itemController, IUnitEventHandler unitEventHandler, ItemInfo itemInfo,
        List<RaceType> races, List<MaterialType> materials, bool isAiUser, int initialXOffset, int accountLevel, string clanName,
        ExternalOtherData? externalOtherData)
    {
        Nickname = nickname;
        BaseData = characterData;
        InitialBaseData = characterData;
        // Swaps the InitialBaseData set just above for a copy. It does not touch the items, so
        // InitialItemInfo needs its own deep copy below.
        Init(characterData);
        ActionController = actionController;
        SkillLevelUpController = skillLevelUpController;
        ItemController = itemController;
        UnitEventHandler = unitEventHandler;
        ItemInfo = itemInfo;
        IsNpc = isNpc;
        InitialItemInfo = itemInfo.DeepCopy();
        Races = races;
        Materials = materials;
        IsAiUser = isAiUser;
        InitialXOffset = initialXOffset;
        AccountLevel = accountLevel;
        ClanName = clanName;
        ExternalOtherData = externalOtherData;
    }

    public string Nickname { get; set; } = "";

    public string ClanName { get; set; } = "";

    public ItemInfo ItemInfo { get; set; }

    public ItemInfo InitialItemInfo { get; set; }

    /// <summary>The local player's own hero.</summary>
    public bool IsPlayingCharacter { get; set; }

    /// <summary>A monster that belongs to no player.</summary>
    public bool IsNpc { get; set; }

    public int NpcLevel { get; set; }

    public CharacterData BaseData { get; set; }

    public CharacterData InitialBaseData { get; set; }

    /// <summary>
    /// Starts from the level 1 maximum whatever NpcLevel says, until InitCurrentHp or the setter
    /// replaces it.
    /// </summary>
    public int CurrentHp { get; set; }

    public IActionController ActionController { get; set; }

    public ISkillLevelUpController? SkillLevelUpController { get; set; }

    public IItemController ItemController { get; set; }

    public IUnitEventHandler UnitEventHandler { get; set; }

    public INpcDropInfo? NpcDropInfo { get; set; }

    /// <summary>The sets that the unit may activate with its items.</summary>
    public List<RaceType> Races { get; set; }

    public List<MaterialType> Materials { get; set; }

    /// <summary>Belongs to a computer player.</summary>
    public bool IsAiUser { get; set; }

    /// <summary>0 or 1: cells in front of the side's start.</summary>
    public int InitialXOffset { get; set; }

    public int AccountLevel { get; set; }

    public List<(StatEventType Event, int Count)> StatEvents { get; set; } = [];

    /// <summary>
    /// Filled for enemies from a stage record, null for the other computer-made ones. On the base
    /// stage it still holds the stage's entry, although NpcDropInfo then holds fixed values.
    /// </summary>
    public StagesEnemiesTemplate.CBoss? StoryDropInfo { get; set; }

    public ExternalOtherData? ExternalOtherData { get; set; }

    /// <summary>
    /// BaseData keeps the caller's object, so a change made through either reference shows in both,
    /// while InitialBaseData is a separate copy. An invalid template leaves CurrentHp at 0.
    /// </summary>
    public void Init(CharacterData characterData)
    {
        InitialBaseData = characterData.Copy();
        BaseData = characterData;
        CurrentHp = GetMaxHpAt1Level(characterData.TemplateId);
    }

    /// <summary>
    /// Overwrites what the record carries and leaves IsNpc, NpcLevel, the controllers and the drop
    /// infos alone. Races, Materials and StatEvents are the record's own lists, so changing their
    /// content reaches the record too.
    /// </summary>
    public void Init(CharacterRelatedDatas datas)
    {
        Nickname = datas.Nickname;
        ItemInfo = datas.ItemInfo;
        InitialItemInfo = datas.ItemInfo.DeepCopy();
        AccountLevel = datas.AccountLevel;
        Materials = datas.Materials;
        Races = datas.Races;
        InitialXOffset = datas.InitialXOffset;
        ClanName = datas.ClanName;
        StatEvents = datas.StatEvents;
        Init(datas.CharacterData);
    }

    /// <summary>
    /// Combines the template's base hit points with its growth per level, for level 1. An invalid
    /// id is logged and gives 0 instead of an exception.
    /// </summary>
    public int GetMaxHpAt1Level(int characterTemplateId)
    {
        var template = TemplateContainer<CharactersTemplate>.Find(characterTemplateId);
        if (!template.IsInvalid())
            return CharacterStatHelper.Instance.GetStatByLevelUp(template.Base.Hp, template.LevelUp.Hp, 1);

        Log.Error($"invalid template id {characterTemplateId}");
        return 0;
    }

    public void SetStatEvents(List<(StatEventType Event, int Count)> statEvents) => StatEvents = statEvents;

    /// <summary>
    /// Flips the offset and returns the new value: 0 becomes 1, anything else becomes 0.
    /// </summary>
    public int ChangeAndGetInitialXOffset() => InitialXOffset = InitialXOffset == 0 ? 1 : 0;

    public void SetPlayingCharacter() => IsPlayingCharacter = true;

    /// <summary>The round's first shop was dealt: it belongs to the starting position.</summary>
    public void SetInitialItemDatasInShop() => InitialItemInfo.ItemDatasInShop = ItemInfo.ItemDatasInShop.DeepCopy();

    /// <summary>
    /// UnitEventHandler is kept. Passing null for skillLevelUp leaves the unit without that
    /// controller.
    /// </summary>
    public void RenewControllers(IActionController action, ISkillLevelUpController? skillLevelUp, IItemController item)
    {
        ActionController = action;
        SkillLevelUpController = skillLevelUp;
        ItemController = item;
    }

    public void RenewSkillLevelUpController(ISkillLevelUpController? controller) => SkillLevelUpController = controller;

    /// <summary>
    /// Takes the value as given, with no comparison against the maximum.
    /// </summary>
    public void InitCurrentHp(int hp) => CurrentHp = hp;
}

/// <summary>What a monster of the clan dungeon is beyond an ordinary one.</summary>
public sealed class ExternalOtherData
{
    public ClanDungeonMonsterTemplate? ClanDungeonMonsterTemplate { get; set; }

    /// <summary>
    /// Clan dungeon enemies get their stage's level here; 1.0 stands when nothing is set.
    /// </summary>
    public double Magnification { get; set; } = 1.0;
}
