using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Clans;

/// <summary>Who belongs to which clan, and what others may see of it. Whoever calls has checked the rights.</summary>
internal sealed class ClanRegister(ClanStore clans, PlayerStore players, TimeProvider clock)
{
    public Clan? Of(Player player) => player.ClanName.Length > 0 ? clans.Find(player.ClanName) : null;

    /// <summary>The leader first, then by grade and by what they have done for the clan.</summary>
    public List<Player> MembersOf(Clan clan) =>
        [.. players.FindByClan(clan.Name).OrderByDescending(member => member.ClanClass).ThenByDescending(member => member.ClanTotalPoint)];

    public bool HasRoom(Clan clan) => players.CountByClan(clan.Name) < RestrictionsOf(clan).MaxMember;

    public static ClanTemplate RestrictionsOf(Clan clan) => ClanLevelCalculator.Instance.GetClanRestrictionByExp(clan.Exp);

    /// <summary>Their other applications are settled by this. The player is not saved.</summary>
    public void Join(Clan clan, Player player, ClanClass grade)
    {
        foreach (var other in ApplicationsOf(player))
        {
            // The same record as the caller's, which may be saved later.
            var applied = other.Name == clan.Name ? clan : other;
            applied.Applications.RemoveAll(application => application.AccountName == player.AccountName);
            clans.Save(applied);
        }

        (player.ClanName, player.ClanClass, player.ClanChangedTime) = (clan.Name, grade, clock.GetUtcNow().UtcTicks);
        player.ReadClanChatId = 0;
    }

    public static void Leave(Player player) => (player.ClanName, player.ClanClass) = ("", ClanClass.Max);

    public List<Clan> ApplicationsOf(Player player) => clans.FindByApplicant(player.AccountName);

    /// <summary>What a member earns makes the clan grow, too.</summary>
    public void GivePoints(Player player, int points, Rewards given)
    {
        player.ClanPoint += points;
        player.ClanTotalPoint += points;
        given.ClanPoint += points;
        if (Of(player) is { } clan)
        {
            clan.Exp += points;
            clans.Save(clan);
        }
    }

    public ClanData Show(Clan clan) => Show(clan, MembersOf(clan));

    public static ClanData Show(Clan clan, IReadOnlyCollection<Player> members) => new()
    {
        Name = clan.Name,
        MarkIndex = clan.MarkIndex,
        NameColor = clan.NameColor,
        Introduction = clan.Introduction,
        CreatedRegion = clan.Region,
        Exp = clan.Exp,
        AutoJoin = clan.AutoJoin,
        RecentMemberLoginTime = members.Count > 0 ? members.Max(member => member.LastLogin) : 0,
        MemberIsFull = members.Count >= RestrictionsOf(clan).MaxMember,
        CreatedTime = clan.CreatedTime,
    };

    /// <summary>Also for players without a clan: the client reads the record whether there is one or not.</summary>
    public static ClanMemberInfo Show(Player player) => new()
    {
        Nickname = player.Nickname,
        ClanName = player.ClanName,
        Class = player.ClanClass,
        ClanPoint = player.ClanPoint,
        ClanTotalPoint = player.ClanTotalPoint,
        ClanChangedTime = player.ClanChangedTime,
        TrophyPoint = player.Resources.TrophyPoint,
        HighestTrophyPoint = player.Resources.HighestTrophyPoint,
        AccountLevel = AccountLevelHelper.Instance.GetAccountLevel(player.Heroes),
        TournamentBestRank = player.Tournament.BestRank,
        HighestPveRecord = player.Resources.HighestPveRecord,
        LatestLoginTime = player.LastLogin,
    };
}
