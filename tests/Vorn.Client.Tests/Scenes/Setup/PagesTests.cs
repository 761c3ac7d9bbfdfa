/*
 * Follows the links that leave the game. Open puts a Browser in place of the current device, which
 * only notes each address in the shared list instead of launching it. Click then works the
 * settings, and the tests compare the list, or fetch the noted pages from the running servers with
 * Read.
 */
using Vorn.Client.Framework;
using Vorn.Engine.Platform;

namespace Vorn.Client.Tests.Scenes.Setup;

/// <summary>What opens in the player's browser.</summary>
public sealed class PagesTests : IDisposable
{
    private readonly List<string> opened = [];
    private LobbyScreen? player;

    public void Dispose()
    {
        // Both are static and would otherwise reach the tests that come after.
        Constants.SupportMail = Constants.StorePage = "";
        player?.Dispose();
    }

    [Theory]
    [InlineData("English", "en")]
    [InlineData("Korean", "ko")]
    [InlineData("Japanese", "ja")]
    [InlineData("ChineseSimplified", "zh-Hans")]
    [InlineData("ChineseTraditional", "zh-Hant")]
    public void Each_button_opens_a_page_of_its_own_in_the_players_language(string language, string code)
    {
        Open(language);
        Click("Support");
        Click("Review");
        Click("Star5");
        // Now the name may occur twice, on the settings and on the question above them; the last
        // one in the tree is meant.
        Click("Review", last: true);
        new Network.ClientShell().Update();
        Assert.True(player!.Screen.StepUntil(() => player.Screen.Game.IsQuitting));
        _ = InitControl.OpenPageAsync("tos");
        Assert.True(player.Screen.StepUntil(() => opened.Count == 4));

        // The contents are compared, not the addresses, so two links to the same text would be
        // noticed. The servers must still run here.
        var pages = opened.ConvertAll(Read);
        Assert.All(pages, page => Assert.Contains($"lang=\"{code}\"", page));
        Assert.Equal(4, pages.Distinct().Count());
    }

    [Fact]
    public void Addresses_of_people_come_before_the_games_own_pages()
    {
        (Constants.SupportMail, Constants.StorePage) = ("help@vorn.test", "https://vorn.test/");
        Open("English");
        Click("Support");
        _ = InitControl.OpenStoreAsync("store");
        // What follows the question mark is left out of the comparison. No step lies between the
        // call and this line, so the store has to be opened without waiting for a later frame.
        Assert.Equal(["mailto:help@vorn.test", "https://vorn.test/"], opened.Select(static address => address.Split('?')[0]));
    }

    [Fact]
    public void Without_servers_the_player_reads_where_the_page_lies()
    {
        Open("English");
        player!.StopServers();
        Click("Support");
        player.WaitFor<Alert>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("support-without-servers");
        Assert.Contains(player.Screen.Texts, static text => text.Contains("support_en.html"));
        Assert.Empty(opened);
    }

    private void Open(string language)
    {
        player = new LobbyScreen(language);
        // After the LobbyScreen, whose device lends its folder to the Browser, and before the
        // lobby, so that nothing is launched for real.
        Device.Current = new Browser(opened);
        player.EnterLobby();
        Click("Settings");
    }

    private static string Read(string address)
    {
        using var http = new HttpClient();
        // Task.Run keeps the request off the caller's synchronization context, so blocking on the
        // result can't hold up its continuation. A status that is no success throws and fails the
        // test.
        return Task.Run(() => http.GetStringAsync(address)).Result;
    }

    /// <summary>
    /// Hidden nodes are left out, and a name that isn't found throws on the index. Afterwards
    /// loading has to end and half a second passes, so the next click meets a settled screen.
    /// </summary>
    private void Click(string name, bool last = false)
    {
        var found = player!.Screen.Game.Root.Descendants().Where(node => node.Name == name && node.ActiveInTree).ToList();
        player.Screen.Click(last ? found[^1] : found[0]);
        player.Screen.StepUntil(static () => !JinterUIManager.IsLoading());
        player.Screen.StepSeconds(0.5);
    }

    private sealed class Browser(List<string> opened) : Device(Current.PersistentFolder)
    {
        protected override bool Launch(string address)
        {
            opened.Add(address);
            return true;
        }
    }
}
