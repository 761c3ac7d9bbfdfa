using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class ChangeNicknameHandler(NewPlayers newPlayers) : IHandler<ChangeNickname, ChangeNicknameResponse>
{
    public ChangeNicknameResponse Handle(Player player, ChangeNickname request)
    {
        var price = player.NicknameChanged ? Consts.ChangeNicknameGem : 0;
        var result = newPlayers.CheckNickname(request.NicknameToChange, player.AccountName);
        if (result == ChangeNicknameResult.Success && player.Resources.Cash < price)
            result = ChangeNicknameResult.NoGem;
        if (result != ChangeNicknameResult.Success)
            return new() { Result = result, FailReason = result.ToString() };

        player.Nickname = request.NicknameToChange;
        player.NicknameChanged = true;
        player.Resources.Cash -= price;
        return new() { Ok = true, Result = result, UpdatedNickname = player.Nickname, UpdatedCash = player.Resources.Cash };
    }
}
