/*
 * Defines the progress events and, for each, the names of the values that go with it. SendEvent
 * asks KeysOf for the names, pairs them by position with the values of its caller, and passes the
 * event and the pairs to Send. The enum and the switch therefore belong together: an event that
 * the switch doesn't list is sent without values, whatever the caller gives. Reordering the keys
 * of an event changes the meaning of the values at each of its call sites.
 */
namespace Vorn.Client;

public sealed partial class AppsFlyerManager
{
    /// <summary>The member's name is the name of the event in the reports, so its spelling stays as it is.</summary>
    public enum EventType
    {
        /// <summary>
        /// The first three members write Acount with one c, while Title_CreateAccount_Apple and
        /// Title_CreateAccount_All have two. A search through the log has to look for both.
        /// </summary>
        Title_CreateAcount_Google = 0,
        Title_CreateAcount_FaceBook = 1,
        Title_CreateAcount_guest = 2,
        Main_EnterMain = 3,
        Main_Shop_GoldShortCut = 4,
        Main_Shop_JewelShortCut = 5,
        Main_Shop_Limit = 6,
        Main_Shop_Season = 7,
        Main_Shop_monthly = 8,
        Main_Shop_daily = 9,
        Main_Shop_Jewel = 10,
        Main_Shop_Box = 11,
        Main_Shop_Gold = 12,
        Main_Shop_Skin = 13,
        Main_Ranking = 14,
        /// <summary>
        /// Carries no values; only its fail and success forms take the amount.
        /// </summary>
        Main_pveReward = 15,
        Main_pveReward_fail = 16,
        Main_pveReward_success = 17,
        Main_pveReward_AllView = 18,
        Main_Trophy = 19,
        Main_Trophy_SeasonBuy = 20,
        /// <summary>
        /// This and the success form take the reward first, then the current points. Main_Trophy
        /// and Main_Trophy_SeasonBuy take nothing.
        /// </summary>
        Main_Trophy_Reward_fail = 21,
        Main_Trophy_Reward_Success = 22,
        Main_UserInfo = 23,
        Main_Quest = 24,
        Main_Quest_FreeGold = 25,
        Main_Quest_FreeJewel = 26,
        Main_Quest_HeroPiece = 27,
        Main_Quest_pvp3 = 28,
        Main_Quest_pvp5 = 29,
        Main_Quest_pve3 = 30,
        Main_Quest_pve5 = 31,
        Main_Quest_mon50 = 32,
        Main_Quest_freeBuy = 33,
        Main_Arena = 34,
        Main_Arena_Friend = 35,
        Main_Arena_Solo = 36,
        Main_Arena_Friend_Create = 37,
        Main_Arena_Friend_Join = 38,
        Main_Arena_Friend_CodeCopy = 39,
        Main_Arena_Friend_Create_Cancel = 40,
        Main_Arena_Friend_Join_JoinRoom = 41,
        Main_Arena_Friend_Join_Cancel = 42,
        Arena_HeroSelect = 43,
        /// <summary>
        /// Takes the dice amount and the current hero, unlike the change events below, which take a
        /// pair of heroes.
        /// </summary>
        Arena_HeroSelect_Reroll = 44,
        /// <summary>
        /// From here to Arena_HeroSelect_Recycle, each event takes myHero, then wantHero. Swapped
        /// values would go unnoticed, since both are plain strings.
        /// </summary>
        Arena_HeroSelect_Change = 45,
        Arena_HeroSelect_Change_Cancel = 46,
        Arena_HeroSelect_Change_Done = 47,
        Arena_HeroSelect_Change_reject = 48,
        Arena_HeroSelect_Recycle = 49,
        Arena_Battle = 50,
        Arena_Battle_HereInfo = 51,
        Arena_Battle_Log = 52,
        Arena_Battle_Status = 53,
        /// <summary>
        /// Takes four values: hero, hero level, skill name, skill level.
        /// </summary>
        Arena_Battle_SkillUP = 54,
        /// <summary>
        /// Buy, Recommend, Sell and Recycle share five keys. The values "A", "3", "B", "50", "4"
        /// are sent as myHero=A heroLevel=3 itemName=B currentGold=50 currentRound=4.
        /// </summary>
        Arena_Battle_Shop_Buy = 55,
        Arena_Battle_Shop_Recommend = 56,
        Arena_Battle_Shop_Sell = 57,
        Arena_Battle_Shop_Recycle = 58,
        /// <summary>
        /// Has no hero: it takes what is left in the shop, the gold, the price of the reroll and
        /// the round.
        /// </summary>
        Arena_Battle_Shop_Reroll = 59,
        /// <summary>
        /// The three Want events carry no values.
        /// </summary>
        Arena_Battle_Shop_Want = 60,
        Arena_Battle_Shop_Want_Back = 61,
        Arena_Battle_Shop_Want_Cancel = 62,
        Arena_Battle_SetEffect = 63,
        Arena_Battle_SetEffect_Want = 64,
        /// <summary>
        /// This and the eight events after it take the dungeon type. The matching arena and
        /// labyrinth events take nothing, so a call copied from there lacks a value.
        /// </summary>
        Main_Dungeon = 65,
        Main_Dungeon_Friend = 66,
        Main_Dungeon_Solo = 67,
        Main_Dungeon_Friend_Create = 68,
        Main_Dungeon_Friend_Join = 69,
        Main_Dungeon_Friend_CodeCopy = 70,
        Main_Dungeon_Friend_Create_Cancel = 71,
        Main_Dungeon_Friend_Join_JoinRoom = 72,
        Main_Dungeon_Friend_Join_Cancel = 73,
        Dungeon_HeroSelect = 74,
        Dungeon_HeroSelect_Reroll = 75,
        Dungeon_HeroSelect_Change = 76,
        Dungeon_HeroSelect_Change_Cancel = 77,
        Dungeon_HeroSelect_Change_Done = 78,
        Dungeon_HeroSelect_Change_reject = 79,
        Dungeon_HeroSelect_Recycle = 80,
        Dungeon_Battle = 81,
        Dungeon_Battle_HereInfo = 82,
        Dungeon_Battle_Log = 83,
        Dungeon_Battle_Status = 84,
        Dungeon_Battle_SkillUP = 85,
        /// <summary>
        /// Same keys as in the arena, but the last is currentFloor in place of currentRound. The
        /// reroll below differs from its arena twin in the same way.
        /// </summary>
        Dungeon_Battle_Shop_Buy = 86,
        Dungeon_Battle_Shop_Recommend = 87,
        Dungeon_Battle_Shop_Sell = 88,
        Dungeon_Battle_Shop_Recycle = 89,
        Dungeon_Battle_Shop_Reroll = 90,
        Dungeon_Battle_Shop_Want = 91,
        Dungeon_Battle_Shop_Want_Back = 92,
        Dungeon_Battle_Shop_Want_Cancel = 93,
        Dungeon_Battle_SetEffect = 94,
        Dungeon_Battle_SetEffect_Want = 95,
        Main_DeckEditing = 96,
        DeckEditing_DeckChange = 97,
        /// <summary>
        /// Five values: the deck, then hero and level before the change, then hero and level after
        /// it. The fail form takes none.
        /// </summary>
        DeckEditing_HeroChange = 98,
        DeckEditing_HeroChange_fail = 99,
        DeckEditing_HeroInfo = 100,
        DeckEditing_HeroInfo_GradeUp = 101,
        /// <summary>
        /// Only the done form carries values: the hero, the pieces owned and the pieces needed.
        /// </summary>
        DeckEditing_HeroInfo_GradeUp_done = 102,
        DeckEditing_HeroInfo_SkillLock = 103,
        DeckEditing_HeroInfo_SkillChange = 104,
        /// <summary>
        /// The three skin events each begin with the hero; the second value is skinAmount here,
        /// then selectSkin, then setSkin.
        /// </summary>
        DeckEditing_HeroInfo_Skin = 105,
        DeckEditing_HeroInfo_Skin_Selction = 106,
        DeckEditing_HeroInfo_Skin_Change = 107,
        Title_EnterTitle = 108,
        Title_CreateAccount_All = 109,
        /// <summary>
        /// The only account event of the title with a value, the platform. Those named
        /// CreateAccount or CreateAcount have none.
        /// </summary>
        Title_Created_Account = 110,
        Title_CreateAccount_Apple = 111,
        Main_Labyrinth = 112,
        Main_Labyrinth_Friend = 113,
        Main_Labyrinth_Solo = 114,
        Main_Labyrinth_Friend_Create = 115,
        Main_Labyrinth_Friend_Join = 116,
        Main_Labyrinth_Friend_CodeCopy = 117,
        Main_Labyrinth_Friend_Create_Cancel = 118,
        Main_Labyrinth_Friend_Join_JoinRoom = 119,
        Main_Labyrinth_Friend_Join_Cancel = 120,
        Arena_Round_Enter = 121,
        /// <summary>
        /// Takes the dungeon type before the round; the arena and labyrinth forms take the round
        /// alone.
        /// </summary>
        Dungeon_Round_Enter = 122,
        Labyrinth_Round_Enter = 123,
        Arena_Result_Enter = 124,
        Dungeon_Result_Enter = 125,
        Labyrinth_Result_Enter = 126,
        Tutorial_Start_1Round = 127,
        Tutorial_Start_2Round = 128,
        Tutorial_Finish = 129,
        WaitingBattle_Enter = 130,
        Title_LoadServerAddress_NetworkError = 131,
        Title_LoadEvent_NetworkError = 132,
        Title_CreateAccount_NetworkError = 133,
        Main_ChangeNickname = 134,
        /// <summary>
        /// Follows AppsFlyer's own naming for purchases, hence the lower case, and its key
        /// af_revenue likewise. The currency is not among the values; the manager keeps it in
        /// CurrencyCode.
        /// </summary>
        af_purchase = 135,
        Story_Result_Enter = 136,
        /// <summary>
        /// The tutorial stages tell stage and step in the name itself, so they need no values.
        /// </summary>
        Campaign_Tuto_Stage_1_1R_Start = 137,
        Campaign_Tuto_Stage_1_2R_Start = 138,
        Campaign_Tuto_Stage_1_3R_Start = 139,
        Campaign_Tuto_Stage_2_1R_Start = 140,
        Campaign_Tuto_Stage_2_2R_Start = 141,
        Campaign_Tuto_Stage_2_3R_Start = 142,
        Campaign_Tuto_Stage_2_4R_Start = 143,
        Campaign_Tuto_Stage_2_5R_Start = 144,
        Campaign_Tuto_Stage_2_6R_Start = 145,
        Campaign_Tuto_Stage_3_1R_Start = 146,
        Campaign_Tuto_Stage_3_2R_Start = 147,
        Campaign_Tuto_Stage_3_3R_Start = 148,
        Campaign_Tuto_Stage_3_4R_Start = 149,
        Campaign_Tuto_Stage_3_5R_Start = 150,
        Campaign_Tuto_Stage_3_6R_Start = 151,
        Campaign_Tuto_Stage_3_Dice_1 = 152,
        Campaign_Tuto_Stage_3_Dice_2 = 153,
        Main_Campaign = 154,
        Campaign_Mission_Clear = 155,
        Campaign_Start = 156,
        Campaign_Start_Battle = 157,
        /// <summary>
        /// Won and lost rounds take chapter, stage, round and life. The stage events below take the
        /// same without life.
        /// </summary>
        Campaign_Round_Win = 158,
        Campaign_Round_Lose = 159,
        Campaign_Stage_Win = 160,
        Campaign_Stage_Lose = 161,
        Tournament_Play_Possible = 162,
        Tournament_Play_Impossible = 163,
        Campaign_Tuto_Move_Mail = 164,
        Campaign_Tuto_Touch_AllReceive = 165,
        Campaign_Tuto_Move_Deck = 166,
        Campaign_Tuto_Touch_HeroDetail = 167,
        Campaign_Tuto_Touch_StarUp = 168,
        Campaign_Tuto_Done_StarUp = 169,
        Title_Registered_Region = 170,
        Title_Registered_Firebase_Token = 171,
        /// <summary>
        /// The highest number so far. A new event needs an unused one, since two members with the
        /// same number can't be told apart when the name is written. If it carries values, it needs
        /// an arm in KeysOf too.
        /// </summary>
        Title_Login_Ok = 172,
    }

    /// <summary>
    /// Gives the keys in the order in which callers must pass the values. SendEvent reads one value
    /// for each key, so too few values throw an IndexOutOfRangeException, while surplus ones are
    /// dropped. Dungeon_Round_Enter has two keys and needs two values, dungeon type first. An event
    /// without an arm gets an empty array and is sent bare.
    /// </summary>
    private static string[] KeysOf(EventType type) => type switch
    {
        EventType.Main_pveReward_fail or
            EventType.Main_pveReward_success =>
            ["amount"],
        EventType.Main_Trophy_Reward_fail or
            EventType.Main_Trophy_Reward_Success =>
            ["reward", "currentPoint"],
        EventType.Arena_HeroSelect_Reroll or
            EventType.Dungeon_HeroSelect_Reroll =>
            ["diceAmount", "currentHero"],
        EventType.Arena_HeroSelect_Change or
            EventType.Arena_HeroSelect_Change_Cancel or
            EventType.Arena_HeroSelect_Change_Done or
            EventType.Arena_HeroSelect_Change_reject or
            EventType.Arena_HeroSelect_Recycle or
            EventType.Dungeon_HeroSelect_Change or
            EventType.Dungeon_HeroSelect_Change_Cancel or
            EventType.Dungeon_HeroSelect_Change_Done or
            EventType.Dungeon_HeroSelect_Change_reject or
            EventType.Dungeon_HeroSelect_Recycle =>
            ["myHero", "wantHero"],
        EventType.Arena_Battle_SkillUP or
            EventType.Dungeon_Battle_SkillUP =>
            ["myHero", "heroLevel", "skillName", "skillLevel"],
        EventType.Arena_Battle_Shop_Buy or
            EventType.Arena_Battle_Shop_Recommend or
            EventType.Arena_Battle_Shop_Sell or
            EventType.Arena_Battle_Shop_Recycle =>
            ["myHero", "heroLevel", "itemName", "currentGold", "currentRound"],
        EventType.Arena_Battle_Shop_Reroll =>
            ["leftItem", "currentGold", "rerollGold", "currentRound"],
        EventType.Arena_Battle_SetEffect or
            EventType.Dungeon_Battle_SetEffect =>
            ["myHero", "setName", "equipSet"],
        EventType.Main_Dungeon or
            EventType.Main_Dungeon_Friend or
            EventType.Main_Dungeon_Solo or
            EventType.Main_Dungeon_Friend_Create or
            EventType.Main_Dungeon_Friend_Join or
            EventType.Main_Dungeon_Friend_CodeCopy or
            EventType.Main_Dungeon_Friend_Create_Cancel or
            EventType.Main_Dungeon_Friend_Join_JoinRoom or
            EventType.Main_Dungeon_Friend_Join_Cancel =>
            ["dungeonType"],
        EventType.Dungeon_Battle_Shop_Buy or
            EventType.Dungeon_Battle_Shop_Recommend or
            EventType.Dungeon_Battle_Shop_Sell or
            EventType.Dungeon_Battle_Shop_Recycle =>
            ["myHero", "heroLevel", "itemName", "currentGold", "currentFloor"],
        EventType.Dungeon_Battle_Shop_Reroll =>
            ["leftItem", "currentGold", "rerollGold", "currentFloor"],
        EventType.DeckEditing_DeckChange =>
            ["deckNumber"],
        EventType.DeckEditing_HeroChange =>
            ["deckNumber", "beforeHero", "beforeHeroLevel", "afterHero", "afterHeroLevel"],
        EventType.DeckEditing_HeroInfo_GradeUp_done =>
            ["heroName", "heroPieceAmount", "needHeroPiece"],
        EventType.DeckEditing_HeroInfo_SkillChange =>
            ["heroName", "beforeSkill", "afterSkill"],
        EventType.DeckEditing_HeroInfo_Skin =>
            ["heroName", "skinAmount"],
        EventType.DeckEditing_HeroInfo_Skin_Selction =>
            ["heroName", "selectSkin"],
        EventType.DeckEditing_HeroInfo_Skin_Change =>
            ["heroName", "setSkin"],
        EventType.Title_Created_Account =>
            ["platform"],
        EventType.Arena_Round_Enter or
            EventType.Labyrinth_Round_Enter =>
            ["round"],
        EventType.Dungeon_Round_Enter =>
            ["dungeonType", "round"],
        EventType.Main_ChangeNickname =>
            ["nickname"],
        EventType.af_purchase =>
            ["af_revenue"],
        EventType.Campaign_Round_Win or
            EventType.Campaign_Round_Lose =>
            ["chapter", "stage", "round", "life"],
        EventType.Campaign_Stage_Win or
            EventType.Campaign_Stage_Lose =>
            ["chapter", "stage", "round"],
        _ => [],
    };
}
