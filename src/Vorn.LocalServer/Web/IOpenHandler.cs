using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Web;

/// <summary>Answers requests that come before there is an account. It saves what it changes itself.</summary>
internal interface IOpenHandler<in TRequest, out TResponse>
    where TRequest : IWebRequest<TResponse>
{
    TResponse Handle(TRequest request);
}
