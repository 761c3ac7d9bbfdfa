using Vorn.Client.Framework;

namespace Vorn.Client.Tests.Framework;

public sealed class UIStackTests : IDisposable
{
    private readonly ClientScreen client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_popup_hides_the_one_below_until_it_closes()
    {
        var answers = new List<string>();
        JinterUIManager.ShowAlert("First", "below", () => answers.Add("first"));
        JinterUIManager.ShowConfirm("Second", "above", "Yes", "No", () => answers.Add("yes"));
        client.Screen.StepSeconds(0.5);
        Assert.Contains("Second", client.Screen.Texts);
        Assert.DoesNotContain("First", client.Screen.Texts);

        client.Screen.Click("Yes");
        client.Screen.StepSeconds(0.5);
        Assert.Contains("First", client.Screen.Texts);
        client.Screen.Click("OK");
        client.Screen.StepSeconds(0.5);
        Assert.Equal(["yes", "first"], answers);
        Assert.Equal(0, JinterUIManager.PopupCount);
        Assert.False(client.Screen.Find("Dim")?.ActiveInTree ?? false);
    }

    [Fact]
    public void The_waiting_screen_covers_popups_but_not_a_question()
    {
        JinterUIManager.ShowAlert("News", "text");
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
        client.Screen.StepSeconds(0.5);
        client.Screen.Click("OK");
        Assert.Equal(1, JinterUIManager.PopupCount);

        var isAnswered = false;
        JinterUIManager.ShowConfirm("Quit?", "text", "Yes", "No", () => isAnswered = true);
        client.Screen.StepSeconds(0.5);
        client.Screen.Click("Yes");
        Assert.True(isAnswered);

        JinterUIManager.HideLoading();
        client.Screen.StepSeconds(0.5);
        Assert.False(JinterUIManager.IsLoading());
        client.Screen.Click("OK");
        Assert.Equal(0, JinterUIManager.PopupCount);
    }

    [Fact]
    public void Every_layout_of_the_message_popups()
    {
        JinterUIManager.ShowAlert("Notice", "You can enter the labyrinth after stage 5 of the campaign.");
        Save("alert-default");
        JinterUIManager.ShowAlert("New set", "Dragon", "Dragon set complete: every hero of the team strikes 12% harder.", "OK", null);
        Save("alert-set");
        JinterUIManager.ShowAlert("Level up!", new AlertLevelUp((27, 28), (260, 270), (26, 27), (52, 54), (52, 54), (13, 14)), null);
        Save("alert-level-up");
        JinterUIManager.ShowAlert("Rewards", 1200, -5, 1, null);
        Save("alert-rewards");
        Assert.Equal(["+ 1200", "-5", "+ 1"], client.Screen.Texts.Where(static text => text.Any(char.IsDigit))); // they have counted up
        JinterUIManager.ShowConfirm("Campaign", "Do you want to leave the battle? What you have found so far is lost.", "Leave", "Stay", null);
        Save("confirm");
        JinterUIManager.ShowTutorial("Your heroes fight on their own. Give them items, and they do the rest.", null);
        Save("tutorial-notice");

        void Save(string name)
        {
            client.Screen.StepSeconds(0.5);
            client.SavePng("popups/" + name);
            Assert.NotEmpty(client.Screen.Texts);
        }
    }
}
