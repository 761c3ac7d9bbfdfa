/*
 * Tests sessions over real loopback connections: connecting, cutting the stream into frames,
 * sending from many threads, and ending. A frame is a 4-byte little-endian length that counts the
 * whole frame, a 2-byte message number and a UTF-8 JSON body. TestServer is usually the other
 * side, reached through Connect for a full Session or ConnectRaw for hand-made bytes. Its results
 * arrive on other threads in blocking collections, from which Take fetches them with a time limit.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;

namespace MorvelCore.Tests.Network;

public sealed class SessionTests
{
    /// <summary>
    /// An upper limit for waiting. A test goes on as soon as its result is there, so a long limit
    /// costs time only on failure.
    /// </summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(90);

    /// <summary>
    /// FreePort has closed its listener again, so the first attempt is refused. The server starts
    /// once that refusal is in the log, which means that the session must come from a later
    /// attempt.
    /// </summary>
    [Fact]
    public void A_connector_waits_for_its_server_to_appear()
    {
        using var log = LogCapture.Start();
        var port = TestServer.FreePort();
        var created = new BlockingCollection<Session>();
        using var connector = new Connector(new SessionCreator(MakeSilentSerializers, created.Add));

        connector.Connect("127.0.0.1", port, 1, 10);
        SpinWait.SpinUntil(() => log.Lines.Any(line => line.Line.Contains("0 ConnectCallback socketError : ConnectionRefused")), Patience);
        using var server = new TestServer(port);

        Assert.True(created.TryTake(out var session, Patience));
        session.Send(new CMProtocol.MakeTeam("Ann", "token", GameMode.PVE, 2));
        Assert.Equal(new CMProtocol.MakeTeam("Ann", "token", GameMode.PVE, 2), Take(server.Received));
        session.Dispose();
    }

    [Fact]
    public void A_disposed_connector_connects_no_more()
    {
        using var log = LogCapture.Start();
        var port = TestServer.FreePort();
        var created = new BlockingCollection<Session>();
        var connector = new Connector(new SessionCreator(MakeSilentSerializers, created.Add));
        connector.Connect("127.0.0.1", port, 1, 10);
        connector.Dispose();

        using var server = new TestServer(port);

        // Nothing signals that a connection will not come, so the test waits 100 milliseconds for
        // one.
        Assert.False(created.TryTake(out _, 100));
    }

    /// <summary>
    /// Cuts three frames at every position, including both ends, where one part is empty. The name
    /// takes three bytes in UTF-8, so some cuts fall inside a character. The second frame has no
    /// body and is the shortest complete one, with 6 bytes.
    /// </summary>
    [Fact]
    public void Frames_arrive_whole_wherever_the_stream_is_cut()
    {
        var frames = Frame(0, """{"Nickname":"앤"}""").Concat(Frame(5, "")).Concat(Frame(4, "{}")).ToArray();
        for (var cut = 0; cut <= frames.Length; cut++)
        {
            var buffer = NetworkBuffer.Allocate(NetworkBuffer.MaxBufferLength);
            var received = new List<string>();
            foreach (var part in new[] { frames[..cut], frames[cut..] })
            {
                buffer.Fill(part);
                // One part can complete several frames or none, so packets are taken until null
                // says that the rest is incomplete. That rest must stay in the buffer for the next
                // part.
                while (PacketDeserializerBase.TakeReceivedPacket(buffer, out var invalid) is { } message)
                {
                    Assert.False(invalid);
                    // The length is already taken off here: Unread starts with the two bytes of
                    // the number, of which the lower one is enough for these small values, and the
                    // body follows at 2.
                    received.Add($"{message.Unread.Span[0]}{Encoding.UTF8.GetString(message.Unread.Span[2..])}");
                }
            }

            Assert.Equal(["""0{"Nickname":"앤"}""", "5", "4{}"], received);
            Assert.Equal(0, buffer.SpaceToRead());
        }
    }

    [Fact]
    public void A_long_frame_across_the_end_of_the_buffer_arrives_whole()
    {
        using var server = new TestServer();
        using var client = server.ConnectRaw();
        var first = new string('a', 65_000);
        var second = new string('b', 65_000);

        // Both frames go out in one call, about 130,000 bytes together, so that the second follows
        // directly on the first. The empty OneTimeToken is needed because a message without it is
        // refused.
        client.Send([.. Frame(1, $$"""{"Nickname":"{{first}}","OneTimeToken":""}"""), .. Frame(1, $$"""{"Nickname":"{{second}}","OneTimeToken":""}""")]);

        Assert.Equal(first, ((CMProtocol.MakeTeam)Take(server.Received)).Nickname);
        Assert.Equal(second, ((CMProtocol.MakeTeam)Take(server.Received)).Nickname);
    }

    /// <summary>
    /// The first four bytes are read as a length, low byte first: 01 00 01 00 is 1 + 65536, four
    /// times ff is -1, and "GET " gives 542,393,671. The frames below have a valid length and fail
    /// later, in reading the JSON, in the check for missing parameters or in the handler.
    /// </summary>
    public static TheoryData<byte[], string> BrokenStreams => new()
    {
        { [0, 0, 0, 0, 1], "Length is invalid! 127.0.0.1" },
        { [0xff, 0xff, 0xff, 0xff, 1], "Length is invalid! 127.0.0.1" },
        { [0x01, 0x00, 0x01, 0x00, 1], "Length is invalid! 127.0.0.1" }, // 65537
        { "GET / HTTP/1.1\r\n\r\n"u8.ToArray(), "Length is invalid! 127.0.0.1" },
        { Frame(0, ""), "Packet SearchGame is null" },
        { Frame(0, "null"), "Packet SearchGame is null" },
        { Frame(0, """{"Nickname":7,"OneTimeToken":"secret"}"""), "Json Deserialization failed! Value : SearchGame" },
        { Frame(0, "\u0001\u0002{{{"), "Json Deserialization failed! Value : SearchGame" },
        { Frame(0, """{"Nickname":"Ann"}"""), "Parameter OneTimeToken of packet SearchGame is null" },
        { Frame(5, "{}"), "broken handler" },
    };

    [Theory]
    [MemberData(nameof(BrokenStreams))]
    public void A_broken_stream_ends_with_a_log_line_and_the_next_client_is_served(byte[] stream, string line)
    {
        using var log = LogCapture.Start();
        using var server = new TestServer();
        using var client = server.ConnectRaw();

        client.Send(stream);

        Assert.Equal(0, client.Receive(new byte[1])); // closed
        // The session's end is awaited before the log is read, so that the expected line has been
        // written by then.
        Take(server.Ended);
        Assert.Contains(log.Lines, written => written.Level >= LogLevel.Warn && written.Line.Contains(line));
        Assert.DoesNotContain(log.Lines, written => written.Line.Contains("secret"));

        // The failure must stay with its own connection. The ping is answered with 8 bytes: 4 for
        // the length, 2 for the number and 2 for the braces.
        using var next = server.ConnectRaw();
        next.Send(Frame(4, "{}"));
        var answer = new byte[8];
        Assert.Equal(8, next.Receive(answer));
        Assert.Equal(Frame((ushort)MCProtocolId.PongOne, "{}"), answer);
    }

    [Fact]
    public void Unknown_messages_and_empty_frames_are_passed_over()
    {
        using var log = LogCapture.Start();
        using var server = new TestServer();
        using var client = server.ConnectRaw();

        // The first frame has length 5, which leaves one byte and so no room for a message number.
        // Number 6 has no handler. The third is delivered although 77 is no named GameMode and one
        // member is unknown.
        client.Send([5, 0, 0, 0, 9, .. Frame(6, "{}"), .. Frame(3, """{"Nickname":"Ann","GameMode":77,"TeamCode":5,"Unknown":[1]}""")]);

        Assert.Equal(new CMProtocol.StartMatchByCurrentTeamMembers("Ann", (GameMode)77, 5), Take(server.Received));
        Assert.Single(log.Lines, written => written.Line.Contains("Invalid protocol 6"));
    }

    [Fact]
    public void What_cannot_be_written_goes_out_as_an_empty_message()
    {
        using var log = LogCapture.Start();
        var message = new JsonMessage();

        // JSON has no NaN, so System.Text.Json throws by default and the body stays empty. The
        // token beside it must not reach the log.
        message.MakeMessageBody(7, new { Token = "secret", Chance = double.NaN });

        Assert.Equal(Frame(7, ""), new JsonMessageSerializer().MakeSendBuffer(message).Unread.ToArray());
        string[] lines = ["Json Serialization failed! Value : ", "Invalid length : 0", "Failed to fill body! 7"];
        Assert.All(log.Lines.Zip(lines, static (written, line) => (written.Line, line)), static pair => Assert.StartsWith(pair.line, pair.Line));
        // Zip stops at the shorter list, so a missing or additional line shows up only in this
        // count.
        Assert.Equal(lines.Length, log.Lines.Count);
        Assert.DoesNotContain("secret", log.Lines.First().Line);
    }

    /// <summary>
    /// Order is promised within a thread, not between threads. TeamCode carries the thread and
    /// DeckIndex its running number, so each thread has its own counter: its first message must
    /// bring 0, the next 1. A lost or doubled message breaks the sequence.
    /// </summary>
    [Fact]
    public void Everything_sent_from_many_threads_arrives_once_and_in_order()
    {
        const int threads = 8, messages = 500;
        using var log = LogCapture.Start();
        using var server = new TestServer();
        using var session = Connect(server);

        Parallel.For(0, threads, thread =>
        {
            for (var i = 0; i < messages; i++)
                session.Send(new CMProtocol.JoinTeam("", "", GameMode.PVP, thread, i));
        });

        var next = new int[threads];
        for (var i = 0; i < threads * messages; i++)
        {
            var message = (CMProtocol.JoinTeam)Take(server.Received);
            Assert.Equal(next[message.TeamCode]++, message.DeckIndex);
        }
    }

    [Fact]
    public void A_message_too_long_for_a_frame_is_refused_and_the_session_goes_on()
    {
        using var log = LogCapture.Start();
        using var server = new TestServer();
        using var session = Connect(server);
        var empty = JsonMessage.MakeJsonMessage(new CMProtocol.MakeTeam("", "", default, 0)).GetLength();
        // Every x adds one byte, so the text is padded to the exact length wanted. With the 4
        // bytes of the frame length, 65531 makes a frame of 65535 bytes, which passes, and 65532
        // makes 65536, which is refused.
        CMProtocol.MakeTeam MessageOf(int length) => new(new string('x', length - empty), "", default, 0);

        Assert.False(session.Send(MessageOf(65532)));
        Assert.False(session.Send(new NetworkBuffer(new byte[65537], 0, 65537)));
        Assert.True(session.Send(MessageOf(65531)));
        Assert.Equal(MessageOf(65531), Take(server.Received));
    }

    [Fact]
    public void What_was_sent_before_the_end_still_arrives()
    {
        using var log = LogCapture.Start();
        using var server = new TestServer();
        var session = Connect(server);

        for (var i = 0; i < 1000; i++)
            session.Send(new CMProtocol.JoinTeam("", "", GameMode.PVP, 0, i));
        // Disposes while messages may still wait in the queue. They have to be sent before the
        // connection closes, and the server must see the end after the last one.
        session.Dispose();

        for (var i = 0; i < 1000; i++)
            Assert.Equal(i, ((CMProtocol.JoinTeam)Take(server.Received)).DeckIndex);
        Take(server.Ended);
    }

    /// <summary>
    /// The client connects but does not read, so the frames pile up until the session gives up and
    /// Send returns false. Few long frames and very many short ones must both lead there.
    /// </summary>
    [Theory]
    [InlineData(60_000, 10_000)]
    [InlineData(0, 3_000_000)] // answers to pings that nobody reads
    public void Whoever_takes_nothing_any_more_loses_the_connection(int length, int most)
    {
        using var log = LogCapture.Start();
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var silent = new TcpClient();
        silent.Connect((IPEndPoint)listener.LocalEndpoint);
        var ended = 0;
        var session = new Session(listener.AcceptSocket(), new JsonMessageSerializer(), new SilentDeserializer());
        session.SetDelegateFunctions(_ => ended++);
        var frame = new JsonMessageSerializer().MakeSendBuffer(JsonMessage.MakeJsonMessage(new CMProtocol.MakeTeam(new string('x', length), "", default, 0)));

        // The system's own buffers take some megabytes first.
        var sent = 0;
        while (sent < most && session.Send(frame.View()))
            sent++;

        // The lower bound is 17 frames, about a megabyte of the long ones, which a slow reader may
        // leave waiting. The upper bound shows that Send refused and the loop did not simply run
        // out.
        Assert.InRange(sent, 1024 * 1024 / 61_000, most - 1);
        Assert.Equal(1, ended);
        Assert.Contains(log.Lines, line => line.Line.Contains("IO Pending is too big!"));
        // A queue is told of when more than 100 frames wait, and then not again before it was empty. How often that happens depends on the machine.
        Assert.InRange(log.Lines.Count(static line => line.Level > LogLevel.Trace), 1, 3 + sent / 50);
    }

    /// <summary>
    /// Each component disposes the session again from within its own Dispose, and one also throws.
    /// Neither may lead to a second round or keep the other component and the end callback from
    /// their turn.
    /// </summary>
    [Fact]
    public void A_session_ends_once_and_takes_its_components_along()
    {
        using var log = LogCapture.Start();
        using var server = new TestServer();
        using var client = server.ConnectRaw();
        var component = new Component();
        var ended = 0;
        var session = new Session(client, new JsonMessageSerializer(), new JsonMessageDeserializer(new TestServer.Handler(server)));
        session.BindComponent(component);
        session.BindComponent(new Component { Failing = true });
        session.SetDelegateFunctions(_ => ended++);

        session.Dispose();

        Assert.Equal((1, 1), (component.Disposed, ended));
        Assert.False(session.Send(new CMProtocol.PingOne()));
        Take(server.Ended); // the other side has seen the end
    }

    /// <summary>
    /// Connecting finishes in the background, so the session is handed over through the creator's
    /// callback.
    /// </summary>
    private static Session Connect(TestServer server)
    {
        var created = new BlockingCollection<Session>();
        new Connector(new SessionCreator(MakeSilentSerializers, created.Add)).Connect("127.0.0.1", server.Port, 1, 10);
        return Take(created);
    }

    private static SessionSerializers MakeSilentSerializers() => new(new JsonMessageSerializer(), new SilentDeserializer());

    /// <summary>
    /// Builds the frame by hand, so that the tests don't depend on the serializer they check.
    /// Frame(4, "{}") has the length 8, 4 + 2 + 2. The body is counted in bytes, not in characters.
    /// </summary>
    private static byte[] Frame(ushort key, string body)
    {
        var text = Encoding.UTF8.GetBytes(body);
        var frame = new byte[6 + text.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame, frame.Length);
        BinaryPrimitives.WriteUInt16LittleEndian(frame.AsSpan(4), key);
        text.CopyTo(frame, 6);
        return frame;
    }

    private static T Take<T>(BlockingCollection<T> collection)
    {
        Assert.True(collection.TryTake(out var item, Patience), "nothing came");
        return item;
    }

    private sealed class SilentDeserializer : PacketDeserializerBase
    {
        public override void ProcessPacket(NetworkBuffer message)
        {
        }
    }

    private sealed class Component : ISessionComponent
    {
        private Session? session;

        public bool Failing { get; init; }

        public int Disposed { get; private set; }

        public void SetSession(Session session) => this.session = session;

        public void Dispose()
        {
            // Counted before the nested call, so that a second round would show up as 2.
            Disposed++;
            session!.Dispose(); // as the handlers of the client do
            if (Failing)
                throw new InvalidOperationException();
        }
    }
}
