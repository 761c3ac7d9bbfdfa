using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Web;

/// <summary>For what this server does not do: it says so.</summary>
internal sealed class NeutralHandler<TRequest, TResponse> : IHandler<TRequest, TResponse>
    where TRequest : ICommonRequest<TResponse>
    where TResponse : ICommonResponse, new()
{
    public TResponse Handle(Player player, TRequest request) => new() { FailReason = FailReasons.NotAvailable };
}
