/*
 * Lets a clan's leader change its mark, introduction or auto-join setting. The handlers pass the
 * assignment as a delegate to TryChange, which checks the rights, applies it and saves the clan.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Clans;

/// <summary>How the clan presents itself is the leader's business.</summary>
internal sealed class ClanProfileHandler(ClanStore clans, ClanRegister register) :
    IHandler<UpdateClanMarkIndex, UpdateClanMarkIndexResponse>,
    IHandler<UpdateClanInformation, UpdateClanInformationResponse>,
    IHandler<UpdateClanAutoJoin, UpdateClanAutoJoinResponse>
{
    /// <summary>
    /// The range test stands before the &amp;&amp; so that TryChange, which writes, doesn't run for
    /// a bad index.
    /// </summary>
    public UpdateClanMarkIndexResponse Handle(Player player, UpdateClanMarkIndex request) =>
        request.MarkIndex is >= 0 and < Consts.MaxClanIndex && TryChange(player, request.ClanName, clan => clan.MarkIndex = request.MarkIndex)
            ? new() { Ok = true }
            : new() { FailReason = FailReasons.NotAllowed };

    /// <summary>
    /// Length is tested before rights, so too long a text is answered with TooLong even to somebody
    /// who isn't the leader.
    /// </summary>
    public UpdateClanInformationResponse Handle(Player player, UpdateClanInformation request) =>
        request.Introduction.Length > Consts.MaxClanIntroductionLength ? new() { FailReason = FailReasons.TooLong }
        : TryChange(player, request.ClanName, clan => clan.Introduction = request.Introduction) ? new() { Ok = true }
        : new() { FailReason = FailReasons.NotAllowed };

    public UpdateClanAutoJoinResponse Handle(Player player, UpdateClanAutoJoin request) =>
        TryChange(player, request.ClanName, clan => clan.AutoJoin = request.AutoJoin) ? new() { Ok = true } : new() { FailReason = FailReasons.NotAllowed };

    /// <summary>
    /// The requested name must be the leader's present clan, so a request meant for a former clan
    /// can't alter the new one. False means that nothing was changed or saved.
    /// </summary>
    private bool TryChange(Player player, string clanName, Action<Clan> change)
    {
        if (player.ClanClass != ClanClass.Leader || player.ClanName != clanName || register.Of(player) is not { } clan)
            return false;

        change(clan);
        clans.Save(clan);
        return true;
    }
}
