/*
 * Takes one request of a player from the checks to the saved answer. Refusals come in a fixed
 * order: outdated client, unknown account or wrong password, missing administrator rights. Only
 * then do the visit judge and the handler get the player. The answer alone decides whether the
 * player is saved.
 */
using System.Text.Json;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Periods;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Web;

internal sealed class PlayerRoute<TRequest, TResponse>(IHandler<TRequest, TResponse> handler, PlayerStore players, VisitJudge visits) : Route(typeof(TRequest))
    where TRequest : ICommonRequest<TResponse>
    where TResponse : ICommonResponse, new()
{
    private static readonly Version OwnVersion = typeof(Route).Assembly.GetName().Version!;

    public override object Answer(object request)
    {
        var typed = (TRequest)request;
        // Comes before the password, so an outdated client is told to update whatever its account.
        // Parts count from left to right: against a server 1.4.0, a client 1.3.9 is too old and
        // 1.4.1 passes.
        if (IsTooOld(typed.AppVersion))
            return new TResponse { FailReason = Consts.NeedToUpdateClient };
        if (typed.AuthInfo is not { } auth || players.Find(auth.AccountName) is not { } player || !player.HasPassword(auth.Password))
        {
            Log.Warn($"{typeof(TRequest).Name} with a wrong account or password");
            return new TResponse { FailReason = Consts.InvalidAccount };
        }

        if (handler is IForAdministrators && player.AdminLevel == AccountAdminLevel.Normal)
            return new TResponse { FailReason = FailReasons.In(player.Language, FailReasons.NotAllowed) };

        visits.Judge(player);
        // A refusal leaves the store as it was, and a needed login outweighs the handler's own
        // reason.
        var response = handler.Handle(player, typed);
        if (response.Ok)
            players.Save(player);
        else
            response.FailReason = player.NeedsLogin ? Consts.NeedToRelogin : FailReasons.In(player.Language, response.FailReason);
        return response;
    }

    // Client and servers are built together, so the server's own version is the one that fits. A few requests carry none.
    private static bool IsTooOld(AppVersion? client) => client switch
    {
        null => false,
        { Big: < 0 } or { Middle: < 0 } or { Small: < 0 } => throw new JsonException("no version"),
        _ => (client.Big, client.Middle, client.Small).CompareTo((OwnVersion.Major, OwnVersion.Minor, OwnVersion.Build)) < 0,
    };
}
