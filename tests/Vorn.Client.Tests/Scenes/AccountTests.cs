/*
 * Plays the ways into the game on a LobbyScreen: the agreement, the logins, the nickname, the
 * notice in the lobby and an account that is opened elsewhere. The tests click and type, let the
 * screen step so that panels can follow, and read the result from the shared UserInfo.Instance.
 * OpenNicknamePanel starts the game and goes through ShowLogins to the name field, which Type then
 * fills.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes;

public sealed class AccountTests : IDisposable
{
    private readonly LobbyScreen player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void Without_a_tick_nobody_starts()
    {
        player.Start();
        player.WaitFor<ServiceAgreementUI>();
        player.Screen.Click("Start game");
        player.Screen.StepSeconds(0.5);
        // Starting without agreeing brings up an alert and creates no user data.
        Assert.NotNull(player.Find<Alert>());
        Assert.False(UserInfo.Instance.IsUserData());
    }

    [Theory]
    [InlineData("Google")]
    [InlineData("Guest")]
    public void A_player_with_a_name_of_their_own_finds_the_account_again(string way)
    {
        OpenNicknamePanel(way);
        player.SavePng("nickname");

        // No name, and one with a blank: each is refused, told why, and another can be typed at once.
        foreach (var refused in new[] { "", "Ju per" })
        {
            Type(refused);
            player.Screen.Press(Key.Enter);
            player.Screen.Press(Key.Enter); // an impatient player is told once
            // One popup after two presses: the second Enter must not stack another alert on the
            // first.
            Assert.Equal(1, JinterUIManager.PopupCount);
            player.Find<Alert>()!.OnClickConfirm();
            player.Screen.StepSeconds(0.5);
            Assert.True(player.Find<TextInput>() is { IsFocused: true } field && field.Text.Length == 0);
        }

        Type("Juniper8th"); // longer than there is room for
        player.Screen.Click("createAccount");
        player.WaitFor<NewFirstHeroSelector>();
        // A name that is too long is cut to its first MaxNicknameLength characters and not
        // refused.
        Assert.Equal("Juniper8th"[..Consts.MaxNicknameLength], UserInfo.Instance.LocalUserData.NickName);
        // The rest logs in again through the same button to find the old account, which is
        // expected of Google only.
        if (way == "Guest")
            return;

        // The identity leads back to the account, also when the device has forgotten it.
        var account = UserInfo.Instance.LocalUserData.AccountName;
        UserInfo.Instance.DeleteUserData();
        player.Start();
        ShowLogins();
        player.Screen.Click(way);
        // No hero was chosen the first time, so the recovered account comes to the hero choice
        // again and not to the lobby.
        player.WaitFor<NewFirstHeroSelector>();
        Assert.Equal(account, UserInfo.Instance.LocalUserData.AccountName);
    }

    [Fact]
    public void A_picture_notice_waits_in_the_lobby_until_it_is_dismissed_for_the_day()
    {
        player.EnterLobby();
        UserInfo.Instance.SetFirstUpgradeExplanation(true);

        player.Start();
        player.WaitFor<EventNoticeUI>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("notice");
        // Ticking the toggle both closes the notice and keeps it away on the later starts below.
        player.Find<EventNoticeUI>()!.OnClickToggle(true);
        player.Screen.StepSeconds(0.5);
        Assert.Null(player.Find<EventNoticeUI>());

        player.Start();
        player.WaitFor<MainSceneUI>();
        player.Screen.StepSeconds(1);
        player.Start();
        player.WaitFor<MainSceneUI>();
        Assert.Null(player.Find<EventNoticeUI>());
    }

    /// <summary>
    /// Needs a started game. The agreement is ticked before the logins are opened, and the half
    /// second lets their panel appear.
    /// </summary>
    private void ShowLogins()
    {
        player.WaitFor<ServiceAgreementUI>();
        player.Screen.Click("agree");
        player.Screen.Click("Account");
        player.Screen.StepSeconds(0.5);
    }

    private void OpenNicknamePanel(string way)
    {
        player.Start();
        ShowLogins();
        player.SavePng("logins");
        player.Screen.Click(way);
        // A guest is asked to confirm first, while Google leads straight to the name.
        if (way == "Guest")
        {
            player.Screen.StepSeconds(0.5);
            player.Screen.Click("Confirm");
        }

        player.Screen.WaitUntil(() => player.Find<TextInput>() is not null);
        player.Screen.StepSeconds(0.5);
    }

    /// <summary>
    /// Clears the field directly, then clicks it so that it has the focus when the keys arrive. The
    /// two steps let the input be handled before a test goes on.
    /// </summary>
    private void Type(string name)
    {
        var input = player.Find<TextInput>()!;
        input.Text = "";
        player.Screen.Click(input);
        player.Screen.Type(name);
        player.Screen.Step(2);
    }

    [Fact]
    public void Who_opens_the_account_elsewhere_reads_so_here_and_gets_it_back()
    {
        player.EnterLobby();
        var code = player.Ask(new RequestRestoreCode()).RestoreCode;
        // The code is exchanged for the account's AuthInfo by a neighbour made without any; a
        // second neighbour logs in with it, and so this account is now open in two places.
        var restored = new Neighbour(player).Ask(new RequestAccountByRestoreCode(code)).AuthInfo;
        new Neighbour(player, restored).Ask(new Login(0));

        player.WaitFor<Alert>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("played-elsewhere");
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.PlayedElsewhere), player.Screen.Texts);
        player.Screen.Press(Key.Enter);
        // Confirming the alert leads back to the first scene, and from there into the lobby
        // without another click. The last request shows that the account is in use here again.
        player.Screen.WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.InitScene);
        player.WaitFor<MainSceneUI>();
        Assert.False(player.Ask(new GetNewGlobalChats(0, null)).IsPlayedElsewhere);
    }
}
