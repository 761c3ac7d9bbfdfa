/*
 * Tests UserInfo, which holds the player's data and keeps the account on disk, and LoginNews,
 * which derives notices from a login answer. The tests of the files save an account, damage, lock
 * or move files in the shell's folder, and load again, mostly with a new UserInfo, so that the
 * result comes from the disk and not from memory. UserData.dat holds the account and UserData.key
 * the key for its password; UserData.previous.dat and UserData.key.copy stand behind them. What
 * cannot be read is set aside under a name with .bad, and several tests rely on getting it back
 * from there.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Tests.NetworkModule;

[Collection(nameof(MainThread))]
public sealed class UserInfoTests : IDisposable
{
    private readonly FakeShell shell = new();

    private string AccountFile => Path.Combine(shell.DataFolder, "UserData.dat");

    public void Dispose() => shell.Dispose();

    [Fact]
    public void A_login_fills_the_model_before_the_features_hear_of_it()
    {
        var user = new UserInfo(shell);
        LoginNews? news = null;
        bool? tutorialDone = null;
        // Runs inside SetUser. The comparison holds only if the model has been filled before the
        // event is raised.
        user.LoggedIn += (login, loginNews) =>
        {
            Assert.Equal(login.FirstHeroId, user.GetFirstHeroId());
            news = loginNews;
        };

        user.SetUser(
            new LoginResponse
            {
                Nickname = "Ann",
                DeckInfos = [new DeckInfo { Index = 1, Characters = [5, -1, 7, -1, -1, 9] }],
                LeftPremiumSeconds = 60,
                FirstHeroId = 1002,
            },
            done => tutorialDone = done);

        Assert.NotNull(news);
        Assert.True(tutorialDone);
        Assert.True(user.IsPremiumUser());
        // The -1 entries are empty places and are dropped: 5, -1, 7, -1, -1, 9 becomes 5, 7, 9.
        Assert.Equal([5, 7, 9], Assert.Single(user.DeckInfos).Characters);
        // Nothing here calls SaveUserData, so the name can be on the disk only because SetUser has
        // saved it.
        var savedAccount = new UserInfo(shell);
        savedAccount.LoadUserData();
        Assert.Equal("Ann", savedAccount.LocalUserData.NickName);
    }

    [Theory]
    [InlineData(false, true, "Foxes:a Foxes:b1 Foxes:b2")]
    [InlineData(true, false, null)]
    public void A_player_on_the_way_back_into_a_game_hears_nothing_of_the_tournament(bool inGame, bool matchResult, string? rankers)
    {
        // The rankers come unsorted with the ranks 3, 1, 2, 2, 5. Three remain, in the order of
        // rank: a, b1 and b2. The two who share rank 2 leave no place for c with rank 3. With a
        // game to reconnect to, both notices are left out.
        var news = LoginNews.Of(new LoginResponse
        {
            GameToReconnectInfo = inGame ? new GameToReconnectInfo() : null,
            NeedTodayMatchResultNotice = true,
            PreviousTournamentInfo = new PreviousTournamentInfo { Rankers = [Ranker("c", 3), Ranker("a", 1), Ranker("b1", 2), Ranker("b2", 2), Ranker("e", 5)] },
        });

        Assert.Equal(matchResult, news.HasMatchResult);
        Assert.Equal(rankers, news.SeasonRankers is { } best ? string.Join(" ", best.Select(ranker => ranker.ClanName + ranker.Nickname)) : null);
    }

    [Fact]
    public void Only_a_running_event_has_a_reward()
    {
        var now = DateTime.Now.Ticks;

        // One event ended at the moment just read and the other lies far ahead, so neither is
        // running.
        Assert.False(LoginNews.Of(new LoginResponse { EventDatas = [new("over", 0, now), new("coming", long.MaxValue - 1, long.MaxValue)] }).HasEventReward);
        // Began ten ticks ago and has not ended, so this one counts.
        Assert.True(LoginNews.Of(new LoginResponse { EventDatas = [new("over", 0, now), new("running", now - 10, long.MaxValue)] }).HasEventReward);
    }

    [Fact]
    public void A_new_account_level_counts_when_its_announcement_is_closed()
    {
        var user = new UserInfo(shell);
        // An empty login leaves the player at level 1, where CheckLevelUp has nothing to announce.
        user.SetUser(new LoginResponse());
        user.CheckLevelUp();
        Assert.DoesNotContain(shell.Seen, seen => seen.StartsWith("level", StringComparison.Ordinal));

        // Adds heroes with a million experience each until an announcement sets Click. A level
        // that rose by itself would end the loop, too, and then fail the check below.
        for (var hero = 1001; user.Level == 1 && shell.Click is null; hero++)
        {
            user.AddOrUpdateCharacterUpgradedData(new CharacterUpgradedData { TemplateId = hero, IncreasedExp = 1_000_000 });
            user.CheckLevelUp();
        }

        Assert.Equal(1, user.Level);
        // Closing the announcement is what raises the level.
        shell.Click!();
        Assert.True(user.Level > 1);
    }

    [Fact]
    public void The_saved_password_is_readable_only_through_the_client()
    {
        var user = new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = "ann", Password = "secret", CurrentChapterIndex = 4 } };
        // Also saves the account, as the file is read next without a call of SaveUserData.
        user.SetFirstReviewExposed(true);

        Assert.DoesNotContain("secret", File.ReadAllText(AccountFile));
        // Covers the key file as well as the account: only the owner may read and write. Windows
        // has no such file modes, so the check is left out there.
        foreach (var file in Directory.GetFiles(shell.DataFolder))
        {
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }

        var next = new UserInfo(shell);
        next.LoadUserData();
        Assert.Equal(("ann", "secret", 4, true), (next.LocalUserData.AccountName, next.LocalUserData.Password, next.GetCurrentChapterIndex(), next.LocalUserData.FirstReviewExposed));

        next.DeleteUserData();
        Assert.False(next.IsUserData());
        Assert.False(File.Exists(AccountFile));
    }

    [Theory]
    [InlineData("""{"AccountName":"ann","Password":"5ec2e7"}""", "ann", "5ec2e7")] // from before passwords were encrypted
    [InlineData("""{"AccountName":"ann","Password":"aes-gcm:AAAA"}""", "", "")]
    [InlineData("null", "", "")]
    [InlineData("\u0001", "", "")]
    public void A_damaged_file_is_a_first_start_and_is_kept(string content, string account, string password)
    {
        File.WriteAllText(AccountFile, content);

        var user = new UserInfo(shell);
        user.LoadUserData();

        // A password without a prefix is taken as it stands. One that is marked as encrypted but
        // does not open makes the whole account count as missing, as does content that is no
        // account.
        Assert.Equal((account, password), (user.LocalUserData.AccountName, user.LocalUserData.Password));
        user.SaveUserData();
        // After the first save the unreadable file must still exist under .bad, while a file that
        // could be read leaves none.
        Assert.Equal(account.Length == 0, File.Exists(AccountFile + ".bad"));
    }

    [Theory]
    [InlineData("\u0001")]
    [InlineData("")]
    public void The_account_before_takes_the_place_of_a_damaged_one(string content)
    {
        var user = new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = "ann", Password = "secret" } };
        user.SaveUserData();
        // This second save leaves the first behind as the account before, which is what remains
        // once the file is overwritten.
        user.SetFirstReviewExposed(true);
        File.WriteAllText(AccountFile, content);

        for (var start = 0; start < 2; start++) // the second finds it whole
        {
            var next = new UserInfo(shell);
            next.LoadUserData();
            Assert.Equal(("ann", "secret"), (next.LocalUserData.AccountName, next.LocalUserData.Password));
            next.SaveUserData();
        }

        // Deleting has to remove the older copy, too, or the load would bring the account back.
        user.DeleteUserData();
        user.LoadUserData();
        Assert.False(user.IsUserData());
    }

    [Theory]
    [InlineData("UserData.dat")]
    [InlineData("UserData.key")]
    public void Neither_a_wrong_byte_nor_a_missing_piece_costs_the_account(string name)
    {
        using var log = LogCapture.Start();
        var user = new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = "ann", Password = "secret" } };
        user.SaveUserData();
        // Saved twice so that the account and the key both have a copy before one file is damaged.
        user.SaveUserData();
        var damaged = Path.Combine(shell.DataFolder, name);
        var whole = File.ReadAllBytes(damaged);
        for (var i = 0; i < whole.Length; i++)
        {
            // Four kinds of damage at each position: the lowest bit turned, the highest bit
            // turned, everything from i on cut off, and 32 bytes missing from i on. At i = 0 the
            // cut leaves an empty file.
            foreach (var content in (byte[][])[WithWrong(0x01), WithWrong(0x80), whole[..i], [.. whole[..i], .. whole.Skip(i + 32)]])
            {
                // Always made from the whole bytes read at the start, so damage does not add up.
                // The other files are not touched by the test.
                File.WriteAllBytes(damaged, content);
                var next = new UserInfo(shell);
                next.LoadUserData();
                // The position is compared with itself only so that a failure names the byte.
                Assert.Equal((i, "ann", "secret"), (i, next.LocalUserData.AccountName, next.LocalUserData.Password));
            }

            // Turns one bit and keeps the length: 0x41 with 0x01 becomes 0x40.
            byte[] WithWrong(byte bit) => [.. whole[..i], (byte)(whole[i] ^ bit), .. whole[(i + 1)..]];
        }
    }

    /// <summary>A disk with a bad place gives no wrong letters, but none at all.</summary>
    [Theory]
    [InlineData("UserData.dat")]
    [InlineData("UserData.key")]
    public void What_cannot_be_read_at_all_comes_from_its_copy(string name)
    {
        using var log = LogCapture.Start();
        var user = new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = "ann", Password = "secret" } };
        user.SaveUserData();
        user.SaveUserData();
        // Held without sharing until the end of the test, so opening the file fails instead of
        // giving wrong content.
        using var held = new FileStream(Path.Combine(shell.DataFolder, name), FileMode.Open, FileAccess.Read, FileShare.None);

        user = new UserInfo(shell);
        user.LoadUserData();

        Assert.Equal(("ann", "secret"), (user.LocalUserData.AccountName, user.LocalUserData.Password));
    }

    [Fact]
    public void An_account_stays_in_its_place_while_nothing_can_be_saved()
    {
        using var log = LogCapture.Start();
        var user = new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = "ann", Password = "secret" } };
        user.SaveUserData();
        // The pattern finds the key and its copy, so neither can help out.
        var keys = Directory.GetFiles(shell.DataFolder, "*.key*");
        foreach (var key in keys)
        {
            File.Move(key, key + ".away");
            // A directory of the same name blocks reading the key as well as writing a new one.
            Directory.CreateDirectory(key); // no key can be written there
        }

        // Without a key bob's password cannot be encrypted. The save has to leave ann's file as it
        // is and must not throw.
        new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = "bob", Password = "other" } }.SaveUserData();
        foreach (var key in keys)
        {
            Directory.Delete(key);
            File.Move(key + ".away", key);
        }

        // With the keys back in place, ann's account must open as before.
        user = new UserInfo(shell);
        user.LoadUserData();
        Assert.Equal("ann", user.LocalUserData.AccountName);
    }

    [Fact]
    public void An_account_whose_keys_are_damaged_can_still_be_repaired_when_another_has_begun()
    {
        using var log = LogCapture.Start();
        new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = "ann", Password = "secret" } }.SaveUserData();
        var key = Path.Combine(shell.DataFolder, "UserData.key");
        var whole = File.ReadAllBytes(key);
        // Both the key and its copy lose their first byte, so neither can replace the other.
        File.WriteAllBytes(key, whole[1..]);
        File.WriteAllBytes(key + ".copy", whole[1..]);
        // Bob's save needs a new key, and the damaged key and ann's account are set aside for it.
        new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = "bob", Password = "other" } }.SaveUserData();

        // Puts the lost first byte in front of what was set aside. This gives the old key only if
        // .bad holds the damaged bytes unchanged.
        File.WriteAllBytes(key, [whole[0], .. File.ReadAllBytes(key + ".bad")]);
        File.Move(AccountFile + ".bad", AccountFile, overwrite: true);

        var user = new UserInfo(shell);
        user.LoadUserData();
        Assert.Equal(("ann", "secret"), (user.LocalUserData.AccountName, user.LocalUserData.Password));
    }

    /// <summary>Twice, as the next account may be lost, too.</summary>
    [Theory]
    [InlineData("UserData.dat")]
    [InlineData("UserData.previous.dat")]
    public void Whatever_can_be_read_of_an_account_outlasts_its_end(string damaged)
    {
        using var log = LogCapture.Start();
        // The second round must not overwrite what the first has set aside.
        foreach (var name in (string[])["ann", "bob"])
        {
            var user = new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = name, Password = "secret" } };
            user.SaveUserData();
            user.SaveUserData();
            // Damages either the account or the one before it; the other can still be read.
            File.WriteAllText(Path.Combine(shell.DataFolder, damaged), "garbage");
            // Unlike DeleteUserData this keeps the files under .bad names, yet the load after it
            // must find no account.
            user.GiveUpUserData();
            user.LoadUserData();
            Assert.False(user.IsUserData());
        }

        var readable = new List<string>();
        foreach (var file in Directory.GetFiles(shell.DataFolder, "*.bad*").Order())
        {
            // Tries each file that was set aside as the account file. Garbage gives no user, and
            // each account must turn up exactly once. That ann still opens after bob's round shows
            // that her key has outlasted it.
            File.Copy(file, AccountFile, overwrite: true);
            var user = new UserInfo(shell);
            user.LoadUserData();
            if (user.IsUserData())
                readable.Add(user.LocalUserData.AccountName);
        }

        Assert.Equal(["ann", "bob"], readable);
    }

    [Theory]
    [InlineData("""{"AccountName":"ann","Password":"aes-gcm:AAAAAAAAAAAAAAAA832L484hOcIQLIiRyySf333Z1qzQWA==","NickName":"Ann"}""")]
    [InlineData("""{"AccountName":"ann","NickName":"Ann","Password":"aes-gcm-record:4P/nanBfjrZiS9t94PCUD6C48elNqv9cGmnIEb1ZhMBTUg=="}""")]
    public void An_account_that_an_earlier_version_has_saved_is_still_read(string content)
    {
        // The passwords in the cases belong to this key, the bytes 0 to 31, so neither can be
        // changed without the other.
        File.WriteAllBytes(Path.Combine(shell.DataFolder, "UserData.key"), [.. Enumerable.Range(0, 32).Select(static i => (byte)i)]);
        File.WriteAllText(AccountFile, content);
        // The second round reads what the first has saved, so the account must also survive being
        // written anew.
        for (var start = 0; start < 2; start++)
        {
            var user = new UserInfo(shell);
            user.LoadUserData();
            Assert.Equal(("ann", "secret", "Ann"), (user.LocalUserData.AccountName, user.LocalUserData.Password, user.LocalUserData.NickName));
            user.SaveUserData();
        }
    }

    [Fact]
    public void Goods_sold_once_are_counted_once()
    {
        var user = new UserInfo(shell) { OneTimeLimitedGoodsPurchasedInfo = [(1, 3), (2, 0)] };

        user.SetOneTimeLimitedGoodsPurchased(1);

        // The entry for 1 is replaced and moves to the end with the count 1; the old 3 is not
        // raised to 4.
        Assert.Equal([(2, 0), (1, 1)], user.OneTimeLimitedGoodsPurchasedInfo);
        // A count of 0, as for 2, means not purchased, and so does a missing entry, as for 3.
        Assert.Equal((true, false, false), (user.IsOneTimeLimitedGoodsPurchased(1), user.IsOneTimeLimitedGoodsPurchased(2), user.IsOneTimeLimitedGoodsPurchased(3)));
    }

    /// <summary>
    /// The colon at the end of the clan name separates it from the nickname when the test joins the
    /// two, as in Foxes:a.
    /// </summary>
    private static TournamentUserRecord Ranker(string nickname, int rank) => new() { UserData = new TournamentUserData { Nickname = nickname, ClanName = "Foxes:" }, Rank = rank };
}
