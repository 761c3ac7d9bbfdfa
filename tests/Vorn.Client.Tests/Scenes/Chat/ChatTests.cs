using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes.Chat;

public sealed class ChatTests : IDisposable
{
    private const string Nasty = "<b>bold</b> {0} {9} \u202Eright\u202C to left";

    private readonly LobbyScreen player = new();
    private readonly Neighbour neighbour;

    public ChatTests()
    {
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

        var invitation = player.Screen.Game.Root.Descendants().OfType<Label>().Last(static label => label is { Text: "Join my dungeon party! Click here.", ActiveInTree: true, Parent.Parent: ChatUIItem });
        player.Screen.Click(invitation.Parent!.Parent!.Descendants().OfType<Button>().Single());
        Assert.NotNull(player.Find<ChatQuickBox>());

        player.Screen.Click("AddChat");
        player.WaitFor<ChatAddWhisperUI>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("chat-whisper");
        player.Screen.Type(neighbour.Nickname);
        player.Screen.Press(Key.Enter);
        Assert.True(player.Screen.StepUntil(() => ChatControl.CurrentState == ChatControl.State.Whisper));
        player.Screen.StepSeconds(0.5);
        Say("Hello there");
        neighbour.Ask(new CreatePrivateChat(UserInfo.Instance.LocalUserData.NickName, new ChatRequest { Content = "Hello yourself" }, Regions.Korea));
        Wait("Hello yourself");
        player.Screen.StepSeconds(1);
        Assert.DoesNotContain(Nasty, Texts());
        Assert.Single(ChatControl.PrivateChats);
        player.SavePng("chat-2");

        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(1);
        Assert.False(ChatControl.ChatUI.IsOpen);
        neighbour.Ask(new CreatePrivateChat(UserInfo.Instance.LocalUserData.NickName, new ChatRequest { Content = "Gone?" }, Regions.Korea));
        Wait("Gone?");
        var conversation = ChatControl.PrivateChats.Single();
        Assert.NotEqual(conversation.Info.RecentReadChatId, conversation.Info.RecentChatId);
        Assert.Equal(conversation.Chats.Select(static line => line.Id).Distinct().Order(), conversation.Chats.Select(static line => line.Id));
    }

    [Fact]
    public void The_newest_line_is_in_sight_also_when_the_chat_opens_in_a_long_frame()
    {
        for (var line = 0; line < 15; line++)
            neighbour.Ask(new CreateGlobalChat(new ChatRequest { Content = "Line " + line }, Regions.Korea));
        Wait("Line 14");
        ChatControl.Open();
        player.Screen.Game.Step(0.3f);
        player.Screen.Step(2);
        var lines = player.Find<ChatUI>()!.Descendants().OfType<ScrollArea>().Single(static area => area.Descendants().OfType<ChatUIItem>().Any());
        Assert.True(lines.MaxOffset > 0 && lines.Offset == lines.MaxOffset);
    }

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
