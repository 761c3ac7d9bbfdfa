using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;
using MorvelCore.Network;
using MorvelUtils.Log;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Web;

/// <summary>
/// The web API and the content files, on this machine only: the passwords in the requests travel unencrypted. The
/// bare HTTP server is used, without the usual host around it, which would take over the signals of the client's
/// process and lengthen its start.
/// </summary>
internal sealed class WebServer : IAsyncDisposable, IHttpApplication<HttpContext>
{
    private const int MaxRequestBytes = 4 << 20;

    private readonly string secret = RandomNumberGenerator.GetHexString(32, lowercase: true);
    private readonly KestrelServer server;
    private readonly ServerAddresses addresses;
    private readonly Router router;
    private readonly Components components;
    private readonly Lazy<ContentFiles> content = new();
    private readonly TaskCompletionSource opened = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public WebServer(Components components, ServerAddresses addresses)
    {
        this.addresses = addresses;
        router = new Router(components);
        this.components = components;
        var options = new KestrelServerOptions { ApplicationServices = components, AddServerHeader = false };
        options.Limits.MaxRequestBodySize = MaxRequestBytes;
        options.Listen(IPAddress.Loopback, 0);
        server = new KestrelServer(
            Options.Create(options),
            new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance),
            NullLoggerFactory.Instance);
    }

    public int Port { get; private set; }

    /// <inheritdoc cref="ContentFiles.LastPageSent"/>
    public long LastPageSent => content.Value.LastPageSent;

    /// <summary>Ends with a slash: names are appended to it.</summary>
    public string Address => $"http://{ServerAddresses.Ip}:{Port}/{secret}/";

    /// <summary>From here on clients can connect; they are answered after <see cref="Open"/>.</summary>
    public async Task ListenAsync()
    {
        await server.StartAsync(this, CancellationToken.None);
        var address = new Uri(server.Features.Get<IServerAddressesFeature>()!.Addresses.First());
        Port = address.Port;
        addresses.Content = address + ContentFiles.Path; // without the secret: browsers show where they are, and so do lists of processes
    }

    public void Open() => opened.SetResult();

    public async ValueTask DisposeAsync()
    {
        await server.StopAsync(new CancellationToken(canceled: true)); // idle connections of the client would keep it waiting
        server.Dispose();
    }

    public HttpContext CreateContext(IFeatureCollection contextFeatures) => new DefaultHttpContext(contextFeatures);

    public async Task ProcessRequestAsync(HttpContext context)
    {
        await opened.Task; // clients that were waiting for the port are here before the rest is ready
        var path = context.Request.Path.Value!.TrimStart('/');
        try
        {
            if (!IPAddress.TryParse(context.Request.Host.Host, out var host) || !IPAddress.IsLoopback(host)) // a web page elsewhere gives itself away by its name
                context.Response.StatusCode = StatusCodes.Status404NotFound;
            else if (HttpMethods.IsPost(context.Request.Method) && path.Split('/') is [var key, var name] && IsSecret(key))
                await AnswerAsync(context, name);
            else if (HttpMethods.IsGet(context.Request.Method) && path.StartsWith(ContentFiles.Path, StringComparison.Ordinal))
                await content.Value.SendAsync(context.Response, path[ContentFiles.Path.Length..], addresses.Content);
            else
                context.Response.StatusCode = StatusCodes.Status404NotFound;
        }
        catch (Exception error) when (error is JsonException or Microsoft.AspNetCore.Http.BadHttpRequestException)
        {
            // The text of such an error can quote the request, and with it a password.
            Log.Warn($"a request that cannot be read was refused ({error.GetType().Name})");
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
        }
        catch (SqliteException error) when (Database.IsOfDisk(error) && !context.Response.HasStarted)
        {
            Log.Error($"nothing can be stored: {error.Message}");
            context.Response.StatusCode = StatusCodes.Status507InsufficientStorage;
        }
        catch (Exception error) when (error is not OperationCanceledException and not IOException) // the client went away
        {
            Log.Error($"request {Uri.EscapeDataString(path[(path.LastIndexOf('/') + 1)..])} failed: {error}");
            if (!context.Response.HasStarted)
                context.Response.StatusCode = StatusCodes.Status500InternalServerError;
        }
    }

    public void DisposeContext(HttpContext context, Exception? exception)
    {
    }

    private bool IsSecret(string key) => CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(secret));

    private async Task AnswerAsync(HttpContext context, string name)
    {
        if (!context.Request.HasJsonContentType()) // browsers ask before they let a page send this
        {
            context.Response.StatusCode = StatusCodes.Status415UnsupportedMediaType;
            return;
        }

        if (router.Find(name) is not { } route)
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }

        var request = await JsonSerializer.DeserializeAsync(context.Request.Body, route.RequestType, WireJson.Requests)
            ?? throw new JsonException("no record");
        if (MissingParts.HasNullElement(request))
            throw new JsonException("nothing where a list has an element");
        var answer = components.Get<GivenAnswers>().Answer(context.Request.Headers[HttpRequester.KeyHeader].ToString(), () =>
        {
            var record = route.Answer(request);
            return JsonSerializer.SerializeToUtf8Bytes(record, record.GetType(), WireJson.Messages);
        });
        context.Response.ContentType = "application/json";
        context.Response.ContentLength = answer.Length;
        await context.Response.Body.WriteAsync(answer);
    }
}
