/*
 * Takes a player out of their clan, and in the leader's case ends the clan itself. A leader can't
 * withdraw: they pass on their place first, or delete the clan once they are alone in it.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Chats;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Clans;

internal sealed class LeaveClanHandler(ClanStore clans, ClanRegister register, ClanDungeon dungeon, PlayerStore players, ChatStore chats) :
    IHandler<WithdrawClan, WithdrawClanResponse>,
    IHandler<DeleteClan, DeleteClanResponse>
{
    public WithdrawClanResponse Handle(Player player, WithdrawClan request)
    {
        if (player.ClanClass is not (ClanClass.Member or ClanClass.Elder))
            return new() { FailReason = FailReasons.NotAllowed };

        ClanRegister.Leave(player);
        return new() { Ok = true };
    }

    public DeleteClanResponse Handle(Player player, DeleteClan request)
    {
        if (player.ClanClass != ClanClass.Leader || player.ClanName != request.ClanName || register.Of(player) is not { } clan)
            return new() { FailReason = FailReasons.NotAllowed };
        // The count includes the leader, so 1 means that nobody else is left.
        if (players.CountByClan(clan.Name) > 1)
            return new() { FailReason = FailReasons.ClanHasMembers };

        clans.Remove(clan);
        dungeon.Forget(clan, player);
        // Rooms go by clan name, so a later clan of the same name would otherwise find the old
        // lines.
        chats.Clear(ChatRooms.OfClan(clan.Name));
        ClanRegister.Leave(player);
        return new() { Ok = true };
    }
}
