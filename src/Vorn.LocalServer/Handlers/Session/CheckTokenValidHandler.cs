using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Session;

/// <summary>Only asks: the token stays good for the match server.</summary>
internal sealed class CheckTokenValidHandler : IHandler<CheckTokenValid, CheckTokenValidResponse>
{
    public CheckTokenValidResponse Handle(Player player, CheckTokenValid request) =>
        player.MatchToken?.Matches(request.MatchServerToken) == true ? new() { Ok = true } : new() { FailReason = FailReasons.Expired };
}
