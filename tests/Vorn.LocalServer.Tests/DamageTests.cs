/*
 * Spoils the players' database on purpose and checks what the servers still know after the next
 * start. A typical test starts servers in a folder of their own, creates accounts, stops the
 * servers, spoils players.db with the Damage helper, restarts and then reads Running.Damage and
 * the clients' gold. Stopping the servers writes players.copy.db, so the moment of a stop or
 * restart decides what the copy holds; BreakOffAsync stops them but keeps the older copy.
 * Running.Damage tells the outcome: CopyFrom is the time of the copy that was used, or null
 * without one, and IsPartial says that only single records were replaced or mended.
 */
using System.Net;
using System.Net.Http.Json;
using System.Text;
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Tests;

/// <summary>What happens to files on players' disks.</summary>
public class DamageTests
{
    /// <summary>
    /// These kinds spoil the whole file or something that concerns more than one record. In each
    /// case the account must be back with its 1000 gold, taken from the copy which the stop just
    /// before the damage has made.
    /// </summary>
    [Theory]
    [InlineData("garbage")]
    [InlineData("torn")]
    [InlineData("empty")]
    [InlineData("gone")]
    [InlineData("letter")]
    [InlineData("digit")]
    [InlineData("index")]
    [InlineData("row")]
    [InlineData("column")]
    public async Task Players_come_back_from_the_copy(string damage)
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        Assert.Null(servers.Running.Damage);
        // The stop comes before the damage for two reasons: it makes the copy that is needed
        // later, and it lets go of the file, which Damage then overwrites or deletes.
        await servers.Running.DisposeAsync();
        Damage(Path.Combine(servers.Settings.DataFolder, "players.db"), damage);

        await servers.RestartAsync();

        Assert.Equal(1000, (await client.Login()).UserData.Gold);
        // Nothing moves the test clock in this test, so the time of the copy equals the present
        // time. A Move between the stop and this line would break the comparison.
        Assert.Equal(servers.Clock.GetUtcNow(), servers.Running.Damage!.CopyFrom);
        // A second restart shows that the recovered file is sound by itself: it is opened without
        // a new report, and the same account still gets in.
        await servers.RestartAsync();
        Assert.Null(servers.Running.Damage); // told once
        Assert.True((await client.Login()).Ok);
    }

    /// <summary>
    /// Two dangers are tried at once. A record spoiled under running servers must not get into the
    /// next copy, and it must not keep that copy from being made for the others.
    /// </summary>
    [Fact]
    public async Task Damage_while_the_servers_run_neither_spreads_to_the_copy_nor_holds_it_up()
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync();
        var (first, second) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        await servers.RestartAsync(); // makes the copy
        var file = Path.Combine(servers.Settings.DataFolder, "players.db");
        // Goes through a second SQLite connection while the servers have the file open, so they
        // aren't told that the stored record has changed.
        Damage(file, "letter", first.Nickname);
        servers.Change(second.Nickname, static player => player.Resources.Gold = 50);
        await servers.Running.DisposeAsync(); // makes the next one
        // With the main file gone entirely, the copy is the only source left, and the logins below
        // show what is in it.
        Damage(file, "garbage");

        await servers.RestartAsync();

        // The 1000 proves that the first player's sound record is in the copy; the 50 proves that
        // the copy is newer than the change to the second player, so the damage didn't stop it.
        Assert.Equal((1000, 50), ((await first.Login()).UserData.Gold, (await second.Login()).UserData.Gold));
    }

    /// <summary>
    /// Only the first player's record is spoiled here. It comes from the copy made an hour before,
    /// while what the second player did in that hour has to stay, which a return to the whole copy
    /// would undo.
    /// </summary>
    [Theory]
    [InlineData("letter")]
    [InlineData("digit")]
    [InlineData("sign")]
    public async Task One_damaged_record_comes_from_the_copy_and_nobody_else_loses_the_day(string damage)
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync(settings => settings with { HasResidents = true, LevelOfNewAccounts = AccountAdminLevel.Administrator });
        var (first, second) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        await second.Ask(new GetNewGlobalChats(0, null)); // the residents move in
        await servers.RestartAsync(); // makes the copy
        var copied = servers.Clock.GetUtcNow();
        // Sets the time of the copy apart from the present, so that CopyFrom can't be right by
        // accident.
        servers.Clock.Move(TimeSpan.FromHours(1));
        await second.Ask(new CreateGoldByAdmin(50));
        await second.Ask(new CreateGlobalChat(new ChatRequest { Content = "Hello" }, Regions.Korea));
        await second.Ask(new ConnectGoogleAccount("id", "", "token"));
        // An ordinary stop would make a new copy with the last hour in it, and the test could no
        // longer tell one repaired record from a whole file taken from the copy.
        await BreakOffAsync(servers);
        Damage(Path.Combine(servers.Settings.DataFolder, "players.db"), damage, first.Nickname);

        await servers.RestartAsync();

        Assert.Equal((copied, true), (servers.Running.Damage!.CopyFrom, servers.Running.Damage.IsPartial));
        Assert.Equal(1000, (await first.Login()).UserData.Gold);
        // 1000 from the start and 50 granted after the copy: 1050 is only possible if this record
        // was left as it stood in the damaged file.
        Assert.Equal(1050, (await second.Login()).UserData.Gold);
        Assert.Contains((await first.Ask(new GetNewGlobalChats(0, null))).GlobalChats, static line => line.Content == "Hello");
        Assert.NotEmpty((await first.Ask(new LoadTrophyRankers())).Players);
        await servers.RestartAsync();
        Assert.Null(servers.Running.Damage);
    }

    /// <summary>
    /// The copy still has the clan, the main file doesn't. When the other player's record is
    /// fetched from the copy, the clan must not come along, or a deletion would be undone by
    /// somebody else's damage.
    /// </summary>
    [Fact]
    public async Task What_was_deleted_since_the_copy_doesnt_come_back_with_a_damaged_player()
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync(static settings => settings with { LevelOfNewAccounts = AccountAdminLevel.Administrator });
        var (leader, other) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        await leader.Ask(new CreateCashByAdmin(1000));
        await leader.Ask(new CreateClan("Foxes", Regions.Korea));
        await servers.RestartAsync(); // makes the copy
        Assert.True((await leader.Ask(new DeleteClan("Foxes"))).Ok);
        await BreakOffAsync(servers);
        Damage(Path.Combine(servers.Settings.DataFolder, "players.db"), "letter", other.Nickname);

        await servers.RestartAsync();

        Assert.NotNull(servers.Running.Damage);
        Assert.Empty((await leader.Ask(new LoadClanInfosOfSpecificName("fox"))).ClanDatas);
    }

    /// <summary>
    /// Rebuilds the tables by hand into another layout: an index and a table are dropped, and the
    /// identities stand in a table of their own instead of among the documents. The servers must
    /// take this over at the start and not report it as damage.
    /// </summary>
    [Fact]
    public async Task Other_tables_of_another_version_are_no_damage()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        var (database, documents) = (servers.Running.Get<Database>(), servers.Running.Get<DocumentStore>());
        database.Transact(() => documents.Save("note", new Note("")));
        // Documents is renamed and filled again without its identity rows, and Former stays behind
        // as a table that the servers don't use under that name. Chats isn't made again here, so
        // it has to come from the servers.
        database.Execute("""
            DROP INDEX PlayersByClan;
            DROP TABLE Chats;
            ALTER TABLE Documents RENAME TO Former;
            CREATE TABLE Documents (Name TEXT NOT NULL PRIMARY KEY, State BLOB NOT NULL) WITHOUT ROWID;
            INSERT INTO Documents SELECT * FROM Former WHERE Name NOT LIKE 'identity/%';
            CREATE TABLE Identities (Kind TEXT NOT NULL, Id TEXT NOT NULL, Token BLOB NOT NULL, AccountName TEXT NOT NULL REFERENCES Players, PRIMARY KEY (Kind, Id)) WITHOUT ROWID;
            """);
        // Puts the Google identity only into the separate table, so the last assertion can hold
        // only if its rows are still found after the restart.
        database.Transact(() => database.Prepare("INSERT INTO Identities VALUES ('Google', 'id', $1, $2)").Run(StoredRecord.Write(Secret.Of("token")), client.Auth.AccountName));

        await servers.RestartAsync();

        Assert.Null(servers.Running.Damage);
        Assert.Equal(1000, (await client.Login()).UserData.Gold);
        Assert.True(servers.Running.Get<Database>().Transact(() => servers.Running.Get<DocumentStore>().Exists("note")));
        Assert.Equal(client.Nickname, (await client.Send(new GetGameAccountFromGoogleAccount("id", "token")))!.Nickname);
    }

    /// <summary>
    /// A record whose text no longer fits its checksum counts as damaged, as the \"digit\" kind
    /// shows with the gold. Whoever takes the checksum out along with the change gets the new value
    /// accepted.
    /// </summary>
    [Fact]
    public async Task A_record_can_be_changed_by_hand()
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        // State is stored as bytes, so it is cast to text before the JSON functions work on it.
        // There is no WHERE: the statement changes the players in the table alike.
        servers.Running.Get<Database>().Execute("UPDATE Players SET State = json_set(json_remove(CAST(State AS TEXT), '$.Checksum'), '$.Resources.Gold', 7)");

        await servers.RestartAsync();

        Assert.Equal(7, (await client.Login()).UserData.Gold);
    }

    /// <summary>
    /// The support opens the same file while the servers are running. It must find the second
    /// player despite the first one's damaged record, and it must leave the file to the servers: a
    /// change made afterwards still has to be there after a restart.
    /// </summary>
    [Fact]
    public async Task The_support_can_help_beside_servers_whose_file_is_damaged()
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync();
        var (first, second) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        Damage(Path.Combine(servers.Settings.DataFolder, "players.db"), "letter", first.Nickname);

        Assert.Equal(0, await Support.PrintRestoreCodeAsync(second.Nickname, servers.Settings, TextWriter.Null));

        servers.Change(second.Nickname, static player => player.Resources.Gold = 50);
        await servers.RestartAsync();
        Assert.Equal(50, (await second.Login()).UserData.Gold);
    }

    /// <summary>
    /// An unknown nickname gives exit code 1 and a list of players with the day of their last
    /// visit, the latest first. The residents are in the game by then and must not appear in it.
    /// </summary>
    [Fact]
    public async Task The_support_can_help_a_player_whose_nickname_nobody_remembers()
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { HasResidents = true });
        var (lost, other) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        await other.Ask(new GetNewGlobalChats(0, null)); // the residents move in
        servers.Clock.Move(TimeSpan.FromDays(2));
        await other.Login();
        // With a fixed line end the expected text is the same on every system.
        var output = new StringWriter { NewLine = "\n" };

        Assert.Equal(1, await Support.PrintRestoreCodeAsync("Nobody", servers.Settings, output));
        Assert.Equal($"There is no player called Nobody.\n{other.Nickname} was here on 2026-03-06\n{lost.Nickname} was here on 2026-03-04\n", output.ToString());

        // The writer is used again, so the list has to go first; otherwise the code read from it
        // below would have the list in front.
        output.GetStringBuilder().Clear();
        Assert.Equal(0, await Support.PrintRestoreCodeAsync(lost.Nickname, servers.Settings, output));
        // The other player enters the printed code and receives the lost account, which proves
        // that the code belongs to the right one.
        Assert.Equal(lost.Auth.AccountName, (await other.Ask(new RequestAccountByRestoreCode(output.ToString().Trim()))).AuthInfo.AccountName);
    }

    /// <summary>
    /// With the servers stopped, the support meets the damage first. It answers 1 and repairs
    /// nothing, because the servers would then find a sound file and have no damage to report to
    /// the players. After they have started once, the same call gives 0.
    /// </summary>
    [Fact]
    public async Task The_support_leaves_damage_to_the_servers_which_tell_the_players()
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        await servers.Running.DisposeAsync();
        Damage(Path.Combine(servers.Settings.DataFolder, "players.db"), "letter");

        Assert.Equal(1, await Support.PrintRestoreCodeAsync(client.Nickname, servers.Settings, TextWriter.Null));
        await servers.RestartAsync();

        Assert.NotNull(servers.Running.Damage);
        await servers.Running.DisposeAsync();
        Assert.Equal(0, await Support.PrintRestoreCodeAsync(client.Nickname, servers.Settings, TextWriter.Null));
    }

    /// <summary>
    /// Neither file can be read, so the game starts with no players. The spoiled files are put
    /// aside under other names and not overwritten: the main one is compared byte by byte, the copy
    /// by its text.
    /// </summary>
    [Fact]
    public async Task Without_a_sound_copy_the_game_begins_anew_and_both_files_are_kept()
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync();
        await TestClient.CreateAsync(servers);
        await servers.Running.DisposeAsync();
        Damage(Path.Combine(servers.Settings.DataFolder, "players.db"), "garbage");
        File.WriteAllText(Path.Combine(servers.Settings.DataFolder, "players.copy.db"), "other garbage");

        await servers.RestartAsync();

        Assert.Null(servers.Running.Damage!.CopyFrom);
        Assert.Equal(Garbage, await File.ReadAllBytesAsync(servers.Running.Damage.File));
        Assert.Equal("other garbage", await File.ReadAllTextAsync(Assert.Single(Directory.GetFiles(servers.Settings.DataFolder, "players.copy.damaged-*"))));
        await TestClient.CreateAsync(servers);
    }

    /// <summary>
    /// There is no copy to fetch the record from, so it has to be mended from what is left in the
    /// file. Only the JSON is spoiled; the nickname column of the table still has the right name.
    /// </summary>
    [Theory]
    [InlineData("letter")]
    [InlineData("bit")]
    [InlineData("account")]
    public async Task Without_a_copy_a_wrong_letter_in_a_name_costs_nobody_anything(string damage)
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync();
        var (first, second) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        servers.Change(first.Nickname, static player => player.Resources.TrophyPoint = 100); // the others see them in the ranking
        await servers.Running.DisposeAsync();
        var file = Path.Combine(servers.Settings.DataFolder, "players.db");
        Damage(file, damage, first.Nickname);
        // The stop above has made a copy, so it is deleted here, after the damage and before the
        // start.
        File.Delete(Path.Combine(servers.Settings.DataFolder, "players.copy.db"));

        await servers.RestartAsync();

        Assert.Equal((null, true), (servers.Running.Damage!.CopyFrom, servers.Running.Damage.IsPartial));
        Assert.True((await second.Login()).Ok);
        Assert.True((await second.Ask(new LoadTrophyRankers())).Ok);
        // Finding the player by the old nickname and logging in with the old account shows that
        // both names are right again, and the 50 shows that the mended record can be stored.
        servers.Change(first.Nickname, static player => player.Resources.Gold = 50);
        Assert.Equal(50, (await first.Login()).UserData.Gold);
    }

    /// <summary>As when the disk was full, or the file was moved and the computer went off. At worst the last pages held a player each.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(100)]
    [InlineData(4096)]
    [InlineData(50_000)]
    public async Task Of_a_file_that_lacks_its_end_the_rest_comes_back(int missing)
    {
        using var log = LogCapture.Start();
        // The same cut is tried with the copy and without it, each time on fresh servers, since
        // the first run leaves a repaired file behind.
        foreach (var hasCopy in (bool[])[true, false])
        {
            await using var servers = await TestServers.StartAsync(static settings => settings with { LevelOfNewAccounts = AccountAdminLevel.Administrator });
            var clients = new List<TestClient>();
            for (var i = 0; i < 20; i++)
                clients.Add(await TestClient.CreateAsync(servers));
            await servers.RestartAsync(); // makes the copy
            // Brings each player to 1001 gold, so that a record from the time before can be told
            // from the latest one. The stop that follows makes a new copy with this amount.
            foreach (var client in clients)
                await client.Ask(new CreateGoldByAdmin(1));
            await servers.Running.DisposeAsync();
            using (var file = File.OpenWrite(Path.Combine(servers.Settings.DataFolder, "players.db")))
                file.SetLength(file.Length - missing);
            if (!hasCopy)
                File.Delete(Path.Combine(servers.Settings.DataFolder, "players.copy.db"));

            await servers.RestartAsync();

            var gold = new List<int>();
            foreach (var client in clients)
            {
                // A player who was lost is refused here and simply not counted; the number of
                // losses is judged below.
                if (await client.Ask(new Login(0)) is { Ok: true } state)
                    gold.Add(state.UserData.Gold);
            }

            // The cut is counted in pages of 4096 bytes, with one more for a page that is only
            // partly cut. A missing byte may cost 1 player, 4096 bytes 2, and 50,000 bytes 1 + 12
            // = 13, so that at least 7 of the 20 remain. With the copy nobody may be lost.
            var mostLost = 1 + (missing / 4096);
            Assert.InRange(gold.Count, hasCopy ? 20 : 20 - mostLost, 20);
            Assert.InRange(gold.Count(static gold => gold == 1001), hasCopy ? 20 : 20 - mostLost, 20);
            // A new account and one more restart show that the shortened file has become a sound
            // one that takes new records.
            await TestClient.CreateAsync(servers);
            await servers.RestartAsync();
            Assert.Null(servers.Running.Damage);
        }
    }

    /// <summary>
    /// A full disk must be answered with its own status code and must not leave the servers stuck.
    /// The second try shows that they still answer after the first failure, and later the same
    /// request succeeds without a restart.
    /// </summary>
    [Fact]
    public async Task What_a_full_disk_refuses_goes_well_when_there_is_room_again()
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync(settings => settings with { HasResidents = true });
        servers.HasRoom = false;
        for (var i = 0; i < 2; i++)
            Assert.Equal(HttpStatusCode.InsufficientStorage, await TryToCreateAccountAsync());

        servers.HasRoom = true;
        servers.Clock.Move(TimeSpan.FromMinutes(1));
        Assert.Equal(HttpStatusCode.OK, await TryToCreateAccountAsync());
        var client = await TestClient.CreateAsync(servers);
        // Brings the residents into the game. The clans asked for next show that this, too, works
        // after the time without room.
        await client.Ask(new GetNewGlobalChats(0, null));
        Assert.NotEmpty((await client.Ask(new GetRandomClanInfos())).RandomClanDatas);

        async Task<HttpStatusCode> TryToCreateAccountAsync()
        {
            // Asks without TestClient, because the test needs the bare status code of the answer.
            using var http = new HttpClient();
            using var answer = await http.PostAsJsonAsync(
                servers.Running.Address.Web + nameof(CreateAccountRandomNickname), new CreateAccountRandomNickname("ann", "", DeviceType.PcType, ""), WireJson.Messages);
            return answer.StatusCode;
        }
    }

    /// <summary>SQLite ends a transaction by itself when it runs out of room. What is written after that would stand alone.</summary>
    [Fact]
    public async Task Of_a_piece_of_work_all_is_stored_or_nothing_even_if_it_goes_on_after_an_error()
    {
        await using var servers = await TestServers.StartAsync();
        var database = servers.Running.Get<Database>();
        var documents = new DocumentStore(database);
        servers.HasRoom = false;

        // The work itself swallows the error in the middle and goes on, so Transact has to notice
        // that its transaction is gone and throw at the end. Returning normally would tell the
        // caller that everything is stored.
        Assert.ThrowsAny<Exception>(() => database.Transact(() =>
        {
            documents.Save("before", new Note(""));
            Assert.Throws<SqliteException>(() => documents.Save("too long", new Note(new string('a', 100_000))));
            documents.Save("after", new Note(""));
        }));

        // \"before\" went with the transaction that SQLite ended, and \"after\" was written when
        // there was none any more. Neither may be found, and the question itself shows that the
        // database can still be used.
        Assert.False(database.Transact(() => documents.Exists("before") || documents.Exists("after")));
    }

    [Fact]
    public async Task A_folder_that_cannot_be_used_is_an_error_with_a_reason()
    {
        // GetTempFileName creates a real file, and no folder can be made below a file, so the path
        // is unusable whatever rights the user has.
        var file = Path.GetTempFileName();
        await Assert.ThrowsAnyAsync<IOException>(() => LocalServers.StartAsync(new LocalServerSettings { DataFolder = Path.Combine(file, "server") }));
        File.Delete(file);
    }

    /// <summary>As when the computer goes off: no copy is made at the end.</summary>
    private static async Task BreakOffAsync(TestServers servers)
    {
        // Needs a copy from an earlier stop, so a test has to restart the servers once before it
        // calls this. The copy is put aside, the stop writes a new one, and the older one then
        // takes its place again.
        var copy = Path.Combine(servers.Settings.DataFolder, "players.copy.db");
        File.Copy(copy, copy + ".old");
        await servers.Running.DisposeAsync();
        File.Move(copy + ".old", copy, overwrite: true);
    }

    /// <summary>
    /// The cast keeps the lowest eight bits, so 37 * 7 = 259 becomes 3. The bytes are the same in
    /// each run, which lets a test compare a file that was put aside with them.
    /// </summary>
    private static byte[] Garbage { get; } = [.. Enumerable.Range(0, 20_000).Select(static i => (byte)(i * 7))];

    /// <summary>
    /// Spoils the file in one of three ways: the whole file, single bytes in it, or a record by way
    /// of SQLite. The default nickname is the wildcard of LIKE and so means all players in the last
    /// way. The kinds \"sign\" and \"bit\" look for the name literally and need a real one.
    /// </summary>
    private static void Damage(string file, string kind, string nickname = "%")
    {
        switch (kind)
        {
            case "garbage":
                File.WriteAllBytes(file, Garbage);
                break;
            case "torn": // as a failing disk leaves it: the head is there, a page in the middle is not
                using (var stream = File.OpenWrite(file))
                {
                    // Overwrites the bytes from 4096 to 12,287, which are the second and third
                    // page when a page has 4096 bytes.
                    stream.Position = 4096;
                    stream.Write(Garbage.AsSpan(0, 8192));
                }

                break;
            case "empty":
                File.WriteAllBytes(file, []);
                break;
            case "gone":
                File.Delete(file);
                break;
            case "index": // SQLite finds the account no more
                // The look-behind leaves out the names within the JSON, where a quotation mark
                // comes first. The character after the digits tells an index entry from a table
                // row, where a capital letter follows. Digits are excluded as well, or in
                // \"device12A\" the pattern could stop after the 1 and take the 2 for the end.
                Replace("(?<!\")device(?=\\d+[^0-9A-Z])", "devicf");
                break;
            case "column": // of the table itself: SQLite finds nothing wrong
                // SQLite keeps the CREATE TABLE statement as text in the file, so one changed
                // letter gives the column another name.
                Replace("AccountCode TEXT", "AccountCodf TEXT");
                break;
            case "row":
                Replace("(?<!\")device(?=\\d+[A-Z])", "devicf");
                break;
            case "sign": // nobody can read the record any more, not even SQLite for its indexes
                Replace($"\"Nickname\":\"{nickname}\"", $"\"Nickname\";\"{nickname}\"");
                break;
            case "bit": // SQLite can read it, but it is no text any more
                // Sets the highest bit of the first letter: A, 0x41, becomes 0xC1, which can't
                // stand before a plain letter in UTF-8. In Latin-1 it is still one byte, so the
                // length stays the same.
                Replace($"\"Nickname\":\"{nickname}\"", $"\"Nickname\":\"{(char)(nickname[0] | 0x80)}{nickname[1..]}\"");
                break;
            default: // in a record, where SQLite sees nothing wrong
                // The last line serves \"digit\" and whatever has no case of its own, so a new
                // kind needs its own line. \"digit\" expects a player who still has the first 1000
                // gold.
                var (right, wrong) = kind switch
                {
                    "letter" => ("\"Nickname\"", "\"Nicknane\""),
                    "account" => ("\"AccountName\":\"device", "\"AccountName\":\"devicf"),
                    _ => ("\"Gold\":1000", "\"Gold\":9000"),
                };
                // Without pooling the file is let go as soon as the connection is disposed, and
                // the servers or the test can move or delete it afterwards.
                using (var connection = new SqliteConnection($"Data Source={file};Pooling=False"))
                {
                    connection.Open();
                    using var command = connection.CreateCommand();
                    // Changes the text but not the checksum in it, and casts the result back to
                    // bytes, so that the column keeps its type and only the content is wrong.
                    command.CommandText =
                        $"UPDATE Players SET State = CAST(replace(CAST(State AS TEXT), '{right}', '{wrong}') AS BLOB) WHERE Nickname LIKE '{nickname}'";
                    Assert.NotEqual(0, command.ExecuteNonQuery());
                }

                break;
        }

        // Latin-1 turns each byte into one character and back, so what doesn't match stays as it
        // was. A replacement must be as long as what it replaces, because SQLite finds its records
        // by their position. The assertion stops a test whose pattern matches nothing.
        void Replace(string right, string wrong)
        {
            var bytes = Encoding.Latin1.GetString(File.ReadAllBytes(file));
            Assert.Matches(right, bytes);
            File.WriteAllBytes(file, Encoding.Latin1.GetBytes(Regex.Replace(bytes, right, wrong)));
        }
    }

    private sealed record Note(string Text);
}
