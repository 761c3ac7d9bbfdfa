/*
 * Answers the mailbox requests: list, open one, open several, delete one. Opening goes through
 * Mailbox.TryOpen, whose reason decides whether the rewards are passed on, while deleting works on
 * the player's mails directly.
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

/// <summary>
/// The rewards go out only on Success. Any other result is answered as Expired, with the exact
/// reason in FailReasonCode.
/// </summary>
internal sealed class ReceivePostHandler(Mailbox mailbox) : IHandler<ReceivePost, ReceivePostResponse>
{
    public ReceivePostResponse Handle(Player player, ReceivePost request)
    {
        var reason = mailbox.TryOpen(player, request.PostId, out var kind, out var given);
        return reason == ReceivePostFailReason.Success
            ? new() { Ok = true, PostType = kind, Rewards = given }
            : new() { FailReason = FailReasons.Expired, FailReasonCode = reason };
    }
}

/// <summary>Takes what is still there: another device may have taken the rest.</summary>
internal sealed class ReceivePostsHandler(Mailbox mailbox) : IHandler<ReceivePosts, ReceivePostsResponse>
{
    public ReceivePostsResponse Handle(Player player, ReceivePosts request)
    {
        var answer = new ReceivePostsResponse { Ok = true };
        // Each mail succeeds or fails by itself: if one of three can't be opened, the answer is
        // still Ok and holds the rewards of the other two.
        foreach (var id in request.PostIds)
        {
            if (mailbox.TryOpen(player, id, out _, out var given) == ReceivePostFailReason.Success)
                answer.Rewards.Add(given);
        }

        return answer;
    }
}

internal sealed class DeletePostHandler(Mailbox mailbox) : IHandler<DeletePost, PostListResponse>
{
    public PostListResponse Handle(Player player, DeletePost request)
    {
        // The mail goes whether or not it has been opened; nothing here looks at its rewards.
        player.Mails.RemoveAll(mail => mail.Id == request.PostId);
        return new() { Ok = true, PostDatas = mailbox.List(player) };
    }
}
