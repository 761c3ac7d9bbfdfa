/*
 * Lets elders and leaders exile members, and leaders alone change grades or pass on their own
 * place. Each handler finds its target with FindOther, changes that player and saves them. When
 * the first check fails, WhyNot looks again to tell a member who is gone from a lack of rights.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Clans;

/// <summary>What members may do to each other, by their grades.</summary>
internal sealed class MembersHandler(ClanRegister register, PlayerStore players) :
    IHandler<ExileClanMember, ExileClanMemberResponse>,
    IHandler<ChangeClanClass, ChangeClanClassResponse>,
    IHandler<ChangeClanMaster, ChangeClanMasterResponse>
{
    public ExileClanMemberResponse Handle(Player player, ExileClanMember request)
    {
        // Plain members alone can be exiled, so elders can't exile each other, and a leader has to
        // lower an elder's grade first.
        if (player.ClanClass is not (ClanClass.Elder or ClanClass.Leader) || FindOther(player, request.ExileNickname) is not { ClanClass: ClanClass.Member } member)
            return new() { FailReason = WhyNot(player, request.ExileNickname) };

        ClanRegister.Leave(member);
        // The exiled player's client may still show the clan, and the flag makes the global chat
        // poll ask it to log in again.
        member.NeedsLogin = true;
        players.Save(member);
        return new() { Ok = true };
    }

    public ChangeClanClassResponse Handle(Player player, ChangeClanClass request)
    {
        // Leader can't be given here. That goes through ChangeClanMaster, which takes the grade
        // from the old leader in the same step. Asking for the grade the member already has is
        // refused.
        if (player.ClanClass != ClanClass.Leader || request.ClassToChange is not (ClanClass.Member or ClanClass.Elder)
            || FindOther(player, request.MemberToChangeClass) is not { } member || member.ClanClass == request.ClassToChange)
        {
            return new() { FailReason = WhyNot(player, request.MemberToChangeClass) };
        }

        var clan = register.Of(player)!;
        // Only a promotion is counted. The member isn't an elder yet, so with 2 allowed and 2
        // present a third is turned away.
        if (request.ClassToChange == ClanClass.Elder
            && register.MembersOf(clan).Count(known => known.ClanClass == ClanClass.Elder) >= ClanRegister.RestrictionsOf(clan).MaxElder)
        {
            return new() { FailReason = FailReasons.TooManyElders };
        }

        member.ClanClass = request.ClassToChange;
        players.Save(member);
        return new() { Ok = true };
    }

    /// <summary>The two change places.</summary>
    public ChangeClanMasterResponse Handle(Player player, ChangeClanMaster request)
    {
        if (player.ClanClass != ClanClass.Leader || FindOther(player, request.MemberToBeMaster) is not { } member)
            return new() { FailReason = WhyNot(player, request.MemberToBeMaster) };

        // The member's old grade must be read before the next line overwrites it. If an elder
        // takes over, the old leader becomes an elder and the number of elders stays the same.
        player.ClanClass = member.ClanClass;
        member.ClanClass = ClanClass.Leader;
        players.Save(member);
        return new() { Ok = true };
    }

    /// <summary>Somebody may have left since the player's list was made, and that is no question of rights.</summary>
    private string WhyNot(Player player, string nickname) =>
        player.ClanClass is ClanClass.Elder or ClanClass.Leader && FindOther(player, nickname) is null ? FailReasons.NoMember : FailReasons.NotAllowed;

    /// <summary>
    /// Null for an unknown name, for somebody outside the clan and for the player themselves, so
    /// nobody can exile or regrade themselves.
    /// </summary>
    private Player? FindOther(Player player, string nickname) =>
        players.FindByNickname(nickname) is { } member && member.ClanName == player.ClanName && member.AccountName != player.AccountName ? member : null;
}
