/*
 * Checks what HttpRequester makes of good, odd and failed answers, and that it refuses unencrypted
 * requests to other machines. Post runs one exchange against a listener on the loopback address,
 * where plain http is accepted, while Answer plays the server and sends a prepared response.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace MorvelCore.Tests.Network;

public sealed class HttpRequesterTests
{
    [Theory]
    [InlineData("500 Oops", "<html>", "Exception occurred : ")]
    [InlineData("404 Not Found", "", null)]
    [InlineData("200 OK", "null", null)]
    public async System.Threading.Tasks.Task An_answer_that_is_no_record_is_none(string status, string body, string? line)
    {
        using var log = LogCapture.Start();

        Assert.Null(await Post<PostListResponse>(status, body));

        // With a null line the slice would throw, but it runs only if something was logged. That
        // makes the null cases fail on any log line.
        Assert.Equal(line, log.Lines.Select(written => written.Line[..line!.Length]).FirstOrDefault());
    }

    /// <summary>
    /// A null counts as left out where the member has an initial value, so PostDatas becomes empty
    /// and UserData an object. ClanData stays null, and 99 is kept as a GameMode.
    /// </summary>
    [Fact]
    public async System.Threading.Tasks.Task What_an_answer_leaves_out_keeps_its_initial_value()
    {
        var answer = await Post<LoginResponse>("200 OK", """{"Ok":true,"UserData":null,"PostDatas":null,"DungeonOfToday":99,"New":{},"ClanData":null}""");

        Assert.True(answer!.Ok);
        Assert.Equal((GameMode)99, answer.DungeonOfToday);
        Assert.Empty(answer.PostDatas);
        Assert.Empty(answer.StageStars);
        Assert.NotNull(answer.UserData);
        Assert.Null(answer.ClanData);
    }

    /// <summary>
    /// The refusal shows in the results, null from PostByJson and an empty string from Get, and in
    /// one log line for each call.
    /// </summary>
    [Fact]
    public async System.Threading.Tasks.Task Nothing_leaves_this_machine_without_encryption()
    {
        using var log = LogCapture.Start();

        Assert.Null(await HttpRequester.PostByJson<PostListResponse>("http://192.0.2.1:20000/PostList", new PostList()));
        Assert.Equal("", await HttpRequester.Get("http://192.0.2.1/notices", new Dictionary<string, string> { ["token"] = "secret" }));

        Assert.Equal(2, log.Lines.Count(line => line.Line.Contains("192.0.2.1 must be reached by https")));
    }

    private static async Task<T?> Post<T>(string status, string body) where T : class
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        // Content-Length counts characters, which equals the bytes as long as the bodies are
        // ASCII.
        var server = Answer(listener, $"HTTP/1.1 {status}\r\nConnection: close\r\nContent-Length: {body.Length}\r\n\r\n{body}");
        var answer = await HttpRequester.PostByJson<T>($"http://{listener.LocalEndpoint}/PostList", new PostList());
        // Brings an exception from the server side into the test.
        await server;
        return answer;
    }

    private static async System.Threading.Tasks.Task Answer(TcpListener listener, string response)
    {
        using var client = await listener.AcceptTcpClientAsync();
        var stream = client.GetStream();
        var request = "";
        var buffer = new byte[4096];
        // A request may come in several reads. It ends with the brace of its JSON or, if sent in
        // chunks, with the empty last chunk.
        while (!request.EndsWith('}') && !request.EndsWith("0\r\n\r\n", StringComparison.Ordinal))
            request += Encoding.UTF8.GetString(buffer, 0, await stream.ReadAsync(buffer));
        await stream.WriteAsync(Encoding.UTF8.GetBytes(response));
    }
}
