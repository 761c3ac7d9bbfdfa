/*
 * Lists a clan's open applications and accepts or declines them. Every request must pass MayDecide
 * and find the decider's own clan through ClanRegister, so an elder or leader can't act on another
 * clan's list. Accepting and declining then go through FindApplicant, which demands an application
 * to this very clan. Accepting saves the applicant, declining saves the clan.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Clans;

/// <summary>Those who want to join, for the elders and the leader to decide.</summary>
internal sealed class ApplicantsHandler(ClanStore clans, ClanRegister register, PlayerStore players) :
    IHandler<LoadClanJoins, LoadClanJoinsResponse>,
    IHandler<AcceptClanJoin, AcceptClanJoinResponse>,
    IHandler<DeclineClanJoin, DeclineClanJoinResponse>
{
    public LoadClanJoinsResponse Handle(Player player, LoadClanJoins request)
    {
        if (!MayDecide(player) || player.ClanName != request.ClanName || register.Of(player) is not { } clan)
            return new() { FailReason = FailReasons.NotAllowed };

        // Applications hold account names, so one whose account is no longer found drops out of
        // the list and doesn't break it.
        return new()
        {
            Ok = true,
            ClanJoins = [.. clan.Applications
                .Select(application => (Applicant: players.Find(application.AccountName), Application: application))
                .Where(entry => entry.Applicant is not null)
                .Select(entry => (ClanRegister.Show(entry.Applicant!), JoinClanHandler.Show(clan, entry.Application, entry.Applicant!)))],
        };
    }

    public AcceptClanJoinResponse Handle(Player player, AcceptClanJoin request)
    {
        if (!MayDecide(player) || register.Of(player) is not { } clan)
            return new() { FailReason = FailReasons.NotAllowed };
        if (FindApplicant(clan, request.JoinNickname) is not { } applicant)
            return new() { FailReason = FailReasons.NoApplicant };
        // The clan may have filled up since the list was loaded. The application is left in place
        // then.
        if (!register.HasRoom(clan))
            return new() { FailReason = FailReasons.ClanIsFull };

        register.Join(clan, applicant, ClanClass.Member);
        // The applicant's client may be running and know nothing of the clan yet. The flag makes
        // the global chat poll ask it to log in again.
        applicant.NeedsLogin = true;
        players.Save(applicant);
        return new() { Ok = true, AcceptedClanMemberInfo = ClanRegister.Show(applicant) };
    }

    public DeclineClanJoinResponse Handle(Player player, DeclineClanJoin request)
    {
        if (!MayDecide(player) || register.Of(player) is not { } clan)
            return new() { FailReason = FailReasons.NotAllowed };
        if (FindApplicant(clan, request.JoinNickname) is not { } applicant)
            return new() { FailReason = FailReasons.NoApplicant };

        // Matched by account name, which is what applications are kept under, while the request
        // brings a nickname.
        clan.Applications.RemoveAll(application => application.AccountName == applicant.AccountName);
        clans.Save(clan);
        return new() { Ok = true };
    }

    private static bool MayDecide(Player player) => player.ClanClass is ClanClass.Elder or ClanClass.Leader;

    /// <summary>
    /// Null for an unknown nickname as well as for a player who hasn't applied here, so callers
    /// answer NoApplicant to both.
    /// </summary>
    private Player? FindApplicant(Clan clan, string nickname) =>
        players.FindByNickname(nickname) is { } applicant && clan.Applications.Exists(known => known.AccountName == applicant.AccountName) ? applicant : null;
}
