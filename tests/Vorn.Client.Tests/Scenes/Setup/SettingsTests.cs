/*
 * Works the settings, the profile and the battle log as a player would, on a client with servers
 * of its own. The constructor enters the lobby, so each test begins there; OpenSettings and the
 * two Click helpers lead to the dialogs and wait until they have settled. Results are read from
 * the texts on the screen, from static state such as UserInfo, or from the servers' store. A
 * further Start shows what outlives the session.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine.Platform;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes.Setup;

public sealed class SettingsTests : IDisposable
{
    private readonly LobbyScreen player = new(level: AccountAdminLevel.Administrator);

    public SettingsTests() => player.EnterLobby();

    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => player.Dispose();

    [Fact]
    public void Another_language_reaches_every_text_and_is_kept()
    {
        OpenSettings("settings");
        // Each popup is closed again before the next, as its button lies on the settings
        // underneath.
        foreach (var (popup, button) in new[] { ("language", "Language"), ("server", "Server"), ("restore", "Restore"), ("review", "Review") })
        {
            Click(button);
            player.SavePng("settings-" + popup);
            Click("Close");
        }

        Click("Language");
        // Rows are chosen by their place: index 3 is the fourth, Japanese.
        Click(player.Find<SelectLanguageUI>()!.Descendants().OfType<ChoiceRow>().ElementAt(3));
        player.WaitFor<MainSceneUI>();
        Assert.Equal(LanguageType.Japanese, ApplicationManager.Language);
        Assert.Equal("Japanese", Device.Current.Preferences.GetString(ApplicationManager.DEVICE_LANGUAGE));
        // One word that must have come and one that must have gone, so a lobby that kept its old
        // texts is noticed.
        Assert.Contains("ストーリー", player.Screen.Texts);
        Assert.DoesNotContain("Campaign", player.Screen.Texts);
    }

    [Fact]
    public void Volumes_are_heard_at_once_and_kept()
    {
        OpenSettings("settings");
        player.Find<SetupUI>()!.OnChangeSound(0.25f);
        // The slider's handlers are called directly, so a value out of range can be given: 7 is
        // held at 1.
        player.Find<SetupUI>()!.OnChangeBackgroundMusic(7);
        Assert.Equal((0.25f, 1f), (SoundManager.SoundVolume(), SoundManager.BackgroundMusicVolume()));

        // A new start has to bring back the volumes from what was stored.
        player.Start();
        player.WaitFor<MainSceneUI>();
        Assert.Equal((0.25f, 1f), (SetupControl.SoundVolume, SetupControl.BackgroundMusicVolume));
    }

    [Fact]
    public void The_help_has_a_page_for_each_thing()
    {
        OpenSettings("settings");
        Click("Advice");
        foreach (var page in new[] { "Arena", "Dungeon", "Labyrinth", "Stats", "Good effects", "Bad effects" })
        {
            // A tab is known by the label inside it. First throws if a page has no tab, which is
            // the actual check of this test.
            Click(player.Find<AdviceUI>()!.Descendants().OfType<Tab>().First(tab => tab.Descendants().OfType<Label>().Any(label => label.Text == page)));
            player.SavePng("help-" + page);
        }
    }

    [Theory]
    [InlineData("Google")]
    [InlineData("Apple")]
    public void An_identity_is_tied_to_the_account_and_leads_back_to_it(string service)
    {
        // Kept for the end, when the same identity has to lead back to this account from another
        // one.
        var account = User.LocalUserData.AccountName;
        OpenSettings("settings");
        Click("Link" + service);
        player.WaitFor<Alert>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("settings-linked");
        Click("OK");
        Click("Logout" + service);
        player.WaitFor<ServiceAgreementUI>();
        // Logging out has to remove the account from this computer, or EnterLobby would not make a
        // new player.
        Assert.False(User.IsUserData());

        // A new player, who remembers that there was an account.
        player.EnterLobby();
        Assert.NotEqual(account, User.LocalUserData.AccountName);
        OpenSettings("settings");
        Click("Link" + service);
        // This time the identity already belongs to an account, so the player is asked whether to
        // switch instead of being told that it is tied.
        player.WaitFor<Confirm>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("settings-switch");
        Click("Confirm");
        Click("OK");
        player.WaitFor<MainSceneUI>();
        Assert.Equal(account, User.LocalUserData.AccountName);
    }

    [Fact]
    public void A_restore_code_opens_the_account_on_another_computer()
    {
        var (account, nickname) = (User.LocalUserData.AccountName, User.LocalUserData.NickName);
        // Asked for while the account is still logged in. Deleting the data then makes this client
        // another computer, while the servers keep the account.
        var code = player.Ask(new RequestRestoreCode()).RestoreCode;
        User.DeleteUserData();
        player.EnterLobby();

        OpenSettings("settings");
        Click("Restore");
        player.Screen.Type("WRONG-CODE");
        Click("Confirm");
        player.WaitFor<Alert>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("settings-restore-refused");
        Click("OK");
        // Set directly, which replaces the refused code; typing might add to it.
        player.Find<TextInput>()!.Text = code;
        Click("Confirm");
        player.WaitFor<MainSceneUI>();
        Assert.Equal((account, nickname), (User.LocalUserData.AccountName, User.LocalUserData.NickName));
    }

    [Fact]
    public void Arena_wins_are_on_the_board_and_among_the_achievements()
    {
        player.Ask(new GetNewGlobalChats(0, null)); // the residents move in
        // The longest name allowed, in wide letters, so the search for text faults in Open also
        // tests the tightest case. It is the key for finding the account on the servers, too.
        var name = new string('龍', Consts.MaxNicknameLength);
        player.Ask(new ChangeNickname(name));
        // The name was changed by a bare request; the new login brings it to the client.
        player.Start();
        player.WaitFor<MainSceneUI>();
        OpenSettings("settings");
        Open<LeaderboardUI>("Leaderboard", "leaderboard-none");
        Assert.Equal([name, "0"], OwnPlace());
        Open<AchievementsUI>("Achievement", "achievements-none");
        Assert.Contains("0/5", player.Screen.Texts);

        // Won while nobody looked: the next login reports it.
        player.Servers.Players.Transact(() =>
        {
            var account = player.Servers.Players.FindByNickname(name)!;
            account.Resources.Win = 12;
            player.Servers.Players.Save(account);
        });
        player.Start();
        player.WaitFor<MainSceneUI>();
        // The reports may arrive after the lobby is in sight. Twelve wins reach two goals, the
        // first of them at 5, and the next one shown is 50.
        player.Screen.WaitUntil(() => player.Servers.Players.Transact(() => player.Servers.Players.FindByNickname(name)!.ArenaAchievements.Count) == 2, "the reports");
        OpenSettings("settings");
        Open<LeaderboardUI>("Leaderboard", "leaderboard");
        Assert.Equal([name, "12"], OwnPlace());
        Open<AchievementsUI>("Achievement", "achievements");
        // Two goals reached today, so today's date stands there twice.
        Assert.Equal(2, player.Screen.Texts.Count(text => text == TimeControl.GetYMD(TimeControl.Clock.GetLocalNow().Ticks)));
        Assert.Contains("12/50", player.Screen.Texts);

        player.StopServers();
        Click("Close");
        Click("Leaderboard");
        player.WaitFor<Alert>();
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.SocialLoginFailed), player.Screen.Texts);

        // The player's own place comes last on the board, so its last two labels are the name and
        // the wins.
        string[] OwnPlace() => [.. player.Find<LeaderboardUI>()!.Descendants().OfType<Label>().Where(static label => label.ActiveInTree).Select(static label => label.Text).TakeLast(2)];

        void Open<T>(string button, string picture) where T : UIItem
        {
            // An open dialog is closed first, so that the button is looked for on the screen below
            // it.
            if (player.Find<Dialog>() is not null)
                Click("Close");
            Click(button);
            player.WaitFor<T>();
            player.SavePng(picture);
            Assert.Empty(TextFaults.Find(player.Screen));
        }
    }

    [Fact]
    public void The_profile_shows_the_player_who_can_take_another_name()
    {
        User.UserResourceData.Win = 1;
        // One win in eight battles is 12.5 percent, which is shown as 12.
        User.UserResourceData.Lose = 7;
        Click("UserInformationUI");
        Click("LevelInformation");
        player.SavePng("profile");
        Assert.Contains("12 %", player.Screen.Texts);
        Click("LevelInformation");
        Click("RecentRecord");
        player.WaitFor<Alert>();
        player.Screen.StepSeconds(0.4);
        Click("OK"); // nothing has been played yet

        Click("ChangeName");
        player.SavePng("profile-name");
        player.Screen.Type("Juniper");
        Click("Confirm");
        player.WaitFor<MainSceneUI>();
        Assert.Contains("Juniper", player.Screen.Texts);
        Assert.True(User.NicknameChanged);
    }

    [Fact]
    public void The_battle_log_tells_who_won()
    {
        var name = User.LocalUserData.NickName;
        // Names in several scripts and widths, one for each place of two teams of three, to try
        // the room in a row.
        string[] others = ["Mira", "HeroWQMG", "달빛여우단장입니다"[..8], "WWWWWWWW", "月明かりの狐さん", "Tabitha"];
        var heroes = TemplateContainer<CharactersTemplate>.Values.Where(static hero => hero.IsPlayableCharacter).ToList();
        // The flag is false for games 1 and 4 only, so five of the seven are true. Six times "Win"
        // is expected all the same: a row says it whichever side has won.
        var battles = Enumerable.Range(0, 7).Select(game => (Battle(game), game % 3 != 1, default(DateTime))).ToList();
        JinterUIManager.AddAbsoluteUI<UserBattleDataUI>().Setup(battles);
        player.Screen.StepSeconds(0.5);
        player.SavePng("profile-battles");
        Assert.Equal(6, player.Screen.Texts.Count(static text => text == "Win")); // one for each row in sight
        Assert.Empty(TextFaults.Find(player.Screen));

        BattleModel Battle(int game)
        {
            // The player moves on by one place per game: in game 4 it is place 4, in the second
            // team, and in game 6 place 0 again. Heroes go on by six per game, so place 2 of game
            // 1 takes hero 8, wrapping at the end of the list.
            PlayerModel Player(int place) => new(
                place == game % 6 ? name : others[place], 0, false, new CharacterData { TemplateId = heroes[(game * 6 + place) % heroes.Count].Id }, [], [], [], []);
            return new BattleModel(game, GameMode.PVP, [.. Enumerable.Range(0, 3).Select(Player)], [.. Enumerable.Range(3, 3).Select(Player)]);
        }
    }

    private void OpenSettings(string picture)
    {
        Click("Settings");
        player.SavePng(picture);
    }

    /// <summary>
    /// When the node is missing, the texts on the screen go into the message, which tells where the
    /// test got stuck.
    /// </summary>
    private void Click(string name) => Click(player.Screen.Find(name) ?? throw new ArgumentException($"There is no {name} among {string.Join(" | ", player.Screen.Texts)}"));

    /// <summary>
    /// Waits for loading to end before the half second, as an answer may only then begin to open a
    /// screen.
    /// </summary>
    private void Click(Engine.Node node)
    {
        player.Screen.Click(node);
        player.Screen.StepUntil(static () => !JinterUIManager.IsLoading());
        player.Screen.StepSeconds(0.5);
    }
}
