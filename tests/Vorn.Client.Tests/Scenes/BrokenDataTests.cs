/*
 * Starts the client on a temporary copy of the game data in which one JSON table is cut short or
 * missing, and checks that a popup names that table and offers another try. The table is then made
 * whole and the popup confirmed until the service agreement appears. JsonLoader's folder and
 * loaded flag are static, so Dispose has to point them back at the real data and load it again
 * before the copy is deleted.
 */
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Vorn.Client.Framework;

namespace Vorn.Client.Tests.Scenes;

public sealed class BrokenDataTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tables");

    [Theory]
    [InlineData("Maps", "[{\n]")]
    [InlineData("Strings", null)] // what the player reads is in there
    public void The_title_says_what_is_broken_until_it_is_mended(string table, string? content)
    {
        using var log = LogCapture.Start();
        using var player = new LobbyScreen();
        player.ExpectError(""); // each row that misses its partner is one
        foreach (var file in Directory.GetFiles(ContentFolder.PathOf("data"), "*.json"))
            File.Copy(file, Path.Combine(folder.FullName, Path.GetFileName(file)));
        var broken = Path.Combine(folder.FullName, table + ".json");
        var whole = File.ReadAllBytes(broken);
        if (content is null)
            File.Delete(broken);
        else
            File.WriteAllText(broken, content);
        JsonLoader.Folder = folder.FullName;
        // The flag outlives a test: left at true by an earlier one, it would let the client start
        // without reading the broken copy.
        JsonLoader.IsJsonLoaded = false; // as when the program starts

        player.Start();
        player.WaitFor<Confirm>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("broken-" + table);
        Assert.Contains(player.Screen.Texts, text => text.Contains(table, StringComparison.Ordinal));
        Assert.Contains("Try again", player.Screen.Texts);
        Assert.Null(player.Find<ServiceAgreementUI>());

        File.WriteAllBytes(broken, whole);
        while (player.Find<ServiceAgreementUI>() is null) // a slow machine may have asked once more before the file was whole
        {
            player.WaitFor<Confirm>();
            player.Screen.Click("Confirm");
            // Either of the two ends this wait. The agreement ends the outer loop as well, while a
            // further Confirm sends it round for another click.
            player.Screen.StepUntil(() => player.Find<ServiceAgreementUI>() is not null || player.Find<Confirm>() is not null);
        }
    }

    public void Dispose()
    {
        JsonLoader.Folder = ContentFolder.PathOf("data");
        JsonLoader.RefreshJsonData();
        folder.Delete(recursive: true);
    }
}
