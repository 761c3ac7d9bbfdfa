/*
 * Deletes one mail and answers with the list as it is afterwards. An id that matches nothing is no
 * failure, so a repeated request gets the same kind of answer.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Mail;

internal sealed class DeletePostHandler(Mailbox mailbox) : IHandler<DeletePost, PostListResponse>
{
    public PostListResponse Handle(Player player, DeletePost request)
    {
        player.Mails.RemoveAll(mail => mail.Id == request.PostId);
        return new() { Ok = true, PostDatas = mailbox.List(player) };
    }
}
