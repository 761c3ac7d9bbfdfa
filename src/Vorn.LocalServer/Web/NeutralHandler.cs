using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Web;

/// <summary>For what this server does not do: it says so, or answers with nothing in it.</summary>
internal sealed class NeutralHandler<TRequest, TResponse>(bool ok) : IHandler<TRequest, TResponse>
    where TRequest : ICommonRequest<TResponse>
    where TResponse : ICommonResponse, new()
{
    public TResponse Handle(Player player, TRequest request)
    {
        if (ok)
            return new TResponse { Ok = true };

        Log.Warn($"Nothing here answers {typeof(TRequest).Name}");
        return new TResponse { FailReason = FailReasons.NotAvailable };
    }
}
