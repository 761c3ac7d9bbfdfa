using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;

namespace Protocol.ClientAndGame;

/// <summary>
/// Game server to client. The place of a message in this list is its number on the wire, which
/// <see cref="GCProtocolId"/> spells out: new ones go to the end.
/// </summary>
public static class GCProtocol
{
    public sealed record JoinGameServerResponse(
        bool Ok, JoinGameResult JoinGameResult, GameMode GameMode, long GameId, List<PlayerGameData> PlayerDatas,
        long TimeleftToStartTicks, long CurrentServerTimeTicks);

    public sealed record JoinGameServerByTournamentResponse(
        bool Ok, JoinGameResult JoinGameResult, GameMode GameMode, long GameId, List<PlayerGameData> PlayerDatas,
        long TimeleftToStartTicks, long CurrentServerTimeTicks);

    public sealed record JoinPlayer(string Nickname, long GameId);

    public sealed record LeavePlayer(string Nickname, long GameId);

    public sealed record ReconnectPlayer(string Nickname, long GameId);

    public sealed record ReadyStartGame(int Countdown);

    /// <summary>Everything with which all clients build the same battles.</summary>
    public sealed record StartRound(
        long GameId, GameMode GameMode, int Round, List<CharacterRelatedDatas> AllyDatas, List<CharacterRelatedDatas> EnemyDatas,
        List<ItemData> BlueFriendShopItems, List<ItemData> RedFriendShopItems, List<string> MatchedEnemyNicknames,
        int RandomSeed, int StageNo, int GameElapsedSecond);

    /// <summary>The running round as it began, and what has happened in it, so that the client can play it again up to the turn.</summary>
    public sealed record ReconnectGameResponse(
        bool Ok, long GameId, GameMode GameMode, int Round, int Turn, List<CharacterRelatedDatas> AllyDatas, List<CharacterRelatedDatas> EnemyDatas,
        List<ItemData> BlueFriendShopItems, List<ItemData> RedFriendShopItems, List<string> MatchedEnemyNicknames,
        int RandomSeed, bool RoundEnded, int ElapsedSeconds, bool ImmediateParticipation, RoundHistoryData RoundHistoryData,
        int StageNo, int GameElapsedSeconds)
    {
        /// <summary>The history is empty: what has happened comes behind this answer as it came to the others, with a <see cref="StartTurn"/> at its end.</summary>
        public bool HistoryFollows { get; init; }
    }

    public sealed record EndRound(long GameId, bool Win, int Turn, int ElapsedSeconds)
    {
        /// <summary>In which the player's own battle has ended, as its hash. 0 when the server doesn't say.</summary>
        public ulong State { get; init; }
    }

    /// <summary>The client may run its simulation up to this turn.</summary>
    public sealed record StartTurn(int Turn);

    public sealed record ItemRequestFailure(
        string Nickname, int Turn, int RelatedItem1Id, int RelatedItem2Id, ItemRequestType Type, long GameId);

    public sealed record ItemRequestBroadcast(
        string Nickname, int Turn, int RelatedItem1Id, int RelatedItem2Id, ItemRequestType Type, long GameId);

    public sealed record ItemDroppedBroadcast(string Nickname, int Turn, ItemData ItemData);

    public sealed record GoldIncreasedBroadcast(string Nickname, int Turn, int Increased);

    public sealed record SkillLevelUpBroadcast(string Nickname, int Turn, int TemplateId, long GameId);

    /// <summary>What the named player's shop offers from this turn on.</summary>
    public sealed record SynchronizeShopItemDatas(string Nickname, int Turn, List<ItemData> ItemDatas);

    public sealed record SkillLevelUpFailure(int Turn, int TemplateId, long GameId);

    /// <summary>The fields that end in Diff are added to what the player has.</summary>
    public sealed record EndGame(
        bool Win, long GameId, int PointDiff, int PveCardsDiff, int PveCardChancesDiff, int PveDungeonCardChancesDiff, int GoldDiff,
        int ClanDungeonChancesDiff, List<PlayerInfoOfEndGame> PlayerInfos, GameMode HighRecordPveMode, int PveHighRecord,
        int TotalGameElapsedSecond, bool IsTeamLeader)
    {
        /// <summary>The player was away for most of the game: a victory counts nothing.</summary>
        public bool IsUnearned { get; init; }

        /// <summary>What the player has after the game, as the next login will tell it. The arena's record of won and lost games is apart.</summary>
        public void AddTo(UserData resources)
        {
            resources.PveCardChance += PveCardChancesDiff;
            resources.PveDungeonCardChance += PveDungeonCardChancesDiff;
            resources.ClanDungeonChance += ClanDungeonChancesDiff;
            resources.PveCards += PveCardsDiff;
            resources.Gold += GoldDiff;
            resources.TrophyPoint += PointDiff;
            resources.HighestTrophyPoint = Math.Max(resources.HighestTrophyPoint, resources.TrophyPoint);
            if (PveHighRecord > resources.GetRecord(HighRecordPveMode))
                resources.SetRecord(HighRecordPveMode, PveHighRecord);
        }
    }

    public sealed record ExchangeCharacterRequest(
        string RequesterNickname, string ExchangeNickname, int RequesterCharacterTemplateId, int ExchangeCharacterTemplateId);

    public sealed record RollDiceResponse(bool Ok, string Nickname, int TemplateId, int AbandonedTemplateId, int RemainDice);

    public sealed record SelectAbandonCharacterResponse(bool Ok, string Nickname, int SelectTemplateId, int PreviousTemplateId);

    public sealed record ExchangeCharacterBroadcast(
        bool IsOk, string PlayerNickname1, CharacterUpgradedData CharacterUpgradedData1,
        string PlayerNickname2, CharacterUpgradedData CharacterUpgradedData2);

    public sealed record DesiredItemBroadcast(string PlayerNickname, ItemData DesiredItem, bool ForRoundStart);

    public sealed record GameCanceled(int UnconnectedUserCount);

    // Spelled as the game servers spell it.
    public sealed record BroadcastChangedInitiaiX(string Nickname, int InitialXOffset);

    public sealed record BroadcastEmoticonResponse(string Nickname, int EmoticonIndex);

    public sealed record Ping(int Index);

    public sealed record BroadcastPlayerIsTooLate(string Nickname, int Warned);

    public sealed record ShareBattleStatus(int CurrentTurn, List<BattleStatus> OtherBattleStatuses);
}

public enum GCProtocolId : ushort
{
    JoinGameServerResponse, JoinGameServerByTournamentResponse, JoinPlayer, LeavePlayer, ReconnectPlayer, ReadyStartGame, StartRound,
    ReconnectGameResponse, EndRound, StartTurn, ItemRequestFailure, ItemRequestBroadcast, ItemDroppedBroadcast, GoldIncreasedBroadcast,
    SkillLevelUpBroadcast, SynchronizeShopItemDatas, SkillLevelUpFailure, EndGame, ExchangeCharacterRequest, RollDiceResponse,
    SelectAbandonCharacterResponse, ExchangeCharacterBroadcast, DesiredItemBroadcast, GameCanceled, BroadcastChangedInitiaiX,
    BroadcastEmoticonResponse, Ping, BroadcastPlayerIsTooLate, ShareBattleStatus, Max,
}

public enum JoinGameResult { DuplicatedConnection, CannotFindGame, WaitingForGame, ReadyToStart, FailedToAdd, Max }
