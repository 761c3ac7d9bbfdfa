namespace Protocol.GameWebAndClient;

public enum BattleResult { None, Win, Lose, Draw, Walkover, Max }

/// <summary>A battle as the server keeps it; <see cref="Finished"/> is 0 until it ends.</summary>
public sealed class ClanWarMatch
{
    public long Id { get; set; }
    public long DayIndex { get; set; }
    public int RandomSeed { get; set; }
    public string AttackerNickname { get; set; } = "";
    public string DefenderNickname { get; set; } = "";
    public int Finished { get; set; }
    public long StartedTime { get; set; }
}

/// <summary>One clan member in a war; the state is the result of the battle against this member's deck.</summary>
public sealed class ClanWarUserData
{
    public string Nickname { get; set; } = "";
    public BattleResult State { get; set; }
    public int AccountLevel { get; set; }
    public List<AutoSettingCharacterData> Deck { get; set; } = [];
    public int Point { get; set; }
}

public sealed class ClanWarResultData
{
    public BattleResult BattleResult { get; set; }
    public string MyClanName { get; set; } = "";
    public string OpponentClanName { get; set; } = "";
    public int MyClanPoint { get; set; }
    public int OpponentClanPoint { get; set; }
    public List<ClanWarUserData> MyClanMemberUserData { get; set; } = [];
    public List<ClanWarUserData> OpponentClanUserData { get; set; } = [];
}

public sealed class ClanMatchInfoData
{
    public string ClanName { get; set; } = "";
    public string OpponentClanName { get; set; } = "";
    public int Win { get; set; }
    public int Draw { get; set; }
    public int Lose { get; set; }
    public int Point { get; set; }
}

/// <summary><see cref="TournamentDayIndex"/> is the knock-out stage: 0 for the last sixteen clans to 3 for the final; anything else while the league runs.</summary>
public sealed class ClanRankingWarSeasonInfo
{
    public int LeftClanRankingWarSeasonDays { get; set; }
    public int TournamentDayIndex { get; set; } = -1;
}

public sealed class ClanRankingWarResultRankingData
{
    public int Rank { get; set; }
    public string ClanName { get; set; } = "";
    public int Point { get; set; }
    public List<ClanRankingWarResultRankingUserData> RankingUserDatas { get; set; } = [];
}

public sealed class ClanRankingWarResultRankingUserData
{
    public string Nickname { get; set; } = "";
    public int Rank { get; set; }
    public List<int> Decks { get; set; } = [];
    public List<int> CharacterCombatPower { get; set; } = [];
    public int Point { get; set; }
}
