using System.Text.Json.Serialization;

namespace Protocol.GameWebAndClient;

/// <summary>
/// Anything that travels to or from the web server. Its text form is only its name: the records carry passwords and
/// tokens, and a text form soon ends up in a log.
/// </summary>
public abstract record WebRecord
{
    public sealed override string ToString() => GetType().Name;
}

/// <summary>
/// A request of the web API. Its type name is its path on the server, and <typeparamref name="TResponse"/> is the answer.
/// </summary>
public interface IWebRequest<out TResponse>;

/// <summary>What almost every request begins with. It is filled in when the request is sent.</summary>
public interface ICommonRequest
{
    AuthInfo? AuthInfo { get; set; }
    AppVersion? AppVersion { get; set; }
}

public interface ICommonRequest<out TResponse> : ICommonRequest, IWebRequest<TResponse>
    where TResponse : ICommonResponse;

/// <summary><see cref="FailReason"/> says why the server did not do what was asked.</summary>
public interface ICommonResponse
{
    bool Ok { get; set; }
    string? FailReason { get; set; }
}

public abstract record CommonRequest<TResponse> : WebRecord, ICommonRequest<TResponse>
    where TResponse : ICommonResponse
{
    [JsonPropertyOrder(-2)]
    public AuthInfo? AuthInfo { get; set; }

    [JsonPropertyOrder(-1)]
    public AppVersion? AppVersion { get; set; }
}

public abstract record CommonResponse : WebRecord, ICommonResponse
{
    [JsonPropertyOrder(-2)]
    public bool Ok { get; set; }

    [JsonPropertyOrder(-1)]
    public string? FailReason { get; set; }
}
