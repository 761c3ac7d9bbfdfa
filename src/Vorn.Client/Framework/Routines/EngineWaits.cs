using Vorn.Engine;

namespace Vorn.Client.Framework;

/// <summary>Work of the engine that takes several frames.</summary>
public interface IAsyncOperation
{
    bool IsDone { get; }
}

/// <summary>Something that the engine lets pass. The wait begins when it is handed to a routine.</summary>
public abstract class EngineWait
{
    public static EngineWait EndOfFrame { get; } = new FrameEnd();

    public static EngineWait Seconds(float seconds) => new Span(seconds);

    /// <summary>Calls back once, when it is over.</summary>
    internal abstract void Begin(Action done);

    private sealed class FrameEnd : EngineWait
    {
        internal override void Begin(Action done) => Game.Current.AtEndOfFrame(done);
    }

    private sealed class Span(float seconds) : EngineWait
    {
        internal override void Begin(Action done) => JinterCoroutineTime.StartCoroutine(seconds, _ => done(), true);
    }
}

/// <summary>A file or an answer on its way through the network.</summary>
public sealed class WebDownload : IDisposable
{
    private static readonly HttpClient Client = new() { Timeout = TimeSpan.FromSeconds(20) };

    private readonly CancellationTokenSource cancellation = new();
    private readonly Task<byte[]> task;

    public WebDownload(string url, HttpContent? content = null, IReadOnlyDictionary<string, string>? headers = null)
    {
        Url = url;
        task = LoadAsync(url, content, headers, cancellation.Token);
    }

    public string Url { get; }

    public bool IsDone => task.IsCompleted;

    /// <summary>Null when it went well.</summary>
    public string? Error => task.IsCompletedSuccessfully ? null : task.IsCompleted ? task.Exception?.InnerException?.Message ?? "cancelled" : null;

    /// <summary>Empty until it is there.</summary>
    public byte[] Bytes => task.IsCompletedSuccessfully ? task.Result : [];

    private static async Task<byte[]> LoadAsync(string url, HttpContent? content, IReadOnlyDictionary<string, string>? headers, CancellationToken cancellation)
    {
        using var request = new HttpRequestMessage(content is null ? HttpMethod.Get : HttpMethod.Post, url) { Content = content };
        foreach (var (name, value) in headers ?? new Dictionary<string, string>())
        {
            if (!request.Headers.TryAddWithoutValidation(name, value))
                content?.Headers.TryAddWithoutValidation(name, value);
        }

        using var response = await Client.SendAsync(request, cancellation).ConfigureAwait(false);
        response.EnsureSuccessStatusCode();
        return await response.Content.ReadAsByteArrayAsync(cancellation).ConfigureAwait(false);
    }

    public void Dispose()
    {
        cancellation.Cancel();
        _ = task.Exception; // nobody asks for the result any more
    }
}
