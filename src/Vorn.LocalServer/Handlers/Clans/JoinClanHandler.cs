/*
 * Brings a player without a clan into one, by an application that its elders or leader decide on,
 * or at once where the clan allows it. Applications are kept on the clan under the applicant's
 * account name and saved with it. Joining at once goes through ClanRegister.Join and then
 * ClanDungeon.AddEntries.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Clans;

/// <summary>The ways into a clan for whoever stands outside: by asking, or at once.</summary>
internal sealed class JoinClanHandler(ClanStore clans, ClanRegister register, ClanDungeon dungeon, TimeProvider clock) :
    IHandler<CreateClanJoin, CreateClanJoinResponse>,
    IHandler<AutoJoinClan, AutoJoinClanResponse>,
    IHandler<LoadMyClanJoins, LoadMyClanJoinsResponse>
{
    public CreateClanJoinResponse Handle(Player player, CreateClanJoin request)
    {
        if (player.ClanName.Length > 0)
            return new() { FailReason = FailReasons.HasClan };
        if (clans.Find(request.ClanName) is not { } clan)
            return new() { FailReason = FailReasons.Unknown };
        // One application per clan. Those to other clans aren't looked at, so several can be open
        // at a time.
        if (clan.Applications.Exists(known => known.AccountName == player.AccountName))
            return new() { FailReason = FailReasons.AlreadyApplied };

        var application = new Clan.Application(player.AccountName, clock.GetUtcNow().UtcTicks);
        clan.Applications.Add(application);
        clans.Save(clan);
        return new() { Ok = true, CreatedClanJoin = Show(clan, application, player) };
    }

    public AutoJoinClanResponse Handle(Player player, AutoJoinClan request)
    {
        if (player.ClanName.Length > 0)
            return new() { FailReason = FailReasons.HasClan };
        if (clans.Find(request.ClanName) is not { } clan)
            return new() { FailReason = FailReasons.Unknown };
        // Read from the clan as it is now, which may differ from what the client last saw.
        if (!clan.AutoJoin)
            return new() { FailReason = FailReasons.NotAllowed, Result = AutoJoinClanResult.ClanChangedToAutoJoin };
        if (!register.HasRoom(clan))
            return new() { FailReason = FailReasons.ClanIsFull, Result = AutoJoinClanResult.ClanMemberIsFull };

        register.Join(clan, player, ClanClass.Member);
        dungeon.AddEntries(player);
        // The player is appended by hand so that the clan data counts the newcomer. This relies on
        // MembersOf not returning them yet, or they would be listed twice.
        return new()
        {
            Ok = true,
            JoinedClanData = ClanRegister.Show(clan, [.. register.MembersOf(clan), player]),
            MyClanMemberInfo = ClanRegister.Show(player),
        };
    }

    /// <summary>
    /// The ! relies on ApplicationsOf returning only clans that hold an application of this player.
    /// Any other would make Show fail on null.
    /// </summary>
    public LoadMyClanJoinsResponse Handle(Player player, LoadMyClanJoins request) => new()
    {
        Ok = true,
        ClanJoins = register.ApplicationsOf(player).ConvertAll(clan => Show(clan, clan.Applications.Find(known => known.AccountName == player.AccountName)!, player)),
    };

    /// <summary>
    /// ApplicantsHandler uses this too, so both sides see an application in the same form. The
    /// nickname is the applicant's present one, as the application is created with just account
    /// name and time.
    /// </summary>
    public static ClanJoin Show(Clan clan, Clan.Application application, Player applicant) =>
        new() { ClanName = clan.Name, Nickname = applicant.Nickname, CreatedTime = application.Time };
}
