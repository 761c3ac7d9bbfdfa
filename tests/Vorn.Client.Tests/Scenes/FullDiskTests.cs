/*
 * Starts a new account while nothing can be stored and checks that the player is told, can try
 * again and gets on once there is room. SetRoom makes and lifts the trouble in three ways, chosen
 * by the text of the case: a database that may not grow, servers that are down, or a blocked
 * account file.
 */
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.LocalServer.Storage;

namespace Vorn.Client.Tests.Scenes;

public sealed class FullDiskTests
{
    [Theory]
    [InlineData("while servers run")]
    [InlineData("before they start")]
    [InlineData("for the account file")]
    public void The_player_reads_what_is_wrong_makes_room_and_goes_on(string when)
    {
        using var player = new LobbyScreen();
        // Announces both errors up front, before the trouble is made.
        player.ExpectError("nothing can be stored");
        player.ExpectError("The account cannot be saved");
        // A directory of this name stands where the account file is to be written, so creating the
        // file fails.
        var blocked = Path.Combine(Engine.Platform.Device.Current.PersistentFolder, "UserData.dat.new");
        player.Start();
        player.WaitFor<ServiceAgreementUI>();
        player.Screen.WaitUntil(static () => !InitControl.IsDataComing); // servers that end now break off nothing else
        SetRoom(false);
        player.Screen.Click("agree");
        player.Screen.Click("start");

        WaitForQuestion();
        player.Screen.StepSeconds(0.5);
        player.SavePng("full-disk-" + when.Replace(' ', '-'));
        Assert.Contains(player.Screen.Texts, static text => text.Contains("can't be saved", StringComparison.Ordinal));
        player.Screen.Click("Confirm"); // nothing has changed
        player.Screen.StepSeconds(0.5);
        WaitForQuestion();
        Assert.Equal(1, JinterUIManager.PopupCount);

        SetRoom(true);
        player.Screen.Click("Confirm");
        player.WaitFor<NewFirstHeroSelector>();
        // A second UserInfo reads from the disk, which shows that the password was stored and
        // isn't merely in memory.
        var saved = new UserInfo();
        saved.LoadUserData();
        Assert.Equal(UserInfo.Instance.LocalUserData.Password, saved.LocalUserData.Password);

        void WaitForQuestion() => player.Screen.WaitUntil(() => player.Find<Confirm>() is not null); // the client goes on waiting behind it

        void SetRoom(bool hasRoom)
        {
            if (when == "while servers run")
                player.Servers.Get<Database>().Execute($"PRAGMA max_page_count = {(hasRoom ? int.MaxValue : 1)}");
            else if (when == "for the account file" && hasRoom)
                Directory.Delete(blocked);
            else if (when == "for the account file")
                Directory.CreateDirectory(blocked);
            else if (hasRoom)
                player.StartServers();
            else
                Fail();
        }

        void Fail()
        {
            player.StopServers();
            Constants.MissLocalServers();
        }
    }
}
