/*
 * Carries clans, their members, join applications and clan dungeon standings as plain settable
 * data. The classes hold no references to one another: a clan is named by its ClanName and a
 * player by nickname, so a changed name has to reach each record that repeats it. Strings start
 * empty and numbers at 0, and ranks and points hold what the filling code puts there, since
 * nothing here computes them.
 */
namespace Protocol.GameWebAndClient;

public sealed class ClanData
{
    public string Name { get; set; } = "";
    public int MarkIndex { get; set; }
    public int NameColor { get; set; }
    public string Introduction { get; set; } = "";
    public Regions CreatedRegion { get; set; }
    public int Exp { get; set; }
    public bool AutoJoin { get; set; }
    public long RecentMemberLoginTime { get; set; }
    /// <summary>
    /// A stored flag: the class holds neither a member count nor a limit to derive it from.
    /// </summary>
    public bool MemberIsFull { get; set; }
    public long CreatedTime { get; set; }
}

/// <summary>
/// Numbered from 0, so a new ClanMemberInfo starts as Member and Max is 3, the count of real
/// classes. Inserting a class before Leader shifts the numbers after it.
/// </summary>
public enum ClanClass { Member, Elder, Leader, Max }

public sealed class ClanMemberInfo
{
    public string Nickname { get; set; } = "";
    public string ClanName { get; set; } = "";
    public ClanClass Class { get; set; }
    public int ClanPoint { get; set; }
    public int ClanTotalPoint { get; set; }
    public long ClanChangedTime { get; set; }
    public int TrophyPoint { get; set; }
    public int HighestTrophyPoint { get; set; }
    public int AccountLevel { get; set; }
    public int TournamentBestRank { get; set; }
    public int HighestPveRecord { get; set; }
    public long LatestLoginTime { get; set; }
}

/// <summary>One application to join a clan.</summary>
public sealed class ClanJoin
{
    public string ClanName { get; set; } = "";
    public string Nickname { get; set; } = "";
    public long CreatedTime { get; set; }
}

public sealed class ClanDungeonClanRecord
{
    public int Rank { get; set; }
    public int ClanMarkIndex { get; set; }
    public string ClanMaster { get; set; } = "";
    public string ClanName { get; set; } = "";
    public int Point { get; set; }
}

/// <summary>One player in the clan dungeon's ranking; the template is the stage reached.</summary>
public sealed class ClanDungeonUserRecord
{
    public int Rank { get; set; }
    public int TemplateId { get; set; }
    public string Nickname { get; set; } = "";
    public string ClanName { get; set; } = "";
    public int ClanMarkIndex { get; set; }
    public int Point { get; set; }
}

public sealed class ClanDungeonUserInfo
{
    public string Nickname { get; set; } = "";
    public string ClanName { get; set; } = "";
    public int TemplateId { get; set; }

    // Spelled as all peers spell it.
    public bool Complated { get; set; }
}
