/*
 * Runs the web client module against a fake server and a fake shell, and checks what is sent, what
 * comes back and what the player is told. A test puts an answer into server.Answers under the name
 * of a request type, calls the module, then reads shell.Seen for the messages and server.Requests
 * for the bodies. xUnit builds the class anew for each test, so the constructor gives each one its
 * own fakes and its own user Ann, and Dispose releases the fakes.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client.Tests.NetworkModule;

/// <summary>
/// Classes in the same xUnit collection do not run at the same time as one another.
/// </summary>
[Collection(nameof(MainThread))]
public sealed class WebServerClientModuleTests : IDisposable
{
    private readonly FakeShell shell = new();
    private readonly FakeWebServer server = new();
    private readonly UserInfo user;
    private readonly WebServerClientModule web;

    public WebServerClientModuleTests()
    {
        user = new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = "Ann", Password = "secret" } };
        web = new WebServerClientModule(user, shell);
        web.Initialize(new WebServerClientConfig(server.Address));
    }

    public void Dispose()
    {
        server.Dispose();
        shell.Dispose();
    }

    [Fact]
    public async Task A_common_request_proves_the_account_and_names_the_version()
    {
        // The answer is Ok but carries a reason that would raise an alert if it were refused; the
        // empty shell.Seen below shows that Ok outweighs the reason here.
        server.Answers["SaveDeckIndex"] = new SaveDeckIndexResponse { Ok = true, FailReason = Consts.ServerIsClosed, DeckIndex = 2 };

        var answer = await web.CommonRequest(new SaveDeckIndex(2));

        Assert.True(answer.Ok);
        Assert.Equal(2, answer.Response.DeckIndex);
        Assert.Empty(shell.Seen);
        var version = typeof(WebServerClientModule).Assembly.GetName().Version!;
        // With three dollar signs only triple braces are filled in, so the braces of the JSON stay
        // as they are. The whole body is compared, so the order of the fields matters too.
        Assert.Equal(
            $$$"""{"AuthInfo":{"AccountName":"Ann","Password":"secret"},"AppVersion":{"Big":{{{version.Major}}},"Middle":{{{version.Minor}}},"Small":{{{version.Build}}}},"DeckIndex":2}""",
            server.Requests.Take().Body);
    }

    /// <summary>
    /// A missing or unknown reason is left to the caller and shows nothing. A closed server gives
    /// an alert whose click quits, and an outdated client gives a question whose click updates.
    /// </summary>
    [Theory]
    [InlineData(null, "", "")]
    [InlineData("NoGold", "", "")]
    [InlineData(Consts.ServerIsClosed, "alert |ServerIsClosed", "quit")]
    [InlineData(Consts.NeedToUpdateClient, "confirm |NeedToUpdateClient", "update")]
    public async Task Only_reasons_that_concern_the_whole_client_are_told_at_once(string? reason, string seen, string afterClick)
    {
        server.Answers["PostList"] = new PostListResponse { FailReason = reason };

        var answer = await web.CommonRequest(new PostList());

        Assert.False(answer.Ok);
        Assert.Equal(reason ?? "", answer.FailReason);
        // TryTake removes the message, so after the click shell.Seen holds only what the click
        // itself caused.
        Assert.Equal(seen.Length > 0, shell.Seen.TryTake(out var shown));
        Assert.Equal(seen, Named(shown ?? "", StringsHelper.Message.ServerIsClosed, StringsHelper.Message.NeedToUpdateClient));
        shell.Click?.Invoke();
        Assert.Equal(afterClick, string.Join(" ", shell.Seen));
    }

    [Fact]
    public async Task A_missing_answer_is_told_without_secrets()
    {
        // No answer is registered for this request. Its last argument equals Ann's password, so
        // the search for "secret" below covers both values.
        var request = new ConnectGoogleAccount("google", "mail", "secret");

        var answer = await web.CommonRequest(request);

        Assert.Equal((false, ""), (answer.Ok, answer.FailReason));
        var seen = shell.Next();
        Assert.StartsWith("alert ConnectGoogleAccount|", seen);
        Assert.Contains("Ann", seen);
        Assert.DoesNotContain("secret", seen);
        // The password is emptied in the request object itself, not only in the text of the alert.
        Assert.Equal("", request.AuthInfo!.Password);
        shell.Click!();
        Assert.Equal("start", shell.Next());

        await web.CommonRequest(new PostList(), reportError: false);
        Assert.Empty(shell.Seen);
    }

    /// <summary>
    /// A login needs Ok and no demand to update: in the second row Ok is true and there is still no
    /// player.
    /// </summary>
    [Theory]
    [InlineData(true, null, true, "")]
    [InlineData(true, Consts.NeedToUpdateClient, false, "NeedToUpdateClient")]
    [InlineData(false, null, false, "Login Failure...")]
    public async Task A_login_ends_in_a_player_or_in_a_question(bool ok, string? reason, bool loggedIn, string question)
    {
        server.Answers["Login"] = new LoginResponse { Ok = ok, FailReason = reason };
        var retried = false;

        var login = await web.LoginGameWebServer("Ann", "secret", () => retried = true);

        Assert.Equal(loggedIn, login is not null);
        Assert.Equal(question.Length > 0, shell.Seen.TryTake(out var seen));
        Assert.Contains(question, Named(seen ?? "", StringsHelper.Message.NeedToUpdateClient));
        if (question == "Login Failure...")
        {
            // Both buttons of the one question are tried: the first calls the retry callback, the
            // cancel button quits.
            shell.Click!();
            shell.ClickCancel!();
            Assert.True(retried);
            Assert.Equal("quit", shell.Next());
        }
    }

    [Fact]
    public async Task Refused_tokens_leave_the_old_ones_and_lead_to_the_start()
    {
        user.SetTokens("chat", "match", "game");
        // Ok is not set and so stays false; the new token that comes along must not be stored.
        server.Answers["RecreateTokens"] = new RecreateTokensResponse { OneTimeToken = "new" };

        await web.RecreateOneTimeTokens();

        Assert.Equal(("chat", "match", "game"), (user.OneTimeToken, user.MatchServerOneTimeToken, user.GameServerOneTimeToken));
        Assert.Equal("alert |TryRelogin", Named(shell.Next(), StringsHelper.Message.TryRelogin));
    }

    [Fact]
    public async Task An_account_exists_only_when_the_server_has_made_it()
    {
        var passwords = new List<string>();
        server.Answers["CreateAccount"] = new CreateAccountResponse { Result = CreateAccountResult.DuplicatedAccount };
        // The callback runs for a refused account as well, with an empty password, so only the
        // returned value tells whether the account was made.
        Assert.False(await web.CreateAccount(created => passwords.Add(created.Password)));

        server.Answers["CreateAccount"] = new CreateAccountResponse { Result = CreateAccountResult.Success, Password = "new" };
        Assert.True(await web.CreateAccount(created => passwords.Add(created.Password)));

        Assert.Equal(["", "new"], passwords);
        Assert.StartsWith("{\"AccountName\":\"Ann\"", server.Requests.Take().Body);
    }

    /// <summary>
    /// Puts the name of a message in place of its text, so that expectations do not hang on the
    /// wording. The bar ties the match to the start of the text: "alert |" followed by the
    /// closed-server text becomes "alert |ServerIsClosed".
    /// </summary>
    private static string Named(string seen, params StringsHelper.Message[] messages)
    {
        foreach (var message in messages)
            seen = seen.Replace("|" + StringsHelper.GetMessage(message), "|" + message, StringComparison.Ordinal);
        return seen;
    }
}
