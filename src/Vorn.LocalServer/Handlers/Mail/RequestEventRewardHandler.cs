/*
 * Stores the client's language and then has the calendar send its mail.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Mail;

internal sealed class RequestEventRewardHandler(Calendar calendar) : IHandler<RequestEventReward, RequestEventRewardResponse>
{
    public RequestEventRewardResponse Handle(Player player, RequestEventReward request)
    {
        // An unknown language leaves the stored one as it is. This comes first so that the
        // calendar sees the new choice.
        if (request.LanguageType is >= 0 and < LanguageType.Max)
            player.Language = request.LanguageType;
        return new() { Ok = true, EventRewardNotifiers = calendar.SendMail(player) is { } sent ? [sent] : [] };
    }
}
