/*
 * Answers with the player's mails just as Mailbox.List gives them, without a way to fail.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Mail;

internal sealed class PostListHandler(Mailbox mailbox) : IHandler<PostList, PostListResponse>
{
    public PostListResponse Handle(Player player, PostList request) => new() { Ok = true, PostDatas = mailbox.List(player) };
}
