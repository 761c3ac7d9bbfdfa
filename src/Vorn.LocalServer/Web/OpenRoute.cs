/*
 * Gives requests without an account check straight to their handler, which saves its own changes
 * itself.
 */
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Web;

internal sealed class OpenRoute<TRequest, TResponse>(IOpenHandler<TRequest, TResponse> handler) : Route(typeof(TRequest))
    where TRequest : IWebRequest<TResponse>
{
    public override object Answer(object request) => handler.Handle((TRequest)request)!;
}
