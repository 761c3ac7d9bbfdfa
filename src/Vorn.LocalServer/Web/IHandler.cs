using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Web;

/// <summary>
/// Answers one kind of request of a player whose password has been checked. It checks, then changes: what the player
/// gets wrong is an answer with a reason. The player is saved when the answer is Ok, and only then.
/// </summary>
internal interface IHandler<in TRequest, out TResponse>
    where TRequest : ICommonRequest<TResponse>
    where TResponse : ICommonResponse, new()
{
    TResponse Handle(Player player, TRequest request);
}
