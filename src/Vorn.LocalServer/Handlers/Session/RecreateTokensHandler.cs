/*
 * Has the player make three tokens in a single call and answers with them; the chat token goes out
 * as the plain OneTimeToken.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Session;

internal sealed class RecreateTokensHandler : IHandler<RecreateTokens, RecreateTokensResponse>
{
    public RecreateTokensResponse Handle(Player player, RecreateTokens request)
    {
        var (chatToken, matchToken, gameToken) = player.MakeTokens();
        return new() { Ok = true, OneTimeToken = chatToken, MatchServerOneTimeToken = matchToken, GameServerOneTimeToken = gameToken };
    }
}
