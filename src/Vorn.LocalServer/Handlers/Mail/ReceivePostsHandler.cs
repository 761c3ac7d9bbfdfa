/*
 * Opens the requested mails one after the other and gathers their rewards, one entry for each mail
 * that could be opened.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Mail;

/// <summary>Takes what is still there: another device may have taken the rest.</summary>
internal sealed class ReceivePostsHandler(Mailbox mailbox) : IHandler<ReceivePosts, ReceivePostsResponse>
{
    public ReceivePostsResponse Handle(Player player, ReceivePosts request)
    {
        var answer = new ReceivePostsResponse { Ok = true };
        foreach (var id in request.PostIds)
        {
            // A failed mail is left out without a word, so the client can't match rewards to ids
            // by position.
            if (mailbox.TryOpen(player, id, out _, out var given) == ReceivePostFailReason.Success)
                answer.Rewards.Add(given);
        }

        return answer;
    }
}
