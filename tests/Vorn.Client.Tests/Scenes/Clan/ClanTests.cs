/*
 * Plays clan life through the client's windows: the player clicks and types on a screen while a
 * Neighbour, and once a second one as guest, sends requests that change clans from outside those
 * windows. The constructor brings the player into the lobby before each test, and results are read
 * from UserInfo.Instance and ClanControl as well as from the texts shown. Small helpers at the end
 * take pictures, close messages and find a person's row. Windows and answers need time, so the
 * steps wait for a condition or let the screen run on before the next click; leaving out such a
 * wait lets a click come too early.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;
using Vorn.LocalServer.Clans;

namespace Vorn.Client.Tests.Scenes.Clan;

public sealed class ClanTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new ClanTests for each test, so each one has its own LobbyScreen. The tests
    /// hand out gems with CreateCashByAdmin, hence the administrator.
    /// </summary>
    private readonly LobbyScreen player = new(level: AccountAdminLevel.Administrator);

    public ClanTests() => player.EnterLobby();

    /// <summary>
    /// Reads UserInfo.Instance at each use instead of keeping the object, so that the checks go by
    /// the instance that is current after a Start.
    /// </summary>
    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_clan_is_founded_takes_somebody_in_and_is_given_up()
    {
        // The gems are granted before Start, and the balance is read only once the main scene is
        // there, so the price checked below is taken from a balance that the client has loaded.
        player.Ask(new CreateCashByAdmin(1000));
        player.Start();
        player.WaitFor<MainSceneUI>();
        var gems = User.UserResourceData.Cash;
        ClanControl.OpenList();
        player.WaitFor<ClanListUIItem>();
        Look("clan-list");
        player.Screen.Click("CreateClan");
        player.WaitFor<ClanCreateUI>();
        Look("clan-create");
        // The space makes the name unfit: a message comes, no clan exists, and the window stays
        // open. The second name is typed straight into it, and the clan must be called just "Two",
        // with nothing left of the first attempt.
        player.Screen.Type("Two words");
        player.Screen.Press(Key.Enter);
        Answer(StringsHelper.Message.Containscharactersthatcannotbeused);
        Assert.Null(User.ClanData);
        player.Screen.Type("Two");
        player.Screen.Press(Key.Enter);
        Answer(StringsHelper.Message.CreateClanSuccess);
        Assert.Equal(("Two", ClanClass.Leader, gems - Consts.ClanCreateGem), (User.ClanData!.Name, ClanControl.OwnClass, User.UserResourceData.Cash));
        Assert.False(ClanControl.ClanListUI.IsOpen || ClanControl.ClanCreateUI.IsOpen);

        var neighbour = new Neighbour(player);
        // This clan has not been opened with UpdateClanAutoJoin, so the request waits among the
        // applicants until the leader accepts it.
        neighbour.Ask(new CreateClanJoin("Two"));
        ClanControl.LoadClanInformationAsync();
        player.WaitFor<ClanInformationUIItem>();
        Look("clan");
        player.Screen.Click("Applicants");
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(neighbour.Nickname));
        Look("clan-requests");
        player.Screen.Click(FindRow<ClanApprovalUIItem>(neighbour.Nickname).Find("Accept")!);
        // Gives the click time to raise the loading sign. Without this step the wait below could
        // be over before the request has begun.
        player.Screen.StepSeconds(0.2);
        player.Screen.WaitUntil(static () => !JinterUIManager.IsLoading());
        Look("clan-requests-2");
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.ClanNoApplicants), player.Screen.Texts);
        // Escape leads back to the clan's window, which must list the new member without being
        // opened again.
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        Assert.Contains(neighbour.Nickname, player.Screen.Texts);

        var asked = ClanControl.IsStillAsync(static () => true);
        Assert.True(JinterUIManager.IsLoading()); // nobody leaves before the answer, or clicks again
        player.Screen.WaitUntil(() => asked.IsCompleted && !JinterUIManager.IsLoading());
        // With a second member in the clan, the leader is told that it cannot be deleted. The same
        // button leads to a question further below, once the neighbour has left.
        player.Screen.Click("DeleteClan");
        Answer(StringsHelper.Message.ClanInfoDeleteErrorNo);
        ClickDetails(neighbour.Nickname);
        player.WaitFor<ClanMemberDataUI>();
        Look("clan-member");
        // The one button works both ways: this click and Enter make the neighbour an elder, the
        // next pair takes the grade back. The text waited for after each shows that the change has
        // arrived.
        player.Screen.Click("Elder");
        player.Screen.StepSeconds(0.5);
        player.Screen.Press(Key.Enter);
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.ClanInfoElderExile)));
        player.Screen.StepSeconds(0.5);
        // An elder cannot be exiled, so the first attempt only brings a message. After the step
        // down the same click closes the member's window, and the name leaves the list.
        player.Screen.Click("Exile");
        Answer(StringsHelper.Message.ClanExileElderNo);
        player.Screen.Click("Elder");
        player.Screen.StepSeconds(0.5);
        player.Screen.Press(Key.Enter);
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.ClanInfoMemeberElderAdvancement)));
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("Exile");
        player.Screen.WaitUntil(static () => !ClanControl.ClanMemberDataUI.IsOpen);
        player.Screen.StepSeconds(0.5);
        Assert.DoesNotContain(neighbour.Nickname, player.Screen.Texts);

        player.Screen.Click("ChangeMark");
        player.WaitFor<ClanSymbolChangeUI>();
        Look("clan-emblem");
        // Chosen by position: ElementAt counts from zero, so this is the ninth button in the order
        // of Descendants. A button added ahead of it would shift the choice.
        player.Screen.Click(player.Find<ClanSymbolChangeUI>()!.Descendants().OfType<Button>().ElementAt(8));
        player.Screen.Click("Change");
        player.Screen.WaitUntil(static () => !ClanControl.ClanSymbolChangeUI.IsOpen);
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("ChangeIntroduction");
        player.WaitFor<ClanIntroductionUI>();
        // Tags and a placeholder must come back letter for letter. The wait below compares the
        // whole text, so it would fail if the tags were taken for markup or {0} for a value to
        // fill in.
        player.Screen.Type("Foxes <b>welcome</b> {0}");
        Look("clan-introduction");
        player.Screen.Click("Change");
        player.Screen.WaitUntil(() => !ClanControl.ClanIntroductionUI.IsOpen && player.Screen.Texts.Contains("Foxes <b>welcome</b> {0}"));
        player.Screen.StepSeconds(0.5);

        // The last one leaves while the leader looks at the list.
        neighbour.Ask(new CreateClanJoin("Two"));
        player.Ask(new AcceptClanJoin(neighbour.Nickname));
        // The join and its acceptance went past the windows, so the client is made to load its
        // clan again. Only then does the list show the neighbour, who leaves right after.
        _ = ClanControl.UpdateOwnAsync();
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(neighbour.Nickname));
        neighbour.Ask(new WithdrawClan());
        player.Screen.Click("DeleteClan");
        // The neighbour's row, loaded before the withdrawal, must not stand in the way of
        // deleting. Answer presses Enter, which here says yes to the question.
        Answer(StringsHelper.Message.ClanInfoDeleteYes);
        player.Screen.WaitUntil(static () => User.ClanData is null && !ClanControl.ClanInformationUI.IsOpen);
    }

    [Fact]
    public void Who_asks_a_clan_of_the_list_is_taken_in_or_has_to_wait()
    {
        var neighbour = new Neighbour(player);
        // Founding a clan costs gems, so the neighbour is given some first.
        neighbour.Ask(new CreateCashByAdmin(1000));
        neighbour.Ask(new CreateClan("Moles", Regions.Korea));
        ClanControl.OpenList();
        player.WaitFor<ClanListUIItem>();
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("ClanSearch");
        player.Screen.Type("Moles");
        player.Screen.Press(Key.Enter);
        // The leader's nickname on the screen shows that the search has found this clan.
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(neighbour.Nickname) && !JinterUIManager.IsLoading());
        player.Screen.Click("Apply");
        player.WaitFor<ClanInformationMiniUI>();
        // The clan disappears while its summary is open, so Join asks for something that no longer
        // exists. The refusal must close the summary and leave an empty list.
        neighbour.Ask(new DeleteClan("Moles"));
        player.Screen.Click("Join");
        AnswerRefusal("Unknown");
        player.Screen.WaitUntil(() => !ClanControl.ClanInformationMiniUI.IsOpen && player.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.ClanNotFound)));
        Look("clan-list-empty");
        player.Screen.Click("Refresh");
        player.WaitFor<ClanListUIItem>();
        player.Screen.Click("Apply");
        player.WaitFor<ClanInformationMiniUI>();
        Look("clan-summary");
        player.Screen.Click("Join");
        player.Screen.WaitUntil(static () => !ClanControl.ClanInformationMiniUI.IsOpen);
        player.Screen.StepSeconds(0.5);
        // The clan taken from the refreshed list may admit people at once or want to be asked
        // first, so both ends are right: either the request is confirmed by a message, or the
        // player is a member and the list has closed.
        if (User.ClanData is null)
            Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.ClanListComplete), player.Screen.Texts);
        else
            Assert.False(ClanControl.ClanListUI.IsOpen);

        ClanControl.ClanListUI.Close();
        // The player may or may not be in a clan by now, so the dungeon and shop windows have to
        // open in both cases.
        ClanControl.OpenDungeonInformation();
        player.Screen.StepSeconds(0.2);
        player.Screen.WaitUntil(static () => !JinterUIManager.IsLoading());
        Look("clan-dungeon");
        player.Screen.Click("Rules");
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.ClanDungeonInformationRule1), player.Screen.Texts);
        Look("clan-dungeon-rules");
        ClanControl.ClanDungeonInformationUI.Close();
        ClanShopControl.Open();
        Look("clan-shop");
        player.Screen.Click("Box");
        Look("clan-shop-2");
    }

    /// <returns>The clan's leader, who has promoted the player meanwhile.</returns>
    private Neighbour LookAtClanAsElder()
    {
        var neighbour = new Neighbour(player);
        neighbour.Ask(new CreateCashByAdmin(1000));
        neighbour.Ask(new CreateClan("Owls", Regions.Korea));
        // Open the clan first: AutoJoinAsync below then makes the player a member without
        // anybody's approval.
        neighbour.Ask(new UpdateClanAutoJoin("Owls", true));
        ClanControl.AutoJoinAsync("Owls", static () => { });
        // The leader can promote only a member, so the joining must be complete before the next
        // request. The clan's window is loaded after the promotion and therefore opens with an
        // elder's rights.
        player.Screen.WaitUntil(static () => User.ClanData is not null);
        neighbour.Ask(new ChangeClanClass(User.LocalUserData.NickName, ClanClass.Elder));
        ClanControl.LoadClanInformationAsync();
        player.WaitFor<ClanInformationUI>();
        player.Screen.StepSeconds(0.5);
        return neighbour;
    }

    [Fact]
    public void A_leader_hands_the_clan_over()
    {
        player.Ask(new CreateCashByAdmin(1000));
        player.Ask(new CreateClan("Foxes", Regions.Korea));
        player.Ask(new UpdateClanAutoJoin("Foxes", true));
        var neighbour = new Neighbour(player);
        neighbour.Ask(new AutoJoinClan("Foxes"));
        var isDone = false;
        ClanControl.ChangeClanMasterAsync(neighbour.Nickname, () => isDone = true);
        player.Screen.WaitUntil(() => isDone);
        // Asks the server for the members afresh, so the check does not depend on what the client
        // has noted about the change.
        Assert.Equal(neighbour.Nickname, ClanControl.GetClanLeader(player.Ask(new LoadClanInfo("Foxes")).ClanData.Members));
    }

    [Fact]
    public void A_new_grade_shows_when_the_clan_is_looked_at_and_when_the_old_one_is_missed()
    {
        var neighbour = LookAtClanAsElder();
        // The player joined as a plain member, so reaching the applicants shows that loading the
        // clan has brought the new grade along.
        player.Screen.Click("Applicants");
        player.WaitFor<ClanApprovalUI>();
        neighbour.Ask(new ChangeClanClass(User.LocalUserData.NickName, ClanClass.Member));
        // The task is not awaited, because the test itself has to keep the screen running for the
        // answer to arrive. The promotion is refused to a plain member, and after that OwnClass
        // must have caught up.
        _ = ChatControl.GlobalChatAsync(ChatType.ClanPromotion, "Owls");
        AnswerRefusal("NotAllowed");
        player.Screen.WaitUntil(static () => ClanControl.OwnClass == ClanClass.Member);
    }

    [Fact]
    public void What_others_have_changed_is_known_after_the_first_refusal()
    {
        var neighbour = LookAtClanAsElder();

        var guest = new Neighbour(player, "guest");
        guest.Ask(new CreateClanJoin("Owls"));
        player.Screen.Click("Applicants");
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(guest.Nickname));
        // The guest has applied, but this clan also lets people join by themselves. Doing so uses
        // up the application, and Accept then finds no applicant, while the guest must appear
        // among the members.
        guest.Ask(new AutoJoinClan("Owls"));
        player.Screen.Click("Accept");
        AnswerRefusal("NoApplicant");
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.ClanNoApplicants)));
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        Assert.Contains(guest.Nickname, player.Screen.Texts);

        ClickDetails(guest.Nickname);
        player.WaitFor<ClanMemberDataUI>();
        player.Screen.StepSeconds(0.5);
        // The guest leaves while the member's window is open. Exile is refused, and both the
        // window and the row must go.
        guest.Ask(new WithdrawClan());
        player.Screen.Click("Exile");
        AnswerRefusal("NoMember");
        player.Screen.WaitUntil(() => !ClanControl.ClanMemberDataUI.IsOpen && !player.Screen.Texts.Contains(guest.Nickname));

        guest.Ask(new AutoJoinClan("Owls"));
        _ = ClanControl.UpdateOwnAsync();
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(guest.Nickname));
        // This time the guest leaves before the details are opened, so the click on the outdated
        // row itself is refused.
        guest.Ask(new WithdrawClan());
        ClickDetails(guest.Nickname);
        AnswerRefusal("NoMember");
        player.Screen.WaitUntil(() => !player.Screen.Texts.Contains(guest.Nickname));

        guest.Ask(new CreateClanJoin("Owls"));
        player.Screen.Click("Applicants");
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(guest.Nickname));
        // Takes the elder's rights away while the applicants are on display. The refusal must
        // close that window and hide the button to it; the pattern below accepts a button that is
        // hidden as well as one that is missing.
        neighbour.Ask(new ChangeClanClass(User.LocalUserData.NickName, ClanClass.Member));
        player.Screen.Click("Accept");
        AnswerRefusal("NotAllowed");
        player.Screen.WaitUntil(() => !ClanControl.ClanApprovalUI.IsOpen && player.Screen.Find("Applicants") is not { ActiveInTree: true }, "what a member may do");
        player.Screen.StepSeconds(0.5);

        // The player is already out when LeaveClan is clicked, so a message about the change comes
        // instead of the usual way out, followed by the main scene.
        neighbour.Ask(new ExileClanMember(User.LocalUserData.NickName));
        player.Screen.Click("LeaveClan");
        Answer(StringsHelper.Message.ClanChanged);
        player.WaitFor<MainSceneUI>();
        Assert.Null(User.ClanData);
    }

    [Fact]
    public void What_a_grown_clan_may_buy_is_open_at_once()
    {
        player.JoinClan();
        player.Start();
        player.WaitFor<MainSceneUI>();
        User.ClanData!.Exp = 0; // as it was at the login
        // Writes the highest Exp of all clan levels straight into the server's store. The client
        // is not told and still holds the 0 set above.
        player.Servers.Players.Transact(() =>
        {
            var clans = player.Servers.Get<ClanStore>();
            var clan = clans.Find(User.ClanData.Name)!;
            clan.Exp = TemplateContainer<ClanTemplate>.Values.Max(static level => level.Exp);
            clans.Save(clan);
        });
        ClanShopControl.Open();
        // Directly after opening, the shop goes by the old Exp and shows locks. They must vanish
        // by themselves once the clan has been loaded, without the shop being opened again.
        Assert.True(CountLocks() > 0);
        player.Screen.WaitUntil(() => CountLocks() == 0, "the clan as it is");

        // A lock is recognised by a visible label beginning with "Needs", so the count depends on
        // the English text and on that exact spelling.
        int CountLocks() => player.Find<ClanShopUI>()!.Descendants().OfType<ShopUICategoryItem>()
            .SelectMany(static card => card.Descendants().OfType<Label>()).Count(static label => label is { ActiveInTree: true, Text: ['N', 'e', 'e', 'd', 's', ..] });
    }

    [Fact]
    public void Who_starts_over_in_the_clans_shop_finds_each_card_once()
    {
        player.JoinClan();
        player.Start();
        player.WaitFor<MainSceneUI>();
        ClanShopControl.Open();
        var cards = CountCards();

        // Starts over while the shop is still open. Cards added on top of those from the first
        // time would raise the count.
        player.Start();
        player.WaitFor<MainSceneUI>();
        ClanShopControl.Open();
        Assert.Equal(cards, CountCards());

        int CountCards() => player.WaitFor<ClanShopUI>().Descendants().OfType<ShopUICategoryItem>().Count();
    }

    private void ClickDetails(string nickname) => player.Screen.Click(FindRow<ClanInformationUIItem>(nickname).Find("Details")!);

    /// <summary>
    /// Single throws when no row or more than one fits, so the nickname must be on the screen
    /// before this is called. Hidden rows are left out, and a label must equal the nickname, not
    /// just contain it.
    /// </summary>
    private TRow FindRow<TRow>(string nickname) where TRow : Node =>
        player.Screen.Game.Root.Descendants().OfType<TRow>().Single(row => row.ActiveInTree && row.Descendants().OfType<Label>().Any(label => label.Text == nickname));

    private void Look(string name)
    {
        player.Screen.StepSeconds(0.7);
        player.SavePng(name);
    }

    /// <summary>
    /// Reasons are kept in the table of strings under a prefix: "NoMember" is looked up as
    /// "Refusal_NoMember", and its Id serves as the message to wait for.
    /// </summary>
    private void AnswerRefusal(string reason) => Answer((StringsHelper.Message)TemplateContainer<StringsTemplate>.Find("Refusal_" + reason).Id);

    private void Answer(StringsHelper.Message text)
    {
        var told = StringsHelper.GetMessage(text);
        // The message may be part of a longer text, so containing it is enough. It also names the
        // wait, which tells what was missing if it runs out.
        player.Screen.WaitUntil(() => JinterUIManager.PopupCount > 0 && player.Screen.Texts.Any(shown => shown.Contains(told, StringComparison.Ordinal)), told);
        player.Screen.StepSeconds(0.4);
        // Enter closes a plain message and agrees to a question. The pauses around it let the
        // popup take the key and then get out of the way of the next click.
        player.Screen.Press(Key.Enter);
        player.Screen.StepSeconds(0.5);
    }
}
