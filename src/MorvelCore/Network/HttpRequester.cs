using System.Diagnostics;
using System.Net;
using System.Net.Http.Json;
using System.Text;
using System.Text.Json;
using MorvelUtils.Log;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Network;

/// <summary>The one HTTP client of the process. A failed exchange is an answer that did not come, never an exception.</summary>
public static class HttpRequester
{
    /// <summary>Carries what names an exchange, so that a server can tell a repeated request from a second one.</summary>
    public const string KeyHeader = "Idempotency-Key";

    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        AllowAutoRedirect = false, // the requests carry passwords: they go where they were sent and nowhere else
        Proxy = new ProxyForOthers(HttpClient.DefaultProxy),
    })
    {
        Timeout = TimeSpan.FromSeconds(20), // the player waits behind a loading screen
    };

    private static readonly TimeSpan RetryInterval = TimeSpan.FromMilliseconds(100);

    /// <summary>Posts the record and reads the answer, whatever its status is. Null when none came.</summary>
    public static Task<TResponse?> PostByJson<TResponse>(string url, object record) where TResponse : class =>
        PostByJson<TResponse>(() => url, record, TimeSpan.Zero);

    /// <param name="findUrl">Asked at each attempt: a server that is gone may come back elsewhere.</param>
    /// <param name="patience">How long to go on when the connection fails. The server has to know repeated requests by their key.</param>
    /// <param name="onAnswered">Told the status of an answer, before the answer is read.</param>
    /// <inheritdoc cref="PostByJson{TResponse}(string, object)"/>
    public static async Task<TResponse?> PostByJson<TResponse>(
        Func<string> findUrl, object record, TimeSpan patience, Action<HttpStatusCode>? onAnswered = null) where TResponse : class
    {
        var started = Stopwatch.GetTimestamp();
        var key = patience > TimeSpan.Zero ? Guid.NewGuid().ToString("N") : null;
        return await Guard(async () =>
        {
            while (true)
            {
                try
                {
                    using var content = JsonContent.Create(record, record.GetType(), options: WireJson.Messages);
                    if (key is not null)
                        content.Headers.Add(KeyHeader, key);
                    var body = await Exchange(HttpMethod.Post, new Uri(findUrl()), content, onAnswered).ConfigureAwait(false);
                    return body.Length == 0 ? null : JsonSerializer.Deserialize<TResponse>(body, WireJson.Answers);
                }
                catch (HttpRequestException broken) when (broken.StatusCode is null && Stopwatch.GetElapsedTime(started) < patience)
                {
                    await PoolTask.Delay(RetryInterval).ConfigureAwait(false);
                }
            }
        }).ConfigureAwait(false);
    }

    /// <summary>The answer as text; empty when none came. Always asks at the usual port of http or https.</summary>
    public static async Task<string> Get(string url, IEnumerable<KeyValuePair<string, string>> parameters)
    {
        using var query = new FormUrlEncodedContent(parameters);
        var text = await query.ReadAsStringAsync().ConfigureAwait(false);
        return await Guard<string>(async () =>
        {
            var address = new UriBuilder(url) { Port = -1, Query = text }.Uri;
            return Encoding.UTF8.GetString(await Exchange(HttpMethod.Get, address, null).ConfigureAwait(false));
        }).ConfigureAwait(false) ?? "";
    }

    private static async Task<byte[]> Exchange(HttpMethod method, Uri address, HttpContent? content, Action<HttpStatusCode>? onAnswered = null)
    {
        if (address.Scheme != Uri.UriSchemeHttps && !address.IsLoopback)
            throw new HttpRequestException($"{address.Host} must be reached by https"); // only this machine is spoken to without encryption

        using var request = new HttpRequestMessage(method, address) { Content = content };
        using var response = await Client.SendAsync(request).ConfigureAwait(false);
        onAnswered?.Invoke(response.StatusCode);
        return await response.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
    }

    private static async Task<T?> Guard<T>(Func<Task<T?>> exchange) where T : class
    {
        try
        {
            return await exchange().ConfigureAwait(false);
        }
        catch (Exception exception) when (exception is HttpRequestException or OperationCanceledException or JsonException or UriFormatException)
        {
            Log.Error($"Exception occurred : {exception.Message}:");
            if (exception.InnerException is { } inner)
                Log.Error("InnerException : " + inner.Message);
            return null;
        }
    }

    /// <summary>A proxy cannot reach the servers of this machine.</summary>
    private sealed class ProxyForOthers(IWebProxy proxy) : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => proxy.Credentials;
            set => proxy.Credentials = value;
        }

        public Uri? GetProxy(Uri destination) => proxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || proxy.IsBypassed(host);
    }
}
