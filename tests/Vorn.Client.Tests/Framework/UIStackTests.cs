/*
 * Plays through what JinterUIManager stacks on the screen: popups, screens in containers, the
 * waiting screen, the guide and the pointing finger. The tests open views, let simulated time
 * pass, click, and compare what is in sight, what was answered and how many views are open or
 * pooled. Showing and hiding take time, so the length of a step decides whether a change has ended
 * or is caught halfway. CountingUI stands in for a view and counts how often it was disposed.
 */
using System.Numerics;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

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
        // Long enough for the change from one popup to the other to end; after a shorter step the
        // first could still be in sight.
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
        // A dim that isn't found counts as inactive too.
        Assert.False(client.Screen.Find("Dim")?.ActiveInTree ?? false);
    }

    [Fact]
    public void Popups_that_open_and_close_at_the_wrong_moment_leave_the_right_one_in_sight()
    {
        JinterUIManager.ShowAlert("First", "below");
        client.Screen.StepSeconds(0.5);
        JinterUIManager.ShowAlert("Second", "above");
        client.Screen.StepSeconds(0.05); // the first is still on its way out
        JinterUIManager.ClosePopup();
        client.Screen.StepSeconds(0.5);
        Assert.Contains("First", client.Screen.Texts);
        // The way out was turned round in the middle, so the popup has to end at full alpha and
        // not somewhere between.
        Assert.Equal(1, JinterUIManager.CurrentPopup!.Alpha);

        JinterUIManager.ShowAlert("Third", "above");
        client.Screen.StepSeconds(0.5);
        JinterUIManager.ClosePopup();
        client.Screen.StepSeconds(0.05); // the first is just coming back
        // The opposite case: the first is on its way in when it is covered again, and has to end
        // hidden.
        JinterUIManager.ShowAlert("Fourth", "above");
        client.Screen.StepSeconds(0.5);
        Assert.Contains("Fourth", client.Screen.Texts);
        Assert.DoesNotContain("First", client.Screen.Texts);
    }

    /// <summary>What it holds would meet whoever opens it next.</summary>
    [Fact]
    public void A_view_lets_go_once_however_it_closes()
    {
        // Five ways to close: by the view itself, by a click beside it, with all popups, with the
        // whole UI, and through the OpenScreen that holds it. After each of them DisposeUI must
        // have run exactly once.
        foreach (var close in (Action<CountingUI>[])[static view => view.Close(), static _ => JinterUIManager.OnDimClick(), static _ => JinterUIManager.CloseAllPopup(), static _ => JinterUIManager.InitiateUI(), static view => new OpenScreen { Current = view }.Close()])
        {
            var view = JinterUIManager.ShowPopup<CountingUI>();
            client.Screen.StepSeconds(0.5);
            // The view may come from the pool with the count of the round before.
            view.Count = 0;
            close(view);
            client.Screen.StepSeconds(0.5);
            Assert.Equal((1, false), (view.Count, view.ActiveInTree));
        }

        var (screen, cover) = (JinterUIManager.AddUI<CountingUI>(), JinterUIManager.AddAbsoluteUI<CountingUI>());
        JinterUIManager.InitiateUI();
        client.Screen.StepSeconds(0.5);
        // The pooled view still carries the 1 of the last round and goes to 2, the new one goes
        // from 0 to 1.
        Assert.Equal((2, 1), (screen.Count, cover.Count)); // one of them comes from the pool
    }

    private sealed class CountingUI : UIItem
    {
        public int Count { get; set; }

        protected override Engine.Node Build() => new();

        public override void DisposeUI() => Count++;
    }

    [Fact]
    public void The_finger_waits_under_a_popup_and_points_on_when_it_has_closed()
    {
        JinterUIManager.CurrentFingerPoint.Setup(PointIndicationStaticTransform.MainCampaign);
        client.Screen.Step(2);
        Assert.True(IsPointing());
        JinterUIManager.ShowAlert("News", "text");
        client.Screen.StepSeconds(0.5);
        Assert.False(IsPointing());
        JinterUIManager.ClosePopup();
        client.Screen.StepSeconds(0.5);
        Assert.True(IsPointing());

        // One that belongs to a popup stands over it, also when another one comes first.
        PointIndicator.ReserveStaticPointIndication(nameof(Alert), PointIndicationStaticTransform.ReadyStart);
        // The reservation is made under the name of Alert, so this popup leaves it alone and the
        // alert after it takes it up.
        JinterUIManager.ShowConfirm("Question", "text", "Yes", "No", null);
        client.Screen.StepSeconds(0.5);
        Assert.False(IsPointing());
        JinterUIManager.ClosePopup();
        JinterUIManager.ShowAlert("Other news", "text");
        client.Screen.StepSeconds(0.5);
        Assert.True(IsPointing());

        // It goes with what it was for, and doesn't stay to point at something else.
        JinterUIManager.ClosePopup();
        PointIndicator.ReserveStaticPointIndication(nameof(CountingUI), PointIndicationStaticTransform.MainArenaQuickMatch);
        var screen = JinterUIManager.AddAbsoluteUI<CountingUI>();
        client.Screen.StepSeconds(0.5);
        Assert.True(IsPointing());
        screen.Close();
        client.Screen.StepSeconds(0.5);
        Assert.False(IsPointing());

        // Searches the whole tree, as the finger may stand in different places. One that is there
        // but faded to alpha 0 doesn't count.
        bool IsPointing() => client.Screen.Game.Root.Descendants().OfType<ZandorArenaFigerPoint>().Any(static finger => finger is { ActiveInTree: true, Alpha: > 0 });
    }

    [Fact]
    public void A_stack_of_screens_comes_back_when_the_one_above_is_closed()
    {
        var below = JinterUIManager.AddUI<CountingUI>();
        // Hides the container that holds the screen below. The next call starts a second one, and
        // what is added from then on goes there.
        JinterUIManager.HideUIContainer();
        JinterUIManager.AddUIContainer();
        var above = JinterUIManager.AddUI<CountingUI>();
        client.Screen.StepSeconds(0.1);
        Assert.Equal((2, below, above), (JinterUIManager.UIContainerCount, JinterUIManager.PreviousUIList![0], JinterUIManager.CurrentUIList![0]));
        Assert.False(below.ActiveInTree);

        client.ExpectError("SwitchUI() : UI object is null : Prefabs/None");
        // A path with nothing behind it gives null and an error, and the screen that was to be
        // replaced stays.
        Assert.Null(JinterUIManager.SwitchUI("Prefabs/None"));
        Assert.Equal([above], JinterUIManager.CurrentUIList);
        // Takes the place of the screen above within the same container: the count stays 2 and the
        // one below stays hidden.
        var instead = JinterUIManager.SwitchUI(ViewTemplate.Of(typeof(SelectLanguageUI)).Path)!;
        client.Screen.StepSeconds(0.5);
        Assert.Equal([instead], JinterUIManager.CurrentUIList);
        Assert.Equal((2, false, false), (JinterUIManager.UIContainerCount, above.ActiveInTree, below.ActiveInTree));

        // It was the only screen of its container, so the container goes with it, the count falls
        // from 2 to 1 and the one below is shown again.
        instead.Close();
        client.Screen.StepSeconds(0.1);
        Assert.Equal((1, true), (JinterUIManager.UIContainerCount, below.ActiveInTree));
    }

    [Fact]
    public void What_was_let_go_is_gone_and_comes_anew_when_it_is_wanted()
    {
        var alerts = ViewTemplate.Of(typeof(Alert));
        JinterUIManager.ShowAlert("News", "text");
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
        JinterUIManager.Dispose();
        // The open alert has gone back to the pool: none in use, one waiting. The waiting screen
        // has ended as well.
        Assert.Equal((0, false, 0, 1), (JinterUIManager.PopupCount, JinterUIManager.IsLoading(), alerts.CountSpawn(), alerts.CountPool()));
        // Empties the pool, so the next alert can't be the old one and has to be built anew.
        JinterResourceCache.UnLoad(alerts.Path);
        Assert.Equal(0, alerts.CountPool());
        JinterUIManager.ShowAlert("News", "text");
        client.Screen.StepSeconds(0.5);
        Assert.Contains("News", client.Screen.Texts);
        // Takes the alert away while the manager still has it open. Closing it afterwards must
        // work all the same, and must not put the destroyed view into the pool.
        alerts.DestroyAll();
        Assert.Equal((0, 0), (alerts.CountSpawn(), alerts.CountPool()));
        JinterUIManager.ClosePopup();
        client.Screen.StepSeconds(0.5);
        Assert.Equal((0, 0), (JinterUIManager.PopupCount, alerts.CountPool()));

        var popup = SceneBase.OpenPopup<PopupBattleEnd>();
        var picture = new Picture(AtlasControl.GetCommonIcon(AtlasControl.ACQUIRE_ICON_GOLD));
        // The picture is shown in the overlay while the popup itself stays inactive. From here on
        // it belongs to the popup, which destroys it in Close.
        popup.Show(picture, client.Screen.Game.Overlay);
        client.Screen.TakePicture().Dispose();
        Assert.Equal((true, true, false), (picture.ActiveInTree, picture.Sprite!.IsReady, popup.ActiveInTree));
        AtlasControl.Dispose();
        Assert.False(picture.Sprite.IsReady);
        // The image isn't looked at and is let go at once. What counts is that drawing makes the
        // sprite ready again after the atlas was disposed.
        client.Screen.TakePicture().Dispose();
        Assert.True(picture.Sprite.IsReady); // it is still on the screen
        popup.Close();
        Assert.Equal((false, false), (picture.IsAlive, SceneBase.IsOpenPopup<PopupBattleEnd>()));
    }

    [Fact]
    public void What_lies_below_a_closed_screen_takes_clicks_at_once_but_no_half_of_a_double_click()
    {
        var clicks = 0;
        // Fills the screen below everything else, so its count tells which clicks got through.
        var below = new Button().Stretched();
        below.Clicked += () => clicks++;
        client.Screen.Game.Root.Add(below);
        SetupControl.SelectLanguageUI.Current = JinterUIManager.AddAbsoluteUI<SelectLanguageUI>();
        SetupControl.SelectLanguageUI.Current!.Setup();
        client.Screen.StepSeconds(0.3);

        var close = client.Screen.Find("Close")!;
        var place = close.ToWorld(close.Size / 2);
        client.Screen.Click(place);
        // The first click has closed the screen, and this one falls on the button below. It is the
        // second half of a double click and must not count.
        client.Screen.Click(place);
        Assert.Equal(0, clicks);
        // At another place it is a click of its own and counts at once, with no time in between.
        client.Screen.Click(new Vector2(100, 600));
        Assert.Equal(1, clicks);
        // After 0.3 seconds the same place takes clicks again, while 0.15 seconds, as below, still
        // belong to the double click.
        client.Screen.StepSeconds(0.3);
        client.Screen.Click(place);
        Assert.Equal(2, clicks);

        JinterUIManager.ShowAlert("News", "text");
        client.Screen.StepSeconds(0.5);
        var ok = client.Screen.Find("OK")!;
        place = ok.ToWorld(ok.Size / 2);
        client.Screen.Click(place);
        client.Screen.StepSeconds(0.15);
        client.Screen.Click(place);
        Assert.Equal((0, 2), (JinterUIManager.PopupCount, clicks));

        // Nor does it answer what it has opened.
        below.Clicked += static () => JinterUIManager.ShowAlert("News", "text");
        client.Screen.StepSeconds(0.5);
        // Counts as the third click and opens an alert whose OK lies at this very place. The
        // second click must not press it, so one popup stays open.
        client.Screen.Click(place);
        client.Screen.StepSeconds(0.15);
        client.Screen.Click(place);
        Assert.Equal((1, 3), (JinterUIManager.PopupCount, clicks));
    }

    [Fact]
    public void Things_with_a_timer_go_by_themselves()
    {
        var root = client.Screen.Game.Root;
        var (brief, shown, lasting) = (new Engine.Node(), new Engine.Node { Active = false }, new Engine.Node());
        root.Add([brief, shown, lasting]);
        brief.AddComponent(new ZandorArenaDestroyTimer(ZandorArenaDestroyTimer.E_DestroyType.Time, 1));
        // Its second begins when the node becomes active, so the 1.2 seconds that it spends
        // inactive don't count.
        shown.AddComponent(new ZandorArenaDestroyTimer(ZandorArenaDestroyTimer.E_DestroyType.EnableTime, 1));
        lasting.AddComponent(new ZandorArenaDestroyTimer(ZandorArenaDestroyTimer.E_DestroyType.Disable));
        client.Screen.StepSeconds(1.2);
        Assert.Equal((false, true, true), (brief.IsAlive, shown.IsAlive, lasting.IsAlive));
        shown.Active = true;
        client.Screen.StepSeconds(0.5);
        Assert.True(shown.IsAlive);
        // Together with the 0.5 before, 1.2 seconds since it became active, which is past its
        // limit of 1.
        client.Screen.StepSeconds(0.7);
        // This kind goes as soon as it is made inactive, without a frame in between.
        lasting.Active = false;
        Assert.Equal((false, false), (shown.IsAlive, lasting.IsAlive));
    }

    [Fact]
    public void News_is_told_once_and_a_click_beside_it_does_what_its_button_does()
    {
        var answers = new List<string>();
        // One variable, so that the first two alerts have the same action as well as the same
        // text, and the second adds nothing. The third brings another action, which joins the open
        // popup: one click then gives "quit" and "restart".
        Action quit = () => answers.Add("quit");
        JinterUIManager.ShowAlert("", "The server is closed.", quit);
        JinterUIManager.ShowAlert("", "The server is closed.", quit);
        JinterUIManager.ShowAlert("", "The server is closed.", () => answers.Add("restart"));
        client.Screen.StepSeconds(0.5);
        Assert.Equal(1, JinterUIManager.PopupCount);
        client.Screen.Click(new System.Numerics.Vector2(10, 10));
        Assert.Equal(["quit", "restart"], answers);
        Assert.Equal(0, JinterUIManager.PopupCount);
    }

    [Fact]
    public void The_waiting_screen_covers_popups_but_not_a_question()
    {
        JinterUIManager.ShowAlert("News", "text");
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
        client.Screen.StepSeconds(0.5);
        // The waiting screen lies over the button and takes the click, so the alert stays open.
        client.Screen.Click("OK");
        Assert.Equal(1, JinterUIManager.PopupCount);

        var isAnswered = false;
        JinterUIManager.ShowConfirm("Quit?", "text", "Yes", "No", () => isAnswered = true);
        // Asked for once more after the question, it still must not cover it: "Yes" has to be
        // within reach.
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
        client.Screen.StepSeconds(0.5);
        client.Screen.Click(new System.Numerics.Vector2(10, 10)); // beside it is no answer
        Assert.Equal(2, JinterUIManager.PopupCount);
        client.Screen.Click("Yes");
        Assert.True(isAnswered);

        JinterUIManager.HideLoading();
        client.Screen.StepSeconds(0.5);
        Assert.False(JinterUIManager.IsLoading());
        // The alert was only covered and not closed, so its button works again.
        client.Screen.Click("OK");
        Assert.Equal(0, JinterUIManager.PopupCount);
    }

    [Theory]
    [InlineData(0.12)]
    [InlineData(0.4)]
    public void A_double_click_turns_one_page_of_the_guide(double delay)
    {
        var pages = 0;
        JinterUIManager.ShowTutorial("One", Turn);
        // Turn opens the next page during the click. If the second click of a pair counted too,
        // two pairs would turn four pages and not two. This holds for 0.4 seconds as well, while
        // the 0.5 between the pairs is enough for the next page to listen.
        for (var time = 0; time < 2; time++)
        {
            client.Screen.StepSeconds(0.5);
            client.Screen.Click(new System.Numerics.Vector2(640, 300));
            client.Screen.StepSeconds(delay);
            client.Screen.Click(new System.Numerics.Vector2(640, 300));
        }

        Assert.Equal(2, pages);

        void Turn() => JinterUIManager.ShowTutorial($"Page {++pages}", Turn);
    }

    [Theory]
    [InlineData("Start", 200, 500, true)] // the finger points at it
    [InlineData("Roll", 600, 500, true)] // the text names it
    [InlineData("Roll", 600, 100, false)] // the same below the board
    [InlineData("Exit", 1000, 500, false)]
    public void Whoever_clicks_what_the_guide_speaks_of_turns_its_page_and_gets_there(string name, float x, float y, bool gets)
    {
        var (pages, clicks) = (0, 0);
        var button = new Button { Text = name }.At(x, y, 160, 80);
        button.Clicked += () => clicks++;
        client.Screen.Game.Root.Add(button);
        // The finger points into the Start button, which reaches from 200 to 360 across and from
        // 500 to 580 down. Exit is neither pointed at nor quoted in the text, so a click on it
        // only turns the page.
        JinterUIManager.CurrentFingerPoint.Setup(new Vector2(240, 540));
        JinterUIManager.ShowTutorial("All set? Then click \"Roll\" or go on.", () => pages++, new(680, 140));
        client.Screen.StepSeconds(0.6);
        // Within the button's 160 by 80 in each case, so only the guide decides whether the click
        // gets there.
        client.Screen.Click(new Vector2(x + 60, y + 40));
        Assert.Equal((1, gets ? 1 : 0), (pages, clicks));
    }

    [Fact]
    public void Every_layout_of_the_message_popups()
    {
        JinterUIManager.ShowAlert("Notice", "You can enter the labyrinth after stage 5 of the campaign.");
        Save("alert-default");
        Prompts.TellRefusal("[MailControl] AcceptAsync() request : ", new PostListResponse { FailReason = "이미 받은 우편입니다." });
        Save("alert-refused");
        JinterUIManager.ShowAlert(nameof(LoadHighestPveScarecrowRecordRankers), Prompts.Explain(StringsHelper.Message.Disconnect, """{"AuthInfo":{"AccountName":"ann", "Password":""}}"""));
        Save("alert-unanswered");
        JinterUIManager.ShowAlert("New set", "Dragon", "Dragon set complete: every hero of the team strikes 12% harder.", "OK", null);
        Save("alert-set");
        JinterUIManager.ShowAlert("Level up!", new AlertLevelUp((27, 28), (260, 270), (26, 27), (52, 54), (52, 54), (13, 14)), null);
        Save("alert-level-up");
        JinterUIManager.ShowAlert("Rewards", 1200, -5, 1, null);
        Save("alert-rewards");
        // Gains get a plus and a comma at the thousands, losses keep their minus. Popups before
        // this one have digits too, such as "stage 5", but they are covered and so not among the
        // texts.
        Assert.Equal(["+ 1,200", "-5", "+ 1"], client.Screen.Texts.Where(static text => text.Any(char.IsDigit))); // they have counted up
        JinterUIManager.ShowConfirm("Campaign", "Do you want to leave the battle? What you have found so far is lost.", "Leave", "Stay", null);
        Save("confirm");
        JinterUIManager.ShowTutorial("Your heroes fight on their own. Give them items, and they do the rest.", null);
        Save("tutorial-notice");

        // The half second lets the popup before it go out of sight, as none is closed in between.
        // The pictures are for the eye; the test itself only asks that there is some text.
        void Save(string name)
        {
            client.Screen.StepSeconds(0.5);
            client.SavePng("popups/" + name);
            Assert.NotEmpty(client.Screen.Texts);
        }
    }
}
