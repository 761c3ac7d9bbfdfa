using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Web;

/// <summary>For what this server does not do: it says so, or answers with nothing in it.</summary>
internal sealed class NeutralHandler<TRequest, TResponse>(bool ok) : IHandler<TRequest, TResponse>
    where TRequest : ICommonRequest<TResponse>
    where TResponse : ICommonResponse, new()
{
    public TResponse Handle(Player player, TRequest request) => new() { Ok = ok, FailReason = ok ? null : FailReasons.NotAvailable };
}
