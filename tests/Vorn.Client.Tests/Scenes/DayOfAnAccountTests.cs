using System.Text.Json;
using MorvelCore.Network;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI.Style;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes;

/// <summary>Everything that a player earns and spends in a day, by mouse. After each step the client knows what the servers know.</summary>
public sealed class DayOfAnAccountTests : IDisposable
{
    private readonly LobbyScreen player = new(level: AccountAdminLevel.Administrator);

    public DayOfAnAccountTests() => player.EnterLobby();

    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => player.Dispose();

    [Fact]
    public void The_mailbox_is_emptied()
    {
        ClearStage(1000);
        ClearStage(1001);
        player.Screen.Click("Mail");
        player.WaitFor<MailUI>();
        player.Screen.StepSeconds(0.6);
        player.SavePng("mail");
        var mails = User.UserPostData.Count;
        player.Screen.Click(player.Find<MailUIItem>()!.Find("Accept")!);
        player.WaitFor<RewardBoxUI>();
        Assert.Equal(mails - 1, User.UserPostData.Count);
        AssertSameAsServers();
        CloseReveal();

        player.Screen.Click("Information");
        player.Screen.StepSeconds(0.6);
        player.SavePng("mail-contents");
        player.Screen.Click("Close");
        player.Screen.StepSeconds(0.6);

        player.Screen.Click("AcceptAll");
        player.WaitFor<RewardBoxUI>();
        Assert.Empty(User.UserPostData);
        AssertSameAsServers();
        CloseReveal();
        player.SavePng("mail-empty");
    }

    [Fact]
    public void Gifts_and_finished_quests_are_taken_once()
    {
        for (var i = 0; i < 2; i++)
            QuestControl.QuestRefreshAsync(QuestType.Story, isWin: true);
        QuestControl.QuestRefreshAsync(QuestType.Arena, isWin: false);
        player.Screen.StepUntil(() => QuestControl.IsNoticeCompleteQuest() && User.UserQuestData.Exists(QuestControl.CanTake));
        AssertSameAsServers();

        player.Screen.Click("Quests");
        player.WaitFor<QuestUI>();
        player.Screen.StepSeconds(0.6);
        player.SavePng("quests");
        foreach (var button in new[] { "TakeGift", "TakeGift", "TakeReward" })
        {
            var (gold, gems) = (User.UserResourceData.Gold, User.UserResourceData.Cash);
            player.Screen.Click(player.Find<QuestUI>()!.Descendants().OfType<Button>().First(one => one.Name == button && one.Enabled && IsUncovered(one)));
            player.WaitFor<RewardBoxUI>();
            Assert.True(User.UserResourceData.Gold > gold || User.UserResourceData.Cash > gems);
            AssertSameAsServers();
            CloseReveal();
        }

        player.Screen.StepSeconds(0.5);
        player.SavePng("quests-taken");
        Assert.False(QuestControl.IsNoticeCompleteQuest());
    }

    private static bool IsUncovered(Button button) => button.Parent!.Children.OfType<DoneCover>().All(static cover => !cover.Active);

    private void CloseReveal()
    {
        player.Screen.StepSeconds(0.3);
        while (RewardControl.RewardBoxUI.Current is { } reveal)
        {
            while (JinterUIManager.PopupCount > 0)
            {
                JinterUIManager.ClosePopup();
                player.Screen.StepSeconds(0.3);
            }

            reveal.GoOn();
            player.Screen.StepSeconds(0.3);
        }
    }

    private void ClearStage(int id)
    {
        var stars = new StageStars { TemplateId = id };
        stars.CreateDummyStars();
        for (var i = 0; i < stars.Stars.Count; i++)
            stars.SetStarCompleted(i, true);
        player.Ask(new ClearStory(stars));
    }

    private void AssertSameAsServers()
    {
        var server = player.Ask(new Login(0));
        Assert.Equal(Text(server.UserData), Text(User.UserResourceData));
        Assert.Equal(Text(server.CharacterUpgradedDatas), Text(User.CharacterUpgradedDatas));
        Assert.Equal(Text(server.PostDatas.Select(static mail => mail.Id).Order()), Text(User.UserPostData.Select(static mail => mail.Id).Order()));
        Assert.Equal(Text(server.DailyAchievementDatas), Text(User.UserQuestData));
        Assert.Equal(Text(server.DailyGoodDatas), Text(User.ProductData));

        static string Text<T>(T value) => JsonSerializer.Serialize(value, WireJson.Messages);
    }
}
