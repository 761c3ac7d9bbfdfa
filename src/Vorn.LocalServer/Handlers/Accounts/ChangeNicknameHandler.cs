/*
 * Gives a player another nickname, free the first time and for Consts.ChangeNicknameGem after
 * that. Handle settles one result from the name, any waiting or known game and the player's Cash,
 * and changes the player only on Success.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Match;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class ChangeNicknameHandler(NewPlayers newPlayers, GameRegistry games, MatchServer match) : IHandler<ChangeNickname, ChangeNicknameResponse>
{
    public ChangeNicknameResponse Handle(Player player, ChangeNickname request)
    {
        var price = player.NicknameChanged ? Consts.ChangeNicknameGem : 0;
        var result = request.NicknameToChange == player.Nickname
            ? ChangeNicknameResult.DuplicatedNickname
            : newPlayers.CheckNickname(request.NicknameToChange, player.AccountName);
        // Games are looked up by nickname, so a player known to one keeps the name. This comes
        // before the price: whoever is both waiting and short of Cash gets InvalidRequest, not
        // NoGem.
        if (result == ChangeNicknameResult.Success && (match.IsWaiting(player) || games.IsKnown(player.Nickname)))
            result = ChangeNicknameResult.InvalidRequest; // the client says "later" to it
        else if (result == ChangeNicknameResult.Success && player.Resources.Cash < price)
            result = ChangeNicknameResult.NoGem;
        if (result != ChangeNicknameResult.Success)
            return new() { Result = result, FailReason = result.ToString() };

        player.Rename(request.NicknameToChange);
        // Makes each later change cost; the price of this one is already fixed above.
        player.NicknameChanged = true;
        player.Resources.Cash -= price;
        return new() { Ok = true, Result = result, UpdatedNickname = player.Nickname, UpdatedCash = player.Resources.Cash };
    }
}
