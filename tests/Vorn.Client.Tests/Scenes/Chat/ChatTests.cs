/*
 * Tests the chat with real local servers and two people: the player, who sees the client, and a
 * neighbour, who only sends requests. Most tests let one side write and wait until the line is on
 * the player's screen, by way of the helpers Say, Wait and Texts. They cover the regional, private
 * and clan talk, invitations, a partner who changes names, and the behaviour of the list when many
 * lines come in. The constructor has the player enter the lobby before the neighbour is created,
 * and both use the same servers.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes.Chat;

public sealed class ChatTests : IDisposable
{
    /// <summary>
    /// Tags, format placeholders and marks that turn the direction of writing have to appear letter
    /// for letter. Text that ran through string.Format would fail at {9} when fewer arguments are
    /// given.
    /// </summary>
    private const string Nasty = "<b>bold</b> {0} {9} \u202Eright\u202C to left";

    private readonly MovedClock clock = new();
    private readonly LobbyScreen player;
    private readonly Neighbour neighbour;

    public ChatTests()
    {
        // The servers get a clock that the test can move, and only the test about joining a party
        // does so.
        player = new LobbyScreen(matchWait: TimeSpan.FromMinutes(1), clock: clock);
        player.EnterLobby();
        neighbour = new Neighbour(player);
    }

    public void Dispose() => player.Dispose();

    [Fact]
    public void People_talk_in_the_region_and_in_private()
    {
        neighbour.Ask(new CreateGlobalChat(new ChatRequest { Content = Nasty }, Regions.Korea));
        Wait(Nasty);
        player.Screen.Click(player.WaitFor<MainChatUI>());
        player.WaitFor<ChatUI>();
        Say("What a long line this is, and it goes on and on until it has to wrap, as it is far too long.");
        neighbour.Ask(new CreateGlobalChat(new ChatRequest { ChatType = ChatType.DungeonCode, Code = 1234 }, Regions.Korea));
        Wait("Join my dungeon party! Click here.");
        player.Screen.StepSeconds(1);
        Assert.Contains(Nasty, Texts());
        player.SavePng("chat");

        // The same words may stand elsewhere in the lobby. The pattern on the grandparent picks
        // the label inside of a chat row.
        var invitation = player.Screen.Game.Root.Descendants().OfType<Label>().Last(static label => label is { Text: "Join my dungeon party! Click here.", ActiveInTree: true, Parent.Parent: ChatUIItem });
        player.Screen.Click(invitation.Parent!.Parent!.Descendants().OfType<Button>().Single());
        Assert.NotNull(player.Find<ChatQuickBox>());

        player.Screen.Click("AddChat");
        player.WaitFor<ChatAddWhisperUI>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("chat-whisper");
        // Typed in capitals on purpose: the partner has to be found all the same, and the
        // conversation is later titled with the name as it is really spelled.
        player.Screen.Type(neighbour.Nickname.ToUpperInvariant());
        player.Screen.Press(Key.Enter);
        Assert.True(player.Screen.StepUntil(() => ChatControl.CurrentState == ChatControl.State.Whisper));
        player.Screen.StepSeconds(0.5);
        player.Screen.Type("Hello there"); // without a click before
        player.Screen.Press(Key.Enter);
        Wait("Hello there");
        neighbour.Ask(new CreatePrivateChat(UserInfo.Instance.LocalUserData.NickName, new ChatRequest { Content = "Hello yourself" }, Regions.Korea));
        Wait("Hello yourself");
        player.Screen.StepSeconds(1);
        // The private conversation must not show lines of the region.
        Assert.DoesNotContain(Nasty, Texts());
        Assert.Single(ChatControl.PrivateChats);
        Assert.Contains($"[{neighbour.Nickname}]", player.Screen.Texts);
        player.SavePng("chat-2");

        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(1);
        Assert.False(ChatControl.ChatUI.IsOpen);
        // Sent while the chat is closed, so the line has to reach the lobby and stay unread.
        neighbour.Ask(new CreatePrivateChat(UserInfo.Instance.LocalUserData.NickName, new ChatRequest { Content = "Gone?" }, Regions.Korea));
        Wait("Gone?");
        JinterSceneManager.LoadScene(SceneType.MainScene);
        player.Screen.Step(2);
        Assert.Contains("Gone?", player.Screen.Texts); // the lobby shows it again after a battle
        var conversation = ChatControl.PrivateChats.Single();
        // The newest line is not the last one read, which is what marks the conversation as
        // unread.
        Assert.NotEqual(conversation.Info.RecentReadChatId, conversation.Info.RecentChatId);
        // Comparing the ids with their own distinct and sorted list finds lines shown twice and
        // lines out of order in one go.
        Assert.Equal(conversation.Chats.Select(static line => line.Id).Distinct().Order(), conversation.Chats.Select(static line => line.Id));
    }

    [Fact]
    public void A_conversation_goes_on_whatever_the_partner_is_called()
    {
        player.Screen.Click(player.WaitFor<MainChatUI>());
        player.WaitFor<ChatUI>();
        // There is no such player, so the servers refuse the first line and not the opening of the
        // conversation.
        ChatControl.AddWhisper("Nobody");
        player.Screen.Click("ChatInput");
        player.Screen.Type("Not lost");
        player.Screen.Press(Key.Enter);
        player.Screen.WaitUntil(static () => JinterUIManager.PopupCount > 0, "the refusal");
        player.SavePng("chat-refused");
        // A refused line stays in the input, where the player can copy or change it.
        Assert.Equal("Not lost", player.Find<ChatUI>()!.Descendants().OfType<TextInput>().Single().Text);
        player.Screen.StepSeconds(0.5);
        player.Screen.Press(Key.Enter);
        player.Screen.StepSeconds(0.5);

        ChatControl.AddWhisper(neighbour.Nickname);
        // Clears what the refusal left behind; otherwise the next text would be typed after "Not
        // lost" and Wait would look for the wrong line.
        player.Find<ChatUI>()!.Descendants().OfType<TextInput>().Single().SetSilently("");
        Say("Who are you?");
        neighbour.Ask(new CreatePrivateChat(UserInfo.Instance.LocalUserData.NickName, new ChatRequest { Content = "Guess" }, Regions.Korea));
        Wait("Guess");
        neighbour.Ask(new ChangeNickname("Somebody"));
        Wait("[Somebody]");
        // Still two conversations: the new name replaced the old one and didn't open a third.
        Assert.Equal(["Nobody", "Somebody"], ChatControl.PrivateChats.Select(static conversation => conversation.Info.RelatedNickname));
        // The lines from before the change of name are still there, in their order.
        Assert.Equal(["Who are you?", "Guess"], ChatControl.PrivateChats[1].Chats.Select(static line => line.Content));
        Assert.DoesNotContain(neighbour.Nickname, Texts());
        Say("I knew it");
        player.SavePng("chat-renamed");
    }

    [Fact]
    public void The_newest_line_is_in_sight_also_when_the_chat_opens_in_a_long_frame()
    {
        for (var line = 0; line < 15; line++)
            neighbour.Ask(new CreateGlobalChat(new ChatRequest { Content = "Line " + line }, Regions.Korea));
        Wait("Line 14");
        ChatControl.Open();
        // A single frame of 0.3 seconds, as on a slow machine, in which much of the opening passes
        // at once.
        player.Screen.Game.Step(0.3f);
        player.Screen.Step(2);
        var lines = player.Find<ChatUI>()!.Descendants().OfType<ScrollArea>().Single(static area => area.Descendants().OfType<ChatUIItem>().Any());
        // The first half makes sure that there is something to scroll. If all lines fitted, both
        // offsets would be 0 and the comparison would prove nothing.
        Assert.True(lines.MaxOffset > 0 && lines.Offset == lines.MaxOffset);
    }

    /// <summary>The code beside the line takes the player to the table of whoever wrote it.</summary>
    [Fact]
    public void Whoever_clicks_an_invitation_joins_the_party()
    {
        player.Screen.Click(player.WaitFor<MainChatUI>());
        player.WaitFor<ChatUI>();
        // The condition drives the talk itself: each check moves the servers' clock on by two
        // seconds and then looks at the newest row.
        player.Screen.WaitUntil(() =>
        {
            clock.Move(TimeSpan.FromSeconds(2)); // the residents talk by the servers' clock; any faster, and an invitation may be over when a busy machine shows it
            return FindInvitation() is not null;
        }, "an invitation", seconds: 60);
        player.Screen.StepSeconds(0.5);
        // Looked up again, because another line may have come during the pause and moved the rows.
        var invitation = FindInvitation()!;
        player.Screen.Click(invitation);
        player.Screen.StepSeconds(0.1);
        player.SavePng("chat-join");
        player.Screen.Click("Join");
        player.Screen.WaitUntil(() => ContentsControl.ContentsUI.IsOpen && !JinterUIManager.IsLoading(), "the party");
        player.Screen.StepSeconds(0.5);
        player.SavePng("chat-joined");
        Assert.False(ChatControl.ChatUI.IsOpen);
        Assert.Contains(UserInfo.Instance.LocalUserData.NickName, Texts());

        // The newest line, because older ones may have left the window.
        Button? FindInvitation() =>
            player.Screen.Game.Root.Descendants().OfType<ChatUIItem>().LastOrDefault() is { } row && row.Descendants().OfType<Label>().Any(static label => label.Text == "Join my arena party! Click here.")
                ? row.Descendants().OfType<Button>().Single()
                : null;
    }

    [Fact]
    public void A_clan_that_was_joined_from_the_chat_can_be_talked_to_at_once()
    {
        player.Screen.Click(player.WaitFor<MainChatUI>());
        player.WaitFor<ChatUI>();
        player.Screen.Click("Clan");
        // Without a clan there is nothing to switch to, so the click leaves the chat where it was.
        Assert.Equal(ChatControl.State.All, ChatControl.CurrentState);
        // Only a clan that takes members by itself will do, since nobody is there to accept the
        // player.
        ClanControl.AutoJoinAsync(player.Ask(new GetRandomClanInfos()).RandomClanDatas.First(static clan => clan.Clan.AutoJoin).Clan.Name, static () => { });
        // Both are needed: the clan's data must have arrived, and the loading screen would swallow
        // the click that follows.
        player.Screen.WaitUntil(static () => UserInfo.Instance.ClanData is not null && !JinterUIManager.IsLoading());
        player.Screen.StepSeconds(0.3);
        player.Screen.Click("Clan");
        Assert.Equal(ChatControl.State.Clan, ChatControl.CurrentState);
        Say("Hello, clan");

        // But new members don't speak for it.
        player.Screen.Click("All");
        player.Screen.Click("Quick");
        player.Screen.Click("Recruit");
        // Gives a popup the time to appear, so that a count of 0 means that none was opened.
        player.Screen.StepSeconds(1);
        Assert.Equal(0, JinterUIManager.PopupCount);
    }

    [Fact]
    public void An_evening_of_talk_neither_disturbs_the_reader_nor_fills_the_memory()
    {
        player.Screen.Click(player.WaitFor<MainChatUI>());
        var screen = player.WaitFor<ChatUI>();
        // Fills the list first, so that the numbers taken next describe a full one and later
        // growth can't be put down to filling it.
        Chatter(240);
        var (nodes, memory) = (CountNodes(), GC.GetTotalMemory(forceFullCollection: true));

        var area = screen.Descendants().OfType<ScrollArea>().Last();
        // The reader has scrolled up to the middle. Only then must new lines leave the view alone;
        // at the lower end, the list follows them.
        area.NormalizedOffset = 0.5f;
        player.Screen.Step(2);
        // A row well within the window, whose place on the screen can be compared before and
        // after.
        var read = screen.Descendants().OfType<ChatUIItem>().First(row => row.ToWorld(default).Y > 300);
        var place = read.ToWorld(default);
        Chatter(30);
        Assert.Equal(place, read.ToWorld(default));

        Chatter(240);
        // 270 lines have come since the count. Were their rows all kept, there would be at least
        // 270 more nodes, far beyond the 50 allowed.
        Assert.InRange(CountNodes(), nodes - 50, nodes + 50); // bubbles of others and own ones differ a little
        // The collection is forced in both measurements, so that garbage isn't counted. About a
        // megabyte of growth is tolerated.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true), 0, memory + 1_000_000);
    }

    private int CountNodes() => player.Screen.Game.Root.Descendants().Count();

    /// <summary>Shown as they come.</summary>
    private void Chatter(int lines)
    {
        const int AtOnce = 30; // an answer holds no more than 50
        // Sends whole groups of 30, so 240 lines take eight rounds, and a number in between would
        // be rounded up.
        for (var i = 0; i < lines; i += AtOnce)
        {
            var last = "";
            // The Guid makes each line unique, so Wait can't be satisfied by an older one. The
            // growing run of 0 to 29 letters gives the bubbles different widths.
            for (var j = 0; j < AtOnce; j++)
                neighbour.Ask(new CreateGlobalChat(new ChatRequest { Content = last = $"{Guid.NewGuid()} {new string('m', j)}" }, Regions.Korea));
            // The last line of a group stands for the whole group; the next is sent only when it
            // has been shown.
            Wait(last);
            player.Screen.StepSeconds(0.6);
        }
    }

    /// <summary>
    /// Returns only when the line is on the screen, so whatever follows a call can rely on it.
    /// </summary>
    private void Say(string text)
    {
        player.Screen.Click("ChatInput");
        player.Screen.Type(text);
        player.Screen.Press(Key.Enter);
        Wait(text);
    }

    private void Wait(string text) => player.Screen.WaitUntil(() => Texts().Contains(text), text);

    private IEnumerable<string> Texts() => player.Screen.Texts;
}
