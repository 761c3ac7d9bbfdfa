using ClientDataContainer;

namespace Protocol.GameWebAndClient;

/// <summary>Game rules and prices that client and servers must agree on. A change here is a change of all of them.</summary>
public static class Consts
{
    public enum TeamType { Blue, Red, Npc, Max }

    public enum GameType { Local, Network, Max }

    public enum EmoticonIndex { Pleasure, Sadness, Thank, Taunt, Surprised, Max }

    public enum EmoticonProbability { Ultimate, Dead, Kill, Heal }

    public enum DailyGoodsIndex { BestGood, FreeGood, NormalGood1, NormalToRareGood1, NormalToRareGood2, RareToHeroicGood1, RareToLegendaryGood1, Max }

    // Battle
    public const int MaxActionGauge = 100;
    public const int MaxRange = 4;
    public const int MaxCharacterInTeam = 3;
    public const int MaxCharacterInBattle = 6;
    public const int MaxItemSlot = 8;
    public const int MaxItemInWarehouse = 4;
    public const int MaxItemInShop = 4;
    public const int MaxItemInFriendShop = 4;
    public const int MaxItemLevel = 3;
    public const int MaxSkillCount = 6;
    public const int MaxDefaultSkillLevel = 2;
    public const int MaxSetAdjustedSkillLevel = 3;
    public const int UltimateDoubleEquippableLevel = 12;
    public const int MaxRound = 9;
    public const int MaxLevel = 11;
    public const int MaxLevelInStory = 18;
    public const int MaxOneRoundPvpTurn = 50;
    public const int DamageUpTurnCount = 3;
    public const int PermanentTurnExpression = -1;
    public const int InvalidItemId = -1;
    public const int TrophiesPerSet = 20;
    public const int DefaultDice = 2;
    public const int StartingGold = 20;
    public const int AutoSettingStartingGold = 2000; // for the items of each hero in a stored deck
    public const int KillUserExpPerLevel = 100;
    public const int KillUserGold = 200;
    public const int DecreasingGold = 5;
    public const int MinimumWinningGold = 0;
    public const int MinimumLosingGold = 0;
    public const int ClanDungeonStartGold = 500;
    public const int FreeRefreshesAfterDefeat = 3; // in the campaign

    // Template ids
    public const int BaseStageId = 1000; // the first stage of the campaign; the others count on from it
    public const int SecondStageId = 1001;
    public const int PriestTemplateId = 1002;
    public const int WarriorTemplateId = 1006;
    public const int BerserkerTemplateId = 1017;
    public const int GoblinTemplateId = 10000;
    public const int OrcTemplateId = 10001;
    public const int GoblinStringTemplateId = 1500;
    public const int OrcStringTemplateId = 1501;

    // Account, collection and economy; times in seconds
    public const int DefaultUserExp = 0;
    public const int DefaultGold = 0;
    public const int DefaultCash = 0;
    public const int DefaultPostTimeToLive = 604800;
    public const int MaxRewardRate = 1000;
    public const int CommonBattleRewardIndex = -1;
    public const int MaxChoosableCharacter = 6;
    public const int MinChoosableCharacter = 3;
    public const int MaxDeckIndex = 5;
    public const int AutoSettingOffenceDeckIndex = 3;
    public const int AutoSettingDefenceDeckIndex = 4;
    public const int MaxExternalLevel = 20;
    public const int MaxCurrentExternalLevel = 13; // all grades up to MaxExternalLevel are planned, these are open
    public const int CharacterLimitGrade = MaxCurrentExternalLevel;
    public const int MaxNicknameLength = 8;
    public const int MaxAccountLevel = 500;
    public const int MaxTrophyPoint = 4000;
    public const int MaxDailyPveCardChance = 1;
    public const int MaxDailyPveDungeonCardChance = 1;
    public const int PremiumExtraChances = 1; // for the labyrinth and the dungeon of the day, each
    public const int PveCardOpenCost = 5;
    public const int PveCardRefillCost = 50;
    public const int PveDungeonCardRefillCost = 50;
    public const int MaxDailySoloArenaChance = 3;
    public const int MaxStoryLife = 3;
    public const int StoryReviveGem = 15;
    public const int ChangeNicknameGem = 500;
    public const int ClanCreateGem = 500;
    public const int PremiumValidSeconds = 2592000;
    public const int PremiumRebuyableSeconds = 259200;
    public const int AdvertisementReward = 50;
    public const int MaxAdvertisementCount = 5;
    public const int AdvertisementCoolTime = 3600;

    // Clans, chat and shared join codes; times in seconds
    public const int ClanMinLevel = 1;
    public const int ClanMaxLevel = 7;
    public const int MaxClanIndex = 10;
    public const int MaxClanNameLength = 12;
    public const int MaxClanIntroductionLength = 60;
    public const int MaxChatLength = 100;
    public const int DailyQuestClanPoint = 10;
    public const int ClanPromoteCooltime = 60;
    public const int PvpCodeShareCooltime = 60;
    public const int LabyrinthCodeShareCooltime = 60;
    public const int DungeonCodeShareCooltime = 60;
    public const int DailyMaxClanPromoteCount = 3;
    public const int DailyMaxPvpCodeShareCount = 2;
    public const int DailyMaxLabyrinthCodeShareCount = 2;
    public const int DailyMaxDungeonCodeShareCount = 2;
    public const int MaxConcurrentPrivateChat = 10;
    public const int ClanDungeonChargeCooltime = 43200;
    public const int MaxClanDungeonChance = 4;
    public const int LeastMembersForWar = 5;
    public const int PointsOfCleanSweep = 2000; // for the last deck of the other clan

    // Tournament
    public const string TournamentNicknameSuffix = "_Tournament";
    public const int TournamentSecondsToJoin = 60; // before the match
    public const int TournamentSecondsToPlay = 3600; // after it should have begun: a match that nobody has come to is decided without them then
    public const int TournamentBaseWinPoint = 20;
    public const int TournamentStreakPoint = 2; // for each further win in a row
    public const int TournamentBaseLosePoint = 10;
    public const int TournamentBaseClanPoint = 10;

    // Words of the protocol and of the data files
    public const string ServerIsClosed = "ServerIsClosed";
    public const string NeedToUpdateClient = "NeedToUpdateClient";
    public const string RecommendToUpdateClient = "RecommendToUpdateClient";

    /// <summary>There is no such account, or its password is another one. Told before anybody is known, whatever their language.</summary>
    public const string InvalidAccount = "InvalidAccount";

    /// <summary>The client goes by a clan that the player has left or joined without its doing.</summary>
    public const string NeedToRelogin = "NeedToRelogin";
    public const string System = "System";
    public const string JsonFolderName = "jsondatas";
    public const string JsonDataVersionFileName = "versions.json";

    /// <summary>Turns from which a long battle hits harder; the rate in percent of each is in <see cref="DamageIncreaseRatePerUpTurn"/>.</summary>
    public static readonly int[] DamageUpTurn = [20, 30, 40];

    public static readonly int[] DamageIncreaseRatePerUpTurn = [50, 100, 300];

    public static readonly int[] RoundClearGold = [10, 20, 30, 40, 50, 60, 70, 80, 90];

    /// <summary>By the number of the <see cref="AbnormalStateType"/>: whether the state helps the unit that has it.</summary>
    public static readonly bool[] AbnormalStateIsGood =
    [
        true, false, false, false, false, false, true, true, false,
        false, true, false, true, true, true, true, true, false,
    ];

    /// <summary>By item tier.</summary>
    public static readonly int[] ItemPrice = [10, 30, 80, 200, 500];

    /// <summary>By round, and by refresh level while a stored deck is set up.</summary>
    public static readonly int[] RefreshShopPrice = [5, 10, 15, 20, 25, 30, 35, 40, 45];

    /// <summary>Total experience at which each unit level ends.</summary>
    public static readonly int[] ExpPerLevel =
        [50, 150, 350, 600, 900, 1250, 1650, 2100, 2600, 3150, 3700, 4300, 4900, 5500, 6100, 6700, 7300];

    /// <summary>Seconds to prepare before each round of a player-versus-player game.</summary>
    public static readonly int[] WaitTimeForRound = [15, 15, 15, 20, 25, 30, 30, 30, 30];

    public static readonly int[] WaitTimeForRoundForExpert = [10, 15, 10, 15, 15, 30, 30, 30, 30];

    public static readonly int PveWaitTime = 15;

    /// <summary>The order in which race sets unlock; the materials follow when all races are open.</summary>
    public static readonly RaceType[] AcquirableRaces =
    [
        RaceType.Undead, RaceType.Giant, RaceType.Angel, RaceType.Demon,
        RaceType.Human, RaceType.Elf, RaceType.Orc, RaceType.Dragon,
    ];

    public static readonly MaterialType[] AcquirableMaterials =
    [
        MaterialType.Leather, MaterialType.Light, MaterialType.Bone, MaterialType.Mithril,
        MaterialType.Iron, MaterialType.Glass, MaterialType.Gold, MaterialType.Wood,
    ];

    /// <summary>Progress that opens each set: the races first, then the materials.</summary>
    public static readonly int[] SetActivationProgress = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15];

    /// <summary>Smallest lead of the winner over the loser, largest first, and the points the win is worth: beating a stronger player pays more.</summary>
    public static readonly (int Difference, int Points)[] GloryPoints =
        [(46, 11), (36, 10), (26, 9), (16, 8), (6, 7), (-5, 6), (-15, 5), (-25, 4), (-35, 3), (-45, 2)];

    public static readonly int LeastGloryPoint = 1;

    /// <summary>How computer players show feelings; chances and weights out of 10000.</summary>
    public static readonly IReadOnlyDictionary<EmoticonProbability, (int Chance, (int Weight, EmoticonIndex Emoticon)[] Emoticons)> AIEmoticonProbability =
        new Dictionary<EmoticonProbability, (int, (int, EmoticonIndex)[])>
        {
            [EmoticonProbability.Ultimate] = (1000, [(5000, EmoticonIndex.Pleasure), (5000, EmoticonIndex.Taunt)]),
            [EmoticonProbability.Heal] = (3000, [(2000, EmoticonIndex.Pleasure), (8000, EmoticonIndex.Thank)]),
            [EmoticonProbability.Kill] = (3000, [(500, EmoticonIndex.Sadness), (1000, EmoticonIndex.Surprised), (3500, EmoticonIndex.Taunt), (5000, EmoticonIndex.Pleasure)]),
            [EmoticonProbability.Dead] = (2000, [(4000, EmoticonIndex.Surprised), (6000, EmoticonIndex.Sadness)]),
        };

    public static int GetGloryPoints(int winnerPoint, int loserPoint)
    {
        foreach (var (difference, points) in GloryPoints)
        {
            if (difference <= winnerPoint - loserPoint)
                return points;
        }

        return LeastGloryPoint;
    }

    /// <summary>The item sets open to a player, by trophies or by story progress, whichever is further.</summary>
    public static (List<RaceType> Races, List<MaterialType> Materials) GetSets(int trophyPoint, int storyProgress)
    {
        var progress = Math.Max(trophyPoint / TrophiesPerSet, storyProgress);
        var races = new List<RaceType>();
        var materials = new List<MaterialType>();
        for (var i = 0; i < SetActivationProgress.Length; i++)
        {
            if (progress < SetActivationProgress[i])
                continue;

            if (i < AcquirableRaces.Length)
                races.Add(AcquirableRaces[i]);
            else
                materials.Add(AcquirableMaterials[i - AcquirableRaces.Length]);
        }

        return (races, materials);
    }

    public static (List<RaceType> Races, List<MaterialType> Materials) GetAllSets() => ([.. AcquirableRaces], [.. AcquirableMaterials]);

    public static bool IsNotNetworkMode(GameMode gameMode) => gameMode is GameMode.PVEStory or GameMode.PVPAutoSetting;

    /// <summary>Items placed before a stored-deck battle have negative ids, so that they never meet those of the item pool.</summary>
    public static int GetItemIdOfAutoSetting(int unitIndex, int index) => -100 - (MaxItemSlot + MaxItemInWarehouse) * unitIndex - index;
}
