using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Web;

internal sealed class OpenRoute<TRequest, TResponse>(IOpenHandler<TRequest, TResponse> handler, PlayerStore players) : Route(typeof(TRequest))
    where TRequest : IWebRequest<TResponse>
{
    public override object Answer(object request) => players.Transact(() => handler.Handle((TRequest)request))!;
}
