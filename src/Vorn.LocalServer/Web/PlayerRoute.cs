using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Web;

internal sealed class PlayerRoute<TRequest, TResponse>(IHandler<TRequest, TResponse> handler, PlayerStore players) : Route(typeof(TRequest))
    where TRequest : ICommonRequest<TResponse>
    where TResponse : ICommonResponse, new()
{
    private static readonly Version OwnVersion = new(typeof(Route).Assembly.GetName().Version!.ToString(3));

    public override object Answer(object request) => players.Transact(() =>
    {
        var typed = (TRequest)request;
        if (IsTooOld(typed.AppVersion))
            return new TResponse { FailReason = Consts.NeedToUpdateClient };
        if (typed.AuthInfo is not { } auth || players.Find(auth.AccountName) is not { } player || !player.HasPassword(auth.Password))
        {
            Log.Warn($"{typeof(TRequest).Name} with a wrong account or password");
            return new TResponse { FailReason = FailReasons.InvalidAccount };
        }

        if (handler is IForAdministrators && player.AdminLevel == AccountAdminLevel.Normal)
            return new TResponse { FailReason = FailReasons.NotAllowed };

        var response = handler.Handle(player, typed);
        if (response.Ok)
            players.Save(player);
        return response;
    });

    // Client and servers are built together, so the server's own version is the one that fits. A few requests carry none.
    private static bool IsTooOld(AppVersion? client) =>
        client is not null && new Version(client.Big, client.Middle, client.Small) < OwnVersion;
}
