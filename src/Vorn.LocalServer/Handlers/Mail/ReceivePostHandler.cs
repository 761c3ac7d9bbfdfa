/*
 * Opens one mail through the Mailbox and passes on its kind and rewards, or the reason why it
 * could not be opened.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Mail;

internal sealed class ReceivePostHandler(Mailbox mailbox) : IHandler<ReceivePost, ReceivePostResponse>
{
    public ReceivePostResponse Handle(Player player, ReceivePost request)
    {
        var reason = mailbox.TryOpen(player, request.PostId, out var kind, out var given);
        // A mail that is gone counts as taken, any other failure as expired; FailReasonCode keeps
        // the exact reason.
        return reason == ReceivePostFailReason.Success
            ? new() { Ok = true, PostType = kind, Rewards = given }
            : new() { FailReason = reason == ReceivePostFailReason.NotFound ? FailReasons.AlreadyTaken : FailReasons.Expired, FailReasonCode = reason };
    }
}
