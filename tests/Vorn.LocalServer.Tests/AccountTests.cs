/*
 * Checks the account rules from the outside: every test starts its own servers with TestServers,
 * talks to them through TestClient, and has them stopped when it ends. Ask speaks for the client's
 * own account unless the request brings another AuthInfo, which lets one client play strangers or
 * a second window. Send is used for requests that need no account yet, such as creating one or
 * finding it by an identity. Steps within a test build on each other, as names, codes and links
 * stay on the server. Waiting times are passed by moving servers.Clock.
 */
using System.Globalization;
using System.Net;
using System.Net.Http.Json;
using System.Net.Sockets;
using System.Text;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Tests;

public class AccountTests
{
    private static CreateAccount Account(string name, string nickname) => new(name, nickname, "", DeviceType.PcType, "");

    [Fact]
    public async Task Nobody_gets_in_without_the_password()
    {
        await using var servers = await TestServers.StartAsync();
        var (client, other) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        // A missing password, a wrong one, one that belongs to another account, a good one for an
        // unknown name, and a name written as SQL.
        var strangers = new[]
        {
            new AuthInfo { AccountName = client.Auth.AccountName },
            new AuthInfo { AccountName = client.Auth.AccountName, Password = "wrong" },
            new AuthInfo { AccountName = client.Auth.AccountName, Password = other.Auth.Password },
            new AuthInfo { AccountName = "nobody", Password = client.Auth.Password },
            new AuthInfo { AccountName = "' OR 1=1 --", Password = "" },
        };
        foreach (var stranger in strangers)
        {
            // An unknown name and a wrong password give the same reason, so the answer does not
            // tell which accounts exist. The request after it shows that the password is checked
            // outside Login too.
            Assert.Equal("InvalidAccount", (await client.Ask(new Login(0) { AuthInfo = stranger })).FailReason);
            Assert.False((await client.Ask(new GetNewGlobalChats(0, null) { AuthInfo = stranger })).Ok);
        }

        // The right password does not help a client whose version is too old.
        Assert.Equal(Consts.NeedToUpdateClient, (await client.Ask(new Login(0) { AppVersion = new AppVersion() })).FailReason);
        // The same request passes with the client's own password, so the refusals above came from
        // the credentials and not from the request.
        Assert.True((await client.Ask(new GetNewGlobalChats(0, null))).Ok);
    }

    [Fact]
    public async Task Names_are_unique_and_follow_the_rules()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        // The order matters: the first row creates account "a" with its nickname, and the next two
        // collide with it. Account "b" is refused each time and so never exists, which lets every
        // later row fail for its nickname alone. Nicknames are compared without regard to case.
        var cases = new (string Account, string Nickname, CreateAccountResult Result)[]
        {
            ("a", "용사", CreateAccountResult.Success),
            ("a", "Another", CreateAccountResult.DuplicatedAccount),
            ("b", "용사", CreateAccountResult.DuplicatedNickname),
            ("b", client.Nickname.ToLowerInvariant(), CreateAccountResult.DuplicatedNickname),
            ("b", "system", CreateAccountResult.BannedNickname),
            ("b", "", CreateAccountResult.InvalidRequest),
            ("b", "two words", CreateAccountResult.InvalidRequest),
            ("b", "line\n", CreateAccountResult.InvalidRequest),
            ("", "Nameless", CreateAccountResult.InvalidRequest),
        };
        foreach (var (account, nickname, result) in cases)
            Assert.Equal(result, (await client.Send(Account(account, nickname)))!.Result);

        Assert.Equal(ChangeNicknameResult.DuplicatedNickname, (await client.Ask(new ChangeNickname("용사"))).Result);
        Assert.Equal(ChangeNicknameResult.DuplicatedNickname, (await client.Ask(new ChangeNickname(client.Nickname))).Result); // nothing to pay for
        // The first change costs nothing, and the two refused ones before it must not have used
        // that up. From here on a permitted name gets as far as the payment and fails with NoGem.
        Assert.Equal("Free", (await client.Ask(new ChangeNickname("Free"))).UpdatedNickname);
        Assert.Equal(ChangeNicknameResult.NoGem, (await client.Ask(new ChangeNickname("FREE"))).Result); // one's own name in other letters is no duplicate
        Assert.Equal(ChangeNicknameResult.NoGem, (await client.Ask(new ChangeNickname("Dear"))).Result);
        Assert.True((await client.Ask(new CheckUserExists("FREE"))).Ok);
    }

    [Fact]
    public async Task An_account_is_recovered_by_its_owner_only()
    {
        await using var servers = await TestServers.StartAsync();
        var (owner, stranger) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));

        var code = (await owner.Ask(new RequestRestoreCode())).RestoreCode;
        // Nothing, the first eight characters, a changed last character and the account code,
        // which is a different code, must all be refused.
        foreach (var wrong in (string[])["", code[..8], code[..^1] + "x", (await owner.Ask(new RequestAccountCode())).AccountCode])
            Assert.False((await stranger.Ask(new RequestAccountByRestoreCode(wrong))).Ok);
        var restored = await stranger.Ask(new RequestAccountByRestoreCode(code));
        Assert.Equal((owner.Auth.AccountName, owner.Nickname), (restored.AuthInfo.AccountName, restored.Nickname));
        Assert.True((await stranger.Ask(new Login(0) { AuthInfo = restored.AuthInfo })).Ok);
        // A restore code works once.
        Assert.False((await stranger.Ask(new RequestAccountByRestoreCode(code))).Ok);

        // Whoever goes on trying is stopped, and then even the right code has to wait.
        var next = (await owner.Ask(new RequestRestoreCode())).RestoreCode;
        // Tries all 1000 endings of three digits in place of the last three characters, which is
        // enough to set off the limit.
        for (var i = 0; i < 1000; i++)
            Assert.False((await stranger.Ask(new RequestAccountByRestoreCode(next[..^3] + i.ToString("000", CultureInfo.InvariantCulture)))).Ok);
        // The right code is refused while the limit lasts, but is not used up by that: two minutes
        // later it is accepted, even in small letters and with blanks for hyphens.
        Assert.False((await stranger.Ask(new RequestAccountByRestoreCode(next))).Ok);
        servers.Clock.Move(TimeSpan.FromMinutes(2));
        Assert.True((await stranger.Ask(new RequestAccountByRestoreCode(next.ToLowerInvariant().Replace('-', ' ')))).Ok);

        Assert.True((await owner.Ask(new ConnectGoogleAccount("id", "", "token"))).Ok);
        // An identity is accepted only with the token that proves it. A wrong token is an invalid
        // request, while the same id at Apple is simply unknown, since the two services are kept
        // apart.
        Assert.False((await stranger.Ask(new ConnectGoogleAccount("id", "", "other"))).Ok);
        Assert.Equal(GetGameAccountFromGoogleAccountResponseCode.InvalidRequest, (await stranger.Send(new GetGameAccountFromGoogleAccount("id", "other")))!.ResponseCode);
        Assert.Equal(GetGameAccountFromAppleAccountResponseCode.NoAccount, (await stranger.Send(new GetGameAccountFromAppleAccount("id", "token")))!.ResponseCode);
        var found = (await stranger.Send(new GetGameAccountFromGoogleAccount("id", "token")))!;
        Assert.True((await stranger.Ask(new Login(0) { AuthInfo = found.AuthInfo })).Ok);
        // Recovery hands out a further AuthInfo and leaves the earlier one valid, so several
        // devices can use one account.
        Assert.True((await owner.Login()).Ok); // the first device keeps its password

        // A linked identity can not be used to create a second account.
        var taken = await stranger.Send(new CreateAccountWithGoogleAccount(Account("new", "New"), "id", "token"));
        Assert.Equal(CreateAccountResult.AlreadyAssociatedGoogleAccount, taken!.Result);
    }

    [Fact]
    public async Task An_account_is_open_in_one_window_and_the_other_one_is_told()
    {
        await using var servers = await TestServers.StartAsync();
        var (first, guest) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        // Both AuthInfos belong to the same account, and each stands for one window. The guest
        // only carries the requests.
        var second = (await guest.Ask(new RequestAccountByRestoreCode((await first.Ask(new RequestRestoreCode())).RestoreCode))).AuthInfo;
        // In the first round the second window takes the account over, in the next the first one
        // takes it back. Each time only the window that lost it is told, and afterwards the first
        // is the open one.
        foreach (var (window, other) in ((AuthInfo, AuthInfo)[])[(second, first.Auth), (first.Auth, second)])
        {
            await guest.Ask(new Login(0) { AuthInfo = window });
            Assert.Equal((true, true), await IsTold(other));
            Assert.Equal((false, false), await IsTold(window));
        }

        // Looking up who an identity belongs to opens nothing, however often.
        await first.Ask(new ConnectGoogleAccount("id", "", "token"));
        for (var i = 0; i < 10; i++)
            await guest.Send(new GetGameAccountFromGoogleAccount("id", "token"));
        Assert.Equal((false, false), await IsTold(first.Auth));

        // Asks as the given window with an ordinary request, since the news comes with such an
        // answer.
        async Task<(bool, bool)> IsTold(AuthInfo window)
        {
            var answer = await guest.Ask(new GetNewGlobalChats(0, null) { AuthInfo = window });
            return (answer.IsNeedToRelogin, answer.IsPlayedElsewhere);
        }
    }

    [Fact]
    public async Task Garbage_is_refused_and_the_next_client_is_served()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        using var http = new HttpClient { BaseAddress = new Uri(servers.Running.Address.Web) };
        // A known request with a body that can not be read, or with null or a negative number
        // where a value is needed, is a bad request. A path that names no request is not found,
        // even when it is written like a .NET type name with a backtick or a comma.
        var cases = new (string Path, string Body, HttpStatusCode Status)[]
        {
            ("Login", "", HttpStatusCode.BadRequest),
            ("Login", "null", HttpStatusCode.BadRequest),
            ("Login", "{\"AuthInfo\":", HttpStatusCode.BadRequest),
            ("Login", "[]", HttpStatusCode.BadRequest),
            ("SetUpDeck", "{\"DeckInfo\":null}", HttpStatusCode.BadRequest),
            ("SetUpDeck", "{\"DeckInfo\":{\"Characters\":null}}", HttpStatusCode.BadRequest),
            ("SetUpDeck", "{}", HttpStatusCode.BadRequest),
            ("ClearStory", "{\"StageStars\":{\"Stars\":[null]}}", HttpStatusCode.BadRequest),
            ("Login", "{\"Channel\":0,\"AppVersion\":{\"Big\":-1}}", HttpStatusCode.BadRequest),
            ("Nothing", "{}", HttpStatusCode.NotFound),
            ("WebRecord", "{}", HttpStatusCode.NotFound),
            ("CommonRequest`1", "{}", HttpStatusCode.NotFound),
            ("Login,%20Other", "{}", HttpStatusCode.NotFound),
            ("", "{}", HttpStatusCode.NotFound),
        };
        foreach (var (path, body, status) in cases)
        {
            using var answer = await http.PostAsync(path, new StringContent(body, Encoding.UTF8, "application/json"));
            // Path and body are part of both sides only so that a failure names its case.
            Assert.Equal((path + body, status), (path + body, answer.StatusCode));
        }

        // The first connection sends no HTTP at all. The second promises 100000 bytes, sends one
        // and closes. The Login at the end proves that neither has stopped the server.
        using (var socket = new TcpClient("127.0.0.1", http.BaseAddress!.Port))
            await socket.GetStream().WriteAsync(Encoding.ASCII.GetBytes("no HTTP at all\r\n\r\n\0\0\0"));
        using (var socket = new TcpClient("127.0.0.1", http.BaseAddress.Port))
            await socket.GetStream().WriteAsync(Encoding.ASCII.GetBytes("POST /Login HTTP/1.1\r\nHost: x\r\nContent-Length: 100000\r\n\r\n{"));
        Assert.True((await client.Login()).Ok);
    }

    [Fact]
    public async Task No_secret_is_in_the_log_or_on_the_disk()
    {
        // The capture starts before the servers, so that what they log while starting is searched
        // too.
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        var code = (await client.Ask(new RequestRestoreCode())).RestoreCode;
        await client.Ask(new ConnectGoogleAccount("id", "", "sign-in token"));
        // A refused password must not be logged either, as it may be a real one with a slip in it.
        await client.Ask(new Login(0) { AuthInfo = new AuthInfo { AccountName = client.Auth.AccountName, Password = "guessed secret" } });
        using var http = new HttpClient();
        // Puts the password where a deck belongs, so that an error message quoting the unreadable
        // value would give it away.
        await http.PostAsJsonAsync(servers.Running.Address.Web + "SetUpDeck", new { client.Auth, DeckInfo = client.Auth.Password });

        // The first eight characters of the restore code do not count as secret. The rest is
        // looked for without hyphens and in small letters.
        string[] secrets =
        [
            client.Auth.Password, code.Replace("-", "")[8..].ToLowerInvariant(), "sign-in token", "guessed secret",
            client.State.OneTimeToken, client.State.MatchServerOneTimeToken, client.State.GameServerOneTimeToken,
        ];
        // A very short value could turn up in a line or file by chance, so the search only means
        // something for long ones.
        Assert.All(secrets, secret => Assert.True(secret.Length > 10));
        Assert.DoesNotContain(log.Lines, line => secrets.Any(line.Line.Contains));
        // The pattern also takes in the files that the database keeps beside its main one.
        foreach (var file in Directory.GetFiles(servers.Settings.DataFolder, "players.db*"))
        {
            // The servers still run and hold the file open, so it must be shared for reading and
            // writing. Latin1 turns each byte into one character, so ASCII text is found between
            // binary data.
            using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite), Encoding.Latin1);
            var text = await reader.ReadToEndAsync();
            Assert.DoesNotContain(secrets, text.Contains);
        }
    }
}
